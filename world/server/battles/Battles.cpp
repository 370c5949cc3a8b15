// The battles that go on by themselves while the player is away.
#include <algorithm>

#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kBattleSeconds = 90, kGoldOfAWin = 40, kLostOneIn = 8;
constexpr std::int64_t kLongest = 12 * 60 * 60, kShortest = 10 * 60;

// Settles what has been fought since the last battle that the client knows of.
void pass(Call& call) {
    json::object& battle = call.player.edit("battles", "1");
    std::int64_t last = battle.at("next_battle_time").to_number<std::int64_t>();
    std::int64_t away = std::min(call.now - last, kLongest);
    json::object& settled =
        (call.result["battle"] = {{"pass", json::object()}}).get_object()["pass"].get_object();
    settled["is_passed"] = 0;
    if (away < kShortest) return;

    int fought = static_cast<int>(away) / kBattleSeconds, lost = fought / kLostOneIn;
    int gold = (fought - lost) * kGoldOfAWin;
    call.player.give(Player::kGold, gold, call.now);
    battle["next_battle_time"] = call.now;
    settled["is_passed"] = fought;
    settled["log"] = {{"pass_time", away},
                      {"win_count", fought - lost},
                      {"lose_count", lost},
                      {"battle_second_average", kBattleSeconds},
                      {"all_exp", 0},
                      {"all_gold", gold},
                      {"item_count", json::array()},
                      {"draw_lot", json::array()}};
}

}  // namespace

void addBattles(Methods& methods) {
    methods["battle/pass"] = pass;
}

}  // namespace world
