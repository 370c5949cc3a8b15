/*
 * Opens the sample scenes through their menu or directly and checks what they show, how they react
 * to their controls and where they lead. Most checks play a fixed stretch of time and then read
 * labels or objects, so the expected values depend on the lengths played.
 */
#include <SDL_keycode.h>

#include "devtools/overlays/FrameRates.h"
#include "devtools/samples/BannerSampleUIs.h"
#include "devtools/samples/ScreenDownloadSample.h"
#include "devtools/samples/ScreenScrollSample.h"
#include "devtools/samples/TestPlayer.h"
#include "devtools/samples/TransitionTest.h"
#include "devtools/scenes/ScenesWorld.h"

using namespace game;
using testing::IsEmpty;

using Samples = ScenesWorld;

TEST_F(Samples, AllOpenWithoutAPlayerAndLeadBackToTheTitle) {
    SceneManager::Instance().ReturnToTitle();
    arriveIn(SceneName::INITIALIZE);
    enter(TestScenes::kMenu);
    for (const TestScenes::Entry& scene : TestScenes::all()) {
        SCOPED_TRACE(scene.name);
        pilot.tap(scene.name);
        arriveIn(scene.name);
        EXPECT_EQ(screens.GetCurrentScreenId(), scene.screen);
        // Asked before the back key, while the sample's screen still exists. Such a scene leaves
        // by way of the battle result and the home screen, the others go straight back to the
        // menu.
        bool leadsHome = screens.GetScreen<ScreenSample>(scene.screen);
        pilot.press(SDLK_ESCAPE);
        if (leadsHome) {
            pilot.tap("ScreenBattleResult/buttonclose0");
            waitFor(ScreenName::Home);
            pilot.play(3);  // the chat has nobody to introduce
            pilot.tap("buttonLeave");
        }
        arriveIn(TestScenes::kMenu);
        // Emptied for each scene, so a complaint is charged to the scene that made it.
        EXPECT_THAT(std::exchange(complaints, {}), IsEmpty());
    }
    pilot.tap("buttonLeave");
    arriveIn(SceneName::INITIALIZE);
}

TEST_F(Samples, ATabGivesUpItsIconsWhenAnotherIsChosen) {
    auto icons = [](int tab) {
        Object* page = Engine::get().scene()->findByName(ScreenScrollSample::idOf(tab));
        // A page that does not exist counts as having no icons.
        return page ? page->findAll<ItemIcon>().size() : 0;
    };
    enter(TestScenes::kScrollSample);
    pilot.tap("buttons1");
    waitFor("its first icons", [&] { return icons(1) > 0; });
    // Read as soon as icons appear: the first five are there and the rest are still to come when
    // the tab is changed.
    EXPECT_EQ(icons(1), 5u);
    the<Button>("buttons0").click();
    pilot.play(1.5);
    // The tab left behind has dropped its icons and loads no more, while the chosen one has filled
    // up to 60.
    EXPECT_EQ(icons(1), 0u);
    EXPECT_EQ(icons(0), 60u);
    EXPECT_EQ(textOf("ScreenScrollSample_0"), "No.1");
    EXPECT_TRUE(shows("ScreenScrollSample_0/imageicon"));
}

TEST_F(Samples, BannersFollowTheirControlsAndStayHiddenWhenTheyFail) {
    server->next("garbage", "/test/dummybanner01.png", 100);
    server->next("page", "/test/dummybanner02.png", 100);
    server->next("never", "/test/dummybanner03.png", 100);
    enter("BannerSample1Scene");
    pilot.play(1);
    auto& list = the<TestQmrScroll>();
    // The index must belong to a cell the list holds just now, as the search result is used
    // without a check.
    auto cellOf = [&](int index) -> Object& {
        return (*std::ranges::find(list.Cells(), index, &QmrListViewCellBase::DataIndex))->object();
    };
    for (auto [index, isSeen] : {std::pair(0, false), {1, false}, {3, false}, {6, true}})
        EXPECT_EQ(cellOf(index).findByName("BannerImage")->isActive(), isSeen) << index;

    // Only "120" is a whole number; the other entries must leave the count as it was.
    for (const char* typed : {"120", "1.5", "", "-"}) {
        the<InputField>("SetCountInputField").setText(typed);
        pilot.tap("SetCountButton");
        EXPECT_EQ(list.getCellDataCount(), 120) << typed;
    }
    the<InputField>("SetColumnInputField").setText("6");
    pilot.tap("SetColumnCountButton");
    // Six columns have to fit the list's width, with one unit allowed for rounding.
    EXPECT_LE(6 * list.CellInterval.x, list.object().size().x + 1) << "none is cut off";
    the<InputField>("SetColumnInputField").setText("2");
    pilot.tap("SetColumnCountButton");
    // In two columns cells 98 and 99 form row 49, counted from 0, which is in reach from here. The
    // first of them leads nowhere, the second to the scroll sample.
    list.Controller().ResetCurrentScrollPosition(48);
    pilot.play(0.2);
    cellOf(98).get<Button>()->click();
    EXPECT_FALSE(SceneManager::Instance().CheckLoading());
    cellOf(99).get<Button>()->click();
    arriveIn(TestScenes::kScrollSample);
}

TEST_F(Samples, AnimationsArePosedPlayedAndWaitedFor) {
    enter("TestPlayerScene");
    auto& player = the<AEPlayer>("players1");
    the<Slider>().setValue(0.5, true);
    pilot.play(0.3);
    EXPECT_FLOAT_EQ(player.GetRunnningTime(), 0.5);
    the<AE::TestPlayer>().OnClick();
    pilot.play(0.3);
    // 0.3 seconds after the click the time stands near 1.3, so playing starts from about 1 and not
    // from the slider's 0.5.
    EXPECT_NEAR(player.GetRunnningTime(), 1.3, 0.05);
    pilot.play(2);
    the<Slider>().setValue(0.75, true);
    // 0.75 of 3 is 2.25, whereas before the click 0.5 of the slider meant 0.5.
    EXPECT_FLOAT_EQ(player.GetRunnningTime(), 2.25) << "its range is the first player's time";

    enter("TransitionTestScene");
    for (auto [fade, length] :
         {std::pair(&TransitionTest::FadeIn, 1.3), {&TransitionTest::FadeOut, 1.1}}) {
        double began = Engine::get().time();
        auto run = start(bag, (the<TransitionTest>().*fade)());
        waitFor("its end", [&] { return run->isDone(); });
        // The end is noticed a frame late, hence the added 1 / 30: a fade in of 1.3 should measure
        // about 1.333.
        EXPECT_NEAR(Engine::get().time() - began, length + 1 / 30.0, 0.04);
    }
}

TEST_F(Samples, TheDownloadTakesSevenStepsAndHasNoFiles) {
    enter("DownloadSampleScene");
    pilot.tap("buttonStart");
    pilot.play(3.2);
    EXPECT_EQ(textOf("textSize"), "6,000 / 7,000 KB");
    pilot.play(1);
    EXPECT_EQ(textOf("textSize"), "7,000 / 7,000 KB");
    // The sample only counts up its labels; the real downloader has not moved.
    EXPECT_EQ(the<DownloadAssetBundle>().GetProgress(), 0);
}

TEST_F(Samples, FrameRatesAreShownAndTheGamesOwnComesBack) {
    App& app = App::get();
    // Switched on first, so that the scene's switching it off and the return at the end can both
    // be seen.
    app.window.setVerticalSync(true);
    enter("FrameRateScene");
    EXPECT_EQ(app.engine.targetFrameRate, 60);
    EXPECT_FALSE(app.window.hasVerticalSync());
    // Frames of 1/400 second, far above the scene's target of 60, so the display must show the
    // measured rate and not the target.
    pilot.frameTime = 1 / 400.0;
    pilot.play(1.1);
    EXPECT_EQ(textOf("textasset"), "400.0fps");
    EXPECT_EQ(textOf("FPSViewer"), "299");

    pilot.frameTime = 1 / 30.0;
    enter(TestScenes::kMenu);
    // Leaving the scene brings back both the frame rate and the vertical sync.
    EXPECT_EQ(app.engine.targetFrameRate, 30);
    EXPECT_TRUE(app.window.hasVerticalSync());
}
