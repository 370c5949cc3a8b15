#pragma once

#include <cstdint>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Chapter;
struct SD_Scenario;
}  // namespace data

struct AdventureListData {
    const data::SD_Scenario* staticdata = nullptr;
    bool openedFlag = false;
};

// Which scenes of the story are open, and which one comes next. Nobody takes note of what has been
// read: all of it counts as read.
class StoryQueries : public virtual PoolCore {
public:
    bool isOpenedScenario(const data::SD_Scenario& scenario) const;

    // --- the lists to choose from, in the order of the master data ---
    // Chapters, and the master ids of characters, with an open scene.
    std::vector<const data::SD_Chapter*> getScenarioChapterList() const;
    std::vector<int32_t> getScenarioVessamorCharaListData() const;
    bool IsScenarioChapterListUnRead() const { return false; }
    bool IsScenarioVessamorCharaListUnRead() const { return false; }
    // The scenes of a chapter, or of a character by her master id; the closed ones too.
    enum STORYSELECT_FILTER_TYPE { TYPE_READED, TYPE_UNREAD };
    std::vector<AdventureListData> getScenarioAdventureListWithFilter(
        STORYSELECT_FILTER_TYPE filter, int32_t chapter) const;

    // --- single scenes; null when there is none ---
    const data::SD_Scenario* getSDScenarioData(int32_t id) const;
    const data::SD_Chapter* getScenarioChapterStaticData(int32_t chapter_id) const;
    const data::SD_Scenario* getScenarioData_VessamorReleased(int32_t agentid) const;  // her first
    const data::SD_Scenario* getScenarioData_VessamorAwake(int32_t agentid, int32_t awaken) const;
    // What comes before the boss battle of a stage, until the boss has been beaten; and what comes
    // after the first victory.
    enum LOCK_TYPE : int32_t { BEFORE_BOSS = 1, AFTER_BOSS, OBTAINED, AWAKENED };
    const data::SD_Scenario* getScenarioData_Battle(int32_t stageid, LOCK_TYPE lockType) const;
};

}  // namespace game
