/*
 * Answers what screens ask about the quest map, the endless battle, boss challenges and fast
 * quests, mostly by joining the server's replies in the pool with master rows. Small helpers put
 * empty records or fallback numbers in place of replies that haven't arrived, so most getters need
 * no checks of their own. The one state kept here is mLeftedResult, the sum of battles fought
 * while away: addLeftedResult() adds to it and publishes an event, the getLeftedResult methods
 * read it, and resetLeftedResult() clears it. getBossChallengeProgress() is the exception among
 * the getters, as it may write to the pool.
 */
#include "pool/battles/StageQueries.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "pool/battles/BossResult.h"
#include "pool/core/PoolEvents.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/BattleRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"
#include "shell/text/TextManager.h"

namespace game {

namespace {

// An empty record stands in for a missing reply, so callers can go on to its members without a
// null check. It is shared and const; a change has to go through getPoolResult() instead.
const data::responses_battle& battleOf(const PoolCore& pool) {
    static const data::responses_battle none;
    const auto& battle = pool.getPoolResult().battle;
    return battle ? *battle : none;
}

const data::battle_stage_list& mapOf(const PoolCore& pool) {
    static const data::battle_stage_list none;
    const auto& map = battleOf(pool).stage_list;
    return map ? *map : none;
}

// Finds stages by id for getStageData(). What it finds has to be an element of the pool's own
// stage vector, because getBossChallengeProgress() works out a position from its address.
struct Stages : Index<data::info_stage_list, &data::info_stage_list::id> {
    explicit Stages(const PoolCore& pool) : Index(mapOf(pool).stage) {}
};
struct Areas : Index<data::info_area_list, &data::info_area_list::id> {
    explicit Areas(const PoolCore& pool) : Index(mapOf(pool).area) {}
};

const data::info_stage_list* currentStage(const DataPoolManager& pool) {
    return pool.getStageData(pool.getCurrentStageId());
}

// Reads one number of the estimate, chosen by a member pointer, so that the getters below share
// one answer, -1, for a missing estimate.
int32_t estimated(const StageQueries& pool, int32_t data::result_estimate::* value) {
    const data::result_estimate* estimate = pool.GetBattleEstimate();
    return estimate ? estimate->*value : -1;
}

// The fallback is the caller's choice: -1 where a screen must tell "unknown" from "none", 0 where
// both may look alike.
int32_t today(const PoolCore& pool, int32_t data::result_battle_daily::* value, int32_t orElse) {
    const auto& daily = battleOf(pool).daily;
    return daily ? (*daily).*value : orElse;
}

// Adds the named members of one record to another's. Each sum is made in 64 bits and then brought
// back into range, so large totals don't wrap around to negative numbers.
void add(auto& sum, const auto& more, auto... numbers) {
    ((sum.*numbers = saturated(int64_t{sum.*numbers} + more.*numbers)), ...);
}

void add(data::result_pass& sum, const data::result_pass& more) {
    using Log = data::info_pass;
    using Item = data::info_pass_item;
    // The average has to be weighted by the number of battles, and worked out before is_passed is
    // added up below, or the old count would be lost. 10 battles of 30 seconds and 30 of 50 give
    // (300 + 1500) / 40 = 45, where a plain mean would give 40. The divisor isn't 0, as
    // addLeftedResult() turns away results without battles.
    int64_t seconds = int64_t{sum.log.battle_second_average} * sum.is_passed +
                      int64_t{more.log.battle_second_average} * more.is_passed;
    sum.log.battle_second_average = saturated(seconds / (int64_t{sum.is_passed} + more.is_passed));
    add(sum, more, &data::result_pass::is_passed);
    add(sum.log, more.log, &Log::pass_time, &Log::win_count, &Log::lose_count, &Log::all_exp,
        &Log::all_gold);
    for (const Item& item : more.log.item_count) {
        // The same item with a different is_change_coin keeps an entry of its own, so that amounts
        // of the two kinds don't get mixed.
        auto same = std::ranges::find_if(sum.log.item_count, [&](const Item& one) {
            return one.item_id == item.item_id && one.is_change_coin == item.is_change_coin;
        });
        if (same == sum.log.item_count.end()) {
            sum.log.item_count.push_back(item);
        } else {
            add(*same, item, &Item::num, &Item::gold, &Item::material);
        }
    }
}

}  // namespace

// --- areas and stages ---

std::vector<StageQueries::AreaData> StageQueries::getAreaDataList() const {
    // The master table decides which areas are listed and in what order. One that the server
    // hasn't told of is listed too, as closed and not selected.
    std::vector<AreaData> list;
    for (const data::SD_Area& row : getSDPoolAll().area) {
        const data::info_area_list* area = getAreaData(row.ID);
        list.push_back({&row, area && area->is_open == 1, area && area->is_now == 1});
    }
    return list;
}

std::vector<StageQueries::StageData> StageQueries::getStageDataList(int32_t areaId) const {
    constexpr int kBoss = 2;  // stands in the middle of its team
    std::vector<StageData> list;
    for (const data::SD_Map& row : getSDPoolAll().map) {
        if (row.area_id != areaId) continue;
        StageData& data = list.emplace_back();
        data.sdMapData = &row;
        const data::info_stage_list* stage = getStageData(row.ID);
        // The row stays in the list with its defaults: closed, not cleared, no countdown and no
        // icon.
        if (!stage) continue;
        data.isOpen = stage->is_open == 1;
        data.isClear = stage->normal_cleared > 0;
        data.isDestroy = stage->boss_cleared > 0;
        data.isSelected = stage->is_now == 1;
        // More wins than needed count as none missing: 10 needed and 4 won give 6, while 12 won
        // give 0 rather than -2.
        data.countDown = std::max(saturated(int64_t{stage->boss_needs} - stage->normal_cleared), 0);
        data.assetID = getBossEnemyLandmarkAssetID(valueAt(row.boss_enemy, kBoss).id);
    }
    return list;
}

std::vector<StageQueries::StageDropData> StageQueries::getStageDropDataList(int32_t stageId) const {
    std::vector<StageDropData> list;
    if (const data::SD_Map* row = getSDMapData(stageId)) {
        for (int32_t id : row->drop_item_id) list.push_back({all().getItemIconDataByItemID(id)});
    }
    return list;
}

// The first record in the pool is taken as the endless battle; further ones are ignored here.
std::shared_ptr<data::battlerec> StageQueries::getBattleData() const {
    const auto& battles = pooled(&data::responsebody::battles);
    return battles.empty() ? nullptr : battles.front();
}

const data::info_stage_list* StageQueries::getStageData(int32_t stageId) const {
    return derived<Stages>().find(stageId);
}

const data::info_area_list* StageQueries::getAreaData(int32_t areaId) const {
    return derived<Areas>().find(areaId);
}

const data::SD_Map* StageQueries::getSDMapData(int32_t stageId) const {
    return masterRow<&data::SD_root::map>(stageId);
}

const data::SD_Area* StageQueries::getSDAreaData(int32_t areaId) const {
    return masterRow<&data::SD_root::area>(areaId);
}

int32_t StageQueries::getAreaIdByStageId(int32_t stageId) const {
    const data::SD_Map* row = getSDMapData(stageId);
    return row ? row->area_id : 0;
}

int32_t StageQueries::getCurrentAreaId() const {
    return getAreaIdByStageId(all().getCurrentStageId());
}

int32_t StageQueries::getAreaStageCount() const {
    const auto& map = battleOf(*this).stage_list;
    return map ? static_cast<int32_t>(map->stage.size()) : -1;
}

std::string StageQueries::getStageName(int32_t stageId) const {
    const data::SD_Map* row = getSDMapData(stageId);
    return row ? row->name : "";
}

std::string StageQueries::getStageTitle(int32_t stageId) const {
    const data::SD_Map* row = getSDMapData(stageId);
    return row ? row->title : "";
}

std::string StageQueries::getBossName(int32_t stageId) const {
    const data::info_stage_list* stage = getStageData(stageId);
    return stage ? stage->boss_name : "";
}

// --- who waits there ---

StageQueries::RESIDENTS_TREND StageQueries::getEnemyUnitResidentsTrend(int32_t stageId) const {
    const data::SD_Map* row = getSDMapData(stageId);
    if (!row || row->boss.empty()) return RESIDENTS_TREND::NONE;
    const data::SD_Map_boss& boss = row->boss[0];
    // On a tie farming goes before industry, and industry before commerce: 50, 50 and 20 give AGR,
    // and so do three zeros. Just the first boss entry counts.
    int32_t most = std::max({boss.farming, boss.industry, boss.commerce});
    return most == boss.farming    ? RESIDENTS_TREND::AGR
           : most == boss.industry ? RESIDENTS_TREND::IND
                                   : RESIDENTS_TREND::COM;
}

// An enemy that is listed twice counts twice, and one without a master row adds 0.
int64_t StageQueries::getEnemyUnitTotalPower(int32_t stageId) const {
    int64_t power = 0;
    if (const data::SD_Map* row = getSDMapData(stageId)) {
        for (const data::SD_Map_boss_enemy& enemy : row->boss_enemy) {
            power += getBattleEnemyTotalPower(enemy.id);
        }
    }
    return power;
}

int64_t StageQueries::getBattleEnemyTotalPower(int32_t enemyId) const {
    const data::SD_Battle_enemy* row = masterRow<&data::SD_root::battle_enemy>(enemyId);
    if (!row) return 0;
    // The cast of the first operand makes the whole chain of additions 64 bits wide; without it
    // the sum could overflow before it is returned.
    return int64_t{row->farming} + row->industry + row->commerce + row->gdp + row->satisfaction +
           row->mental + row->offence + row->defence;
}

// Goes from the enemy to its character, and from there to the landmark that the character has. A
// gap anywhere on the way gives an empty id.
std::string StageQueries::getBossEnemyLandmarkAssetID(int32_t enemyId) const {
    const data::SD_Battle_enemy* enemy = masterRow<&data::SD_root::battle_enemy>(enemyId);
    const data::SD_Agent* agent = enemy ? all().getSDAgentData(enemy->chara_id) : nullptr;
    const data::SD_Equip* landmark = agent ? all().getSDEquipData(agent->has_landmark) : nullptr;
    return landmark ? landmark->icon128_asset_id : "";
}

std::string StageQueries::getEnemyName() const {
    const auto& start = battleOf(*this).start;
    return start && start->enemy ? start->enemy->name : "NONAME";
}

int32_t StageQueries::getEnemyRank() const {
    const auto& start = battleOf(*this).start;
    return start && start->enemy ? start->enemy->level : -1;
}

std::string StageQueries::getSkillName(int32_t skillId) const {
    const data::SD_Skill* skill = all().getSDSkill(skillId);
    return skill ? skill->name : "No Skill Data";
}

// --- how the endless battle is expected to go on ---

const data::result_estimate* StageQueries::GetBattleEstimate() const {
    return battleOf(*this).estimate.get();
}

int32_t StageQueries::getNextStageId() const {
    return all().GetEstimateStageID();
}

// One pass does both jobs. It returns at once when the wanted stage is open; meanwhile it keeps
// the latest open stage, and stops replacing it once that is the present one. With 3, 5 and 7 open
// and 5 the present one, asking for 9 gives 5; if none of them were the present one, it would give
// 7. With no stage open, the wanted id comes back unchanged.
int32_t StageQueries::getOpenStageId(int32_t stageId) const {
    const data::info_stage_list* other = nullptr;
    for (const data::info_stage_list& stage : mapOf(*this).stage) {
        if (stage.is_open != 1) continue;
        if (stage.id == stageId) return stageId;
        if (!other || other->is_now != 1) other = &stage;
    }
    return other ? other->id : stageId;
}

int32_t StageQueries::GetAfterNextLevelUpSecond() const {
    return estimated(*this, &data::result_estimate::levelup_second);
}
int32_t StageQueries::GetEquipPer() const {
    return estimated(*this, &data::result_estimate::item_get_rate);
}
int32_t StageQueries::GetExpAverage() const {
    return estimated(*this, &data::result_estimate::exp_get_average);
}
int32_t StageQueries::GetMedalAverage() const {
    return estimated(*this, &data::result_estimate::medal_get_average);
}
int32_t StageQueries::GetBattleAverageMin() const {
    return estimated(*this, &data::result_estimate::battle_count_min);
}
int32_t StageQueries::GetBattleAverageTime() const {
    return estimated(*this, &data::result_estimate::battle_second_average);
}

DateTime StageQueries::GetEstimateFinishBattle() const {
    auto battle = getBattleData();
    return battle ? UtilityTime::GetDateTime(battle->next_battle_time) : DateTime();
}

// The extra wait is added to the time left: 20 seconds until the next battle and a waitTime of 5
// give 25. Without a battle, waitTime alone is returned.
double StageQueries::getWaitTimeUntilNextBattle(double waitTime) const {
    auto battle = getBattleData();
    if (!battle) return waitTime;
    return waitTime + std::chrono::duration<double>(getTimeUntil(battle->next_battle_time)).count();
}

// --- battles fought while the player was away, or in a bullet live ---

void StageQueries::addLeftedResult(const data::result_pass& result) {
    if (result.is_passed <= 0) return;
    auto all = std::make_shared<data::result_pass>(mLeftedResult ? *mLeftedResult : result);
    if (mLeftedResult) add(*all, result);
    mLeftedResult = std::move(all);
    publish(LeftedResultEvent());
}

void StageQueries::resetLeftedResult() {
    mLeftedResult = nullptr;
    ScreenManager::Instance().DropStockDialogs(ScreenName::LeftedResult);  // it would be empty
}

void StageQueries::showLeftedResult() const {
    ScreenManager& screens = ScreenManager::Instance();
    if (screens.CheckDisable(ScreenName::LeftedResult)) screens.AddDialog(ScreenName::LeftedResult);
}

// With nothing to read, an empty log keeps the getters below working. A reference taken from here,
// such as the one getLeftedResultGetItemAll() returns, must not be kept across addLeftedResult()
// or resetLeftedResult(), which let go of the record behind it.
const data::info_pass& StageQueries::leftedLog() const {
    static const data::info_pass none;
    return mLeftedResult ? mLeftedResult->log : none;
}

int32_t StageQueries::getLeftedResultBattleCount() const {
    return mLeftedResult ? mLeftedResult->is_passed : 0;
}

std::string StageQueries::getLeftedResultLeftTime() const {
    return TextManager::getTextPassBattleTimeBySec(leftedLog().pass_time);
}

std::string StageQueries::getLeftedResultAverageTime() const {
    return TextManager::getTextPassBattleAverageTime(leftedLog().battle_second_average);
}

std::string StageQueries::getLeftedResultWinLoseCount() const {
    const data::info_pass& away = leftedLog();
    return text(away.win_count, "/", away.lose_count);
}

std::string StageQueries::getLeftedResultUseQuestName() const {
    return getStageName(all().getCurrentStageId());
}

int32_t StageQueries::getLeftedResultGetEXP() const {
    return leftedLog().all_exp;
}
int32_t StageQueries::getLeftedResultGetMoney() const {
    return leftedLog().all_gold;
}

const std::vector<data::info_pass_item>& StageQueries::getLeftedResultGetItemAll() const {
    return leftedLog().item_count;
}

// What makes an item a building is an equip row with its id; others are left out, whatever their
// rarity.
std::vector<data::info_pass_item> StageQueries::getLeftedResultGetItemRarity(int32_t rarity) const {
    std::vector<data::info_pass_item> buildings;
    for (const data::info_pass_item& item : getLeftedResultGetItemAll()) {
        const data::SD_Equip* row = all().getSDEquipData(toNumber(item.item_id));
        if (row && row->rarity == rarity) buildings.push_back(item);
    }
    return buildings;
}

// --- challenges of the present stage's boss ---

int32_t StageQueries::getBossChallengeNeedCount() const {
    const data::info_stage_list* stage = currentStage(all());
    return stage ? stage->boss_needs : 0;
}

// Unlike the other getters this may change the pool, so it isn't const. With 14 wins it stores 10,
// signals the change and returns 10. A second call finds 10 and signals nothing, so a listener
// that calls this again doesn't start a loop.
int32_t StageQueries::getBossChallengeProgress() {
    constexpr int32_t kMost = 10;
    const data::info_stage_list* stage = currentStage(all());
    if (!stage) return 0;
    if (stage->normal_cleared > kMost) {
        // These pointers need no check: currentStage() has found a stage, so the battle and its
        // stage list exist. The stage found is const, hence the way back to the writable element
        // by its position.
        auto& stages = getPoolResult().battle->stage_list->stage;
        stages[stage - stages.data()].normal_cleared = kMost;
        poolChanged();
    }
    return stage->normal_cleared;
}

bool StageQueries::isBossFirstChallenge() const {
    const data::info_stage_list* stage = currentStage(all());
    return stage && stage->boss_cleared > 0;
}

// Refers to the pool's last battle end when there is one, so copy the items if they have to
// outlast the next reply.
const std::vector<data::info_pass_item>& StageQueries::GetBossdropItemDatas() const {
    static const std::vector<data::info_pass_item> none;
    const auto& end = battleOf(*this).end;
    return end && end->reward ? end->reward->item : none;
}

// Result, items and free room are all taken now, because the dialog may have to wait while the
// pool moves on. Without a battle record it counts as lost.
void StageQueries::ResultBossChallengeDialog(int32_t stageId) const {
    auto battle = getBattleData();
    BossResult{stageId, battle && battle->is_win == 1, GetBossdropItemDatas(),
               !all().isSoukoEquipFull()}
        .show();
}

// Works on the stage that the estimate is for, which needn't be the present one. With 60 battles
// an hour, a win rate of 50 and 6 wins missing, it expects 30 wins an hour and returns 6 * 3600 /
// 30 = 720 seconds.
int64_t StageQueries::getBossChallengeTime() const {
    const data::result_estimate* estimate = GetBattleEstimate();
    const data::info_stage_list* stage = estimate ? getStageData(estimate->stage_id) : nullptr;
    if (!stage || stage->boss_cleared > 0) return 0;
    // Whole numbers: 1 battle an hour at a win rate of 50 rounds down to 0 wins, and the check
    // below then gives 0 instead of dividing by it.
    int64_t winsAnHour = int64_t{estimate->battle_count_min} * estimate->win_rate / 100;
    int64_t winsMissing = int64_t{stage->boss_needs} - stage->normal_cleared;
    return winsAnHour > 0 && winsMissing > 0 ? winsMissing * 3600 / winsAnHour : 0;
}

// --- today's challenges ---

int32_t StageQueries::getBossChallengeRightsNum() const {
    auto battle = getBattleData();
    return battle ? battle->bossbattle_left_num : 0;
}
int32_t StageQueries::getBossChallengeFreeRightsNum() const {
    return today(*this, &data::result_battle_daily::bossbattle_left_num_for_free, -1);
}
int32_t StageQueries::getBossChallengeChargingRightNum() const {
    return today(*this, &data::result_battle_daily::bossbattle_left_num_for_money, -1);
}
int32_t StageQueries::getNextBossChallengePrice() const {
    return today(*this, &data::result_battle_daily::next_bossbattle_money, 0);
}

// The VIP level's allowance less what has been bought already: 5 allowed and 2 bought leave 3. It
// doesn't go below 0, and is 0 while the battle or the VIP row is missing.
int32_t StageQueries::getChallengeRightsPurchaseLimit() const {
    auto battle = getBattleData();
    const data::SD_Vipflag* vip = all().getSDVipFlagData(all().getPlayerVipLevel());
    return battle && vip
               ? std::max(
                     saturated(int64_t{vip->buy_boss_tm} - battle->bossbattle_exec_count_for_money),
                     0)
               : 0;
}

// Adds up the prices of the next addNum purchases, counted on from those already made. After 2
// purchases, 3 more cost rows 3, 4 and 5 together. A number without a row adds nothing to the
// price, and an addNum of 0 or less gives 0.
int64_t StageQueries::getPriceByPurchaseChallengeRights(int32_t addNum) const {
    auto battle = getBattleData();
    if (!battle) return 0;
    int64_t price = 0;
    for (int32_t i = 1; i <= addNum; ++i) {
        // Each one that is bought on a day makes the next more expensive.
        const auto* row =
            all().getSDBossBattle(saturated(int64_t{battle->bossbattle_exec_count_for_money} + i));
        if (row) price += row->money;
    }
    return price;
}

// The ticket is found by its usage, not by a fixed id, so the master data may give it any id.
int32_t StageQueries::getBossChallengeTicketItemId() const {
    const auto* row =
        masterRow<&data::SD_root::item, &data::SD_Item::usage>(item_usage_DEF::BOSSTICKET);
    return row ? row->ID : -1;
}

std::string StageQueries::getBossChallengeTicketItemName() const {
    const data::SD_Item* row = all().getSDItemData(getBossChallengeTicketItemId());
    return row ? row->name : "";
}

int32_t StageQueries::getHaveBossChallengeTicketsNum() const {
    return all().getItemHaveNum(getBossChallengeTicketItemId());
}

// Looks through the whole table, so the rows needn't be in order of level. The first row that fits
// is compared with itself and so becomes the first lowest one.
std::optional<int32_t> StageQueries::getVipLevelForAvailableBulkChallenge() const {
    std::optional<int32_t> lowest;
    for (const data::SD_Vipflag& row : getSDPoolAll().vipflag) {
        if (row.boss_shortcut == 1) lowest = std::min(lowest.value_or(row.viplevel), row.viplevel);
    }
    return lowest;
}

// When no level brings it, the answer is no for everyone, however high the player's level.
bool StageQueries::isAvailableBulkChallenge() const {
    auto level = getVipLevelForAvailableBulkChallenge();
    return level && all().getPlayerVipLevel() >= *level;
}

// --- fast quests ---

int32_t StageQueries::GetFastQuestTime() const {
    const auto& rows = getSDPoolAll().bulletlive;
    return rows.empty() ? -1 : rows[0].bullet_second;
}
int32_t StageQueries::GetUsePayingStone() const {
    return today(*this, &data::result_battle_daily::next_bullet_money, -1);
}
int32_t StageQueries::GetCurrentFastQuestExcutedCount() const {
    return today(*this, &data::result_battle_daily::bullet_exec_count_for_money, -1);
}
int32_t StageQueries::GetLeftFreeFastQuestExcuteCount() const {
    return today(*this, &data::result_battle_daily::bullet_left_num_for_free, 0);
}
int32_t StageQueries::GetLeftChargeFastQuestExcuteCount() const {
    return today(*this, &data::result_battle_daily::bullet_left_num_for_money, 0);
}

// --- seconds until an event ---

int64_t StageQueries::getRaidBattleNextStartTime() const {
    // Takes the first row in table order that hasn't begun yet, which is the nearest campaign as
    // long as the rows are in order of begin_time. Parts of a second are cut off, so less than one
    // second left gives 0 too.
    for (const data::SD_Raid_campaign& row : getSDPoolAll().raid_campaign) {
        TimeSpan left = getTimeUntil(row.begin_time);
        if (left > TimeSpan::zero()) return left / std::chrono::seconds(1);
    }
    return 0;
}

int64_t StageQueries::getWorldLiveNextStartTime() const {
    constexpr int kHour = 20;
    return getTimeUntil(getNextDayStart(kHour)) / std::chrono::seconds(1);
}

}  // namespace game
