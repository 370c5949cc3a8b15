#pragma once

namespace engine {

class LayoutLoader;

// Makes timelines and their tracks known to the layouts; README.md lists them.
void registerTimeline(LayoutLoader& loader);

}  // namespace engine
