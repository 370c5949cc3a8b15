#pragma once

#include "engine/anim/Ease.h"
#include "engine/layout/Attribute.h"

namespace engine {

// A layout gives an ease by its name.
inline void readAttribute(const Attribute& from, Ease& to) {
    if (!parse(from.value(), to)) from.fail("there is no such ease");
}

}  // namespace engine
