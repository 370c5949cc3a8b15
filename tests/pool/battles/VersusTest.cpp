/*
 * Checks what the pool shows of battles against other players and between guilds. Replies supply
 * logs, rankings and points, master tables supply tickets, prices and rewards, and the tests also
 * pin the answers given before either has come. The guild ranking differs in that the pool fills
 * it with made-up rows and takes only the player's own guild from a reply.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/PvpRecords.h"

using namespace game;
using testing::ElementsAre;

namespace {

using Versus = PoolFixture;

TEST_F(Versus, TellsWhetherThePlayerRose) {
    // A line holds a key, a comma and the text, in which {0} is replaced by the rank. The up and
    // down texts differ, so the cases below can tell the direction from the string alone.
    TextManager::instance().SetTable(
        "VSLIVEREWARD_CHANGERANK_UNITBEFORE,{0}位\nVSLIVEREWARD_CHANGERANK_UNITAFTERUP,上{0}\n"
        "VSLIVEREWARD_CHANGERANK_UNITAFTERDOWN,下{0}\n");
    EXPECT_FALSE(pool.isPVPResultRankUp());
    EXPECT_EQ(pool.getPVPResultRankAfter(), "");
    EXPECT_EQ(pool.getPVPResultRate(), "");
    // A smaller rank is better, and the ranks decide before is_win does: 10 to 12 is a fall
    // despite a win, and 12 to 10 a rise despite a loss. Only for equal ranks, 7 and 7, does
    // is_win choose the text.
    struct {
        int before, after, isWin;
        const char* text;
    } cases[] = {{7, 7, 1, "上7"}, {7, 7, 0, "下7"}, {10, 12, 1, "下12"}, {12, 10, 0, "上10"}};
    for (const auto& c : cases) {
        reply(text(R"({"pvp_logs": {"is_win": )", c.isWin, R"(, "before_atk_pvp_rank": )", c.before,
                   R"(, "new_atk_pvp_rank": )", c.after, "}}"));
        EXPECT_EQ(pool.getPVPResultRankAfter(), c.text);
        EXPECT_EQ(pool.getPVPResultRankBefore(), text(c.before, "位"));
    }
}

TEST_F(Versus, ListsTheOthers) {
    reply(
        R"({"pvp_tops": {"superiors_user": [{"rank": 1}], "anteroposterior_user": [{"rank": 8}, {"rank": 9}]}})");
    // The INIT tab shows the same list as TOP, the superiors, and SELF shows the neighbours in
    // rank.
    EXPECT_EQ(pool.getPvpRankingListWithFilter(pool.PVPTOP_TAB_INIT).size(), 1u);
    EXPECT_EQ(pool.getPvpRankingListWithFilter(pool.PVPTOP_TAB_TOP).size(), 1u);
    EXPECT_EQ(pool.getPvpRankingListWithFilter(pool.PVPTOP_TAB_SELF).size(), 2u);
}

TEST_F(Versus, CountsTicketsAndPoints) {
    reply(R"({"items": [{"item_id": "40601", "num": 3}]})");
    EXPECT_EQ(pool.getHavePvpTicket(), 0);  // this game has none
    EXPECT_EQ(pool.getPVPShopPoint(), 0);
    EXPECT_EQ(pool.getPVPRemainLiveCountAddPrice(), 0);
    master(R"({"item": [{"ID": 40601}], "shop_product": [{"ID": 22, "price": 20}]})");
    reply(R"({"pvps": [{"pvp_id": "1", "pvp_point": 70}, {"pvp_id": "2", "pvp_point": 5}]})");
    // The 3 tickets were sent before the item had a master row; they were kept and count as soon
    // as the row exists.
    EXPECT_EQ(pool.getHavePvpTicket(), 3);
    // Only one entry is read, so the result is 70 and not the sum of 75.
    EXPECT_EQ(pool.getPVPShopPoint(), 70);
    EXPECT_EQ(pool.getPVPRemainLiveCountAddPrice(), 20);
}

TEST_F(Versus, ShowsWhatBattlesOfGuildsWillBe) {
    using League = VersusQueries::GVG_LEAGUE_TYPE;
    // The rows pin the edges: in CHALLENGE rank 4 rises and 5 doesn't, in STAR rank 5 falls and 4
    // doesn't. STAR at rank 9 is outside the zone too.
    struct {
        League league;
        int rank;
        bool isUp, isDown;
    } cases[] = {{League::CHALLENGE, 4, true, false},  {League::CHALLENGE, 5, false, false},
                 {League::STAR, 5, false, true},       {League::STAR, 4, false, false},
                 {League::CHALLENGE, 6, false, false}, {League::STAR, 9, false, false}};
    for (auto [league, rank, isUp, isDown] : cases) {
        EXPECT_EQ(pool.isGvgUpZone(league, rank), isUp) << rank;
        EXPECT_EQ(pool.isGvgDownZone(league, rank), isDown) << rank;
    }

    auto ranking = pool.getGvgRankingData();
    ASSERT_EQ(ranking.size(), 10u);
    EXPECT_EQ(ranking[0].name, "");  // without a guild
    reply(R"({"union": {"our": [{"org_id": "g7", "name": "花火"}]}})");
    ranking = pool.getGvgRankingData();
    // Row 0 is the player's guild and the rest are numbered dummies. Wins run down as ranks go up,
    // from rank 1 with 9 wins to rank 10 with none.
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(ranking[i].name, i == 0 ? "花火" : text("ダミーグループ", i));
        EXPECT_EQ(ranking[i].currentRank, i + 1);
        EXPECT_EQ(ranking[i].currentWinCount, 9 - i);
    }
    EXPECT_EQ(pool.getGvgGroupInfo()[0].id, "g7");
    EXPECT_EQ(pool.getEntryGvgInfoParam().entryState,
              VersusQueries::GVG_ENTRY_STATE::ALREADY_ENTRY);

    master(R"({"gvg_reward": [{"ID": 1, "league": 2, "tab": 1}, {"ID": 2, "league": 1, "tab": 1},
                              {"ID": 3, "league": 2, "tab": 2}, {"ID": 4, "league": 2, "tab": 1}]})");
    std::vector<int> rewards;
    // Both arguments must match, league first and then tab: reward 2 fails on the league and 3 on
    // the tab. The table's order is kept.
    for (auto* reward : pool.getGvgLiveReward(2, 1)) rewards.push_back(reward->ID);
    EXPECT_THAT(rewards, ElementsAre(1, 4));
}

}  // namespace
