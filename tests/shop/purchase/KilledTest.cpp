/*
 * Kills the program at one of four moments of a purchase and checks that the goods still arrive
 * once. payAndDie runs in the child process of a death test, so all that passes to the parent is
 * what lies in the shared folder. The parent then starts twice on that folder: first in the other
 * world, where the purchase must stay unfinished, then at home, where it must be granted and
 * finished.
 */
#include <gmock/gmock.h>

#include <csignal>

#include "base/settings/SettingSaveData.h"
#include "engine/io/OutlivingFolder.h"
#include "net/Parrot.h"
#include "net/singleRPCrequest.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"
#include "shop/purchase/Ledger.h"

namespace {

enum class Moment { AfterTheCharge, AfterTheServersWrite, AtAGatewaysAnswer, BeforeTheFinish };

// The whole program, from its start to the charge screen.
struct Customer {
    Customer(const std::string& folder, bool isNew, int world = kHome) : city({.folder = folder}) {
        world::readAllSpotPages();
        game::SettingSaveData::SaveWorldID(world);
        if (isNew) city.server.play("before_rank");
        player.logIn();
        player.comeHome();
        player.tap("btn_Charge1");
        player.waitFor("mButtonBuy");
    }

    static constexpr int kHome = 1, kElsewhere = 2;  // worlds
    world::SampleGame city;
    // Built from city, so it has to be declared after it.
    world::SamplePlayer player{city};
};

void payAndDie(const std::string& folder, Moment moment) {
    Customer customer(folder, true);
    engine::Bag bag;
    std::optional<Parrot> gateway;
    // SIGKILL can't be caught: no destructor runs and no buffer is flushed, so only what has
    // already been written survives.
    auto die = [] { std::raise(SIGKILL); };
    if (moment == Moment::AfterTheCharge) {
        customer.city.client.services.store.sign = [=](auto) { return die(), ""; };
    } else if (moment == Moment::AfterTheServersWrite) {
        customer.city.server.rewrite("shop/in_app_purchase", [=](auto, auto) { return die(), ""; });
    } else if (moment == Moment::AtAGatewaysAnswer) {
        // The last argument lets the server carry out the call before its reply is replaced.
        gateway.emplace(game::singleRPCrequest::url(),
                        world::HttpAnswer{.body = R"({"captive": true})"}, "shop/in_app_purchase",
                        true);
    } else {
        customer.city.client.pool.RP_RealMoneyCoin.onChange(bag, [&](int64_t) {
            if (customer.city.client.pool.getRealMoneyCoin_Yusyou() > 0) die();
        });
    }
    for (const char* button : {"mButtonBuy", "button_Type4_Yes", "mButtonPay"})
        customer.player.tap(button);
    customer.player.play(5);
    // The gateway kills nobody itself, so death comes here, once the retry dialog shows. If no
    // moment strikes, the function returns and EXPECT_EXIT fails.
    if (customer.player.find("button_Type4_Retry")) die();
}

struct KilledWhilePaying : testing::TestWithParam<Moment> {};

}  // namespace

TEST_P(KilledWhilePaying, TheGoodsAreInThatTownOnceAfterTheNextStart) {
    OutlivingFolder folder;
    EXPECT_EXIT(payAndDie(folder.path, GetParam()), testing::KilledBySignal(SIGKILL), "");

    world::SampleGame::forgetEarlierGames();
    {
        Customer customer(folder.path, true, Customer::kElsewhere);
        customer.player.play(2);
        EXPECT_EQ(customer.city.client.pool.getRealMoneyCoin_Yusyou(), 0);
        EXPECT_EQ(unfinishedPurchases(), 1u);
    }
    // Not new this time, as the town of the killed run has to be found again. 60 coins and 120
    // points are those of a single coin1.
    Customer customer(folder.path, false);
    customer.player.tap("button_Type1_OK");
    EXPECT_EQ(customer.city.client.pool.getRealMoneyCoin_Yusyou(), 60);
    EXPECT_EQ(customer.city.client.pool.getPlayerVipExp(), 120);
    EXPECT_EQ(unfinishedPurchases(), 0u);
}
INSTANTIATE_TEST_SUITE_P(, KilledWhilePaying,
                         testing::Values(Moment::AfterTheCharge, Moment::AfterTheServersWrite,
                                         Moment::AtAGatewaysAnswer, Moment::BeforeTheFinish));
