#pragma once

#include <optional>
#include <random>
#include <set>
#include <string>

#include "play/soak/Haunts.h"

namespace world {

// One thing that is out for hours while all else works: a call, a bundle or all of its kind, all
// bundles, or their newest list.
struct Outage {
    static Outage ofBundles(std::mt19937& random);
    // Most are of what the game asks for by itself. The others are calls that it has made before.
    static Outage ofAnything(std::mt19937& random, const std::set<std::string>& asked);

    // Whether the log may say so because of it.
    bool explains(const std::string& line) const;

    std::string trouble, where;               // as the server takes them
    std::optional<std::string> bundles = {};  // how their names begin, or their list's
    bool isForStart = false;                  // only a start of the game asks for it
    const Haunt* haunt = nullptr;             // where it is missed most
};

}  // namespace world
