/*
 * Checks the order in which gachas are shown and how login bonuses are sorted into kinds, closed,
 * carried over to the next login and presented by a character. A bonus comes from the server with
 * only a `cause`, which is the ID of a loginbonus row, so master() has to load the tables before
 * its kind can be told. ResetLoginBonus() takes that same cause.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"

using namespace game;
using testing::ElementsAre;
using testing::EndsWith;

namespace {

using Gachas = PoolFixture;
using LoginBonuses = PoolFixture;

TEST_F(Gachas, AreShownInTheirOrder) {
    reply(
        R"({"gacha_lot": {"titles": [{"id": 1, "gra": {"order": 5}}, {"id": 2, "gra": {"order": 9}}, null,
                                       {"id": 3, "gra": {"order": 5}}, {"id": 4, "gra": {"order": -1}}]}})");
    pool.setSortedListGachaTitle(pool.getPoolResult().gacha_lot->titles);
    std::vector<int> ids;
    for (const auto& title : pool.SortedListGachaTitle()) ids.push_back(title->id);
    // The greatest `order` comes first: 9, 5, 5, -1. Of the two with 5, title 3 goes before title
    // 1, which stood earlier in the reply. The null entry is dropped.
    EXPECT_THAT(ids, ElementsAre(2, 3, 1, 4));
}

TEST_F(LoginBonuses, AreOfFourKinds) {
    EXPECT_FALSE(pool.isNormalLoginBonusOpen());
    // trigger_type and style together make the kind: trigger 1 is normal with style 1 and start
    // with style 2, while 2 is comeback and 5 is birthday with or without a style. Trigger 3
    // belongs to none of the four, nor does cause 9, which has no row.
    master(
        R"({"loginbonus": [{"ID": 1, "trigger_type": 1, "style": 1}, {"ID": 2, "trigger_type": 1, "style": 2},
                              {"ID": 3, "trigger_type": 2, "style": 1}, {"ID": 4, "trigger_type": 3, "style": 1},
                              {"ID": 5, "trigger_type": 5, "style": 2}, {"ID": 6, "trigger_type": 5}]})");
    auto open = [&] {
        std::string kinds;
        if (pool.isNormalLoginBonusOpen()) kinds += "normal ";
        if (pool.isStartDashLoginBonusOpen()) kinds += "start ";
        if (pool.isComebackLoginBonusOpen()) kinds += "comeback ";
        if (pool.isBirthdayLoginBonusOpen()) kinds += "birthday ";
        return kinds;
    };
    std::pair<int, const char*> cases[] = {{1, "normal "}, {2, "start "},    {3, "comeback "},
                                           {4, ""},        {5, "birthday "}, {9, ""}};
    for (auto [cause, kinds] : cases) {
        reply(engine::text(R"({"loginbonus_get": [null, {"cause": )", cause, "}]}"));
        EXPECT_EQ(open(), kinds) << cause;
    }

    reply(
        R"({"loginbonus_get": [{"cause": 1, "pos": 4}, {"cause": 5}, {"cause": 6}, {"cause": 5}]})");
    EXPECT_EQ(pool.getNormalLoginBonusData()->pos, 4);
    // One reset removes both bonuses with cause 5. If the second stayed, a birthday bonus would
    // still be open after the reset of 6.
    pool.ResetLoginBonus(5);
    EXPECT_EQ(pool.getBirthdayLoginBonusData()->cause, 6);
    pool.ResetLoginBonus(6);
    EXPECT_EQ(open(), "normal ");
}

TEST_F(LoginBonuses, ThatWerentClosedComeAgainAtTheNextLogin) {
    master(
        R"({"loginbonus": [{"ID": 1, "trigger_type": 1, "style": 1}, {"ID": 2, "trigger_type": 1, "style": 2},
                              {"ID": 3, "trigger_type": 2}, {"ID": 5, "trigger_type": 5, "style": 2}, {"ID": 6, "trigger_type": 5}]})");
    // Clearing the player's data first makes this a new login, so what is found afterwards and
    // wasn't in `bonuses` was carried over.
    auto logIn = [&](const char* player, const char* bonuses) {
        pool.clearPlayerData();
        reply(engine::text(R"({"pc": {"uid": ")", player, R"("}, "loginbonus_get": [)", bonuses,
                           "]}"));
        std::vector<int> causes;
        for (const auto& bonus : pool.pooled(&data::responsebody::loginbonus_get))
            causes.push_back(bonus->cause);
        return causes;
    };
    logIn("she", R"({"cause": 1}, {"cause": 2}, {"cause": 3}, {"cause": 5})");
    pool.ResetLoginBonus(3);
    EXPECT_THAT(logIn("she", ""), ElementsAre(1, 2, 5));
    // New bonuses come first, then those left over. The old 1 gives way to the new 1 and the old
    // birthday bonus 5 to 6, which is of the same kind; only 2 has no successor and stays.
    // Leftovers belong to a uid, so another player gets none.
    EXPECT_THAT(logIn("she", R"({"cause": 1}, {"cause": 6})"), ElementsAre(1, 6, 2));
    EXPECT_THAT(logIn("another", ""), ElementsAre());
}

TEST_F(LoginBonuses, ArePresentedByCharacters) {
    EXPECT_EQ(pool.ChoiceLoginBonusVessamorID(), 0);
    master(R"({"agent": [{"ID": 10002, "name": "桜", "stand_gra_asset_id": "S2"}],
               "agent_detail": [{"ID": 10001}, {"ID": 10002, "loginbonus_usable_chara": 1, "usable_years_old": 1,
                                 "normal_loginbonus_serif1": "n1", "comeback_loginbonus_serif1": "c1",
                                 "birthday_loginbonus_voice": ["v16", "v17"]}]})");
    // 10001 has no loginbonus_usable_chara and can't be chosen, which leaves one candidate and a
    // certain result.
    EXPECT_EQ(pool.ChoiceLoginBonusVessamorID(), 10002);
    EXPECT_THAT(pool.getNormalLoginBonusChara(10002), EndsWith("/l/S2.png"));
    EXPECT_EQ(pool.getNormalLoginBonusCharaSerif(10002), "n1");
    EXPECT_EQ(pool.getComebackLoginBonusCharaSerif(10002), "c1");
    EXPECT_EQ(pool.getNormalLoginBonusCharaSerif(10009), "");

    data::SD_Loginbonus birthday;
    EXPECT_EQ(pool.getBirthdayLoginBonusCharaVoice(birthday), "");
    birthday.agent_id = 10002;
    // The second of the two voices is chosen; before agent_id was set there was none.
    EXPECT_EQ(pool.getBirthdayLoginBonusCharaVoice(birthday), "v17");
    EXPECT_EQ(pool.getBirthdayLoginBonusCharaName(birthday), "桜");
}

}  // namespace
