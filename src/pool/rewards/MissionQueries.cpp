/*
 * Joins the player's mission progress from the pool with the master rows of the missions, and
 * turns the result into lists, texts and page changes. The page table links both halves:
 * TransitionPage() uses it to open a screen, and checkMissionUnlockLevel() uses it to hide
 * missions whose page is still closed. The daily reward's calendar is built the same way, from the
 * day reached and the master row it names. No state is kept here; each answer is worked out anew
 * from the pool.
 */
#include "pool/rewards/MissionQueries.h"

#include <algorithm>
#include <any>
#include <map>

#include "base/addresses/AppDefine.h"
#include "pool/core/Neighbours.h"
#include "pool/core/SortByKey.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// --- the pages that missions and banners lead to ---

using Pages = mission_transition_page_DEF;

bool isAlwaysOpen(const DataPoolManager&) {
    return true;
}
bool isPvpOpen(const DataPoolManager& pool) {
    return pool.isPvpJoinLevel();
}
bool isGvgOpen(const DataPoolManager& pool) {
    return pool.isWorldLiveJoinLevel();
}
// Raids take two conditions: the player's level and a raid that is open now.
bool isRaidOpen(const DataPoolManager& pool) {
    return pool.isRaidBattleJoinLevel() && pool.isRaidOpen();
}
bool isGuildOpen(const DataPoolManager& pool) {
    return pool.isGuildJoinLevel();
}

// One destination: its number, the ScreenManager method that opens it, the screen's name, and the
// test of whether the player may go there. An entry without a test is open to everyone.
struct Page {
    int32_t number;
    void (ScreenManager::*open)(const std::string& id, std::any argument);
    const char* screen;
    bool (*isOpen)(const DataPoolManager&) = isAlwaysOpen;
};
constexpr auto screen = &ScreenManager::ChangeScreen;
constexpr auto dialog = &ScreenManager::AddDialog;
// A number missing from this table leads nowhere: TransitionPage() ignores it, and a mission that
// carries it counts as unlocked. The ranking pages share screen and test with their main page, so
// a change to one usually concerns both.
constexpr Page kPages[] = {
    {Pages::QUEST, screen, ScreenName::BattleStageSelect},
    {Pages::BATTLE, screen, ScreenName::Quest},
    {Pages::TRAINING, screen, ScreenName::Jinei},
    {Pages::CRAFT, dialog, ScreenName::EquipOmikuji},
    {Pages::DAILYREWARD, dialog, ScreenName::DialogDailyMissionReward},
    {Pages::PVP, screen, ScreenName::PvpTop, isPvpOpen},
    {Pages::GVG, screen, ScreenName::GvgTop, isGvgOpen},
    {Pages::RAID, screen, ScreenName::RaidBattleTop, isRaidOpen},
    {Pages::CHAT, screen, ScreenName::Chat},
    {Pages::PROFILE, dialog, ScreenName::PlayerInfo},
    {Pages::SHOP, screen, ScreenName::Shop},
    {Pages::HOME, screen, ScreenName::CityHome},
    {Pages::PVPRANKING, screen, ScreenName::PvpTop, isPvpOpen},
    {Pages::GVGRANKING, screen, ScreenName::GvgTop, isGvgOpen},
    {Pages::RAIDRANKING, screen, ScreenName::RaidBattleTop, isRaidOpen},
    {Pages::CHARGE, dialog, ScreenName::Charge},
    {Pages::UNION, screen, ScreenName::Guild, isGuildOpen},
};

const Page* findPage(int32_t number) {
    auto found = std::ranges::find(kPages, number, &Page::number);
    return found == std::end(kPages) ? nullptr : found;
}

// The type inside the std::any matters, since a receiver can only take it out as exactly that
// type: the area's id for QUEST, a SHOP_CATEGORY value for SHOP. Other pages get an empty one.
std::any argumentFor(int32_t page, const DataPoolManager& pool) {
    switch (page) {
        case Pages::QUEST:
            return pool.getCurrentAreaId();
        case Pages::SHOP:
            return SHOP_CATEGORY::CHARGE;
        default:
            return {};
    }
}

// Each area has its own.
void startBattleMusic(const DataPoolManager& pool) {
    bool isBoss = Connected<RunningBattle>::get().isAgainstBoss();
    // A boss has one tune for all areas. Otherwise the number is the area's id plus 1, so area 4
    // plays 5; the sum is made in 64 bits so that the largest id can't overflow.
    MySoundManagerScript::Instance().PlayBGM(isBoss
                                                 ? static_cast<int>(SOUND_BGM_NUM::BATTLE_BOSS)
                                                 : saturated(int64_t{pool.getCurrentAreaId()} + 1));
}

// Cleared means achieved, whether or not the reward has been fetched. Any other state, -1
// included, is not cleared.
bool isCleared(const data::mission_progress& progress) {
    return progress.state == MissionQueries::ACHIEVEMENT ||
           progress.state == MissionQueries::RECEIVED;
}

// The first sort key of the mission list: 0 for a waiting reward, 1 for a mission under way, 2 for
// one that is finished with.
int placeOf(const MissionQueries::dataDummy_MissionData& mission) {
    return mission.state == MissionQueries::ACHIEVEMENT ? 0
           : mission.state == MissionQueries::RECEIVED  ? 2
                                                        : 1;
}

// The result is a borrowed pointer, null when the pool has no progress for this id. Use it at once
// rather than storing it, since it doesn't keep the record alive.
const data::mission_progress* progressOf(const PoolCore& pool, int32_t missionId) {
    return pool
        .pooledRecord<&data::responsebody::mission_progress, &data::mission_progress::data_id>(
            missionId)
        .get();
}

}  // namespace

void MissionQueries::TransitionPage(int32_t number) const {
    const Page* page = findPage(number);
    if (!page) return;
    // Whether the page is open isn't tested here; checkMissionUnlockLevel() answers that for a
    // mission. Only BATTLE changes the music, before its screen opens.
    if (number == Pages::BATTLE) startBattleMusic(all());
    (ScreenManager::Instance().*page->open)(page->screen, argumentFor(number, all()));
}

// --- missions ---

std::vector<MissionQueries::dataDummy_MissionData> MissionQueries::getMissionDataList(
    int32_t tab) const {
    std::vector<dataDummy_MissionData> list;
    for (const auto& progress : pooled(&data::responsebody::mission_progress)) {
        const data::SD_Mission* row = all().getSDMissionData(progress->data_id);
        // A mission is shown when its master row exists, belongs to the tab, and its page is open.
        // One that isn't cleared also needs its predecessor cleared: if 12 names 11 as the one
        // before, 12 stays hidden until 11 is achieved, while a predecessor of 0 demands nothing.
        // The mission that counts the day's others is left out, as getDailyMissionProgressData()
        // serves it separately.
        if (!row || row->tab != tab || checkMissionUnlockLevel(*row) ||
            row->accumulate == mission_accumulate_DEF::DONE_DAILYMISSION ||
            (!isCleared(*progress) && !checkMissionStateClear(row->before))) {
            continue;
        }
        // A row can hold several rewards, but the list shows the first.
        const data::SD_Mission_reward& reward = valueAt(row->reward, 0);
        list.push_back({.missionId = row->ID,
                        .name = row->name,
                        .detail = row->achievementconditiontext,
                        .rewardId = row->ID,
                        .graId = reward.item_id,
                        .rewardItemID = reward.item_id,
                        .rewardNum = reward.num,
                        .rewardName = reward.item_id ? all().getSDItemDataName(reward.item_id) : "",
                        .progressCurrent = progress->cur,
                        .progressMax = progress->goal,
                        .state = progress->state,
                        .pageID = row->transition_page});
    }
    // The id breaks ties within a group, which keeps the order steady between calls. With 3
    // received, 5 waiting for its reward and 8 under way, the list reads 5, 8, 3.
    sortByKey(list,
              [](const auto& mission) { return std::pair(placeOf(mission), mission.missionId); });
    return list;
}

std::vector<std::string> MissionQueries::getMissionRewardReceiveAllIds(int32_t tab) const {
    std::vector<std::string> ids;
    for (const auto& progress : pooled(&data::responsebody::mission_progress)) {
        const data::SD_Mission* row = all().getSDMissionData(progress->data_id);
        // No look at the predecessor is needed, because an achieved mission is listed without it.
        // The mission that counts the day's others is not excluded here, unlike in
        // getMissionDataList().
        if (progress->state == ACHIEVEMENT && row && row->tab == tab &&
            !checkMissionUnlockLevel(*row)) {
            ids.push_back(std::to_string(row->ID));
        }
    }
    return ids;
}

bool MissionQueries::checkMissionStateClear(int32_t missionId) const {
    const data::mission_progress* progress = progressOf(*this, missionId);
    // Id 0 stands for no predecessor, so it passes although no record is found for it. Any other
    // id without a record fails.
    return missionId == 0 || (progress && isCleared(*progress));
}

bool MissionQueries::checkMissionStateRewardGetted(int32_t missionId) const {
    const data::mission_progress* progress = progressOf(*this, missionId);
    // Stricter than checkMissionStateClear(): a reward that still waits is not enough.
    return missionId == 0 || (progress && progress->state == RECEIVED);
}

bool MissionQueries::checkMissionUnlockLevel(const data::SD_Mission& mission) const {
    const Page* page = findPage(mission.transition_page);
    // True means locked. A mission whose page number isn't in the table leads to no gate, and so
    // is never locked.
    return page && !page->isOpen(all());
}

std::vector<data::anyreward> MissionQueries::getMissionReceiveItemDataAll() const {
    std::map<int32_t, data::anyreward> merged;
    for (const auto& reward : pooled(&data::responsebody::anyreward_gets)) {
        if (reward->item_id <= 0) continue;
        // The first reward of an item is copied whole; later ones only add their number to it.
        // Rewards of 5 and 3 of the same item thus become one entry of 8, and the records in the
        // pool stay untouched.
        auto [entry, isFirst] = merged.try_emplace(reward->item_id, *reward);
        if (!isFirst) entry->second.num = saturated(int64_t{entry->second.num} + reward->num);
    }
    std::vector<data::anyreward> rewards;
    for (const auto& [id, reward] : merged) rewards.push_back(reward);
    // The priority is negated so that the highest comes first.
    sortByKey(rewards, [&](const auto& reward) {
        return -all().getItemIconDataByItemID(reward.item_id).priority;
    });
    return rewards;
}

// --- the mission that counts the day's others ---

const data::mission_progress* MissionQueries::getDailyMissionProgressData() const {
    // The first match is taken, so the master data should give the player one such mission at a
    // time.
    for (const auto& progress : pooled(&data::responsebody::mission_progress)) {
        const data::SD_Mission* row = all().getSDMissionData(progress->data_id);
        if (row && row->accumulate == mission_accumulate_DEF::DONE_DAILYMISSION) {
            return progress.get();
        }
    }
    return nullptr;
}

std::string MissionQueries::getDailyMissionClearCountTitleText() const {
    const data::mission_progress* progress = getDailyMissionProgressData();
    if (!progress) return "";
    const TextManager& texts = TextManager::instance();
    // Under way, the title names the goal; once cleared, it is a fixed text without numbers.
    return isCleared(*progress)
               ? texts.Get("DAIRY_MISSION_CLEARTITLE_CLEARED")
               : texts.GetConbineText("DAIRY_MISSION_CLEARTITLE", {progress->goal});
}

std::string MissionQueries::getDailyMissionClearCountText() const {
    const data::mission_progress* progress = getDailyMissionProgressData();
    // Nothing is left to count after clearing, so the text goes empty while the title announces
    // the result.
    if (!progress || isCleared(*progress)) return "";
    return TextManager::instance().GetConbineText("DAIRY_MISSION_CLEARCOUNT_V",
                                                  {progress->cur, progress->goal});
}

// --- the calendar of the daily reward ---

const data::SD_Dailyreward* MissionQueries::getCurrentDailyRewardData() const {
    const auto& progress = getPoolResult().daily_reward_progress;
    return progress ? masterRow<&data::SD_root::dailyreward>(progress->dr_id) : nullptr;
}

MissionQueries::dataDummy_DailyRewardAllData MissionQueries::getDailyRewardAllData() const {
    const data::SD_Dailyreward* row = getCurrentDailyRewardData();
    dataDummy_DailyRewardAllData calendar;
    // Set before the check for a row, so that a calendar without a reward still has a character to
    // show.
    calendar.pickUpVessamorId = getDailyMissionVessamorID(row);
    if (!row) return calendar;
    calendar.pickUpVessamorName = all().getVessamorName(row->agent_id);
    calendar.startTimeStamp = row->begin;
    calendar.endTimeStamp = row->end;
    calendar.timeexplain = row->date_explain;
    calendar.vessamorgetexplain = row->agent_explain;
    // The progress needs no null check here: the row was found through it, and without a row the
    // method has already returned.
    int32_t today = getPoolResult().daily_reward_progress->day, day = 0;
    for (const data::SD_Dailyreward_days& reward : row->days) {
        ++day;
        // The day is the reward's position in the row, counted from 1. When today is 3, days 1 and
        // 2 are GOT, day 3 is GETNOW, and day 4 onwards is NOT_GOT.
        calendar.rewards.push_back({reward.item_id, reward.item_num, day,
                                    day < today    ? GOT
                                    : day == today ? GETNOW
                                                   : NOT_GOT});
    }
    return calendar;
}

std::string MissionQueries::getDailyMissionPeriodText(const data::SD_Dailyreward* row) {
    // Only when both ends are 0 is there no period to show; a single 0 is still formatted as a
    // date.
    if (!row || (row->begin == 0 && row->end == 0)) return "";
    return TextManager::instance().GetConbineText("START_END",
                                                  {TextManager::getTimeStampText_Day(row->begin),
                                                   TextManager::getTimeStampText_Day(row->end)});
}

int32_t MissionQueries::getDailyMissionVessamorID(const data::SD_Dailyreward* row) {
    constexpr int32_t kFirstCharacter = 10001;
    return row ? row->agent_id : kFirstCharacter;
}

std::string MissionQueries::getDailyMissionVessamorGraPath(const data::SD_Dailyreward* row) const {
    // A null row leads to the first character's icon, not to an empty path. The path is empty only
    // when the master data doesn't have the character.
    const data::SD_Agent* agent = all().getSDAgentData(getDailyMissionVessamorID(row));
    return agent ? AppDefine::GetResourceURL_VessamorIconByAssetID(agent->icon_asset_id) : "";
}

std::string MissionQueries::getDailyMissionVessamorGraPath(int32_t characterId) const {
    // The row is fetched just to see that she exists, so an unknown id gives an empty path.
    return all().getSDAgentData(characterId) ? all().getVessamorStandGraphicPass(characterId) : "";
}

}  // namespace game
