/*
 * Turns the pool's raid records into what screens show: filtered lists, one raid's description and
 * the rewards that a raid can bring. Reads of the list go through CurrentRaidInfo(), which also
 * works before a list has arrived, and changes go through setCurrentRaidInfo(), which ends with
 * poolChanged(). A description joins the server's record of a raid with the boss's master row. The
 * raid to be joined comes from the pool's marshaling record, and its description is looked up in
 * the same list by raid id.
 */
#include "pool/battles/RaidQueries.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "pool/battles/RaidRewards.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/RaidRecords.h"

namespace game {
namespace {

using Queries = RaidQueries;

// Goes by the state in the record, not by the clock, so a raid whose end time has passed stays
// among the running ones while its state is 0. A tab value outside the enum lists whatever isn't
// over.
bool isListed(const data::info& entry, Queries::RAIDTOP_TAB tab, const std::string& raidId) {
    bool isOver = entry.raid.state > 0, hasJoined = entry.my_state > 0;
    switch (tab) {
        case Queries::RAIDTOP_TAB_NOJOIN:
            return !isOver && !hasJoined;
        case Queries::RAIDTOP_TAB_JOIN:
            return !isOver && hasJoined;
        case Queries::RAIDTOP_TAB_FINISHED:
            return isOver;
        case Queries::RAIDTOP_TAB_INIT:
            return raidId.empty() || entry.raid.raid_id == raidId;
        default:
            return !isOver;
    }
}

const data::SD_Raid_boss* bossOf(const PoolCore& pool, const data::raidrec& raid) {
    return pool.masterRow<&data::SD_root::raid_boss>(toNumber(raid.boss_id));
}

Queries::RaidBossInfoParam describe(const PoolCore& pool, const data::info& entry) {
    const data::raidrec& raid = entry.raid;
    // At least 1, so that a share of HP can be worked out by dividing by it. Damage beyond the
    // maximum leaves 0 HP: 1000 HP and 1200 damage give 0, not -200.
    int64_t maxHP = std::max(raid.max_hp, 1);
    Queries::RaidBossInfoParam boss{
        .bossID = raid.raid_id,
        .bossDataID = raid.boss_id,
        .curerntHP = std::max<int64_t>(maxHP - raid.damage, 0),
        .maxHP = maxHP,
        .findPlayerID = entry.owner_uid,
        .findPlayerName = entry.name,
        .shareAreaType = entry.share_with,
        .TimeStart = raid.start_time * kTicksOfASecond,
        .TimeEnd = raid.end_time * kTicksOfASecond,
        .isJoin = entry.my_state == 1,
        .State = static_cast<Queries::RaidState>(raid.state),
        .BattleCount = entry.battle_count,
        .AssistWith = entry.assist_with,
        .TimeAssist = raid.assist_time,
    };
    // Without a master row the defaults stay: the name "-", level 1 and character id 0.
    if (const data::SD_Raid_boss* row = bossOf(pool, raid)) {
        boss.name = row->name;
        boss.level = row->level;
        boss.CharaId = row->chara_id;
    }
    return boss;
}

}  // namespace

// The static empty list lets a reference be returned when there is nothing in the pool. Otherwise
// the reference is to the pool's own list, so copy it before building a changed one, as
// addFoundRaid() does.
const std::vector<std::shared_ptr<data::info>>& RaidQueries::CurrentRaidInfo() const {
    static const std::vector<std::shared_ptr<data::info>> none;
    const auto& all = getPoolResult().info_all;
    return all ? all->info : none;
}

std::shared_ptr<data::info> RaidQueries::getRaidInfo(const std::string& raidId) const {
    for (const auto& entry : CurrentRaidInfo()) {
        if (entry && entry->raid.raid_id == raidId) return entry;
    }
    return nullptr;
}

// Replaces just the list; whatever else the record holds stays. The record is created first if no
// reply has brought one.
void RaidQueries::setCurrentRaidInfo(std::vector<std::shared_ptr<data::info>> raids) {
    auto& all = getPoolResult().info_all;
    if (!all) all = std::make_shared<data::raid_info_top>();
    all->info = std::move(raids);
    poolChanged();
}

// A raid that is listed already is left as it is, so telling of the same one twice adds no second
// entry. The player is entered as its finder. The copied list shares its entries with the old one,
// and the new entry is filled in before the list is handed over.
void RaidQueries::addFoundRaid(const data::marshaling& found) {
    if (!found.raid || getRaidInfo(found.raid->raid_id)) return;
    auto raids = CurrentRaidInfo();
    auto& entry = *raids.emplace_back(std::make_shared<data::info>());
    entry.raid = *found.raid;
    entry.owner_uid = all().getPlayerID();
    entry.name = all().getPlayerName();
    if (found.live) entry.battle_count = found.live->attack_left_num;
    setCurrentRaidInfo(std::move(raids));
}

// An end time of 0 means that the clock doesn't end the raid. The end itself counts as over: with
// an end time of 1000, it is over at 1000 but not at 999.
bool RaidQueries::isRaidOver(const data::raidrec& raid) const {
    return raid.state > 0 || (raid.end_time != 0 && raid.end_time <= getNowUnixTime());
}

std::vector<RaidQueries::RaidBossInfoParam> RaidQueries::getRaidBossInfoListWithFilter(
    RAIDTOP_TAB filter, const std::string& raid_id) const {
    std::vector<RaidBossInfoParam> list;
    for (const auto& entry : CurrentRaidInfo()) {
        if (entry && isListed(*entry, filter, raid_id)) list.push_back(describe(*this, *entry));
    }
    return list;
}

bool RaidQueries::isRaidBossDefeated(const RaidBossInfoParam& infodata) {
    return infodata.curerntHP <= 0 || infodata.State != RaidState::Alive;
}

// All bosses share one banner.
std::string RaidQueries::getRaidBossImageGraphicURLBybossID(const std::string&) {
    return AppDefine::GetResourceURL_RaidBossBannerGraphic();
}

// Empty as well when a raid has been chosen but isn't in the current list, since the description
// needs the list's entry.
std::optional<RaidQueries::RaidBossInfoParam> RaidQueries::getRaidBossInfoForSyutugekiReady()
    const {
    const auto& marshaling = getPoolResult().marshaling;
    if (!marshaling || !marshaling->raid) return std::nullopt;
    auto entry = getRaidInfo(marshaling->raid->raid_id);
    return entry ? std::optional(describe(*this, *entry)) : std::nullopt;
}

std::string RaidQueries::getRaidBossID() const {
    auto boss = getRaidBossInfoForSyutugekiReady();
    return boss ? boss->bossID : "null";
}

std::vector<RaidQueries::RaidReward> RaidQueries::GetListRewardInMarshaling() const {
    const auto& marshaling = getPoolResult().marshaling;
    return marshaling ? rewardsOfRaid(*this, *marshaling) : std::vector<RaidReward>();
}

// Attack and defeat rewards come from the boss's master row, discovery and ranking rewards from
// the marshaling record, in that order. Without a master row the latter two are still returned.
std::vector<RaidQueries::RaidReward> rewardsOfRaid(const PoolCore& pool,
                                                   const data::marshaling& marshaling) {
    using RaidReward = Queries::RaidReward;
    using RaidRewardType = Queries::RaidRewardType;
    std::vector<RaidReward> rewards;
    auto add = [&](const RaidReward& reward) {
        // Drops entries without an item or an amount, whichever source they come from.
        if (reward.Id > 0 && reward.Num > 0) rewards.push_back(reward);
    };
    auto addAll = [&](RaidRewardType type, const std::vector<int32_t>& ids,
                      const std::vector<int32_t>& counts) {
        for (size_t i = 0; i < ids.size(); ++i) add({type, ids[i], valueAt(counts, i)});
    };
    if (const auto* boss = marshaling.raid ? bossOf(pool, *marshaling.raid) : nullptr) {
        addAll(RaidRewardType::Attack, boss->attack_reward_itemid, boss->attack_reward_num);
        addAll(RaidRewardType::Defeat, boss->kill_reward_itemid, boss->kill_reward_num);
    }
    for (const data::reward_common& reward : marshaling.raid_reward.discovers) {
        add({RaidRewardType::Discovery, reward.item_id, reward.item_count});
    }
    for (const data::reward_ranking& reward : marshaling.raid_reward.rankings) {
        add({RaidRewardType::Ranking, reward.item_id, reward.item_count, reward.rank_range_min,
             reward.rank_range_max});
    }
    return rewards;
}

}  // namespace game
