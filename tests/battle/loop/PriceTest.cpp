// Lives go on behind every question, and what the player has agreed to pay holds for it alone.
#include "battle/loop/LoopWorld.h"
#include "battle_view/menu/DialogSelectCostResource.h"
#include "battle_view/menu/QuestDialogs.h"
#include "records/replies/PvpRecords.h"

using namespace game;
using testing::HasSubstr;

namespace {

// Fragments of the refusals she reads: the price has risen, it is no longer free, she is short of
// tickets. They are matched as substrings, so the rest of each message may change.
constexpr const char *kRises = "値段が上がった", *kCosts = "無料ではなくなった",
                     *kNoTicket = "チケットが足りない";

struct Prices : LoopWorld {
    static constexpr int kTicket = 40801;

    // A VIP without rights, who has beaten the first bosses.
    Prices() {
        server->play("no_rights");
        logIn();
        begin();
        watch();
    }
    void sweep(int times) {
        while (times-- > 0) result(NetworkManager::callBossSoutou(kFirstStage, 1, 1));
    }
    // In the cases below, payment 0 comes with kTicket in the place of the price, and payment 1
    // with an amount, such as 80.
    void addRights(int payment, int price, int number) {
        result(NetworkManager::callAddBossbattle(payment, price, number));
    }
    void yes() {
        waitFor(ScreenName::DialogMultipurpose);
        pilot.tap("button_Type4_Yes");
    }
    // Waits for the notice to go as well, so that the next case can't take an old one for its own.
    void expectTold(const std::string& why) {
        waitFor(why, [&] { return shows("Text_Detail"); }, 30);
        EXPECT_THAT(ShellFixture::textOf("Text_Detail"), HasSubstr(why));
        waitFor("its end", [&] { return !shows("Text_Detail"); }, 2);
    }
    std::pair<int64_t, int32_t> purse() {
        return {pool.getRealMoneyCoin(), pool.getHaveBossChallengeTicketsNum()};
    }
};

// Runs each kind of live with each way to pay: the question is opened on one set of terms, the
// terms change under it, and her "yes" must then lead to a notice and to no call at all.
TEST_F(Prices, NothingIsSentOnOtherTermsThanSheWasAsked) {
    constexpr const char* kCost = ScreenName::DialogSelectCostResource;
    battle.Stop();
    // offer() reaches through pvp_tops, so the PvP list is asked for before its first use.
    result(NetworkManager::callPvpInfoList());
    // Writes the terms into the client's own pool. Bullets get no free count here, so a free one
    // is a price of 0: offer(1, 10) gives 1, 10 and 0, and offer(0, 20) gives 0, 20 and 20.
    auto offer = [&](int free, int price) {
        auto& daily = *pool.getPoolResult().battle->daily;
        auto& versus = pool.getPoolResult().pvp_tops->pvp_datas;
        daily.bossbattle_left_num_for_free = versus.live_left_num_for_free = free;
        daily.next_bossbattle_money = versus.next_live_money = price;
        daily.next_bullet_money = free ? 0 : price;
    };
    auto& items = pool.getPoolResult().items;
    const auto owned = items;
    for (auto type :
         {BattleType::Boss, BattleType::BossShortcut, BattleType::PvP, BattleType::FastQuest}) {
        for (auto [payment, why] : {std::pair(ExcuteType::FREE, kCosts),
                                    {ExcuteType::CRYSTAL, kRises},
                                    {ExcuteType::ITEM, kNoTicket}}) {
            SCOPED_TRACE(text(int(type), " ", why));
            const bool isFree = payment == ExcuteType::FREE, isTicket = payment == ExcuteType::ITEM;
            offer(isFree, 10);
            ScreenInformation live{.Type = type, .FunctionName = "ライブ", .PayingItem = 1};
            // A free live has no button to choose, so its question is opened directly. Both ways
            // end at the same yes-or-no dialog.
            if (isFree) {
                DialogSelectCostResource::GetDialogInstance(live)->CreateDialog(menu(), nullptr,
                                                                                payment);
            } else {
                screens.AddDialog(kCost, live);
                waitFor(kCost);
                pilot.tap(isTicket ? "itemExcuteButton" : "prismExcuteButton");
            }
            waitFor(ScreenName::DialogMultipurpose);

            // Counted once the question is open, so that only calls from her answer onwards can
            // upset the comparison.
            const size_t calls = server->asked().size();
            offer(0, 20);
            if (isTicket) items->clear(), pool.poolChanged();
            yes();
            expectTold(why);
            EXPECT_EQ(server->asked().size(), calls);
            EXPECT_FALSE(battle.IsReserveBoss());
            pilot.play(1);
            // If the choice of payment is still open, its ticket button must have followed the
            // pool and be disabled.
            if (isTicket && shows("itemExcuteButton")) EXPECT_FALSE(canTap("itemExcuteButton"));
            items = owned, pool.poolChanged();
            screens.RemoveScreen(kCost);
            waitFor(ScreenName::Quest);
        }
    }
}

TEST_F(Prices, ABookedBossIsFoughtForNoMoreThanWasAgreed) {
    start(bag, dismiss(ScreenName::DialogResultBossChallenge));
    struct Case {
        const char* payment;  // none: she is free
        std::function<void()> meanwhile;
        const char* told;  // null: she is fought
    };
    // The order matters, as the cases share one account. The five rights bought in the second make
    // the third free, its five sweeps use them up, and so the fourth has to be paid for again.
    const Case cases[] = {
        {"prismExcuteButton", [&] { sweep(2); }, kRises},
        {"itemExcuteButton", [&] { addRights(0, kTicket, 5); }, kNoTicket},
        {nullptr, [&] { sweep(5); }, kCosts},
        {"prismExcuteButton", [&] { addRights(1, 80, 2); }, nullptr},  // it is free now
    };
    for (const auto& [payment, meanwhile, told] : cases) {
        SCOPED_TRACE(told ? told : "cheaper");
        waitFor(ScreenName::Quest);
        pilot.play(1);
        pilot.tap("bossBattleButton");
        if (payment) pilot.tap(payment);
        yes();
        waitFor("the booking", [&] { return battle.IsReserveBoss(); });
        waitFor(ScreenName::Quest);
        meanwhile();
        // Taken after the change of terms, so that what the change itself has cost doesn't count.
        const auto before = purse();
        hurry();
        if (told) expectTold(told);
        awaitLive();
        EXPECT_EQ(battle.isAgainstBoss(), !told);
        EXPECT_EQ(purse(), before);
        EXPECT_EQ(menu().bossChallenge(),
                  told ? BattleMenu::BossChallenge::Possible : BattleMenu::BossChallenge::Reserved);
    }
    // awaitLive() closes network failures without a word, so their number is checked here.
    EXPECT_EQ(messages, 0);
}

}  // namespace
