#pragma once

#include <cstdint>
#include <vector>

#include "pool/characters/CharacterQueries.h"
#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Chapter;
struct SD_Scenario;
}  // namespace data

struct dataDummy_Scenario {
    int32_t scenario_id = 0;
    bool readedFlag = true, openedFlag = false;
};
struct AdventureListData {
    int32_t scenario_id = 0;
    const data::SD_Scenario* staticdata = nullptr;
    bool readedFlag = true, openedFlag = false;
};
struct ChapterListData {
    int32_t chapter_id = 0;
    const data::SD_Chapter* staticdata = nullptr;
    bool readedFlag = true, openedFlag = false;
};
struct StoryCharaListData {
    int32_t agent_id = 0;  // her master id
    std::optional<data_RoomVessamorData>
        staticCharadata;  // nothing when the player doesn't have her
    bool readedFlag = true, openedFlag = false;
};

// Which scenes of the story are open, and which one comes next. Nobody takes note of what has been
// read: all of it counts as read.
class StoryQueries : public virtual PoolCore {
public:
    bool isOpenedScenario(const data::SD_Scenario& scenario) const;
    static bool isReadedScenario(const data::SD_Scenario&) { return true; }
    // Of one scene; an unknown one leaves both as they are.
    void checkStatusByDataPool(int32_t advid, bool& readed, bool& opened) const;
    // Of a chapter, or of a character by her master id: all its scenes are read, and one is open.
    void checkChapterStatus(int32_t chapterID, bool& readed, bool& opened) const;
    void checkScenarioCharaStatus(int32_t charaID, bool& readed, bool& opened) const {
        checkChapterStatus(charaID, readed, opened);
    }

    // --- the lists to choose from, in the order of the master data ---
    const std::vector<data::SD_Scenario>& getScenarioStaticDataListAll() const;
    const std::vector<data::SD_Chapter>& getScenarioChapterStaticDataListAll() const;
    std::vector<dataDummy_Scenario> getScenarioListAll() const;
    // Chapters and characters with an open scene.
    std::vector<ChapterListData> getScenarioChapterList() const;
    std::vector<StoryCharaListData> getScenarioVessamorCharaListData() const;
    bool IsScenarioChapterListUnRead() const { return false; }
    bool IsScenarioVessamorCharaListUnRead() const { return false; }
    // The scenes of a chapter, or of a character by her master id; the closed ones too.
    std::vector<AdventureListData> getScenarioListInChapter(int32_t chapterID) const;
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
