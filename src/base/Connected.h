#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/core/Bag.h"

namespace game {

// How a lower floor asks a higher one: it declares a small interface, and `Boot` connects who
// answers for it.
template <class Interface>
class Connected {
public:
    // For as long as the bag holds; whoever answered before is forgotten.
    static void connect(engine::Bag& bag, Interface& one) {
        sOne = &one;
        bag.onEnd([&one] {
            if (sOne == &one) sOne = nullptr;
        });
    }
    static Interface* find() { return sOne; }  // null while nobody is
    static Interface& get() {
        if (!sOne) throw std::logic_error(std::string("nobody answers for ") + typeid(sOne).name());
        return *sOne;
    }

private:
    static inline Interface* sOne = nullptr;
};

}  // namespace game
