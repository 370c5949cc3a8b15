/*
 * Checks when scenes of the story open, how they are listed and which one goes with a battle or a
 * character. The fixture loads one set of scenarios with different locks, and the tests then
 * change the player's state by reply(): victories over a boss through beatBoss(), characters
 * through `agents`. A scene's lock_type says what kind of condition it has and lock_value which
 * stage, character or awakening it asks for.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Story : PoolFixture {
    Story() {
        // Locks 1 and 2 name a boss stage, for the scene before and after the fight, and lock 1
        // with the value 0 is open from the start. Lock 3 asks for a character and lock 4 for an
        // awakening. Rows with tab 1 belong to the character in agent_id, the others to a chapter.
        master(
            R"({"agent": [{"ID": 10001}, {"ID": 10002}], "chapter": [{"ID": 1}, {"ID": 2}, {"ID": 3}],
            "scenario": [
            {"ID": 1, "chapter_id": 2, "lock_type": 1, "lock_value": 60001},
            {"ID": 2, "chapter_id": 1, "lock_type": 1, "lock_value": 0},
            {"ID": 3, "chapter_id": 2, "lock_type": 2, "lock_value": 60001},
            {"ID": 4, "chapter_id": 1, "lock_type": 1, "lock_value": 60002},
            {"ID": 5, "chapter_id": 3, "lock_type": 3, "lock_value": 10001},
            {"ID": 11, "tab": 1, "agent_id": 10001, "lock_type": 3, "lock_value": 10001},
            {"ID": 12, "tab": 1, "agent_id": 10001, "lock_type": 4, "lock_value": 2},
            {"ID": 13, "tab": 1, "agent_id": 10002, "lock_type": 4, "lock_value": 0},
            {"ID": 14, "tab": 1, "agent_id": 10002, "lock_type": 1, "lock_value": 0}]})");
    }
    void beatBoss(int times) {
        reply(text(R"({"battle": {"stage_list": {"stage": [{"id": 60001, "boss_cleared": )", times,
                   "}]}}}"));
    }
    std::vector<int> open() const {
        std::vector<int> ids;
        for (const auto& scenario : pool.getSDPoolAll().scenario) {
            if (pool.isOpenedScenario(scenario)) ids.push_back(scenario.ID);
        }
        return ids;
    }
    std::vector<int> chapters() const {
        std::vector<int> ids;
        for (auto chapter : pool.getScenarioChapterList()) ids.push_back(chapter.staticdata->ID);
        return ids;
    }
};

TEST_F(Story, OpensBitByBit) {
    EXPECT_THAT(open(), ElementsAre(2));
    EXPECT_THAT(chapters(), ElementsAre(1));
    beatBoss(0);
    EXPECT_THAT(open(), ElementsAre(2));
    beatBoss(1);
    // One victory opens both scenes of the stage, 1 and 3, and with them chapter 2, since a
    // chapter is listed once a scene in it is open.
    EXPECT_THAT(open(), ElementsAre(1, 2, 3));
    EXPECT_THAT(chapters(), ElementsAre(1, 2));

    EXPECT_THAT(pool.getScenarioVessamorCharaListData(), ElementsAre());
    reply(R"({"agents": [{"agent_id": "a1", "data_id": 10001, "awaken": 1}]})");
    // Scene 12 needs awakening 2 and the character has 1. Scenes 13 and 14 ask for nothing more
    // but belong to 10002, who isn't there. Scene 5 has the same lock as 11 but no character of
    // its own, and stays closed.
    EXPECT_THAT(open(), ElementsAre(1, 2, 3, 11));
    auto girls = pool.getScenarioVessamorCharaListData();
    ASSERT_EQ(girls.size(), 1u);
    EXPECT_EQ(girls[0].agent_id, 10001);
    // The start values are the opposite of what scene 12 gives, so they show that an unknown id
    // leaves both untouched and a known one sets both.
    bool isRead = false, isOpen = true;
    pool.checkStatusByDataPool(999, isRead, isOpen);  // there is none
    EXPECT_TRUE(!isRead && isOpen);
    pool.checkStatusByDataPool(12, isRead, isOpen);
    EXPECT_TRUE(isRead && !isOpen);
    reply(R"({"agents": [{"agent_id": "a1", "data_id": 10001, "awaken": 3}]})");
    EXPECT_THAT(open(), ElementsAre(1, 2, 3, 11, 12));
}

TEST_F(Story, ListsClosedScenesToo) {
    std::vector<std::pair<int, bool>> scenes;
    // The group is a chapter's id or a character's, and the same call takes either.
    for (int group : {1, 10001}) {
        for (auto scene : pool.getScenarioAdventureListWithFilter(pool.TYPE_READED, group)) {
            scenes.emplace_back(scene.staticdata->ID, scene.openedFlag);
        }
        EXPECT_TRUE(pool.getScenarioAdventureListWithFilter(pool.TYPE_UNREAD, group).empty());
    }
    EXPECT_THAT(scenes, ElementsAre(std::pair(2, true), std::pair(4, false), std::pair(11, false),
                                    std::pair(12, false)));
}

TEST_F(Story, AccompaniesTheFirstVictoryOverABoss) {
    auto scene = [&](int stage, StoryQueries::LOCK_TYPE when) {
        // No scene is a null pointer, which becomes 0 here to fit the table below.
        auto* scenario = pool.getScenarioData_Battle(stage, when);
        return scenario ? scenario->ID : 0;
    };
    EXPECT_EQ(scene(60001, pool.BEFORE_BOSS), 0);  // the server hasn't told of the stage
    struct {
        // The scene after the fight is found with 0 and with 1 victory, so it makes no difference
        // whether the first one has been counted yet. With 2 neither scene is shown again.
        int victories, before, after;
    } cases[] = {{0, 1, 3}, {1, 0, 3}, {2, 0, 0}};
    for (auto [victories, before, after] : cases) {
        beatBoss(victories);
        EXPECT_EQ(scene(60001, pool.BEFORE_BOSS), before) << victories;
        EXPECT_EQ(scene(60001, pool.AFTER_BOSS), after) << victories;
    }
    // Scene 2 has lock 1 and the value 0 but isn't tied to a battle, so stage 0 must not find it.
    EXPECT_EQ(scene(0, pool.BEFORE_BOSS), 0);
}

TEST_F(Story, FollowsACharacter) {
    // Scene 5 also has lock 3 for 10001 and comes earlier in the table, but it isn't the
    // character's own.
    EXPECT_EQ(pool.getScenarioData_VessamorReleased(10001)->ID, 11);
    EXPECT_EQ(pool.getScenarioData_VessamorReleased(10009), nullptr);
    EXPECT_EQ(pool.getScenarioData_VessamorAwake(10001, 2)->ID, 12);
    // The awakening has to match exactly here, whereas a scene opens from its awakening upwards: 3
    // opened scene 12 above.
    EXPECT_EQ(pool.getScenarioData_VessamorAwake(10001, 1), nullptr);
}

}  // namespace
