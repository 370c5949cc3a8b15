#pragma once

namespace game {

struct Feature;

// Chat and guilds.
void installSocial(const Feature& feature);

}  // namespace game
