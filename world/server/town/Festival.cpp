// The festival: six times gifts for a player who holds enough prisms, which she keeps.
#include <algorithm>
#include <vector>

#include "server/battles/live/Dice.h"
#include "server/battles/Rows.h"
#include "server/core/Permission.h"
#include "server/Methods.h"
#include "server/town/Presents.h"

namespace world {
namespace {

constexpr int kNotNow = 17003, kTooFewPrisms = 19005;
constexpr int kSteps = 6, kKindsAtFirst = 4;

// Every step draws from one more of them. No buildings, for which she might have no room.
constexpr struct Gift {
    int item, number;
} kGifts[] =
    {{Player::kGold, 2000}, {40401, 3}, {40102, 1}, {70101, 1}, {40501, 1}, {40103, 1}, {40601, 1},
     {Player::kPrism, 5},   {40301, 1}},
  kLastStepsFirst{40101, 1};
static_assert(std::size(kGifts) == kKindsAtFirst + kSteps - 1);

// Her entry for this festival: when she last took a step, and how many she has taken. Those of
// others stay for a while, for a clock that goes back begins none anew.
json::array& progressIn(int festival, Player& player) {
    constexpr size_t kKept = 12;
    json::array& all = player.editPc().at("flags").at("thanx").as_array();
    auto own = std::ranges::find_if(all, [&](auto& entry) { return entry.at("k") == festival; });
    if (own == all.end()) {
        if (all.size() >= kKept) all.erase(all.begin());
        all.push_back(json::object{{"k", festival}, {"vv", json::array{0, 0}}});
        own = all.end() - 1;
    }
    return own->at("vv").as_array();
}

void takeStep(Call& call) {
    const json::object* festival = call.master.rowAt(call.now, "thanksgiving");
    if (!festival) throw Refusal{kNotNow, "感謝祭は、今は開かれていません。"};
    if (lacksPermission(call.player, call.master, "festival"))
        throw Refusal{kNotNow, "市長ランクが上がると、感謝祭に参加できます。"};
    json::array& progress = progressIn(numberAt(*festival, "ID"), call.player);
    const int step = progress.at(1).to_number<int>() + 1;
    if (step > kSteps) throw Refusal{kNotNow, "贈りものは、すべて受け取りました。"};
    auto ofStep = [&](const std::string& column) {
        return numberAt(festival->at("gra").as_object(), column + std::to_string(step));
    };
    if (call.player.count(Player::kPrism) < ofStep("need_prism"))
        throw Refusal{kTooFewPrisms, "プリズムが、目標に届いていません。"};
    progress = {call.now, step};

    Dice dice(call.random());
    std::vector<Gift> gifts;  // equal ones are one, so that she sees them all at a glance
    for (int i = 0, count = ofStep("lot_num"); i < count; ++i) {
        const Gift& gift = step == kSteps && i == 0 ? kLastStepsFirst
                                                    : kGifts[dice.below(kKindsAtFirst + step - 1)];
        auto equal = std::ranges::find(gifts, gift.item, &Gift::item);
        if (equal == gifts.end()) {
            gifts.push_back(gift);
        } else {
            equal->number += gift.number;
        }
    }
    json::array& told = call.result["anyreward_gets"].emplace_array();
    for (const Gift& gift : gifts) {
        call.player.give(gift.item, gift.number, call.now);
        told.push_back(rewardOf(gift.item, gift.number));
    }
}

}  // namespace

void addFestival(Methods& methods) {
    methods["thanks/giving"] = takeStep;
}

}  // namespace world
