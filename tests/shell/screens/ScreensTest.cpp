/*
 * Drives the shell's screens, dialogs and scenes through opening, changing, failing and closing,
 * and checks what they are told, what stays on view and how they fit the window. Probe serves as
 * the class of the test screens: it notes its calls in gCalls and then runs the hook that gHooks
 * holds for that call, which lets a test step in at an exact moment. The Screens fixture empties
 * both globals before a test begins. Requests take frames to carry out, so a test asks, waits with
 * waitFor or the pilot, and then compares the calls and the manager's state.
 */
#include <SDL.h>

#include "app/Scenes.h"
#include "base/settings/BuildSettings.h"
#include "engine/gfx/Bitmap.h"
#include "shell/animation/WindowAnimations.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/display/CameraManager.h"
#include "shell/display/InputLock.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/ShellFixture.h"
#include "shell/widgets/PictureSlot.h"

using namespace game;
using testing::ElementsAre;

namespace {

std::vector<std::string> gCalls;  // what the screens were told, in order
std::map<std::string, std::function<void(ScreenBase&)>> gHooks;  // what they do then, once

// Notes what happens to it. Its argument says how many frames it takes before it shows; below 0, it
// fails after one frame less than so many.
class Probe : public ScreenBase {
public:
    Routine<> AwakeAsync() override { return note("awake"); }
    void Initialize() override { tell("initialize"); }
    // Without an int argument the count is 0. An argument of -1 throws with no frames in between,
    // since -(-1) - 1 is 0, and -5 throws after 4.
    Routine<> OnEnabledScreenAsync() override {
        auto* wait = argument<int>();
        int count = wait ? *wait : 0;
        co_await frames(count < 0 ? -count - 1 : count);
        if (count < 0) throw std::runtime_error("on purpose");
    }
    void OnEnabledScreen() override { tell("shown"); }
    void CheckTutorial() override { tell("opened"); }
    void OnBackKey() override { tell("back"); }
    void OnDisableScreen() override { tell("hidden"); }

private:
    // The hook is taken out of the map before it runs, so it may cause the same call again, or set
    // a new hook for it, without running twice. It also means that an empty gHooks tells a waiting
    // test that its hook has been reached.
    void tell(const std::string& what) {
        gCalls.push_back(ScreenID + " " + what);
        if (auto hook = gHooks.extract(gCalls.back())) hook.mapped()(*this);
    }
    // Takes its text by value because a coroutine keeps its parameters in its own frame; a
    // reference could outlive the caller's temporary string.
    Routine<> note(std::string what) {
        tell(what);
        co_return;
    }
};

// Used as a hook, it throws out of whichever call of the Probe it was set for.
void fail(ScreenBase&) {
    throw std::runtime_error("on purpose");
}

// Or a world that runs here is asked: the client keeps the addresses that it starts with.
struct NoServers {
    NoServers() {
        BuildSettings& settings = BuildSettings::get();
        settings.assetServer = settings.authentication.boot = "http://127.0.0.1:1";
    }
};

// Bases are constructed in the order in which they are listed, so NoServers has set the addresses
// before ShellFixture's constructor runs. Don't swap them.
struct Screens : testing::Test, NoServers, ShellFixture {
    Screens() : ShellFixture(320, 180) {
        for (const char* id : {"ScreenA", "ScreenB", "DialogA", "DialogB"}) {
            addScreen<Probe>(id, "<Screen/>");
        }
        ScreenTable::add<Probe>("DialogLost");  // without a layout
        // Both are globals and outlive a test. A hook left over from a failed one would hold
        // references to local variables that are gone.
        gCalls.clear();
        gHooks.clear();
    }

    // The pilot counts in seconds, and a frame is taken as a thirtieth of one: step(3) plays 0.1
    // seconds.
    void step(int frames) { pilot.play(frames / 30.0); }
    int orderOf(const char* id) { return screens.GetScreenBase(id)->canvas->order; }
    // Hands over what was noted and leaves the list empty, so a check sees what came after the
    // previous one. A bare calls() throws the notes away.
    std::vector<std::string> calls() { return std::exchange(gCalls, {}); }
    bool isMasked() { return fades.screenmask->object().isActive(); }
    void readNotice(const char* words) {
        waitFor(ScreenName::DialogMultipurpose);
        EXPECT_THAT(shownText("text_MainMassage"), testing::HasSubstr(words));
        pilot.tap("button_Type1_OK");
    }
    std::string shownText(const char* name) { return pilot.find(name)->find<Label>()->text(); }
};

}  // namespace

TEST_F(Screens, AreToldWhatHappensToThem) {
    screens.SetScreen("ScreenA", 3);
    waitFor("ScreenA");
    EXPECT_THAT(calls(), ElementsAre("ScreenA awake", "ScreenA initialize", "ScreenA shown",
                                     "ScreenA opened"));
    // SetScreen leaves the screen that was there before enabled, whereas ChangeScreen below takes
    // ScreenA away.
    EXPECT_EQ(screens.GetScreenStatus(ScreenName::Initialize), ScreenManager::ENABLE);

    screens.ChangeScreen("ScreenB");
    waitFor("ScreenB");
    // The new screen has opened fully before the old one is told that it is hidden, so there is
    // something on view throughout.
    EXPECT_THAT(calls(), ElementsAre("ScreenB awake", "ScreenB initialize", "ScreenB shown",
                                     "ScreenB opened", "ScreenA hidden"));
    EXPECT_EQ(screens.GetScreenStatus("ScreenA"), ScreenManager::NONE);

    screens.AddDialog("DialogA");
    waitFor("DialogA");
    calls();
    // Of the three presses, the first reaches the dialog, the second is swallowed while the
    // network mask is up, and the third goes to the screen beneath, as the dialog has been closed
    // by then.
    pilot.press(SDLK_ESCAPE);
    fades.NetworkMaskEnable(true);
    pilot.press(SDLK_ESCAPE);
    fades.NetworkMaskEnable(false);
    screens.CloseScreen("DialogA");
    pilot.press(SDLK_ESCAPE);
    EXPECT_THAT(calls(), ElementsAre("DialogA back", "DialogA hidden", "ScreenB back"));
}

TEST_F(Screens, StandOverEachOther) {
    screens.AddDialog("DialogA", 5);
    // A dialog that is still on its way counts as neither disabled nor absent: both checks already
    // have to see the request, before a frame has passed.
    EXPECT_FALSE(screens.CheckDisable("DialogA"));
    EXPECT_FALSE(screens.isLevelUpOpen());
    screens.AddDialog("DialogB");
    screens.AddDialog("DialogA", 0);  // waits until the first has gone
    pilot.waitFor("both", [&] {
        return screens.GetOpenDialog("DialogA") && screens.GetOpenDialog("DialogB");
    });
    step(1);
    // Compared as a set because it doesn't matter which of the two ends up on top. Open dialogs
    // stand 10 apart, beginning at 10.
    EXPECT_THAT((std::set{orderOf("DialogA"), orderOf("DialogB")}), ElementsAre(10, 20));

    screens.RemoveScreen("DialogB");
    screens.RemoveScreen("DialogA");
    waitFor("DialogA");
    // This is the second request for DialogA, which opens now that the first has gone. With
    // nothing beneath it, it gets the lowest order again.
    EXPECT_EQ(orderOf("DialogA"), 10);
    EXPECT_FALSE(screens.isVipLevelUpOpen());
    screens.RemoveScreen("DialogA");
    EXPECT_TRUE(screens.isLevelUpOpen());
    EXPECT_TRUE(screens.isVipLevelUpOpen());
}

TEST_F(Screens, MayGoBeforeTheyHaveOpened) {
    screens.AddDialog("DialogA", 20);
    // It is frontmost while it still waits out its 20 frames, so the removal below falls in the
    // middle of its opening.
    pilot.waitFor("DialogA", [&] { return screens.CurrentFrontmostScreenId() == "DialogA"; });
    screens.RemoveScreen("DialogA");
    // 30 frames outlast the 20 that the opening takes, so a removed dialog that went on opening
    // would still note that it was shown.
    step(30);
    screens.AddDialog("DialogA", 20);
    step(5);
    screens.DestroyScreen("DialogA");
    step(30);
    // One awake and one initialize for two requests: RemoveScreen keeps the instance for the next
    // opening. Both times it is told that it is hidden, though it was never shown.
    EXPECT_THAT(calls(), ElementsAre("DialogA awake", "DialogA initialize", "DialogA hidden",
                                     "DialogA hidden"));
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Screens, LeaveNoMaskUpWhenTheyFail) {
    // The notice's own opening would lower the mask, so it is this one that fails.
    const char* id = ScreenName::DialogMultipurpose;
    addScreen<Probe>(id, "<Screen/>");
    for (const char* when : {" awake", " initialize", " shown", " opened"}) {
        // An instance that is kept isn't awakened or initialised again, so every round needs a new
        // one for its hook to be reached.
        screens.DestroyScreen(id);
        gHooks[id + std::string(when)] = [&](ScreenBase& screen) {
            EXPECT_TRUE(isMasked());
            fail(screen);
        };
        screens.AddDialog(id);
        pilot.waitFor("its failure", [] { return gHooks.empty(); });
        step(2);
        EXPECT_FALSE(isMasked()) << when;
        EXPECT_TRUE(screens.CheckDisable(id)) << when;
    }
    // One complaint for each of the four moments at which it fails.
    EXPECT_THAT(complaints, testing::Contains(testing::HasSubstr("can't be")).Times(4));
}

TEST_F(Screens, ThatFailGiveWayToTheOneBefore) {
    screens.ChangeScreen("ScreenA", 2);
    waitFor("ScreenA");
    for (int failure : {-1, -5}) {  // at once, and when the one before is gone
        calls();
        screens.ChangeScreen("ScreenB", failure);
        readNotice("続けられます");
        waitFor("ScreenA");
        EXPECT_TRUE(screens.GetOpenDialog("ScreenA"));
        // The screen that returns gets the argument it was first opened with.
        EXPECT_EQ(std::any_cast<int>(screens.GetScreenBase("ScreenA")->Argument), 2);
        EXPECT_TRUE(screens.CheckDisable("ScreenB"));
        // With -1 the new screen fails while ScreenA still stands, so ScreenA isn't hidden at all.
        // With -5 it fails 4 frames later, when ScreenA has gone and has to be opened again.
        EXPECT_EQ(std::ranges::count(calls(), "ScreenA hidden"), failure == -1 ? 0 : 1);
    }
    screens.AddDialog("DialogA", -1);
    readNotice("続けられます");
    screens.ChangeScreen("ScreenB");
    waitFor("ScreenB");

    // When that one fails as well, the way on is the title.
    gHooks["ScreenB shown"] = fail;
    // ScreenB is hidden by the time this fails, so it has to be opened again, and that is when the
    // hook makes it fail too.
    screens.ChangeScreen("ScreenA", -5);
    readNotice("やり直します");
    waitFor(ScreenName::Initialize);
    // ScreenB with -1 and with -5, DialogA, ScreenA with -5, and ScreenB on its way back.
    EXPECT_THAT(complaints, testing::SizeIs(5));
}

TEST_F(Screens, MayLeadOnWhileTheyChange) {
    addScreen<Probe>("ScreenC", "<Screen/>");
    // Two moments inside a change from ScreenA to ScreenB: when the new screen is shown, and
    // afterwards, when the old one is hidden.
    for (const char* when : {"ScreenB shown", "ScreenA hidden"}) {
        screens.ChangeScreen("ScreenA");
        waitFor("ScreenA");
        // ScreenC is loaded beforehand, so the change asked for in the hook needn't wait for a
        // load and can cut straight into the one under way.
        auto loading = start(bag, screens.LoadScreen("ScreenC"));
        pilot.waitFor("the load", [&] { return loading->isDone(); });
        gHooks[when] = [&](ScreenBase&) { screens.ChangeScreen("ScreenC"); };
        screens.ChangeScreen("ScreenB");
        pilot.waitFor("the change", [] { return gHooks.empty(); });
        step(3);
        EXPECT_EQ(screens.GetCurrentScreenId(), "ScreenC") << when;
        EXPECT_TRUE(screens.GetOpenDialog("ScreenC")) << when;
        EXPECT_TRUE(screens.CheckDisable("ScreenA") && screens.CheckDisable("ScreenB")) << when;
        EXPECT_FALSE(isMasked()) << when;
    }
}

TEST_F(Screens, AreFittedAndStartedBeforeTheyAreInitialised) {
    addScreen<Probe>("ScreenC", "<Screen><Label id='words' localize='OK'/></Screen>");
    // The initialize hook fills this in, and the shown hook and the last check use it, which
    // relies on that order of calls.
    Label* words = nullptr;
    gHooks["ScreenC initialize"] = [&](ScreenBase& screen) {
        words = screen.object().find<Label>();
        EXPECT_EQ(screen.object().size(), (Vec2{1920, 1080}));
        EXPECT_NE(words->text(), "");
    };
    // If the localised text were set after this point, it would replace the screen's own, which
    // the last check would notice.
    gHooks["ScreenC shown"] = [&](ScreenBase&) { words->setText("its own"); };
    auto loading = start(bag, screens.LoadScreen("ScreenC"));
    // The predicate runs again and again during the load, so it also catches a screen that is
    // active for a moment before it has been asked for. There is no root until the object has been
    // made.
    pilot.waitFor("the load", [&] {
        Object* root = game.app.engine.root().findByName("ScreenC");
        EXPECT_FALSE(root && root->isActive());
        return loading->isDone();
    });
    screens.ChangeScreen("ScreenC");
    step(3);
    EXPECT_EQ(words->text(), "its own");
}

TEST_F(Screens, MayReopenOrFailAsTheyAreHidden) {
    screens.AddDialog("DialogA");
    waitFor("DialogA");
    gHooks["DialogA hidden"] = [&](ScreenBase&) { screens.AddDialog("DialogA"); };
    screens.CloseScreen("DialogA");
    step(3);
    EXPECT_EQ(screens.CurrentFrontmostScreenId(), "DialogA");
    // An order of 20 would mean that the dialog was stacked on top of its former self.
    EXPECT_EQ(orderOf("DialogA"), 10);
    // A dialog that throws while it is being hidden must still end up closed, with the screen
    // beneath in front again.
    gHooks["DialogA hidden"] = fail;
    screens.CloseScreen("DialogA");
    waitFor(ScreenName::Initialize);
    EXPECT_FALSE(screens.GetOpenDialog("DialogA"));
}

TEST_F(Screens, FollowTheLastRequestOnceLoaded) {
    // No frame is played between these requests, so the manager has to settle them by the last one
    // for each screen: ScreenA open with 2, ScreenB closed, DialogA gone.
    screens.AddParts("ScreenA", 1);
    screens.RemoveParts("ScreenA");
    screens.AddParts("ScreenA", 2);
    screens.AddParts("ScreenB");
    screens.RemoveParts("ScreenB");
    screens.AddDialog("DialogA");
    screens.DestroyScreen("DialogA");
    pilot.waitFor("the part", [&] { return screens.GetOpenDialog("ScreenA"); });
    step(5);
    EXPECT_EQ(std::any_cast<int>(screens.GetScreenBase("ScreenA")->Argument), 2);
    // A second one would mean that the withdrawn request with argument 1 had been carried out as
    // well.
    EXPECT_EQ(std::ranges::count(calls(), "ScreenA shown"), 1);
    EXPECT_EQ(screens.GetScreenStatus("ScreenB"), ScreenManager::DISABLE);
    EXPECT_FALSE(game.app.engine.root().findByName("DialogA"));
}

TEST_F(Screens, AreSparedForWhoWaitsForThem) {
    // Between the end of its load and the next look of who waits for it.
    auto sweep = [&] {
        // DISABLE is the state of a screen that is loaded but not open. ScreenB passes through it
        // between its load and its opening, and if the sweep took it away then, the wait below
        // would not end.
        if (screens.GetScreenStatus("ScreenB") == ScreenManager::DISABLE) {
            screens.DestroyScreenAll(ScreenName::Initialize);
        }
    };
    start(bag, screens.LoadScreen("ScreenB"));
    everyFrame(bag, sweep);
    screens.ChangeScreen("ScreenB");
    waitFor("ScreenB");
}

TEST_F(Screens, OpenAndCloseWhateverTheyDoWithTheirBag) {
    addScreen<Probe>("DialogC", "<Screen use='Window'/>");
    // The screen empties its own bag in the middle of its opening, and the opening must still
    // reach its last call. Below, the bag is made anew while the dialog is closing, which mustn't
    // stop the closing either.
    gHooks["DialogC shown"] = [](ScreenBase& screen) { screen.DisposeDisposable(); };
    screens.AddDialog("DialogC");
    waitFor("DialogC");
    EXPECT_THAT(calls(), testing::Contains("DialogC opened"));
    screens.CloseScreen("DialogC");
    screens.GetScreenBase("DialogC")->CreateDisposable();
    waitFor(ScreenName::Initialize);
}

TEST_F(Screens, AreWholeAtEveryOpening) {
    // Each has an animation of its own for one way, and the window's for the other.
    for (const char* own : {"open", "close"}) {
        std::string id = text("Dialog_", own);
        addScreen<Probe>(id, text("<Screen use='Window' ", own,
                                  "='own'><CustomWindowAnimation id='own'/></Screen>"));
        screens.AddDialog(id);
        waitFor(id);
        ScreenBase& screen = *screens.GetScreenBase(id);
        // The reference is used across the removals below, which works because RemoveScreen keeps
        // the screen and its object.
        Object& window = *screen.object().findByTag("window");
        // In this round the layout names its CustomWindowAnimation for closing, which the cast
        // relies on. The animation takes the window's scale from 1 to 0 in x and y, and the next
        // opening has to undo that.
        if (own == std::string("close")) {
            static_cast<CustomWindowAnimation*>(screen.close)->customScale = {
                {&window, {1, 1, 1}, {0, 0, 1}, 0, 1}};
        }
        for (int frames : {2, 40}) {  // taken away half closed, and closed
            // Closing starts the animation and RemoveScreen cuts it off at whatever point it has
            // reached. The reopened window must be at full scale and opaque all the same.
            screens.CloseScreen(id);
            step(frames);
            screens.RemoveScreen(id);
            screens.AddDialog(id);
            step(40);
            EXPECT_EQ(window.scale.x, 1) << own << frames;
            EXPECT_EQ(window.get<CanvasGroup>()->alpha, 1) << own << frames;
        }
        screens.RemoveScreen(id);
    }
}

TEST_F(Screens, SortWhatTheirLayoutNames) {
    addScreen<Probe>("DialogC", R"(
        <Screen use="Window" renderers="b a">
            <Box id="a" order="1"/><Box id="b"/><Box id="own" layer="Header" order="3"/>
        </Screen>)");
    screens.AddDialog("DialogC");
    waitFor("DialogC");
    auto placeOf = [&](const char* id) {
        auto* group = screens.GetScreenBase("DialogC")->object().findByName(id)->get<SortGroup>();
        return text(group->sortingLayer, " ", group->order);
    };
    // The dialog itself stands at 10. The renderers follow in the order of the list, not of the
    // layout: b is first and gets 10 + 1, a gets 10 + 2 whatever its own order says. The box
    // called own isn't listed, so it keeps its layer and order.
    EXPECT_EQ(placeOf("b"), "Dialog 11");
    EXPECT_EQ(placeOf("a"), "Dialog 12");
    EXPECT_EQ(placeOf("own"), "Header 3");
}

TEST_F(Screens, OpenWhileOthersChange) {
    screens.ChangeScreen("ScreenA");
    waitFor("ScreenA");
    screens.ChangeScreen("ScreenB");
    screens.AddDialog("DialogA", 5);  // still loading when what isn't needed goes
    waitFor("DialogA");
    EXPECT_TRUE(screens.CheckSameLastScreen("ScreenB"));
    screens.RemoveScreen("DialogA");

    // Closing one question twice leaves the next one open.
    auto first = start(bag, ask("DIALOG_APPEXIT")), second = start(bag, ask("DIALOG_SUPPORT"));
    waitFor(ScreenName::DialogMultipurpose);
    screens.CloseScreen(ScreenName::DialogMultipurpose);
    screens.CloseScreen(ScreenName::DialogMultipurpose);
    pilot.waitFor("an answer", [&] { return first->isDone(); });
    // Gives a close that was wrongly kept for later the time to hit the second question.
    step(30);
    EXPECT_FALSE(second->isDone());
    pilot.tap("button_Type4_Yes");
    waitFor("ScreenB");
    EXPECT_EQ(second->result(), 1);
}

TEST_F(Screens, HearOfNewsOnceTheyAreUndisturbed) {
    int tickets = 1, asked = 0;
    std::vector<int> heard;
    gHooks["ScreenA shown"] = [&](ScreenBase& screen) {
        // The comma counts the look and then returns the tickets, so asked shows how often the
        // value is fetched.
        auto countTickets = [&] { return ++asked, tickets; };
        screen.follow(screen.shown(), countTickets, [&](int count) { heard.push_back(count); });
    };
    auto change = [&](int count) {
        tickets = count;
        StateChanges::note();
        step(10);
    };
    screens.SetScreen("ScreenA");
    waitFor("ScreenA");
    change(1);
    // One look when the following began and one for this change. The value is still 1, so nothing
    // is heard.
    EXPECT_EQ(asked, 2);  // once a change
    change(2);
    EXPECT_THAT(heard, ElementsAre(2));

    screens.AddDialog("DialogA");
    waitFor("DialogA");
    // The screen lies beneath a dialog and hears neither 3 nor 4. Once it is undisturbed it hears
    // the latest value alone.
    change(3);
    change(4);
    EXPECT_THAT(heard, ElementsAre(2));
    {
        // The lock outlasts the dialog's removal: the news has to wait until the input is free as
        // well, which happens at the end of this block.
        InputLock lock;
        screens.RemoveScreen("DialogA");
        step(10);
        EXPECT_THAT(heard, ElementsAre(2));
    }
    step(10);
    EXPECT_THAT(heard, ElementsAre(2, 4));

    auto& pointer = Ui::get().platform.pointer;
    pointer.raise({PointerEvent::Down, 1, {5, 5}});
    change(5);
    EXPECT_THAT(heard, ElementsAre(2, 4)) << "it would move what she is tapping";
    pointer.raise({PointerEvent::Up, 1, {5, 5}});
    step(10);
    EXPECT_THAT(heard, ElementsAre(2, 4, 5));

    screens.AddDialog("DialogA");
    waitFor("DialogA");
    change(6);  // of which the dialog tells the screen itself
    change(5);
    screens.RemoveScreen("DialogA");
    step(10);
    // The count is back at 5, which the screen heard last, yet it hears it again because there was
    // a 6 in between. Comparing with the last value heard would leave the screen showing what the
    // dialog told it.
    EXPECT_THAT(heard, ElementsAre(2, 4, 5, 5));

    screens.SetScreen("ScreenB");
    waitFor("ScreenB");
    // ScreenA is no longer the one in front, so it hears nothing of this.
    change(6);
    EXPECT_THAT(heard, ElementsAre(2, 4, 5, 5));
}

TEST_F(Screens, LeaveTheNetworkErrorOpen) {
    screens.AddDialog("DialogA");
    screens.AddDialog(ScreenName::DialogNetworkError, DialogNetworkErrorParam{8, "", "", "cause"});
    waitFor(ScreenName::DialogNetworkError);
    screens.ChangeScreen("ScreenB");
    pilot.waitFor("ScreenB", [&] { return screens.CheckSameLastScreen("ScreenB"); });
    step(5);
    // The change of screen clears away an ordinary dialog but spares the network error, whose
    // button must still work.
    EXPECT_TRUE(screens.CheckDisable("DialogA"));
    std::string cause;
    // The event arrives during the tap, so the receiver has to be there before it.
    receive<DialogNetworkErrorResultEvent>(bag, [&](const auto& e) { cause = e.cause; });
    pilot.tap("button_Type4_Retry");
    EXPECT_EQ(cause, "cause");
    waitFor("ScreenB");
}

TEST_F(Screens, LieBeneathTheNetworkError) {
    screens.AddDialog(ScreenName::DialogNetworkError, DialogNetworkErrorParam{8, "", "", ""});
    waitFor(ScreenName::DialogNetworkError);
    screens.AddDialog("DialogA");  // it may have taken longer to load
    waitFor("DialogA");
    // The network error stays in front even of a dialog that opened later, so the key mustn't get
    // through to DialogA.
    pilot.press(SDLK_ESCAPE);
    EXPECT_THAT(calls(), testing::Not(testing::Contains("DialogA back")));

    pilot.tap("button_Type4_ToTitle");
    // The scene change begins within the tap, and the dialog has to be gone at that same moment.
    EXPECT_TRUE(SceneManager::Instance().CheckLoading());
    EXPECT_FALSE(pilot.find(ScreenName::DialogNetworkError)) << "over the black";
    waitFor(ScreenName::Initialize);
}

TEST_F(Screens, ThatCantBeHadAreNoEnd) {
    screens.AddDialog("DialogLost");
    // The second request waits behind the first. When the first fails, this one has to be settled
    // too, or the check for an empty stock below would fail.
    screens.AddDialog("DialogLost");
    waitFor(ScreenName::DialogMultipurpose);
    EXPECT_EQ(shownText("text_Title"), "ごめんなさい");
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::Initialize);
    EXPECT_TRUE(screens.isLevelUpOpen());  // nothing is stocked any more
    EXPECT_THAT(complaints, testing::Contains(testing::HasSubstr("DialogLost")));
}

TEST_F(Screens, AnswerTheirOwnQuestions) {
    auto first = start(bag, ask("DIALOG_APPEXIT")), second = start(bag, ask("DIALOG_SUPPORT"));
    waitFor(ScreenName::DialogMultipurpose);
    // The event carries the answer 1, but it doesn't belong to this question, which must stay
    // open.
    publish(DialogMultipurposeResultEvent{1, 0});  // another dialog's
    step(2);
    EXPECT_FALSE(first->isDone());
    pilot.tap("button_Type4_Yes");
    waitFor(ScreenName::DialogMultipurpose);
    EXPECT_EQ(first->result(), 1);
    EXPECT_FALSE(second->isDone());
    screens.ChangeScreen("ScreenB");  // takes the second one away
    waitFor("ScreenB");
    // A question whose dialog is taken away is answered with 0, so whoever waits for it can go on.
    EXPECT_EQ(second->result(), 0);
}

TEST_F(Screens, ShowQuestionsWithoutARow) {
    auto answer = start(bag, ask("DIALOG_LOST"));
    waitFor(ScreenName::DialogMultipurpose);
    step(2);
    // An id without a row is shown as the message itself, with a single button, and is answered
    // with 0.
    EXPECT_EQ(shownText("text_MainMassage"), "DIALOG_LOST");
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::Initialize);
    EXPECT_EQ(answer->result(), 0);
    EXPECT_THAT(complaints, testing::Contains(testing::HasSubstr("dialogID not found")));
}

TEST_F(Screens, ShowErrorsWithoutARow) {
    // 7 has a row, so its own title and buttons win over what the server sent. 99 has none, so the
    // server's words are shown: the written \n becomes a line break, and the tag stays as plain
    // text.
    for (int code : {99, 7}) {
        screens.AddDialog(ScreenName::DialogNetworkError,
                          DialogNetworkErrorParam{code, "通信", "点検中です\\n<b>", ""});
        waitFor(ScreenName::DialogNetworkError);
        bool isKnown = code == 7;
        EXPECT_EQ(shownText("text_Title"), isKnown ? "通信エラー" : "通信");
        EXPECT_EQ(shownText("text_MainMassage") == "点検中です\n<b>", !isKnown);
        pilot.tap(isKnown ? "button_Type4_Retry" : "button_Type1_OK");
        waitFor(ScreenName::Initialize);
    }
    // The server has said nothing.
    screens.AddDialog(ScreenName::DialogNetworkError, DialogNetworkErrorParam{1, "", "", ""});
    waitFor(ScreenName::DialogNetworkError);
    EXPECT_EQ(textOf("text_Title"), "通信エラー");
    EXPECT_THAT(textOf("text_MainMassage"), testing::StartsWith("サーバー"));
}

TEST_F(Screens, ChangeWithTheirScene) {
    int built = 0;
    for (const char* name : {"SceneA", "SceneB"}) {
        game.app.engine.defineScene(name, [&built](Object& scene) {
            ++built;
            scene.add("root").add<SceneBase>().screenparent = &scene;
        });
    }
    auto question = start(bag, ask("DIALOG_APPEXIT"));
    waitFor(ScreenName::DialogMultipurpose);
    SceneManager& scenes = SceneManager::Instance();
    scenes.SetScene("SceneA");
    scenes.SetScene("SceneA");
    scenes.SetScene("SceneB");  // the last request wins
    pilot.waitFor("SceneB", [&] { return !scenes.CheckLoading(); });
    EXPECT_EQ(game.app.engine.scene()->name, "SceneB");
    // Two builds for three requests: asking again for a scene that is already on its way doesn't
    // build it twice.
    EXPECT_EQ(built, 2);
    EXPECT_EQ(question->result(), 0);
    EXPECT_EQ(screens.CurrentFrontmostScreenId(), "");

    scenes.SetScene("SceneLost");  // leads back to the title
    pilot.waitFor("the title", [&] { return !scenes.CheckLoading(); });
    waitFor(ScreenName::Initialize);

    // When not even that works, the player is told, and can try again.
    game.app.engine.defineScene(SceneName::INITIALIZE, [](Object& scene) {
        // One SceneBase is what the scenes above have, and they load. The second one here makes
        // the load end in ERROR.
        scene.add("root").add<SceneBase>().screenparent = &scene;
        scene.add("another").add<SceneBase>().screenparent = &scene;
    });
    scenes.ReturnToTitle();
    waitFor(ScreenName::DialogMultipurpose);
    EXPECT_EQ(scenes.GetStatus(), SceneManager::ERROR);
    // The proper definitions have to be back before the tap, since the button starts the next try.
    defineScenes();
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::Initialize);
    EXPECT_EQ(scenes.GetStatus(), SceneManager::DONE);
}

TEST_F(Screens, FitIntoEveryWindow) {
    // The safe area stays between 4:3 and 20:9. Of 3200x1080 it takes 1080 * 20 / 9 = 2400 in
    // width, starting at (3200 - 2400) / 2 = 400. Of 1440x1920 it takes 1440 * 3 / 4 = 1080 in
    // height, starting at 420.
    struct {
        Vec2 window;
        // A notch of 100 leaves 3100, in which the 2400 are centred: they start at 100 + 350 =
        // 450. That is 50 further right than without it, hence the centre at -50.
        float notch;  // at the left
        Rect area;
        // The screen is the window scaled until it just holds 1920x1080: 2960x1440 times 0.75
        // gives 2220x1080, and 2048x1536 times 0.9375 gives 1920x1440.
        Vec2 scaler, screen, center;
        float field;  // its height
    } cases[] = {
        {{1920, 1080}, 0, {0, 0, 1920, 1080}, {1920, 1080}, {1920, 1080}, {0, 0}, 10},
        {{2400, 1080}, 0, {0, 0, 2400, 1080}, {1920, 1080}, {2400, 1080}, {0, 0}, 10},
        {{3200, 1080}, 0, {400, 0, 2400, 1080}, {2560, 1080}, {3200, 1080}, {0, 0}, 10},
        {{3200, 1080}, 100, {450, 0, 2400, 1080}, {2560, 1080}, {3200, 1080}, {-50, 0}, 10},
        {{2960, 1440}, 0, {0, 0, 2960, 1440}, {1920, 1080}, {2220, 1080}, {0, 0}, 10},
        {{2048, 1536}, 0, {0, 0, 2048, 1536}, {1920, 1080}, {1920, 1440}, {0, 0}, 10},
        {{1440, 1920}, 0, {0, 420, 1440, 1080}, {1920, 1920}, {1920, 2560}, {0, 0}, 23.7037f},
    };
    ResolutionManager& resolution = ResolutionManager::Instance();
    for (const auto& c : cases) {
        game.app.ui.stage.screen = c.window;
        game.app.platform.safeMargins.left = c.notch;
        // Works everything out from the window and margins as they are now, so both must be set
        // before it.
        resolution.Initialize();
        EXPECT_EQ(resolution.GetSafeArea(), c.area) << c.window.x;
        EXPECT_EQ(resolution.GetScalerResolution(), c.scaler) << c.window.x;
        EXPECT_EQ(resolution.GetScreenResolution(), c.screen) << c.window.x;
        EXPECT_EQ(resolution.GetScreenCenter(), c.center) << c.window.x;
        EXPECT_EQ(resolution.IsCheckAspect(), c.window.x == 2048);
        EXPECT_EQ(resolution.GetScreenWidthRate().x, 1);  // however many pixels the window has
        EXPECT_NEAR(CameraManager::Instance().battleCamera->height, c.field, 0.001) << c.window.x;
    }
}

TEST_F(Screens, StandAtTheFootOfEveryWindow) {
    Object& area = game.app.engine.root().add("area");
    // Returns a reference, so that the checks below see the position as OnGround moves it with
    // each window. Without the written return type the lambda would return a copy.
    auto standing = [&](bool staysClear) -> const Vec2& {
        Object& object = area.add("standing");
        object.layout.position = {300, 20};
        object.add<OnGround>(staysClear);
        return object.layout.position;
    };
    const Vec2 &girl = standing(false), &name = standing(true);
    // Of 1440x1920, a margin of 30 leaves 1890, in which the area's 1080 start 30 + 405 = 435
    // pixels above the foot. At 1920 / 1440 that is 580 units, so girl goes from 20 to -560, while
    // name stays clear of the margin's 40 units, at -520. In 1920x1080 the remaining 1050 pixels
    // fill 1080 units.
    struct {
        Vec2 window;
        float girl, name;
    } cases[] = {{{1440, 1920}, 20 - 560 - 20, 20 - 560 + 20},
                 {{1920, 1080}, 20 - 30 * 1080 / 1050.f, 20}};
    for (const auto& c : cases) {
        game.app.ui.stage.screen = c.window;
        game.app.platform.safeMargins.bottom = 30;
        ResolutionManager::Instance().Initialize();
        EXPECT_NEAR(girl.y, c.girl, 0.01) << c.window.x;
        EXPECT_NEAR(name.y, c.name, 0.01) << c.window.x;
    }
}

TEST_F(Screens, CoverTheWindowWithAPictureThatComesLate) {
    engine::files::write(folder / "wide.png", encodePng(Bitmap(4, 1, ~0u)));
    Object& background = game.app.engine.root().add("background");
    auto& slot = background.add<PictureSlot>();
    // Added before the picture is there, so it has to fit the object again once the slot knows the
    // picture's shape.
    background.add<BackgroundScaler>();
    const Vec2 screen = ResolutionManager::Instance().GetScreenResolution();
    slot.show("wide.png");
    waitOutside([&] { return !slot.isLoading(); });
    Vec2 size = background.rect().size();
    // At four to one the picture is wider than the screen, so the height decides: it matches the
    // screen's, and the width runs over the sides.
    EXPECT_NEAR(size.x, size.y * 4, 1) << "in its own shape";
    EXPECT_NEAR(size.y, screen.y, 20);
}
