/*
 * Declares the warehouse screen, which shows one of four tabs at a time, redraws its lists,
 * counter and markers together, and opens the screens and dialogs where the stock is put to use.
 */
#pragma once

#include "common/widgets/HomeHeader.h"
#include "equipment/warehouse/SoukoLists.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The warehouse: what the player holds and nobody wears, and the ways to make something of it.
class ScreenCitySouko : public ScreenBase {
public:
    // Used as the index of a view and compared with the number of the toggle that is on, so the
    // order has to match both.
    enum SOUKOTAB { SOUKO_TAB_EQUIP, SOUKO_TAB_SETPARTS, SOUKO_TAB_JUWEL, SOUKO_TAB_ITEM };

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;

    // Changes the view alone; the toggle isn't moved along with it.
    void ChangeTabScreen(SOUKOTAB tab);
    void SoukoChangeEventReceive();  // shows everything anew

    void ToCharge();
    void ToCraft();
    void ToEquipPartsGousei();
    void ToEquipPartsSell();
    void ToJewelGousei();

private:
    // Fetches, then fills and binds everything; if a call fails, it goes back home unless a scene
    // is already loading.
    Routine<> fetchLists();
    // Also brings the view in line with the toggle, which may have moved during the wait.
    void bindButtons();
    void settingKakutyouCountString();
    // Opens a dialog that has this screen redrawn when it is hidden.
    void openSelect(const char* id);

    CustomButton *Btn_Home, *Btn_Equip, *Btn_SetParts, *Btn_Jewel, *Btn_Item;
    CustomButton *Btn_EquipCharge, *Btn_EquipCraft, *Btn_EquipPartsGousei, *Btn_EquipPartsSell,
        *Btn_JewelGousei;
    CustomToggleGroup* togglegroup;
    Label *Text_Equip_Kakutyou, *textExtendHint, *textJewelHint;
    Object *ViewBaseEquip, *ViewBaseSetParts, *ViewBaseJuwel, *ViewBaseItem;
    SoukoEquipListScript* ScrollViewEquip;
    SoukoSetPartsListScript* ScrollViewSetParts;
    SoukoJuwelListScript* ScrollViewJuwel;
    SoukoItemListScript* ScrollViewItem;
    HomeHeader* header;
    Object *img_EquipPartsGousei_Marker, *img_JewelGousei_Marker, *img_SetParts_TabMarker,
        *img_Jewel_TabMarker;
    WIDGETS(Btn_Home, Btn_Equip, Btn_SetParts, Btn_Jewel, Btn_Item, Btn_EquipCharge, Btn_EquipCraft,
            Btn_EquipPartsGousei, Btn_EquipPartsSell, Btn_JewelGousei, togglegroup,
            Text_Equip_Kakutyou, textExtendHint, textJewelHint, ViewBaseEquip, ViewBaseSetParts,
            ViewBaseJuwel, ViewBaseItem, ScrollViewEquip, ScrollViewSetParts, ScrollViewJuwel,
            ScrollViewItem, header, img_EquipPartsGousei_Marker, img_JewelGousei_Marker,
            img_SetParts_TabMarker, img_Jewel_TabMarker)
};

}  // namespace game
