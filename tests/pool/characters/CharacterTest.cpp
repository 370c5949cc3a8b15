/*
 * Checks how the pool computes characters' values, power and skills and chooses the pictures that
 * stand for a player. A value starts from the awaken row of the master data, grows with the level,
 * gains from equipment and jewels, and ends up in the total power. The fixture provides a1, grown
 * and awakened, and a2, a plain member of the first team; tests change them through
 * agents_modified replies. Lookups go either by agent id, for an owned character, or by data id,
 * for its master row.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Aoi, once awakened, at level 100, so that her own values are round numbers.
struct Characters : PoolFixture {
    Characters() {
        // The awaken array is indexed by the agent's awaken count, so a1 uses the second row, and
        // at level 100 its values are that row's maxima. Missing numbers count as 0, so the empty
        // row of 10002 gives no power.
        master(R"({
            "agent": [{"ID": 10001, "name": "葵", "stand_gra_asset_id": "S1", "icon_asset_id": "I1",
                       "awaken_piece": 11001, "grow_factor": 1.0,
                       "skill_id": [15001, 0, 15003, 15004], "skill_lv": [0, 0, 1, 2, 3],
                       "awaken": [{"pmin_farm": 10, "pmax_farm": 100},
                                  {"pmax_farm": 1000, "pmax_indu": 2000, "pmax_comm": 3000, "max_gdp": 5000,
                                   "imax_off": 100, "imax_def": 200, "imax_sat": 300, "imax_men": 400}]},
                      {"ID": 10002, "name": "桜", "stand_gra_asset_id": "S2", "icon_asset_id": "I2", "awaken": [{}]}],
            "equip": [{"ID": 20001, "pmin_farm": 1, "pmin_indu": 2, "pmin_comm": 3, "pmin_gdp": 4, "imin_sat": 5,
                       "imin_men": 6, "imin_off": 7, "imin_def": 8, "compare_category": 1, "compare_value": 90},
                      {"ID": 20002, "pmin_comm": 1000, "compare_category": 1, "compare_sp_category": 2, "compare_value": 70},
                      {"ID": 20003, "compare_category": 1, "compare_sp_category": 2, "compare_value": 80}],
            "item": [{"ID": 70001, "category": 11, "power": 40}]})");
        reply(R"({
            "pc": {"like_musume": "a1"},
            "agents": [{"agent_id": "a1", "data_id": 10001, "level": 100, "m_level": 100, "awaken": 1, "exp": 7, "gettime": 99},
                       {"agent_id": "a2", "data_id": 10002, "level": 3, "m_level": 3}],
            "teams": [{"team_id": "1", "agent_ids": {"from1": ["", "", "a2"]}}],
            "items": [{"item_id": "11001", "num": 12}],
            "equips": [{"equip_id": "e1", "data_id": 20001}, {"equip_id": "e2", "data_id": 20002},
                       {"equip_id": "e3", "data_id": 20003}, {"equip_id": "e4", "data_id": 29999}]})");
    }
    static std::string picture(const std::string& name) {
        return "Assets/ToAssetBandle/ConvertResources/Images/Chara/" + name + ".png";
    }
};

TEST_F(Characters, GrowAlongTheirCurve) {
    // With t = (level - 1) / 99, kind 0 grows by t^factor and kind 1 by 1 - (1 - t)^factor, and
    // the result is rounded up. At level 50 with factor 2, t is 0.495: 100 + 900 * 0.245 = 320.5
    // gives 321, and 100 + 900 * 0.745 = 770.4 gives 771. With factor 1 both kinds agree. Levels
    // below 1 count as 1.
    struct {
        int32_t min, max, level;
        float factor;
        int64_t late, early;  // by kind of curve
    } cases[] = {
        {100, 1000, 1, 2, 100, 100},  {100, 1000, 0, 2, 100, 100},
        {100, 1000, -9, 2, 100, 100}, {100, 1000, 100, 2, 1000, 1000},
        {100, 1000, 50, 2, 321, 771}, {100, 1000, 50, 1, 546, 546},
        {50, 80, 10, 0.5, 60, 52},    {300, 300, 70, 1.7f, 300, 300},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(pool.calcVessamorStatus(c.min, c.max, c.level, 0, c.factor), c.late) << c.level;
        EXPECT_EQ(pool.calcVessamorStatus(c.min, c.max, c.level, 1, c.factor), c.early) << c.level;
    }
    // Levels above 100 must be capped before the curve is applied: at 120, 1 - t would be
    // negative, and raising that to 1.5 gives no number.
    EXPECT_EQ(pool.calcVessamorStatus(100, 1000, 120, 1, 1.5), 1000);
}

TEST_F(Characters, HaveTheirPowerFromAllValues) {
    // The results fit 3/8 of the first three values together, 1/4 of the fourth and 1/2 of the
    // last four together, times 1.2 + 0.2 for each awakening. Here that is 2250 + 1250 + 500 =
    // 4000, and then x 1.2, x 1.6 and x 2.0. The leading field is the total itself and isn't read
    // as input.
    data_VessamorStatus city{0, 1000, 2000, 3000, 5000, 100, 200, 300, 400};
    EXPECT_EQ(pool.getTotalPower(city, 0), 4800);
    EXPECT_EQ(pool.getTotalPower(city, 2), 6400);
    EXPECT_EQ(pool.getTotalPower(city, 4), 8000);
    EXPECT_EQ(pool.getTotalPower({0, 100, 100, 100, 400, 50, 50, 50, 50}, 0), 375);
}

TEST_F(Characters, AreStrongerWithWhatTheyWear) {
    data_VessamorStatus bare{5600, 1000, 2000, 3000, 5000, 100, 200, 300, 400};
    EXPECT_EQ(pool.getVessamorStatus(10001, 100, 1), bare);
    EXPECT_EQ(pool.getVessamorTotalStatus("a1"), bare);
    // An empty place, one that the server doesn't list, and one that the game doesn't know.
    reply(R"({"agents_modified": [{"agent_id": "a1", "data_id": 10001, "level": 100, "awaken": 1,
                                   "equip_ids": ["e1", "", "e2", "e9", "e4"], "jewel_ids": ["", "70001", "0", "70009"]}]})");
    // The places without usable data add nothing. Commerce, for one, is 3000 + 3 + 1000 from e1
    // and e2, plus 40 from the jewel, which raises industry by 40 as well.
    data_VessamorStatus dressed{0, 1001, 2042, 4043, 5004, 107, 208, 305, 406};
    dressed.totalPower = 6189;  // 1.4 x 4421.25, not the sum of three powers
    EXPECT_EQ(pool.getVessamorTotalStatus("a1"), dressed);
    EXPECT_EQ(pool.getRoomVessamorData("a1", true)->status, dressed);
    EXPECT_EQ(pool.getRoomVessamorData("a1", false)->status, bare);
    // The gain from equipment is a plain sum without weights or awakening: 1 + 2 + 1003 + 4 + 26 =
    // 1036. The jewel's 80 is likewise 40 + 40.
    EXPECT_EQ(pool.getEquipBuildingTotalUpStatus("a1").totalPower, 1036);
    EXPECT_EQ(pool.getEquipJewelTotalUpStatus("a1").totalPower, 80);
    // Agent a1 is in no team, so the total isn't limited to team members.
    EXPECT_EQ(pool.getTotalPower(), 6189);
}

TEST_F(Characters, AreNothingWithoutTheirData) {
    reply(
        R"({"agents_modified": [{"agent_id": "a1", "data_id": 10001, "awaken": 2}, {"agent_id": "a3", "data_id": 10999}]})");
    // The four ids fail in different ways: a1 has awaken 2 but only two rows, a3 has no master
    // row, a9 is not owned, and the last is empty.
    for (const char* id : {"a1", "a3", "a9", ""}) {
        EXPECT_EQ(pool.getVessamorTotalStatus(id), std::nullopt) << id;
        EXPECT_FALSE(pool.getRoomVessamorData(id, false)) << id;
    }
    EXPECT_EQ(pool.getVessamorName(10999), "");
    EXPECT_THAT(pool.getVessamorValidSkillIds(10999, 4), ElementsAre());
}

TEST_F(Characters, AreShownWithTheirPiecesAndTeam) {
    auto aoi = pool.getRoomVessamorData("a1", false), sakura = pool.getRoomVessamorData(10002);
    ASSERT_TRUE(aoi && sakura);
    EXPECT_EQ(aoi->Name + aoi->graID + aoi->agentId, "葵S1a1");
    // The 12 pieces are the owned number of item 11001, which the master row names as
    // awaken_piece.
    EXPECT_THAT((std::array{aoi->dataId, aoi->level, aoi->exp, aoi->awake, aoi->piece}),
                ElementsAre(10001, 100, 7, 1, 12));
    EXPECT_EQ(aoi->getTime, 99);
    EXPECT_FALSE(aoi->isJoinTeam);
    EXPECT_TRUE(sakura->isJoinTeam);
    EXPECT_FALSE(pool.isVessamorLevelUp());
    reply(
        R"({"agents_modified": [{"agent_id": "a2", "data_id": 10002, "level": 3, "m_level": 4}]})");
    // The answer turns true when an agent's level is below its m_level, here 3 against 4.
    EXPECT_TRUE(pool.isVessamorLevelUp());
}

TEST_F(Characters, KnowSkillsByAwakening) {
    // A skill is known once the awakening reaches the skill_lv at the same index: 15003 needs 1
    // and 15004 needs 2. The 0 in skill_id is an empty place and is left out, and the fifth
    // skill_lv has no skill to go with.
    EXPECT_THAT(pool.getVessamorValidSkillIds(10001, 0), ElementsAre(15001));
    EXPECT_THAT(pool.getVessamorValidSkillIds(10001, 1), ElementsAre(15001, 15003));
    EXPECT_THAT(pool.getVessamorValidSkillIds(10001, 9), ElementsAre(15001, 15003, 15004));
}

TEST_F(Characters, HaveASkillDuringAnEvent) {
    EXPECT_FALSE(pool.getRoomVessamorData(10001)->IsSpecialSkill(TYPE_RAID));
    auto skill = [&](int id, int64_t begin, int64_t end, int target) {
        return engine::text(R"({"agent_id": 10001, "ID": )", id, R"(, "begin_time": )", begin,
                            R"(, "end_time": )", end, R"(, "target": )", target, "}");
    };
    master(
        R"({"agent": [{"ID": 10001, "awaken": [{}, {}]}], "event_skill": [{"agent_id": 10002, "end_time": 2000000000},)" +
        skill(1, now - 9, now - 1, 1) + "," + skill(2, now - 9, now, 3) + "," +
        skill(3, now, now + 9, 1) + "]}");
    auto isUsed = [&](HENSEI_TYPE type) {
        return pool.getRoomVessamorData(10001)->IsSpecialSkill(type);
    };
    // Both ends of the period are inclusive. Skill 1 ended a second ago, while 2 ends and 3 begins
    // right now, and of these two the earlier row wins.
    EXPECT_EQ(pool.getSpecialSkillSDData(10001)->ID, 2);
    // In these rows target 3 applies to raids alone and target 1 to PVP alone.
    EXPECT_THAT((std::array{isUsed(TYPE_HOUCHI), isUsed(TYPE_RAID), isUsed(TYPE_PVP)}),
                ElementsAre(false, true, false));
    ++now;
    EXPECT_EQ(pool.getSpecialSkillSDData(10001)->ID, 3);
    EXPECT_THAT((std::array{isUsed(TYPE_HOUCHI), isUsed(TYPE_RAID), isUsed(TYPE_PVP)}),
                ElementsAre(false, false, true));
    // Skill 3 ended one second before this moment, at its begin + 9.
    now += 9;
    EXPECT_EQ(pool.getSpecialSkillSDData(10001), nullptr);
}

TEST_F(Characters, StandForThePlayer) {
    EXPECT_EQ(pool.getFavoriteVessamorDataID(), 10001);
    EXPECT_EQ(pool.getFavoriteVessamorGraphicPass(), picture("l/S1"));
    EXPECT_EQ(pool.getFavoriteVessamorIconGraphicPass(), picture("icon/I1"));
    // With no favourite, or one that isn't owned, the data id falls back to the agent at index 2
    // of the team, but the pictures don't follow it: they are fixed defaults and not those of a2.
    for (const char* nobody : {"", "a9"}) {
        reply(R"({"pc": {"like_musume": ")" + std::string(nobody) + "\"}}");
        EXPECT_EQ(pool.getFavoriteVessamorID(), nobody);
        EXPECT_EQ(pool.getFavoriteVessamorDataID(), 10002);  // the centre of the first team
        EXPECT_EQ(pool.getFavoriteVessamorGraphicPass(), picture("l/10_0001_0101"));
        EXPECT_EQ(pool.getFavoriteVessamorIconGraphicPass(), picture("icon/10_0001_0401"));
    }
    reply(R"({"teams": []})");
    EXPECT_EQ(pool.getFavoriteVessamorDataID(), 0);
    // Of other players, as the chat writes them.
    EXPECT_EQ(pool.getFavoriteVessamorByVessamorIDString("10002"), picture("icon/I2"));
    // The whole string must be a number that has a master row. A trailing letter, a value too
    // large for 32 bits and the unknown 10999 all lead to the default icon.
    for (const char* nobody : {"", "x", "10002x", "0", "-1", "10999", "99999999999"}) {
        EXPECT_EQ(pool.getFavoriteVessamorByVessamorIDString(nobody), picture("icon/10_0001_0401"))
            << nobody;
    }
}

TEST_F(Characters, TellTheWeakestThatTheyWear) {
    const auto& aoi = *pool.getAgentrecData("a1");
    EXPECT_TRUE(pool.checkAgentEquipsMin(aoi).isEmpty);
    reply(
        R"({"agents_modified": [{"agent_id": "a1", "data_id": 10001, "equip_ids": ["e1", "", "e3", "e2", "e4", "e9"]}]})");
    // Agent a1 is fetched again because the reply has just given it new equipment.
    Equip_CompareValuesAll worn = pool.checkAgentEquipsMin(*pool.getAgentrecData("a1"));
    EXPECT_FALSE(worn.isEmpty);
    // The outer index is compare_category and the inner one compare_sp_category, with -1 where
    // nothing is worn. Index 0 takes the minimum over the whole category, min(90, 80, 70) = 70,
    // and index 2 that of e3 and e2 only. The empty place, e4 and e9 leave no trace.
    EXPECT_THAT(worn.valuesplist[1].valuelist, ElementsAre(70, -1, 70, -1, -1, -1));
    EXPECT_THAT(worn.valuesplist[0].valuelist, ElementsAre(-1, -1, -1, -1, -1, -1));
}

}  // namespace
