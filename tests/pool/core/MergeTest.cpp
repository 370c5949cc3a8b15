/*
 * Checks how server replies are merged into the pool and what the pool tells its listeners
 * afterwards. A plain key brings the whole list of a family, while the _modified and _deleted keys
 * change single records, and a null leaves most things as they were. The tests send replies one
 * after another, so the state left by one is the starting point of the next. Later tests cover the
 * change of player, the events sent out and the values that can be followed.
 */
#include "pool/core/PoolEvents.h"
#include "pool/PoolFixture.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/QuestRecords.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

struct Merge : PoolFixture {
    // The ids of each family in order, with the levels where there are any.
    std::string equips() const {
        std::string list;
        // A family that was never received differs from one whose last record was deleted, which
        // gives an empty string.
        if (!pool.getPoolResult().equips) return "absent";
        for (const auto& equip : *pool.getPoolResult().equips) {
            list += equip->equip_id + std::to_string(equip->level) + " ";
        }
        return list;
    }
};

TEST_F(Merge, AppliesRecordsInOrder) {
    struct {
        const char* reply;
        const char* equips;
    } cases[] = {
        {R"({"equips_deleted": ["A"]})", "absent"},
        {R"({"equips_modified": [{"equip_id": "A", "level": 1}, {"equip_id": "B", "level": 1}]})",
         "A1 B1 "},
        // The first records of a family are no leftovers that come back.
        {R"({"equips": [{"equip_id": "C"}]})", "C0 "},
        {R"({"equips": [{"equip_id": "A"}, null, {"equip_id": "B"}, {"equip_id": "C"}]})",
         "A0 B0 C0 "},
        {R"({"equips_deleted": ["B", "X"],
             "equips_modified": [{"equip_id": "C", "level": 2}, null, {"equip_id": "D", "level": 1}]})",
         "A0 D1 C2 "},
        // New ones take the places freed last, then go to the end; the later of two wins.
        {R"({"equips_deleted": ["A", "D"],
             "equips_modified": [{"equip_id": "E"}, {"equip_id": "A"}, {"equip_id": "F"},
                                 {"equip_id": "F", "level": 3}]})",
         "A0 E0 C2 F3 "},
        {R"({"items": []})", "A0 E0 C2 F3 "},
        {R"({"equips": [{"equip_id": "G"}], "equips_modified": [{"equip_id": "G", "level": 5}]})",
         "G5 "},
        {"null", "G5 "},
        {R"({"equips_deleted": ["G"]})", ""},
    };
    // Deletions go before modifications. Deleting B frees the second place, which D takes while C
    // is updated where it stands. Deleting A and then D frees the places 1 and 2: E takes the
    // second, A returns to the first and F goes to the end, where its second record raises it to
    // level 3.
    for (const auto& c : cases) {
        reply(c.reply);
        EXPECT_EQ(equips(), c.equips) << c.reply;
    }
}

TEST_F(Merge, KnowsNumbersByTheirText) {
    reply(R"({"maps": [{"map_id": 12}, {"map_id": 0}, {"map_id": 7}]})");
    // An id must match the text of the number exactly. Only "12" does: "012" has an extra digit,
    // the empty text is not 0, and "x7" is not 7.
    reply(
        R"({"maps_deleted": ["012", "", "12", "x7"], "maps_modified": [{"map_id": 7, "uid": "me"}]})");
    const auto& maps = *pool.getPoolResult().maps;
    ASSERT_EQ(maps.size(), 2u);
    EXPECT_EQ(maps[0]->map_id, 0);
    EXPECT_EQ(maps[1]->uid, "me");
}

TEST_F(Merge, KeepsWhatAReplyLeavesOut) {
    reply(R"({"pc": {"uid": "me", "name": "市長", "level": 4, "flags": {"auto_sale_1": 1}}})");
    // Objects merge field by field at each depth, so the new flag joins the old one. The agent
    // without an id still counts as a record.
    reply(R"({"pc": {"level": 5, "flags": {"auto_sale_2": 1}}, "agents": [{}]})");
    reply(R"({"pc": null, "agents": null})");
    // A null counts as left out, also inside flags, and does not reset the name.
    reply(R"({"pc": {"name": null, "flags": {"auto_sale_1": null}}})");
    EXPECT_EQ(pool.getVessamorCount(), 1);
    EXPECT_EQ(pool.getPlayerName(), "市長");
    EXPECT_EQ(pool.getPlayerLevel(), 5);
    EXPECT_EQ(pool.getPlayerFlags().auto_sale_1, 1);
    EXPECT_EQ(pool.getPlayerFlags().auto_sale_2, 1);
}

TEST_F(Merge, EndsTheEventsThatAReplyOmits) {
    reply(R"({"openevents": {"raid": {"ID": 1}, "thanks": {"ID": 2}}})");
    reply(R"({"openevents": null})");
    // Here a null does reset: the event named before goes back to 0, unlike the fields of pc
    // above.
    reply(R"({"openevents": {"raid": {"ID": 3}, "thanks": null}})");
    EXPECT_EQ(pool.getPoolResult().openevents->raid.ID, 3);
    EXPECT_EQ(pool.getPoolResult().openevents->thanks.ID, 0);
}

// A server may leave out what is empty.
TEST_F(Merge, KeepsNothingOfAnOlderAnswerToTheSameCall) {
    // 77777 is a marker that is looked for in the whole pool written out as JSON, so it must stand
    // only in the older answers. Each newer answer leaves out the list that held it, or sends null
    // or nothing at all.
    constexpr struct {
        const char *method, *older, *newer;
    } cases[] = {
        {"raid/marshaling", R"({"marshaling": {"ranking": [{"uid": "77777"}]}})",
         R"({"marshaling": {"raid": {"raid_id": "2"}}, "battle": {}})"},
        {"raid/info_all", R"({"info_all": {"info": [{"name": "77777"}]}})",
         R"({"info_all": {"event_end_time": 5}})"},
        {"molding/molding", R"({"moldings": {"get_resource": [{"item_id": 77777}]}})",
         R"({"moldings": {"get_coin": 5}})"},
        {"unionadm/members", R"({"union": {"members": [{"uid": "77777"}]}})", "{}"},
        {"unionadm/requests", R"({"union": {"members": [{"uid": "77777"}]}})",
         R"({"union": {"members": null}})"},
        {"union/suggest", R"({"union": {"suggest": [{"org_id": "77777"}]}})", R"({"union": {}})"},
        {"union/home", R"({"union": {"our": [{"org_id": "77777"}]}})", "{}"},
        {"pvp/pvp_top", R"({"pvp_tops": {"superiors_user": [{"uid": "77777"}]}})",
         R"({"pvp_tops": {"ranks": 1}})"},
        {"battle/start", R"({"battle": {"end": {"reward": {"item": [{"item_id": "77777"}]}}}})",
         R"({"battle": {"end": {"reward": {"medal": 5}}}})"},
        {"presentbox/list", R"({"presentboxs": {"present_lists": [{"present_id": "77777"}]}})",
         R"({"presentboxs": {}})"},
        {"presentbox/receipts", R"({"presentboxs": {"present_lists": [{"present_id": "77777"}]}})",
         R"({"presentboxs": {"present_items": []}})"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.method);
        auto held = [&] { return writeJson(std::as_const(pool).getPoolResult()); };
        reply(c.older, c.method);
        // An empty answer to a different call must not clear the marker. Only the same method
        // drops what its older answer brought.
        reply("{}", "misc/chat_now");
        EXPECT_THAT(held(), testing::HasSubstr("77777"));
        reply(c.newer, c.method);
        EXPECT_THAT(held(), testing::Not(testing::HasSubstr("77777")));
    }
    // The raid named in this answer is not taken over: number 2, from the first row of the table,
    // stays.
    reply(R"({"battle": {}, "marshaling": {"raid": {"raid_id": "3"}}})", "battle/end");
    EXPECT_EQ(pool.getPoolResult().marshaling->raid->raid_id, "2");
}

TEST_F(Merge, LooksUpWhatIsThereNow) {
    reply(R"({"items": [{"item_id": "40001", "num": 3}, {"item_id": "40001", "num": 9}]})");
    // Of two records with the same id in one list, the first is found.
    EXPECT_EQ(pool.getItemHaveNum(40001), 3);
    auto kept = pool.pooledRecord<&data::responsebody::items>("40001");
    reply(
        R"({"items_modified": [{"item_id": "40001", "num": 4}, {"item_id": "40002", "num": 1}]})");
    EXPECT_EQ(pool.getItemHaveNum(40001), 4);
    EXPECT_EQ(pool.getItemHaveNum(40002), 1);
    // A modification puts a new record in the pool instead of changing the old one, so a caller
    // that kept the old one still reads 3.
    EXPECT_EQ(kept->num, 3);
    reply(R"({"items": []})");
    EXPECT_EQ(pool.getItemHaveNum(40001), 0);

    EXPECT_EQ(pool.getSDItemData(40001), nullptr);
    master(R"({"item": [{"ID": 40001, "name": "one"}, {"ID": 40001, "name": "two"}]})");
    EXPECT_EQ(pool.getSDItemData(40001)->name, "one");
    EXPECT_EQ(pool.getSDItemData("40001")->name, "one");
    // New master data replaces all of the old, and the lookup by id must not return a row from
    // before.
    master("{}");
    EXPECT_EQ(pool.getSDItemData(40001), nullptr);
}

// Somebody else logs in on this device, or the player in another world.
TEST_F(Merge, StartsOverForAnotherPlayer) {
    reply(R"({"worlds": [{"id": 3}], "gamedata": [{"hwsns": ["line:1"]}]})");
    reply(R"({"pc": {"uid": "one", "_was_levelup": 2}, "agents": [{"agent_id": "a"}],
              "union": {"our": [{"org_id": "g"}]}})");
    // Clearing does not drop the agents yet. The uid in the next reply decides: for the same
    // player the agents and the pending level-up view stay.
    pool.clearPlayerData();
    EXPECT_EQ(pool.getPlayerLevel(), 0);
    EXPECT_EQ(pool.getVessamorCount(), 1);
    reply(R"({"pc": {"uid": "one"}})");
    EXPECT_EQ(pool.getVessamorCount(), 1);
    EXPECT_EQ(pool.getNeedPlayerLevelUpView(), 2);

    screens.AddDialogForceStock(ScreenName::DialogResultBossChallenge);
    pool.clearPlayerData();
    // Another uid drops the agents, the guild, the level-up view and the stocked dialogs. The
    // world list and the joined state came before any player and survive.
    reply(R"({"pc": {"uid": "two"}})");
    EXPECT_EQ(pool.getVessamorCount(), 0);
    EXPECT_EQ(pool.getGuildIDForChat(), "");
    EXPECT_EQ(pool.getNeedPlayerLevelUpView(), 0);
    EXPECT_THAT(screens.GetStockDialogs(), testing::IsEmpty());
    EXPECT_EQ(pool.getWorldListAll().size(), 1u);
    EXPECT_TRUE(pool.isJoinedLine());

    // Servers may give her the same id in each of their worlds.
    reply(R"({"agents": [{"agent_id": "a"}]})");
    // The uid is the same this time, so the saved world alone must make her count as another
    // player.
    SettingSaveData::SaveWorldID(3);
    reply(R"({"pc": {"uid": "two"}})");
    EXPECT_EQ(pool.getVessamorCount(), 0);
}

TEST_F(Merge, AnnouncesWhatAReplyBrought) {
    auto& badges = heard<FooterEvent>();
    auto& warehouse = heard<SoukoChangeEvent>();
    auto& presents = heard<ScreenMissionReceiveToPresentBoxEvent>();
    using Menus = std::vector<int>;
    constexpr int TOP = FooterEvent::TOP, QUEST = FooterEvent::QUEST, CAMP = FooterEvent::JINEI,
                  GACHA = FooterEvent::GACHA, SOUKO = FooterEvent::SOUKO;
    struct {
        const char* reply;
        Menus badges;
        size_t warehouse, presents;
    } cases[] = {
        {R"({"pc": {"level": 1}})", {QUEST, SOUKO, TOP}, 0, 0},
        {R"({"equips": []})", {QUEST, SOUKO, TOP}, 0, 0},
        {R"({"items_deleted": [], "presents_modified": []})", {QUEST, SOUKO, TOP}, 1, 1},
        {R"({"equips_modified": []})", {QUEST, SOUKO, TOP, CAMP}, 1, 0},
        {R"({"agents": [], "items": []})", {QUEST, SOUKO, TOP, CAMP, GACHA}, 1, 0},
        {R"({"pc": {"level": 2}})", {QUEST, SOUKO, TOP, CAMP, GACHA}, 0, 0},
        {R"({"equips_deleted": ["x"]})", {QUEST, SOUKO, TOP, CAMP, GACHA}, 1, 0},
    };
    // The table is one running story. Menus join the badge list as their data arrives and do not
    // leave it again, so the last pc reply still sends all five. An empty list of changes is
    // enough to announce the warehouse or the presents.
    for (const auto& c : cases) {
        // The lists go on collecting, so they are emptied first to count the events of this one
        // reply.
        badges.clear(), warehouse.clear(), presents.clear();
        reply(c.reply);
        Menus menus;
        for (const FooterEvent& badge : badges) menus.push_back(badge.id);
        EXPECT_EQ(menus, c.badges) << c.reply;
        EXPECT_EQ(warehouse.size(), c.warehouse) << c.reply;
        EXPECT_EQ(presents.size(), c.presents) << c.reply;
    }
}

TEST_F(Merge, SaysHowTheBadgesAre) {
    std::map<int, int> modes;
    // Each event overwrites the mode of its menu, so the map holds the latest state.
    receive<FooterEvent>(bag, [&](const FooterEvent& badge) { modes[badge.id] = badge.mode; });
    visitShops();
    reply(R"({"battles": [{"battle_id": "1", "stage_id": 60001}],
              "battle": {"stage_list": {"stage": [{"id": 60001, "is_boss": 1}]}}})");
    pool.Check_ModifiedView(true);
    // at() throws if no badge came for this menu, where [] would quietly insert a 0.
    EXPECT_EQ(modes.at(FooterEvent::TOP), FooterEvent::OFF);
    EXPECT_EQ(modes[FooterEvent::QUEST], FooterEvent::QUESTBOSSON);
    EXPECT_EQ(modes[FooterEvent::GACHA], FooterEvent::OFF);
    // Stage 60001 comes again with its boss cleared, which turns the quest badge from QUESTBOSSON
    // to QUESTBOSSOFF.
    reply(R"({"pc": {"notify_dots": [4]}, "equips_modified": [],
              "battle": {"stage_list": {"stage": [{"id": 60001, "is_boss": 1, "boss_cleared": 1}]}}})");
    pool.Check_ModifiedView(true);
    EXPECT_EQ(modes[FooterEvent::QUEST], FooterEvent::QUESTBOSSOFF);
    EXPECT_EQ(modes[FooterEvent::GACHA], FooterEvent::ON);
    EXPECT_EQ(modes[FooterEvent::TOP], FooterEvent::ON);
}

TEST_F(Merge, KeepsTheFollowedValues) {
    std::vector<int64_t> money;
    pool.RP_RealMoneyCoin.on(bag, [&](int64_t value) { money.push_back(value); });
    reply(R"({"worlds": []})");
    EXPECT_EQ(pool.RP_PlayerName.value(), "");
    // Without any battle the stage is -1, not 0.
    EXPECT_EQ(pool.RP_StageId.value(), -1);
    reply(R"({"pc": {"name": "市長", "level": 7, "coin_s": 500},
              "payservices": [{"moneyfree": 30, "moneypay": 12}], "agents": [{}, {"agent_id": "b"}],
              "battles": [{"stage_id": 60002}], "battle": {"estimate": {"stage_id": 60003}}})");
    reply(R"({"pc": {"level": 7}})");
    reply(R"({"payservices": []})");
    // The 42 is 30 free plus 12 paid. The reply with only a level adds no entry, because an
    // unchanged value is not sent again, and an empty service list brings the sum back to 0.
    EXPECT_THAT(money, testing::ElementsAre(0, 42, 0));
    EXPECT_EQ(pool.RP_PlayerName.value(), "市長");
    EXPECT_EQ(pool.RP_PlayerLevel.value(), 7);
    EXPECT_EQ(pool.RP_GameMoney.value(), 500);
    EXPECT_EQ(pool.RP_VessamorCount.value(), 2);
    // The two stages have different sources: this one comes from the battles list, the next from
    // the estimate of the battle.
    EXPECT_EQ(pool.RP_CurrentStageId.value(), 60002);
    EXPECT_EQ(pool.RP_StageId.value(), 60003);
}

}  // namespace
