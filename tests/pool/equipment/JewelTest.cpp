/*
 * Checks the jewels: how many places are open, which values a jewel raises, when jewels combine
 * and which better one replaces a worn one. The constructor loads a small set of master data, and
 * own() replies with the stock and the jewels of one character. Tests then query the pool or
 * change places through PoolEdits. A change has to keep two things in step, the character's places
 * and the counts in stock, so worn() and stock() are checked together.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/ItemRecords.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Series 1 has the levels 1 to 5 (70001 to 70005), series 2 the levels 3 and 5.
struct Jewels : PoolFixture {
    Jewels() {
        // The first permission rule, with 20, sets the level for jewels, not the second. Series 2
        // has no level 4, and items without a category raise nothing.
        master(R"({
            "item": [{"ID": 70001, "series": 1, "lvl": 1, "category": 11, "power": 40}, {"ID": 70002, "series": 1, "lvl": 2},
                     {"ID": 70003, "series": 1, "lvl": 3}, {"ID": 70004, "series": 1, "lvl": 4},
                     {"ID": 70005, "series": 1, "lvl": 5}, {"ID": 70015, "series": 2, "lvl": 5},
                     {"ID": 70013, "series": 2, "lvl": 3, "category": 12, "power": 7},
                     {"ID": 70021, "series": 3, "lvl": 1, "category": 7, "power": 9}],
            "permission": [{"ID": "jewel", "rule": [{"pclvl": 20}, {"pclvl": 1}]}],
            "vipflag": [{"viplevel": 0}, {"viplevel": 3, "jewel_ext": 1}, {"viplevel": 5, "jewel_ext": 1},
                        {"viplevel": 7, "jewel_ext": 2}]})");
    }
    // Each id with how many are in stock; the character "a1" wears the others, by place.
    void own(const std::vector<std::pair<int, int>>& stock, const std::string& worn) {
        std::string items;
        for (auto [id, num] : stock) {
            items += engine::text(items.empty() ? "" : ", ", R"({"item_id": ")", id,
                                  R"(", "num": )", num, "}");
        }
        // The worn ids are pasted in as JSON, so they come with their quotes. An empty string
        // gives a character without any list of places.
        reply(R"({"items": [)" + items + R"(], "agents": [{"agent_id": "a1", "jewel_ids": [)" +
              worn + "]}]}");
    }
    std::vector<int> worn() {
        std::vector<int> ids;
        // This goes over the open places only: a jewel in a closed place is missing, and an empty
        // place reads 0.
        for (const auto& slot : pool.getSlotEquipedJewelDataList("a1")) ids.push_back(slot.jewelId);
        return ids;
    }
    std::vector<int> stock() {
        std::vector<int> numbers;
        for (const auto& item : pool.pooled(&data::responsebody::items))
            numbers.push_back(item->num);
        return numbers;
    }
};

TEST_F(Jewels, HaveMorePlacesForHigherVips) {
    EXPECT_EQ(pool.getJewelSlotMaxNum(), 5);
    // Three places are open without any extra, and jewel_ext adds to them. The entry has to match
    // the level exactly: VIP 6 has none and gets 3, not the 4 of VIP 5.
    for (auto [vip, places] : {std::pair(0, 3), {3, 4}, {5, 4}, {7, 5}, {6, 3}}) {
        reply(engine::text(R"({"pc": {"vip_level": )", vip, "}}"));
        EXPECT_EQ(pool.getOpenedJewelSlotNum(), places) << vip;
    }
    std::vector<int> vipLevels;
    for (int place = 0; place < 6; ++place)
        vipLevels.push_back(pool.getVipLevelForOpenedJewelSlot(place));
    // Place 3 opens at VIP 3, the lowest level with one extra. Place 5 doesn't exist and gives 0,
    // just as the free places do.
    EXPECT_THAT(vipLevels, ElementsAre(0, 0, 0, 3, 7, 0));
    master("{}");
    EXPECT_EQ(pool.getJewelSlotMaxNum(), 3);
    master(R"({"vipflag": [{"jewel_ext": 2147483647}]})");
    // The extra places are capped at 100, so 3 + 2147483647 can't overflow.
    EXPECT_EQ(pool.getJewelSlotMaxNum(), 103);
    // The loop above left the player at VIP 6, so this entry applies, and its -9 takes nothing
    // away from the three.
    master(R"({"vipflag": [{"viplevel": 6, "jewel_ext": -9}]})");
    EXPECT_EQ(pool.getOpenedJewelSlotNum(), 3);
}

TEST_F(Jewels, AreWornInPlaces) {
    own({}, R"("70001", "0", "", "70003")");
    // Both "0" and "" count as empty. The jewel in the closed place is still counted, and is still
    // found when asked for by its place.
    EXPECT_EQ(pool.getOccupiedJewelSlotNum("a1"), 2);
    EXPECT_THAT(worn(), ElementsAre(70001, 0, 0));  // one has been closed again
    EXPECT_EQ(pool.getSlotEquipedJewelId("a1", 3), 70003);
    for (int place : {-1, 1, 2, 4}) EXPECT_EQ(pool.getSlotEquipedJewelId("a1", place), 0) << place;
    EXPECT_EQ(pool.getOccupiedJewelSlotNum("a9"), 0);
    EXPECT_EQ(pool.getSlotEquipedJewelDataList("a9").size(), 3u);
}

TEST_F(Jewels, RaiseTheValuesOfTheirCategory) {
    StatusBonuses raised;
    raised.of(IND) = raised.of(COM) = 40;
    EXPECT_EQ(pool.getJewelParamList(70001), raised);
    EXPECT_EQ(pool.getJewelParamList(70009), StatusBonuses());
    // A jewel's own category is included: 12 covers 1, 2, 3 and itself, 11 covers 2, 3 and itself,
    // and 7 just itself.
    struct {
        int id;
        std::vector<int> categories;
    } cases[] = {
        {70013, {1, 2, 3, 12}}, {70001, {2, 3, 11}}, {70021, {7}}, {70002, {}}, {70009, {}}};
    for (const auto& c : cases) {
        std::vector<int> raised;
        for (int category = 1; category <= 12; ++category) {
            if (pool.isCategoryStatusUpJewel(c.id, category)) raised.push_back(category);
        }
        EXPECT_EQ(raised, c.categories) << c.id;
    }
}

TEST_F(Jewels, CombineToTheNextLevel) {
    // 70013 has level 3 and its series has no level 4, so nothing follows it, although level 5
    // exists.
    for (auto [id, next] :
         {std::pair(70001, 70002), {70004, 70005}, {70005, 0}, {70013, 0}, {70009, 0}}) {
        EXPECT_EQ(pool.getCombinedJewelId(id), next) << id;
    }
    // It takes two of the same jewel, a next level to reach and a player of level 20; each false
    // case lacks one of these.
    struct {
        int level, id, num;
        bool isPossible;
    } cases[] = {
        {20, 70001, 2, true}, {20, 70001, 1, false}, {20, 70005, 5, false}, {19, 70001, 2, false}};
    for (const auto& c : cases) {
        reply(engine::text(R"({"pc": {"level": )", c.level, "}}"));
        own({{c.id, c.num}}, "");
        EXPECT_EQ(pool.isHaveAvailableCombineJewel(), c.isPossible) << c.level << " " << c.id;
    }
    EXPECT_EQ(pool.getJewelEquipableLevel(), 20);
    reply(R"({"pc": {"level": 20}})");
    master("{}");
    EXPECT_FALSE(pool.isJewelEquipLevel());
}

TEST_F(Jewels, GiveWayToBetterOnesOfTheirSeries) {
    EXPECT_FALSE(pool.isHaveAvailableEquipJewel());
    own({{70003, 1}, {70004, 1}, {70005, 0}, {70002, 1}, {70015, 1}},
        R"("70002", "", "70004", "70013", "70009")");
    std::vector<int> better;
    for (int place = 0; place < 6; ++place)
        better.push_back(pool.getHaveMostHighQualityJewelId("a1", place));
    // A better jewel has the same series, a higher level and a count above 0. So 70002 gives way
    // to 70004, not to 70005, which is out of stock, and 70004 has nothing above it. The empty
    // place and the unknown 70009 give 0.
    EXPECT_THAT(better, ElementsAre(70004, 0, 0, 70015, 0, 0));
    for (auto [id, hasBetter] :
         {std::pair(70002, true), {70004, false}, {70013, true}, {70021, false}, {0, false}}) {
        EXPECT_EQ(pool.isHaveHighQualityJewel(id), hasBetter) << id;
    }
    EXPECT_TRUE(pool.isHaveHighQualityJewel("a1"));
    EXPECT_TRUE(pool.isHaveHighQualityBuildingOrJewel());
    own({{70003, 1}}, R"("", "70004")");
    EXPECT_FALSE(pool.isHaveHighQualityJewel("a1"));
    EXPECT_FALSE(pool.isHaveHighQualityBuildingOrJewel());
    EXPECT_TRUE(pool.isHaveAvailableEquipJewel());
}

TEST_F(Jewels, FillEmptyPlacesByLevelThenSeries) {
    // The higher level wins, then the lower series: 70005 comes before 70015. Jewels without
    // master data come after the known ones, and a count of 0 rules a jewel out.
    struct {
        std::vector<std::pair<int, int>> stock;
        int best;
    } cases[] = {
        {{{70099, 1}, {70003, 1}, {70015, 1}, {70005, 1}}, 70005},
        {{{70004, 1}, {70015, 1}, {70005, 0}}, 70015},
        {{{70099, 1}, {70098, 1}}, 70099},  // newer than the master data
        {{{70001, 0}}, 0},
    };
    for (const auto& c : cases) {
        own(c.stock, "");
        EXPECT_EQ(pool.getHaveMostHighQualityJewelIdForFreeSlot(), c.best);
    }
}

TEST_F(Jewels, ArePutOnTheBestFirst) {
    // The last place leaves 70004, which the first one takes in place of 70002. 70013 is left for
    // the second.
    own({{70002, 0}, {70004, 0}, {70005, 1}, {70013, 1}}, R"("70002", "", "70004")");
    PoolEdits edits = pool.autoEquipJewel("a1");
    EXPECT_THAT(worn(), ElementsAre(70004, 70013, 70005));
    // 70002 has gone back into stock. 70004 came off the last place and went onto the first, so
    // its count is 0 again.
    EXPECT_THAT(stock(), ElementsAre(1, 0, 0, 0));

    edits.undo();
    EXPECT_THAT(worn(), ElementsAre(70002, 0, 70004));
    EXPECT_THAT(stock(), ElementsAre(0, 0, 1, 1));

    edits = pool.autoEquipJewel("a1");
    reply(R"({"items_modified": [{"item_id": "70005", "num": 8}]})");
    // The server's 8 for 70005 stays, while 70013, which the reply didn't mention, gets its 1
    // back.
    edits.undo();
    EXPECT_THAT(stock(), ElementsAre(0, 0, 8, 1));
}

TEST_F(Jewels, AreTakenOff) {
    own({{70002, 1}}, R"("", "70002")");
    PoolEdits edits(pool);
    // The id 0 takes the jewel off: the place then holds "0", and the count rises from 1 to 2.
    pool.setEquipJewel("a1", 0, 1, edits);
    EXPECT_THAT(pool.getAgentEquipedJewelIds("a1"), ElementsAre("", "0"));
    EXPECT_THAT(stock(), ElementsAre(2));
    for (int place : {-1, 2})
        pool.setEquipJewel("a1", 70002, place, edits);  // there is no such place
    pool.setEquipJewel("a9", 70002, 0, edits);
    EXPECT_THAT(stock(), ElementsAre(2));
}

TEST_F(Jewels, GetPlacesWithTheFirst) {
    own({{70002, 1}}, "");
    PoolEdits edits = pool.autoEquipJewel("a1");
    // The list grows to five places, the highest number at any VIP level, although only three are
    // open and one jewel was there to wear.
    EXPECT_THAT(pool.getAgentEquipedJewelIds("a1"), ElementsAre("70002", "", "", "", ""));

    own({{70002, 2}}, R"("70005")");  // some servers list only those that she wears
    edits = pool.autoEquipJewel("a1");
    EXPECT_THAT(worn(), ElementsAre(70005, 70002, 70002));
}

}  // namespace
