/*
 * Fills the standings of one league block. The dialog passes the league from its argument to the
 * list, which sorts the pool's groups by rank and gives one to each cell; the cell asks
 * VersusQueries whether that rank rises or falls.
 */
#include "events/gvg/top/DialogGvgRanking.h"

#include <algorithm>

#include "shell/text/TextManager.h"

namespace game {

using League = VersusQueries::GVG_LEAGUE_TYPE;

void GvgRankingCell::UpdateContent(const GvgRankingCellData& itemData) {
    const auto& [league, id, name, rank, wins] = itemData;
    mTextRank->setText(std::to_string(rank));
    mTextWinCount->setText(std::to_string(wins));
    mTextGroupName->setText(id.empty() ? name : name + "(" + id + ")");
    mUpZoneBgObject->setActive(VersusQueries::isGvgUpZone(league, rank));
    mDownZoneBgObject->setActive(VersusQueries::isGvgDownZone(league, rank));
}

void GvgRankingListScript::UpdateList(League type) {
    auto groups = poolOf<VersusQueries>().getGvgRankingData();
    // Groups of equal rank keep the order in which the pool gave them.
    std::ranges::stable_sort(groups, {}, &VersusQueries::GvgGroupInfoParam::currentRank);
    // The smaller count bounds the loop: with 12 groups and 10 cells, the last two groups aren't
    // shown.
    for (size_t i = 0; i < std::min(groups.size(), mGvgRankingCells.size()); ++i) {
        const auto& group = groups[i];
        mGvgRankingCells[i]->UpdateContent(
            {group.currentLeague, group.id, group.name, group.currentRank, group.currentWinCount});
    }
    mUpZoneObject->setActive(type == League::CHALLENGE);
    mDownZoneObject->setActive(type != League::CHALLENGE);
}

void DialogGvgRanking::OnEnabledScreen() {
    // Opened without an argument, the dialog falls back to the challenge league.
    League league = argument<League>() ? *argument<League>() : League::CHALLENGE;
    mListScript->UpdateList(league);
    mTextLeagueName->setText(
        TextManager::instance().getGvgLeagueNameText(static_cast<int>(league)));
    closeWith({mButtonClose, mButtonOK});
}

}  // namespace game
