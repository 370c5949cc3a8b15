/*
 * Checks how the pool turns the teams of a server reply into slots, members and pictures. The
 * fixture loads master data and one reply with two teams, and each test then asks the pool about
 * that state, sometimes after a further reply that removes teams. Slots count outward from the
 * middle of from1, so a slot number is not a place in that list.
 */
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Formations : PoolFixture {
    // The odd cases are set up here: a3 points to the data id 10999, which has no agent row, a2
    // stands twice in team 1, team 2 has only two places, and TYPE_PVP gets no team.
    Formations() {
        master(
            R"({"agent": [{"ID": 10001, "stand_gra_asset_id": "S1", "icon_asset_id": "I1", "awaken": [{}]},
                             {"ID": 10002, "stand_gra_asset_id": "S2", "awaken": [{}]}],
                   "permission": [{"ID": "team/pos3", "rule": [{"pclvl": 1}]}, {"ID": "team/pos1", "rule": [{"pclvl": 15}]}]})");
        reply(R"({
            "agents": [{"agent_id": "a1", "data_id": 10001}, {"agent_id": "a2", "data_id": 10002},
                       {"agent_id": "a3", "data_id": 10999}, {"agent_id": "a4", "data_id": 10002}],
            "teams": [{"team_id": "1", "agent_ids": {"center": 1, "from1": ["a2", "a3", "a1", "", "a2"]}},
                      {"team_id": "2", "agent_ids": {"center": 0, "from1": ["", "a4"]}}]})");
    }
    static std::string picture(const std::string& name) {
        return "Assets/ToAssetBandle/ConvertResources/Images/Chara/" + name + ".png";
    }
};

TEST_F(Formations, CountTheirSlotsFromTheCentre) {
    std::vector<std::string> members;
    std::vector<int> levels;
    for (const data_HenseiSlotData& slot : pool.getHenseiSlotData()) {
        members.push_back(pool.getAgentIdByHenseiSlotId(TYPE_HOUCHI, slot.slotId));
        levels.push_back(slot.slotReleaseLevel);
    }
    // Slots 1 to 5 are the places 3, 2, 4, 1 and 5 of from1, so a1 from the third place comes
    // first and a3 from the second place follows.
    EXPECT_THAT(members, ElementsAre("a1", "a3", "", "a2", "a2"));
    // Permissions name places, not slots: team/pos3 gives slot 1 its level 1 and team/pos1 gives
    // slot 4 its level 15. A place without a row gives 0.
    EXPECT_THAT(levels, ElementsAre(1, 0, 0, 15, 0));
    for (int slot : {0, 6, 7, -1}) {
        EXPECT_EQ(pool.getAgentIdByHenseiSlotId(TYPE_HOUCHI, slot), "") << slot;
        EXPECT_EQ(pool.getSlotReleaseLevel(slot), 0) << slot;
    }
    EXPECT_EQ(pool.getAgentIdByHenseiSlotId(TYPE_PVP, 1), "");
}

TEST_F(Formations, KnowWhereSomebodyStands) {
    struct {
        HENSEI_TYPE team;
        const char* agent;
        int slot;
    } cases[] = {
        {TYPE_HOUCHI, "a1", 1},
        {TYPE_HOUCHI, "a2", 4},  // the first of two places
        {TYPE_HOUCHI, "a4", NOT_SET_SLOT_ID},
        {TYPE_RAID, "a4", 2},
        {TYPE_RAID, "a1", NOT_SET_SLOT_ID},
        {TYPE_PVP, "a1", NOT_SET_SLOT_ID},
    };
    for (const auto& c : cases) EXPECT_EQ(pool.getHenseiSlotId(c.team, c.agent), c.slot) << c.agent;
    EXPECT_TRUE(pool.isAgentJoinTeam(*pool.getAgentrecData("a4")));
    // Team 2 is the only one with a4, so deleting it must end her membership although she is still
    // held.
    reply(R"({"teams_deleted": ["2"]})");
    EXPECT_FALSE(pool.isAgentJoinTeam(*pool.getAgentrecData("a4")));
}

TEST_F(Formations, ShowTheirMembers) {
    std::vector<std::string> members;
    for (const data_SlotVessamorData& slot : pool.getSlotVessamorData(TYPE_HOUCHI)) {
        members.push_back(slot.henseiData ? slot.henseiData->vessamorData->agentId : "-");
        EXPECT_EQ(slot.isCenter, members.size() == 1);
    }
    EXPECT_THAT(members, ElementsAre("a1", "-", "-", "a2", "-"));  // nothing is known of a3

    std::vector<int> slots;
    for (const auto& character : pool.getHenseiVessamorData(TYPE_HOUCHI))
        slots.push_back(character.slotId);
    EXPECT_THAT(slots, ElementsAre(1, 4, NOT_SET_SLOT_ID, NOT_SET_SLOT_ID));
    for (const auto& slot : pool.getSlotVessamorData(TYPE_PVP)) EXPECT_FALSE(slot.henseiData);
}

TEST_F(Formations, AreLedFromTheCentre) {
    // The center number counts from 1 along from1, so 1 names a2 and the 0 of team 2 names nobody.
    // The picture getters below go by the third place instead, where a1 stands.
    EXPECT_EQ(pool.GetVessamorAgentId(0), "a2");  // whom the server names, wherever she stands
    EXPECT_EQ(pool.GetVessamorAgentId(1), "");
    EXPECT_EQ(pool.GetVessamorAgentId(2), "");
    EXPECT_EQ(pool.getCenterVessamorDataID(0), 10001);
    EXPECT_EQ(pool.getCenterVessamorGraphicPass(0), picture("l/S1"));
    EXPECT_EQ(pool.getCenterVessamorIconGraphicPass(0), picture("icon/I1"));
    EXPECT_EQ(pool.getCenterVessamorGraIDa(), "S1");
    for (int place : {1, 2, -1}) {  // too short, and not there
        EXPECT_EQ(pool.getCenterVessamorDataID(place), 0) << place;
        EXPECT_EQ(pool.getCenterVessamorGraphicPass(place), picture("l/10_0001_0101")) << place;
        EXPECT_EQ(pool.getCenterVessamorIconGraphicPass(place), picture("icon/10_0001_0401"))
            << place;
    }
    // An empty id gives no path at all, while an unknown one gives the default picture.
    EXPECT_EQ(pool.getCurrentBattleCnterVessamorGraphicPass(""), "");
    EXPECT_EQ(pool.getCurrentBattleCnterVessamorGraphicPass("a2"), picture("l/S2"));
    EXPECT_EQ(pool.getCurrentBattleCnterVessamorGraphicPass("a9"), picture("l/10_0001_0101"));
    reply(R"({"teams": []})");
    EXPECT_EQ(pool.getCenterVessamorGraIDa(), "01");
}

}  // namespace
