#pragma once

#include "base/Game.h"

namespace game {

// A mark that shows one of two things: the dot of the present page among others, for instance.
class OnOffMarker : public Component {
public:
    Ref<Object> on, off;

    void setOnOff(bool isOn) {
        if (on) on->setActive(isOn);
        if (off) off->setActive(!isOn);
    }
};

}  // namespace game
