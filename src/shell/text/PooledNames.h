#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// What the texts ask of the pool, which stands above them.
class PooledNames {
public:
    virtual std::string getSDItemDataName(int32_t itemId) const = 0;
    virtual std::vector<std::string> getNewFunctionReleaseNames() const = 0;
    virtual ~PooledNames() = default;
};

}  // namespace game
