/*
 * Checks what the shop offers for money, in the bazaar, for jewels and for material, how often it
 * may still be bought and what is in it. master() loads the product tables and reply() the
 * player's state, and the queries bring the two together by product id. Purchases arrive as
 * shopstates, which bought() writes anew between questions. What is on sale also depends on the
 * fixture's `now` and, for some queries, on store.ProductIdList.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Shop : PoolFixture {
    // {0} and {1} are the places where numbers go; the tests on prices and bundles compare the
    // finished texts. The uid has to be the one that bought() writes, or the purchases would count
    // as somebody else's. Level 10 is what the goals of the investment are measured against.
    Shop() {
        TextManager::instance().SetTable(
            "OSUSUME,おすすめ\nYEN_V,{0}円\nCHARGE_PRODUCT_BREAKDOWN_V,有償{0}＋無償{1}\n");
        reply(R"({"pc": {"uid": "u1", "level": 10}})");
    }
    // Product 1 has been bought so often in the shop with that id.
    void bought(int shop, int times) {
        reply(engine::text(R"({"shopstates": [{"uid": "u1", "shopstate_id": )", shop,
                           R"(, "anydata": {"counts": [{"id": 1, "n": )", times, "}]}}]}"));
    }
    // Some products have an mId, others an mProductId. The choice is made at compile time for each
    // type, and the branch not taken is discarded, so it may name a member the type lacks.
    static std::vector<int> idsOf(const auto& products) {
        std::vector<int> ids;
        for (const auto& product : products) {
            if constexpr (requires { product.mId; })
                ids.push_back(product.mId);
            else
                ids.push_back(product.mProductId);
        }
        return ids;
    }
};

using Mode = ShopQueries::SaleMode;

TEST_F(Shop, CountsPurchases) {
    EXPECT_EQ(pool.getShopProductBuyCount(1, 1), 0);
    reply(
        R"({"shopstates": [{"uid": "u1", "shopstate_id": 1, "anydata": {"counts": [{"id": 1, "n": 3}, {"id": 2, "n": 9}]}},
                             {"uid": "u2", "shopstate_id": 2, "anydata": {"counts": [{"id": 1, "n": 5}]}}]})");
    // The product comes first, the shop second: (1, 2) means product 1 in shop 2, where only u2
    // has a row. Read the other way round it would find the 9.
    EXPECT_EQ(pool.getShopProductBuyCount(1, 1), 3);
    EXPECT_EQ(pool.getShopProductBuyCount(1, 2), 0);  // somebody else's
    EXPECT_EQ(pool.getShopProductBuyCount(3, 1), 0);
    master(R"({"shop_product": [{"ID": 1, "buy_limit": 5}, {"ID": 2, "buy_limit": 5}]})");
    // What remains is buy_limit less the purchases, but not below 0: 5 - 3 = 2 for product 1, and
    // 0 rather than 5 - 9 = -4 for product 2. A product without a row has 0 as well.
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(1), 2);
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(2), 0);
    EXPECT_EQ(pool.getItemPackRemainingBuyCount(3), 0);
}

TEST_F(Shop, SellsForMoney) {
    std::string window =
        engine::text(R"("cost_type": 10, "begin": )", now - 9, R"(, "end": )", now);
    // Categories 3 and 9 go to Normal, 10 and 11 to Sale. The rows that appear in neither each
    // lack something: 3 has another cost_type, 4 has no begin and end as product 1 does, and 6 and
    // 8 have no buy_limit, which sets them apart from 5 and 7.
    master(R"({"shop_product": [
        {"ID": 1, "category_id": 3, "buy_limit": 3, "shop_google_id": "a", )" +
           window + R"(},
        {"ID": 2, "category_id": 9, "price": 120, "item_name": "プリズム", "sort_id": 7, "shop_google_id": "b", "cost_type": 10},
        {"ID": 3, "category_id": 9, "cost_type": 4}, {"ID": 4, "category_id": 3, "buy_limit": 3, "cost_type": 10},
        {"ID": 5, "category_id": 11, "buy_limit": 1, )" +
           window + R"(}, {"ID": 6, "category_id": 11, )" + window + R"(},
        {"ID": 7, "category_id": 10, "buy_limit": 1, "cost_type": 10}, {"ID": 8, "category_id": 10, "cost_type": 10}]})");
    // This uses up the limit of 3. Product 1 stays in the list all the same, as SOLD_OUT with a
    // stock of 0.
    bought(1, 3);
    auto products = pool.getChargeProducts(Mode::Normal, false);
    EXPECT_THAT(idsOf(products), ElementsAre(2, 1));
    EXPECT_EQ(products[0].mPrismChargeData->mProductPrice, "120円");
    EXPECT_EQ(products[0].mProductType, 9);
    EXPECT_EQ(products[0].mState, pool.SALE);
    EXPECT_EQ(products[1].mProductType, 3);
    EXPECT_EQ(products[1].mState, pool.SOLD_OUT);
    EXPECT_EQ(products[1].mItemPackData->mStockNum, 0);
    // The end given for the sold-out product is the coming midnight, not the `end` of its window,
    // which is `now`.
    EXPECT_EQ(products[1].mItemPackData->mEndTime, unixTime("2024-05-02 00:00:00"));
    EXPECT_THAT(idsOf(pool.getChargeProducts(Mode::Sale, false)), ElementsAre(7, 5));
    EXPECT_EQ(pool.CheckChargeProductsCount(Mode::Sale), 2);

    // With `true` a product must also be in the store's list under its shop_google_id: none while
    // that list is empty, then product 1 through "a". One second later its window is over and it
    // goes too.
    EXPECT_TRUE(pool.getChargeProducts(Mode::Normal, true).empty());
    store.ProductIdList = {"a"};
    EXPECT_THAT(idsOf(pool.getChargeProducts(Mode::Normal, true)), ElementsAre(1));
    ++now;
    EXPECT_TRUE(pool.getChargeProducts(Mode::Normal, true).empty());
}

TEST_F(Shop, TellsWhatIsInABundle) {
    // An item with usage 12 is opened: its nested numbers are added up and multiplied by item_num.
    // Three of item 42 make (500 + 10 + 1000) * 3 = 4530; the detail names 500 * 3 of item_type 31
    // and 1000 * 3 of 30, while the 10 of type 20 count only in the total. Item 40 has no usage,
    // so 5 stay 5 and its nested 9 is ignored. Item 0 and item 49, which has no row, are left out,
    // and with nothing opened the detail is empty.
    struct {
        const char* contents;
        std::vector<std::pair<int, int>> items;
        const char* detail;
    } cases[] = {
        {R"({"item_id": 41, "item_num": 2})", {{41, 200}}, "有償200＋無償0"},
        {R"({"item_id": 42, "item_num": 3}, {"item_id": 40, "item_num": 5})",
         {{42, 4530}, {40, 5}},
         "有償1,500＋無償3,000"},
        {R"({"item_id": 0, "item_num": 2}, {"item_id": 49, "item_num": 2}, {"item_id": 40, "item_num": 1})",
         {{40, 1}},
         ""},
        {"", {}, ""},
    };
    for (const auto& c : cases) {
        master(std::string(R"({
            "item": [{"ID": 0}, {"ID": 40, "nested": [{"item_type": 31, "num": 9}]},
                     {"ID": 41, "usage": 12, "nested": [{"item_type": 31, "num": 100}]},
                     {"ID": 42, "usage": 12, "nested": [{"item_type": 31, "num": 500}, {"item_type": 20, "num": 10},
                                                        {"item_type": 30, "num": 1000}]}],
            "shop_product": [{"ID": 1, "category_id": 9, "cost_type": 10, "product": [)") +
               c.contents + "]}]}");
        auto product = pool.getPrismChargeProducts(Mode::Normal, false).at(0);
        std::vector<std::pair<int, int>> items;
        for (size_t i = 0; i < product.mItemIds.size(); ++i) {
            // The ids and numbers are parallel lists; at() throws if there are fewer numbers than
            // ids.
            items.emplace_back(product.mItemIds[i], product.mItemNums.at(i));
        }
        EXPECT_EQ(items, c.items) << c.contents;
        EXPECT_EQ(product.mProductDetail, c.detail) << c.contents;
    }
}

TEST_F(Shop, SellsWhatTheServerChooses) {
    EXPECT_TRUE(pool.getOneItemShopProducts().empty());
    EXPECT_FALSE(pool.getDataForReloadProducts());
    master(
        R"({"shop_product": [{"ID": 1, "buy_limit": 3}, {"ID": 2, "price": 50, "product": [{"item_id": 40001, "item_num": 6}]},
                                {"ID": 3}]})");
    // bazaar_ids decides both the choice and the order: 9 has no row and is skipped, and 3 isn't
    // named and so isn't sold. Of the reload offers the one with `can` 1 is taken, although it
    // isn't the first.
    reply(
        R"({"shop": {"bazaar_ids": [2, 9, 1], "bazaar_reload": [{"item_id": -2, "can": 0}, {"item_id": -1, "can": 1}]}})");
    bought(1, 2);
    EXPECT_THAT(idsOf(pool.getOneItemShopProducts()), ElementsAre(2, 1));
    EXPECT_EQ(pool.getOneItemShopProducts()[0].mNum, 6);
    EXPECT_EQ(pool.getOneItemShopProducts()[1].mItemId, 0);
    EXPECT_EQ(pool.getDataForReloadProducts()->item_id, -1);
    // At its limit a product leaves this list, whereas one sold for money stays there as SOLD_OUT.
    bought(1, 3);
    EXPECT_THAT(idsOf(pool.getOneItemShopProducts()), ElementsAre(2));
}

TEST_F(Shop, SellsJewelsForATime) {
    // Both ends of the window belong to it, so from `now` to `now` is open for one second. Product
    // 2 has no window and isn't sold; 3 is of another category.
    master(engine::text(
        R"({"shop_product": [{"ID": 1, "category_id": 5, "begin": )", now, R"(, "end": )", now,
        R"(}, {"ID": 2, "category_id": 5}, {"ID": 3, "category_id": 3, "end": 2000000000}]})"));
    EXPECT_THAT(idsOf(pool.getJewelShopProducts()), ElementsAre(1));
    ++now;
    EXPECT_TRUE(pool.getJewelShopProducts().empty());
}

TEST_F(Shop, PaysBackAnInvestment) {
    master(
        R"({"shop_product": [{"ID": 1, "category_id": 7, "price": 980, "shop_google_id": "plan"}],
               "levelpresent": [{"ID": 1, "goal": 10, "reward": [{"item_id": 99999, "num": 2000000000}]},
                                {"ID": 2, "goal": 30, "reward": [{"item_id": 99999, "num": 2000000000}]},
                                {"ID": 3, "goal": 20}]})");
    // The purchase is on record from here on, yet the plan counts as neither offered nor bought
    // until the store lists "plan".
    bought(1, 1);
    EXPECT_FALSE(pool.getToushiProductData());
    EXPECT_FALSE(pool.isBoughtToushiProduct());
    store.ProductIdList = {"plan"};
    auto plan = pool.getToushiProductData();
    ASSERT_TRUE(plan);
    // mMaxRank is the goal of the last row, 20, though the row before it has 30. The two rewards
    // add up to more than a 32-bit int can hold, so the total has to be 64 bits wide. The row
    // without a reward adds nothing.
    EXPECT_EQ(plan->mMaxRank, 20);
    EXPECT_EQ(plan->mTotalCrystal, 4'000'000'000);
    EXPECT_TRUE(pool.isBoughtToushiProduct());
    bought(1, 0);
    EXPECT_FALSE(pool.isBoughtToushiProduct());
    // A goal depends on the player's level, not on the purchase, which was just taken back: level
    // 10 reaches 10 but not 20.
    EXPECT_TRUE(pool.getToushiRewards()[0].mIsAchieved);
    EXPECT_FALSE(pool.getToushiRewards()[2].mIsAchieved);
}

TEST_F(Shop, SellsThePackForThirtyDaysAgain) {
    master(R"({"shop_product": [{"ID": 1, "category_id": 4, "shop_google_id": "pack"}],
               "flagitem": [{"ID": 1, "key": "vip"}, {"ID": 2, "key": "monthly_gift"}]})");
    store.ProductIdList = {"pack"};
    EXPECT_EQ(pool.getThirtyDaysPackSDProductData()->mId, 1);
    EXPECT_EQ(pool.getThirtyDaysPackMonthlyRewardData()->ID, 2);
    EXPECT_FALSE(pool.isBoughtThirtyDaysPack());
    // The flag's time is when the pack ends, and that second is no longer part of it: bought at
    // now + 1, not bought once `now` gets there.
    reply(engine::text(R"({"pc": {"flags": {"_t": {"monthly_gift": )", now + 1, "}}}}"));
    EXPECT_TRUE(pool.isBoughtThirtyDaysPack());
    ++now;
    EXPECT_FALSE(pool.isBoughtThirtyDaysPack());
    master("{}");
    EXPECT_FALSE(pool.getThirtyDaysPackSDProductData());
    EXPECT_FALSE(pool.getThirtyDaysPackMonthlyRewardData());
}

TEST_F(Shop, TakesMoreMaterialStepByStep) {
    master(R"({"material_exchange": [{"ID": 1, "tab": 2, "end": 2000000000,
               "xrate": [{"price": 10, "nums": 5}, {"price": 20, "nums": 5}]}]})");
    // `left` is what remains of the current step, not of both. After 5 exchanges the first step is
    // used up and the second begins at price 20 with 5 left. After 10 the second is still given,
    // with 0 left; at 11 no step covers the count and the pointer is null, written here as -1.
    struct {
        int exchanges, price, left;
    } cases[] = {{0, 10, 5}, {3, 10, 2}, {5, 20, 5}, {9, 20, 1}, {10, 20, 0}, {11, -1, 0}};
    for (const auto& c : cases) {
        // Exchanges are counted under shop id 2, apart from the purchases of shop_product under 1.
        bought(2, c.exchanges);
        auto product = pool.getMaterialExchangeShopProducts(2).at(0);
        auto* step = product.mSDProductXRateData;
        EXPECT_EQ(step ? step->price : -1, c.price) << c.exchanges;
        EXPECT_EQ(product.mRemainingExchangeCount, c.left) << c.exchanges;
    }
    EXPECT_EQ(pool.getRemainingExchangeCount(9), 0);
}

TEST_F(Shop, HasHeartsOnlyOfCharactersWhoAreThere) {
    // Only product 2 meets every condition: 1 is for character 10001, who isn't among the agents,
    // 3 contains no item, 4 has no end and 5 is in the other tab.
    master(R"({"item": [{"ID": 40001, "agent_for": 10001}, {"ID": 40002, "agent_for": 10002}],
               "material_exchange": [{"ID": 1, "tab": 1, "end": 2000000000, "product": [{"item_id": 40001}]},
                                     {"ID": 2, "tab": 1, "end": 2000000000, "product": [{"item_id": 40002}]},
                                     {"ID": 3, "tab": 1, "end": 2000000000}, {"ID": 4, "tab": 1, "product": [{"item_id": 40002}]},
                                     {"ID": 5, "tab": 2, "end": 2000000000}]})");
    reply(R"({"agents": [{"agent_id": "a2", "data_id": 10002}]})");
    std::vector<int> ids;
    for (const auto& product : pool.getMaterialExchangeShopProducts(1)) {
        ids.push_back(product.mSDProductData->ID);
    }
    EXPECT_THAT(ids, ElementsAre(2));
}

}  // namespace
