/*
 * Declares a dialog with three lists of one class, a button for each, and one method that moves
 * between them. Which list belongs to which tab is decided by the type stored in the list.
 */
#pragma once

#include "characters/book/RankingContentListScript.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// Which girls are taken along most often, for each kind of live.
class DialogVessamorActivityRatioRanking : public ClosableDialog {
public:
    void Initialize() override;
    void OnEnabledScreen() override;

    void ChangeScreen(RankingContentCellData::RANKING_TYPE type);

private:
    CustomButton *mButtonClose, *mButtonOK;
    CustomButton *mButtonPvPRanking, *mButtonGvGRanking, *mButtonRaidRanking;
    CustomToggleGroup* mToggleGroup;
    // A list left at its default type would show up under PVP.
    RankingContentListScript *mListViewPvPRanking, *mListViewGvGRanking, *mListViewRaidRanking;
    WIDGETS(mButtonClose, mButtonOK, mButtonPvPRanking, mButtonGvGRanking, mButtonRaidRanking,
            mToggleGroup, mListViewPvPRanking, mListViewGvGRanking, mListViewRaidRanking)
};

}  // namespace game
