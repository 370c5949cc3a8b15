// How girls grow: training with items, and awakening with pieces.
#include <algorithm>
#include <limits>

#include "server/battles/Rewards.h"
#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/girls/Girl.h"
#include "server/town/Missions.h"

namespace world {
namespace {

constexpr int kAtLimit = 11004, kNotForTraining = 11005, kNotEnough = 15001, kNoMoney = 19005;
constexpr int kTrainingUsage = 1;

// Takes the items that the call names after the girl, and gives their experience.
int takeTrainingItems(Call& call) {
    // Wider than the result, so that a large number of items can't overflow the product; the sum
    // is cut to the largest int after each kind.
    std::int64_t experience = 0;
    size_t at = 1;
    // Items come in pairs of id and number, starting at argument 1, so at moves on by two.
    do {
        int item = call.number(at), number = call.number(at + 1);
        const json::object* row = call.master.row("item", item);
        if (!row || numberAt(*row, "usage") != kTrainingUsage) throw Refusal{kNotForTraining};
        // The number is tested before anything is taken, so zero or a negative one never reaches
        // the stock.
        if (number < 1 || !call.player.take(item, number)) throw Refusal{kNotEnough};
        experience += numberAt<std::int64_t>(*row, "exp_agent") * number;
        experience = std::min<std::int64_t>(experience, std::numeric_limits<int>::max());
    } while ((at += 2) < call.arguments.size());
    return static_cast<int>(experience);
}

void train(Call& call) {
    const std::string& id = call.text(0);
    int before = numberAt(girlOf(call, id), "level");
    // Asked before any item is taken, so nothing is spent on a girl who is level with the player
    // or for whose next level there is no row.
    if (before >= numberAt(call.player.pc(), "level") || !call.master.row("explevel", before + 1))
        throw Refusal{kAtLimit};
    raiseGirl(call, id, takeTrainingItems(call));
    json::object& girl = call.player.edit("agents", id);
    // Read only after raiseGirl() has added the experience. The level follows at once here,
    // without the separate confirmation that the camp asks for.
    int reached = numberAt(girl, "m_level");
    girl["level"] = reached;
    // Experience that isn't enough for a level still counts as training, but not as a level-up.
    if (reached > before) call.player.noteGirlsLevelUp(id);
    reckonAnew(call);
    countForMissions(call, Deed::Training);
}

// Her pieces count from the very first, and stay. Universal ones that fill the gap become hers.
void awaken(Call& call) {
    const std::string& id = call.text(0);
    const json::object& girl = girlOf(call, id);
    const json::object& row = call.master.need("agent", numberAt(girl, "data_id"));
    const json::array& steps = listAt(row, "awaken_piece_num");
    // The step she is about to reach, as an index into the list. Entry 0 is what it took to get
    // her, so a list of six allows five awakenings.
    size_t next = numberAt<size_t>(girl, "awaken") + 1;
    if (next >= steps.size()) throw Refusal{kAtLimit, "これ以上は覚醒できません。"};

    int piece = numberAt(row, "awaken_piece");
    // What all steps up to the next one ask for together, less what she has. With steps of 10, 20
    // and 30, the first awakening needs 30 pieces; if 25 are there, 5 are lacking.
    std::int64_t lacking = -call.player.count(piece);
    for (size_t step = 0; step <= next; ++step) lacking += steps[step].to_number<int>();
    // Zero or less means that her own pieces are enough, and no universal ones are touched.
    // Otherwise exactly the gap is exchanged, which keeps the count right for later steps.
    if (lacking > 0) {
        auto number = static_cast<int>(lacking);
        if (!call.player.take(numberAt(row, "awaken_candy"), number)) throw Refusal{kNotEnough};
        call.player.give(piece, number, call.now);
    }
    // Unlike the pieces, gold is paid for this step alone.
    int gold = listAt(row, "awaken_gold_num").at(next).to_number<int>();
    if (!call.player.take(Player::kGold, gold)) throw Refusal{kNoMoney};
    call.player.edit("agents", id)["awaken"] = static_cast<int>(next);
    reckonAnew(call);
}

}  // namespace

void addGrowth(Methods& methods) {
    methods["agent/eatexp"] = train;
    methods["agent/awakening"] = awaken;
}

}  // namespace world
