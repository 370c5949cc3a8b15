#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Attribute;
}

namespace game {

constexpr float AE_FPS = 30;

// One property of a layer over time: a value for each frame, or the base throughout.
template <class V>
struct AETrack {
    V base{};
    std::vector<V> frames;
};

// How one layer moves. Pixels from the upper left, y going down; turned clockwise; scales and
// opacities in percent.
struct AELayerDetail {
    std::string layername;
    float starttime = 0;  // unseen before; a player inside it waits as long
    engine::Vec2 size;    // 0: that of the layout
    std::optional<AETrack<engine::Vec2>> anchorposition;  // what it turns about; none: its pivot
    AETrack<engine::Vec2> position;                       // of that point
    AETrack<engine::Vec2> scale{{100, 100}, {}};
    AETrack<float> rotation;
    AETrack<float> alpha{100, {}};
};

struct AELayerEvent {
    std::string layername, eventname;  // "wiggle": speed, pixels
    float starttime = 0;
    std::vector<int32_t> eventparams;
};

// A keyframe animation, as a file in resources/App/Animations says it:
//
//     <Animation time="0.8" size="200 200">
//         <Layer name="star" size="64 64" anchor="32 32">
//             <Key at="0" position="100 100" scale="20"/>
//             <Key at="0.4" position="100 40" scale="120" rotation="90" alpha="100"/>
//             <Key at="0.8" alpha="0" ease="InQuad"/>
//         </Layer>
//         <Event at="0.4" layer="star" name="wiggle" parameters="10 3"/>
//     </Animation>
//
// Each property goes from one key that names it to the next one that does, by the ease of the
// latter.
struct AESettings {
    float playtime = 0;  // seconds
    engine::Vec2 size;   // 0: that of the layout
    std::vector<AELayerDetail> layerdetail;
    std::vector<AELayerEvent> layerevent;

    // One that is missing or faulty is logged and plays nothing.
    static std::shared_ptr<const AESettings> load(const std::string& name);
    static AESettings parse(const std::string& xml);  // throws std::runtime_error
};
using AESettingsPtr = std::shared_ptr<const AESettings>;

void readAttribute(const engine::Attribute& from, AESettingsPtr& to);

}  // namespace game
