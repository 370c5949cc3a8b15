#pragma once

#include <string>

namespace game {

// Whom "DialogToInteract" is about.
struct InteractSettingParam {
    std::string uid;
};

}  // namespace game
