/*
 * Checks which tutorials the pool finds due, which steps and pages they have, and how they open as
 * screens. Most tests ask the pool alone; the last one runs with the whole client and reads the
 * screens that the pool opens. Whether a tutorial is due depends on the tables, on the player's
 * state from the replies and on the marks that SettingSaveData keeps for those already read, so
 * the order of replies and marks within a test matters.
 */
#include "pool/ClientFixture.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"

using namespace game;
using testing::ElementsAre;

namespace {

using Spot = tutorial_spot_label_DEF;

struct Tutorial : PoolFixture {
    // Asking for the whole range also shows a tutorial that is due when it shouldn't be. The
    // labels come out in ascending order, which the comparison with with() relies on.
    std::vector<int> due() {
        std::vector<int> labels;
        for (int label = 0; label <= 27; ++label) {
            if (pool.checkSpotTutorialOpenNeed(label)) labels.push_back(label);
        }
        return labels;
    }
};

TEST_F(Tutorial, FindsItsSteps) {
    EXPECT_EQ(pool.getTutorialSequenceByLabel(3), 0);
    EXPECT_EQ(pool.GetBattleSequenceLabel(5), -1);
    master(R"({"agent": [{"ID": 10001, "icon_asset_id": "I1"}],
               "tutorial_sequence": [{"ID": 30, "label": 3, "adventure_id": "first"}, {"ID": 31, "label": 3}],
               "tutorial_sequence_battle": [{"ID": 1, "sequence": 5, "phase_id": 1, "label": 3},
                                            {"ID": 2, "sequence": 5, "phase_id": 2, "label": 4},
                                            {"ID": 3, "sequence": 6, "label": 9}, {"ID": 4, "sequence": 7, "label": 10},
                                            {"ID": 5, "sequence": 8}]})");
    // Two rows have label 3, and the first one, 30, is taken.
    EXPECT_EQ(pool.getTutorialSequenceByLabel(3), 30);
    EXPECT_EQ(pool.getTutorialAdvIDByLabel(3), "first");
    EXPECT_EQ(pool.getTutorialAdvIDByLabel(4), "");
    // The result isn't the label in the row: 9 becomes 6, while 10 and a row without a label
    // become -1. Sequence 5 has the labels 3 and 4 in its two phases and gives 20.
    for (auto [sequence, label] : {std::pair(5, 20), {6, 6}, {7, -1}, {8, -1}}) {
        EXPECT_EQ(pool.GetBattleSequenceLabel(sequence), label) << sequence;
    }
    EXPECT_EQ(pool.GetTutorialBattleSequence(5, 2)->ID, 2);
    EXPECT_FALSE(pool.GetTutorialBattleSequence(5, 3));
    EXPECT_THAT(pool.getTutorialMessageIconPath(10001), testing::EndsWith("/I1.png"));
    // No character has the id -1, and a fixed picture is used instead.
    EXPECT_THAT(pool.getTutorialMessageIconPath(-1), testing::EndsWith("/10_1001_0401.png"));
}

TEST_F(Tutorial, ExplainsWhatIsNew) {
    // These are due in all the cases below, whatever the level, so a case lists only what comes on
    // top.
    std::vector<int> always{1, 2, 3, 4, 5, 6, 7, 14, 21, 24, 25};
    auto with = [&](std::vector<int> more) {
        more.insert(more.end(), always.begin(), always.end());
        std::ranges::sort(more);
        return more;
    };
    master(
        R"({"permission": [{"ID": "pvp", "rule": [{"pclvl": 5}]}, {"ID": "raid", "rule": [{"pclvl": 6}]},
                              {"ID": "gvg", "rule": [{"pclvl": 7}]}, {"ID": "jewel", "rule": [{"pclvl": 8}]},
                              {"ID": "festival", "rule": [{"pclvl": 9}]}, {"ID": "team/pos1", "rule": [{"pclvl": 10}]}],
               "tutorial_spot": [{"ID": 1, "label": 10, "check_param": 60001}, {"ID": 2, "label": 11, "check_param": 60002}]})");
    // Replies build on each other, so the cases can't be reordered. What a reply doesn't mention
    // keeps its value: level 4 still holds in the two cases after it, and empty battles, items or
    // agents are sent to undo the case before. openevents is replaced as a whole, which is why
    // RAID isn't due in the last case in spite of level 10. SKILL comes with stage 60001, the
    // check_param of label 10.
    struct {
        const char* state;
        std::vector<int> more;
    } cases[] = {
        {R"({"pc": {"level": 4}})", {}},
        {R"({"pc": {"level": 5}})", {Spot::VSLIVE}},
        {R"({"pc": {"level": 6}, "openevents": {"raid": {"ID": 1}}})", {Spot::VSLIVE, Spot::RAID}},
        {R"({"pc": {"level": 4}, "battles": [{"battle_id": "1", "stage_id": 60001}]})",
         {Spot::SKILL}},
        {R"({"battles": [], "items": [{"item_id": "30001", "num": 1}]})",
         {Spot::MATERIAL_EXCHANGE}},
        {R"({"items": [], "agents": [{"agent_id": "a1"}]})", {Spot::HENSEI}},
        {R"({"agents": [], "pc": {"level": 10}, "openevents": {"thanks": {"ID": 1}}})",
         {Spot::VSLIVE, Spot::GROUP_RELEASE, Spot::JUWELEQUIP, Spot::FESTIVAL, Spot::FORMATION4}},
    };
    for (const auto& c : cases) {
        reply(c.state);
        EXPECT_EQ(due(), with(c.more)) << c.state;
    }
    SettingSaveData::SaveSpotTutorialReaded(Spot::GROUP_RELEASE, 1);
    // WORLDLIVE wasn't due in the last case, though the player's state is the same; it waits until
    // GROUP_RELEASE has been read.
    EXPECT_TRUE(pool.checkSpotTutorialOpenNeed(Spot::WORLDLIVE));
    EXPECT_FALSE(pool.checkSpotTutorialOpenNeed(Spot::GROUP_RELEASE));
}

TEST_F(Tutorial, RemindsOfThePackBeforeEachRenewal) {
    // Lets the pack end that many seconds from `now`, or in the past if negative, and asks at
    // once.
    auto renewableIn = [&](int64_t seconds) {
        reply(engine::text(R"({"pc": {"flags": {"_t": {"monthly_gift": )", now + seconds, "}}}}"));
        return pool.checkSpotTutorialOpenNeed(Spot::MONTHLY_NEXT);
    };
    constexpr int64_t kHour = 3600;
    EXPECT_FALSE(pool.checkSpotTutorialOpenNeed(Spot::MONTHLY_NEXT));  // never bought
    // Exactly 24 hours before the end is still too early. The reminder starts below that and goes
    // on after the pack has ended.
    EXPECT_FALSE(renewableIn(24 * kHour));
    EXPECT_TRUE(renewableIn(23 * kHour));
    EXPECT_TRUE(renewableIn(-kHour));
    SettingSaveData::SaveSpotTutorialReaded(Spot::MONTHLY_NEXT, 1);
    EXPECT_FALSE(renewableIn(23 * kHour));
    // This call does more than give an answer: with over a day left the mark of having read it
    // lapses, as after a renewal. Without it the next line would still be false, like the one
    // before.
    EXPECT_FALSE(renewableIn(25 * kHour));
    EXPECT_TRUE(renewableIn(23 * kHour));
}

TEST_F(Tutorial, HasPages) {
    EXPECT_EQ(pool.getPageCount(nullptr), 0);
    EXPECT_EQ(pool.getPageImagePath(nullptr, 0), "");
    data::SD_Tutorial_spot spot;
    spot.page_gra_id = {"p1", "", "p3"};
    // An empty name isn't counted as a page, but the index is the position in page_gra_id: p3 is
    // found at 2, not at 1, and 3 is past the end.
    EXPECT_EQ(pool.getPageCount(&spot), 2);
    EXPECT_THAT(pool.getPageImagePath(&spot, 2), testing::EndsWith("SpotTutorial/p3.png"));
    EXPECT_EQ(pool.getPageImagePath(&spot, 3), "");
}

struct SpotTutorials : ClientFixture {
    // The one in front, which is read then; 0 when there is none.
    int read() {
        // Removing the screen brings the one behind it to the front, so repeated calls go through
        // the tutorials in turn. The any_cast throws unless the argument is exactly an int32_t.
        const ScreenBase* screen = front();
        if (screen->ScreenID != ScreenName::SpotTutorial) return 0;
        int label = std::any_cast<int32_t>(screen->Argument);
        SettingSaveData::SaveSpotTutorialReaded(label, 1);
        screens.RemoveScreen(ScreenName::SpotTutorial);
        return label;
    }
};

TEST_F(SpotTutorials, ComeOneAfterTheOther) {
    standIn(ScreenName::SpotTutorial);
    reply(R"({"pc": {"uid": "1", "level": 1}})");
    game.pool.checkAndOpenSpotTutorial_TimingHome();
    game.pool.OpenSpotTutorial_Direct_AboutThisGame();
    EXPECT_EQ(read(), 0);  // there are none

    auto tables = std::make_shared<data::SD_root>();
    for (int label = 1; label <= Spot::ABOUT_THIS_GAME; ++label) {
        tables->tutorial_spot.push_back({.label = label, .page_gra_id = {"page"}});
    }
    game.pool.SetSDPool(std::move(tables));
    game.pool.checkAndOpenSpotTutorial_TimingHome();  // the guilds' is not due
    std::vector<int> labels;
    // One call to the pool has opened two tutorials, and the third read shows that nothing follows
    // them.
    for (int i = 0; i < 3; ++i) labels.push_back(read());
    EXPECT_THAT(labels, ElementsAre(Spot::FORMATION4, Spot::FIRST_PURCHASE, 0));
    // Both have been marked as read by now, so the same call opens nothing.
    game.pool.checkAndOpenSpotTutorial_TimingHome();
    EXPECT_EQ(read(), 0);
    game.pool.OpenSpotTutorial_Direct_AboutThisGame();
    EXPECT_EQ(read(), Spot::ABOUT_THIS_GAME);
}

}  // namespace
