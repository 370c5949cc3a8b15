/*
 * Shows a league's rewards in two lists, daily and ranking. Opening the dialog and tapping a tab
 * both go through ChangeTabScreen, which refills the two lists from the pool for the league
 * chosen.
 */
#include "events/gvg/top/DialogGvgLiveReward.h"

#include "pool/battles/VersusQueries.h"
#include "records/master/MasterBattles.h"
#include "shell/widgets/TabLabels.h"

namespace game {

void GvgLiveRewardCell::SetData(const GvgLiveRewardCellData& data) {
    mTextName->setText(data.mName);
    mParentGvgLiveRewardItems->show(data.mRewardItems);
}

void DialogGvgLiveReward::OnEnabledScreen() {
    closeWith({mButtonOK});
    mButtonChallengeLeagueTab->onClick(shown(), [this] { ChangeTabScreen(TAB_CHALLENGE_LEAGUE); });
    mButtonStarLeagueTab->onClick(shown(), [this] { ChangeTabScreen(TAB_STAR_LEAGUE); });
    mToggleGroup->Initialize(0);
    ChangeTabScreen(TAB_CHALLENGE_LEAGUE);
}

void DialogGvgLiveReward::ChangeTabScreen(SELECT_TAB tab) {
    // As the master table counts them: its leagues are the other way round from GVG_LEAGUE_TYPE.
    constexpr int kStar = 1, kChallenge = 2, kDaily = 1, kRanking = 2;
    colorTabLabels({mButtonChallengeLeagueTab, mButtonStarLeagueTab}, tab);
    // The tab is translated into the table's own number: the challenge tab asks for league 2, with
    // kind 1 for the daily list and kind 2 for the ranking.
    int league = tab == TAB_CHALLENGE_LEAGUE ? kChallenge : kStar;
    list(*mParentDailyRewardItems, league, kDaily);
    list(*mParentRankingRewardItems, league, kRanking);
}

void DialogGvgLiveReward::list(Object& parent, int league, int kind) {
    // The same parent is filled again on each change of tab, so the former league's cells must go
    // first.
    parent.destroyChildren();
    for (const auto* row : poolOf<VersusQueries>().getGvgLiveReward(league, kind)) {
        GvgLiveRewardCellData data{row->ID, row->name, {}};
        for (const auto& item : row->reward) data.mRewardItems.push_back({item.item_id, item.num});
        mGvgLiveRewardPartsTemplate->kept->instantiate<GvgLiveRewardCell>(parent).SetData(data);
    }
}

}  // namespace game
