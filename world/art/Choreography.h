#pragma once

#include <array>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "art/Girls.h"

namespace art {

// How a girl stands at one moment, in the words of motions.xml.
struct Stance {
    // clang-format off
    enum Control {
        HipsX, HipsY, Hop, Sway, Lean, Tilt, Nod, LookX, LookY, Squash, Spin, Flare, Knees, Item,
        Upper, Fore, Reach, FootX, Lift, Toe,  // of the left side; the right one follows
        kSide = Toe + 1 - Upper, kControls = Toe + 1 + kSide
    };
    // clang-format on
    std::array<double, kControls> values{};
    std::string face;  // empty: it isn't the dance's business

    double& operator[](int control) { return values[control]; }
    double operator[](int control) const { return values[control]; }
};

// One motion, as the stances that it goes through.
struct Dance {
    struct Step {
        double time;
        Stance stance;
    };
    struct Event {
        double time;
        std::string name;
    };
    std::string name;
    bool loops = false, beginsAnywhere = false;
    std::vector<Step> steps;
    std::vector<Event> events;
    std::vector<double> blinks;

    double length() const { return steps.back().time; }
    // Smoothly through the steps and never beyond one, so that what stands still does.
    Stance at(double time) const;
};

// Those for all, as this girl does them, and her own. Whatever names something that isn't there
// throws.
std::vector<Dance> dancesOf(pugi::xml_node motions, const Girl& girl);

}  // namespace art
