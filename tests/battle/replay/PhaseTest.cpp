/*
 * Feeds battle records, written as JSON, to the live that replays them, and checks the log lines,
 * the figures and the displayed numbers that come of it. The first test goes through a battle in
 * the order of its phases, so each record builds on the state that the earlier ones left. The
 * second plays damaged records one by one on a staged live. The third puts the same records, with
 * absurd ones behind them, into a running loop of lives, which has to go on to the next.
 */
#include "battle/crowd/TraficPersonManager.h"
#include "battle/StagedLive.h"

using namespace game;
using testing::_;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Phases = StagedLive;

TEST_F(Phases, ABattleFromItsPassivesToItsEnd) {
    std::string skill = pool.getSkillName(0);
    // Both entries of skill_1 are announced under the skill's name, each followed by its own text.
    EXPECT_THAT(
        play(R"({"phase":1, "action":"passive_param", "gdp_bar":[1,1200], "passive_skill":[
        {"position_id":21, "skill_1":[{"btl_log_text":"a"}, {"state":8, "btl_log_text":"b"}]}]})"),
        ElementsAre("D21が" + skill + "を発動\n", "a\n", "D21が" + skill + "を発動\n", "b\n"));
    EXPECT_THAT(hud().object().findAll<Label>(),
                testing::Contains(testing::Property(&Label::text, "1200")).Times(1));
    // A passive for visitors names the skill but not the girl at position 12.
    EXPECT_THAT(play(R"({"phase":2, "action":"passive_visitor", "turn":1,
        "passive_skill":[{"position_id":12, "skill_1":[{}]}]})"),
                ElementsAre("[1] " + skill + "を発動！\n"));
    play(
        R"({"phase":2, "action":"add_visitor", "display_visitor":{"farming":150, "industry":100}})");
    // The record calls for 150 + 100 = 250 visitors, but no more than 200 walk about.
    EXPECT_EQ(field<TraficPersonManager>().FeatchCurrentActiveUnitCount(), 200);

    // The special 10 goes to the element named by special_type: commerce turns 1, 2, 3 into 1, 2,
    // 13. The spelling counts, so "Industry" isn't recognised and the 10 falls to farming, giving
    // 11, 2, 3. That performance is also a debuff, which leaves her idle.
    const struct {
        int32_t position;
        const char *more, *motion;
        Elements scores;
    } kPerformances[] = {
        {11, R"("special_type":"commerce")", "12_0000_0030", {1, 2, 13}},
        {12, R"("special_type":"Industry", "is_debuff":1)", kIdle, {11, 2, 3}},
        {21, R"("special_type":"industry")", "12_0000_0150", {1, 12, 3}},
    };
    for (auto [position, more, motion, scores] : kPerformances) {
        EXPECT_THAT(
            play(text(R"({"phase":4, "action":"attack_agent", "turn":1, "position_id":)", position,
                      R"(, "gdp_bar":[800,1200], "performance":{)", more,
                      R"(, "point":{"farming":1, "industry":2, "commerce":3, "special":10}}})")),
            ElementsAre(text("[1] D", position, "のパフォーマンス\n<color=#47DE4F> 　 ", scores[0],
                             "</color>/<color=#4FB2FD>", scores[1], "</color>/<color=#FED557>",
                             scores[2], "</color>\n")));
        EXPECT_EQ(motionOf(position), motion);
    }
    // A performance that has to hurry leaves her resting at her own pace. The others stand in the
    // shade meanwhile.
    float fastest = 1, shade = 1;
    // The red channel stands for the brightness of the whole figure.
    auto lightOn = [](int32_t id) { return dancer(id).skeleton().figure().color.r; };
    auto pace = [] { return dancer(13).skeleton().GetTimeScale(); };
    battle.GetTimeManager().ChangeSpeed(3);
    play(
        R"({"phase":4, "action":"attack_agent", "position_id":13, "gdp_bar":[800,1200], "performance":{}})",
        [&] {
            // Kept as extremes over the whole performance, since the pace and the shade are back
            // to normal when it is over.
            fastest = std::max(fastest, pace());
            shade = std::min(shade, lightOn(14) / lightOn(13));
        });
    EXPECT_EQ(fastest, 3);
    EXPECT_LT(shade, 0.85f);
    waitFor("rest", [&] { return motionOf(13) == kIdle; });
    EXPECT_EQ(pace(), 1);
    waitFor("the light", [&] { return lightOn(14) == 1; });
    // Only the girls of side 0 count: 11 and 12 bring 1+11, 2+2 and 13+3, while 13 has no points
    // and 21 is on the other side.
    EXPECT_EQ(hud().GetBaseElementPoint(0), (Elements{12, 4, 16}));

    for (int32_t id : {11, 21, 23}) put(id, StateType::Cold);
    play(R"({"phase":6, "action":"attack_team"})");
    EXPECT_FALSE(dancer(11).IsSpentState());
    // The record lists those whose state lasts. Cold was put on 11, 21 and 23, and only 21 is
    // named, so the other two are freed of it.
    play(R"({"phase":6, "action":"skill_turn_less", "agent":[{"position_id":21}]})");
    EXPECT_THAT(roster().GetAbnormalStateUnits(0), ElementsAre());
    EXPECT_THAT(roster().GetAbnormalStateUnits(1), ElementsAre(&dancer(21)));

    // Our sums stay at 12, 4 and 0; the caller gives those of the opponents and both GDP bars
    // after the exchange.
    auto gathering = [](const char* others, const char* bars) {
        return text(R"({"phase":7, "action":"attack_result", "turn":1, "gdp_bar":)", bars,
                    R"(, "sum_attack":[{"farming":12, "industry":4},)", others, R"(],
            "separate_visitor":[{"farming":300, "industry":20}, {"industry":7}],
            "display_separate_visitor":[{"farming":100}]})");
    };
    // The losses are differences from the bars shown before, 800 and 1200: 700 makes -100 and 950
    // makes -250. The citizens are the sum of each side's elements, 300 + 20 = 320 against 7.
    EXPECT_THAT(play(gathering(R"({"farming":1, "industry":12})", "[700,950]")),
                ElementsAre("[1] <color=#47DE4F>[農業]12vs1 WIN</color>\n"
                            " 　  <color=#4FB2FD>[工業]4vs12 LOSE</color>\n"
                            " 　  <color=#FED557>[商業]0vs0 DRAW</color>\n",
                            "[1] 自分の獲得した市民320\n", "[1] 相手の獲得した市民7\n",
                            "[1] 自分のGDP-100[残り700]\n", "[1] 相手のGDP-250[残り950]\n"));
    // The points are used up by the exchange, so that the next turn starts from zero.
    EXPECT_EQ(hud().GetCurrentTotalValue(), Elements{});
    play(R"({"phase":8})");

    // Opponents without a point don't strike.
    play(R"({"phase":2, "action":"add_visitor", "display_visitor":{"farming":5}})");
    // One line fewer than above: there is no loss of ours to tell. The record's 1 for our bar is
    // not taken over, which is why 700 is still shown below, while the opponents go from 950 to 0.
    EXPECT_THAT(play(gathering("{}", "[1,0]")), ElementsAre(_, _, _, "[1] 相手のGDP-950[残り0]\n"));
    pilot.play(3);
    EXPECT_EQ(hud().GetCurrentHp(0), 700);
    EXPECT_EQ(hud().GetCurrentHp(1), 0);

    // 1 is a victory and 2 a defeat. The roster is set up anew each time, because the end of the
    // battle leaves the girls in their closing motions.
    for (int32_t isWin : {2, 1}) {
        live.is_win = isWin;
        roster().TurnInit();
        cast();
        put(21, StateType::Sleep);
        Lines said = play(R"({"phase":9, "action":"battle_end"})");
        EXPECT_EQ(said.size(), isWin == 1 ? 2u : 1u);  // with the stage that was cleared
        EXPECT_EQ(said.back(),
                  pool.getPlayerName() + " 市長チームの" + (isWin == 1 ? "勝利\n" : "敗北\n"));
        pilot.play(1.5);
        // The winning side dances the first motion and the losing side the second. Girl 21 takes
        // part in either case, although she is asleep and still counts as spent.
        EXPECT_EQ(motionOf(isWin == 1 ? 15 : 21), "12_0000_0132");
        EXPECT_EQ(motionOf(isWin == 1 ? 21 : 15), "12_0000_0142");
        EXPECT_TRUE(dancer(21).IsSpentState());
        if (isWin != 1) picture("live_gloom");
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}

// Each of these is refused as a whole, for instance for a bar with one value instead of two, a
// missing action or a position that can't be used. Both tests below rely on exactly one complaint
// for each entry, so a new one must not cause two.
const char* const kDamaged[] = {
    R"({"phase":-2147483648})",
    R"({"phase":10})",
    R"({"phase":1, "gdp_bar":[5], "visitor_capacity":[5,5]})",
    R"({"phase":1, "gdp_bar":[5,5]})",
    R"({"phase":1, "action":"passive_param", "passive_skill":[{"position_id":16, "skill_1":[{}]}]})",
    R"({"phase":2})",
    R"({"phase":2, "action":"passive_visitor", "passive_skill":[{"position_id":22, "skill_1":[{}]}]})",
    R"({"phase":3, "action":"attack_agent"})",
    R"({"phase":3, "action":"skill_agent", "position_id":-11, "skill":[{}]})",
    R"({"phase":3, "action":"skill_agent", "position_id":22, "skill":[{"target":[{"is_success":1}]}]})",
    R"({"phase":4, "action":"Attack_agent", "position_id":11, "gdp_bar":[5,5], "performance":{"is_debuff":1}})",
    R"({"phase":4, "action":"attack_agent", "position_id":31, "gdp_bar":[5,5], "performance":{"is_debuff":1}})",
    R"({"phase":4, "action":"attack_agent", "position_id":22, "gdp_bar":[5,5], "performance":{"is_debuff":1}})",
    R"({"phase":4, "action":"attack_agent", "position_id":11, "gdp_bar":[5], "performance":{"is_debuff":1}})",
    R"({"phase":4, "action":"attack_agent", "position_id":11, "gdp_bar":[5,5]})",
    R"({"phase":6, "action":"battle_end"})",
    R"({"phase":7, "action":"attack_result", "sum_attack":[{}], "gdp_bar":[5,5],
        "separate_visitor":[{},{}], "display_separate_visitor":[{}]})",
    R"({"phase":7, "action":"attack_result", "sum_attack":[{},{}],
        "separate_visitor":[{},{}], "display_separate_visitor":[{}]})",
    R"({"phase":7, "action":"attack_result", "sum_attack":[{},{}], "gdp_bar":[5,5],
        "display_separate_visitor":[{}]})",
    R"({"phase":7, "action":"attack_result", "sum_attack":[{},{}], "gdp_bar":[5,5],
        "separate_visitor":[{},{}]})",
    R"({"phase":9})",
};

// Whole, but with numbers that make no sense.
const char* const kAbsurd[] = {
    R"({"phase":7, "action":"attack_result", "sum_attack":[{"farming":-1},{}], "gdp_bar":[5,5],
        "separate_visitor":[{},{}], "display_separate_visitor":[{"farming":-4}]})",
    R"({"phase":1, "gdp_bar":[-5,2147483647], "visitor_capacity":[0,-1]})",
    R"({"phase":2, "action":"add_visitor", "display_visitor":{"farming":-9}})",
    R"({"phase":2, "action":"add_visitor",
        "display_visitor":{"farming":2147483647, "industry":2147483647, "commerce":-1}})",
    R"({"phase":4, "action":"attack_agent", "position_id":13, "gdp_bar":[2147483647,-2147483648],
        "performance":{"point":{"farming":2147483647, "industry":-7, "special":2147483647}}})",
    R"({"phase":4, "action":"attack_agent", "position_id":21, "gdp_bar":[5,5],
        "performance":{"point":{"farming":2147483647, "industry":8}}})",
    R"({"phase":3, "action":"skill_agent", "position_id":13, "skill":[{"motion_id":"12_0000_0040",
        "handle":9, "diff":{"hp":[-2147483648]}, "target":[{"is_success":1},
        {"is_success":1, "position_id":21, "buffs":[{"handle":1, "buff_type":77, "calc_type":1, "value":-2147483648}]},
        {"is_success":1, "buffs":[{"handle":12, "value":-3}]}]}]})",
    R"({"phase":7, "action":"attack_result", "sum_attack":[{"farming":1},{"farming":1}],
        "gdp_bar":[-2147483648,2147483647], "display_separate_visitor":[{"farming":2147483647}],
        "separate_visitor":[{"farming":2147483647, "industry":2147483647},{}]})",
};

// Nothing may be applied before the record has been checked in full. Many entries carry a bar of
// [5,5], so a record that was only half refused would show as a GDP other than 800.
TEST_F(Phases, ADamagedRecordFailsBeforeItShowsAnything) {
    for (const char* record : kDamaged) {
        SCOPED_TRACE(record);
        complaints.clear();
        EXPECT_EQ(play(record), Lines{});
        EXPECT_THAT(complaints, ElementsAre(HasSubstr("passed over")));
        EXPECT_EQ(hud().GetCurrentHp(0), 800);
        EXPECT_EQ(motionOf(11), kIdle);
    }
}

// Exchanges the contents of the second live for damaged ones while it waits to be played, then
// checks that the third is fetched as usual.
TEST_F(LiveWorld, GoesOnAfterDamagedRecordsAndAMissingFigure) {
    enterTown();
    watch();
    ResponceLog& log = battle.GetBattleLogManager().Currentbattlelog();
    // The second live is fetched behind the curtain, long before it is played.
    waitFor("the first live", [&] { return battle.IsBattleStart(); });
    start(bag, battle.BattleskipEvent());
    // The answer has to be in the log before it is replaced; otherwise it would overwrite what is
    // put there.
    waitFor(
        "the second", [&] { return timesAsked("battle/start") == 2 && log.GetProcess(); },
        kLongestLive);

    auto damaged = std::make_shared<data::battle_result>();
    damaged->battle_second = 1;
    damaged->is_win = 1;
    // The stage and the teams come from the real live, and only single girls are spoilt: one of
    // ours gets an unknown figure, and the opponents are reduced to one.
    damaged->stage = *log.GetStage();
    damaged->teams = log.GetAllTeams();
    damaged->teams[0].agents[2].spine_id = "no such figure";
    damaged->teams[1].agents.resize(1);
    damaged->teams[1].agents[0] = {.position_id = 21, .chara_id = 1, .skin_id = "0000"};
    for (const char* record : kDamaged) damaged->process.push_back(StagedLive::recordOf(record));
    for (const char* record : kAbsurd) damaged->process.push_back(StagedLive::recordOf(record));
    // Its time lies beyond any clock, so the live must not wait for it in order to end.
    damaged->process.push_back(
        StagedLive::recordOf(R"({"phase":9, "action":"battle_end", "pass_time":1e30})"));
    log.Initialize_BattleStart({.start = damaged});

    waitForAction("battle_end");
    waitFor("the third", [&] { return timesAsked("battle/start") == 3; }, kLongestLive);
    // The spoilt live is reported to the server like the first.
    EXPECT_EQ(timesAsked("battle/end"), 2);
    EXPECT_THAT(complaints, testing::Contains(HasSubstr("no such figure")));
    // As many complaints as damaged records: the absurd ones are whole and have to be played, not
    // passed over.
    EXPECT_THAT(complaints,
                testing::Contains(HasSubstr("passed over")).Times(std::ssize(kDamaged)));
    waitForAction("add_visitor");
    // The absurd records made 13 perform with impossible numbers; in the next live she stands at
    // rest again.
    EXPECT_EQ(StagedLive::motionOf(13), StagedLive::kIdle);
}

}  // namespace
