/*
 * Drives two dialogs against scripted server replies: one counts newly won pieces up in a girl's
 * heart, the other releases a girl whose heart is complete and leads into her story. The fixture
 * logs in, opens either dialog, and moves time on by polling until a condition holds. A piece show
 * opens releases by itself and reports its end through a quit callback, while a release opened
 * alone reports success or failure. The tests compare those counters, the player's records and the
 * effects that both dialogs share, which have to be off once the dialogs are gone.
 */
#include <gmock/gmock.h>
#include <SDL.h>

#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "shell/animation/TimelineUtil.h"
#include "shell/display/Bloom2.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shop/gacha/ScreenGacha.h"
#include "startup/HomeWorld.h"
#include "story/release/ScreenPerformancePiece.h"
#include "story/release/ScreenPerformanceRelease.h"
#include "story/scenario/ScreenStoryPlayer.h"

using namespace game;
using testing::ElementsAre;

namespace {

constexpr const char *kPieces = ScreenName::PerformancePiece,
                     *kRelease = ScreenName::PerformanceRelease;

// She has 58 hearts of 10001, who has awakened once, and 13 of 10002; of those who aren't there,
// 11 of 10007's 10, 9 of 10011's 10 and 20 of 10012's 20.
struct Shows : HomeWorld {
    // The replies must be chosen before the login, since the login fills the player's records from
    // them.
    Shows() : HomeWorld(960, 540) {
        server->play("hearts");
        logIn();
    }

    // Returns once the dialog is in front or a quit has been counted, because a show with nothing
    // to present quits without coming to the front. With closes false the dialog stays open after
    // quitting, so a test can go on tapping it.
    void showPieces(std::vector<std::pair<std::string, int>> entries, bool closes = true) {
        // Takes closes by value, because the callback runs long after this function has returned.
        auto onQuit = [this, closes] {
            ++quits;
            if (closes) screens.RemoveScreen(kPieces);
        };
        screens.AddDialog(kPieces, ArgumentScreenPerformancePieceParam{entries, onQuit});
        waitFor("the show", [&] { return quits > 0 || isInFront(kPieces); });
    }
    // Opens a release without a piece show beneath it, so its outcome is seen in successes and
    // failures and not in quits.
    void release(int item) {
        screens.AddDialog(kRelease, ArgumentScreenPerformanceReleaseParam{
                                        item, [this] { ++successes; }, [this] { ++failures; }});
    }
    // The dialog's name is the first part of the button's path, so one helper serves both shows.
    void tapShow(const std::string& show) {
        waitFor(show, [&] { return shows(show + "/buttonOutView"); });
        pilot.play(0.1);
        pilot.tap(show + "/buttonOutView");
    }
    // Tells which it was.
    std::string skipStory() {
        waitFor("her story", [&] { return isInFront(ScreenName::Adventure); }, 30);
        // A copy, so that the scenario's id can still be read after the story has closed and its
        // screen has let go of the argument.
        std::any asked = screens.GetScreenBase(ScreenName::Adventure)->Argument;
        const auto& skip = part<CustomButton>(ScreenName::Adventure, "skip");
        // The skip button takes no taps until the first page is complete, so an earlier tap would
        // be lost and the wait for the end would run out.
        waitFor("its first page", [&] { return skip.isInteractable(); });
        pilot.tap("ScreenStoryPlayer/skip");
        waitFor("its end", [&] { return screens.CheckDisable(ScreenName::Adventure); });
        return std::any_cast<StoryPlayParams>(asked).scenarioid;
    }
    void waitForEnd(const char* id) {
        waitFor(id, [&] { return screens.CheckDisable(id); }, 30);
    }
    // A camera without the component counts as one whose bloom is off.
    static bool hasBloom() {
        auto* bloom = CameraManager::Instance().camera->object().get<Bloom2>();
        return bloom && bloom->isEnabled();
    }
    void expectNothingLeftOn() {
        EXPECT_FALSE(hasBloom());
        EXPECT_FALSE(ResolutionManager::Instance().frames.at(0)->isEnabled());
        EXPECT_FALSE(fades.CheckMaskEnabled());
    }

    // Looks below the root of one screen, so equal names in the two dialogs don't get mixed up.
    // The screen must exist, as its pointer is followed unchecked.
    template <class T>
    T& part(const char* screen, const char* name) {
        return Binder::as<T>(name, screens.GetScreenBase(screen)->object().findByName(name));
    }
    std::string counter() { return part<Label>(kPieces, "textPieceCount").text(); }
    // The stages of the heart that show.
    std::string heart() {
        // Joins the suffixes of all visible sprites in the order of the list. While a stage fades
        // in, more than one shows, which gives something like "_60Fade"; a comparison with plain
        // "_60" therefore also waits for the fade to be over.
        std::string all;
        for (const char* stage :
             {"_1", "_2", "_3", "_4", "_5", "_20", "_40", "_60", "_80", "_100", "Fade"}) {
            if (shows(text("spriteRendererHeart", stage))) all += stage;
        }
        return all;
    }
    float floor() { return part<Object>(kPieces, "objFloor").layout.position.y; }
    // Changes the client's record directly and leaves the server's number as it was. The item must
    // already have a record.
    void setHeld(const std::string& item, int number) {
        pool.pooledRecord<&data::responsebody::items>(item)->num = number;
    }

    int quits = 0, successes = 0, failures = 0;
};

// The entries say how many pieces are new, and the counter starts at what is held less that
// number: 58 - 7 = 51, 11 - 3 = 8 and 13 - 3 = 10. The second girl has 11 of 10, so her release
// comes between the second and the third heart.
TEST_F(Shows, ThreeEntriesCountReleaseTheSecondAndGoOnWithOrWithoutTaps) {
    for (bool taps : {false, true}) {
        // The first round releases 10007, so the second needs the replies and the records from the
        // start again.
        server->play("hearts");
        logIn();
        // Left above 0, it would let showPieces return at once and spoil the count of one quit per
        // round.
        quits = 0;
        showPieces({{"11001", 7}, {"11007", 3}, {"11002", 3}});
        // The heart's stage isn't the plain share of the counter: 51 of 70 shows _20, and 58 of 70
        // shows _60.
        EXPECT_EQ(counter(), "51/70");
        EXPECT_EQ(heart(), "_20");
        EXPECT_TRUE(shows("objExtraBottles1") && !shows("objExtraBottles2"));
        if (taps) {
            pilot.play(1.5);  // with pieces in the air, and a stage fading in
            tapShow(kPieces);
        } else {
            waitFor("the count", [&] { return counter() == "58/70" && heart() == "_60"; });
            EXPECT_FLOAT_EQ(floor(), -239);
        }
        waitFor("the second", [&] { return counter() == "8/10"; });
        EXPECT_FALSE(shows("objExtraBottles0"));
        if (taps) {
            tapShow(kPieces);
            tapShow(kRelease);
        }
        // Her story has to be skipped in both rounds; without taps, just the shows go on by
        // themselves.
        EXPECT_EQ(skipStory(), "girl_10007_0");
        // The third heart already stands at its starting count behind the release, with no stage
        // and the floor down.
        EXPECT_EQ(counter(), "10/20");
        EXPECT_EQ(heart(), "");
        EXPECT_EQ(floor(), -600);
        waitForEnd(kRelease);
        // The release is over but the piece show still runs, so the bloom they share must not have
        // been switched off with it.
        EXPECT_TRUE(hasBloom());
        if (taps) tapShow(kPieces);
        waitForEnd(kPieces);
        EXPECT_EQ(quits, 1);
        EXPECT_TRUE(screens.CheckDisable(kRelease));
        expectNothingLeftOn();

        // Logging in again replaces the client's records with the server's, which proves that the
        // release was stored there. It doesn't use up her pieces: 11 are still held.
        logIn();
        const auto& girl = pool.getAgentrecData(10007);
        ASSERT_TRUE(girl);
        EXPECT_EQ(girl->level, 1);
        EXPECT_EQ(pool.getItemHaveNum(11007), 11);
    }
    EXPECT_THAT(complaints, ElementsAre());
}

// All 9 pieces held are new, so the count runs from 0 to 9 of 10. The stages for single pieces
// come first, then _60 and _80; _20 and _40 don't appear.
TEST_F(Shows, TheFirstPiecesStepTheHeartAndThenItsFifths) {
    showPieces({{"11011", 9}});
    std::vector<std::string> seen;
    // The condition itself does the recording, since it is asked again as time goes on. Moments
    // without a stage or with a fade are left out, and a stage that stays is noted once.
    waitFor("its end", [&] {
        std::string now = heart();
        if (!now.empty() && !now.ends_with("Fade") && (seen.empty() || seen.back() != now)) {
            seen.push_back(now);
        }
        return quits > 0;
    });
    EXPECT_THAT(seen, ElementsAre("_1", "_2", "_3", "_4", "_5", "_60", "_80"));
    EXPECT_TRUE(screens.CheckDisable(kRelease));
}

TEST_F(Shows, OddEntriesAreShownSoundlyOrPassedOver) {
    pool.getAgentrecData(10001)->awaken = pool.getAgentrecData(10002)->awaken = 4;
    // With one piece new, the count starts at 200 - 1 = 199, and no goal is shown behind it.
    setHeld("11001", 200);
    // Leaves a single step for a girl who has awakened four times, so there is no further number
    // to count towards.
    const_cast<data::SD_Agent*>(pool.getSDAgentData(10002))->awaken_piece_num = {10};
    // The first three entries belong to no girl's heart and must be passed over without a
    // complaint. 10007 starts at 11 - 1 = 10 of 10, so she was complete before and gets no
    // release.
    showPieces({{"x", 1}, {"11030", 1}, {"40301", 1}, {"11001", 1}, {"11002", 1}, {"11007", 1}},
               false);
    // Past all stages; a heart that holds nothing; and one that was complete before.
    for (const char* expected : {"199 _80", "12 _100", "10/10 _100"}) {
        pilot.play(0.5);
        EXPECT_EQ(counter() + " " + heart(), expected);
        tapShow(kPieces);
    }
    // The dialog is still open after its quit; a further tap in the middle of the window must not
    // quit it a second time.
    pilot.tapAt({480, 270});
    EXPECT_EQ(quits, 1);
    EXPECT_TRUE(screens.CheckDisable(kRelease));

    screens.RemoveScreen(kPieces);
    // quits is already 1, so the wait inside doesn't hold anything up: an empty list has to quit
    // practically at once.
    showPieces({});
    EXPECT_EQ(quits, 2);
    screens.AddDialog(kPieces);  // nor an action
    pilot.play(0.2);
    EXPECT_THAT(complaints, ElementsAre());
}

// The show quits first when its own part ends and again when the release it opened is over, which
// makes 2. The later release of 10012, opened on its own, must leave that count alone and report
// its success instead.
TEST_F(Shows, OnlyAPieceShowThatIsShownIsClosedByItsLastRelease) {
    showPieces({{"11007", 3}});
    tapShow(kPieces);
    waitForEnd(kPieces);
    EXPECT_EQ(quits, 1);
    tapShow(kRelease);
    skipStory();
    waitForEnd(kRelease);
    EXPECT_EQ(quits, 2);

    release(11012);
    tapShow(kRelease);
    EXPECT_EQ(skipStory(), "girl_10012_0");
    waitForEnd(kRelease);
    EXPECT_EQ(quits, 2);
    EXPECT_EQ(successes, 1);
}

TEST_F(Shows, ARefusedReleaseIsToldAndFailsOnce) {
    // Too few, there already, no girl's piece, a call that fails, and an item that nobody knows.
    for (int item : {11011, 11001, 40301, 11007, 7}) {
        failures = 0;
        const int held = pool.getItemHaveNum(item);
        // Answers the next binding with a bare "ok", which the client must treat as a failure
        // although 10007 has enough pieces.
        if (item == 11007) server->next("ok", "agent/bind_pieces");
        release(item);
        // The unknown item fails without an error dialog, so there is no button to wait for.
        if (item != 7) {
            waitFor("the error", [&] { return shows("button_Type1_OK"); });
            pilot.tap("button_Type1_OK");
        }
        waitForEnd(kRelease);
        EXPECT_EQ(failures, 1) << item;
        EXPECT_EQ(pool.getItemHaveNum(item), held);
        expectNothingLeftOn();
    }
    EXPECT_EQ(successes, 0);
    EXPECT_FALSE(pool.getAgentrecData(10007) || pool.getAgentrecData(10011));
}

TEST_F(Shows, ABrokenConnectionIsTriedAgainOrLeftForTheNextVisit) {
    // The server has bound the pieces, but its answer never comes.
    server->next("lost", "agent/bind_pieces");
    release(11007);
    waitFor("the error", [&] { return shows("button_Type2_Retry"); });
    // The second request meets a server that has already bound her, and must still end as a
    // success.
    pilot.tap("button_Type2_Retry");
    EXPECT_EQ(skipStory(), "girl_10007_0");
    waitForEnd(kRelease);
    EXPECT_EQ(successes, 1);

    // Neither trouble binds the girl, so both rounds can use the same 20 pieces. The dialog is
    // closed here without a retry, and successes keeps the 1 from before.
    for (const char* trouble : {"dropped", "maintenance"}) {
        server->next(trouble, "agent/bind_pieces");
        release(11012);
        waitFor("the error", [&] { return shows("button_Type2_Close"); });
        pilot.tap("button_Type2_Close");
        waitForEnd(kRelease);
        expectNothingLeftOn();
        EXPECT_EQ(pool.getItemHaveNum(11012), 20);
    }
    EXPECT_EQ(successes, 1);
}

TEST_F(Shows, GoOnWithoutHerPictureOrHerStory) {
    const_cast<data::SD_Agent*>(pool.getSDAgentData(10007))->stand_gra_asset_id = "10_9999";
    for (auto& row : const_cast<data::SD_root&>(pool.getSDPoolAll()).scenario) row = {};
    // Hands a copy of the changed data in as a new pool, so the emptied scenario rows are taken up
    // as freshly set data would be.
    pool.SetSDPool(std::make_shared<data::SD_root>(pool.getSDPoolAll()));
    showPieces({{"11007", 3}, {"11002", 1}});
    // Even after 500 frames the count must still stand at its start; then it runs past the goal,
    // to 11 of 10.
    pilot.play(500 * pilot.frameTime);
    EXPECT_EQ(counter(), "8/10");
    waitFor("the count", [&] { return counter() == "11/10"; });
    tapShow(kPieces);
    tapShow(kRelease);
    waitForEnd(kRelease);
    EXPECT_EQ(counter(), "12/20");
    EXPECT_FALSE(screens.GetScreenBase(ScreenName::Adventure));
}

TEST_F(Shows, APieceShowGoesOnWhenTheReleaseCantBeLoaded) {
    // An empty layout lacks the parts that the release needs, so opening it fails with a notice.
    // After that the second heart runs to its end without a tap.
    addScreen<ScreenPerformanceRelease>(kRelease, "<Screen/>");
    showPieces({{"11007", 3}, {"11002", 1}});
    tapShow(kPieces);
    waitFor("the notice", [&] { return shows("button_Type1_OK"); });
    pilot.tap("button_Type1_OK");
    waitForEnd(kPieces);
    EXPECT_EQ(quits, 1);
    expectNothingLeftOn();
}

TEST_F(Shows, TakenAwayAtAnyMomentTheyLeaveNothingOnAndStartClean) {
    // Cuts the release off at three points, twice by removing the screens and at the last by
    // returning to the title.
    for (double moment : {0.5, 2.5, 8.0}) {
        server->play("hearts");
        logIn();
        showPieces({{"11007", 3}, {"11002", 1}});
        tapShow(kPieces);
        waitFor(kRelease);
        // Checks that pictures and effects of the round before haven't stayed in the newly opened
        // release.
        EXPECT_FALSE(shows("mImageStand") || shows("mImageStandReleased"));
        EXPECT_EQ(part<Object>(kRelease, "objEffectRelease").childCount(), 0u);
        pilot.play(moment);
        if (moment < 8) {
            screens.RemoveScreenAll();
        } else {
            SceneManager::Instance().ReturnToTitle();
        }
        // Gives anything still running three seconds in which it could wrongly switch an effect on
        // again.
        pilot.play(3);
        expectNothingLeftOn();
    }
    // Being taken away isn't an end, so no quit callback may run.
    EXPECT_EQ(quits, 0);
}

// Replaces the two hooks that releases call on the gacha, to count the one and remember the last
// value of the other. showsDraw begins true so that switching it off can be seen.
struct Gacha : ScreenGacha {
    void UpdateConsume() override { ++updates; }
    void CanvasGroupPerformanceEnable(bool on) override { showsDraw = on; }
    int updates = 0;
    bool showsDraw = true;
};

TEST_F(Shows, AutoReleaseTakesAllWhoAreCompleteAndTheGachaIsTold) {
    ScreenTable::add<Gacha>(ScreenName::Gacha);
    screens.ChangeScreen(ScreenName::Gacha);
    waitFor(ScreenName::Gacha);
    Gacha& gacha = *screens.GetScreen<Gacha>(ScreenName::Gacha);
    bool isCompleted = false;
    // 10007 with 11 of 10 and 10012 with 20 of 20 are complete; 10011 lacks one piece and is left
    // out. The callback must wait for the second of them.
    start(bag, ScreenPerformanceRelease::AutoRelease([&] { isCompleted = true; }));
    tapShow(kRelease);
    EXPECT_FALSE(isCompleted);
    EXPECT_EQ(skipStory(), "girl_10007_0");
    EXPECT_TRUE(gacha.showsDraw);
    // The draw still shows after the first release; with this flag set, the second has to hide it.
    gacha.TutorialStartGachaFinished = true;
    tapShow(kRelease);
    EXPECT_TRUE(isCompleted);
    EXPECT_EQ(skipStory(), "girl_10012_0");
    waitForEnd(kRelease);
    EXPECT_EQ(gacha.updates, 2);
    EXPECT_FALSE(gacha.showsDraw);
}

TEST_F(Shows, LinesLeadFromStationToStationInPlainColoursWhereTheyMust) {
    // Must be set before the release opens. On this model the background gets no material, and its
    // plain colour changes from station to station instead.
    ShellFixture::game.services.all.device.model = "Nexus 7";
    release(11007);
    waitFor("the lines", [&] { return shows("mImageBgForPan"); });
    auto& pan = part<PerformanceReleasePanMask>(kRelease, "performanceReleasePanMask");
    pilot.play(1.2);
    EXPECT_EQ(pan.rectTransformStand->layout.position,
              pan.listFlowParam[0].PositionStand - (Vec2{0, 20}));
    EXPECT_NEAR(pan.object().rotation.z, 190.2, 0.1);
    EXPECT_EQ(part<Object>(kRelease, "uiTraceFrame").rotation, pan.object().rotation);
    EXPECT_FALSE(pan.imageBg->material);
    const Color first = pan.imageBg->color;
    pilot.play(1.2);
    EXPECT_NE(pan.imageBg->color, first);
    picture("release_plain_lines");

    // What no clip starts.
    auto& move = part<PerformanceReleaseStandMove>(kRelease, "objCtrlMove1");
    auto& scale = part<PerformanceReleaseScale>(kRelease, "objCtrlScale");
    move.execute();
    move.fade();
    // The scale jumps to 0.6 as the routine starts, before a frame has passed, and then grows to
    // 1.
    start(bag, scale.doScale());
    EXPECT_EQ(scale.objTarget->scale.x, 0.6f);
    // Stops the timeline and the pan, so that they don't move the same parts while the effects
    // started by hand run to their end.
    part<Timeline>(kRelease, "mTimelineDirector").stop();
    pan.Kill();
    pilot.play(1.6);
    EXPECT_EQ(pan.rectTransformStand->layout.position, (Vec2{380, 340}));
    EXPECT_EQ(move.imageTarget->alpha(), 0);
    EXPECT_EQ(scale.objTarget->scale.x, 1);
    EXPECT_THROW(TimelineUtil::ChangeTemplate(part<Timeline>(kRelease, "mTimelineDirector"), {},
                                              "ControlTrack_End", "None"),
                 std::logic_error);
    showPieces({{"11002", 1}});
    // Called by hand in place of the timeline's clip; it must close the piece show that is open
    // along with the release.
    part<PerformanceReleaseRemovePiece>(kRelease, "objRemovePiece").onClipStart();
    EXPECT_TRUE(screens.CheckDisable(kPieces));
}

}  // namespace

TEST_F(Shows, FillAWindowThatBecomesUprightMeanwhile) {
    showPieces({{"11001", 7}});
    const Object& scene = part<SpriteRenderer>(kPieces, "spriteRendererBg").object();
    EXPECT_EQ(scene.scale.y, 1);
    // Swaps width and height, so the window becomes 960 / 540, about 1.8 times, as high. The
    // background has to grow with it while the show is open.
    SDL_SetWindowSize(ShellFixture::game.app.window.handle(), 540, 960);
    pilot.play(0.1);
    EXPECT_GT(scene.scale.y, 1.5f);
}
