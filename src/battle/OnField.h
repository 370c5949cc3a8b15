#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>

#include "base/Game.h"

namespace game {

// The one component of a kind that the live has: its display, its roster, its crowd, its menu. Null
// while there is none; it is kept once it has been found.
template <class T>
T* onField() {
    static Ref<T> found;
    if (!found) found = Engine::get().root().template find<T>();
    return found.get();
}

// For those who can't do without it.
template <class T>
T& field() {
    if (T* found = onField<T>()) return *found;
    throw std::logic_error(std::string("the live has no ") + typeid(T).name());
}

}  // namespace game
