/*
 * Checks the gacha rules against the test server without opening the gacha screen: which cost is
 * offered, what the guarantee note says, which orders are refused and what a draw must bring. The
 * fixture sends its orders through NetworkManager and returns the draw from the reply, or closes
 * the network dialog and reports a refusal. Prisms, items and records are read from the shared
 * pool, so the draws within a test build on one another and their order matters.
 */
#include <gmock/gmock.h>

#include "records/master/MasterData.h"
#include "shop/gacha/GachaOffer.h"
#include "shop/gacha/GachaWorld.h"

using namespace game;

namespace {

using Cost = data::gacha_consume_t;
// Ids as a cost carries them: the negative ones are the free draw and prisms, the others are items
// that she holds.
constexpr int32_t kFree = -2, kGem = -1, kTicket = 40301, kEquipTicket = 40701, kFan = 40901;

// She has some 12,000 prisms, 4 and 12 tickets, and 20 fans.
struct Draws : GachaWorld {
    Draws() { become("drawer"); }

    auto titles() { return result(call(NetworkManager::callGachaCurrent))->gacha_lot->titles; }
    data::response_gacha draw(int id, int count, int item, int price) {
        return *result(call(NetworkManager::callGachaExecution, id, count, item, price))->gacha_lot;
    }
    bool isRefused(int id, int count, int item, int price) {
        // A refusal leaves the call waiting behind its dialog, so either sign counts as an answer.
        // True is returned only once the dialog is closed and the call has ended, so the next
        // order starts with nothing in front.
        auto run = start(bag, call(NetworkManager::callGachaExecution, id, count, item, price));
        waitFor("an answer", [&] { return run->isDone() || shows("DialogNetworkError"); });
        if (run->isDone()) return false;
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor("its end", [&] { return run->isDone(); });
        return true;
    }
};

}  // namespace

TEST_F(Draws, TheCostShownIsTheFirstThatCanBePaid) {
    // The list's own order doesn't decide: in the first row prisms stand first, yet the free draw
    // is expected. Twenty fans of her 20 can be paid, 21 can't; and where nothing can be paid, a
    // cost is still shown.
    const struct {
        std::vector<Cost> costs;
        int32_t chosen;  // 0: none
    } cases[] = {
        {{{kGem, 150, 1}, {kFree, 0, 1}}, kFree},
        {{{kFree, 0, 0}, {kGem, 150, 1}}, kGem},
        {{{kGem, 150, 1}, {kTicket, 3, 1}}, kTicket},
        {{{kTicket, 5, 1}, {kGem, 99999, 0}}, kGem},
        {{{kTicket, 3, 0}, {kEquipTicket, 10, 1}}, kEquipTicket},
        {{{kFan, 5, 1}, {kGem, 150, 1}}, kGem},
        {{{kTicket, 10, 1}, {kFan, 20, 1}}, kFan},
        {{{kFan, 21, 1}, {kEquipTicket, 13, 1}, {kTicket, 10, 1}}, kTicket},  // none can
        {{{kFree, 0, 0}, {kTicket, 0, 0}}, 0},
    };
    for (auto one : cases) {
        const Cost* chosen = chooseCost(one.costs);
        EXPECT_EQ(chosen ? chosen->item_id : 0, one.chosen) << one.costs[0].item_id;
    }
    // (2000 - 1500) / 2000 is 25 percent. Without a full price there is no discount, and a number
    // of tickets isn't compared with a price in prisms.
    EXPECT_EQ(discountOf({kGem, 1500, 1}, 2000), 25);
    EXPECT_EQ(discountOf({kGem, 1500, 1}, 0), 0);
    EXPECT_EQ(discountOf({kTicket, 100, 1}, 2000), 0);
}

TEST_F(Draws, NotesCountWhatIsLeft) {
    data::response_gacha_title title{.consume1 = {{kFree, 0, 0}}, .sp_count = 50};
    title.gra.main_drop_id = 11009;
    const data::gacharec record{.num = 120, .try_num = 37};
    auto note = [&](const char* key, const data::gacharec* drawn) {
        title.gra.sp_comment_key = key;
        return guaranteeNote(title, drawn, false).value_or("(hidden)");
    };
    using testing::AllOf, testing::HasSubstr;
    const char *remain = "GACHA_WARRANTY_002-sp_remain-main_drop_name",
               *tomorrow = "無料ガチャは、また明日！";
    // 50 - 120 % 50 leaves 30, and without a record all 50 are left. The other kind sets try_num
    // against the key's last number: 100 - 37 = 63, while 37 - 37 = 0 leaves just the line about
    // tomorrow.
    EXPECT_THAT(note(remain, &record),
                AllOf(HasSubstr(">30回"), HasSubstr("きらりのハート"), HasSubstr(tomorrow)));
    EXPECT_THAT(note(remain, nullptr), HasSubstr(">50回"));
    EXPECT_THAT(note("GACHA_WARRANTY_003-x-y-100", &record), HasSubstr("あと63回"));
    EXPECT_EQ(note("GACHA_WARRANTY_003-x-y-37", &record), tomorrow);
    EXPECT_EQ(note("GACHA_WARRANTY_004", &record), tomorrow);
    title.sp_count = 0;
    for (const char* key : {remain, "", "NO_SUCH_TEXT", "GACHA_WARRANTY_003-x-y"}) {
        EXPECT_EQ(note(key, &record), "(hidden)") << key;
    }
}

TEST_F(Draws, WrongOrdersChangeNothingAndTheFreeDrawReturns) {
    draw(1, 1, kFree, 0);
    EXPECT_TRUE(pool.isGachaMarker());
    draw(3, 1, kFree, 0);
    EXPECT_FALSE(pool.isGachaMarker());
    // Title 1 has already given its free draw, asks 2,000 prisms for ten, and ten tickets are more
    // than the four she has.
    const int wrong[][4] = {{1, 1, kFree, 0},   {1, 10, kFree, 0},    {1, 10, kGem, 200},
                            {1, 5, kGem, 2000}, {1, 10, kTicket, 10}, {4, 1, kGem, 1000},
                            {9, 1, kGem, 200},  {2, 1, kTicket, 1}};
    const int64_t prisms = pool.getRealMoneyCoin();
    for (auto [id, count, item, price] : wrong) EXPECT_TRUE(isRefused(id, count, item, price));
    logIn();
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
    EXPECT_EQ(record(1).num, 1);
    EXPECT_FALSE(offersFreeDraw(*titles()[0]));
    server->shiftClock(std::chrono::hours(24));
    logIn();
    EXPECT_TRUE(offersFreeDraw(*titles()[0]));
}

TEST_F(Draws, PromisesAreKept) {
    for (int single = 1; single <= 10; ++single) {
        EXPECT_EQ(draw(1, 1, kGem, 200).omk_gets.size(), single == 10 ? 1u : 0u);
    }
    draw(2, 10, kEquipTicket, 10);
    // The tickets are down to 12 - 10 = 2, so this draw is paid in prisms. The promise concerns
    // the last of the ten.
    EXPECT_GE(pool.getSDItemData(draw(2, 10, kGem, 1500).gets->at(9).item_id)->rarity, 7);
    for (int early = 0; early < 3; ++early)
        EXPECT_EQ(draw(6, 1, kFan, 5).gets->at(0).item_id, 11006);

    EXPECT_TRUE(draw(4, 10, kGem, 1000).omk_gets.empty());
    // The first step is spent: its price of 1,000 no longer holds, and the second step asks 1,600.
    EXPECT_TRUE(isRefused(4, 10, kGem, 1000));
    const int held = pool.getItemHaveNum(11010);
    const data::response_gacha second = draw(4, 10, kGem, 1600);
    int won = second.omk_gets.at(0).num;
    // The same item may also be among the ten, so the bonus alone needn't explain the growth of
    // her stock.
    for (const data::anyreward& got : *second.gets) won += got.item_id == 11010 ? got.num : 0;
    EXPECT_EQ(pool.getItemHaveNum(11010), held + won);
}

TEST_F(Draws, TheTutorialsDrawGivesItsHeartsOnce) {
    become("first_draw");
    const auto offered = titles();
    ASSERT_EQ(offered.size(), 1u);
    EXPECT_TRUE(offersFreeDraw(*offered[0]));
    for (int time = 0; time < 2; ++time) {
        const data::response_gacha drawn = draw(1, 10, kFree, 0);
        EXPECT_EQ(drawn.gets->size(), 10u);
        EXPECT_TRUE(drawn.omk_gets.empty());
        // The second round still returns ten results, but the hearts stay at 40 instead of
        // growing.
        EXPECT_EQ(pool.getItemHaveNum(11003), 40);
    }
}
