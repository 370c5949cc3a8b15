/*
 * Gathers the animations below the first child once, in onStart(), then plays or hides them by
 * halves. Before that has run, or without a child, both halves are empty and nothing happens.
 */
#include "battle/crowd/TraficUnitAfterEffect.h"

namespace game {

void TraficUnitAfterEffect::onStart() {
    if (object().childCount() == 0) return;
    const Object& holder = object().child(0);
    for (size_t i = 0; i < holder.childCount(); ++i) {
        auto* player = holder.child(i).get<AEPlayer>();
        if (player) player->Initialize();
        // A child with no animation still takes its place as null, so the halves go by the
        // children's order and later loops have to check.
        afterEffects.push_back(player);
    }
}

TraficUnitAfterEffect::Players TraficUnitAfterEffect::half(bool isPlayer) const {
    Players all = afterEffects;
    // An odd one goes to the second half: 5 give 2 and 3.
    return isPlayer ? all.first(all.size() / 2) : all.subspan(all.size() / 2);
}

void TraficUnitAfterEffect::play(Players players, const std::function<void()>& callback) {
    for (const auto& player : players) {
        if (!player) continue;
        player->SetTime(0);
        player->Play(callback);
    }
}

Routine<> TraficUnitAfterEffect::EnemyAEReset(bool isPlayer, bool isEnemy) {
    Ref<AEPlayer> watched = half(isPlayer).empty() ? nullptr : half(isPlayer).front();
    co_await until([&] { return !watched || !watched->CheckPlay(); });
    if (!watched) co_return;
    for (bool side : {true, false}) {
        for (const auto& player : half(side)) {
            if (player && (side ? isPlayer : isEnemy)) player->SetCanvasGroup(0);
        }
    }
}

}  // namespace game
