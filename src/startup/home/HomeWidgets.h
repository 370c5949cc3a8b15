#pragma once

namespace engine {
class LayoutLoader;
}

namespace game {

// Makes the parts of home known to the layouts; their looks stand in HomeWidgets.xml.
void registerHomeWidgets(engine::LayoutLoader& layouts);

}  // namespace game
