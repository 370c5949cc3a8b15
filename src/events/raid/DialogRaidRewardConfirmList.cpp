/*
 * Sorts one flat list of raid rewards into four tabs. Three of them show plain icons for their
 * kind of reward, while the fourth shows rows of rank ranges, built once on opening. The argument
 * is copied into `param`, because every later change of tab filters it again.
 */
#include "events/raid/DialogRaidRewardConfirmList.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Kind = RaidQueries::RaidRewardType;

// Of ranking rewards, those that this rank gets.
std::vector<ItemGetParam> itemsOf(const std::vector<RaidQueries::RaidReward>& rewards, Kind kind,
                                  int32_t rank = 0) {
    std::vector<ItemGetParam> items;
    for (const RaidQueries::RaidReward& reward : rewards) {
        // A reward reaches every rank down to its RankMax. With ranges 1-1, 2-10 and 11-50, rank 2
        // gets the second and third, and rank 11 only the third. The default rank of 0 drops no
        // reward with a RankMax of 0 or more, so the kinds without ranks come through whole.
        if (reward.Type == kind && reward.RankMax >= rank) items.push_back({reward.Id, reward.Num});
    }
    return items;
}

}  // namespace

void RaidRewardRankingContentCell::UpdateContent(const RaidRewardRankingContentCellData& itemData) {
    constexpr float kFullSize = 7;  // as many stand in the row at their own size
    // Shrinks the grid only when it is too full: 14 items give 7/14, half size, while 5 would give
    // 1.4 and are held at 1.
    float scale = std::min(kFullSize / static_cast<float>(itemData.ListItems.size()), 1.f);
    mRank->show(itemData.RankMin, itemData.RankMax);
    mGrid->show(itemData.ListItems);
    mGrid->object().scale = {scale, scale, 1};
}

void RaidRewardConfirmItemList::UpdateList(
    const std::vector<RaidQueries::RaidReward>& listRaidReward) {
    std::vector<RaidRewardRankingContentCellData> rows;
    for (const RaidQueries::RaidReward& reward : listRaidReward) {
        if (reward.Type != Kind::Ranking) continue;
        // The best rank of the range stands for the whole row.
        rows.push_back({reward.RankMin, reward.RankMax,
                        itemsOf(listRaidReward, Kind::Ranking, reward.RankMin)});
    }
    showFromTop(std::move(rows));
}

void DialogRaidRewardConfirmList::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogRaidRewardConfirmList>();
    param = given ? *given : ArgumentDialogRaidRewardConfirmList();
    closeWith({mButtonClose, mButtonOK}, mButtonOutView);
    // Each handler copies its own number, 0 to 3 in the order of the buttons, which must be the
    // order of RAIDREWARDTAB.
    for (int tab = 0;
         CustomButton * button : {mButton_Tab_1, mButton_Tab_2, mButton_Tab_3, mButton_Tab_4})
        button->onClick(shown(), [this, tab = tab++] { ChangeTabScreen(tab); });
    listScriptRanking->UpdateList(param.ListRaidReward);
    togglegroup->Initialize(RAIDREWARD_TAB_INIT);
    ChangeTabScreen(RAIDREWARD_TAB_INIT);
}

void DialogRaidRewardConfirmList::ChangeTabScreen(int tab) {
    // Indexed by tab, so the order must follow RAIDREWARDTAB. Ranking has no entry here, which is
    // why the last line tests for it before indexing.
    constexpr Kind kKinds[] = {Kind::Attack, Kind::Defeat, Kind::Discovery};
    const TextManager& texts = TextManager::instance();
    // The text keys count from 1: tab 0 reads RAIDREWARDCONFIRMBTN1.
    textExplainTitle->setText(texts.getOr(text("RAIDREWARDCONFIRMBTN", tab + 1), ""));
    textExplainBody->setText(texts.getOr(text("RAIDREWARDCONFIRMEXPLAIN", tab + 1), ""));
    mRankingRewardView->setActive(tab == RAIDREWARD_RANKING);
    mImageFrame->setActive(tab != RAIDREWARD_RANKING);
    if (tab != RAIDREWARD_RANKING) mIcons->show(itemsOf(param.ListRaidReward, kKinds[tab]));
}

}  // namespace game
