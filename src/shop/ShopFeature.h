#pragma once

namespace game {

struct Feature;

// The gacha, the shops and the store.
void installShop(const Feature& feature);

}  // namespace game
