#pragma once

namespace game {

struct Feature;

// The chat's client, its panels and its screen.
void installChat(const Feature& feature);

}  // namespace game
