/*
 * Tests two kinds of guidance: the spot pages, a dialog of pictures that is shown until it counts
 * as read, and the manager that lifts single buttons above a shade. SpotPages::open() clears the
 * read mark, opens the dialog and waits for it, after which the tests tap its buttons and compare
 * picture, buttons and mark. ButtonGuide builds two small screens of its own and calls
 * CheckTutorial() by hand to move from one setting to the next.
 */
#include "shell/widgets/PictureSlot.h"
#include "startup/HomeWorld.h"
#include "story/tutorial/TutorialManager.h"

using namespace game;
using testing::ElementsAre;
using testing::EndsWith;
using Spot = tutorial_spot_label_DEF;

namespace {

struct SpotPages : HomeWorld {
    void open(int32_t label) {
        // The mark is kept in the saved settings, so it is cleared first; otherwise an earlier
        // reading would satisfy isRead().
        SettingSaveData::SaveSpotTutorialReaded(label, 0);
        screens.AddDialog(ScreenName::SpotTutorial, label);
        waitFor(ScreenName::SpotTutorial);
    }
    std::vector<std::string> buttons() const {
        std::vector<std::string> all{"buttonPrev", "buttonNext", "buttonOK"};
        // Starts from all three names and drops the hidden ones, so the result keeps the order
        // previous, next, OK.
        std::erase_if(all, [&](const auto& name) { return !shows("DialogSpotTutorial/" + name); });
        return all;
    }
    std::string pageShown() { return pilot.find("imagePageGraphic")->get<PictureSlot>()->path(); }
    static bool isRead(int label) { return SettingSaveData::LoadSpotTutorialReaded(label); }
};

TEST_F(SpotPages, AreTurnedAndCountAsReadHoweverTheyAreClosed) {
    open(Spot::ABOUT_THIS_GAME);
    // This label has three pages: the first offers only next, the middle one both directions, the
    // last one OK in place of next.
    EXPECT_THAT(buttons(), ElementsAre("buttonNext"));
    pilot.tap("buttonNext");
    EXPECT_THAT(buttons(), ElementsAre("buttonPrev", "buttonNext"));
    pilot.tap("buttonNext");
    EXPECT_THAT(buttons(), ElementsAre("buttonPrev", "buttonOK"));
    pilot.tap("buttonPrev");
    EXPECT_THAT(pageShown(), EndsWith("spot_about2.png"));
    pilot.play(0.3);
    picture("spot_page");
    // Turning pages does not mark them as read; closing does, here by the back key from the second
    // page.
    EXPECT_FALSE(isRead(Spot::ABOUT_THIS_GAME));
    screens.OnBackKey();
    waitFor(ScreenName::Initialize);
    EXPECT_TRUE(isRead(Spot::ABOUT_THIS_GAME));

    // A label without a master row still opens, with no picture and only OK, and closing it leaves
    // no read mark.
    constexpr int kWithoutRow = 99;
    open(kWithoutRow);
    EXPECT_THAT(buttons(), ElementsAre("buttonOK"));
    EXPECT_EQ(pageShown(), "");
    pilot.tap("buttonOK");
    waitFor(ScreenName::Initialize);
    EXPECT_FALSE(isRead(kWithoutRow));

    // Taken away while it closes, it leaves no mask.
    open(Spot::VIP);
    screens.OnBackKey();
    screens.RemoveScreenAll();
    EXPECT_FALSE(fades.CheckMaskEnabled());
}

TEST_F(SpotPages, ShowTheLastOneHoweverQuicklyTheyAreTurned) {
    open(Spot::ABOUT_THIS_GAME);
    pilot.play(1);
    // The place is taken once, because the button disappears on the last page. Two taps reach the
    // third page; the other two land where the button was and must change nothing.
    const Vec2 next = pilot.freePlace("DialogSpotTutorial/buttonNext").value();
    for (int taps = 0; taps < 4; ++taps) {
        pilot.tapAt(next);
        pilot.play(0.3);
    }
    EXPECT_THAT(buttons(), ElementsAre("buttonPrev", "buttonOK"));
}

TEST_F(SpotPages, OneComesAtTheFirstVisitHome) {
    // Only this page is unread, so it is the one that interrupts the arrival at home, which is
    // complete once OK is tapped.
    SettingSaveData::SaveSpotTutorialReaded(Spot::FIRST_PURCHASE, 0);
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor(ScreenName::SpotTutorial);
    EXPECT_THAT(pageShown(), EndsWith("spot_firstpurchase.png"));
    pilot.tap("DialogSpotTutorial/buttonOK");
    waitFor("home", [&] { return hasArrived(); });
    EXPECT_TRUE(isRead(Spot::FIRST_PURCHASE));
}

struct ButtonGuide : testing::Test, ShellFixture {
    ButtonGuide() : ShellFixture(1920, 1080) {}
};

TEST_F(ButtonGuide, LiftsOneButtonAfterAnotherAboveTheTutorial) {
    addScreen<ScreenBase>("Shop", R"(<Screen use='Page' title='Shop'>
        <CustomButton id='buy' style='primary' text='OK' pos='-200 0'/>
        <CustomButton id='late' style='plain' text='BACK' pos='200 0' active='false'/></Screen>)");
    addScreen<ScreenBase>(ScreenName::Tutorial, R"(<Screen layer='Tutorial'>
        <TouchArea id='shade' anchor='stretch'><Image color='dim' anchor='stretch'/></TouchArea>
        </Screen>)");
    screens.ChangeScreen("Shop");
    screens.AddParts(ScreenName::Tutorial);
    pilot.play(1);
    ScreenBase& shop = *screens.GetScreenBase("Shop");
    TutorialManager& guide = TutorialManager::Instance();
    // The first setting carries an angle of 90, found again in rotationz below; the second names a
    // button that is still inactive.
    guide.data.settings = {{"Shop", false, "buy", 0.5f, 90}, {"Shop", false, "late"}};
    guide.CheckTutorial(shop);
    EXPECT_EQ(guide.tidx, 0u);  // it is off

    guide.SetTutorialMode();
    guide.CheckTutorial(shop);
    pilot.play(0.1);
    EXPECT_TRUE(guide.tutorialparams.viewcursor);
    EXPECT_EQ(guide.tutorialparams.rotationz, 90);
    pilot.takePicture(App::besideProgram("button_guide.png"));
    // The shade covers the whole screen, so this tap succeeds only because the button has been
    // lifted above it.
    pilot.tap("buy");
    EXPECT_FALSE(guide.tutorialparams.viewcursor);
    EXPECT_EQ(guide.tutorialparams.isupdate, 2);
    EXPECT_ANY_THROW(pilot.tap("buy"));  // under the shade again

    guide.CheckTutorial(shop);
    // The index moves to the second setting but stops there while "late" is inactive, instead of
    // pointing at a hidden button.
    EXPECT_EQ(guide.tidx, 1u);  // until its button shows
    shop.object().findByName("late")->setActive(true);
    guide.CheckTutorial(shop);
    guide.CheckTutorial(shop);
    // No tap on "late" is needed: two checks after it appears, the tutorial is off and its shade
    // is gone.
    EXPECT_FALSE(guide.isTutorial);
    EXPECT_FALSE(pilot.find("shade"));
}

}  // namespace
