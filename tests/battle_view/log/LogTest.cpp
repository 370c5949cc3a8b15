// The log over the live, and the tap that brings it.
#include "battle/LiveWorld.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/field/BareField.h"
#include "battle_view/log/ScreenBattleMessage.h"
#include "battle_view/log/ScrollBattleView.h"
#include "story/tutorial/TutorialCityManager.h"

using namespace game;

namespace {

// The live stands still, and the log has only what the test writes.
struct Log : LiveWorld {
    // The live has to be running before it is stopped, and the screen is looked up by name only
    // then. The log and its scroll view are found below that screen, so all three pointers are
    // good only as long as it lives.
    Log() {
        enterTown();
        waitForState(State::Battle);
        battle.Stop();
        screen = screens.GetScreen<ScreenBattleMessage>(ScreenName::BattleMessage);
        log = screen->object().find<AutoLog>();
        view = screen->object().find<ScrollView>();
    }
    void write(int lines) {
        // The number goes on from call to call: after write(100), write(1) writes "101行目". A
        // line's text therefore tells its place among all that the test has written.
        for (; lines > 0; --lines) BattleMessage::UpdateBattleMessage(text(++written, "行目\n"));
    }
    void tapField() {
        // The short plays give a frame to settle before the tap and let the tap be handled after
        // it, but are too short for the log to finish moving.
        pilot.play(0.1);
        pilot.tapAt({960, 700});
        pilot.play(0.1);
    }
    float heightOf(const Label* line) const { return line->object().worldPosition().y; }
    float panelAlpha() const {
        return screen->object().find<BattleFeature>()->object().find<CanvasGroup>()->alpha;
    }

    ScreenBattleMessage* screen;
    AutoLog* log;
    ScrollView* view;
    int written = 0;
};

// A line joins lines() at once, while the oldest one leaves later, as time passes. That is why 101
// lines are counted right after the write, and 100 children after the next play.
TEST_F(Log, KeepsAHundredLinesAndFollowsThemUnlessScrolledBack) {
    write(100);  // while she is at home
    pilot.play(0.5);
    watch();
    tapField();
    pilot.play(1);
    ASSERT_FALSE(screen->isHide);
    EXPECT_EQ(log->lines().front()->text(), "1行目");
    EXPECT_NEAR(view->position().y, 0, 0.001);
    picture("log_full");

    write(1);
    EXPECT_EQ(log->lines().size(), 101u);
    pilot.play(0.1);
    EXPECT_EQ(view->content->childCount(), 100u);
    EXPECT_EQ(log->lines().front()->text(), "2行目");

    // 0.05 is still near enough to the end to count as following, so new lines pull the view back
    // to 0. At 0.2 she is reading, and the view must hold still.
    view->setPosition({0, 0.05f});
    write(3);
    pilot.play(0.1);
    EXPECT_NEAR(view->position().y, 0, 0.001);

    view->setPosition({0, 0.2f});
    // By now 104 lines are written and 5 to 104 are kept, so index 75 is "80行目". The pointer is
    // taken before the write, because three lines then leave the front and the index moves to 72.
    const Label* read = log->lines()[75];
    float before = heightOf(read);
    write(3);
    pilot.play(0.5);
    EXPECT_NEAR(heightOf(read), before, 0.001);
}

TEST_F(Log, ComesAndGoesWithATap) {
    watch();
    // Ends with the log put away, which gives the height that the last hiding is compared with.
    screen->UiTapAnimationComplete(0);
    float hidden = view->object().worldPosition().y;
    tapField();
    EXPECT_EQ(panelAlpha(), 1);
    // The panel's alpha is 1 at once, but isHide turns false only when the movement is over. A tap
    // in between changes nothing.
    tapField();  // too early
    EXPECT_TRUE(screen->isHide);
    pilot.play(1.2);
    EXPECT_FALSE(screen->isHide);
    EXPECT_GT(view->object().worldPosition().y, hidden);

    pilot.tap("ScreenBattleMessage/scrollrect");  // is no tap on the field
    pilot.play(0.7);
    EXPECT_FALSE(screen->isHide);

    tapField();
    EXPECT_EQ(panelAlpha(), 1);
    pilot.play(0.7);
    EXPECT_TRUE(screen->isHide);
    EXPECT_EQ(panelAlpha(), 0);
    EXPECT_FLOAT_EQ(view->object().worldPosition().y, hidden);

    // In the tutorial it can only be put away.
    struct Director : TutorialCityManager {
        bool isTutorial() const override { return true; }
    };
    tapField();
    pilot.play(0.7);
    ASSERT_FALSE(screen->isHide);
    Object& managers = TutorialCityManager::Instance().object();
    // The old manager goes before the new one is added to the same object, and both connections
    // must then be led to the new one, or the log would still ask the old.
    TutorialCityManager::Instance().destroy();
    auto& director = managers.add<Director>();
    Connected<TutorialGuide>::connect(bag, director);
    Connected<TutorialProgress>::connect(bag, director);
    // The first tap puts the log away and the second fails to bring it back. The panel's alpha
    // stays 1 here, where outside the tutorial it falls to 0.
    for (int taps = 0; taps < 2; ++taps) {
        tapField();
        pilot.play(0.7);
        EXPECT_TRUE(screen->isHide);
        EXPECT_EQ(panelAlpha(), 1);
    }
}

struct PlainLog : testing::Test, BareField {};

TEST_F(PlainLog, GrowsToThirtyLinesAndBeginsAgain) {
    Object& lines = root.add("lines");
    lines.scale = {0.01f, 0.01f, 1};
    lines.layout.size = {600, 960};
    lines.add<Group>(Group::Kind::Column).stretches = true;
    auto& log = root.add("log").add<ScrollBattleView>();
    log.cellParent = &lines;
    log.baseObj = *finish(loadBattleTemplate("ScrollLog"));
    log.rpCurrentColumnValue.set(3);
    pilot.play(0.1);
    EXPECT_EQ(lines.childCount(), 3u);

    for (int line = 0; line < 32; ++line) {
        if (line >= 3) log.IncCurrentValue();
        log.UpdateScroll(line % 30, text(line + 1, "行目"));
    }
    EXPECT_EQ(lines.childCount(), 30u);
    EXPECT_EQ(log.rpCurrentColumnValue.value(), 2);
    EXPECT_EQ(lines.child(1).get<Label>()->text(), "32行目");
    picture("plain_log");
}

}  // namespace
