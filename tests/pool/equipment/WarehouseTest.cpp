/*
 * Checks what the warehouse lists, counts and sells, and how it describes buildings and the places
 * they are worn in. Tests load master data, which tells what a thing is, and replies, which tell
 * what the player owns, then ask the pool. Many answers need both, so several cases use an id that
 * only one side knows. The idsOf() helpers turn lists of records into ids, so that contents and
 * order are compared at once.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/ItemRecords.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Warehouse : PoolFixture {
    static std::vector<std::string> idsOf(const WarehouseQueries::Equips& equips) {
        std::vector<std::string> ids;
        for (const auto& equip : equips) ids.push_back(equip->equip_id);
        return ids;
    }
    static std::vector<std::string> idsOf(const WarehouseQueries::Items& items) {
        std::vector<std::string> ids;
        for (const auto& item : items) ids.push_back(item->item_id);
        return ids;
    }
};

TEST_F(Warehouse, HoldsTheBuildingsThatNobodyWears) {
    EXPECT_THAT(pool.getSoukoEquipAll(), IsEmpty());
    master(
        R"({"equip": [{"ID": 20012, "rarity": 5, "total_power": 300}, {"ID": 20007, "rarity": 5, "total_power": 300},
                         {"ID": 20020, "rarity": 6, "total_power": 10}, {"ID": 20001, "rarity": 5, "total_power": 301}]})");
    reply(
        R"({"equips": [{"equip_id": "unknown", "data_id": 20099}, {"equip_id": "e12", "data_id": 20012},
                         {"equip_id": "worn", "data_id": 20020, "attach_to": ["a1"]},
                         {"equip_id": "e7", "data_id": 20007, "attach_to": []},
                         {"equip_id": "e7 later", "data_id": 20007, "attach_to": [""]},
                         {"equip_id": "e20", "data_id": 20020}, {"equip_id": "e1", "data_id": 20001}]})");
    const auto& stored = pool.getSoukoEquipAll();
    pool.poolChanged();  // as any screen may, while another holds the list
    // Rarity goes first and total_power second, both from high to low, then the lower data id. So
    // e20 leads with a power of just 10, and e7 comes before e12. Two buildings with the same data
    // id keep the order of the reply.
    EXPECT_THAT(idsOf(stored), ElementsAre("e20", "e1", "e7", "e7 later", "e12"));
    // The building "unknown" has no master data and isn't counted here, though it is among the
    // seven below. A missing attach_to, an empty one and [""] all mean that nobody wears it.
    EXPECT_EQ(pool.getSoukoEquipCount(), 5);
    EXPECT_EQ(pool.getEquipsAll().size(), 7u);
}

TEST_F(Warehouse, WarnsWhenFivePlacesAreLeft) {
    EXPECT_TRUE(pool.CheckEquipFullWarning());  // nobody knows of any place
    reply(
        R"({"pc": {"vip_level": 1}, "equips": [{"equip_id": "e1", "data_id": 20001}, {"equip_id": "e2", "data_id": 20001}]})");
    // Two buildings leave six of 8 places and five of 7. With 1 place there are more buildings
    // than room, which also warns.
    for (auto [places, isWarned] : {std::pair(8, false), {7, true}, {1, true}}) {
        master(engine::text(
            R"({"equip": [{"ID": 20001}], "vipflag": [{"viplevel": 1, "can_equip_has": )", places,
            "}]}"));
        EXPECT_EQ(pool.CheckEquipFullWarning(), isWarned) << places;
    }
}

TEST_F(Warehouse, HoldsItemsByKind) {
    // Asking before the reply makes sure that an empty list kept from now isn't handed out again
    // below.
    EXPECT_THAT(pool.getSoukoJewelAll(), IsEmpty());
    reply(
        R"({"items": [{"item_id": "70002", "num": 1}, {"item_id": "40002", "num": 0}, {"item_id": "30002", "num": 0},
                        {"item_id": "70001", "num": 0}, {"item_id": "40001", "num": 5}, {"item_id": "30001", "num": 3},
                        {"item_id": "11001", "num": 9}]})");
    // No master data is loaded, so the kind comes from the id alone; 11001 belongs to none of the
    // three lists.
    EXPECT_THAT(idsOf(pool.getSoukoItemAll()), ElementsAre("40001"));
    EXPECT_THAT(idsOf(pool.getSoukoSetPartsAll()), ElementsAre("30001"));
    EXPECT_THAT(idsOf(pool.getSoukoJewelAll()), ElementsAre("70002"));
    // The id passed in is listed even with a count of 0, which keeps 70001 out of the call above.
    EXPECT_THAT(idsOf(pool.getSoukoJewelAll(70001)), ElementsAre("70002", "70001"));
    EXPECT_EQ(pool.getItemData(40001)->num, 5);
    EXPECT_EQ(pool.getItemData(40009), nullptr);
}

TEST_F(Warehouse, TellsWhetherPiecesMakeABuilding) {
    // 30002 has no piece_num. That must not be read as needing zero pieces, or any count would be
    // enough.
    master(R"({"item": [{"ID": 30001, "piece_num": 8}, {"ID": 30002}]})");
    struct {
        int id, num;
        bool isEnough;
    } cases[] = {
        {30001, 7, false},
        {30001, 8, true},
        {30002, 8, false},
        {30009, 8, false},  // nobody knows how many it takes
    };
    for (const auto& c : cases) {
        reply(engine::text(R"({"items": [{"item_id": ")", c.id, R"(", "num": )", c.num, "}]}"));
        EXPECT_EQ(pool.isHaveAvailableCombineBuildingParts(), c.isEnough) << c.id << " x " << c.num;
    }
}

TEST_F(Warehouse, SellsPieces) {
    master(R"({"item": [{"ID": 30001, "rarity": 5, "equip_rank": 10, "craft_material": 1000000},
                        {"ID": 30002, "rarity": 5, "equip_rank": 20}, {"ID": 30003, "rarity": 6, "equip_rank": 10}]})");
    reply(
        R"({"items": [{"item_id": "30003", "num": 1}, {"item_id": "30002", "num": 1}, {"item_id": "30001", "num": 1},
                        {"item_id": "30009", "num": 1}]})");
    // An empty filter lets through any piece with master data, so 30009 is missing. When both
    // filters are set a piece has to match both: of the rarities 5 and 6, only 30002 has rank 20.
    EXPECT_THAT(pool.ChooseFilterEquipPartsIdList({}, {}), ElementsAre("30003", "30002", "30001"));
    EXPECT_THAT(pool.ChooseFilterEquipPartsIdList({5}, {}), ElementsAre("30002", "30001"));
    EXPECT_THAT(pool.ChooseFilterEquipPartsIdList({}, {10, 30}), ElementsAre("30003", "30001"));
    EXPECT_THAT(pool.ChooseFilterEquipPartsIdList({5, 6}, {20}), ElementsAre("30002"));
    // 1000000 x 3000 is 3000000000, more than the 2147483647 that a 32-bit int can hold, so the
    // product has to be made in 64 bits.
    EXPECT_EQ(pool.getExtractMaterialsByItemPartsSell(30001, 3000), 3000000000);
    EXPECT_EQ(pool.getExtractMaterialsByItemPartsSell(30009, 3), 0);
}

TEST_F(Warehouse, DescribesBuildings) {
    master(
        R"({"equip": [{"ID": 20001, "name": "塔", "icon_asset_id": "I1", "equip_rank": 12, "total_power": 999,
                          "pmin_farm": 1, "pmin_indu": 2, "pmin_comm": 3, "pmin_gdp": 4, "imin_sat": 5, "imin_men": 6,
                          "imin_off": 7, "imin_def": 8}]})");
    reply(
        R"({"equips": [{"equip_id": "e1", "data_id": 20001, "level": 3}, {"equip_id": "e9", "data_id": 20009}]})");
    auto owned = pool.getEquipBuildingData("e1"), any = pool.getEquipBuildingDataByItemID(20001);
    ASSERT_TRUE(owned && any);
    EXPECT_EQ(owned->buildingId + owned->buildingName + owned->graId, "e1塔I1");
    // The one looked up by data id belongs to nobody, so its buildingId is empty and only the name
    // is left.
    EXPECT_EQ(any->buildingId + any->buildingName, "塔");
    // The level is the equip_rank of 12, not the 3 of the owned record. The extra parentheses keep
    // the commas inside the braces from splitting the macro's arguments.
    EXPECT_THAT((std::array{owned->dataId, any->dataId, owned->level}),
                ElementsAre(20001, 20001, 12));
    // The total is the sum of the eight values, 1 + 2 + ... + 8 = 36, and not the total_power of
    // 999.
    EXPECT_EQ(owned->totalPower, 36);
    for (int id = AGR; id <= DEF; ++id) EXPECT_EQ(any->listUpStatus.of(STATUS_ID(id)), id);
    // e9 is owned but its data id has no master data; e2 isn't owned at all.
    EXPECT_FALSE(pool.getEquipBuildingData("e9"));
    EXPECT_FALSE(pool.getEquipBuildingData("e2"));
    EXPECT_FALSE(pool.getEquipBuildingDataByItemID(20009));
}

TEST_F(Warehouse, KnowsThePlacesOfCharacters) {
    reply(
        R"({"agents": [{"agent_id": "a1", "equip_ids": ["e1", "", "e3"]}, {"agent_id": "a2", "equip_ids": ["e2"]}]})");
    auto slots = pool.getSlotEquipedBuildingDataList("a1");
    // An empty place has the id "-1". There is a slot 8 although the character lists three places.
    EXPECT_EQ(slots[0].buildingId + slots[1].buildingId + slots[2].buildingId + slots[8].buildingId,
              "e1-1e3-1");
    EXPECT_EQ(slots[8].slotId, 8);
    EXPECT_EQ(pool.getSlotEquipedBuildingDataList("a9")[0].buildingId, "-1");
    EXPECT_EQ(pool.getSlotEquipedBuildingData("a1", 2)->buildingId, "e3");
    for (int place : {-1, 1, 3, 9})
        EXPECT_FALSE(pool.getSlotEquipedBuildingData("a1", place)) << place;
    // Only places in the character's own list count: a1 has an empty one, the single place of a2
    // is taken, and a9 has no list.
    EXPECT_TRUE(pool.isExistEmptyEquipSlot("a1"));
    EXPECT_FALSE(pool.isExistEmptyEquipSlot("a2"));
    EXPECT_FALSE(pool.isExistEmptyEquipSlot("a9"));
}

TEST_F(Warehouse, KnowsWhetherAnythingCanBeWorn) {
    master(R"({"equip": [{"ID": 20001, "equip_rank": 10}, {"ID": 20002, "equip_rank": 1}]})");
    reply(R"({"pc": {"level": 9}, "equips": [{"equip_id": "e1", "data_id": 20001},
                                             {"equip_id": "e2", "data_id": 20002, "attach_to": ["a1"]}]})");
    // e1 is free but needs level 10, while e2 would suit level 9 but is worn. The next reply
    // changes nothing but the level.
    EXPECT_FALSE(pool.isHaveAvailableEquipBuilding());
    reply(R"({"pc": {"level": 10}})");
    EXPECT_TRUE(pool.isHaveAvailableEquipBuilding());
}

}  // namespace
