#pragma once

#include <string>

#include "base/Game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A button, its label and the id of its text, as a layout names them together for a screen.
struct ButtonSetting : Component {
    Ref<Button> button;
    Ref<Label> text;
    std::string textid;
};

}  // namespace game
