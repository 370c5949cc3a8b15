/*
 * Lists the draws on offer and carries one out. lotGacha() checks the title, takes the payment,
 * draws the prizes and the bonus, hands them over and only then raises the player's counters.
 * Those counters decide the price step, the certain prizes and the bonus, so they must still show
 * the state before the draw while these are worked out. While the player stands at the tutorial's
 * draw, the list shrinks to one free title with fixed prizes.
 */
#include "server/gacha/Draws.h"

#include <algorithm>

#include "server/battles/live/Dice.h"
#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/gacha/Titles.h"
#include "server/Methods.h"
#include "server/town/Presents.h"

namespace world {
namespace {

constexpr int kUnknown = 19002, kTimeUp = 19003, kWrongCost = 19004, kShort = 19005,
              kUsedUp = 19007;
constexpr int kTen = 10;

struct Prize {
    int item, number;
};

// The row of "tutorial_serve" that says what the tutorial's draw gives; null at any other step.
const json::object* lessonOf(const Call& call) {
    const json::object* row = call.master.row("tutorial_serve", 1);
    const int step = numberAt<int>(call.player.pc(), "tutorial_step");
    return row && numberAt<int>(*row, "seq_id") == step ? row : nullptr;
}

std::vector<Title> titlesOf(const Call& call) {
    const json::object* lesson = lessonOf(call);
    if (!lesson) return gachaTitles();
    // A copy, so the shared title keeps its prices. With no price left for one draw, pay() refuses
    // anything but the free ten.
    Title only = *findTitle(lesson->at("opts").at("gacha_id").to_number<int>());
    only.one = {};
    only.ten = {{Title::kFree, 0}};
    only.bonus = 0;
    return {only};
}

int counter(const Player& player, const Title& title, const char* name) {
    const json::object* record = player.find("gachas", std::to_string(title.id));
    return record ? numberAt<int>(*record, name) : 0;
}

// Ten draws add 10 to "num" and 1 each to "try_num" and "try10num"; a single one adds 1 each to
// "num", "try_num" and "try1num".
void count(Player& player, const Title& title, int draws) {
    json::object& record = player.edit("gachas", std::to_string(title.id));
    const std::pair<const char*, int> added[] = {
        {"num", draws}, {"try_num", draws > 0}, {"try1num", draws == 1}, {"try10num", draws > 1}};
    for (auto [name, more] : added) record[name] = numberAt<int>(record, name) + more;
}

// The title must have steps, or the remainder would divide by zero. With three steps, 0 to 9
// earlier draws give the first, 10 to 19 the second, and 30 the first again; single draws count
// too.
const Title::Step& stepOf(const Player& player, const Title& title) {
    return title
        .steps[static_cast<size_t>(counter(player, title, "num") / kTen) % title.steps.size()];
}

std::vector<Title::Cost> costsOf(const Player& player, const Title& title, int draws) {
    if (draws == 1) return title.one;
    if (title.steps.empty()) return title.ten;
    return {{Title::kPrisms, stepOf(player, title).price}};
}

std::string freeDayKey(const Title& title) {
    return "free_draw_day_" + std::to_string(title.id);
}

bool hasHadFreeDraw(Player& player, const Title& title, std::int64_t now) {
    return numberAt<std::int64_t>(player.own(), freeDayKey(title)) == Calendar::dayOf(now);
}

// Says nothing of whether the player can afford it. Only the free draw has a limit, once a day for
// each title, and the tutorial's is exempt.
bool isPossible(const Call& call, const Title& title, const Title::Cost& cost) {
    return cost.item != Title::kFree || lessonOf(call) ||
           !hasHadFreeDraw(call.player, title, call.now);
}

json::object describe(const Call& call, const Title& title) {
    auto costs = [&](int draws) {
        json::array all;
        for (const Title::Cost& cost : costsOf(call.player, title, draws)) {
            all.push_back({{"item_id", cost.item},
                           {"num", cost.number},
                           {"can", isPossible(call, title, cost) ? 1 : 0}});
        }
        return all;
    };
    json::array bonus;
    // For single draws bonusOf() gives it at every tenth, which is the number that "trynum"
    // carries.
    if (title.bonus > 0) {
        bonus.push_back({{"item_id", title.featured},
                         {"for1_num", title.bonus},
                         {"for10_num", title.bonus},
                         {"trynum", kTen}});
    }
    return {{"id", title.id},
            {"name", title.name},
            {"begin", 0},
            {"end", title.endAt(call.now)},
            {"consume1", costs(1)},
            {"consume10", costs(kTen)},
            {"sp_count", title.certainEvery},
            {"omk", std::move(bonus)},
            {"gra",
             {{"order", 100 - title.id},
              {"type", static_cast<int>(title.type)},
              {"image_title", title.id},
              {"main_drop_id", title.featured},
              {"sp_comment_key", title.note},
              {"stepup_max", title.steps.size()},
              {"cost_money1", title.listPrice},
              {"cost_money10", title.listPrice * kTen}}}};
}

void current(Call& call) {
    json::array titles;
    for (const Title& title : titlesOf(call)) {
        if (!title.isOpen(call.now)) continue;
        count(call.player, title, 0);  // so that there is a record
        titles.push_back(describe(call, title));
    }
    call.result["gacha_lot"] = json::object{{"titles", std::move(titles)}};
}

void pay(Call& call, const Title& title, int draws, Title::Cost offered) {
    // The client sends the price that it was shown, and this must match one on offer now, so a
    // stale price is refused rather than replaced by another.
    if (std::ranges::none_of(costsOf(call.player, title, draws), [&](const Title::Cost& cost) {
            return cost.item == offered.item && cost.number == offered.number;
        })) {
        throw Refusal{kWrongCost};
    }
    if (!isPossible(call, title, offered)) {
        throw Refusal{kUsedUp, "今日の無料ガチャは、もう引きました。"};
    }
    if (offered.item != Title::kFree) {
        const int item = offered.item == Title::kPrisms ? Player::kPrism : offered.item;
        if (!call.player.take(item, offered.number)) {
            const std::string name(textAt(call.master.need("item", item), "name"));
            const std::int64_t lacking = offered.number - call.player.count(item);
            throw Refusal{kShort, name + "が、あと" + std::to_string(lacking) + "個足りません。"};
        }
    } else if (!lessonOf(call)) {
        // The tutorial's draw doesn't mark the day, so it doesn't use up the title's own free
        // draw.
        call.player.own()[freeDayKey(title)] = Calendar::dayOf(call.now);
    }
}

const Lot& pick(const std::vector<Lot>& lots, Dice& dice) {
    int all = 0;
    for (const Lot& lot : lots) all += lot.weight;
    // With weights 3, 17 and 80 and a roll of 5, left goes to 2 and then to -15, which picks the
    // second lot. A roll below the sum of the weights gets below zero by the last lot at the
    // latest, so the search finds one.
    int left = dice.below(all);
    return *std::ranges::find_if(lots, [&](const Lot& lot) { return (left -= lot.weight) < 0; });
}

// A test may order the item of the first: order("gacha", 11007).
std::vector<Prize> drawPrizes(Call& call, const Title& title, int draws) {
    const std::vector<Lot> lots = title.lots(call.master);
    const int before = counter(call.player, title, "num");
    const bool isEarly = counter(call.player, title, "try_num") < title.certainTries;
    Dice dice(call.random());
    std::vector<Prize> prizes;
    for (int draw = 1; draw <= draws; ++draw) {
        // In each of the first certainTries tries the last draw is certain. Apart from that, every
        // certainEvery-th draw is, counted across tries: if that is 100 and 95 were drawn before,
        // it is the fifth of ten.
        const bool isCertain =
            (isEarly && draw == draws) ||
            (title.certainEvery > 0 && (before + draw) % title.certainEvery == 0);
        // A certain draw takes the first lot, so the order in which the title gives its lots
        // matters.
        const Lot& lot = isCertain ? lots.front() : pick(lots, dice);
        const int which = dice.below(static_cast<int>(lot.items.size()));
        prizes.push_back({lot.items[static_cast<size_t>(which)], lot.number});
    }
    if (auto ordered = call.takeOrder("gacha")) {
        for (const Lot& lot : lots) {
            if (std::ranges::count(lot.items, *ordered)) prizes.front() = {*ordered, lot.number};
        }
    }
    return prizes;
}

std::vector<Prize> bonusOf(const Player& player, const Title& title, int draws) {
    int hearts = title.steps.empty() ? title.bonus : stepOf(player, title).bonus;
    // This draw is not counted yet, hence the 1: after nine single draws the tenth gets the bonus.
    if (draws == 1 && (counter(player, title, "try1num") + 1) % kTen != 0) hearts = 0;
    if (hearts == 0) return {};
    return {{title.featured, hearts}};
}

std::vector<Prize> lessonPrizes(const json::object& lesson) {
    const json::object& gets = listAt(lesson, "gets").at(0).as_object();
    const int hearts = numberAt<int>(gets, "item_num");
    std::vector<Prize> prizes;
    for (int slot = 0; slot < kTen; ++slot) {
        // Spreads the number over ten prizes without losing any: 25 gives 2 in slots 0 to 4 and 3
        // in slots 5 to 9.
        prizes.push_back({numberAt<int>(gets, "item_id"), (hearts + slot) / kTen});
    }
    return prizes;
}

void lotGacha(Call& call) {
    const std::vector<Title> titles = titlesOf(call);
    const auto title = std::ranges::find(titles, call.number(0), &Title::id);
    const int draws = call.number(1);
    if (title == titles.end()) throw Refusal{kUnknown, "そのガチャは、ありません。"};
    if (!title->isOpen(call.now)) throw Refusal{kTimeUp, "このガチャは終了しました。"};
    if (draws != 1 && draws != kTen) throw Refusal{kWrongCost};
    // Comes before the draw, so that a refusal thrown here leaves the player without prizes and
    // the counters as they were.
    pay(call, *title, draws, {call.number(2), call.number(3)});

    const json::object* lesson = lessonOf(call);
    // Who has left before the step was saved draws again, and sees what she has got already.
    const bool isRepeated = lesson && !call.player.own().emplace("had_lesson_draw", true).second;
    auto give = [&](const std::vector<Prize>& prizes) {
        json::array told;
        for (auto [item, number] : prizes) {
            // The tutorial's prizes come from its row and not from dice, so a repeat can list them
            // again without giving them.
            if (!isRepeated) call.player.give(item, number, call.now);
            told.push_back(rewardOf(item, number));
        }
        return told;
    };
    call.result["gacha_lot"] = json::object{
        {"gets", give(lesson ? lessonPrizes(*lesson) : drawPrizes(call, *title, draws))},
        {"omk_gets", give(bonusOf(call.player, *title, draws))}};
    if (!isRepeated) count(call.player, *title, draws);
}

}  // namespace

bool hasFreeDraw(Player& player, std::int64_t now) {
    // Looks at the full list and at the prices for one draw, so the tutorial's free ten plays no
    // part here.
    return std::ranges::any_of(gachaTitles(), [&](const Title& title) {
        return title.isOpen(now) &&
               std::ranges::count(title.one, Title::kFree, &Title::Cost::item) &&
               !hasHadFreeDraw(player, title, now);
    });
}

void addGacha(Methods& methods) {
    methods["gacha/current"] = current;
    methods["gacha/lot_gacha"] = lotGacha;
}

}  // namespace world
