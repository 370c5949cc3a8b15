/*
 * Checks how buildings are compared and how better ones are found and put on. The first tests fill
 * Equip_CompareValuesAll by hand, without a pool. The others call own(), which loads master data
 * and then a server reply, and ask the pool for better buildings or let it equip them. The outcome
 * is read back through worn() and inWarehouse(), and PoolEdits can undo what the pool changed.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"

using namespace game;
using testing::ElementsAre;

namespace {

// The values are indexed by compare_sp_category, and -1 means that nobody wears such a building in
// this category.
Equip_CompareValuesAll weakestWorn(int category, std::array<int64_t, 6> values) {
    Equip_CompareValuesAll minima;
    minima.isEmpty = false;
    minima.valuesplist[category].valuelist = values;
    return minima;
}

TEST(WeakestWorn, IsWhatABetterOneHasToBeat) {
    Equip_CompareValuesAll minima = weakestWorn(1, {100, -1, 150, -1, -1, -1});
    // For special 2 the bar is 100, not the 150 at its own index: 120 passes, 100 doesn't. In
    // category 2, where nothing is worn, rarity 5 passes even with the value 0, while rarity 4
    // fails with 999. Special 9 and -1 lie outside the six values and behave like special 3, which
    // nobody wears.
    struct {
        int rarity, category, special, value;
        bool isBetter;
    } cases[] =
        {
            {3, 1, 0, 120, true},  {3, 1, 0, 100, false},  // as good is not better
            {3, 1, 2, 120, true},  {3, 1, 2, 100, false},
            {3, 1, 3, 50, true},                           // nobody wears such a special one
            {3, 2, 0, 999, false}, {3, 2, 1, 999, false},  // nothing to compare with
            {4, 2, 0, 999, false}, {5, 2, 0, 0, true},
            {3, 0, 0, 999, false}, {3, 9, 0, 999, false},
            {3, 1, 9, 50, true},   {3, 1, -1, 50, true},
        };
    for (const auto& c : cases) {
        data::SD_Equip equip;
        equip.equip_rank = 30;
        equip.rarity = c.rarity;
        equip.compare_category = c.category;
        equip.compare_sp_category = c.special;
        equip.compare_value = c.value;
        EXPECT_EQ(minima.CheckUpperByData(equip, 30), c.isBetter)
            << c.rarity << " " << c.category << " " << c.special << " " << c.value;
        // Level 29 is below the equip_rank of 30, so even the highest value doesn't help.
        EXPECT_FALSE(minima.CheckUpperByData(equip, 29));
    }
}

TEST(WeakestWorn, IsTheLowestOfAll) {
    Equip_CompareValuesAll minima = weakestWorn(1, {80, 80, -1, 90, -1, -1});
    // Here -1 is absence, not a low number: 80 and 70 give 70, -1 and 60 give 60, and 90 and -1
    // stay 90. A 0 is a real value and replaces -1.
    minima.SetMin(weakestWorn(1, {70, 90, 60, -1, -1, 0}));
    EXPECT_THAT(minima.valuesplist[1].valuelist, ElementsAre(70, 80, 60, 90, -1, 0));
    minima.SetMin(weakestWorn(0, {1, 1, 1, 1, 1, 1}));  // those without a category don't count
    EXPECT_THAT(minima.valuesplist[0].valuelist, ElementsAre(-1, -1, -1, -1, -1, -1));
    Equip_CompareValuesAll empty;
    // A default-built one takes nothing over, so isEmpty has to be cleared before values are
    // merged in.
    empty.SetMin(minima);
    EXPECT_THAT(empty.valuesplist[1].valuelist, ElementsAre(-1, -1, -1, -1, -1, -1));
}

struct BetterBuildings : PoolFixture {
    // Buildings "e0", "e1"... of these values. The character "a1" wears those named, by place.
    void own(const std::vector<std::string>& values, const std::vector<std::string>& worn) {
        // Building "e0" gets the data ID 1, "e1" the ID 2 and so on. Each entry of values is
        // pasted into the JSON after a comma, so it must hold at least one field. A worn id
        // without a building, such as "e8", appears only in the character's list.
        std::string rows, equips;
        for (size_t i = 0; i < values.size(); ++i) {
            std::string comma = i == 0 ? "" : ", ", id = engine::text("e", i);
            bool isWorn = std::ranges::count(worn, id) > 0;
            rows += engine::text(comma, R"({"ID": )", i + 1, ", ", values[i], "}");
            equips += engine::text(comma, R"({"equip_id": ")", id, R"(", "data_id": )", i + 1,
                                   R"(, "attach_to": [")", isWorn ? "a1" : "", R"("]})");
        }
        std::string places;
        for (const std::string& id : worn) places += (places.empty() ? "\"" : ", \"") + id + "\"";
        master(R"({"equip": [)" + rows + "]}");
        reply(R"({"pc": {"level": 10}, "equips": [)" + equips +
              R"(], "agents": [{"agent_id": "a1", "equip_ids": [)" + places + "]}]}");
    }
    const std::vector<std::string>& worn() { return pool.getAgentEquipedIds("a1"); }
    std::string inWarehouse() {
        std::string ids;
        for (const auto& equip : pool.getEquipsAll()) {
            if (pool.isInSouko(*equip)) ids += equip->equip_id;
        }
        return ids;
    }
};

TEST_F(BetterBuildings, RaiseTheSameValuesByMore) {
    const std::string city = R"("pmin_farm": 100)", special = R"("pmin_farm": 100, "pmin_gdp": 20)";
    // Against farm 100 with gdp 20, farm 150 with gdp 10 is better, but farm 200 alone isn't, as
    // it lacks pmin_gdp. Against farm 100 alone, 101 is enough, even with imin_off added. An
    // equip_rank of 11 fails because own() puts the player at level 10.
    struct {
        std::string worn, other;
        bool isBetter;
    } cases[] = {
        {special, R"("pmin_farm": 150, "pmin_gdp": 10)", true},
        {special, R"("pmin_farm": 100, "pmin_gdp": 90)", false},
        {special, R"("pmin_farm": 200, "imin_off": 5)", false},
        {special, R"("pmin_farm": 200)", false},
        {special, R"("pmin_farm": 200, "pmin_gdp": 10, "imin_def": 1)", false},
        {city, R"("pmin_farm": 101, "imin_off": 5)", true},
        {city, R"("pmin_farm": 101, "equip_rank": 10)", true},
        {city, R"("pmin_farm": 101, "equip_rank": 11)", false},
        {city, R"("pmin_farm": 50, "pmin_comm": 900)", false},
        {R"("pmin_indu": 50)", R"("pmin_farm": 500)", false},
        {R"("pmin_indu": 50, "pmin_comm": 9)", R"("pmin_indu": 51)", true},
        {R"("pmin_gdp": 20)", R"("pmin_farm": 500, "pmin_gdp": 90)", false},
    };
    for (const auto& c : cases) {
        own({c.worn, c.other}, {"e0"});
        EXPECT_EQ(pool.getHaveMostHighQualityBuildingId("a1", 0), c.isBetter ? "e1" : "")
            << c.worn << " / " << c.other;
        EXPECT_EQ(pool.isHaveHighQualityBuilding("a1"), c.isBetter);
        EXPECT_EQ(pool.isHaveHighQualityBuildingOrJewel(), c.isBetter);
    }
}

TEST_F(BetterBuildings, AreTheBestThatNobodyWears) {
    // The highest pmin_farm is that of e4, but it is worn; e3 equals e2 in pmin_farm and lacks its
    // pmin_comm.
    own({R"("pmin_farm": 1)", R"("pmin_farm": 2)", R"("pmin_farm": 3, "pmin_comm": 1)",
         R"("pmin_farm": 3)", R"("pmin_farm": 9)", R"("pmin_indu": 2, "pmin_comm": 2)"},
        {"e0", "", "e4", "e8", "e0"});
    EXPECT_EQ(pool.getHaveMostHighQualityBuildingId("a1", 0), "e2");
    EXPECT_EQ(pool.getHaveMostHighQualityBuildingIdForFreeSlot(), "e2");
    // An empty place, the best one, one that isn't known, landmarks, and no place at all.
    for (int place : {1, 2, 3, 4, 5, -1})
        EXPECT_FALSE(pool.isHaveHighQualityBuilding("a1", place)) << place;
    EXPECT_FALSE(pool.isHaveHighQualityBuilding("a9"));
    // A building that raises pmin_gdp alone isn't offered for a free place, even though it is in
    // stock.
    own({R"("pmin_gdp": 1)"}, {});
    EXPECT_EQ(pool.getHaveMostHighQualityBuildingIdForFreeSlot(), "");
}

TEST_F(BetterBuildings, AreChosenFromAListForEachPlace) {
    own({R"("equip_rank": 11)", R"("equip_rank": 10)", "\"rarity\": 1", "\"rarity\": 1",
         "\"rarity\": 1"},
        {"e3", "e2"});
    auto choices = [&](const char* agent, int place) {
        std::string ids;
        for (const auto& one : pool.getAvailableEquipBuildingDataList(agent, place))
            ids += one.buildingId;
        return ids;
    };
    // e0 needs level 11. The building worn in the asked place stays on offer, while one worn in
    // another place doesn't: place 0 gets e3 but not e2.
    EXPECT_EQ(choices("a1", 0), "e1e3e4");
    EXPECT_EQ(choices("a1", 1), "e1e2e4");
    EXPECT_EQ(choices("a1", 8), "e1e4");
    EXPECT_EQ(choices("a9", 0), "");
}

TEST_F(BetterBuildings, ArePutOnTheRarestFirst) {
    const std::vector<std::string> buildings = {
        R"("rarity": 3, "pmin_farm": 10)", R"("rarity": 6, "pmin_farm": 20)",
        R"("rarity": 8, "pmin_farm": 1)",   // the landmark
        R"("rarity": 1, "pmin_farm": 40)",  // better than both
        R"("rarity": 1, "pmin_indu": 5)",
    };
    own(buildings, {"e0", "", "e1", "", "e2", ""});
    // The third place takes e3 and leaves e1 to the first, which leaves e0 to the second.
    PoolEdits edits = pool.autoEquipBuilding("a1");
    // The landmark e2 keeps its place, e4 fills the fourth, and the last stays empty because
    // nothing is left in stock.
    EXPECT_THAT(worn(), ElementsAre("e1", "e0", "e3", "e4", "e2", ""));
    EXPECT_EQ(inWarehouse(), "");
    EXPECT_THAT(pool.getEquipsAll()[3]->attach_to, ElementsAre("a1"));

    edits.undo();
    EXPECT_THAT(worn(), ElementsAre("e0", "", "e1", "", "e2", ""));
    EXPECT_EQ(inWarehouse(), "e3e4");
    EXPECT_EQ(pool.getSoukoEquipCount(), 2);

    // The server has the last word, also on what a failed call had changed.
    edits = pool.autoEquipBuilding("a1");
    reply(R"({"agents_modified": [{"agent_id": "a1", "equip_ids": ["e4"]}],
              "equips_modified": [{"equip_id": "e3", "data_id": 4, "attach_to": ["a2"]}]})");
    // What the server has sent since is left alone: the character keeps ["e4"] and e3 keeps "a2".
    // The building e4 wasn't in that reply, so its attach_to is taken back. It then counts as
    // stored although the character lists it, since the warehouse goes by attach_to.
    edits.undo();
    EXPECT_THAT(worn(), ElementsAre("e4"));
    EXPECT_EQ(inWarehouse(), "e4");
    EXPECT_THAT(pool.getEquipsAll()[3]->attach_to, ElementsAre("a2"));
}

TEST_F(BetterBuildings, NeedAPlace) {
    own({R"("pmin_farm": 1)", R"("pmin_farm": 2)"}, {"e0"});
    PoolEdits edits = pool.autoEquipBuilding("a9");
    for (const char* agent : {"a1", "a9"}) {
        // The character has a single place, so 1 is just past its end, and "a9" is unknown. None
        // of these calls may take e1 out of stock.
        for (int place : {-1, 1}) pool.setEquipBuilding(agent, "e1", place, edits);
    }
    EXPECT_THAT(worn(), ElementsAre("e0"));
    EXPECT_EQ(inWarehouse(), "e1");
}

}  // namespace
