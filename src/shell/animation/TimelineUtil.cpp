/*
 * Exchanges what a timeline's control clips work with, looking each clip up by the names of its
 * track and itself.
 */
#include "shell/animation/TimelineUtil.h"

#include <stdexcept>

#include "engine/core/Log.h"

namespace game {
namespace {

// The timeline is const but the clip isn't: callers write straight into the clip that was found. A
// wrong name throws before anything is changed.
ControlClip& clipOf(const Timeline& director, std::string_view track, std::string_view clip) {
    if (ControlClip* found = director.findClip(track, clip)) return *found;
    throw std::logic_error(text("the timeline has no clip ", clip, " on a track ", track));
}

}  // namespace

void TimelineUtil::ChangeSourceObject(const Timeline& director, Object& source,
                                      std::string_view trackName, std::string_view clipName) {
    clipOf(director, trackName, clipName).source = &source;
}

void TimelineUtil::ChangeTemplate(const Timeline& director, TemplatePtr spawned,
                                  std::string_view trackName, std::string_view clipName) {
    clipOf(director, trackName, clipName).spawned = std::move(spawned);
}

}  // namespace game
