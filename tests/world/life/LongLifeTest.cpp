// A new player's diary. After every line the pool has been held against the server; see Newcomer.h.
#include <gmock/gmock.h>

#include "play/Ledger.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "shell/screens/ScreenName.h"
#include "world/life/Habits.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

constexpr int32_t kGachaTicket = 40301, kFan = 40901;

// One life told in days. Each day builds on what the days before left in the pool, on the server
// and in the counts of answered screens, so they can't be run alone or in another order.
struct LongLife : testing::Test, world::Habits {
    LongLife() : Habits(world::Lockstep::kNoon + std::chrono::days(8)) {}  // May the 18th

    int rank() const { return pool().getPlayerLevel(); }
    int64_t prisms() const { return pool().getRealMoneyCoin(); }
    // lookOnUntil() only watches and answers nothing, so whatever the rise brings up is still
    // unanswered on return. The rank to beat is taken when the wait begins.
    void lookOnUntilHerRankRises() {
        lookOnUntil("a rank-up", [this, before = rank()] { return rank() > before; }, 600);
    }

    void sunday() {
        startTheGame();
        playTheTutorial();
        EXPECT_EQ(girls(), 4);
        EXPECT_EQ(timesAnswered(ScreenName::LoginStartDashBonus), 1);

        // Over her first capsules a live ends and raises her rank. The show waits for home.
        inATunnel([&] { beginToDraw("mButtonGacha_x1"); });
        lookOnUntilHerRankRises();
        // The rise must not push the capsules aside; only the way home, just below, may show and
        // answer it.
        EXPECT_EQ(front(), ScreenName::Gacha);
        goHome();
        EXPECT_EQ(timesAnswered(ScreenName::LevelUp), 1);
        collectRewards();
        EXPECT_TRUE(challengeTheBoss());

        // She thinks about a purchase for so long that her rank rises again.
        goHome();
        tap({"btn_Charge1", "ScreenCharge/mButtonBuy", kYes});
        // Counted only now, because the boss and the rewards may have raised her rank as well. The
        // one rise after this line is what the check below expects.
        int rankUps = timesAnswered(ScreenName::LevelUp);
        lookOnUntilHerRankRises();
        // In the tunnel each tap has its next answer lost, so the payment has to survive retries
        // and still bring its 60 prisms just once.
        inATunnel([&] { tap({"mButtonPay", kOk, "ScreenCharge/mButtonOk"}); });
        settle();
        EXPECT_EQ(pool().getRealMoneyCoin_Yusyou(), 60);
        EXPECT_EQ(timesAnswered(ScreenName::LevelUp), rankUps + 1);
        EXPECT_EQ(timesAnswered(ScreenName::VipLevelUp), 1);

        lookAfterTheGirls();
        takeTheBulletLive();
        lookAfterTheGirls();
        EXPECT_TRUE(challengeTheBoss());

        // The third boss has a story, and so lets her finish with the gacha first.
        bookTheBoss();
        beginToDraw("mButtonGacha_x1");
        // play() lets 150 seconds pass without answering anything, so the booked boss has every
        // chance to start too early.
        fingers().play(150);
        EXPECT_FALSE(live().isAgainstBoss());
        // Taken before she goes home, since the story may already be answered on the way. However
        // many pages it has, an unbroken story counts once.
        int stories = timesAnswered(ScreenName::Adventure);
        goHome();
        EXPECT_TRUE(seeTheBossThrough());
        EXPECT_EQ(timesAnswered(ScreenName::Adventure), stories + 1);
        collectRewards();
    }

    void monday() {
        // The result of her absence is answered inside comeBackAfter(), so the count has to be
        // taken before it.
        int results = timesAnswered(ScreenName::LeftedResult);
        comeBackAfter(20h);
        EXPECT_EQ(timesAnswered(ScreenName::LeftedResult), results + 1);
        EXPECT_TRUE(pool().isRaidBattleJoinLevel()) << "the last thing to open";

        joinTheBeginnersGuild();
        server().next("chat_dropped");
        goTo(Chat);
        fingers().play(10);
        tap({"buttonchannelguild"});
        write("inputfield", "はじめまして！");
        tap({"buttonsend"});
        // The two texts may stand on different labels; it is enough that both are shown.
        waitFor("her line", [&] { return reads("はじめまして！") && reads("ひだまり"); });

        // The day's bonus was ten tickets.
        int64_t tickets = pool().getItemHaveNum(kGachaTicket);
        draw("mButtonGacha_x10");
        // Draws of ten must be paid with tickets, one for each: a start of 10 would end at 0.
        EXPECT_EQ(pool().getItemHaveNum(kGachaTicket), tickets - 10);
        lookAfterTheGirls();
        meltSpareBuildings();
        danceAgainstARival();
        EXPECT_TRUE(challengeTheBoss());
        EXPECT_TRUE(challengeTheBoss());

        // A raid is found while she reads a story again, and is told of after its last page.
        goTo(More);
        tap({"Btn_Story", "image_MainBack", "image_MainBack"});
        server().order("raid", 0);
        server().next("lost", "battle/end");
        // Watching without answering keeps the story on its page while the raid is found. The wait
        // also ends if the story gives way too early.
        lookOnUntil("a raid", [&] {
            return pool().getNeedRaidDiscoveryView() || front() != ScreenName::Adventure;
        });
        // From here the pages are tapped on by waitFor(). It looks for the news before it answers,
        // so the news is still in front when the story is checked to be gone.
        waitFor("the news", [] { return front() == ScreenName::RaidDiscovery; });
        EXPECT_FALSE(sees(ScreenName::Adventure));
        danceAtTheRaid();
        collectRewards();
    }

    // The game has stayed open over night, and she plays on the train.
    void tuesday() {
        // The game isn't closed here, so it has to notice the new day by itself and send her to
        // the title, which logInAgain() waits for.
        putThePhoneAway(23h);
        logInAgain();
        // Counted after the new login, so that only the failures of the tunnel are measured. At
        // least 16 must follow, or the losses didn't reach the calls.
        int failures = timesAnswered(ScreenName::DialogNetworkError);
        inATunnel([&] {
            goHome();
            tap({"Btn_RaidOn", "btn_Tab_Finished", "button_GetReward", "button_Done"});
            goHome();
            tap({"Btn_Shop", "mButtonUpdate", kYes});
            buyAtTheBazaar();
            draw("mButtonGacha_x1");
            takeTheBulletLive();
            lookAfterTheGirls();
            meltSpareBuildings();
            danceAgainstARival();
            EXPECT_TRUE(challengeTheBoss());
            collectRewards();
        });
        EXPECT_GT(timesAnswered(ScreenName::DialogNetworkError), failures + 15);
        EXPECT_GT(pool().getItemHaveNum(kFan), 0) << "from the raid";
        // She met one rival on Monday and one today. A third would mean that a repeated call was
        // counted twice.
        EXPECT_EQ(pool().pooled(&data::responsebody::pvps).at(0)->live_count, 2);
        EXPECT_GE(girls(), 5) << "a whole team";
    }

    void wednesday() {
        comeBackAfter(24h);
        int64_t before = prisms();
        tap({"Btn_FestivalOn"});
        // The six gifts are taken one after another, and each dialogue must be closed before the
        // next button can be reached.
        for (int step = 1; step <= 6; ++step) tap({"buttonReceipt", "DialogItemGet/buttonOk"});
        waitFor("its end", [&] { return sees("textFinished"); });
        EXPECT_GE(prisms(), before) << "she only had to have them";
    }

    void threeWeeksLater() {
        for (int day = 1; day <= 2; ++day) {
            // The first absence is 21 * 24 = 504 hours, the second a single day. The count runs
            // over all games of this life, so it equals the day: 1, then 2.
            comeBackAfter(day == 1 ? 21 * 24h : 24h);
            EXPECT_EQ(timesAnswered(ScreenName::LoginComebackBonus), day);
        }
    }
};

// The days run in the order of the diary. The list of methods at the end is gathered when a game
// is closed, so a call made only in the last, still open game wouldn't be in it.
TEST_F(LongLife, FromTheFirstLogoToTheFestival) {
    sunday();
    monday();
    tuesday();
    wednesday();
    threeWeeksLater();

    // Her habits pass over what isn't offered, but each has had its day.
    for (const char* method :
         {"agent/eatexp", "agent/attach_all", "jewel/attachbulk", "mission/get",
          "presentbox/receipts", "shop/buy_item", "molding/molding_equips"})
        EXPECT_THAT(methodsOfEarlierGames(), testing::Contains(method));
}

TEST(Ledger, NamesEveryDifference) {
    TemporaryFolder folder;
    world::SampleGame::forgetEarlierGames();
    world::SampleGame city({.folder = folder.path()});
    world::SamplePlayer(city).logIn();
    // Right after the login the two sides agree, so each line reported below comes from the
    // changes made here.
    EXPECT_THAT(world::differencesFromServer(folder / "server"), testing::IsEmpty());

    // A reference into the pool itself: the writes below change only the client's side and leave
    // the server's folder as it was.
    data::responsebody& pooled = city.client.pool.getPoolResult();
    pooled.pc->coin_m = 7;
    // Items are matched by their id. Changing 40401 to 1 therefore gives two lines, one for each
    // side, and not one changed field.
    pooled.items->front()->item_id = "1";
    pooled.agents->front()->awaken = 2;
    EXPECT_THAT(world::differencesFromServer(folder / "server"),
                testing::ElementsAre("pc: coin_m is 7 in the pool, 0 on the server",
                                     "items 1: only in the pool", "items 40401: only on the server",
                                     "agents a10001: awaken is 2 in the pool, 0 on the server"));
}

}  // namespace
