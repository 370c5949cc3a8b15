/*
 * Switches between three ranking lists by tab. Initialize chooses PVP, and the tab buttons go
 * through the same ChangeScreen, so the coloured tab and the visible list change together.
 */
#include "characters/book/DialogVessamorActivityRatioRanking.h"

#include "shell/widgets/TabLabels.h"

namespace game {

using enum RankingContentCellData::RANKING_TYPE;

void DialogVessamorActivityRatioRanking::Initialize() {
    mToggleGroup->Initialize(0);
    ChangeScreen(PVP);
}

void DialogVessamorActivityRatioRanking::OnEnabledScreen() {
    closeWith({mButtonClose, mButtonOK});
    mButtonPvPRanking->onClick(shown(), [this] { ChangeScreen(PVP); });
    mButtonGvGRanking->onClick(shown(), [this] { ChangeScreen(GVG); });
    mButtonRaidRanking->onClick(shown(), [this] { ChangeScreen(RAID); });
}

void DialogVessamorActivityRatioRanking::ChangeScreen(RankingContentCellData::RANKING_TYPE type) {
    // The order of the buttons has to follow RANKING_TYPE: PVP is 0, GVG 1, RAID 2.
    colorTabLabels({mButtonPvPRanking, mButtonGvGRanking, mButtonRaidRanking}, type);
    for (auto* list : {mListViewPvPRanking, mListViewGvGRanking, mListViewRaidRanking}) {
        list->object().setActive(list->mListRankingType == type);
        // Only the list that comes into view is refilled.
        if (list->mListRankingType == type) list->UpdateList();
    }
}

}  // namespace game
