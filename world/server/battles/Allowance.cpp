/*
 * Keeps count of the boss challenges, bullet lives and VS lives a player has used, and takes
 * tickets or prisms for more. The counts lie in her record under "allowance", which the
 * constructor makes and empties of the day's part when a new day has come, so that an object is
 * good for the call it was made for. The pay methods check the limit, take the price and only then
 * count, so a refusal leaves the counts as they were. write() turns the counts into what clients
 * see.
 */
#include "server/battles/Allowance.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/core/Vip.h"
#include "server/Methods.h"

namespace world {
namespace {

// The record holds how many have been used, not how many are left, so an erased count means that
// all the free ones are there again.
constexpr int kFreeBossesADay = 3, kFreeBulletLivesADay = 1, kFreeVersusLivesADay = 5;
constexpr int kBossTicket = 40801, kBulletTicket = 40201, kVersusTicket = 40601;

constexpr int kTooFewItems = 15001, kWrongItem = 15002, kTooFewPrisms = 19005, kNoMoreToBuy = 19007,
              kNoMoreBosses = 30003, kNoBulletTicket = 30008, kNoMoreRights = 30009,
              kWrongPrice = 30010, kNoBossTicket = 30011, kNoMoreVersusLives = 30019;

// What only the server knows: the day's counts,
constexpr const char *kFreeBosses = "free_bosses", *kPaidBosses = "paid_bosses",
                     *kFreeBullets = "free_bullets", *kPaidBullets = "paid_bullets",
                     *kFreeVersus = "free_versus", *kPaidVersus = "paid_versus";
// and what outlasts the day.
constexpr const char *kAddedRights = "added_rights", *kLastBoss = "last_boss",
                     *kLastBullet = "last_bullet";

// Of a table of rising prices, whose last row repeats.
const json::object& rowAfter(const json::array& rows, int bought) {
    // With 5 rows, 0 bought gives the first and 7 bought the last, as min(7, 4) is 4. The table
    // needs at least one row, or at() throws.
    return rows.at(std::min<size_t>(bought, rows.size() - 1)).as_object();
}

}  // namespace

Allowance::Allowance(Player& player, const Master& master, std::int64_t now)
    : mPlayer(player), mMaster(master), mNow(now) {
    json::object& counts =
        player.own().emplace("allowance", json::object()).first->value().as_object();
    // A day that takeBackMarksAhead has set back to today passes here too, and the counts stay.
    if (numberAt(counts, "day") == Calendar::dayOf(now)) return;
    counts["day"] = Calendar::dayOf(now);
    // Added rights and the times of the last boss and bullet live aren't among these, so they last
    // beyond the day.
    for (const char* what :
         {kFreeBosses, kPaidBosses, kFreeBullets, kPaidBullets, kFreeVersus, kPaidVersus})
        counts.erase(what);
}

// Relies on the constructor having made the object. It is looked up each time, since a new key in
// own() can move the values and leave an older reference dangling.
json::object& Allowance::kept() const {
    return mPlayer.own().at("allowance").as_object();
}

int Allowance::count(const char* what) const {
    return numberAt(kept(), what);
}

void Allowance::add(const char* what, int number) {
    int all = count(what) + number;
    kept()[what] = all;
}

void Allowance::take(int item, int number, int refusal) {
    if (!mPlayer.take(item, number)) throw Refusal{refusal};
}

// The limit comes from her VIP row and may be below what she has bought already; then it is 0, not
// less.
int Allowance::leftToBuy(const char* limit, const char* bought) const {
    return std::max(numberAt(vipRowOf(mPlayer, mMaster), limit) - count(bought), 0);
}

// --- bosses ---

int Allowance::rights() const {
    // With 1 free challenge used and 2 rights added: 3 - 1 + 2 = 4.
    return kFreeBossesADay - count(kFreeBosses) + count(kAddedRights);
}

// Each challenge has the price of its own row: with 1 bought today, 2 more cost the second row's
// money and the third's.
int Allowance::priceOfBosses(int number) const {
    int price = 0;
    for (int i = 0; i < number; ++i)
        price += numberAt(rowAfter(mMaster.rows("bossbattle"), count(kPaidBosses) + i), "money");
    return price;
}

// The price must be taken before the count rises, for it depends on that count.
void Allowance::buyBosses(int number) {
    take(Player::kPrism, priceOfBosses(number), kTooFewPrisms);
    add(kPaidBosses, number);
}

void Allowance::payBoss() {
    if (count(kFreeBosses) < kFreeBossesADay) {  // first, for these are gone tomorrow
        add(kFreeBosses, 1);
    } else if (count(kAddedRights) > 0) {
        add(kAddedRights, -1);
    } else {
        if (leftToBuy("buy_boss_tm", kPaidBosses) == 0) throw Refusal{kNoMoreBosses};
        // Bought and used in one go, so no right is added, unlike in buyRights. Both count towards
        // the same daily limit.
        buyBosses(1);
    }
    kept()[kLastBoss] = mNow;
}

void Allowance::payBossWithTicket() {
    take(kBossTicket, 1, kTooFewItems);
    kept()[kLastBoss] = mNow;
}

void Allowance::buyRights(int price, int number) {
    if (number < 1 || number > leftToBuy("buy_boss_tm", kPaidBosses)) throw Refusal{kNoMoreRights};
    // The client names the price it has shown; if the count of bought ones has moved on since, the
    // sum differs and nothing is taken.
    if (price != priceOfBosses(number)) throw Refusal{kWrongPrice};
    buyBosses(number);
    add(kAddedRights, number);
}

void Allowance::exchangeTickets(int item, int number) {
    if (item != kBossTicket) throw Refusal{kNoBossTicket};
    // Checked before take(), so that no zero or negative number gets to the items or the rights.
    // Each ticket gives one right, outside the daily limit on buying.
    if (number < 1) throw Refusal{kNoMoreRights};
    take(item, number, kTooFewItems);
    add(kAddedRights, number);
}

// Sets the count rather than adding to it, and leaves the added rights alone.
void Allowance::useUpFreeBosses() {
    kept()[kFreeBosses] = kFreeBossesADay;
}

// --- bullet lives ---

bool Allowance::isBulletLiveFree() const {
    return count(kFreeBullets) < kFreeBulletLivesADay;
}

const json::object& Allowance::nextBulletLive() const {
    return rowAfter(mMaster.rows("bulletlive"), count(kPaidBullets));
}

int Allowance::payBulletLive() {
    // Fetched before the count rises, so that price and seconds come from the same row. The free
    // live gives that row's seconds too.
    const json::object& row = nextBulletLive();
    if (isBulletLiveFree()) {
        add(kFreeBullets, 1);
    } else {
        if (leftToBuy("buy_fast_tm", kPaidBullets) == 0) throw Refusal{kNoMoreToBuy};
        take(Player::kPrism, numberAt(row, "money"), kTooFewPrisms);
        add(kPaidBullets, 1);
    }
    kept()[kLastBullet] = mNow;
    return numberAt(row, "bullet_second");
}

int Allowance::payBulletLiveWithTicket(int item) {
    if (item != kBulletTicket) throw Refusal{kWrongItem};
    take(item, 1, kNoBulletTicket);
    kept()[kLastBullet] = mNow;
    // A ticket's seconds stand in its item's row, and neither the free live nor the daily limit is
    // touched.
    return numberAt(mMaster.need("item", item), "bullet_second");
}

void Allowance::useUpFreeBulletLives() {
    kept()[kFreeBullets] = kFreeBulletLivesADay;
}

// --- VS lives ---

int Allowance::freeVersusLives() const {
    return kFreeVersusLivesADay - count(kFreeVersus);
}

int Allowance::priceOfVersus() const {
    return numberAt(rowAfter(mMaster.rows("pvpbattle"), count(kPaidVersus)), "money");
}

// The free live is counted and nothing taken; after those, the limit is checked before the prisms.
void Allowance::payVersus() {
    if (freeVersusLives() > 0) return add(kFreeVersus, 1);
    if (leftToBuy("buy_pvp_tm", kPaidVersus) == 0) throw Refusal{kNoMoreVersusLives};
    take(Player::kPrism, priceOfVersus(), kTooFewPrisms);
    add(kPaidVersus, 1);
}

void Allowance::payVersusWithTicket() {
    take(kVersusTicket, 1, kTooFewItems);
}

// Stores what must have been used for freeVersusLives() to give number: for 2 left, 5 - 2 = 3.
void Allowance::leaveFreeVersusLives(int number) {
    kept()[kFreeVersus] = kFreeVersusLivesADay - number;
}

void Allowance::writeVersus(json::object& record) const {
    record["live_left_num_for_free"] = freeVersusLives();
    record["live_left_num_for_money"] = leftToBuy("buy_pvp_tm", kPaidVersus);
    record["next_live_money"] = priceOfVersus();
}

// --- for clients ---

json::object Allowance::write() {
    json::object daily{{"last_bossbattle_time", numberAt<std::int64_t>(kept(), kLastBoss)},
                       {"bossbattle_left_num", rights()},
                       {"bossbattle_exec_count_for_free", count(kFreeBosses)},
                       {"bossbattle_exec_count_for_money", count(kPaidBosses)},
                       {"last_bullet_time", numberAt<std::int64_t>(kept(), kLastBullet)},
                       {"bullet_exec_count_for_money", count(kPaidBullets)}};
    // Only the six fields so far go into the battle record; those added after the loop are for the
    // reply alone.
    json::object& battle = mPlayer.edit("battles", "1");
    for (const auto& [key, value] : daily) battle[key] = value;

    daily["bossbattle_left_num_for_free"] = rights();  // added ones too: they cost nothing more
    daily["bossbattle_left_num_for_money"] = leftToBuy("buy_boss_tm", kPaidBosses);
    daily["next_bossbattle_money"] = priceOfBosses(1);
    daily["bullet_left_num_for_free"] = kFreeBulletLivesADay - count(kFreeBullets);
    daily["bullet_left_num_for_money"] = leftToBuy("buy_fast_tm", kPaidBullets);
    // The row's price is shown only once the free live is used. The next boss's price, by
    // contrast, is shown even while rights are left.
    daily["next_bullet_money"] = isBulletLiveFree() ? 0 : numberAt(nextBulletLive(), "money");
    return daily;
}

}  // namespace world
