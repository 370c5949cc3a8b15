// A girl whose hearts are together comes to town.
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/girls/Girl.h"

namespace world {
namespace {

constexpr int kTooFewItems = 15001, kUselessItem = 15002;

// Hearts are never taken away: all that is asked for is counted from the first one.
void bindPieces(Call& call) {
    const int piece = call.number(0);
    const json::object* item = call.master.row("item", piece);
    const json::value* owner = item ? item->if_contains("agent_for") : nullptr;
    const int id = owner ? owner->to_number<int>() : 0;
    const json::object* girl = call.master.row("agent", id);
    if (!girl) throw Refusal{kUselessItem};
    if (call.player.find("agents", Player::agentId(id))) {
        throw Refusal{kUselessItem, "そのゆらべには、もうこの街にいます。"};
    }
    if (call.player.count(piece) < girl->at("awaken_piece_num").at(0).to_number<int>()) {
        throw Refusal{kTooFewItems};
    }
    call.player.give(id, 1, call.now);
    reckonAnew(call);
}

}  // namespace

void addPieces(Methods& methods) {
    methods["agent/bind_pieces"] = bindPieces;
}

}  // namespace world
