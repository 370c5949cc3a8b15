/*
 * Fills two lists: the VS ranking, from the rows VersusQueries gives for a tab, and the table of
 * points, from its reward list under a heading row. The list scripts build their rows as plain
 * data, and the cells turn these into texts and icons. registerPvpLists makes both pairs of list
 * and cell known to the layouts.
 */
#include "events/pvp/PvpLists.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "records/replies/PvpRecords.h"
#include "shell/lists/ListWidgets.h"
#include "shell/text/TextManager.h"

namespace game {

// --- the ranking ---

void PvpRankingContentCell::onStart() {
    mButtonRow->onClick(life(), [this] { OnPointerClick(); });
}

void PvpRankingContentCell::UpdateContent(const PvpRankingContentCellData& row) {
    const auto& player = poolOf<PlayerQueries>();
    const TextManager& texts = TextManager::instance();
    // Kept for the tap: OnPointerClick opens the card of the uid last shown in this cell.
    mUid = row.mUid;
    mOwnRow->setActive(mUid == player.getPlayerID());
    mTextName->setText(row.mName);
    mTextLevel->setText(texts.GetConbineText("LV_USESCRIPT", {row.mLevel}));
    mTextTotalPower->setText(texts.GetConbineText("TOTALPOWER_USESCRIPT_FORRANKINGPARTS",
                                                  {withCommas(row.mTotalPower)}));
    mTextRate->setText(texts.GetConbineText("PVP_RATEUNIT", {withCommas(row.mRate)}));
    mImageRank->show(row.mRank);
    // May be null if no agent is found; the icon is then given an empty path.
    const data::SD_Agent* girl = player.getSDAgentData(
        poolOf<CharacterQueries>().getFavoriteVessamorIDHosei(row.mVessamorGraID));
    mVessamorIcon->show(girl ? AppDefine::GetResourceURL_VessamorIconByAssetID(girl->icon_asset_id)
                             : "");
}

void PvpRankingContentListScript::DataListSet(VersusQueries::PVPTOP_TAB tab) {
    std::vector<PvpRankingContentCellData> rows;
    // The order follows the fields of PvpRankingContentCellData. Total, elovalue and rank fill
    // three int32_t in a row, so swapping them would still compile.
    for (const auto& one : poolOf<VersusQueries>().getPvpRankingListWithFilter(tab))
        rows.push_back({one.icon, one.level, one.name, one.total, one.elovalue, one.rank, one.uid});
    if (nothingViewObject) nothingViewObject->setActive(rows.empty());
    // Only the player's own tab starts part of the way down; another starts at its top.
    int first = tab == VersusQueries::PVPTOP_TAB_SELF ? rowAboveThePlayer(rows) : 0;
    // rows is moved from here, so the starting row has to be found before; its position is then
    // bounded by the new rows.
    SetUpScroll(std::move(rows));
    first = Controller().GetPositionIndex(static_cast<float>(first));  // not beyond its end
    Controller().ResetCurrentScrollPosition(static_cast<float>(first));
}

int PvpRankingContentListScript::rowAboveThePlayer(
    const std::vector<PvpRankingContentCellData>& rows) const {
    auto own = std::ranges::find(rows, poolOf<PlayerQueries>().getPlayerID(),
                                 &PvpRankingContentCellData::mUid);
    // One row above the player's stays in view: a player at index 7 starts the list at 6.
    if (own != rows.end() && own != rows.begin()) return static_cast<int>(own - rows.begin()) - 1;
    return std::min(static_cast<int>(rows.size()) - 2, 0);
}

// --- the points ---

void PvpRewardContentCell::UpdateContent(const PvpRewardContentCellData& row) {
    // Row 0 is the heading that UpdateList puts first; the rule shows from row 1 on.
    mRule->setActive(DataIndex > 0);
    mTextCondition->setText(row.mCondition);
    mTextWinReward->setText(row.mWinReward);
    mTextLoseReward->setText(row.mLoseReward);
}

void PvpRewardContentListScript::UpdateList() {
    const auto& pool = poolOf<VersusQueries>();
    const TextManager& texts = TextManager::instance();
    // The heading is an ordinary row, so two rules make three rows, and an empty reward list still
    // shows the heading.
    std::vector<PvpRewardContentCellData> rows{{texts.Get("VSLIVEREWARD_HEADER_CONDITION"),
                                                texts.Get("VSLIVEREWARD_HEADER_WIN"),
                                                texts.Get("VSLIVEREWARD_HEADER_LOSE")}};
    for (const data::point_list& rule : pool.getPvpRewardList()) {
        rows.push_back({pool.getPvpReward_ConditionText(rule),
                        pool.getPvpReward_PointText(rule.win_point),
                        pool.getPvpReward_PointText(rule.lose_point)});
    }
    showFromTop(std::move(rows));
}

void registerPvpLists(LayoutLoader& layouts) {
    registerList<PvpRankingContentListScript, PvpRankingContentCell>(layouts,
                                                                     "PvpRankingContentListScript")
        .attribute("nothing", &PvpRankingContentListScript::nothingViewObject);
    registerList<PvpRewardContentListScript, PvpRewardContentCell>(layouts,
                                                                   "PvpRewardContentListScript");
}

}  // namespace game
