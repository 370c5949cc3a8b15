/*
 * Checks what the pool tells about the player: level and power texts, the choice of a world,
 * linked accounts, and the name, pictures and numbers of an item. Texts and master rows are set
 * first, then replies arrive, then the pool is asked. The world test is one long story in which
 * the saved world and each new list act together, so its steps can't be reordered.
 */
#include "pool/PoolFixture.h"
#include "records/replies/PlayerRecords.h"

using namespace game;

namespace {

struct Player : PoolFixture {
    // Each id is followed by a blank, the last one too, so the expected texts end with one.
    static std::string ids(const PlayerQueries::Worlds& worlds) {
        std::string list;
        for (const auto& world : worlds) list += std::to_string(world->id) + " ";
        return list;
    }
    void texts(std::string_view table) { TextManager::instance().SetTable(table); }
};

// Before any reply each getter must still answer with something a screen can show: an empty text,
// a zero, or a null for the VIP flags.
TEST_F(Player, IsNobodyAtFirst) {
    EXPECT_EQ(pool.getPlayerName(), "");
    EXPECT_EQ(pool.getGameMoney(), 0);
    EXPECT_EQ(pool.getRealMoneyCoin(), 0);
    EXPECT_EQ(pool.getItemHaveNum(99900), 0);
    EXPECT_EQ(pool.getPlayerDetail_TotalPowerText(TYPE_HOUCHI), "0");
    EXPECT_EQ(ids(pool.getWorldListAll()), "");
    EXPECT_EQ(pool.chooseDefaultWorldID(), 0);
    EXPECT_FALSE(pool.isNewWorld());
    EXPECT_EQ(pool.getJoinedLineID(), "");
    EXPECT_EQ(pool.getSDVipFlagData(0), nullptr);
}

TEST_F(Player, SeesWhatALevelNeeds) {
    texts("PLAYER_NEXTRANK_EXP_V,あと{0}\n");
    // The next level's first sumexp is the goal: 12000 - 500 = 11,500. The second number, 5, plays
    // no part.
    master(R"({"explevel": [{"level": 1, "sumexp": [0]}, {"level": 2, "sumexp": [12000, 5]}]})");
    reply(R"({"pc": {"level": 1, "exp": 500}})");
    EXPECT_EQ(pool.getPlayerExp_string(), "あと11,500");
    reply(R"({"pc": {"level": 2}})");
    // There is no row for level 3, so a dash takes the place of the number.
    EXPECT_EQ(pool.getPlayerExp_string(), "あと-");
}

TEST_F(Player, SeesThePowerOfItsTeams) {
    // The total comes from the player's own allpower, while the raid's comes from the team with id
    // 2. The team without an id must not be taken for another one, so pvp shows 0.
    reply(
        R"({"pc": {"allpower": 1234567}, "teams": [{"epower": 1}, {"team_id": "2", "epower": 2500}]})");
    EXPECT_EQ(pool.getPlayerDetail_TotalPowerText(TYPE_HOUCHI), "1,234,567");
    EXPECT_EQ(pool.getPlayerDetail_TotalPowerText(TYPE_RAID), "2,500");
    EXPECT_EQ(pool.getPlayerDetail_TotalPowerText(TYPE_PVP), "0");
}

TEST_F(Player, ChoosesItsWorld) {
    texts("WORLDTAPGUIDE_NEWGAME,first\nWORLDTAPGUIDE_NEWWORLD,new\nWORLDTAPGUIDE_NORMAL,go\n");
    reply(
        R"({"worlds": [{"id": 3, "newer": 1, "uptime": 600}, {"id": 1, "newer": 1, "uptime": 600}]})");
    EXPECT_TRUE(pool.isNewWorld());
    // No world has a login time yet, which makes this a first game rather than just a new world.
    EXPECT_EQ(pool.getWorldTapGuideText(), "first");

    reply(R"({"worlds": [{"id": 2, "name": "港", "logintime": 500}, {"id": 4, "logintime": 500},
                         {"id": 3, "logintime": 550}, {"id": 1, "newer": 1, "uptime": 600}]})");
    EXPECT_EQ(ids(pool.getWorldListAll()), "1 2 3 4 ");
    // Latest login first: 3 at 550, then 2 and 4, which share 500 and go by id. World 1 was never
    // entered and is missing.
    EXPECT_EQ(ids(pool.getWorldListRecent()), "3 2 4 ");
    // The world marked as newer is preferred to those already played.
    EXPECT_EQ(pool.chooseDefaultWorldID(), 1);
    EXPECT_EQ(pool.getWorldTapGuideText(), "new");
    EXPECT_EQ(pool.getWorldName(), "");
    SettingSaveData::SaveWorldID(2);
    EXPECT_EQ(pool.getWorldName(), "港");
    EXPECT_TRUE(pool.checkLoginedWorld());
    EXPECT_TRUE(pool.checkSelectedWorld(2));

    reply(R"({"worlds": [{"id": 2, "logintime": 700}, {"id": 1, "newer": 1, "uptime": 600}]})");
    // World 1 is still marked as newer, but the last login at 700 is later than its uptime of 600,
    // and the ordinary text is expected.
    EXPECT_EQ(pool.getWorldTapGuideText(), "go");

    // Hers has closed, and perhaps only for a while.
    reply(R"({"worlds": [{"id": 3, "logintime": 550}, {"id": 4, "logintime": 600},
                         {"id": 1, "newer": 1}]})");
    // The saved 2 isn't listed. World 4 has the latest login, 600 against 550, and goes before the
    // newer world 1.
    EXPECT_EQ(pool.getWorldID(), 4);
    EXPECT_TRUE(pool.checkLoginedWorld());
    reply(R"({"worlds": [{"id": 3}, {"id": 1, "newer": 1}]})");
    // Without any login the newer world is taken, although 3 stands first.
    EXPECT_EQ(pool.getWorldID(), 1);
    reply(R"({"worlds": []})");
    // The saved id was never overwritten by the replacements above, so with an empty list 2 comes
    // back.
    EXPECT_EQ(pool.getWorldID(), 2);
    reply(R"({"pc": {"uid": "one"}, "worlds": [{"id": 3}]})");
    // Once the reply has a uid, the saved world holds even if the list doesn't name it.
    EXPECT_EQ(pool.getWorldID(), 2) << "she is there";
}

TEST_F(Player, FindsItsLinkedAccounts) {
    // The accounts are searched in order, past the one without links. The first match wins, so
    // line:8 hides line:9, and the prefix stays in the result.
    reply(
        R"({"gamedata": [{"hwsns": []}, {"hwsns": ["twitter:7", "line:8"]}, {"hwsns": ["line:9"]}]})");
    EXPECT_EQ(pool.getJoinedTwitterID(), "twitter:7");
    EXPECT_EQ(pool.getJoinedLineID(), "line:8");
}

TEST_F(Player, ShowsItemsOfEveryKind) {
    master(R"({
        "agent": [{"ID": 10001, "icon_asset_id": "10_0001_0401"}],
        "skill": [{"ID": 15001, "name": "応援", "gra_id": 3}],
        "equip": [{"ID": 20001, "name": "駅", "icon128_asset_id": "E", "rarity": 5, "equip_rank": 12}],
        "item": [{"ID": 11001, "name": "かけら", "icon_asset_id": "P"},
                 {"ID": 30001, "name": "駅の設計図", "icon_asset_id": "B", "rarity": 2, "piece_num": 8},
                 {"ID": 70001, "name": "宝石", "lvl": 4, "icon_asset_id": "J"},
                 {"ID": 99900, "name": "ゴールド", "icon_asset_id": "G"},
                 {"ID": 40001, "usage": 1}, {"ID": 40002, "usage": 12},
                 {"ID": 40003, "usage": 12, "nested": [{"item_type": 20, "num": 9}, {"item_type": 6, "num": 1}]},
                 {"ID": 40004, "usage": 12, "nested": [{"item_type": 20, "num": 9}, {"item_type": 30, "num": 1}]},
                 {"ID": 40005, "usage": 12, "nested": [{"item_type": 20, "num": 9}]}]})");
    // The type follows from the id, even without a row: 10003 is still of type 1 and 20002 of type
    // 4. A missing name becomes the id itself. An agent without a row gets a picture made from its
    // number, 10003 giving 03, while other unknown items get none. The frames of 20001 and 30001
    // end in their rarity, 5 and 2. Pieces are the row's piece_num for 30001, but 120 for 11001,
    // whose row names none.
    struct {
        int32_t id;
        int32_t type;
        std::string name, icon, frame;  // the pictures by what they are called
        int32_t rarity, pieces, rank;
    } cases[] = {
        {10001, 1, "10001", "Chara/icon/10_0001_0401", "28_0003_0009", 0, 0, 0},
        {10003, 1, "10003", "Chara/icon/thumb_chara_03", "28_0003_0009", 0, 0, 0},
        {11001, 2, "かけら", "Icon/128/P", "28_0003_0009", 0, 120, 0},
        {15001, 3, "応援", "Chara/icon/thumb_chara_3", "", 0, 0, 0},
        {20001, 4, "駅", "Icon/128/E", "28_0003_0005", 5, 0, 12},
        {30001, 5, "駅の設計図", "Icon/128/B", "28_0003_0002", 2, 8, 0},
        {99900, 6, "ゴールド", "Icon/128/G", "28_0003_0010", 0, 0, 0},
        {70001, 9, "宝石", "Icon/128/J", "28_0003_0010", 0, 0, 4},
        {55555, 7, "55555", "", "", 0, 0, 0},
        {20002, 4, "20002", "", "", 0, 0, 0},
        {-1, 0, "-1", "", "", 0, 0, 0},
    };
    auto picture = [](const std::string& path) {
        // An empty path must stay empty instead of becoming a folder with nothing in it.
        return path.empty() ? "" : "Assets/ToAssetBandle/ConvertResources/Images/" + path + ".png";
    };
    for (const auto& c : cases) {
        ITEMICONDATA icon = pool.getItemIconDataByItemID(c.id);
        EXPECT_EQ(icon.type, c.type) << c.id;
        EXPECT_EQ(icon.name, c.name) << c.id;
        EXPECT_EQ(icon.icon_path, picture(c.icon)) << c.id;
        EXPECT_EQ(icon.raritywaku_path, picture(c.frame.empty() ? "" : "Icon/bg/" + c.frame))
            << c.id;
        EXPECT_EQ(icon.rarity, c.rarity) << c.id;
        EXPECT_EQ(icon.piece_num, c.pieces) << c.id;
        EXPECT_EQ(icon.rank, c.rank) << c.id;
    }
    // Where a list of rewards has them.
    std::vector<int32_t> priorities;
    for (int32_t id = 40001; id <= 40005; ++id) {
        priorities.push_back(pool.getItemIconDataByItemID(id).priority);
    }
    // Item type 20 changes nothing: 40005 has only that and gets the same 1 as 40002, which has no
    // contents. The second entry makes the difference, type 6 giving 0 and type 30 giving 3, so
    // looking at the first alone isn't enough.
    EXPECT_THAT(priorities, testing::ElementsAre(2, 1, 0, 3, 1));
}

}  // namespace
