/*
 * Turns animation XML into tables of values, one entry per frame at AE_FPS, worked out once at
 * loading. load first looks for settings still in use, and otherwise has parse read the file.
 * parse checks the total time, then fills each layer's properties through readTrack and takes the
 * events as they stand. Faulty input leaves read, readTrack and parse as an exception, which load
 * turns into a log line and empty settings; whoever calls parse directly has to catch it.
 */
#include "shell/animation/AESettings.h"

#include <cmath>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "engine/anim/Ease.h"
#include "engine/core/Log.h"
#include "engine/layout/Attribute.h"

namespace game {
namespace {

// With times held to this, a track stays at about 600 * 30 = 18000 frames, however the file is
// written.
constexpr float kLongest = 600;  // seconds

template <class V>
V read(const pugi::xml_node& node, const char* name, V otherwise = {}) {
    pugi::xml_attribute attribute = node.attribute(name);
    V value = otherwise;
    // A missing attribute quietly gives the fallback; only one that is there and can't be read
    // throws.
    if (attribute && !engine::parse(attribute.value(), value)) {
        throw std::runtime_error(text(node.name(), " has a faulty ", name));
    }
    return value;
}

// The values of every frame, if any key names the property.
template <class V>
void readTrack(const pugi::xml_node& layer, const char* name, float time, AETrack<V>& track) {
    // The track's own base is the fallback, so a layer that names no scale or alpha keeps the 100
    // it was declared with.
    track.base = read(layer, name, track.base);
    float last = -1, lastButOne = -1;  // of the keys so far
    V from{};
    for (const pugi::xml_node& key : layer.children("Key")) {
        if (!key.attribute(name)) continue;
        // A key without a time stands at 0, so a second one like it is out of order.
        float at = read<float>(key, "at");
        V to = read<V>(key, name);
        // Only keys that name this property are compared, and two of them at one time are refused.
        // The negated form also refuses a NaN, for which both comparisons are false.
        if (!(at > last && at <= time)) throw std::runtime_error("a Key is out of order");
        Ease ease = read(key, "ease", Ease::Linear);
        if (last < 0) from = to;
        // A key fills the frames up to its own time. After a key at 0 there is one frame; a key at
        // 0.4 then adds frames 1 to 12, as 0.4 * 30 = 12. The small surplus keeps rounding from
        // losing the twelfth.
        while (static_cast<float>(track.frames.size()) <= at * AE_FPS + 1e-3f) {
            float frame = static_cast<float>(track.frames.size()) / AE_FPS;
            // Between positions 100 100 at 0 and 100 40 at 0.4, frame 6 is at 0.2 s, halfway, and
            // becomes 100 70 when linear. The first key has nothing before it to come from, so the
            // frames up to it simply hold its value.
            double way = at > last && last >= 0 ? eased(ease, (frame - last) / (at - last)) : 1;
            track.frames.push_back(lerp(from, to, static_cast<float>(way)));
        }
        from = to;
        lastButOne = std::exchange(last, at);
    }
    // Without a key there is no last frame to settle below, and the base stands alone.
    if (track.frames.empty()) return;
    // A last key between two frames takes the earlier one, so that it is reached by its own time,
    // unless the key before it needs that frame.
    bool isTaken = static_cast<float>(track.frames.size() - 1) <= lastButOne * AE_FPS + 1e-3f;
    // Keys at 0 and 0.05 give frames 0 and 1, and frame 1 takes the last value. With keys at 0.4
    // and 0.41, frame 12 belongs to the former, so a frame 13 is added for the latter.
    if (isTaken) track.frames.emplace_back();
    track.frames.back() = from;
}

}  // namespace

AESettings AESettings::parse(const std::string& xml) {
    pugi::xml_document document;
    auto result = document.load_buffer(xml.data(), xml.size());
    if (!result) throw std::runtime_error(result.description());
    pugi::xml_node root = document.child("Animation");
    AESettings settings;
    settings.playtime = read<float>(root, "time");
    settings.size = read<Vec2>(root, "size");
    // Checked before any layer is read, because the keys are held against this time. A document
    // without an Animation ends here too: its missing node reads as a time of 0.
    if (!(settings.playtime > 0 && settings.playtime <= kLongest)) {
        throw std::runtime_error("an Animation needs a time");
    }
    for (const pugi::xml_node& node : root.children("Layer")) {
        AELayerDetail& layer = settings.layerdetail.emplace_back();
        layer.layername = node.attribute("name").value();
        layer.starttime = read<float>(node, "start");
        layer.size = read<Vec2>(node, "size");
        // A single key with an anchor is enough to create the track; without any, the optional
        // stays empty, which is different from an anchor at 0 0.
        if (node.attribute("anchor") ||
            node.find_node([](auto key) { return key.attribute("anchor"); })) {
            readTrack(node, "anchor", settings.playtime, layer.anchorposition.emplace());
        }
        readTrack(node, "position", settings.playtime, layer.position);
        readTrack(node, "scale", settings.playtime, layer.scale);
        readTrack(node, "rotation", settings.playtime, layer.rotation);
        readTrack(node, "alpha", settings.playtime, layer.alpha);
    }
    for (const pugi::xml_node& node : root.children("Event")) {
        AELayerEvent& event = settings.layerevent.emplace_back();
        event.layername = node.attribute("layer").value();
        event.eventname = node.attribute("name").value();
        event.starttime = read<float>(node, "at");
        std::istringstream parameters(node.attribute("parameters").value());
        // Reading stops at the first thing that is no integer, without an error: "10 3" gives 10
        // and 3, "10 x 3" only 10.
        for (int32_t value; parameters >> value;) event.eventparams.push_back(value);
    }
    return settings;
}

AESettingsPtr AESettings::load(const std::string& name) {
    // Those in use are shared: a word of bouncing letters names the same one for each.
    static std::map<std::string, std::weak_ptr<const AESettings>> known;
    // The map holds weak pointers, so settings are freed with their last user, and a later load
    // reads the file again.
    if (AESettingsPtr held = known[name].lock()) return held;
    std::string path = AppDefine::COMMON_URL + "Animations/" + name + ".xml";
    auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TextAsset>(path);
    try {
        // Nothing waits here: a request that isn't done by now counts as a missing file.
        if (!request->isDone || !request->asset) throw std::runtime_error("it isn't there");
        auto settings = std::make_shared<const AESettings>(parse(*request->asset));
        known[name] = settings;
        return settings;
    } catch (const std::exception& error) {
        logError("the animation ", name, " can't be played: ", error.what());
        // The empty settings aren't entered in the map, so the next load of that name tries again,
        // and logs again if it fails. Callers get an object, not null.
        return std::make_shared<const AESettings>();
    }
}

void readAttribute(const engine::Attribute& from, AESettingsPtr& to) {
    to = AESettings::load(from.value());
}

}  // namespace game
