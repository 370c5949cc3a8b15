/*
 * Drives the client's purchases against a test store and a server that can be told to fail, and
 * checks that what is paid for arrives once, in the right town, and is then finished with the
 * store. A test queues troubles with server->next, starts a sale with buy and closes the failure's
 * dialog with giveUp; a later visit or buy sends what still waits. The store's ledger outlasts
 * logins, so unfinishedPurchases tells what is still owed while paid tells what has come.
 */
#include "base/device/MakeUUID.h"
#include "net/Parrot.h"
#include "shop/purchase/Ledger.h"
#include "shop/StoreWorld.h"

using namespace game;

namespace {

// The store without its sheet, and without a shop in front of it.
struct Receipts : StoreWorld {
    Receipts() { store.sheet = nullptr; }

    void visit() {
        // Initialize and Purchase get the same counter, so arrivals takes in successes reported
        // through either.
        purchases.Initialize(counting());
        waitFor("the store", [&] { return purchases.IsInitialized(); });
    }
    bool buy(const char* product) {
        return purchases.Purchase(product, counting(), [this] { ++failures; });
    }
    OwnedAction counting() {
        // The action belongs to purchases itself, so no screen that closes can silence it.
        return {&purchases, [this] { ++arrivals; }};
    }
    void settle() {
        // The mask may not be up yet right after a call. Without this short run the wait below
        // could end before anything has begun.
        pilot.play(0.2);
        waitFor("the receipts", [&] { return !fades.CheckMaskEnabled(); });
    }
    void giveUp(const char* button) {
        // The long limit leaves room for calls that are never answered and fail only by running
        // out of time.
        waitFor("the failure", [&] { return shows(button); }, 200);
        pilot.tap(button);
        settle();
    }
    int64_t paid() const { return pool.getRealMoneyCoin_Yusyou(); }
    // Goes to her town in that world, or begins one there, and opens a shop.
    void visitTownIn(int world) {
        SettingSaveData::SaveWorldID(world);
        logIn();
        visit();
        settle();
    }

    int arrivals = 0, failures = 0;
};

struct Failure {
    const char *trouble, *button;
    friend void PrintTo(const Failure& one, std::ostream* to) { *to << one.trouble; }
};
struct FailedReceipts : Receipts, testing::WithParamInterface<Failure> {};

}  // namespace

TEST_F(Receipts, GoOneAfterAnotherUnderOneMask) {
    std::string logged;
    LogListener reader{[&](LogLevel, const std::string& line) { logged += line; }};
    visit();
    for (const char* product : {"city.coin1", "city.coin2"}) buy(product);
    store.buy("city.coin1");
    // The mask is checked on every turn of the next wait, so that wait may begin only when the
    // first receipt is on its way.
    waitFor("the first", [&] { return purchases.IsWaitResponse(); });
    waitFor("the last", [&] {
        EXPECT_EQ(fades.CheckMaskEnabled(), arrivals < 3);
        return arrivals == 3;
    });
    EXPECT_EQ(failures, 2) << "those that had to wait";
    // coin1, coin2 and coin1 again: 60 + 300 + 60.
    EXPECT_EQ(paid(), 420);
    EXPECT_EQ(unfinishedPurchases(), 0u);
    EXPECT_EQ(SettingSaveData::GetReceipt(), R"({"id":0,"receiptList":[]})");
    EXPECT_THAT(logged, Not(testing::HasSubstr("signature")));

    std::vector<double> revenue;
    for (const auto& event : ShellFixture::game.services.tracking.events) {
        if (event.currency == "JPY") revenue.push_back(event.amount);
    }
    EXPECT_THAT(revenue, testing::ElementsAre(120, 610, 120));
}

TEST_P(FailedReceipts, ArriveOnceAtTheNextVisit) {
    visit();
    server->next(GetParam().trouble, kReceiptCall);
    for (const char* product : {"city.coin1", "city.coin2", "city.coin3"}) buy(product);
    giveUp(GetParam().button);
    EXPECT_FALSE(purchases.IsWaitResponse());
    // The trouble struck one call only, yet all three stay unfinished: the others aren't sent past
    // a failure of this kind.
    EXPECT_EQ(unfinishedPurchases(), 3u);
    if (std::string_view(GetParam().button).ends_with("ToTitle")) logIn();

    visit();
    settle();
    EXPECT_EQ(arrivals, 3);
    EXPECT_EQ(paid(), 960);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}
INSTANTIATE_TEST_SUITE_P(, FailedReceipts,
                         testing::Values(Failure{"lost", "button_Type4_ToTitle"},
                                         Failure{"never", "button_Type4_ToTitle"},
                                         Failure{"title", "button_Type3_ToTitle"}),
                         [](const auto& info) { return info.param.trouble; });

// Before the server has heard of a purchase, and after it has given the goods.
TEST_F(Receipts, ArriveOnceWhoeverAnswersInTheServersPlace) {
    visit();
    int64_t all = 0;
    for (const char* body : kNoAnswers) {
        for (bool isGiven : {false, true}) {
            SCOPED_TRACE(body);
            std::optional<Parrot> gateway(std::in_place, singleRPCrequest::url(),
                                          world::HttpAnswer{.body = body}, kReceiptCall, isGiven);
            buy("city.coin1");
            waitFor("the failure", [&] { return shows("button_Type4_Retry"); });
            // Even where the server has given the goods, the client hasn't heard of it, so the sum
            // moves only after the retry.
            EXPECT_EQ(paid(), all);
            EXPECT_EQ(unfinishedPurchases(), 1u);
            // The gateway has to go before the retry, or that would get the same false answer.
            gateway.reset();
            giveUp("button_Type4_Retry");
            EXPECT_EQ(paid(), all += 60);
            EXPECT_EQ(unfinishedPurchases(), 0u);
        }
    }
}

TEST_F(Receipts, OneThatIsAcceptedWithoutAWordIsSentOnce) {
    visit();
    // The server carries out the call, but its reply is replaced by a valid one with an empty
    // result. That counts as accepted, so the purchase is finished and not sent again.
    Parrot silent(singleRPCrequest::url(), {.body = R"({"jsonrpc": "2.0", "id": 1, "result": []})"},
                  kReceiptCall, true);
    buy("city.coin1");
    settle();
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(receiptsSent(), 1);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, OneThatHasArrivedBringsNothingToAReadyMadePlayer) {
    visit();
    server->next("lost", kReceiptCall);
    buy("city.coin1");
    giveUp("button_Type4_ToTitle");
    // The server gave the goods to the town that this one replaces. The receipt is then known to
    // it, so it is finished without granting anything.
    server->play("member");
    logIn();
    visit();
    settle();
    EXPECT_EQ(paid(), 0);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, WhatStillWaitsIsSentAndNotChargedAgain) {
    visit();
    server->next("ok", kReceiptCall);
    buy("city.pack2");
    giveUp("button_Type1_OK");
    buy("city.pack2");
    settle();
    // A second charge would have made this 600, or left a purchase unfinished.
    EXPECT_EQ(paid(), 300);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, OneThatIsLostOnEveryWayIsToldOfToWhoBuysIt) {
    visit();
    for (auto [trouble, button] : {std::pair("maintenance", "button_Type3_ToTitle"),
                                   {"never", "button_Type4_ToTitle"},
                                   {"dropped", "button_Type4_ToTitle"}}) {
        SCOPED_TRACE(trouble);
        const auto before = receiptsSent();
        // One trouble is for the purchase and one for the resend at the next visit, which must
        // fail without a dialog. The receipt then still waits, so the next round's buy sends it
        // instead of charging: all three rounds, and the part after them, are about a single
        // coin1, hence 60 at the end.
        server->next(trouble, kReceiptCall, 2);
        buy("city.coin1");
        giveUp(button);
        logIn();
        visit();
        const double begun = Engine::get().unscaledTime();
        settle();
        EXPECT_LT(Engine::get().unscaledTime() - begun, 3) << "she isn't locked for longer";
        waitFor("the answer", [&] { return !purchases.IsWaitResponse(); });
        EXPECT_FALSE(shows("DialogNetworkError"));
        EXPECT_EQ(receiptsSent(), before + 2);
    }

    // Of a refusal she has to hear, once a login, and it doesn't lead her out of the shop.
    server->next("title", kReceiptCall, 3);
    visit();
    giveUp("button_Type2_Close");
    buy("city.coin1");
    giveUp("button_Type3_ToTitle");
    logIn();
    visit();
    giveUp("button_Type2_Close");
    buy("city.coin1");
    settle();
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, WhatIsJustPaidForIsSentNextThoughAnEarlierOneIsLostInSilence) {
    visit();
    server->next("never", kReceiptCall, 2);
    buy("city.coin1");
    giveUp("button_Type4_ToTitle");
    logIn();
    // The delay lets the visit resend coin1 into the second silence before the store delivers
    // coin2. The limit of 15 below shows that coin2 doesn't have to sit out a long timeout.
    store.delay = 1;
    buy("city.coin2");
    visit();
    waitFor("the end", [&] { return !purchases.IsWaitResponse(); }, 15);
    EXPECT_EQ(paid(), 360);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, WhatIsRefusedTwiceIsSoldAnewAndArrivesAfterALogin) {
    visit();
    // The first buy charges and is refused. The second resends that receipt, is refused again and
    // so charges anew, which arrives: three calls, 60 coins, one still waiting. The third buy
    // makes the fourth call with a new purchase, and the login frees the old one for a last try: 3
    // * 60 = 180.
    server->next("ok", kReceiptCall, 2);
    for (int tries = 0; tries < 2; ++tries) {
        buy("city.coin1");
        giveUp("button_Type1_OK");
    }
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 1u);
    buy("city.coin1");
    settle();
    EXPECT_EQ(receiptsSent(), 4) << "and not the refused one";
    logIn();
    visit();
    settle();
    EXPECT_EQ(paid(), 180);
    EXPECT_EQ(unfinishedPurchases(), 0u);

    // One that sends her to the title doesn't ask her for money there.
    server->next("ok", kReceiptCall);
    server->next("title", kReceiptCall);
    buy("city.coin1");
    giveUp("button_Type1_OK");
    buy("city.coin1");
    giveUp("button_Type3_ToTitle");
    pilot.play(5);
    EXPECT_EQ(unfinishedPurchases(), 1u);
}

TEST_F(Receipts, WhatIsRefusedTwiceIsSentAgainIfTheStoreSellsNoOther) {
    visit();
    server->next("ok", kReceiptCall, 2);
    buy("city.coin1");
    giveUp("button_Type1_OK");
    // After the second refusal the store is asked for a new one and fails, so the third buy falls
    // back on the receipt that waits.
    store.next = Outcome::Failed;
    buy("city.coin1");
    giveUp("button_Type1_OK");
    buy("city.coin1");
    settle();
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, WhatCanBeHadOnceIsPaidForOnceHoweverOftenItIsRefused) {
    visit();
    for (const char* product : {"city.expansion1", "city.monthly1"}) {
        server->next("ok", kReceiptCall, 4);
        for (int tries = 0; tries < 4; ++tries) {
            EXPECT_TRUE(buy(product));
            giveUp("button_Type1_OK");
            // Unlike coins, these are never sold anew after a second refusal, so the count stays
            // at 1 through all four tries.
            EXPECT_EQ(unfinishedPurchases(), 1u) << product;
        }
        logIn();
        visit();
        settle();
        EXPECT_EQ(unfinishedPurchases(), 0u);
    }
    EXPECT_TRUE(pool.isBoughtToushiProduct() && pool.isBoughtThirtyDaysPack());
    EXPECT_EQ(arrivals, 2);
}

TEST_F(Receipts, EachThatWaitsIsSentAgainBeforeAnotherIsSold) {
    visit();
    server->next("ok", kReceiptCall, 3);
    buy("city.coin1");
    giveUp("button_Type1_OK");
    buy("city.coin1");
    // Two dialogs for one buy: the waiting receipt is refused again, then the new purchase that
    // was sold in its place.
    for (int refused = 0; refused < 2; ++refused) giveUp("button_Type1_OK");
    EXPECT_EQ(unfinishedPurchases(), 2u);

    logIn();
    server->next("ok", kReceiptCall, 3);
    visit();
    for (int refused = 0; refused < 2; ++refused) giveUp("button_Type1_OK");
    // One waiting receipt takes the third refusal and the other is accepted. Had a new one been
    // sold, two would be left unfinished.
    buy("city.coin1");
    giveUp("button_Type1_OK");
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 1u);
}

// The server has carried out the call of the first, and never hears of the second.
TEST_F(Receipts, ArriveInTheTownThatTheyWerePaidFor) {
    visit();
    const int here = pool.getWorldID(), there = 3 - here;
    int64_t all = 0;
    for (const char* trouble : {"lost", "dropped"}) {
        SCOPED_TRACE(trouble);
        server->next(trouble, kReceiptCall);
        buy("city.coin1");
        giveUp("button_Type4_ToTitle");
        visitTownIn(there);
        // Both towns grow in step, so one sum serves for both. In the first round it is 0 here, 60
        // after the purchase made there, and 60 back in the first town once its own receipt has
        // arrived.
        EXPECT_EQ(paid(), all);
        EXPECT_EQ(unfinishedPurchases(), 1u);
        buy("city.coin1");  // which is another one
        settle();
        EXPECT_EQ(paid(), all += 60);
        EXPECT_EQ(unfinishedPurchases(), 1u);
        visitTownIn(here);
        EXPECT_EQ(paid(), all);
        EXPECT_EQ(unfinishedPurchases(), 0u);
    }
}

TEST_F(Receipts, ArriveWhereSheIsOnceThatTownIsGone) {
    visit();
    const int here = pool.getWorldID(), there = 3 - here;
    auto payFor = [&](int world) {
        visitTownIn(world);
        server->next("dropped", kReceiptCall);
        buy("city.coin1");
        giveUp("button_Type4_ToTitle");
    };
    payFor(here);
    visitTownIn(there);
    EXPECT_EQ(paid(), 0);
    // While the first town exists its receipt is held back, as the 0 above shows. Only with that
    // world closed is it granted where she is.
    server->closeWorld(here);
    visitTownIn(there);
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 0u);

    server->closeWorld(0);
    payFor(here);
    MakeUUID::GetUniqueID(true);  // the device has lost its own
    visitTownIn(there);
    // With a new device id she starts as a new player, so these 60 are from this receipt alone and
    // not the earlier ones.
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}

TEST_F(Receipts, NoProductIsSoldAgainWhileItIsUnderWay) {
    visit();
    store.delay = 1;
    EXPECT_TRUE(buy("city.coin1"));
    // The failure of another product must not release the hold on coin1.
    store.failed.raise("city.coin2", Outcome::Failed);
    EXPECT_FALSE(buy("city.coin1")) << "the store hasn't answered";
    waitFor("its answer", [&] { return purchases.IsWaitResponse(); });
    EXPECT_FALSE(buy("city.coin1")) << "the receipt is on its way";
    settle();
    EXPECT_EQ(paid(), 60);

    // The refused calls above were counted as failures too.
    failures = 0;
    store.next = Outcome::Cancelled;
    EXPECT_TRUE(buy("city.coin1"));
    waitFor("her no", [&] { return failures == 1; });
    EXPECT_TRUE(buy("city.coin1"));
    waitFor("the second", [&] { return paid() == 120; });
    settle();
}

TEST_F(Receipts, OneThatTheStoreDeliversAgainIsSentOnce) {
    visit();
    std::vector<StorePurchase> sold;
    store.purchased.on(bag, [&](const auto& purchase) { sold.push_back(purchase); });
    auto deliverAgain = [&] {
        // Raising the event makes the listener above push to sold, which may move its elements, so
        // a copy is handed over.
        store.purchased.raise(StorePurchase(sold.back()));
        settle();
    };
    buy("city.coin1");
    waitFor("the receipt", [&] { return purchases.IsWaitResponse(); });
    deliverAgain();
    // The first redelivery meets the receipt on its way, this one after it has arrived. Neither
    // may send it again.
    deliverAgain();
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(receiptsSent(), 1);

    // Perhaps in place of the one that she wants now. If it still waits, that is what she gets.
    server->next("ok", kReceiptCall, 2);
    buy("city.coin1");
    giveUp("button_Type1_OK");
    store.delay = 1;
    store.next = Outcome::Cancelled;
    buy("city.coin1");
    giveUp("button_Type1_OK");
    EXPECT_FALSE(buy("city.coin1"));
    // The store still owes an answer for the new sale when the refused purchase turns up again. It
    // is sent as the fourth call and accepted.
    deliverAgain();
    EXPECT_EQ(arrivals, 2);
    EXPECT_EQ(receiptsSent(), 4);
    pilot.play(1);

    store.next = Outcome::Cancelled;
    EXPECT_TRUE(buy("city.coin1"));
    failures = 0;
    // This one has already arrived, so nothing is sent and the sale under way ends as a failure,
    // which frees the product for the next buy.
    deliverAgain();
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(receiptsSent(), 4);
    EXPECT_TRUE(buy("city.coin1"));
}

TEST_F(Receipts, OneThatIsAlwaysRefusedHoldsNoneBackAndIsToldOfOnceALogin) {
    // The capture copies the old signer before it is replaced, so the other products keep valid
    // signatures.
    store.sign = [key = store.sign](const std::string& purchase) {
        return purchase.find("city.coin6") == std::string::npos ? key(purchase) : "forged";
    };
    visit();
    for (const char* product : {"city.coin6", "city.coin1", "city.coin2"}) buy(product);
    giveUp("button_Type1_OK");
    EXPECT_EQ(paid(), 360);
    visit();
    settle();
    buy("city.coin1");
    settle();
    EXPECT_EQ(paid(), 420);
    // Three calls for the first three purchases and one for the last coin1. The refused coin6
    // isn't tried again until the login, which makes five.
    EXPECT_EQ(receiptsSent(), 4);
    logIn();
    visit();
    giveUp("button_Type1_OK");
    EXPECT_EQ(receiptsSent(), 5);
    EXPECT_EQ(unfinishedPurchases(), 1u);
}

TEST_F(Receipts, AreFinishedWhenTheBuyerIsGone) {
    visit();
    Object& cell = Engine::get().root().add("cell");
    screens.LockVipLevelUp = true;
    purchases.Purchase("city.coin1", {&cell.add<Component>(), [this] { ++arrivals; }});
    // The owner goes before the receipt is answered, so its action must not run. The goods, the
    // finish and the release of the lock can't depend on that action.
    cell.destroy();
    settle();
    EXPECT_EQ(arrivals, 0);
    EXPECT_EQ(paid(), 60);
    EXPECT_EQ(unfinishedPurchases(), 0u);
    EXPECT_FALSE(screens.LockVipLevelUp);
}

TEST_F(Receipts, NothingIsSentForWhatWasNotSold) {
    buy("city.coin1");
    EXPECT_EQ(failures, 1) << "the store hasn't started";
    store.unavailable = {"city.coin2"};
    visit();
    EXPECT_FALSE(purchases.IsValidProductId("city.coin2"));
    buy("city.coin2");
    EXPECT_EQ(failures, 2);
    // An empty text, an empty payload and no payload at all: none of them may reach the server.
    for (const char* receipt : {"", R"({"Payload":""})", "{}"})
        store.purchased.raise({"1", "city.coin1", receipt});
    settle();
    EXPECT_EQ(receiptsSent(), 0);
}
