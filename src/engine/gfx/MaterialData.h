#pragma once

#include <array>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/gfx/Material.h"

namespace engine {

// A compiled shader and the values to draw with. Setting a value makes a new list of them, so that
// what has been painted keeps its own.
struct MaterialValues {
    struct Value {
        int place;
        std::variant<float, std::array<float, 4>, std::shared_ptr<const Texture>> value;
    };
    std::vector<Value> all;
};

struct MaterialData {
    unsigned program = 0;
    int scale = -1;
    Blend blend = Blend::Over;
    std::shared_ptr<const MaterialValues> values = std::make_shared<MaterialValues>();
    bool isFaulty = false;
};

}  // namespace engine
