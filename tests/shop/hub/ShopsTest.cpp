/*
 * Plays the shop hub and the prize shop through the screens, from a tap to the server and back
 * into the pool and the labels. The fixture opens a tab, taps through dialogs and names list cells
 * so that a certain row can be tapped. Server answers can be spoiled once or rewritten for good,
 * and replies put straight into the pool act like news from elsewhere. Both are set up before the
 * tap that should meet them, and much of what is checked is that an open view follows the pool
 * without being opened again.
 */
#include <SDL_keycode.h>

#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"
#include "server/goods/BuyCounts.h"
#include "server/Methods.h"
#include "shop/hub/ScreenShop.h"
#include "shop/pvp/ScreenPvpShop.h"
#include "shop/StoreWorld.h"

using namespace game;
using enum SHOP_CATEGORY;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Shops : StoreWorld {
    static constexpr const char* kHub = ScreenName::Shop;

    Shops() { become("shopper"); }
    void open(SHOP_CATEGORY category) {
        screens.ChangeScreen(kHub, category);
        waitFor("the hub", [&] { return shows("mPlayerResourcesObject") && isInFront(kHub); });
    }
    // The bazaar has these goods, whatever the server has drawn.
    void pretendBazaar(std::string ids, std::string reload = "") {
        // Holds for every later listing, not just for the next one. The texts are captured by
        // value because the answer is put together long after this call has returned; no ids at
        // all give an empty array.
        server->rewrite("shop/get_all_list", [=](auto, auto) {
            return text(R"({"shop":{"bazaar_ids":[)", ids, R"(],"bazaar_reload":[)", reload, "]}}");
        });
    }
    void tap(std::initializer_list<const char*> names, const char* thenInFront = kHub) {
        // All names are worked out before the first tap. A card named in the same list must
        // therefore have its cell already, and names built on the spot live until the call ends.
        for (const char* name : names) pilot.tap(name);
        pilot.play(0.2);
        waitFor(thenInFront);
    }
    template <class List = ShopProductList>
    List& list() const {
        // One of the two lists must be there: the hub's is taken first, and the prize shop's is
        // used without a check.
        Object* inHub = pilot.find("mShopMainView/mListScript");
        return *(inHub ? inHub : pilot.find("ScreenPvpShop/list"))->get<List>();
    }
    // Scrolls to that row, and gives the name by which its card is found.
    std::string card(int index) {
        // Cells are reused for other rows as the list moves, so a row has to be scrolled to before
        // it has one. The position is held within 0 and the last row, also for an empty list. Each
        // call gives a new number, so that a cell still carrying an older name isn't mistaken for
        // this one. If the row has no active cell, the name belongs to nothing and the tap that
        // uses it fails.
        auto& rows = list<QmrListViewBase>();
        float last = static_cast<float>(std::max(rows.Controller().dataCount() - 1, 0));
        rows.Controller().ResetCurrentScrollPosition(std::min(static_cast<float>(index), last));
        pilot.play(0.1);
        std::string name = text("card", ++named);
        for (QmrListViewCellBase* cell : rows.Cells()) {
            if (cell->DataIndex == index && cell->object().isActive()) cell->object().name = name;
        }
        return name + "/";
    }
    std::vector<int32_t> goods() const {
        std::vector<int32_t> ids;
        for (const auto& row : list().cellData) ids.push_back(row.mProductId);
        return ids;
    }
    // The pool hands its master out as const. Tests that take rows away do so before they open the
    // hub, so that the views are built from what is left.
    data::SD_root& master() { return const_cast<data::SD_root&>(pool.getSDPoolAll()); }

    int named = 0;
};

struct Prizes : Shops {
    // The prize shop leads back to this page, so it has to exist for the way back to end
    // somewhere.
    Prizes() { addScreen<ScreenBase>(ScreenName::PvpTop, "<Screen use='Page' title='VS'/>"); }
    void open() {
        screens.ChangeScreen(ScreenName::PvpShop);
        // The button can already be there while the fade still covers it, so both are waited for.
        waitFor("the prizes",
                [&] { return shows("mButtonPurchase") && !fades.CheckMaskEnabled(); });
    }
    void exchange(int row) {
        // The message after the exchange closes without a tap, so it is only seen and then waited
        // out.
        tap({(card(row) + "mButtonPurchase").c_str(), "button_Type4_Yes"},
            ScreenName::TextMessageCommon);
        waitFor(ScreenName::PvpShop);
    }
};

}  // namespace

TEST_F(Shops, AMarkerGoesWithTheVisitAndReturnsWithTheMorning) {
    open(NONE);
    // No tab is open yet, so no list is shown and no marker has been used up.
    EXPECT_FALSE(shows("mShopMainView/mListScript"));
    EXPECT_TRUE(shows("mOneItemMarkerObject"));
    tap({"mButtonOneItem"});
    EXPECT_FALSE(shows("mOneItemMarkerObject"));
    EXPECT_TRUE(shows("m30DaysPackMarkerObject"));

    lockstep.skip(std::chrono::days(1));
    pilot.play(1);
    tap({"mButton30DaysPack"});
    // The bazaar is no longer the open tab, so its marker may return, while the tab she is on
    // loses its own.
    EXPECT_FALSE(shows("mOneItemShopView"));
    EXPECT_TRUE(shows("mOneItemMarkerObject"));
    EXPECT_FALSE(shows("m30DaysPackMarkerObject"));
}

TEST_F(Shops, WithoutItsListsSheGoesHome) {
    enterTown();
    server->next("ok", "shop/get_all_list");
    tap({"Btn_Shop", "DialogNetworkError/button_Type1_OK"}, ScreenName::CityHome);
}

TEST_F(Shops, ThePrivilegesLeadToTheChargeTabWhichSellsPrisms) {
    open(JEWEL);
    tap({"mButtonCharge", "ScreenCharge/mButtonChargePrivilegeConfirm", "mButtonShop"});
    EXPECT_TRUE(shows("mChargeShopView/mButtonBuy"));
    // The privileges were reached from the jewels, but the way back must light the charge tab and
    // not the one she came from.
    EXPECT_TRUE(shows("mButtonItemPack/on"));
    EXPECT_FALSE(shows("mButtonJewel/on"));
    pay("mChargeShopView/mButtonBuy");
    tap({"button_Type1_OK", "mButtonOutView"});
    EXPECT_EQ(textOf("mTextCurrentVIPNum"), "1");
}

TEST_F(Shops, SheGetsWhatSheTappedThoughTheListMovesOn) {
    open(ONE_ITEM);
    // A copy, because the rows it comes from are replaced while the dialog is open.
    ShopProductCellData wanted = list().cellData.front();
    pilot.tap(card(0) + "mButtonBuy");
    std::vector<ShopProductCellData> others(9, list().cellData.back());
    // The dialog was opened for the first row, which now holds other goods. The purchase must
    // follow the dialog and not the list.
    list().SetUpScroll(others);
    int32_t had = pool.getItemHaveNum(wanted.mItemId);
    tap({"button_Type4_Yes", "button_Type1_OK"});
    EXPECT_EQ(pool.getItemHaveNum(wanted.mItemId), had + wanted.mNum);
    EXPECT_EQ(pool.getShopProductBuyCount(wanted.mProductId, 1), 1);
    // The lock that holds back the news of a new VIP level must be released once the purchase is
    // over.
    EXPECT_FALSE(screens.LockVipLevelUp);
}

TEST_F(Shops, TheBazaarIsRefreshedForFreeAndThenForPrisms) {
    open(ONE_ITEM);
    auto first = goods();
    int64_t prisms = pool.getRealMoneyCoin();
    // The first refresh fails: the goods stay, and the free one isn't used up, as the next round
    // shows.
    server->next("ok", "shop/bzr_refresh");
    tap({"mButtonUpdate", "button_Type4_Yes", "DialogNetworkError/button_Type1_OK"});
    EXPECT_EQ(goods(), first);
    tap({"mButtonUpdate", "button_Type4_Yes"});
    EXPECT_NE(goods(), first);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
    // Scrolls down first, so that the position of 0 below proves that the refresh has brought the
    // list back to its top.
    card(5);
    tap({"mButtonUpdate", "button_Type4_Yes"});
    EXPECT_EQ(textOf("mTextFreeCrystalNum"), withCommas(prisms - 20));
    EXPECT_EQ(list().Controller().currentScrollPosition(), 0);
}

TEST_F(Shops, ThePackBringsAFreeRefreshOfTheBazaarAtOnce) {
    open(ONE_ITEM);
    // Uses up the day's free refresh, so that the next free one can only come from the pack.
    tap({"mButtonUpdate", "button_Type4_Yes", "mButton30DaysPack"});
    pay("m30DaysPackShopView/mButtonBuy");
    tap({"button_Type1_OK", "mButtonOutView", "mButtonOneItem"});
    // Read after the purchase, because the pack brings prisms of its own.
    const int64_t prisms = pool.getRealMoneyCoin();
    auto before = goods();
    tap({"mButtonUpdate", "button_Type4_Yes"});
    EXPECT_NE(goods(), before);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
}

TEST_F(Shops, WhatIsRefusedIsListedAnew) {
    open(ONE_ITEM);
    auto yesterdays = goods();
    // Another of her devices has changed the goods.
    server->rewrite("shop/get_all_list",
                    [](auto, auto) { return R"({"shop": {"bazaar_ids": [11, 13, 41]}})"; });
    // The purchase fails, and that has to make the hub ask for the goods again.
    server->next("ok", "shop/buy_item");
    pilot.tap(card(0) + "mButtonBuy");
    tap({"button_Type4_Yes", "DialogNetworkError/button_Type1_OK"});
    EXPECT_NE(goods(), yesterdays);
}

TEST_F(Shops, AnEmptyBazaarSaysSo) {
    pretendBazaar("");
    // There are neither goods nor ways to refresh, so the tap below has to leave her in the hub.
    open(ONE_ITEM);
    tap({"mButtonUpdate"});
    EXPECT_TRUE(shows("mTextItemNothing"));
    EXPECT_FALSE(shows("mButtonNext"));
}

TEST_F(Shops, PrismsBoughtFromAShortageEndIt) {
    become("penniless");
    // The only refresh on offer costs 20 prisms, which she doesn't have.
    pretendBazaar("11,13,41", R"({"item_id":-1,"num":20,"can":1})");
    open(ONE_ITEM);
    // The list doesn't keep the server's order: of 11, 13 and 41 the last comes first. The rows
    // tapped below depend on it.
    ASSERT_THAT(goods(), ElementsAre(41, 13, 11));
    tap({(card(0) + "mButtonBuy").c_str(), "button_Type1_OK"});  // no way to more tickets
    tap({"mButtonUpdate", "button_Type6_Cancel"});
    // This row costs prisms, so its shortage offers the way to the charge screen, which the row
    // paid in tickets didn't.
    tap({(card(1) + "mButtonBuy").c_str(), "button_Type6_Charge"}, ScreenName::Charge);
    pay("ScreenCharge/mButtonBuy");
    tap({"button_Type1_OK", "ScreenCharge/mButtonOk", "mButtonOutView"});
    EXPECT_EQ(textOf("mTextPaidCrystalNum"), "60");
    // The purchase was made on another screen, yet the row must be affordable as soon as she is
    // back.
    EXPECT_EQ(list().cellData[1].mBuyStatus, ShopProductCellData::AVAILABLE);
}

TEST_F(Shops, WhatALiveBringsCanBeSpentAtOnce) {
    open(ONE_ITEM);
    PoolFixture::reply(pool, R"({"pc": {"coin_s": 345678}})");
    pilot.play(0.1);
    EXPECT_EQ(textOf("mTextGoldNum"), "345,678");
    // Puts the row into the state it would have if it had been filled while she was poor. The tap
    // has to go by what she holds now.
    list().cellData.front().mBuyStatus = ShopProductCellData::NOT_ENOUGH;  // when it was filled
    list().UpdateContents();
    tap({(card(0) + "mButtonBuy").c_str(), "button_Type4_Yes", "button_Type1_OK"});
    EXPECT_EQ(server->asked().back(), "shop/buy_item");
}

TEST_F(Shops, PrismsBoughtAtTheSaleCanBeSpentAtOnce) {
    become("penniless");
    pretendBazaar("13");
    open(ONE_ITEM);
    tap({"mButtonSale"}, ScreenName::ChargeSale);
    pay("ScreenChargeSale/mButtonBuy");
    tap({"button_Type1_OK", "ScreenChargeSale/mButtonOk", "mButtonOutView"});
    // Compared with the pool, since the label must have followed a purchase made on the sale's
    // screen.
    EXPECT_EQ(textOf("mTextPaidCrystalNum"), withCommas(pool.getRealMoneyCoin_Yusyou()));
    tap({"mOneItemShopView/mButtonBuy", "button_Type4_Yes", "button_Type1_OK"});
    EXPECT_EQ(server->asked().back(), "shop/buy_item");
}

TEST_F(Shops, JewelsAreCountedUpToHerTickets) {
    open(JEWEL);
    ShopProductCellData opal = list().cellData.front();
    ASSERT_EQ(opal.mPrice, 5);
    // Starting at one, ten more would make 11, but 25 tickets at five each pay for five at most.
    // One less makes four, and 4 * 5 = 20.
    tap({(card(0) + "mButtonBuy").c_str(), "mButtonAdd10", "mButtonSub"},
        ScreenName::DialogJewelTicketExchangeConfirm);
    EXPECT_EQ(textOf("mTextConsumeItemNum"), "20");
    // After a failure the dialog stays open with its number, so the second tap on the same button
    // buys the four.
    server->next("ok", "shop/buy_item");
    tap({"mButtonDecide", "DialogNetworkError/button_Type1_OK", "mButtonDecide",
         "button_Type1_OK"});
    EXPECT_EQ(pool.getItemHaveNum(opal.mItemId), 4);
    EXPECT_EQ(textOf("mTextJewelTicketNum"), "5");

    // It begins at one again; and of what costs nothing there is one at a time.
    list().cellData.front().mPrice = 0;
    list().UpdateContents();
    tap({(card(0) + "mButtonBuy").c_str()}, ScreenName::DialogJewelTicketExchangeConfirm);
    EXPECT_EQ(textOf("mTextItemNum"), "1");
    EXPECT_FALSE(canTap("mButtonAdd"));
}

TEST_F(Shops, MaterialBuysUpToTheStepsEndAndPartsBringMore) {
    open(MATERIAL);
    int32_t hearts = pool.getItemHaveNum(11001);
    // The second offer has been used up, and its button says so instead of being hidden.
    EXPECT_FALSE(canTap(card(1) + "mButtonExchange"));
    EXPECT_EQ(textOf(card(1) + "mButtonExchange/label"), "交換済み");
    // Ten more would lead beyond the current step, so the number stops at the step's end: 600 of
    // her 700 are used, 100 remain, and the next step costs 300.
    tap({(card(0) + "mButtonExchange").c_str(), "mButtonAdd10"},
        ScreenName::DialogMaterialExchangeConfirm);
    EXPECT_EQ(textOf("mTextConsumeMaterialNum"), "600");
    tap({"mButtonDecide"});
    EXPECT_EQ(pool.getItemHaveNum(11001), hearts + 15);
    EXPECT_EQ(textOf("mTextMaterialNum"), "100");
    EXPECT_EQ(textOf(card(0) + "mTextNeedMaterialValue"), "300");

    // The name is kept and used for several taps, since the cell keeps it as long as the list
    // isn't moved.
    const std::string exchange = card(0) + "mButtonExchange";
    // With 300 the price can just be paid, so the exchange dialog opens. Back at 100, the same
    // button leads to the sale of parts instead.
    PoolFixture::reply(pool, R"({"pc": {"coin_m": 300}})");  // a live has ended
    tap({exchange.c_str()}, ScreenName::DialogMaterialExchangeConfirm);
    tap({"mButtonCancel"});
    PoolFixture::reply(pool, R"({"pc": {"coin_m": 100}})");

    tap({exchange.c_str(), "button_Type4_Yes", "mButtonPackageSell", "mButtonDecide",
         "mButtonYes"});
    EXPECT_GT(pool.getMaterial(), 300);
    EXPECT_EQ(textOf("ScreenShop/mTextMaterialNum"), withCommas(pool.getMaterial()));
    // After the sale the list may have been filled anew, so the card is looked up again rather
    // than tapped by its old name.
    tap({(card(0) + "mButtonExchange").c_str(), "mButtonCancel", "mButtonItemTab"});
    EXPECT_EQ(textOf(card(0) + "mTextProductName"), "おにぎり");
}

TEST_F(Shops, MaterialThatTheBazaarAsksForComesFromParts) {
    pretendBazaar("37");
    PoolFixture::reply(pool, R"({"pc": {"coin_m": 100}})");
    open(ONE_ITEM);
    const std::string buy = card(0) + "mButtonBuy";
    // Declining must change nothing, so that the same button asks the same question again.
    tap({buy.c_str(), "button_Type4_No"});
    tap({buy.c_str(), "button_Type4_Yes", "mButtonPackageSell", "mButtonDecide", "mButtonYes"});
    EXPECT_GT(pool.getMaterial(), 700);
    EXPECT_EQ(textOf("ScreenShop/mTextMaterialNum"), withCommas(pool.getMaterial()));
    // The sale of parts happens in a dialog above the hub, and the row must become affordable
    // without the tab being opened again.
    EXPECT_EQ(list().cellData.front().mBuyStatus, ShopProductCellData::AVAILABLE);
}

TEST(MaterialRows, OddOffersCantBeExchanged) {
    using Row = MaterialExchangeShopProductCellData;
    data::SD_Material_exchange offer;
    // Without a step there is nothing to exchange, whatever she holds; a step whose price is zero
    // is treated alike.
    EXPECT_EQ(Row::of({&offer, nullptr, 0}, 99).mExchangeStatus, Row::MAX);
    offer.xrate = {{.price = 0, .nums = 5}, {.price = 20, .nums = 3}};
    EXPECT_EQ(Row::of({&offer, &offer.xrate[0], 5}, 99).mExchangeStatus, Row::MAX);
    // The price is compared inclusively: 20 pays for 20, and 19 doesn't.
    EXPECT_EQ(Row::of({&offer, &offer.xrate[1], 1}, 20).mExchangeStatus, Row::AVAILABLE);
    EXPECT_EQ(Row::of({&offer, &offer.xrate[1], 1}, 19).mExchangeStatus, Row::NOT_ENOUGH);
    Row beyond = Row::of({&offer, nullptr, 0}, 99);
    EXPECT_EQ(beyond.mExchangeStatus, Row::MAX);
    // Beyond the last step the row still shows a price, namely that of the last one.
    EXPECT_EQ(beyond.Price, 20);
}

TEST_F(Shops, ThePlanMarksWhatSheHasReached) {
    open(TOUSHI);
    waitFor("the plan", [&] { return shows("mBeforeView"); });
    EXPECT_THAT(textOf("mTextToushiShopNote"), HasSubstr("50までに、プリズムが合計2,100個"));
    EXPECT_FALSE(shows("mAchievedObject"));
    pay("mToushiShopView/mButtonBuy");
    tap({"button_Type1_OK", "mButtonOutView"});
    EXPECT_FALSE(shows("mButtonBuy"));
    // Her rank lies between the fourth and the fifth row: one is marked as reached and the other
    // isn't.
    EXPECT_TRUE(shows(card(3) + "mAchievedObject"));
    EXPECT_TRUE(shows(card(4) + "mNotAchievedObject"));
    EXPECT_THAT(textOf("mTextNextRankForGetReward"), HasSubstr("40で、プリズム500個"));
    // The list has opened further down, at the place that concerns her. The ranks gained below may
    // change the text, but they must not move what she is looking at.
    float place = list<QmrListViewBase>().Controller().currentScrollPosition();
    EXPECT_GT(place, 0);
    // At 40 the reward of 50 is the next one; at 50 none is left, and the text speaks of all of
    // them.
    for (auto [rank, promise] : {std::pair(40, "50で、プリズム600個"), {50, "すべてのお礼"}}) {
        PoolFixture::reply(pool, text(R"({"pc": {"level": )", rank, "}}"));  // a live has ended
        pilot.play(0.1);
        EXPECT_THAT(textOf("mTextNextRankForGetReward"), HasSubstr(promise));
    }
    EXPECT_EQ(list<QmrListViewBase>().Controller().currentScrollPosition(), place);
}

TEST_F(Shops, ThePlanIsNotSoldToHerWhoHasBoughtItOnAnotherDevice) {
    open(TOUSHI);
    tap({"mToushiShopView/mButtonBuy"}, ScreenName::DialogMultipurpose);
    // The plan becomes hers on the server while the question is still open on this device. Her yes
    // must then show it as bought and not bring up the payment.
    server->addToNext([](world::Call& call) {
        constexpr int kPlan = 202;
        addBuyCount(call.player, world::Shop::Items, kPlan);
    });
    pilot.tap("button_Type4_Yes");
    waitFor("the plan as hers", [&] { return shows("mAfterView"); });
    EXPECT_FALSE(shows("mButtonPay"));
}

TEST_F(Shops, WhatOnlyTheServerKnowsToHaveArrivedIsBroughtWhenSheTapsForIt) {
    open(TOUSHI);
    // Without a sheet the purchase goes through at once, and the test needs no tap to pay.
    store.sheet = nullptr;
    server->next("lost", kReceiptCall);
    store.buy("city.expansion1", std::to_string(pool.getWorldID()));
    // Waits until the receipt has been sent and its answer lost. An earlier tap would meet a
    // purchase that is still under way.
    waitFor("the loss", [&] { return receiptsSent() == 1 && !purchases.IsWaitResponse(); });
    tap({"mToushiShopView/mButtonBuy"}, ScreenName::DialogMultipurpose);
    // No payment follows this yes. The receipt that is still open is sent a second time, and the
    // thanks arrive for it.
    pilot.tap("button_Type4_Yes");
    pilot.tap("button_Type1_OK");
    EXPECT_EQ(receiptsSent(), 2);
}

TEST_F(Shops, APackThatArrivesLateIsNoLongerOffered) {
    open(THIRTYDAYS);
    waitFor("the pack", [&] { return shows("mBeforeView"); });
    store.sheet = nullptr;
    store.buy("city.monthly1");  // as one of an earlier run comes: no view has asked for it
    tap({"button_Type1_OK", "mButtonOutView"});
    EXPECT_FALSE(shows("mButtonBuy"));
    // Thirty days after 10 May.
    EXPECT_THAT(textOf("mTextBuyablePackNextDate"), HasSubstr("2025/06/09"));
    EXPECT_EQ(pilot.find("mDailyBonusListView")->findAll<CityIconCellBase>().size(), 2u);
}

TEST_F(Shops, APlanWhoseReceiptWasRefusedIsNotSoldTwice) {
    // She has paid, but the server refuses the receipt, so the purchase stays open without having
    // brought anything.
    auto payInVain = [&] {
        server->next("ok", kReceiptCall);
        pay("mShopMainView/mButtonBuy");
        tap({"DialogNetworkError/button_Type1_OK"});
    };
    open(TOUSHI);
    payInVain();
    // The second try goes straight from the yes to the thanks. Another payment here would mean
    // that the plan was sold twice.
    tap({"mShopMainView/mButtonBuy", "button_Type4_Yes", "button_Type1_OK", "mButtonOutView"});
    EXPECT_TRUE(shows("mAfterView"));
    EXPECT_EQ(textOf("mTextPaidCrystalNum"), "600");

    // At the first visit after a login it arrives before the hub's lists.
    tap({"mButton30DaysPack"});
    payInVain();
    screens.ChangeScreen(ScreenName::PvpShop);
    // Leaves the hub before the login, so that entering it afterwards is a first visit.
    waitFor(ScreenName::PvpShop);
    logIn();
    screens.ChangeScreen(kHub, THIRTYDAYS);
    tap({"button_Type1_OK", "mButtonOutView"});
    EXPECT_TRUE(shows("mAfterView"));
    // The 600 of the plan and 300 of the pack, each brought once.
    EXPECT_EQ(textOf("mTextPaidCrystalNum"), "900");
}

TEST_F(Shops, ExplainThemselvesOnce) {
    using Spot = tutorial_spot_label_DEF;
    // Marks the page as unread just before the visit, so that this visit and no earlier one has to
    // open it. Closing it with Escape must be enough for it to count as read.
    auto expectPage = [&](int label, const std::function<void()>& visit) {
        SettingSaveData::SaveSpotTutorialReaded(label, 0);
        visit();
        waitFor(ScreenName::SpotTutorial);
        pilot.press(SDLK_ESCAPE);
        waitFor("its end", [&] { return screens.CheckDisable(ScreenName::SpotTutorial); });
        EXPECT_TRUE(SettingSaveData::LoadSpotTutorialReaded(label)) << label;
    };
    // The pack ends a minute from now, which is the state the first page explains. It is set
    // before the hub is opened.
    pool.getPoolResult().pc->flags._t.monthly_gift = int32_t(pool.getNowUnixTime()) + 60;
    server->rewrite("shop/get_all_list", [](auto, auto) { return "{}"; });
    expectPage(Spot::MONTHLY_NEXT, [&] { screens.ChangeScreen(kHub, CHARGE); });
    expectPage(Spot::SHOP_MONTHLY, [&] { pilot.tap("mButton30DaysPack"); });
    expectPage(Spot::SHOP_EXPANSION, [&] { pilot.tap("mButtonToushi"); });
    expectPage(Spot::MATERIAL_SHOP_RELEASE, [&] { pilot.tap("mButtonMaterial"); });
    // Both tabs have explained themselves already. tap expects the hub in front afterwards, so a
    // page that came a second time would fail here.
    tap({"mButton30DaysPack", "mButtonItemPack"});
    expectPage(Spot::VIP, [&] { pilot.tap("mButtonVipPrivilegeConfirm"); });
}

TEST_F(Shops, SheBuysInAllSixAndFindsMoreADayLater) {
    const char *yes = "button_Type4_Yes", *thanks = "button_Type1_OK", *vip = "mButtonOutView";
    // Looks the pack up by its product id each time, because a purchase may move it to another
    // row. Were it missing, the index would be the number of rows, and the name would belong to no
    // card.
    auto dailyPack = [&] {
        auto& rows = list<ChargeProductListScript>().cellData;
        auto row = std::ranges::find(rows, 1, [](auto& one) { return one.mProductData.mId; });
        return card(static_cast<int>(row - rows.begin())) + "mButtonBuy";
    };
    enterTown();
    tap({"Btn_Shop", "mButtonItemPack"});
    pay(dailyPack());
    tap({thanks, vip});
    EXPECT_FALSE(canTap(dailyPack()));
    for (const char* tab : {"mButton30DaysPack", "mButtonToushi"}) {
        tap({tab});
        pay("mShopMainView/mButtonBuy");
        tap({thanks, vip});
    }
    tap({"mButtonJewel", "mJewelShopView/mButtonBuy", "mButtonDecide", thanks});
    tap({"mButtonOneItem", "mButtonUpdate", yes, "mOneItemShopView/mButtonBuy", yes, thanks});
    auto yesterdays = goods();
    tap({"mButtonMaterial", "mButtonExchange", "mButtonDecide"});
    // One for the jewel and one for the bazaar. Purchases with money don't pass through this
    // method.
    EXPECT_EQ(std::ranges::count(server->asked(), "shop/buy_item"), 2);
    EXPECT_EQ(std::ranges::count(server->asked(), "shop/buy_for_material"), 1);
    tap({"mButtonBack"}, ScreenName::CityHome);

    lockstep.skip(std::chrono::days(1));
    screens.ChangeScreen(kHub, ONE_ITEM);
    // The hub was left and is entered a day later, so it has to fetch the goods of the new day
    // instead of showing those it had.
    tap({"mButtonOneItem"});
    EXPECT_NE(goods(), yesterdays);
    // It is now 11 May and past four in the morning, so the next change is on the 12th.
    EXPECT_EQ(textOf("mTextUpdatedProductsTime"), "次の入荷　2025/05/12 04:00");
    tap({"mButtonItemPack"});
    EXPECT_TRUE(canTap(dailyPack()));
    // Only the different messages count, since some gifts may have arrived more than once. Each
    // kind of purchase has to have left one in the box.
    std::set<std::string> gifts;
    Reply box = result(call(NetworkManager::callPresentGetList));
    for (const auto& present : box->presentboxs->present_lists) gifts.insert(present->message);
    EXPECT_THAT(
        gifts, testing::IsSupersetOf({"30日パックの特典です。", "VIP特典です。",
                                      "街づくり基金からのお礼です。", "プリズム購入のお礼です。"}));
}

TEST_F(Shops, WhatTheStoreLacksIsNotOffered) {
    // Takes the plan and all jewels out of the master before the hub reads it.
    std::erase_if(master().shop_product, [](const auto& row) {
        return row.ID == 202 || row.category_id == shop_category_DEF::JEWEL;
    });
    master().flagitem.clear();
    open(TOUSHI);
    // Before the store has answered, nothing would be offered anyway, and the checks below would
    // pass without proving anything.
    waitFor("the store", [&] { return purchases.IsInitialized(); });
    pilot.play(0.2);
    for (const char* part : {"mBeforeView", "mAfterView", "mButtonBuy"}) EXPECT_FALSE(shows(part));
    tap({"mButton30DaysPack"});
    EXPECT_EQ(textOf("mTextPrivilegeDetail"), "");
    EXPECT_FALSE(shows("mDailyBonusListView/mItemIcon"));
    tap({"mButtonJewel"});
    EXPECT_TRUE(shows("noJewels"));
    tap({"mButtonMaterial"});
    // The exchanges were left in place, so the notice that there are none must not come up with
    // the jewels' one.
    EXPECT_FALSE(shows("noExchanges"));
}

TEST_F(Prizes, AreExchangedUntilPointsOrLimitRunOut) {
    open();
    EXPECT_THAT(textOf(card(3) + "mTextItemPossibleCount"), HasSubstr("∞"));
    // The prize can be had three times. Each brings one jewel ticket, from 25 to 28, and after
    // that its button is off although the list is still open.
    for (int i = 0; i < 3; ++i) exchange(4);
    EXPECT_EQ(pool.getJewelTicket(), 28);
    EXPECT_THAT(textOf("text_VSPoint"), HasSubstr(" 350"));
    EXPECT_FALSE(canTap(card(4) + "mButtonPurchase"));
    // Here the points don't suffice. The tap explains that without asking the server, so the count
    // of calls stays at three.
    tap({(card(1) + "mButtonPurchase").c_str(), "button_Type1_OK"}, ScreenName::PvpShop);
    EXPECT_EQ(std::ranges::count(server->asked(), "pvp/pvp_point_exchange"), 3);

    // Points and the time of the reset arrive in replies to other calls, and the open screen has
    // to take both over.
    PoolFixture::reply(pool, R"({"pvps": [{"pvp_id": "1", "pvp_point": 390}]})");
    pilot.play(0.1);
    EXPECT_THAT(textOf("text_VSPoint"), HasSubstr(" 390"));
    const std::string resetTime = textOf("text_ResetTime");
    PoolFixture::reply(pool, R"({"pc": {"flags": {"_t": {"pvpxchg": 1800000000}}}})");
    pilot.play(0.1);
    EXPECT_NE(textOf("text_ResetTime"), resetTime);

    // At this width the list has no need to scroll, and fetching must cope with that. The position
    // chosen afterwards has to outlast the second fetch.
    list<QmrListViewBase>().object().setWidth(900);  // all five would fit
    screens.FetchAnew();
    pilot.play(0.3);
    card(1);
    screens.FetchAnew();
    pilot.play(0.3);
    EXPECT_EQ(list<QmrListViewBase>().Controller().currentScrollPosition(), 1);

    // A prize without a character has no details to show; the one in the third row leads to hers.
    EXPECT_FALSE(shows(card(0) + "mButtonDetail"));
    tap({(card(2) + "mButtonDetail").c_str()}, ScreenName::DialogVessamorDetail);
    const auto& detail = *screens.GetScreen<ScreenBase>(ScreenName::DialogVessamorDetail);
    EXPECT_EQ(std::any_cast<ArgumentDialogVessamorDetailParam>(detail.Argument).vessamorId, 10025);
}

TEST_F(Prizes, ThatCantBeListedLeadBack) {
    // Without its list the shop can't be shown, so closing the dialog leads back to the page
    // before it.
    server->next("ok", "pvp/get_pvp_point_exchange_items");
    screens.ChangeScreen(ScreenName::PvpShop);
    tap({"DialogNetworkError/button_Type1_OK"}, ScreenName::PvpTop);
}
