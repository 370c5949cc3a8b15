// Making one thing of others: buildings of parts, jewels of jewels, and the molding lottery.
#include <algorithm>
#include <climits>
#include <map>

#include "server/accounts/Tutorial.h"
#include "server/battles/live/Dice.h"
#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/girls/Girl.h"
#include "server/goods/Depot.h"
#include "server/Methods.h"
#include "server/town/Missions.h"
#include "server/town/Presents.h"

namespace world {
namespace {

constexpr int kNoRoom = 12000, kNoSuchBuilding = 13001, kWorn = 13002, kLandmark = 13005;
constexpr int kCannotMix = 14002, kHighestLevel = 14003;
constexpr int kNotEnough = 15001, kNoPiece = 15004, kNoJewel = 15005, kNoGold = 19005;

void combineParts(Call& call) {
    auto combines = static_cast<int>(call.arguments.size());
    if (combines == 0) throw Refusal{kNoPiece};
    // Each argument is a part's id and makes one building, so room for all of them is needed
    // before the first is made. An id may come repeatedly, and is paid for each time.
    if (freePlaces(call.player, call.master) < combines) throw Refusal{kNoRoom};
    for (size_t i = 0; i < call.arguments.size(); ++i) {
        const json::object* part = call.master.row("item", call.number(i));
        // The part's row names the building it belongs to; without such a building there is
        // nothing to make.
        if (!part || !call.master.row("equip", numberAt(*part, "piece_of")))
            throw Refusal{kNoPiece};
        if (!call.player.take(call.number(i), numberAt(*part, "piece_num")))
            throw Refusal{kNotEnough};
        if (!call.player.take(Player::kGold, numberAt(*part, "alchemy_gold")))
            throw Refusal{kNoGold};
        call.player.give(numberAt(*part, "piece_of"), 1, call.now);
    }
    countForMissions(call, Deed::PiecesJoined, combines);
}

void mixJewels(Call& call) {
    int jewel = call.number(0), level = call.number(1), used = call.number(2);
    needPermission(call, "jewel", kCannotMix);
    const json::object* row = call.master.row("item", jewel);
    if (!row || !row->contains("series")) throw Refusal{kNoJewel};
    const json::object* next = call.master.row("item", jewel + 1);
    // The next level of a jewel is the item with the following id. If that is missing or belongs
    // to another series, this jewel is the highest of its own.
    if (!next || numberAt(*next, "series") != numberAt(*row, "series"))
        throw Refusal{kHighestLevel};
    // The client names the level it expects to get, which must be that of the next jewel. Two make
    // one, so 6 used give 3, and an odd number would leave one over.
    if (level != numberAt(*next, "lvl") || used < 2 || used % 2 != 0) throw Refusal{kCannotMix};
    if (!call.player.take(jewel, used)) throw Refusal{kNotEnough};
    call.player.give(jewel + 1, used / 2, call.now);
    countForMissions(call, Deed::JewelMixed, used / 2);
}

// What five buildings of some rarity turn into.
struct Luck {
    // Grades go up to 4, but without a rise in rarity the grades 3 and 4 are both shown as 3. One
    // rarity up is shown as 4, two as 5.
    int raritiesUp = 0, grade = 1;
    // From 1, the poorest, to 5.
    int revelation() const { return raritiesUp > 0 ? 3 + raritiesUp : std::min(grade, 3); }
    // The reverse of revelation(): 5 becomes two rarities up with grade 3, and 2 becomes no rise
    // with grade 2.
    static Luck of(int revelation) {
        return {std::max(0, revelation - 3), std::min(revelation, 3)};
    }
};

// Made once for each molding, and then asked for one building per five melted. An order, if there
// is one, holds for all draws of that molding in place of the dice.
class Lottery {
public:
    static constexpr size_t kBuildingsOfADraw = 5;

    explicit Lottery(Call& call)
        : mMaster(call.master), mDice(call.random()), mOrdered(call.takeOrder("molding")) {
        constexpr int kGood = 3;  // the tutorial's secretary cheers, whatever comes of it
        if (!mOrdered && Tutorial{call.player, call.master, call.now}.isRunning()) mOrdered = kGood;
    }

    // The building, and how lucky it was. It asks for no higher rank than that.
    std::pair<int, Luck> draw(int rarity, int highestRank) {
        Luck luck = mOrdered ? Luck::of(*mOrdered) : roll(rarity);
        // Goes down from the rarity won until some prize fits the grade and the rank. From rarity
        // 2 with two up it tries 4, then 3; if 3 has one, the luck is corrected to one up, so that
        // she isn't shown more than she got.
        for (int drawn = rarity + luck.raritiesUp; drawn > 0; --drawn) {
            std::vector<int> prizes = prizesOf(drawn, luck.grade, highestRank);
            if (prizes.empty()) continue;
            luck.raritiesUp = std::max(0, drawn - rarity);
            return {prizes[mDice.below(static_cast<int>(prizes.size()))], luck};
        }
        throw std::runtime_error("the lottery has no prize of grade " + std::to_string(luck.grade));
    }

private:
    Luck roll(int rarity) {
        constexpr int kMostUp = 2, kGrades = 4;
        Luck luck;
        // Reads the row of the rarity reached so far: a second rise, and then the grade, go by the
        // odds of the higher rarity.
        auto odds = [&](const std::string& column) {
            return numberAt(mMaster.need("moldinglot", rarity + luck.raritiesUp), column);
        };
        while (luck.raritiesUp < kMostUp && mDice.chance(odds("rarity_up"))) ++luck.raritiesUp;
        // Takes the odds of each grade off the number drawn until it falls below 0. With odds of
        // 60, 30 and 8, a 75 becomes 15, then -15: grade 2. What the first three leave over falls
        // to grade 4, whose odds aren't read.
        for (int left = mDice.below(100); luck.grade < kGrades; ++luck.grade) {
            if ((left -= odds("grade_" + std::to_string(luck.grade))) < 0) break;
        }
        return luck;
    }

    // The rank limit is inclusive. An empty list is no error here, for draw() then tries the next
    // lower rarity.
    std::vector<int> prizesOf(int rarity, int grade, int highestRank) const {
        std::vector<int> prizes;
        for (const json::value& value : mMaster.rows("moldinglotequips")) {
            const json::object& row = value.get_object();
            if (numberAt(row, "rarity") != rarity || numberAt(row, "grade") != grade) continue;
            int id = numberAt(row, "equip_id");
            if (numberAt(mMaster.need("equip", id), "equip_rank") <= highestRank)
                prizes.push_back(id);
        }
        return prizes;
    }

    const Master& mMaster;
    Dice mDice;
    std::optional<int> mOrdered;
};

// Takes it out of the warehouse, so that an id which comes again is unknown. Gives its master row.
const json::object& melt(Call& call, const std::string& id) {
    const json::object* equip = call.player.find("equips", id);
    if (!equip) throw Refusal{kNoSuchBuilding};
    // This row belongs to the master, not to her record, so it can still be returned once the
    // building is removed.
    const json::object& row = call.master.need("equip", numberAt(*equip, "data_id"));
    if (numberAt(row, "landmark_for") != 0) throw Refusal{kLandmark};
    if (!equip->at("attach_to").at(0).as_string().empty()) throw Refusal{kWorn};
    call.player.remove("equips", id);
    return row;
}

// The tutorial's lesson can be had again after a break, with new material, but pays once: she sees
// what it has brought her, and has it still.
bool repeatLesson(Call& call) {
    if (!Tutorial{call.player, call.master, call.now}.isRunning()) return false;
    const json::value* first = call.player.own().if_contains("lesson_molding");
    if (!first) return false;
    // Fills up only the buildings, and only to their first number: if the lesson brought 2 and she
    // still has 1, she is given 1. Parts aren't given again.
    for (const json::value& gain : first->at("get_resource").as_array()) {
        int item = numberAt(gain.get_object(), "item_id");
        if (!call.master.row("equip", item)) continue;
        auto left = std::ranges::count_if(call.player.all("equips"), [&](const json::value& equip) {
            return equip.at("data_id") == item;
        });
        call.player.give(item, numberAt(gain.get_object(), "num") - static_cast<int>(left),
                         call.now);
    }
    call.result["moldings"] = *first;
    return true;
}

void mold(Call& call) {
    if (call.arguments.empty()) throw Refusal{kNoSuchBuilding};
    int gold = 0;
    std::vector<int> rarities;
    std::map<int, int> parts, buildings;  // numbers by id
    for (size_t i = 0; i < call.arguments.size(); ++i) {
        const json::object& row = melt(call, call.text(i));
        gold += numberAt(row, "sale_gold");
        rarities.push_back(numberAt(row, "rarity"));
        // Buildings that yield no parts are left out, or the reply would list an entry with number
        // 0.
        if (int number = numberAt(row, "crack_num"))
            parts[numberAt(row, "crack_equip_parts_id")] += number;
    }

    // Comes after the melting, so that the new material is used up, but before any gold, parts or
    // draws, which a repeated lesson doesn't pay again.
    if (repeatLesson(call)) return;

    // The best five go together, then the next; the poorest of them says what they are worth.
    std::ranges::sort(rarities, std::greater());
    Lottery lottery(call);
    int revelation = 1;
    // Only full fives are drawn for. Of 12 buildings, the two poorest bring just their gold and
    // parts. A five of rarities 5, 4, 4, 3 and 3 counts as rarity 3, its last.
    for (size_t end = Lottery::kBuildingsOfADraw; end <= rarities.size();
         end += Lottery::kBuildingsOfADraw) {
        // The first building must be of a rank no higher than her level; the later ones have no
        // such limit.
        int highestRank = buildings.empty() ? numberAt(call.player.pc(), "level") : INT_MAX;
        auto [building, luck] = lottery.draw(rarities[end - 1], highestRank);
        ++buildings[building];
        // One reply covers all the draws, so it shows the best of them.
        revelation = std::max(revelation, luck.revelation());
    }

    json::array gains;
    for (const auto& goods : {buildings, parts}) {
        for (auto [item, number] : goods) {
            call.player.give(item, number, call.now);
            gains.push_back(rewardOf(item, number));
        }
    }
    call.player.give(Player::kGold, gold, call.now);
    call.result["moldings"] = {
        {"get_resource", std::move(gains)}, {"get_coin", gold}, {"revelation", revelation}};
    if (Tutorial{call.player, call.master, call.now}.isRunning()) {
        // This copy of the reply is what repeatLesson() looks for, and shows her if she has the
        // lesson again.
        call.player.own()["lesson_molding"] = call.result.at("moldings");
        call.player.own()["melted_at"] = call.player.pc().at("tutorial_step");
    }
    countForMissions(call, Deed::Casting);
}

}  // namespace

void addWorkshop(Methods& methods) {
    methods["equip/combine_parts"] = combineParts;
    methods["jewel/mix"] = mixJewels;
    methods["molding/molding"] = mold;
    // Shares the depot's handler, so that one must be registered before this function runs.
    methods["molding/molding_equips"] = methods.at("depot/equip_list");
}

}  // namespace world
