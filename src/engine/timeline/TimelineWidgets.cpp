/*
 * Holds the tracks that a layout can write down and makes them, with the other timeline widgets,
 * known to a LayoutLoader. The text of a key track is read once into a list ordered by time;
 * show() then works out the object's state from that list and the time alone. Moving, scaling and
 * fading share one class and differ in the function that sets the value.
 */
#include "engine/timeline/TimelineWidgets.h"

#include <sstream>

#include "engine/anim/Ease.h"
#include "engine/anim/Keys.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/timeline/Timeline.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

struct Key {
    float time = 0;
    Vec2 value;
    Ease ease = Ease::Linear;  // of the way to it
};

// "time: value, time: value ease, ..."
struct Keys {
    std::vector<Key> all;
};
void readAttribute(const Attribute& from, Keys& to) {
    std::istringstream keys(from.value());
    for (std::string time, value; std::getline(keys >> std::ws, time, ':');) {
        Key key;
        // At the end of the text getline leaves its string as it was, so without this "0: 1, 2:"
        // would give the second key the value of the first.
        value.clear();
        std::getline(keys >> std::ws, value, ',');
        const size_t lastWord = value.rfind(' ');
        // The last word is cut off if it reads as an ease; otherwise it stays part of the value.
        if (lastWord != value.npos && parse(value.substr(lastWord + 1), key.ease)) {
            value.resize(lastWord);
        }
        // Equal times pass, a step back doesn't: end() takes the last key for the latest.
        if (!parse(time, key.time) || !parse(value, key.value) ||
            (!to.all.empty() && key.time < to.all.back().time)) {
            from.fail("keys are \"time: value ease\", in the order of their times");
        }
        to.all.push_back(key);
    }
}

// Takes a value of its object from key to key; level before the first and after the last.
class KeyTrack : public ObjectTrack {
public:
    using Set = void (*)(Object&, Vec2);
    explicit KeyTrack(Set set) : mSet(set) {}

    Keys keys;

    float end() const override { return keys.all.empty() ? 0 : keys.all.back().time; }
    void show(Object& target, float time) const override {
        if (!keys.all.empty()) mSet(target, valueBetween(keys.all, time));
    }

private:
    Set mSet;
};

// Its object is active for a while.
class SwitchTrack : public ObjectTrack {
public:
    float at = 0;
    std::optional<float> length;  // none: it stays

    float end() const override { return at + length.value_or(0); }
    void show(Object& target, float time) const override {
        // The end is exclusive: at 2 with a length of 3 it is active from 2 until just before 5.
        // Without a length end() equals the start, so it must not be compared.
        target.setActive(time >= at && (!length || time < end()));
    }
};

// A group on the object goes before an image; the second number of the key is unused.
void fade(Object& target, Vec2 to) {
    if (auto* group = target.get<CanvasGroup>()) {
        group->alpha = to.x;
    } else if (auto* image = target.get<Image>()) {
        image->setAlpha(to.x);
    }
}

constexpr std::pair<const char*, KeyTrack::Set> kKeyTracks[] = {
    {"MoveTrack", [](Object& target, Vec2 to) { target.layout.position = to; }},
    {"ScaleTrack", [](Object& target, Vec2 to) { target.scale = {to, 1}; }},
    {"FadeTrack", fade}};

}  // namespace

void registerTimeline(LayoutLoader& loader) {
    loader.registerWidget<Timeline>("Timeline");
    loader.registerWidget<ControlTrack>("ControlTrack");
    loader.registerWidget<ControlClip>("ControlClip")
        .attribute("at", &ControlClip::at)
        .attribute("length", &ControlClip::length)
        .attribute("source", &ControlClip::sourceId)
        .attribute("spawns", &ControlClip::spawned);
    loader.registerWidget<TemplateSlot>("TemplateSlot").attribute("keeps", &TemplateSlot::kept);
    loader.registerWidget<SwitchTrack>("SwitchTrack")
        .attribute("target", &SwitchTrack::targetId)
        .attribute("at", &SwitchTrack::at)
        .attribute("length", [](SwitchTrack& track, float length) { track.length = length; });
    for (auto [name, set] : kKeyTracks) {
        // The setter is copied into the maker, which then doesn't depend on the loop's variables.
        auto add = [set = set](Object& object) -> KeyTrack& { return object.add<KeyTrack>(set); };
        loader.registerWidget(name, add)
            .attribute("target", &KeyTrack::targetId)
            .attribute("keys", &KeyTrack::keys);
    }
}

}  // namespace engine
