#pragma once

#include <string>
#include <vector>

#include "base/formats/TextFormat.h"

namespace game {

// The text table, for those who stand below it.
class Wording {
public:
    virtual std::string GetConbineText(const std::string& key,
                                       const std::vector<TextValue>& words) const = 0;
    virtual ~Wording() = default;
};

}  // namespace game
