#pragma once

#include <array>

#include "common/icons/VessamorImageBase.h"
#include "engine/layout/Template.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Scroll.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The buildings of one rarity that were earned, and how many of them were kept.
class LeftedResultRarityGroup : public Component {
public:
    static constexpr float NOGETITEMLIST_MARGIN_TOP = 0, NOGETITEMLIST_MARGIN_BOTTOM = 0;
    static constexpr float GETITEMLIST_MARGIN_TOP = 20, GETITEMLIST_MARGIN_BOTTOM = 30;

    TemplatePtr mItemPartsObject;

    void show(int32_t group, int32_t rarity);

private:
    Label* mText_GetItem_Rare;
    Group* mGridLayout_GetItem_Rare;
    WIDGETS(mText_GetItem_Rare, mGridLayout_GetItem_Rare)
};

// What the team has earned while the player was away, or in a bullet live. It counts as read once
// she has closed it herself.
class DialogLeftedResult : public ClosableDialog {
public:
    void OnEnabledScreen() override;

protected:
    void close() override;

private:
    void showResult();
    void showFigures();
    void showCentre();

    CustomButton *Button_OutView, *Button_Close, *Button_OK;
    Label *Text_Serif, *Text_Quest, *Text_WinLose, *Text_BattleTime, *Text_GetEXP, *Text_GetMoney;
    VessamorImageBase* mVessamorImage;
    ScrollView* mScroll;
    std::array<LeftedResultRarityGroup*, 3> mGroup;  // the rarest first
    WIDGETS(Button_OutView, Button_Close, Button_OK, Text_Serif, Text_Quest, Text_WinLose,
            Text_BattleTime, Text_GetEXP, Text_GetMoney, mVessamorImage, mScroll, mGroup)
};

}  // namespace game
