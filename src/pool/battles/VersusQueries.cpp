/*
 * Answers questions about player and guild battles from what the pool already holds, without
 * changing it. Standing, rankings and remaining battles are read through topOf from one record,
 * which an empty one replaces until the server has replied. The outcome of the last battle comes
 * from pvp_logs, and getPVPResult gathers its parts into a copy that outlives that record. Shop
 * offers and rewards come from pooled lists and master tables. The guild part mixes the player's
 * real guild with fixed sample values, so its groups, dates and results are mostly not server
 * data.
 */
#include "pool/battles/VersusQueries.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "pool/battles/VersusResult.h"
#include "pool/core/ServerClock.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr int32_t kPvpTicket = 40601, kAnotherPvpBattle = 22;  // item, product of the shop

// Gives a reference in both cases, so the getters below need no null check. The empty record is
// static because references to its lists leave this class through the ranking and reward getters.
const data::pvp_top& topOf(const PoolCore& pool) {
    static const data::pvp_top none;
    const auto& top = pool.getPoolResult().pvp_tops;
    return top ? *top : none;
}

std::string fill(const char* id, const std::vector<TextValue>& values) {
    return TextManager::instance().GetConbineText(id, values);
}

}  // namespace

// --- the player among the others ---

int32_t VersusQueries::getPVPSelfStatus_Level() const {
    return all().getPlayerLevel();
}
std::string VersusQueries::getPVPSelfStatus_Name() const {
    return all().getPlayerName();
}
// Unlike level and name, power depends on the team, so the PvP team is asked for.
std::string VersusQueries::getPVPSelfStatus_TotalPower() const {
    return all().getPlayerDetail_TotalPowerText(TYPE_PVP);
}
int32_t VersusQueries::getPVPSelfStatus_Rate() const {
    return topOf(*this).elovalue;
}
// Before a reply this is the default of the empty record, not a real place.
int32_t VersusQueries::getPVPSelfStatus_Rank() const {
    return topOf(*this).ranks;
}
int32_t VersusQueries::getPVPSelfStatus_WinCount() const {
    return topOf(*this).pvp_datas.win_count;
}
int32_t VersusQueries::getPVPSelfStatus_LoseCount() const {
    return topOf(*this).pvp_datas.lose_count;
}

// Every filter other than PVPTOP_TAB_SELF, PVPTOP_TAB_INIT included, gives the top list. The
// reference points into the pooled record or the shared empty one, so copy the list to keep it
// longer than that record.
const std::vector<data::periodic_rank>& VersusQueries::getPvpRankingListWithFilter(
    PVPTOP_TAB filter) const {
    return filter == PVPTOP_TAB_SELF ? getPvpRankingListSelf() : getPvpRankingListTop();
}
const std::vector<data::periodic_rank>& VersusQueries::getPvpRankingListTop() const {
    return topOf(*this).superiors_user;
}
const std::vector<data::periodic_rank>& VersusQueries::getPvpRankingListSelf() const {
    return topOf(*this).anteroposterior_user;
}

// --- battles left today ---

int32_t VersusQueries::getPVPRemainLiveCount() const {
    // This count and the free and paid ones below are separate fields of the reply. None is worked
    // out from the others here.
    return topOf(*this).pvp_datas.live_count;
}
int32_t VersusQueries::getPvPFreePlayCount() const {
    return topOf(*this).pvp_datas.live_left_num_for_free;
}
int32_t VersusQueries::getPvPPayingPlayCount() const {
    return topOf(*this).pvp_datas.live_left_num_for_money;
}
int32_t VersusQueries::getPvPNextPrice() const {
    return topOf(*this).pvp_datas.next_live_money;
}

// This price comes from the shop's master data, while getPvPNextPrice passes on the one in the
// server's reply. 0 means that the shop has no such product.
int32_t VersusQueries::getPVPRemainLiveCountAddPrice() const {
    const data::SD_Shop_product* product = all().getSDShopProduct(kAnotherPvpBattle);
    return product ? product->price : 0;
}

int32_t VersusQueries::getPvpChallengeTicketItemId() const {
    return all().getSDItemData(kPvpTicket) ? kPvpTicket : -1;
}

// Without a ticket row in the master data, the id handed on here is -1.
int32_t VersusQueries::getHavePvpTicket() const {
    return all().getItemHaveNum(getPvpChallengeTicketItemId());
}

std::string VersusQueries::getPvpOpponentUserId() const {
    return getPoolResult().opponent_user;
}

// --- what the last battle changed ---

bool VersusQueries::isPVPResultWin() const {
    // Only a value of exactly 1 counts as a victory. False can also mean that there is no battle
    // on record, so it doesn't prove a defeat.
    const auto& result = getPoolResult().pvp_logs;
    return result && result->is_win == 1;
}

// A smaller number is a better rank: going from 12 to 9 is a rise, from 9 to 12 a fall. Staying at
// 9 counts as a rise only after a victory.
bool VersusQueries::isPVPResultRankUp() const {
    const auto& result = getPoolResult().pvp_logs;
    if (!result) return false;
    return result->new_atk_pvp_rank == result->before_atk_pvp_rank
               ? isPVPResultWin()
               : result->new_atk_pvp_rank < result->before_atk_pvp_rank;
}

std::string VersusQueries::getPVPResultRankBefore() const {
    const auto& result = getPoolResult().pvp_logs;
    return result ? fill("VSLIVEREWARD_CHANGERANK_UNITBEFORE", {result->before_atk_pvp_rank}) : "";
}

// The wording follows isPVPResultRankUp, so a lost battle that leaves the rank at 9 uses the
// "down" text with 9 in it.
std::string VersusQueries::getPVPResultRankAfter() const {
    const auto& result = getPoolResult().pvp_logs;
    if (!result) return "";
    return fill(isPVPResultRankUp() ? "VSLIVEREWARD_CHANGERANK_UNITAFTERUP"
                                    : "VSLIVEREWARD_CHANGERANK_UNITAFTERDOWN",
                {result->new_atk_pvp_rank});
}

// Shows pvp_point from the battle's log, not the elovalue that getPVPSelfStatus_Rate reads.
std::string VersusQueries::getPVPResultRate() const {
    const auto& result = getPoolResult().pvp_logs;
    return result ? fill("VSLIVEREWARD_CHANGERATE_UNIT", {result->atk_pvps.pvp_point}) : "";
}

// The values must stand in the order of VersusResult's fields: two flags, then three texts.
// Swapping two of the same type would still compile. All five read the same log, so call this
// before another battle replaces it.
VersusResult VersusQueries::getPVPResult() const {
    return {isPVPResultWin(), isPVPResultRankUp(), getPVPResultRankBefore(),
            getPVPResultRankAfter(), getPVPResultRate()};
}

// --- points ---

const std::vector<data::SD_Pvp_point>& VersusQueries::getPvpRewardList() const {
    return topOf(*this).pvp_point_list;
}

// Both ends of the range are always handed over, lower field first, even when they are the same
// rank.
std::string VersusQueries::getPvpReward_ConditionText(const data::SD_Pvp_point& dat) const {
    return fill("VSLIVEREWARDCONDITIONUNIT", {dat.rank_range_min, dat.rank_range_max});
}

std::string VersusQueries::getPvpReward_PointText(int32_t point) const {
    return fill("VSLIVEREWARDPOINTUNIT", {point});
}

// Only the first record counts; with none, the player has 0 points.
int32_t VersusQueries::getPVPShopPoint() const {
    const auto& pvps = pooled(&data::responsebody::pvps);
    return pvps.empty() ? 0 : pvps[0]->pvp_point;
}

const std::vector<std::shared_ptr<data::responses_exchange_shop_item>>&
VersusQueries::getPvpShopListAll() const {
    return pooled(&data::responsebody::pvp_exchange_shop_item);
}

// The time comes from the player's own flags, not from the list of offers.
uint32_t VersusQueries::getPVPShopResetTime() const {
    return static_cast<uint32_t>(player().flags._t.pvpxchg);
}

// --- guild against guild ---

bool VersusQueries::isGvgUpZone(GVG_LEAGUE_TYPE type, int32_t rank) {
    // Counting is used as a membership test. In the CHALLENGE league rank 4 is in the zone and
    // rank 5 isn't; in other leagues no rank is.
    return type == GVG_LEAGUE_TYPE::CHALLENGE &&
           std::ranges::count(GVG_UPZONE_RANK_ARRAY, rank) != 0;
}

// The counterpart for the STAR league, with ranks 5 to 8. A rank of 9 lies in neither zone.
bool VersusQueries::isGvgDownZone(GVG_LEAGUE_TYPE type, int32_t rank) {
    return type == GVG_LEAGUE_TYPE::STAR && std::ranges::count(GVG_DOWNZONE_RANK_ARRAY, rank) != 0;
}

std::vector<const data::SD_Gvg_reward*> VersusQueries::getGvgLiveReward(int32_t league,
                                                                        int32_t tab) const {
    std::vector<const data::SD_Gvg_reward*> rewards;
    // The row must stay a reference, since its address is kept. The results point into the master
    // table, keep its order, and are valid only as long as it is.
    for (const data::SD_Gvg_reward& row : getSDPoolAll().gvg_reward) {
        if (row.league == league && row.tab == tab) rewards.push_back(&row);
    }
    return rewards;
}

namespace {

// Wins fall as the rank number grows: rank 2 gets 8 wins, rank 10 gets 0. A rank above 10 would
// give a negative count.
VersusQueries::GvgGroupInfoParam sampleGroup(int32_t number, int32_t rank) {
    constexpr auto kLeague = VersusQueries::GVG_LEAGUE_TYPE::CHALLENGE;
    return {.name = text("ダミーグループ", number),
            .num = 1,
            .lastLeague = kLeague,
            .currentLeague = kLeague,
            .currentRank = rank,
            .currentWinCount = 10 - rank,
            .isNpc = true};
}

}  // namespace

// The event always lies ahead: it begins one week after the moment of the call and ends a week
// later, so two calls can give different times.
VersusQueries::GvgInfoParam VersusQueries::getEntryGvgInfoParam() const {
    constexpr int64_t kWeek = 7 * kSecondsOfADay;
    int64_t now = std::chrono::system_clock::to_time_t(deviceClock());
    bool isMember = all().getGuildJoined();
    // Belonging to a guild is enough to count as entered. Only this state and gvgRoot depend on
    // pooled data, and gvgRoot may be null.
    return {.id = 1,
            .name = "ワールドライブ（仮）",
            .begin = now + kWeek,
            .end = now + 2 * kWeek,
            .day = 1,
            .round = 1,
            .entryState = isMember ? GVG_ENTRY_STATE::ALREADY_ENTRY : GVG_ENTRY_STATE::NOT_ENTRY,
            .leagueType = GVG_LEAGUE_TYPE::CHALLENGE,
            .phaseState = GVG_PHASE_STATE::MATCHING,
            .situation = GVG_BATTLE_SITUATION::LEAD,
            .result = getGvgBattleResult(),
            .gvgRoot = getPoolResult().gvg};
}

// Without guild data the id and name stay empty and the member count 0, but the group is still
// marked as the player's own.
VersusQueries::GvgGroupInfoParam VersusQueries::getOwnGroup() const {
    GvgGroupInfoParam own{.currentLeague = GVG_LEAGUE_TYPE::CHALLENGE, .isOwn = true};
    if (auto guild = all().MyGuildData()) {
        own.id = guild->org_id;
        own.name = guild->name;
        own.num = static_cast<int32_t>(all().MyGuildMember.size());
    }
    return own;
}

// The order matters to callers: the player's group first, the opponent second.
std::array<VersusQueries::GvgGroupInfoParam, 2> VersusQueries::getGvgGroupInfo() const {
    return {getOwnGroup(), GvgGroupInfoParam{.id = "000000",
                                             .name = "ほげほげ同盟",
                                             .num = 10,
                                             .lastLeague = GVG_LEAGUE_TYPE::CHALLENGE,
                                             .currentLeague = GVG_LEAGUE_TYPE::CHALLENGE,
                                             .lastRank = 8}};
}

std::vector<VersusQueries::GvgGroupInfoParam> VersusQueries::getGvgRankingData() const {
    GvgGroupInfoParam own = getOwnGroup();
    own.lastLeague = GVG_LEAGUE_TYPE::CHALLENGE;
    own.currentRank = getGVGCurrentMyRank();
    own.currentWinCount = 9;
    std::vector<GvgGroupInfoParam> ranking{own};
    // Fills ranks 2 to 10 with 8 down to 0 wins, below the player's rank 1 with 9. The list is in
    // order only because getGVGCurrentMyRank gives 1; with 4, the player would still come first
    // and share that rank with a sample.
    for (int32_t i = 1; i <= 9; ++i) ranking.push_back(sampleGroup(i, i + 1));
    return ranking;
}

std::vector<VersusQueries::GvgGroupRecordParam> VersusQueries::getGvgGroupRecordData() const {
    constexpr int32_t kDays = 7, kDaysOver = 3;
    std::vector<GvgGroupRecordParam> records;
    for (int32_t day = 1; day <= kDays; ++day) {
        // This reference holds only until the next emplace_back, which may move the records, so
        // each round takes a new one.
        GvgGroupRecordParam& record = records.emplace_back();
        record.day = day;
        record.group = sampleGroup(day, day);
        // The opponent is set before this, so days 4 to 7 have one too, but keep an empty MVP name
        // and the result NONE.
        if (day > kDaysOver) continue;
        record.mvpName = all().getPlayerName();
        record.result = GVG_BATTLE_RESULT::WIN;
    }
    return records;
}

}  // namespace game
