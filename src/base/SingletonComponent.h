#pragma once

#include <stdexcept>
#include <typeinfo>

#include "base/Game.h"

namespace game {

// Base of every manager: there is one live component of each kind, found by its type. A second one
// removes itself when it is created.
template <class T>
class SingletonComponent : public Component {
public:
    static T& Instance() {
        if (!instance) instance = Engine::get().root().template find<T>();
        if (!instance) {
            throw std::logic_error(std::string("Not Found Instance type : ") + typeid(T).name());
        }
        return *instance;
    }
    static bool HasInstance() { return instance || Engine::get().root().template find<T>(); }

    // A manager that overrides these calls them first.
    void onCreate() override { CheckInstance(); }
    void onDestroy() override {
        if (instance == static_cast<T*>(this)) instance = nullptr;
    }

protected:
    // False for a second one, which is gone then.
    bool CheckInstance() {
        if (!instance) instance = static_cast<T*>(this);
        if (instance == static_cast<T*>(this)) return true;
        destroy();
        return false;
    }

private:
    static inline Ref<T> instance;
};

}  // namespace game
