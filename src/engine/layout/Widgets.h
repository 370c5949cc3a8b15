#pragma once

namespace engine {

class LayoutLoader;

// Makes the engine's own widgets known to a loader.
void registerWidgets(LayoutLoader& loader);

}  // namespace engine
