#pragma once

namespace engine {
class LayoutLoader;
}

namespace game {

// Makes the game's own widgets known to its layouts.
void registerShellWidgets(engine::LayoutLoader& layouts);

}  // namespace game
