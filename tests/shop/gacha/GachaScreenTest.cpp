/*
 * Plays the gacha screen from outside, by taps and played time, and compares what it shows with
 * the pool and with the calls the server was asked. The fixture opens the screen at a wished
 * title, draws, skips or taps through the stage, and waits for the page to return. Tests steer the
 * server beforehand: order() fixes what a draw brings, next() spoils one answer and rewrite()
 * replaces the answers until it is set again. Such steering has to come before the tap that causes
 * the call.
 */
#include <gmock/gmock.h>
#include <SDL.h>

#include "base/settings/LocalFolders.h"
#include "net/KeepFresh.h"
#include "pool/PoolFixture.h"
#include "shop/gacha/DialogGachaDetail.h"
#include "shop/gacha/GachaWorld.h"
#include "shop/gacha/ScreenGacha.h"
#include "shop/gacha/ScreenGachaSelectInitParam.h"
#include "story/release/ArgumentScreenPerformancePieceParam.h"
#include "story/tutorial/TutorialCityManager.h"

using namespace game;

namespace {

constexpr const char *kGacha = ScreenName::Gacha, *kPieces = ScreenName::PerformancePiece;

struct Gacha : GachaWorld {
    void open(int32_t id = 0) {
        screens.ChangeScreen(kGacha, ScreenGachaSelectInitParam{id});
        waitForPage();
    }
    void waitForPage() {
        // Being in front isn't enough: the body may still be hidden, or the sky of a draw may
        // still cover it.
        waitFor(
            "the page",
            [&] { return isInFront(kGacha) && shows("objPanelBody") && !shows("mSky"); }, 30);
        pilot.play(0.2);
    }
    ScreenGacha& screen() const { return *screens.GetScreen<ScreenGacha>(kGacha); }
    GachaCategoryListScript& list() const {
        return *screen().object().find<GachaCategoryListScript>();
    }
    void drawTen() {
        pilot.tap("mButtonGacha_x10");
        pilot.tap("button_Type4_Yes");
    }
    void skipAndGoOn() {
        pilot.tap("mButtonPerformanceSkip");
        pilot.tap("mButtonPerformanceTap");
    }
    // The piece show, releases and their stories.
    void tapThroughShows() {
        // What follows a draw depends on what was drawn, so each round looks at the screen in
        // front. A story is skipped once its button reacts, other screens are tapped in the
        // middle, and the gacha itself is left to play on. At most 300 rounds of half a second are
        // played; if the sky is still there after that, waitForPage reports it.
        for (int round = 0; round < 300 && shows("mSky"); ++round) {
            pilot.play(0.5);
            if (isInFront(ScreenName::Adventure)) {
                Object* skip = pilot.find("ScreenStoryPlayer/skip");
                if (skip && skip->get<CustomButton>()->isInteractable()) {
                    pilot.tap("ScreenStoryPlayer/skip");
                }
            } else if (!isInFront(kGacha)) {
                pilot.tapAt({960, 540});
            }
        }
        waitForPage();
    }
};

}  // namespace

TEST_F(Gacha, ANewPlayerDrawsForFreeBuysPrismsAndMeetsAGirl) {
    enterTown();
    pilot.tap("Btn_Gacha");
    waitForPage();
    // Fixes the result of the coming draw, so that what follows doesn't depend on chance.
    server->order("gacha", 40401);
    pilot.tap("mButtonGacha_x1");
    waitFor("the stage", [&] { return shows("mButtonPerformanceSkip"); });
    // While the stage runs, no story may cut in; once the page is back it may again, as is checked
    // further down.
    EXPECT_FALSE(screen().AllowsInstantAdv());
    // A purchase arrives late, whose news mustn't lie over the draw.
    PoolFixture::reply(pool, R"({"pc": {"vip_level": 1, "_was_viplevelup": 1}})");
    pilot.play(5.8);
    EXPECT_EQ(screen().SendLotCount(), 1);
    pilot.tap("mButtonPerformanceTap");
    // The news of the purchase has waited for the end of the draw and is found only now.
    pilot.tap("DialogPlayerVipLevelUp/mButtonOutView");
    waitForPage();
    EXPECT_TRUE(screen().AllowsInstantAdv());
    EXPECT_EQ(textOf("mButtonGacha_x1/mTextGemCount"), "1");  // her ticket
    // The bonus comes with the tenth single draw, and one of the ten is done.
    EXPECT_EQ(textOf("mTextBonusRemain_x1"), "9");

    pilot.tap("mButtonGacha_x10");
    pilot.tap("button_Type6_Charge");
    // One purchase may not reach the 2,000 prisms that ten draws cost, so she buys until they do.
    while (pool.getRealMoneyCoin() < 2000) {
        waitFor(ScreenName::Charge);
        auto& products = *pilot.find("ScreenCharge/mListScript")->get<QmrListViewBase>();
        // The list has cells only for the rows near its position. Row 4 is scrolled to first, and
        // its cell is then named so that pay can address it among cells that look alike.
        products.Controller().ResetCurrentScrollPosition(4);
        for (QmrListViewCellBase* cell : products.Cells()) {
            if (cell->DataIndex == 4) cell->object().name = "large";
        }
        pay("large/mButtonBuy");
        pilot.tap("button_Type1_OK");
    }
    pilot.tap("ScreenCharge/mButtonOk");
    pilot.tap("DialogPlayerVipLevelUp/mButtonOutView");
    waitForPage();
    // Read after the purchases, so that the difference below is the price of the ten draws alone.
    const int64_t prisms = pool.getRealMoneyCoin();
    EXPECT_EQ(textOf("mTextGemNum"), withCommas(prisms));

    server->order("gacha", 11007);  // ten, which is all that she needs
    drawTen();
    skipAndGoOn();
    pilot.tap("DialogItemGet/buttonOk");
    tapThroughShows();
    EXPECT_TRUE(pool.isReleasedVessamor(10007));
    EXPECT_EQ(textOf("mTextGemNum"), withCommas(prisms - 2000));
    EXPECT_EQ(textOf("mTextPieceCount"), text(80 - pool.getItemHaveNum(11009)));
    EXPECT_EQ(timesAsked(kCurrent), 3);
}

// Goes from title to title on one open screen, so that anything the previous page leaves behind
// would show: a picture, a step, a colour or a figure.
TEST_F(Gacha, EachTitleHasItsOwnPage) {
    become("drawer");
    open(2);
    const auto& background = *pilot.find("mImageBg")->get<PictureSlot>();
    EXPECT_NE(background.path(), "");
    EXPECT_FALSE(shows("objImageHeart"));
    EXPECT_EQ(textOf("mButtonGacha_x10/mTextGemCount"), "10");
    EXPECT_TRUE(shows("mImageListDown") && !shows("mImageListUp"));

    list().ChangeIndex(3, false);
    // This title has no picture of its own, so the one of the page before must be taken away.
    EXPECT_EQ(background.path(), "");
    EXPECT_EQ(textOf("mTextStep"), "STEP1");
    EXPECT_EQ(textOf("mButtonGacha_x10/mTextOff"), "50%OFF");
    EXPECT_FALSE(shows("mButtonGacha_x1") || shows("mTextWarranty"));

    list().ChangeIndex(2, false);
    pilot.play(1);
    // Choosing the current title again must neither lose its standing picture nor bring back the
    // step of the title visited earlier.
    list().ChangeIndex(2, true);  // as after a draw
    EXPECT_TRUE(pilot.find("mImageStand")->get<Image>()->sprite);
    EXPECT_EQ(textOf("mTextStep"), "");
    EXPECT_EQ(textOf("mTextGachaLimit"), "2025/12/31 23:59まで");
    const Label& limit = *pilot.find("mTextGachaLimit")->get<Label>();
    EXPECT_EQ(limit.color(), Color{});
    list().ChangeIndex(4, false);
    // The same label is coloured on one title and plain on another, so the colour has to be set
    // anew with each page.
    EXPECT_NE(limit.color(), Color{});
    pilot.play(1);
    // Several titles have been shown by now; one child means that the figures replace each other
    // instead of piling up.
    EXPECT_EQ(pilot.find("objSkeletonGacha")->childCount(), 1u);

    pilot.tap("mImageListDown");
    pilot.play(0.5);
    EXPECT_TRUE(shows("mImageListUp") && !shows("mImageListDown"));
    // A reply without titles must not empty the page that is already there.
    server->rewrite(kCurrent, [](const auto&, const auto&) { return "{}"; });  // nothing new
    wantNews(NetworkManager::callGachaCurrent);
    pilot.play(1);
    EXPECT_TRUE(shows("mButtonGacha_x10"));
    // Hands the server's own answers through again, which ends the rewriting above.
    server->rewrite(kCurrent, [](const auto&, std::string result) { return result; });
    // Spoils the one fetch that the leap in time causes, so the ended title is still on the page
    // when she taps it.
    server->next("ok", kCurrent);
    lockstep.skip(std::chrono::hours(72));
    pilot.play(2);  // the title that has ended stays, for no others have come
    pilot.tap("mButtonGacha_x10");
    pilot.tap("button_Type1_OK");
    // The order for an ended title is stopped before it reaches the server. After the dialog the
    // page is fetched again, and the draw below succeeds.
    EXPECT_EQ(timesAsked(kLot), 0);
    waitForPage();
    drawTen();
    waitFor("the stage", [&] { return shows("mButtonPerformanceSkip"); });
}

TEST_F(Gacha, TicketsBoughtFromAShortagePayTheDraw) {
    become("penniless");
    open(1);
    pilot.tap("mButtonGacha_x10");
    pilot.tap("button_Type6_Charge");
    waitFor(ScreenName::Charge);
    auto& products = *pilot.find("ScreenCharge/mListScript")->get<QmrListViewBase>();
    // The pack lies far down the list and has no cell until its row is scrolled to.
    products.Controller().ResetCurrentScrollPosition(9);
    pilot.play(0.2);
    pay("city.pack4/mButtonBuy");
    pilot.tap("button_Type1_OK");
    pilot.tap("ScreenCharge/mButtonOk");
    pilot.tap("DialogPlayerVipLevelUp/mButtonOutView");
    waitForPage();
    // The price has changed from prisms to ten tickets, since the pack has brought enough of them.
    EXPECT_EQ(textOf("mButtonGacha_x10/mTextGemCount"), "10");
    drawTen();
    waitFor("the stage", [&] { return shows("mButtonPerformanceSkip"); });
}

TEST_F(Gacha, HeartsAndTicketsOfALiveCountAtOnce) {
    become("drawer");
    open(1);
    // A reply to some other call changes the pool while the page is open; the page has to follow
    // without a visit or a fetch of its own.
    PoolFixture::reply(pool, R"({"pc": {"coin_s": 5}, "items": [{"item_id": "11009", "num": 50},
                                                               {"item_id": "40301", "num": 30}]})");
    pilot.play(0.1);
    // 140 are needed and 50 are held, which leaves 90. The 30 tickets cover ten draws, so tickets
    // are shown as the price.
    EXPECT_EQ(textOf("mTextPieceCount"), "90");
    EXPECT_EQ(textOf("mButtonGacha_x10/mTextGemCount"), "10");
}

TEST_F(Gacha, AVisitBeginsAtTheWishOrAtAFreeDraw) {
    // Uses up the free draw of the first title, so that a visit without a wish has to look
    // further.
    ASSERT_TRUE(result(call(NetworkManager::callGachaExecution, 1, 1, -2, 0)));
    // Without a wish the visit goes to index 2, where a free draw is left. Title 6 is at index 5;
    // the unknown 99 leaves the list where it was; and a last visit without a wish returns to the
    // free draw, not to the title seen last.
    for (auto [wish, index] : {std::pair(0, 2), {6, 5}, {99, 5}, {0, 2}}) {
        open(wish);
        EXPECT_EQ(list().IndexCurrent(), index) << wish;
        pilot.tap("mButtonBackHome");
        waitFor(ScreenName::CityHome);
    }
}

TEST_F(Gacha, WithoutRecordsNothingIsDrawnYetAndAnUnknownKindIsPassedOver) {
    become("drawer");
    // Takes away all her draw records, as for a player who has never drawn.
    PoolFixture::reply(pool, R"({"gachas": []})");
    open();
    EXPECT_EQ(list().IndexCurrent(), 0);
    EXPECT_EQ(textOf("mTextBonusRemain_x1"), "10");
    list().ChangeIndex(3, false);
    EXPECT_EQ(textOf("mTextStep"), "STEP1");

    server->rewrite(kCurrent, [](auto, std::string result) {
        const std::string kind = R"("type":1)";
        // Changes the first title of this kind and no other. If the text weren't in the reply,
        // find would give npos and replace would throw, so the test can't pass without the change.
        return result.replace(result.find(kind), kind.size(), R"("type":9)");
    });
    pilot.tap("mButtonBackHome");
    waitFor(ScreenName::CityHome);
    open();
    // The first free draw belonged to the title whose kind is now unknown, so the visit begins at
    // the next one, at index 2.
    EXPECT_EQ(list().IndexCurrent(), 2);
}

TEST_F(Gacha, ASkipShowsAllResultsAndLeavingHidesThem) {
    become("drawer");
    open(2);
    drawTen();
    pilot.tap("mButtonPerformanceSkip");
    pilot.play(3);
    EXPECT_EQ(screen().SendLotCount(), 0);
    // A skip jumps over the animations that bring the results in, so their end state has to be set
    // for the panel and for each slot.
    EXPECT_EQ(pilot.find("rtPanelGridLotContent_x10")->scale.x, 1);
    for (int slot = 0; slot < 10; ++slot) {
        Object& shown = *pilot.find(text("x10/slot", slot));
        // The product is 1 only if the slot is both grown to full size and opaque; a slot stuck
        // halfway in either one fails.
        EXPECT_EQ(shown.scale.x * shown.get<CanvasGroup>()->alpha, 1);
    }
    pilot.press(SDLK_ESCAPE);
    waitFor(ScreenName::CityHome);
    // The next visit can't fetch its titles and leads home. Nothing of the earlier draw may be
    // left on the screen then.
    server->next("ok", kCurrent);
    screens.ChangeScreen(kGacha);
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitFor(ScreenName::CityHome);
    EXPECT_FALSE(screen().GetCanvasGroupPerformanceActive());
    EXPECT_FALSE(shows("objPanelBody"));
}

TEST_F(Gacha, TheRingTurnsAStepWithEachDrawAndWidensEvenAfterASkip) {
    become("drawer");
    open(2);
    auto& ring = *screen().object().find<GachaLotPerformanceRotate>();
    for (int draws = 1; draws <= 2; ++draws) {
        pilot.tap("mButtonGacha_x1");
        pilot.tap("button_Type4_Yes");
        waitFor("the stage", [&] { return shows("mButtonPerformanceSkip"); });
        pilot.play(1);
        // The turns add up over the draws: 40.1 degrees after the first and 80.2 after the second.
        // The ring must not start again from zero.
        EXPECT_NEAR(ring.object().rotation.z, 40.1 * draws, 0.1);
        EXPECT_EQ(ring.particleSystemLight->settings.radius.from, ring.radiusSizeStart);
        pilot.tap("mButtonPerformanceSkip");
        pilot.play(3);
        // The skip cuts the animation short, yet the light must end at its full radius, while its
        // child keeps the one it started with.
        EXPECT_EQ(ring.particleSystemLight->settings.radius.from, ring.radiusSizeEnd);
        EXPECT_EQ(ring.particleSystemLightChild->settings.radius.from, ring.radiusSizeStart);
        pilot.tap("mButtonPerformanceTap");
        waitForPage();
    }
}

TEST_F(Gacha, ThePageIsOnlyLeftOutWhileTheSkyHidesIt) {
    become("drawer");
    open(2);
    const CanvasGroup& page = widget<CanvasGroup>("mPage");
    // Three ways in which a draw can end: the results are seen, the stage is switched off from
    // code, or she leaves the screen. Each has to bring the page back.
    const std::function<void()> ends[] = {
        [&] { skipAndGoOn(); },
        [&] { screen().CanvasGroupPerformanceEnable(false); },
        [&] { pilot.press(SDLK_ESCAPE); },
    };
    for (const auto& end : ends) {
        // Begins each round from another screen, so that a page hidden by the round before can't
        // pass for one hidden by this round.
        screens.ChangeScreen(ScreenName::CityHome);
        waitFor(ScreenName::CityHome);
        open(2);
        pilot.tap("mButtonGacha_x1");
        pilot.tap("button_Type4_Yes");
        waitFor("the stage", [&] { return shows("mButtonPerformanceSkip"); });
        pilot.play(0.5);
        // After half a second the sky is still coming in and the page has to be drawn behind it. A
        // second later it is covered and can be left out.
        EXPECT_EQ(page.alpha, 1);
        pilot.play(1);
        EXPECT_EQ(page.alpha, 0);
        end();
        waitFor("its end", [&] { return !shows("mSky"); });
        EXPECT_EQ(page.alpha, 1);
    }
    // The last of the three ends leaves the gacha, so home is where she arrives.
    waitFor(ScreenName::CityHome);
}

TEST_F(Gacha, FailedCallsLeaveAWayOn) {
    become("drawer");
    open(1);
    const int64_t prisms = pool.getRealMoneyCoin();
    pilot.tap("mButtonGacha_x10");
    pilot.tap("button_Type4_No");
    waitFor(kGacha);
    // This failure ends the draw with a plain OK and gives the page back, while the lost answer
    // further down offers a retry.
    server->next("ok", kLot);
    drawTen();
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitForPage();

    // The order is carried out but its answer is lost. The retry must bring the result of that
    // same draw, not a second one that is paid again.
    server->next("lost", kLot);
    server->order("gacha", 11009);
    drawTen();
    pilot.tap("DialogNetworkError/button_Type4_Retry");
    skipAndGoOn();
    pilot.tap("DialogItemGet/buttonOk");
    waitFor(kPieces);
    // A declined, a failed and a repeated draw together cost one price of 2,000.
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - 2000);
    // The copy keeps the callback usable after the screen has gone on. any_cast throws if the
    // argument is of another type.
    const auto show = std::any_cast<ArgumentScreenPerformancePieceParam>(
        screens.GetScreenBase(kPieces)->Argument);
    // The show gets the total she now holds of the piece, not the number that was drawn.
    EXPECT_EQ(show.keyValuePairs.at(0), std::pair(text(11009), pool.getItemHaveNum(11009)));

    server->next("ok", kCurrent);
    // Quitting twice in a row must still lead to a single dialog and back to a page that works.
    show.onQuit();
    show.onQuit();
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitForPage();
    EXPECT_EQ(timesAsked(kCurrent), 3);
    EXPECT_EQ(textOf("mTextPieceCount"), text(140 - pool.getItemHaveNum(11009)));
}

TEST_F(Gacha, ARefusalNamesWhatIsShort) {
    become("customer");
    open(6);
    pilot.tap("mButtonGacha_x1");
    pilot.tap("button_Type4_Yes");
    waitFor(ScreenName::DialogNetworkError);
    // Title 6 asks for five fans and she has none, so all five are short. The message names the
    // item as well as the number.
    EXPECT_EQ(textOf("text_MainMassage"), "夏まつりのうちわが、あと5個足りません。");
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitForPage();
}

TEST_F(Gacha, TheTutorialIsToldOfEachStepAndHoldsTheStageBack) {
    // Writes down the order in which the screen reports its steps. The continuation is kept
    // instead of being called, so that the test decides when the stage may begin.
    struct Director : TutorialCityManager {
        bool isTutorial() const override { return true; }
        void TutorialReady_Gacha() override { told += "ready "; }
        void TutorialStart_Gacha() override { told += "start "; }
        void TutorialCheck_LotGacha() override { told += "draw "; }
        void TutorialCheck_LotReceiveGacha(const Next& nextAction) override { next = nextAction; }
        std::string told;
        Next next;
    };
    become("first_draw");
    // The object has to be fetched before its manager is destroyed, because the new director is
    // added to that same object. The connections then send the guide's and the progress's calls to
    // it.
    Object& managers = TutorialCityManager::Instance().object();
    TutorialCityManager::Instance().destroy();
    auto& director = managers.add<Director>();
    Connected<TutorialGuide>::connect(bag, director);
    Connected<TutorialProgress>::connect(bag, director);
    open();
    EXPECT_TRUE(shows("Image_Focus_x10") && shows("mButtonGacha_x10/objTextFree"));
    EXPECT_FALSE(shows("mImageMarker"));
    pilot.tap("mButtonGacha_x10");
    waitFor("the reply", [&] { return director.next != nullptr; });
    // The reply has arrived, but the stage waits for the continuation.
    EXPECT_FALSE(screen().GetCanvasGroupPerformanceActive());
    director.next();
    EXPECT_TRUE(screen().GetCanvasGroupPerformanceActive());
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);
    open();
    // A second visit reports that the screen is ready, but neither the start nor the draw is told
    // again.
    EXPECT_EQ(director.told, "ready start draw ready ");
}

TEST_F(Gacha, TheDetailDialogShowsTheWebAndItsOneLocalFile) {
    screens.AddDialog(ScreenName::DialogGachaDetail,
                      ArgumentDialogGachaDetailParam{
                          AppDefine::VIEW_URL() + "gachaDetail/gacha?kind=0&id=4&os=ios", 4});
    waitFor(ScreenName::DialogGachaDetail);
    auto& dialog = *screens.GetScreen<DialogGachaDetail>(ScreenName::DialogGachaDetail);
    // Gives the view time to load or to fail. It is looked up each time, so no reference to an
    // older one is kept.
    auto hasPage = [&] {
        pilot.play(0.5);
        const WebView& view = *dialog.object().find<WebView>();
        return !view.isLoading() && !view.hasFailed();
    };
    EXPECT_TRUE(hasPage());
    picture("gacha_detail");
    const std::string other = LocalFolders::persistent() + "/other.html";
    // The file has to exist, or the refusal to show it would prove nothing.
    ASSERT_TRUE(files::write(other, "<p>secret</p>"));
    dialog.load("file://" + other);
    EXPECT_FALSE(hasPage());
    // The page that the dialog prepares itself must load even after the refusal of the other file.
    start(bag, dialog.prepareHtml(1));
    EXPECT_TRUE(hasPage());
    pilot.tap("DialogGachaDetail/mButtonClose");
    pilot.play(0.1);
    EXPECT_FALSE(dialog.object().find<WebView>());
}
