/*
 * Holds the table of gachas and works out what each one can give. Callers get a Title from the
 * table, by id or by going through it, then ask it for its end and for its lots, which are put
 * together from the master data's items on each call. The table is built once and never changes,
 * so pointers into it stay good. Within a list of lots the order matters, because the first one is
 * the prize that a title's certain draws promise.
 */
#include "server/gacha/Titles.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Master.h"

namespace world {
namespace {

constexpr int kTicket = 40301, kEquipTicket = 40701, kFan = 40901;
constexpr int kFeaturedHearts = 10;

// The items of a usage whose rarity is within these.
std::vector<int> itemsOf(const Master& master, int usage, int least, int most, int except = 0) {
    std::vector<int> items;
    for (const json::value& value : master.rows("item")) {
        const json::object& row = value.get_object();
        const int id = numberAt<int>(row, "ID"), rarity = numberAt<int>(row, "rarity");
        // The exception keeps the featured heart out of the ordinary lots; otherwise it would also
        // be drawn from the lot of its own rarity, and be listed twice. The default of 0 is for
        // lots that have no such item to leave out.
        if (numberAt<int>(row, "usage") != usage || id == except) continue;
        if (rarity >= least && rarity <= most) items.push_back(id);
    }
    return items;
}

}  // namespace

const std::vector<Title>& gachaTitles() {
    constexpr int kFree = Title::kFree, kPrisms = Title::kPrisms;
    // Static, so that it is filled at the first call and outlives every caller; findTitle() hands
    // out addresses inside it.
    static const std::vector<Title> all = {
        {.id = 1,
         .name = "きらめくステージ",
         .featured = 11009,
         .one = {{kFree, 0}, {kTicket, 1}, {kPrisms, 200}},
         .ten = {{kTicket, 10}, {kPrisms, 2000}},
         .listPrice = 200,
         .bonus = 5},
        {.id = 2,
         .name = "鋳造ガチャ",
         .type = Title::Buildings,
         .one = {{kEquipTicket, 1}, {kPrisms, 150}},
         .ten = {{kEquipTicket, 10}, {kPrisms, 1500}},
         .listPrice = 150,
         .certainEvery = 20,
         .note = "GACHA_WARRANTY_001-sp_remain"},
        {.id = 3,
         .name = "なかまガチャ",
         .featured = 11001,
         .end = Title::kNoEnd,
         .one = {{kFree, 0}, {kTicket, 1}, {kPrisms, 150}},
         .ten = {{kTicket, 10}, {kPrisms, 1500}},
         .listPrice = 150,
         .note = "GACHA_WARRANTY_004"},
        {.id = 4,
         .name = "ステップアップ",
         .type = Title::Steps,
         .featured = 11010,
         .listPrice = 200,
         .steps = {{1000, 0}, {1600, 5}, {2000, 10}, {2000, 15}, {2000, 30}}},
        {.id = 5,
         .name = "流れ星の夜",
         .featured = 11018,
         .end = Title::kEveryThirdDay,
         .one = {{kPrisms, 200}},
         .ten = {{kPrisms, 1500}},
         .listPrice = 200,
         .certainEvery = 30,
         .note = "GACHA_WARRANTY_002-sp_remain-main_drop_name"},
        {.id = 6,
         .name = "夏まつりガチャ",
         .featured = 11006,
         .one = {{kFan, 5}},
         .ten = {{kFan, 50}},
         .certainTries = 3,
         .note = "GACHA_WARRANTY_003-main_drop_name-10-3"},
    };
    return all;
}

const Title* findTitle(int id) {
    // A plain search from the front: were an id used twice, the later title would never be found.
    auto found = std::ranges::find(gachaTitles(), id, &Title::id);
    return found == gachaTitles().end() ? nullptr : &*found;
}

std::int64_t Title::endAt(std::int64_t now) const {
    // Fixed ends go back as they are, and so does kNoEnd. That 0 would look long past in a
    // comparison, which is why isOpen() tests for it first.
    if (end != kEveryThirdDay) return end;
    // Days are grouped by three, and the end is one second before the next group begins. On day 7,
    // 7 / 3 + 1 is 3, so the next group starts with day 9 and the end falls on day 8; days 6, 7
    // and 8 all give the same end. Taking off kZone turns the local midnight back into the time
    // that now is given in.
    return (Calendar::dayOf(now) / 3 + 1) * 3 * Calendar::kDay - Calendar::kZone - 1;
}

std::vector<Lot> Title::lots(const Master& master) const {
    constexpr int kTraining = 1, kHeart = 5, kPlan = 7;
    // Weights are relative, but both lists add up to 1000, so 50 here means 5%. Keep that sum when
    // changing one, or the shares of all the others move too.
    if (type == Buildings) {
        return {{"★7以上の設計図", itemsOf(master, kPlan, 7, 8), 4, 50},
                {"★5～6の設計図", itemsOf(master, kPlan, 5, 6), 4, 250},
                {"★3～4の設計図", itemsOf(master, kPlan, 3, 4), 4, 550},
                {"トレーニングのごはん", itemsOf(master, kTraining, 2, 3), 2, 150}};
    }
    // Shared by Girls and Steps. The ranges of rarity don't overlap within a usage, so an item
    // belongs to one lot only, and the featured heart just to the first.
    return {{"ピックアップのハート", {featured}, kFeaturedHearts, 40},
            {"★5のハート", itemsOf(master, kHeart, 5, 5, featured), 5, 30},
            {"★4のハート", itemsOf(master, kHeart, 4, 4, featured), 5, 90},
            {"★3までのハート", itemsOf(master, kHeart, 1, 3, featured), 10, 200},
            {"★3～5の設計図", itemsOf(master, kPlan, 3, 5), 2, 340},
            {"トレーニングのごはん", itemsOf(master, kTraining, 1, 3), 3, 300}};
}

}  // namespace world
