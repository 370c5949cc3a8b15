#pragma once

#include "common/icons/VessamorImageBase.h"
#include "equipment/molding/MoldingEvents.h"
#include "equipment/molding/OmikujiItemList.h"
#include "pool/equipment/WarehouseQueries.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// The molding lottery: melts the buildings that the player chooses. All that aren't better than
// what her teams wear are chosen beforehand.
class ScreenEquipOmikuji : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

    void ReloadList();  // from the pool, with the choice as at first
    void ReloadListInit() { ReloadList(); }
    void OnResultCloseReceive() { ReloadList(); }
    std::string getSerifResult() const;  // what the favourite says of the last result

private:
    Routine<> fetchList();
    void readStock();
    void showList();
    void relist();  // like the next, it stays where it is
    void updateList();
    void showChoice();
    void toggle(const OmikujiChooseOnOffEvent& event);
    Routine<> execute();
    void openResult() const;

    CustomButton *btn_Close, *btn_ChooseOne, *Button_Execute, *btn_ToEquip;
    OmikujiItemList* listScript;
    Label* textSelectCount;
    VessamorImageBase* charaimage;
    PictureSlot* mBackdrop;
    WIDGETS(btn_Close, btn_ChooseOne, Button_Execute, btn_ToEquip, listScript, textSelectCount,
            charaimage, mBackdrop)

    int32_t vessamor_dataID = -1;
    WarehouseQueries::Equips choosablelist;
    std::vector<std::string> chooseidlist;  // in the order of choosing
    Equip_CompareValuesAll equip_TotalPowerMin;
};

}  // namespace game
