/*
 * Checks that screens with offers fetch them anew when the day turns, and that nothing is bought
 * at a price that has changed meanwhile. The tests put the clock just before a border in Japanese
 * time, let it pass, and count how often the server was asked for a method. Counts are compared
 * with one taken shortly before, or with zero where nothing may have been sent.
 */
#include <gmock/gmock.h>

#include "engine/platform/Platform.h"
#include "meta/DialogWorld.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/SceneManager.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

// Without the battle loop, so that nothing but the screens asks the server.
struct OfferWatch : DialogWorld {
    // The argument is handed on to the screen, as the shop needs it for its shelf. The second
    // played at the end lets the screen settle before anything is counted.
    void open(const char* screen, std::any argument = {}) {
        screens.ChangeScreen(screen, std::move(argument));
        waitFor(screen);
        pilot.play(1);
    }
    void tap(const std::vector<const char*>& buttons) {
        for (const char* button : buttons) {
            // A button can show while a fade still covers it, so both are waited for, and then 0.6
            // seconds more before the tap.
            waitFor(button, [&] { return shows(button) && !fades.CheckMaskEnabled(); });
            pilot.play(0.6);
            pilot.tap(button);
        }
    }
    // That time of the day in Japan.
    void skipUntil(std::chrono::seconds time) {
        // Nine hours turn the clock's time into Japan's, and the remainder by 24 hours is the time
        // of day. From 23:30 until 4:00 the difference is -19.5 hours, so a day is added and 4.5
        // hours are skipped. Rounding up to whole seconds keeps it from stopping short of the
        // time.
        const auto now = lockstep.now().time_since_epoch() + 9h;
        auto wait = std::chrono::ceil<std::chrono::seconds>(time - now % 24h);
        lockstep.skip(wait < 0s ? wait + 24h : wait);
    }
    bool tellsOfChange() { return textOf("text_MainMassage").starts_with("内容が変わった"); }
};

}  // namespace

TEST_F(OfferWatch, EachScreenAsksOnceAfterABorderAndKeepsHerPlace) {
    // The screen, the method it asks, a tab to choose or an empty text for none, and something on
    // that tab that must still show after the fetch.
    const std::tuple<const char*, const char*, const char*, const char*> rows[] = {
        {ScreenName::RaidBattleTop, "raid/info_all", "btn_Tab_Finished", "bosslist"},
        {ScreenName::Mission, "mission/enumerate", "mButtonMainMission", "mViewMainMission"},
        {ScreenName::Shop, "shop/get_all_list", "mButtonJewel", "mJewelShopView"},
        {ScreenName::Gacha, "gacha/current", "", "objPanelBody"},
        {ScreenName::PvpTop, "pvp/pvp_top", "btn_Tab_Self20", "rankinglist"},
        {ScreenName::PvpShop, "pvp/get_pvp_point_exchange_items", "", "mButtonPurchase"},
    };
    become("raids");
    engine::Platform& platform = ShellFixture::game.app.platform;
    for (auto [screen, method, tab, place] : rows) {
        SCOPED_TRACE(screen);
        skipUntil(23h);
        open(screen);
        if (*tab) tap({tab});
        for (auto border : {24h, 4h}) {  // the bazaar's day begins later
            // Five seconds before the border, three are played and nothing may be asked; the next
            // five cross it and must bring one request.
            skipUntil(border - 5s);
            const long before = timesAsked(method);
            pilot.play(3);
            EXPECT_EQ(timesAsked(method), before);
            // The second border is crossed while the program sleeps for three hours. Waking must
            // bring one request, just as the border passed awake does.
            if (border == 4h) platform.paused.raise();
            lockstep.skip(border == 4h ? 3h : 0h);
            if (border == 4h) platform.resumed.raise();
            pilot.play(5);
            EXPECT_EQ(timesAsked(method), before + 1);
            EXPECT_TRUE(shows(place));
        }
        screens.ChangeScreen(ScreenName::Initialize);
        waitForNoDialog();
    }
}

TEST_F(OfferWatch, AnAnswerThatWasUnderWayWhileSheWasAwayIsAnOldOne) {
    become("raids");
    skipUntil(24h - 1min);
    open(ScreenName::Mission);
    const long before = timesAsked("mission/enumerate");
    server->slowDown(1s);
    // The request leaves at 23:59 and its answer takes a second, but she is away until after
    // midnight. That answer belongs to the old day, so a second request has to follow: two in all.
    screens.FetchAnew();
    engine::Platform& platform = ShellFixture::game.app.platform;
    platform.paused.raise();
    lockstep.skip(3h);
    platform.resumed.raise();
    pilot.play(8);
    EXPECT_EQ(timesAsked("mission/enumerate"), before + 2);
}

TEST_F(OfferWatch, HomeAsksForTheDaysFirstLoginAndGoesOnAfterTheBazaarsBorder) {
    server->suspend("battle/pass");
    become("unranked");
    open(ScreenName::CityHome);
    skipUntil(24h - 2s);
    tap({"DialogNetworkError/button_Type3_ToTitle"});
    waitFor("the title", [&] { return !SceneManager::Instance().CheckLoading(); });
    logIn();
    // The new login brings bonuses, which would lie over home and keep the later check from seeing
    // it.
    pool.getPoolResult().loginbonus_get = {};
    open(ScreenName::CityHome);
    const long before = timesAsked("home/info");
    skipUntil(4h - 2s);
    pilot.play(5);
    // At four o'clock home just asks again and stays, whereas midnight sent her to the title.
    EXPECT_EQ(timesAsked("home/info"), before + 1);
    EXPECT_TRUE(shows("ScreenCityHome/RotationBannerBase"));
}

TEST_F(OfferWatch, APriceBeforeHerIsAnOldOneUntilTheNewOneShows) {
    become("drawer");
    open(ScreenName::Gacha);
    const long asked = timesAsked("gacha/current");
    server->slowDown(1s);
    lockstep.skip(12h);
    // The tap must fall while the new offers are under way. Waiting for the count to rise makes
    // sure of that, as the answer then still takes a second.
    waitFor("the fetch", [&] { return timesAsked("gacha/current") > asked; });
    tap({"mButtonGacha_x10"});
    // The new price arrives while the question with the old one is open. Her yes must be turned
    // down, and no draw may reach the server.
    pilot.play(3);
    tap({"button_Type4_Yes"});
    pilot.play(1);
    EXPECT_TRUE(tellsOfChange());
    EXPECT_EQ(timesAsked("gacha/lot_gacha"), 0);
}

TEST_F(OfferWatch, AClockThatWasAheadHidesNoBorder) {
    become("drawer");
    open(ScreenName::Gacha);
    // The lambda copies the old clock before the exchange puts the lambda in its place, so it
    // calls the real clock and not itself.
    auto clock =
        std::exchange(pool.deviceClock, [clock = pool.deviceClock] { return clock() + 24h; });
    pilot.play(3);
    pool.deviceClock = clock;
    // An answer under the right clock has to replace the border reckoned from the wrong one, or
    // the coming midnight would pass unnoticed.
    result(call(NetworkManager::callGachaCurrent));
    const long asked = timesAsked("gacha/current");
    skipUntil(24h);
    pilot.play(3);
    EXPECT_EQ(timesAsked("gacha/current"), asked + 1);
}

TEST_F(OfferWatch, AServersClockThatWasAheadStopsNoDay) {
    server->suspend("battle/pass");
    // One day and four days ahead. The bonuses are paid on the wrong date, so the login after the
    // clock is put right brings none, yet the next real midnight must still end the day and pay
    // again.
    for (auto ahead : {24h, 4 * 24h}) {
        server->shiftClock(ahead);
        become("unranked");
        open(ScreenName::CityHome);
        screens.ChangeScreen(ScreenName::Initialize);
        waitForNoDialog();

        server->shiftClock(0s);
        logIn();
        EXPECT_TRUE(pool.pooled(&data::responsebody::loginbonus_get).empty()) << "paid already";
        open(ScreenName::CityHome);
        skipUntil(24h - 2s);
        waitFor("the new day", [&] { return shows("DialogNetworkError"); });
        EXPECT_THAT(textOf("DialogNetworkError/text_MainMassage"),
                    testing::HasSubstr("新しい一日"));
        tap({"DialogNetworkError/button_Type3_ToTitle"});
        waitFor("the title", [&] { return !SceneManager::Instance().CheckLoading(); });
        logIn();
        EXPECT_FALSE(pool.pooled(&data::responsebody::loginbonus_get).empty());
        pool.getPoolResult().loginbonus_get = {};
    }
}

TEST_F(OfferWatch, ADrawIsSeenToItsEnd) {
    become("drawer");
    open(ScreenName::Gacha);
    tap({"mButtonGacha_x10", "button_Type4_Yes", "mButtonPerformanceSkip"});
    const long asked = timesAsked("gacha/current");
    // Twelve hours go by while the result is on show. The fetch has to wait, or it would take the
    // screen from under her.
    lockstep.skip(12h);
    pilot.play(5);
    EXPECT_TRUE(shows("mButtonPerformanceTap"));
    EXPECT_EQ(timesAsked("gacha/current"), asked);
}

TEST_F(OfferWatch, AYesToAnOldPriceSendsNothingAndTheNextOneHolds) {
    const struct {
        const char *player, *screen, *method;
        SHOP_CATEGORY shelf;
        std::vector<const char*> question;
        const char* yes;
        // Whether the question is still open after the notice. If not, the second try has to ask
        // it again before saying yes.
        bool staysOpen = false;
    } rows[] = {
        {"drawer",
         ScreenName::Gacha,
         "gacha/lot_gacha",
         {},
         {"mButtonGacha_x10"},
         "button_Type4_Yes"},
        {"drawer",
         ScreenName::Shop,
         "shop/bzr_refresh",
         SHOP_CATEGORY::ONE_ITEM,
         {"mButtonUpdate"},
         "button_Type4_Yes"},
        {"shopper",
         ScreenName::Shop,
         "shop/buy_item",
         SHOP_CATEGORY::JEWEL,
         {"mJewelShopView/mButtonBuy"},
         "mButtonDecide",
         true},
        {"shopper",
         ScreenName::Shop,
         "shop/buy_for_material",
         SHOP_CATEGORY::MATERIAL,
         {"mButtonExchange"},
         "mButtonDecide",
         true},
        {"shopper",
         ScreenName::PvpShop,
         "pvp/pvp_point_exchange",
         {},
         {"mButtonPurchase"},
         "button_Type4_Yes"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.method);
        become(row.player);
        open(row.screen, row.shelf);
        tap(row.question);
        // A whole day makes the price in the open question an old one. The first yes must send
        // nothing and the second just one request, which shows that the refusal doesn't stick.
        lockstep.skip(24h);
        tap({row.yes});
        pilot.play(1);
        EXPECT_TRUE(tellsOfChange());
        tap({"button_Type1_OK"});
        pilot.play(1);
        EXPECT_EQ(timesAsked(row.method), 0);
        if (!row.staysOpen) tap(row.question);
        tap({row.yes});
        pilot.play(1);
        EXPECT_EQ(timesAsked(row.method), 1);
        EXPECT_FALSE(tellsOfChange() || shows("DialogNetworkError"));
        pilot.play(5);
        screens.ChangeScreen(ScreenName::Initialize);
        waitForNoDialog();
    }
}

TEST_F(OfferWatch, NoTicketIsTakenForAVersusLiveThatIsFreeAgain) {
    become("contender");
    // Starts a live and leaves it open, so that the next one would cost a ticket until the free
    // ones return.
    result(call(NetworkManager::callPvpReserveBattle));
    result(
        NetworkManager::callBattleTransfar("battle/pvp_start", {pool.getPvpOpponentUserId(), "1"}));
    open(ScreenName::PvpTop);
    const int tickets = pool.getHavePvpTicket();
    tap({"btn_LiveStart", "itemExcuteButton"});
    lockstep.skip(12h);
    tap({"button_Type4_Yes"});
    pilot.play(1);
    EXPECT_TRUE(tellsOfChange());
    picture("offer_changed");
    tap({"button_Type1_OK"});
    waitFor(ScreenName::PvpTop);
    // Asked again after the notice, the question must speak of a free live. The five free ones and
    // the tickets are still untouched, since nothing has been confirmed.
    tap({"btn_LiveStart"});
    pilot.play(1);
    EXPECT_THAT(textOf("text_MainMassage"), testing::HasSubstr("無料"));
    EXPECT_EQ(pool.getPvPFreePlayCount(), 5);
    EXPECT_EQ(pool.getHavePvpTicket(), tickets);
    EXPECT_EQ(timesAsked("pvp/pvp_preparation"), 1);
    EXPECT_TRUE(result(call(NetworkManager::callHomeInfo, 0))) << "her open live comes first";
}

TEST_F(OfferWatch, TheFestivalIsLeftAtItsEnd) {
    lockstep.skip(12 * 24h);
    become("unranked");
    result(call(NetworkManager::callHomeInfo, 0));
    open(ScreenName::Festival);
    EXPECT_TRUE(shows("objPanelBody"));
    // Her live of that day keeps the session.
    server->rewrite("home/info", [](auto, auto) {
        return R"({"openevents": {"raid": {"ID": 1}, "thanks": null}})";
    });
    // Ends the festival now, in the pool. The rewritten answer has none either; otherwise the next
    // fetch from home could bring it back.
    pool.getPoolResult().openevents->thanks.end = static_cast<int32_t>(pool.getNowUnixTime());
    waitFor(ScreenName::CityHome);
    EXPECT_FALSE(pool.isFestivalOpen());
}
