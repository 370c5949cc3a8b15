#pragma once

#include "base/Game.h"

namespace game {

// Keeps the player from touching anything for as long as it lives.
class InputLock {
public:
    InputLock();
    ~InputLock();
    InputLock(const InputLock&) = delete;
    InputLock& operator=(const InputLock&) = delete;
    static bool isHeld() { return sCount > 0; }

private:
    static inline int sCount = 0;
};

// Waits for a routine, and the player can't touch anything meanwhile.
template <class T>
Routine<T> underLock(Routine<T> routine) {
    InputLock lock;
    co_return co_await std::move(routine);
}

}  // namespace game
