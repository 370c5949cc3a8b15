/*
 * Turns the motions, phrases and poses of an XML document into dances for one girl, and works out
 * how she stands between their steps. dancesOf gives every motion that concerns her a fresh
 * Reader, whose one running stance is changed by key after key and copied into a step each time;
 * so a key need only say what changes. Time runs on in the same way, which keeps the steps in
 * rising order, and Dance::at depends on that. A name that isn't found or a bad number ends in
 * fail.
 */
#include "art/Choreography.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "art/Words.h"

namespace art {

namespace {

using enum Stance::Control;

// The attributes of a key, and the controls that their numbers go to.
constexpr struct Word {
    std::string_view name;
    // The numbers fill neighbouring controls from the first one on, so this table leans on the
    // order of the enum: "l" writes Upper, Fore and Reach.
    int first, count;
} kWords[] = {
    {"hips", HipsX, 2},   {"hop", Hop, 1},         {"sway", Sway, 1},
    {"lean", Lean, 1},    {"tilt", Tilt, 1},       {"nod", Nod, 1},
    {"look", LookX, 2},   {"squash", Squash, 1},   {"flare", Flare, 1},
    {"knees", Knees, 1},  {"item", Item, 1},       {"l", Upper, 3},
    {"foot_l", FootX, 3}, {"r", Upper + kSide, 3}, {"foot_r", FootX + kSide, 3},
};

// Doing this twice gives the same stance back, which follow relies on. Spin isn't negated, so a
// mirrored phrase still spins the same way round.
void mirror(Stance& stance) {
    for (int control : {HipsX, Sway, Lean, Tilt, LookX, Item}) stance[control] *= -1;
    for (int control = Upper; control <= Toe; ++control)
        std::swap(stance[control], stance[control + kSide]);
}

// Whether that hand has something in it that would hide her face.
bool isLaden(const Girl& girl, int side) {
    auto item = girl.drawings.find(side ? "item_r" : "item_l");
    // An item without a side counts for the right hand, and only if there is no item_r.
    if (item == girl.drawings.end()) return side && girl.drawings.contains("item");
    return !item->second.front().attribute("close");
}

// A hand that would go to her chin stays at her waist, one that would go to her cheek beside it.
void keepFromFace(Stance& stance, int side) {
    double &upper = stance[Upper + side * kSide], &fore = stance[Fore + side * kSide];
    // Between 0 and 360 the directions towards the face are one unbroken range, 125 to 290.
    // Outside it the arm keeps its pose, and only the number of fore is normalised.
    double direction = 180 + std::remainder(fore - 180, 360);
    fore = std::remainder(fore, 360);  // from one side to the other it passes below
    if (direction < 125 || direction > 290) return;
    stance[Reach + side * kSide] = 1;
    // Upper 40 and fore 200 become 24 and -62, at the waist. Upper 30 and fore 150 become 56 and
    // min(150, max(125, 74)) = 125, beside the cheek.
    if (direction > 198 && upper < 70) {
        upper = 24;
        fore = -62;
    } else {
        upper = std::max(upper, 56.0);
        fore = std::min(direction, std::max(125.0, upper + 18));
    }
}

// Goes through the keys of one motion.
struct Reader {
    pugi::xml_node motions;
    const Girl& girl;
    Dance dance;
    Stance stance;
    double time = 0;

    pugi::xml_node find(const char* kind, const std::string& name) const {
        auto node = motions.find_child_by_attribute(kind, "name", name.c_str());
        if (!node) fail(dance.name + ": there is no " + kind + " \"" + name + "\"");
        return node;
    }

    // One of those that an attribute gives.
    double number(pugi::xml_attribute attribute, const std::string& given) const {
        double number = 0;
        const char* end = given.data() + given.size();
        // from_chars stops at the first character that doesn't fit, so the end must be checked
        // too, or "12x" would pass as 12.
        auto [rest, error] = std::from_chars(given.data(), end, number);
        if (error != std::errc() || rest != end)
            fail(dance.name + ": \"" + given + "\" in " + attribute.name() + " is no number");
        return number;
    }
    double number(pugi::xml_attribute attribute, double unsaid) const {
        return attribute ? number(attribute, attribute.value()) : unsaid;
    }

    void set(std::string_view name, pugi::xml_attribute attribute) {
        auto word = std::ranges::find(kWords, name, &Word::name);
        if (word == std::end(kWords)) fail(dance.name + ": what is \"" + std::string(name) + "\"?");
        auto given = words(attribute.value());
        for (int i = 0; i < word->count; ++i) {
            int control = word->first + i;
            // Numbers left out at the end are reset, not kept: "30 40" for an arm sets Reach to 1,
            // whatever it was before.
            double unsaid = control == Reach || control == Reach + kSide ? 1 : 0;
            stance[control] = i < std::ssize(given) ? number(attribute, given[i]) : unsaid;
        }
    }

    void takePoses(const std::string& names) {
        for (auto& name : words(names))
            take(find("Pose", name == "rest" ? "rest_" + girl.pose : name));
    }

    void take(pugi::xml_node key) {
        // Poses are applied first, wherever the attribute stands, so that the key's own words
        // override them.
        takePoses(key.attribute("pose").value());
        for (auto attribute : key.attributes()) {
            std::string_view name = attribute.name();
            if (name == "face") {
                stance.face = attribute.value();
            } else if (name == "spin") {
                // Turns add up: 1 after 1 makes 2, so she goes on turning instead of standing
                // still.
                stance[Spin] += number(attribute, 0);
            } else if (name == "event") {
                dance.events.push_back({time, attribute.value()});
            } else if (name == "arms" || name == "feet") {
                set(name == "arms" ? "l" : "foot_l", attribute);
                set(name == "arms" ? "r" : "foot_r", attribute);
            } else if (name != "name" && name != "pose" && name != "in" && name != "close") {
                set(name, attribute);
            }
        }
    }

    void addStep(bool mayBeClose = false) {
        // A copy, because the corrections to the arms must not leak into the stance that later
        // keys build on.
        Stance step = stance;
        for (int side : {0, 1}) {
            if (!mayBeClose && isLaden(girl, side)) {
                keepFromFace(step, side);
                continue;
            }
            // A free forearm takes the shorter way round.
            int fore = Fore + side * kSide;
            // From 170 to -170 this gives 170 + remainder(-340, 360) = 190, a way of 20 degrees
            // instead of 340. The angle may therefore leave the usual range.
            double before = dance.steps.empty() ? step[fore] : dance.steps.back().stance[fore];
            step[fore] = before + std::remainder(step[fore] - before, 360);
        }
        dance.steps.push_back({time, step});
    }

    // What a <Do> says beside its own words holds for every key of its phrase.
    void follow(pugi::xml_node keys, bool isMirrored, double pace, pugi::xml_node over) {
        for (auto node : keys.children()) {
            if (node.name() == std::string_view("Do")) {
                auto phrase = find("Phrase", node.attribute("phrase").value());
                for (auto& side : words(node.attribute("to").as_string("l"))) {
                    // Two mirrorings cancel out, paces multiply, and an inner With replaces the
                    // outer one instead of adding to it. "l r" plays the phrase twice, the second
                    // time the other way round.
                    follow(phrase, isMirrored != (side == "r"),
                           pace * number(node.attribute("pace"), 1),
                           node.child("With") ? node.child("With") : over);
                }
                continue;
            }
            double seconds = number(node.attribute("in"), 0) / pace;
            // Two steps at the same time would make Dance::at divide by zero.
            if (seconds <= 0) fail(dance.name + ": a key takes no time");
            time += seconds;
            // The key is written for the unmirrored side, so the stance is flipped, changed and
            // flipped back. The With comes after that, so its left is her left even in a mirrored
            // phrase; a null node has no attributes and changes nothing.
            if (isMirrored) mirror(stance);
            take(node);
            if (isMirrored) mirror(stance);
            take(over);
            addStep(node.attribute("close").as_bool());
        }
    }

    void read(pugi::xml_node motion, double pace) {
        takePoses(motion.attribute("from").as_string("rest"));
        if (dance.loops) {  // it begins as it ends
            // The first pass only finds the stance at the end, which becomes the opening step.
            // Time and spin add up, so they must go back to zero before the second.
            follow(motion, false, pace, {});
            dance.steps.clear();
            dance.events.clear();
            time = stance[Spin] = 0;
        }
        addStep();
        follow(motion, false, pace, {});
        auto blinks = motion.attribute("blinks");
        for (auto& blink : words(blinks.value()))
            dance.blinks.push_back(number(blinks, blink) / pace);
    }
};

}  // namespace

// Cubic Hermite interpolation for each control by itself; the face isn't blended but taken from
// the step before. There must be at least two steps, which dancesOf makes sure of. A time outside
// the dance gives the numbers of its first or last step.
Stance Dance::at(double time) const {
    int last = static_cast<int>(steps.size()) - 1;
    auto next = std::ranges::upper_bound(steps, time, {}, &Step::time);
    int i = std::clamp(static_cast<int>(next - steps.begin()) - 1, 0, last - 1);
    double span = steps[i + 1].time - steps[i].time;
    double t = std::clamp((time - steps[i].time) / span, 0.0, 1.0);
    Stance stance = steps[i].stance;
    for (int control = 0; control < kControls; ++control) {
        auto slope = [&](int from) {
            if (!loops && (from < 0 || from >= last)) return 0.0;
            // In a loop the last step is the first one again, so the intervals wrap round: with
            // five steps, interval -1 is the one from step 3 to step 4.
            auto &a = steps[(from + last) % last], &b = (&a)[1];
            return (b.stance[control] - a.stance[control]) / (b.time - a.time);
        };
        // A hop from 0 to 30 in half a second has slope 60 and leaves the floor at 120; with speed
        // 0 at the top this is the parabola of a throw. It takes the slope of the interval being
        // drawn, so a landing and the next leap don't mix.
        auto speedAt = [&](int step) {
            // Leaps leave the floor and meet it at full speed.
            if (control == Hop && steps[step].stance[Hop] == 0) return 2 * slope(i);
            // This mean stays close to the slower side: slopes 2 and 6 give 3. Where the direction
            // changes, or one side stands still, the speed is 0, and so the curve doesn't
            // overshoot the step.
            double before = slope(step - 1), after = slope(step);
            return before * after > 0 ? 2 * before * after / (before + after) : 0;
        };
        stance[control] += span * (slope(i) * t * t * (3 - 2 * t) +
                                   t * (1 - t) * (speedAt(i) * (1 - t) - speedAt(i + 1) * t));
    }
    return stance;
}

std::vector<Dance> dancesOf(pugi::xml_node motions, const Girl& girl) {
    std::string number = girl.number();
    std::vector<Dance> dances;
    for (auto motion : motions.children("Motion")) {
        std::string name = motion.attribute("name").value();
        if (!name.starts_with("12_0000_") && !name.starts_with("12_" + number + "_")) continue;
        Reader reader{motions, girl, {}, {}};
        reader.dance.name = name;
        reader.dance.loops = motion.attribute("loops").as_bool();
        reader.dance.beginsAnywhere = motion.attribute("anywhere").as_bool();
        // Everybody breathes at a pace of her own.
        double ownPace = 0.9 + std::stoi(number) * 7 % 11 * 0.022;
        // Her own pace lies between 0.9 and 1.12: for number 13, 91 % 11 is 3, which gives 0.966.
        // Blinks are divided by it like the keys, so they keep their place in the motion.
        reader.read(motion, reader.dance.beginsAnywhere ? ownPace : 1);
        // The opening step is there even without keys, so a single step means that none followed.
        if (reader.dance.steps.size() < 2) fail(name + ": it has no keys");
        dances.push_back(std::move(reader.dance));
    }
    return dances;
}

}  // namespace art
