/*
 * Hands signed purchases straight to the server and checks what they grant: coins, VIP levels,
 * items, presents, and the counts behind limits and streaks. redeem signs as the store would and
 * makes the call, after which the tests read the pool or fetch the present box through presents.
 * Grants that fall due by the day show only after the clock has been moved, in places with a login
 * behind it.
 */
#include <boost/json/serialize.hpp>

#include "pool/characters/CompleteHearts.h"
#include "shop/StoreWorld.h"

using namespace game;

namespace {

// What the server makes of receipts.
struct Grants : StoreWorld {
    static constexpr int kGold = 99900, kPrism = 99999;
    using Counts = std::map<int, int>;

    // Without the pool's pop-ups.
    Grants() { screens.LockVipLevelUp = true; }

    // Without an id it takes the next number from sold, so each such call is a new purchase. A
    // test that passes an id can repeat an earlier one.
    Reply redeem(const char* product, std::string id = "") {
        namespace json = boost::json;
        if (id.empty()) id = std::to_string(++sold);
        // The signature covers this exact text, so it is serialized once and travels inside the
        // payload as a string, not as an object.
        std::string purchase = serialize(json::object{{"id", id}, {"productId", product}});
        json::object payload{{"purchase", purchase}, {"signature", store.sign(purchase)}};
        return result(call(NetworkManager::callPurchaseProduct,
                           serialize(json::object{{"Payload", serialize(payload)}})));
    }
    // All that waits in her box with that message, by item.
    Counts presents(const std::string& message) {
        Counts counts;
        Reply reply = result(call(NetworkManager::callPresentGetList));
        for (const auto& present : reply->presentboxs->present_lists) {
            if (present->message == message)
                counts[present->itemrec.item_id] += present->itemrec.num;
        }
        return counts;
    }
    void passDays(int days) { lockstep.skip(std::chrono::days(days)); }

    int sold = 0;
};

}  // namespace

TEST_F(Grants, BundlesAreOpenedAndEveryVipLevelPassedPays) {
    int64_t free = pool.getRealMoneyCoin_Musyou();
    redeem("city.coin5");
    EXPECT_EQ(pool.getRealMoneyCoin_Yusyou(), 3000);
    // One purchase lifts her through five levels and each pays its own amount: 10 + 20 + 30 + 40 +
    // 50 = 150 besides the bundle's 600.
    EXPECT_EQ(pool.getRealMoneyCoin_Musyou(), free + 600 + 10 + 20 + 30 + 40 + 50);
    EXPECT_EQ(pool.getPlayerVipLevel(), 5);
    EXPECT_THAT(listReleaseAgentItemId(), testing::ElementsAre(11010)) << "the show brings her";
    EXPECT_EQ(pool.UpVipLevelValue(), 5);

    pool.resetNeedPlayerVipLevelUpView();
    // The first redeem took the id 1 from sold, so this is the same purchase again. It must add no
    // coins, nor bring back the level-up that was just reset.
    redeem("city.coin5", "1");
    logIn();
    EXPECT_EQ(pool.UpVipLevelValue(), 0);
    EXPECT_EQ(pool.getRealMoneyCoin_Yusyou(), 3000);
}

TEST_F(Grants, AKnownPurchaseIsAnsweredWithHowThingsStand) {
    // The server has carried out the first call by the time its reply is swapped for {}. Only the
    // second reply gets through, and it has to bring the pool up to date without granting twice.
    server->rewrite(kReceiptCall, [isFirst = true](auto, std::string reply) mutable {
        return std::exchange(isFirst, false) ? "{}" : reply;
    });
    int32_t dishes = pool.getItemHaveNum(40103);
    for (int i = 0; i < 2; ++i) redeem("city.pack2", "the same");
    EXPECT_EQ(pool.getRealMoneyCoin_Yusyou(), 300);
    EXPECT_EQ(pool.getItemHaveNum(40103), dishes + 10);
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(2), 2);
    EXPECT_EQ(pool.getPlayerVipExp(), 480);
}

TEST_F(Grants, AnotherPlayersPurchaseIsASuccessThatGivesNothing) {
    redeem("city.coin1", "hers");
    startServer();
    result(loadVersionJSONWWW());
    SettingSaveData::SaveWorldID(3 - pool.getWorldID());
    for (const RpcMethod* method : {&NetworkManager::callUserCreate, &NetworkManager::callLogin}) {
        // Each call starts without a session and takes over the ssid it is given, so the login's
        // replaces the one from the creation.
        singleRPCrequest::ClearSession();
        Reply reply = result(call(*method));
        singleRPCrequest::session_id = singleRPCrequest::uid = reply->ssid;
    }
    EXPECT_TRUE(redeem("city.coin1", "hers"));
    EXPECT_EQ(pool.getRealMoneyCoin_Yusyou(), 0);
}

TEST_F(Grants, NoLimitOrDateRefusesAndOnlyTheDailyPacksComeBack) {
    for (const char* product : {"city.pack1", "city.pack1", "city.pack6", "city.once_coin1"})
        EXPECT_TRUE(redeem(product));
    EXPECT_EQ(pool.getShopProductBuyCount(1, pool.SHOP_STATE_ID_ITEM), 2);
    passDays(1);
    result(call(NetworkManager::callGetAllProductList));
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(1), 1);
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(301), 0);
}

TEST_F(Grants, ChargeRewardsComeOncePerGoal) {
    const char *ofTheDay = "プリズム購入のお礼です。", *inARow = "連続購入のお礼です。";
    redeem("city.coin1");
    redeem("city.coin2");
    EXPECT_EQ(pool.getTodayPurchasedPrismNum(), 380);
    EXPECT_EQ(presents(ofTheDay), (Counts{{40102, 3}, {40301, 1}}));
    for (int day : {2, 3}) {
        passDays(1);
        redeem("city.coin1");
        EXPECT_EQ(pool.getContinuityChargeDays(), day);
    }
    // Three days with a purchase give 3 * 3 of 40102, but only the first day, with its 380,
    // reached the goal for 40301.
    EXPECT_EQ(presents(ofTheDay), (Counts{{40102, 9}, {40301, 1}}));
    EXPECT_EQ(presents(inARow), (Counts{{40101, 5}, {40301, 1}}));
    passDays(2);
    redeem("city.coin1");
    EXPECT_EQ(pool.getContinuityChargeDays(), 1);
}

TEST_F(Grants, ThePackGivesThirtyDaysAndVipGiftsComeOnTheDaysSheDoes) {
    const char *ofThePack = "30日パックの特典です。", *forVips = "VIP特典です。";
    redeem("city.monthly1");
    EXPECT_TRUE(pool.isBoughtThirtyDaysPack());
    EXPECT_EQ(presents(ofThePack), (Counts{{kGold, 3000}, {kPrism, 50}}));
    passDays(29);
    logIn();
    EXPECT_TRUE(pool.isBoughtThirtyDaysPack());
    // She was there on the first and the thirtieth day, so VIP gifts come twice, while the pack
    // pays for the days between as well: 30 * 50 = 1500.
    EXPECT_EQ(presents(forVips), (Counts{{kGold, 2 * 2000}}));
    EXPECT_EQ(presents(ofThePack)[kPrism], 30 * 50);
    passDays(1);
    int kept = presents(ofThePack)[kPrism];
    EXPECT_LE(kept, 30 * 50);
    EXPECT_FALSE(pool.isBoughtThirtyDaysPack());

    redeem("city.monthly1");
    int64_t end = pool.getThirtyPackBuyableNextDate();
    redeem("city.monthly1");
    // Bought while it still runs, the pack is lengthened by 30 days, but that day's present isn't
    // given a second time.
    EXPECT_EQ(pool.getThirtyPackBuyableNextDate(), end + 30 * 24 * 60 * 60);
    EXPECT_EQ(presents(ofThePack)[kPrism], kept + 50);
}

TEST_F(Grants, ThePlanPaysGoalsReachedAndThenEachNewOne) {
    const char* ofThePlan = "街づくり基金からのお礼です。";
    server->play("before_rank");
    logIn();
    redeem("city.expansion1");
    EXPECT_EQ(presents(ofThePlan)[kPrism], 100);
    lockstep.skip(std::chrono::minutes(15));
    result(call(NetworkManager::callBattlePass));
    ASSERT_THAT(pool.getPlayerLevel(), testing::AllOf(testing::Ge(10), testing::Lt(20)));
    EXPECT_EQ(presents(ofThePlan)[kPrism], 100 + 200);
}
