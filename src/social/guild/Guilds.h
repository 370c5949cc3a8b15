#pragma once

namespace game {

struct Feature;

// The guild screen with its lists and dialogs.
void installGuilds(const Feature& feature);

}  // namespace game
