/*
 * Plays skill turns written as JSON on a staged live and checks what is said, which state and
 * motion the dancers take, and how the two GDP gauges move. A test builds a fragment with on() and
 * buff(), use() wraps it into a full turn of dancer 11, and told() leaves out the two opening
 * lines. Cases run one after another on the same live, so states and gauges are put back between
 * them. The last test needs no live and checks the label and rank tables directly.
 */
#include "battle/crowd/TraficPersonManager.h"
#include "battle/skills/SkillInformation.h"
#include "battle/StagedLive.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Skills : StagedLive {
    // One of the player's first dancer. A motion that nobody has takes no time.
    Lines use(const std::string& skill, const std::string& motion = "none") {
        // The skill fragment is pasted in as further keys of the skill object, so it must be valid
        // JSON members without outer braces. The callback notes the motion of 11 while the turn
        // plays, which also catches motions that are over by the time the call returns.
        return play(text(R"({"phase":3, "action":"skill_agent", "turn":2, "position_id":11,
            "display_visitor":{"farming":1, "commerce":8},
            "skill":[{"btl_log_text":"えい！", "motion_id":")",
                         motion, "\",", skill, "}]}"),
                    [&] { motions.insert(motionOf(11)); });
    }
    // What is said after the skill's name and its own text.
    Lines told(const std::string& skill) {
        Lines said = use(skill);
        EXPECT_GE(said.size(), 2u);
        // EXPECT_GE does not stop the test, so the offset is capped at the size; a skill that says
        // less than two lines gives an empty list and not a range past the end.
        return {said.begin() + std::min<ptrdiff_t>(2, std::ssize(said)), said.end()};
    }
    // Leaves the skill object open, so a caller can append more keys. on(7) + ,"handle":9 puts the
    // handle on the skill itself, whereas a handle from buff() sits inside the target's buffs.
    static std::string on(int32_t target, const std::string& buff = "") {
        return text(R"("target":[{"is_success":1, "position_id":)", target, R"(, "buffs":[)",
                    buff.empty() ? "" : "{" + buff + "}", "]}]");
    }
    static std::string buff(int handle, int type, int state = 0, int calc = 0, int value = 0) {
        return text("\"handle\":", handle, ",\"buff_type\":", type, ",\"state\":", state,
                    ",\"calc_type\":", calc, ",\"value\":", value);
    }

    // Collects over all uses in one test and is not cleared between them, so it tells that a
    // motion was seen at some time, not in which use.
    std::set<std::string> motions;
};

TEST_F(Skills, EachHandleHasItsLineAndItsEffect) {
    using enum StateType;
    // With calc_type 1 the value is a percentage around 100: 130 reads as 30% up and 80 as 20%
    // down. With calc_type 2 it is a plain amount whose sign gives the direction. For handle 9 the
    // first side whose hp is not zero takes the change: [0,-120] turns 900 into 780, while
    // [50,-120] turns 800 into 850 and leaves 900 alone. An expected {} means that nothing is
    // said, {""} that one empty line is.
    const struct {
        std::string skill;
        Lines lines;
        StateType state = None;  // of the first opponent
        std::array<int32_t, 2> gdp{800, 900};
    } kCases[] = {
        {on(21, buff(1, 8, 1, 1, 130)), {"D21の農業が30%上昇した！\n"}, ParameterUp},
        {on(21, buff(1, 7, 13, 1, 80)), {"D21の集客＆耐久が20%下降した！\n"}, ParameterDown},
        {on(21, buff(1, 10, 31, 2, 5)), {"D21のスキル発動確率が5上昇した！\n"}, SkillInvocationUp},
        {on(21, buff(1, 7, 8, 2, -5)), {"D21のGDPが5下降した！\n"}, ParameterDown},
        {on(21, buff(1, 8, 20, 1, 100)), {"D21の設定なしが\n"}},
        {on(21, buff(1, 8, 23, 2, 0)), {"D21のが\n"}},
        {on(21, buff(3, 11)), {"D21は幸運に恵まれた\n"}, LuckyGirl},
        {on(21, buff(4, 12)), {"D21は不幸になった！\n"}, UnLuckyGirl},
        {on(21, buff(5, 1)), {"D21は眠ってしまった！\n"}, Sleep},
        {on(21, buff(6, 2)), {"D21は風邪をひいてしまった！\n"}, Cold},
        {on(21, buff(7, 3)), {"D21はポーカーフェイスになった！\n"}, PokerFace},
        {on(21, buff(8, 6)), {"D21は魅了された！\n"}, Charm},
        {on(7) + R"(,"handle":9, "diff":{"hp":[0,-120]})",
         {"D23たちのGDPが120減少した！\n"},
         None,
         {800, 780}},
        {on(7) + R"(,"handle":9, "diff":{"hp":[50,-120]})",
         {"D13たちのGDPが50回復した！\n"},
         None,
         {850, 900}},
        {on(7) + R"(,"handle":18, "diff":{"hp":[-80]})",
         {"D13たちのGDPが80減少した！\n"},
         None,
         {720, 900}},
        {on(5) + R"(,"handle":10)", {}},
        {on(0) + R"(,"handle":13)", {""}},
        {on(21, buff(17, 8)), {""}},
        {on(21, buff(99, 8)), {""}},
        // Targets that lack what their handle needs.
        {on(7, buff(5, 1)), {}},
        {on(22, buff(5, 1)), {}},
        {on(26) + R"(,"handle":2)", {}},
        {on(21) + R"(,"handle":1, "buff_type":8)", {}},
        {on(21) + R"(,"handle":5, "buff_type":1)", {}},
        {on(7) + R"(,"handle":9, "diff":{"hp":[0,0,-5]})", {}},
        {on(7) + R"(,"handle":18)", {}},
    };
    for (const auto& [skill, lines, state, gdp] : kCases) {
        SCOPED_TRACE(skill);
        EXPECT_EQ(told(skill), lines);
        EXPECT_EQ(dancer(21).GetMyState(), state);
        // The neighbour is checked in each case, so that an effect which spreads beyond its target
        // shows up.
        EXPECT_TRUE(dancer(22).IsSpentState());
        EXPECT_EQ((std::array{hud().GetCurrentHp(0), hud().GetCurrentHp(1)}), gdp);
        dancer(21).SetBuffState(None);
        // Puts the gauges back to 800 and 900. Without this the 780 of one case would be the start
        // of the next.
        hud().Initialize(recordOf(R"({"gdp_bar":[800,900], "visitor_capacity":[1000,1000]})"), {});
    }
    // The default motion "none" is unknown, so these complaints are expected; one of another kind
    // fails the test.
    EXPECT_THAT(complaints, testing::Each(testing::HasSubstr("no motion")));

    // A removal shows for two seconds, for which nobody waits.
    for (auto [type, word, effect] :
         {std::tuple(101, "デバフ", "BuffCancel"), {102, "バフ", "DebuffCancel"}}) {
        put(21, Sleep);
        EXPECT_THAT(told(text(on(21), R"(,"handle":2, "buff_type":)", type)),
                    ElementsAre(text("D21の", word, "を1取り除いた！\n")));
        pilot.play(0.3);
        EXPECT_EQ(effectsOf(21), effect);
        EXPECT_EQ(dancer(21).GetMyState(), Sleep);
        // With the 0.3 seconds above this makes 2.1, just past the two that a removal shows. Until
        // then she keeps her Sleep.
        pilot.play(1.8);
        EXPECT_TRUE(dancer(21).IsSpentState());
        EXPECT_EQ(motionOf(21), kIdle);
    }

    // Townspeople change their element, and are called over.
    play(R"({"phase":2, "action":"add_visitor", "display_visitor":{"farming":4, "commerce":5}})");
    pilot.play(4);
    const auto& people = field<TraficPersonManager>().people();
    // The diff agrees with the display_visitor in use(): from 4 and 5 visitors, -3 and +3 lead to
    // 1 and 8.
    EXPECT_EQ(told(on(2) + R"(,"handle":11, "diff":{"visitor":{"farming":-3, "commerce":3}})"),
              Lines{});
    EXPECT_TRUE(hud().GetIsPlayAttributeAnimation());
    EXPECT_EQ(std::ranges::count(people, CommonEnum::Commercial, &TraficPerson::GetUnitElementType),
              9);
    pilot.play(3);
    play(R"({"phase":2, "action":"add_visitor", "display_visitor":{"farming":9}})");
    pilot.play(4);
    // The value 3 is how many are called over, and as many active people must then stand at y -10.
    EXPECT_EQ(told(on(2, buff(12, 0, 0, 2, 3))), Lines{});
    pilot.play(2);
    EXPECT_EQ(std::ranges::count_if(people,
                                    [](const TraficPerson* person) {
                                        return person->GetCurrentActive() &&
                                               person->object().localPosition().y == -10;
                                    }),
              3);
}

TEST_F(Skills, TheMotionComesOnceAndWithTheFirstSuccess) {
    std::string name = pool.getSkillName(0), failed = "[2] " + name + "の発動に失敗\n";
    EXPECT_EQ(use(on(21, buff(5, 1)) + R"(,"is_debuff":1)"), Lines{});
    EXPECT_THAT(use(R"("target":[{"position_id":21, "is_success":2}])", "12_0000_0040"),
                ElementsAre(failed));
    // Two uses have run by now, one marked is_debuff and one that failed, and neither moved her
    // from idle.
    EXPECT_THAT(motions, ElementsAre(kIdle));
    EXPECT_FALSE(dancer(11).IsSkill);

    // Gives her a state whose own motion is 12_0000_0102, so the check below can tell that she
    // returns to it after the skill and not to idle.
    put(11, StateType::Positive);
    // Leaves the buff and its target open; the caller adds the buff's keys and closes both.
    auto hit = [](int id) {
        return text(R"({"is_success":1, "position_id":)", id, ",\"buffs\":[{");
    };
    // The target without is_success counts as a failure and is reported first. The skill's name
    // and text then come once, with 23, and are not repeated for 24.
    EXPECT_THAT(use(text(R"("target":[{"position_id":21},)", hit(23), buff(5, 1), "}]},", hit(24),
                         buff(6, 2), "}]}]"),
                    "12_0001_0010"),
                ElementsAre(failed, "[2] " + name + "を発動！\n", "えい！\n",
                            "D23は眠ってしまった！\n", "D24は風邪をひいてしまった！\n"));
    EXPECT_TRUE(motions.contains("12_0001_0010"));
    EXPECT_TRUE(dancer(11).object().findByName("UniqueParent"));
    EXPECT_EQ(motionOf(11), "12_0000_0102");

    // She has had her turn, and one of the crowd has a single motion for all skills.
    const char* performance = R"({"phase":4, "action":"attack_agent", "position_id":11,
        "gdp_bar":[800,900], "performance":{"point":{"farming":1}}})";
    // The same attack is played twice: the first leaves her on 0102, since the skill took that
    // turn, and the second starts 0030.
    play(performance);
    EXPECT_EQ(motionOf(11), "12_0000_0102");
    play(performance);
    EXPECT_EQ(motionOf(11), "12_0000_0030");
    // Goes round use(), which is tied to position 11. The motion asked for, 0040, is replaced by
    // 0160 for a dancer of the other side.
    play(text(R"({"phase":3, "action":"skill_agent", "position_id":21,
                  "skill":[{"motion_id":"12_0000_0040",)",
              on(0), "}]}"),
         [&] { motions.insert(motionOf(21)); });
    EXPECT_TRUE(motions.contains("12_0000_0160"));
    EXPECT_FALSE(motions.contains("12_0000_0040"));
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST(SkillWords, CodesHaveLabelsAndStatesRanks) {
    // Codes without a label, negative ones included, give an empty string. Those that have one
    // begin with a space.
    for (auto [code, label] : {std::pair(0, " 指定なし"),
                               {7, " HP=チームGDP"},
                               {8, ""},
                               {15, " 自チームゆらべに5"},
                               {20, " 敵チーム全ゆらべに"},
                               {21, " 敵チームゆらべに1"},
                               {40, ""},
                               {-10, ""}}) {
        EXPECT_EQ(SkillInformation::GetSkillTarget(code), label);
    }
    EXPECT_EQ(SkillInformation::GetSkillHandle(17), "勝利報酬増加：VSスキルPt");
    EXPECT_EQ(SkillInformation::GetSkillHandle(18), "");
    EXPECT_EQ(SkillInformation::GetSkillBuff(12), "アンラッキーガール");
    EXPECT_TRUE(SkillConfigration::IsPriotityCheck(12, 11));
    EXPECT_FALSE(SkillConfigration::IsPriotityCheck(1, 6));
    // The comparison is strict: a type does not outrank itself.
    EXPECT_FALSE(SkillConfigration::IsPriotityCheck(1, 1));
}

}  // namespace
