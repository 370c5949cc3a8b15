#pragma once

#include "base/Game.h"

namespace game {

// A mark that shows one of two things: the dot of the present page among others, for instance.
class OnOffMarker : public Component {
public:
    Ref<Object> OnObject, OffObject;

    void setOnOff(bool isOn) {
        if (OnObject) OnObject->setActive(isOn);
        if (OffObject) OffObject->setActive(!isOn);
    }
};

}  // namespace game
