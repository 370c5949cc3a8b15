/*
 * Plays through purchases in the charge screen and the dialogs around it, with the store and the
 * server at the tests' command. A purchase runs from the buy button through a question and the
 * store's sheet to the thanks, and closing the screen may lead on to the level-up. Tests break
 * into this path by taking the sheet away, delaying the store, choosing the server's next answer
 * or moving the clock, then compare labels with the player's data. Products are reached by
 * scrolling to their cards.
 */
#include <SDL_keycode.h>

#include "base/formats/TextFormat.h"
#include "shell/text/TextManager.h"
#include "shop/charge/ChargeProductList.h"
#include "shop/purchase/Buying.h"
#include "shop/purchase/Ledger.h"
#include "shop/StoreWorld.h"
#include "shop/vip/DialogVipPrivilegeDetail.h"

using namespace game;

namespace {

struct Charge : StoreWorld {
    void open() {
        openChargeScreen({&purchases, [this] { ++told; }});
        waitFor(ScreenName::Charge);
    }
    ChargeProductListScript& list(const std::string& screen = ScreenName::Charge) const {
        return *pilot.find(screen + "/mListScript")->get<ChargeProductListScript>();
    }
    // Scrolls to the product, and gives its card.
    Object& card(int32_t id) {
        auto& rows = list().cellData;
        auto row = std::ranges::find(rows, id, [](auto& one) { return one.mProductData.mId; });
        auto index = static_cast<int>(row - rows.begin());
        list().Controller().ResetCurrentScrollPosition(static_cast<float>(index));
        for (QmrListViewCellBase* cell : list().Cells()) {
            if (cell->DataIndex == index && cell->object().isActive()) return cell->object();
        }
        throw std::runtime_error("no such card");
    }

    // How often the screen has called back the one who opened it.
    int told = 0;
};

}  // namespace

TEST_F(Charge, SheBuysPrismsAndSeesHerLevelRiseWhenItCloses) {
    enterTown();
    open();
    EXPECT_FALSE(pool.isMarkerChargeButton());
    pay("ScreenCharge/mButtonBuy");
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::Charge);
    EXPECT_EQ(textOf("mTextPaidPrismNum"), "60");
    EXPECT_EQ(textOf("mTextNeedMoneyForNextRank"), "VIP2まで あと180円");
    // One purchase, one call. The second purchase and the closing of the screen bring it to 3
    // below.
    EXPECT_EQ(told, 1);
    card(102);
    pay("city.coin2/mButtonBuy");
    pilot.tap("button_Type1_OK");

    pilot.tap("ScreenCharge/mButtonOk");
    waitFor(ScreenName::VipLevelUp);
    EXPECT_EQ(told, 3);
    // Two purchases lifted her by two levels, but she sees one view for both, and not before she
    // closes the screen.
    EXPECT_EQ(textOf("mTextBeforeLevelValue"), "Lv.0");
    EXPECT_EQ(textOf("mTextAfterLevelValue"), "Lv.2");
    // The button comes late, and the tap below waits for it.
    EXPECT_FALSE(shows("mButtonOutView"));
    pilot.tap("mButtonOutView");
    pilot.play(1);
    EXPECT_TRUE(isInFront(ScreenName::CityHome));
    EXPECT_FALSE(pool.IsNeedPlayerVipLevelUpView());
}

TEST_F(Charge, TheStoresSheetTakesTouchesAndTheBackKey) {
    open();
    pilot.tap("mButtonBuy");
    pilot.tap("button_Type4_Yes");
    // The sheet lies over the charge screen without taking its place in front, as far as the
    // screens know.
    waitFor("the sheet", [&] { return shows("mButtonPay") && isInFront(ScreenName::Charge); });
    // The sheet covers the button, so the tap can't reach it.
    EXPECT_THROW(pilot.tap("ScreenCharge/mButtonOk"), std::runtime_error);
    // The back key must close the sheet alone: the screen stays and no receipt goes out.
    pilot.press(SDLK_ESCAPE);
    pilot.play(0.5);
    EXPECT_FALSE(shows("mButtonPay"));
    EXPECT_TRUE(isInFront(ScreenName::Charge));
    EXPECT_EQ(receiptsSent(), 0);
}

TEST_F(Charge, AStoreThatFailsToStartIsTriedAtTheNextShowing) {
    // Holds for one start of the store. The first showing has no number to give and writes "-",
    // the second starts the store again.
    store.next = Outcome::Failed;
    open();
    pilot.play(1);
    EXPECT_EQ(textOf("mTextPaidPrismNum"), "-");
    pilot.tap("ScreenCharge/mButtonClose");
    open();
    pilot.play(0.2);
    EXPECT_EQ(textOf("mTextPaidPrismNum"), "0");
}

TEST_F(Charge, TheProductIsThatOfTheTap) {
    open();
    pilot.tap("mButtonBuy");
    waitFor(ScreenName::DialogMultipurpose);
    // The list moves while the question is open. The yes still has to buy 101, whose button was
    // tapped, and not what has scrolled into its place.
    card(3);
    pilot.tap("button_Type4_Yes");
    pilot.tap("mButtonPay");
    pilot.tap("button_Type1_OK");
    EXPECT_EQ(pool.getShopProductBuyCount(101, pool.SHOP_STATE_ID_ITEM), 1);
}

TEST_F(Charge, AYesBuysNothingOnceAnEarlierPaymentHasArrived) {
    open();
    // Without a sheet the store takes the payment unasked.
    store.sheet = nullptr;
    // Opens the question for city.coin1, lets another payment arrive while it stands, then says
    // yes. Gives the paid prisms gained by both together.
    auto sayYesAfter = [&](const char* arrival) {
        int64_t had = pool.getRealMoneyCoin_Yusyou();
        pilot.tap("city.coin1/mButtonBuy");
        waitFor(ScreenName::DialogMultipurpose);
        purchases.Purchase(arrival, {});
        waitFor("it", [&] { return pool.getRealMoneyCoin_Yusyou() > had; });
        pilot.tap("button_Type4_Yes");
        pilot.play(0.5);
        while (!isInFront(ScreenName::Charge)) pilot.tap("button_Type1_OK");
        return pool.getRealMoneyCoin_Yusyou() - had;
    };
    // The same product has arrived meanwhile, so the yes adds nothing to its 60. An arrival of
    // another product, worth 300, doesn't stop the yes, which adds its own 60.
    EXPECT_EQ(sayYesAfter("city.coin1"), 60);
    EXPECT_EQ(sayYesAfter("city.coin2"), 300 + 60);
}

TEST_F(Charge, NothingIsSoldBeforeTheServerHasSaidThatSheStillLivesThere) {
    open();
    auto sayYes = [&] {
        for (const char* button : {"city.coin1/mButtonBuy", "button_Type4_Yes"}) pilot.tap(button);
    };
    // Giving up has to leave no trace: no sheet, no lock on the level-up, and no entry among the
    // unfinished purchases, which might otherwise be taken up later.
    auto expectNothing = [&] {
        pilot.play(1);
        EXPECT_FALSE(shows("mButtonPay") || screens.LockVipLevelUp);
        EXPECT_EQ(unfinishedPurchases(), 0u);
    };
    // An earlier payment arrives between the question and its answer.
    server->next("unknown", "shop/get_all_list");
    // The count is taken when the hook is made, so the event goes out once the yes has asked for
    // the list one more time.
    lockstep.beforeWaiting = [&, before = timesAsked("shop/get_all_list")] {
        if (timesAsked("shop/get_all_list") == before + 1) publish(LatePurchaseEvent{"city.coin1"});
    };
    sayYes();
    expectNothing();
    lockstep.beforeWaiting = nullptr;

    // This time the answer ends in an error that she has to accept, and again nothing may be sold.
    server->next("ok", "shop/get_all_list");
    sayYes();
    acceptError();
    expectNothing();

    server->play("member", pool.getPlayerID());  // she is logged out, as by a phone that took over
    sayYes();
    pilot.tap("DialogNetworkError/button_Type3_ToTitle");
    waitFor(ScreenName::Initialize);
    expectNothing();
}

TEST_F(Charge, SheIsToldThatAPurchaseIsUnderWay) {
    open();
    store.sheet = nullptr;
    // Keeps the first purchase under way while she says yes a second time.
    store.delay = 5;
    for (int i = 0; i < 2; ++i) {
        pilot.tap("city.coin1/mButtonBuy");
        pilot.tap("button_Type4_Yes");
    }
    waitFor("the words", [&] { return shows("button_Type1_OK"); });
    pilot.play(0.3);
    EXPECT_THAT(textOf("text_MainMassage"), testing::HasSubstr("手続き中"));
    pictureIn("shop", "under_way");
    // One for these words and one for the thanks. The 60 prisms below show that the second yes
    // bought nothing.
    for (int i = 0; i < 2; ++i) pilot.tap("button_Type1_OK");
    EXPECT_EQ(pool.getRealMoneyCoin_Yusyou(), 60);
}

TEST_F(Charge, SheIsThankedForWhatArrivesAfterAReturnToTheTitle) {
    open();
    SceneManager::Instance().ReturnToTitle();
    waitFor(ScreenName::Initialize);
    // The thanks must find their way to the screens opened after this login, not to those from
    // before the title.
    logIn();
    open();
    store.sheet = nullptr;
    // Comes from the store itself, without a tap on a card.
    store.buy("city.coin1");
    pilot.tap("button_Type1_OK");
    EXPECT_EQ(textOf("mTextPaidPrismNum"), "60");
}

TEST_F(Charge, BoughtOutPacksStandLastAndPrismBundlesShareAnIcon) {
    become("customer");
    open();
    std::vector<int32_t> ids;
    for (const auto& row : list().cellData) ids.push_back(row.mProductData.mId);
    // Products 1 and 4 are bought out and go to the end, while the others keep their order.
    EXPECT_THAT(ids, testing::ElementsAre(101, 102, 103, 104, 105, 106, 2, 3, 5, 7, 1, 4));

    Object& soldOut = card(1);
    EXPECT_FALSE(soldOut.findByName("mButtonBuy")->get<CustomButton>()->isInteractable());
    EXPECT_FALSE(soldOut.findByName("mLimitedInfomationObject")->isActive());
    // The pack holds two bundles of prisms, 1380 and 320. One icon shows their sum, and the second
    // icon is hidden.
    Object& twoBundles = card(5);
    EXPECT_EQ(
        twoBundles.findByName("mItemIconBases1")->findByName("text_count")->get<Label>()->text(),
        TextManager::instance().getItemCountText(1380 + 320));
    EXPECT_FALSE(twoBundles.findByName("mItemIconBases2")->isActive());
}

TEST_F(Charge, TheSaleClosesUnderTheThanksForItsLastProduct) {
    // Leaves 401 as the sale's single product, so buying it empties the sale. This comes before
    // the town is entered and the sale opened.
    for (const auto& product : pool.getChargeProducts(ShopQueries::SaleMode::Sale, false)) {
        if (product.mId != 401) store.unavailable.insert(product.mProductId);
    }
    enterTown();
    openChargeSale();
    pay("ScreenChargeSale/mButtonBuy");
    waitFor("the thanks", [&] { return shows("button_Type1_OK"); });
    // The sale is already gone while the thanks still stand, and the level-up waits until these
    // are closed.
    EXPECT_TRUE(screens.CheckDisable(ScreenName::ChargeSale));
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::VipLevelUp);
}

TEST_F(Charge, WhatComesDuringTheSaleShowsBelowIt) {
    open();
    card(1);
    pilot.tap("mButtonSale");
    // Taken away so that the next payment comes in unasked, and put back below because pay() needs
    // its button.
    auto* sheet = std::exchange(store.sheet, nullptr);
    store.buy("city.pack1");  // as one that she has paid for long ago
    pilot.tap("DialogMultipurpose/button_Type1_OK");
    store.sheet = sheet;
    EXPECT_FALSE(card(1).findByName("mButtonBuy")->get<CustomButton>()->isInteractable());

    pay("ScreenChargeSale/mButtonBuy");
    pilot.tap("button_Type1_OK");
    // The charge screen lies under the sale and must have taken in the new number as well.
    EXPECT_EQ(textOf("ScreenCharge/mTextPaidPrismNum"), withCommas(pool.getRealMoneyCoin_Yusyou()));
}

TEST_F(Charge, WhatALiveCostsMeanwhileIsGoneFromHerPurse) {
    become("customer");
    open();
    ASSERT_EQ(textOf("mTextFreePrismNum"), "850");
    ASSERT_TRUE(result(NetworkManager::callAddBossbattle(1, 20, 1)));
    pilot.play(0.1);
    EXPECT_EQ(textOf("mTextFreePrismNum"), "830");

    pilot.tap("mButtonChargePrivilegeConfirm");
    ASSERT_TRUE(result(NetworkManager::callAddBossbattle(1, 20, 1)));
    // The dialog gets a little over a second to show the new number, where the screen above had
    // 0.1.
    pilot.play(1.1);
    EXPECT_EQ(textOf("DialogChargePrivilegeConfirm/mTextFreePrismNum"), "810");
}

TEST_F(Charge, LeftOpenOverMidnightItSellsTheDaysPacksAgain) {
    become("customer");
    open();
    ASSERT_FALSE(card(1).findByName("mButtonBuy")->get<CustomButton>()->isInteractable());
    card(104);
    lockstep.skip(std::chrono::hours(24));
    ASSERT_TRUE(result(call(NetworkManager::callItemList)));  // any answer brings them
    pilot.play(0.1);
    // Product 104 is the fourth row, so its position is 3. The new day's list must not throw her
    // back to the top.
    EXPECT_EQ(list().Controller().currentScrollPosition(), 3);
    EXPECT_TRUE(card(1).findByName("mButtonBuy")->get<CustomButton>()->isInteractable());
}

TEST_F(Charge, TheDayRunsOutBeforeHerEyesAndTheNextCountsAnew) {
    become("customer");
    open();
    card(2);
    pilot.tap("mButtonChargePrivilegeConfirm");
    lockstep.skip(std::chrono::hours(1));
    pilot.play(1.1);
    // About twelve hours were left at the start. One hour and 1.1 seconds later it is just under
    // eleven, and the minutes are cut, not rounded.
    const std::string left = "10時間59分";
    EXPECT_THAT(textOf("city.pack2/mTextLimitedInfomation"), testing::EndsWith(left));
    EXPECT_EQ(textOf("mTextTodayRemainingTimeNum"), left);

    ASSERT_EQ(textOf("mTextTodayPurchasedPrismNum"), "380");
    ASSERT_TRUE(shows("mAchievementObject"));
    const auto& rewards =
        widget<QmrListViewBase>("DialogChargePrivilegeConfirm/mListScript").Controller();
    ASSERT_EQ(rewards.currentScrollPosition(), 1);
    // Goes past the end of the day, since less than eleven hours were left. The answer to the call
    // then brings the new day's numbers.
    lockstep.skip(std::chrono::hours(11));
    ASSERT_TRUE(result(call(NetworkManager::callItemList)));
    pilot.play(1);
    EXPECT_EQ(textOf("mTextTodayPurchasedPrismNum"), "0");
    EXPECT_FALSE(shows("mAchievementObject"));
    EXPECT_EQ(rewards.currentScrollPosition(), 1) << "she reads on";
}

TEST_F(Charge, ALevelBoughtForLackOfPrismsAllowsMoreBossesAtOnce) {
    become("penniless");
    constexpr const char* kRights = ScreenName::DialogPurchaseBossChallengeRights;
    screens.AddDialog(kRights);
    // Adds, agrees, and is led from the lack of prisms to the charge screen.
    for (const char* button : {"mButtonAdd", "mButtonYes", "button_Type6_Charge"})
        pilot.tap(button);
    pay("city.coin1/mButtonBuy");
    for (const char* button : {"button_Type1_OK", "ScreenCharge/mButtonOk"}) pilot.tap(button);
    waitFor(kRights);
    pilot.play(0.1);
    // The dialog stood open beneath the purchase, so it has to take in the new level without being
    // opened again.
    EXPECT_THAT(textOf("mTextAvailablePurchaseNumNote"), testing::HasSubstr("VIP1"));
    pilot.tap("mButtonAdd");
    EXPECT_EQ(textOf("mTextPurchaseNum"), "2");
}

TEST_F(Charge, ThanksThatWaitDoNotOutliveAReturnToTheTitle) {
    open();
    store.sheet = nullptr;
    for (int i = 0; i < 3; ++i) store.buy("city.coin1");
    // All three are credited, 3 * 60 = 180, though none of the thanks has been closed.
    waitFor("all three", [&] { return pool.getRealMoneyCoin_Yusyou() == 180; });
    pilot.play(0.5);
    SceneManager::Instance().ReturnToTitle();
    waitFor(ScreenName::Initialize);
    EXPECT_TRUE(screens.isLevelUpOpen());
}

TEST_F(Charge, VipPagesBeginAtHerNextLevelAndEndAtBothSides) {
    become("customer");
    screens.AddDialog(ScreenName::DialogVipPrivilegeDetail);
    waitFor(ScreenName::DialogVipPrivilegeDetail);
    auto& pages = *pilot.find("mVipPrivilegeDetailList")->get<VipPrivilegeDetailList>();
    // Pages count levels from 1, positions from 0, so level 5 further down is position 4.
    EXPECT_EQ(pages.CurrentVipLevel(), 6);
    pilot.drag("mVipPrivilegeDetailList", {300, 0});
    pilot.play(0.8);
    EXPECT_EQ(pages.CurrentVipLevel(), 5);
    pilot.drag("mVipPrivilegeDetailList", {100, 0});
    pilot.play(1.5);
    EXPECT_EQ(pages.Controller().currentScrollPosition(), 4) << "so short a drag turns no page";
    // Ten rounds are enough in both directions: four taps lead from 5 down to 1, and nine from
    // there up to 10. The loop ends earlier once the button hides at the last page.
    for (auto [button, last] : {std::pair("mButtonPrev", 1), {"mButtonNext", 10}}) {
        for (int i = 0; i < 10 && shows(button); ++i) {
            pilot.tap(button);
            // Lets the page finish turning, so that the button's state is up to date for the next
            // round.
            pilot.play(0.7);
        }
        EXPECT_EQ(pages.CurrentVipLevel(), last);
        EXPECT_FALSE(shows(button));
    }
}
