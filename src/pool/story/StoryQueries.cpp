/*
 * Decides which story scenes are open and builds the lists that the player chooses from.
 * isOpenedScenario holds the rule for a single scene, based on beaten bosses and on obtained or
 * awakened characters. OpenGroups applies it to the whole scenario table and keeps the ids of
 * chapters and characters with an open scene; the chapter and character lists filter by that set.
 * The entries and the single-scene lookups hand out pointers into the master tables, so they must
 * not outlive those tables.
 */
#include "pool/story/StoryQueries.h"

#include <algorithm>
#include <set>

#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/QuestRecords.h"

namespace game {
namespace {

constexpr int32_t kMainStory = 0, kOfCharacters = 1;  // the tabs

// The chapter or the character that a scene is listed under; their ids never meet.
int32_t groupOf(const data::SD_Scenario& scenario) {
    // Any tab other than the main story is grouped by character, and both kinds of id land in the
    // same set. That is why checkChapterStatus and getScenarioListInChapter can take either kind.
    return scenario.tab == kMainStory ? scenario.chapter_id : scenario.agent_id;
}

struct OpenGroups : std::set<int32_t> {
    explicit OpenGroups(const StoryQueries& pool) {
        for (const data::SD_Scenario& scenario : pool.getScenarioStaticDataListAll()) {
            if (pool.isOpenedScenario(scenario)) insert(groupOf(scenario));
        }
    }
};

// Returns the earliest match in table order. The table is bound by reference because the pointer
// returned goes into it; a local copy would leave it dangling.
const data::SD_Scenario* firstOf(const PoolCore& pool, auto&& isMeant) {
    const auto& scenarios = pool.getSDPoolAll().scenario;
    auto found = std::ranges::find_if(scenarios, isMeant);
    return found == scenarios.end() ? nullptr : &*found;
}

}  // namespace

bool StoryQueries::isOpenedScenario(const data::SD_Scenario& scenario) const {
    // What this number means depends on lock_type: a stage for the two boss locks, a character for
    // OBTAINED, an awakening level for AWAKENED.
    int32_t value = scenario.lock_value;
    if (scenario.tab == kMainStory &&
        (scenario.lock_type == BEFORE_BOSS || scenario.lock_type == AFTER_BOSS)) {
        const data::info_stage_list* stage = all().getStageData(value);
        // A lock value of 0 needs no victory at all. Otherwise one victory opens the scenes before
        // and after the boss alike, and a stage without a record stays closed.
        return value == 0 || (stage && stage->boss_cleared > 0);
    }
    // Main story scenes with another lock type end here too, and stay closed.
    if (scenario.tab != kOfCharacters) return false;
    if (scenario.lock_type == OBTAINED) return all().isReleasedVessamor(value);
    // The character comes from agent_id here, since lock_value is taken by the level. With a lock
    // value of 3, a released character at level 2 keeps the scene closed and at level 3 opens it.
    return scenario.lock_type == AWAKENED && all().isReleasedVessamor(scenario.agent_id) &&
           all().getAwakenVessamor(scenario.agent_id) >= value;
}

void StoryQueries::checkStatusByDataPool(int32_t advid, bool& readed, bool& opened) const {
    const data::SD_Scenario* scenario = getSDScenarioData(advid);
    if (!scenario) return;
    readed = isReadedScenario(*scenario);
    opened = isOpenedScenario(*scenario);
}

void StoryQueries::checkChapterStatus(int32_t chapterID, bool& readed, bool& opened) const {
    readed = true;
    // An id that is unknown, or whose scenes are all closed, gives false. Unlike
    // checkStatusByDataPool, this sets both flags in every case.
    opened = derived<OpenGroups>().contains(chapterID);
}

// --- the lists to choose from ---

const std::vector<data::SD_Scenario>& StoryQueries::getScenarioStaticDataListAll() const {
    return getSDPoolAll().scenario;
}

const std::vector<data::SD_Chapter>& StoryQueries::getScenarioChapterStaticDataListAll() const {
    return getSDPoolAll().chapter;
}

std::vector<dataDummy_Scenario> StoryQueries::getScenarioListAll() const {
    std::vector<dataDummy_Scenario> list;
    for (const data::SD_Scenario& scenario : getScenarioStaticDataListAll()) {
        list.push_back({scenario.ID, isReadedScenario(scenario), isOpenedScenario(scenario)});
    }
    return list;
}

std::vector<ChapterListData> StoryQueries::getScenarioChapterList() const {
    std::vector<ChapterListData> list;
    for (const data::SD_Chapter& chapter : getScenarioChapterStaticDataListAll()) {
        ChapterListData entry{chapter.ID, &chapter};
        checkChapterStatus(chapter.ID, entry.readedFlag, entry.openedFlag);
        if (entry.openedFlag) list.push_back(entry);
    }
    return list;
}

std::vector<StoryCharaListData> StoryQueries::getScenarioVessamorCharaListData() const {
    std::vector<StoryCharaListData> list;
    for (const data::SD_Agent& agent : getSDPoolAll().agent) {
        StoryCharaListData entry{.agent_id = agent.ID};
        checkScenarioCharaStatus(agent.ID, entry.readedFlag, entry.openedFlag);
        // Skipped before the character's data is fetched, so that work is done just for those who
        // get listed.
        if (!entry.openedFlag) continue;
        entry.staticCharadata = all().getRoomVessamorData(agent.ID);
        list.push_back(std::move(entry));
    }
    return list;
}

std::vector<AdventureListData> StoryQueries::getScenarioListInChapter(int32_t chapterID) const {
    std::vector<AdventureListData> list;
    for (const data::SD_Scenario& scenario : getScenarioStaticDataListAll()) {
        if (groupOf(scenario) != chapterID) continue;
        list.push_back(
            {scenario.ID, &scenario, isReadedScenario(scenario), isOpenedScenario(scenario)});
    }
    return list;
}

std::vector<AdventureListData> StoryQueries::getScenarioAdventureListWithFilter(
    STORYSELECT_FILTER_TYPE filter, int32_t chapter) const {
    // Since every scene counts as read, the unread list has to be empty, and the other filter
    // returns the full list, closed scenes included.
    if (filter == TYPE_UNREAD) return {};
    return getScenarioListInChapter(chapter);
}

// --- single scenes ---

const data::SD_Scenario* StoryQueries::getSDScenarioData(int32_t id) const {
    return masterRow<&data::SD_root::scenario>(id);
}

const data::SD_Chapter* StoryQueries::getScenarioChapterStaticData(int32_t chapter_id) const {
    return masterRow<&data::SD_root::chapter>(chapter_id);
}

const data::SD_Scenario* StoryQueries::getScenarioData_VessamorReleased(int32_t agentid) const {
    return masterRow<&data::SD_root::scenario, &data::SD_Scenario::agent_id>(agentid);
}

const data::SD_Scenario* StoryQueries::getScenarioData_VessamorAwake(int32_t agentid,
                                                                     int32_t awaken) const {
    return firstOf(*this, [&](const data::SD_Scenario& scenario) {
        // The level must match exactly: asking for 3 doesn't find a scene locked at 2.
        return scenario.agent_id == agentid && scenario.lock_type == AWAKENED &&
               scenario.lock_value == awaken;
    });
}

const data::SD_Scenario* StoryQueries::getScenarioData_Battle(int32_t stageid,
                                                              LOCK_TYPE lockType) const {
    // Stage 0 is turned away here, because in isOpenedScenario a lock value of 0 stands for no
    // condition and not for a stage.
    const data::info_stage_list* stage = stageid == 0 ? nullptr : all().getStageData(stageid);
    // After the first victory, the server has counted it already.
    int32_t victories = lockType == BEFORE_BOSS ? 0 : 1;
    // The scene before the boss needs a count of 0. For the one after it a count of 1 still
    // passes, and from 2 on there is no scene.
    if (!stage || stage->boss_cleared > victories) return nullptr;
    return firstOf(*this, [&](const data::SD_Scenario& scenario) {
        return scenario.tab == kMainStory && scenario.lock_type == lockType &&
               scenario.lock_value == stageid;
    });
}

}  // namespace game
