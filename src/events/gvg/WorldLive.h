#pragma once

namespace engine {
class LayoutLoader;
}

namespace game {

// The world live, guild against guild: its hall, its map and what shows over them.
void installWorldLive(engine::LayoutLoader& layouts);

}  // namespace game
