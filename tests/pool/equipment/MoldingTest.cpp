/*
 * Checks which stored buildings are offered as material for molding, in which order, and what a
 * molding gives. The fixture loads one set of buildings and counts a worn one into the minima.
 * getEquipOmikujiList() filters and sorts with these minima, and
 * ChooseOmikujiEquipIDListUpperCheck() then drops the better buildings from that list.
 */
#include "pool/PoolFixture.h"
#include "records/replies/ItemRecords.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Buildings are named by their data ids. A team wears one of the compare value 100.
struct Material : PoolFixture {
    Material() {
        master(
            R"({"equip": [{"ID": 9, "rarity": 2, "total_power": 50}, {"ID": 4, "rarity": 2, "total_power": 30},
                             {"ID": 2, "rarity": 2, "total_power": 30},
                             {"ID": 5, "rarity": 5}, {"ID": 6, "rarity": 5, "equip_rank": 11},
                             {"ID": 7, "rarity": 1, "compare_category": 1, "compare_value": 101},
                             {"ID": 8, "rarity": 1, "compare_category": 1, "compare_value": 100},
                             {"ID": 10, "rarity": 0}, {"ID": 11, "rarity": 9}]})");
        reply(
            R"({"pc": {"level": 10}, "equips": [{"equip_id": "5", "data_id": 5}, {"equip_id": "9", "data_id": 9},
            {"equip_id": "4", "data_id": 4}, {"equip_id": "2", "data_id": 2}, {"equip_id": "6", "data_id": 6},
            {"equip_id": "7", "data_id": 7}, {"equip_id": "8", "data_id": 8}, {"equip_id": "10", "data_id": 10},
            {"equip_id": "11", "data_id": 11}, {"equip_id": "worn", "data_id": 8, "attach_to": ["a1"]}]})");
        worn.isEmpty = false;
        // This makes 100 the value to beat in category 1, so building 7 with 101 is better and
        // building 8 with 100 is not.
        worn.countWorn(*pool.getSDEquipData(8));
    }
    std::vector<std::string> list(std::array<bool, 8> rarities,
                                  const Equip_CompareValuesAll* minima) {
        std::vector<std::string> ids;
        for (const auto& equip : pool.getEquipOmikujiList(rarities, minima))
            ids.push_back(equip->equip_id);
        return ids;
    }

    // Index 0 is for rarity 1, so buildings 10 and 11, with the rarities 0 and 9, have no flag and
    // stay out even here.
    static constexpr std::array<bool, 8> kAll{true, true, true, true, true, true, true, true};
    Equip_CompareValuesAll worn;
};

TEST_F(Material, IsListedFromTheWeakestWithBetterOnesLast) {
    // Within each group the order is rarity, total_power, then the lower id: 2 and 4 share 30 and
    // come before 9 with 50. Building 5 counts as better because nothing worn compares with it; 6
    // has the same rarity but needs level 11, and the player has 10.
    EXPECT_THAT(list(kAll, &worn), ElementsAre("8", "2", "4", "9", "6", "7", "5"));
    EXPECT_THAT(list(kAll, nullptr), ElementsAre("7", "8", "2", "4", "9", "5", "6"));
    EXPECT_THAT(list({false, false, false, false, true}, &worn), ElementsAre("6", "5"));
    EXPECT_THAT(list({}, &worn), IsEmpty());
}

TEST_F(Material, IsChosenWithoutBetterOnes) {
    auto all = pool.getEquipOmikujiList(kAll, &worn);
    EXPECT_THAT(pool.ChooseOmikujiEquipIDListUpperCheck(all, &worn),
                ElementsAre("8", "2", "4", "9", "6"));
    EXPECT_EQ(pool.ChooseOmikujiEquipIDListUpperCheck(all, nullptr).size(), all.size());
    // The last in the list is building 5, one of the better ones. A null building is not better.
    EXPECT_TRUE(pool.CheckUpperEquipByEquiprec(*all.back(), &worn, 10));
    EXPECT_FALSE(pool.CheckUpperEquip(nullptr, &worn, 10));
}

TEST_F(Material, GivesRewards) {
    EXPECT_THAT(pool.getEquipOmikujiGetEquipList(), IsEmpty());
    EXPECT_EQ(pool.getEquipOmikujiGetCoin(), 0);
    // Before any molding the type is 1; afterwards it is the number sent as revelation.
    EXPECT_EQ(pool.getEquipOmikujiResultType(), 1);
    reply(
        R"({"moldings": {"get_resource": [{"item_id": "20001"}], "get_coin": 70, "revelation": 4}})");
    EXPECT_EQ(pool.getEquipOmikujiGetEquipList().size(), 1u);
    EXPECT_EQ(pool.getEquipOmikujiGetCoin(), 70);
    EXPECT_EQ(pool.getEquipOmikujiResultType(), 4);
}

}  // namespace
