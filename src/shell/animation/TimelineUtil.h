#pragma once

#include "base/Game.h"
#include "engine/timeline/Timeline.h"

namespace game {

// Binds a timeline's control clips by name. A track or clip that isn't there is a std::logic_error.
class TimelineUtil {
public:
    static void ChangeSourceObject(const Timeline& director, Object& source,
                                   std::string_view trackName, std::string_view clipName);
    static void ChangeTemplate(const Timeline& director, TemplatePtr spawned,
                               std::string_view trackName, std::string_view clipName);
};

}  // namespace game
