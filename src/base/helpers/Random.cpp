#include "base/helpers/Random.h"

#include <random>

namespace game {

int randomBelow(int count) {
    static std::mt19937 generator{std::random_device{}()};
    return count < 1 ? 0 : std::uniform_int_distribution(0, count - 1)(generator);
}

}  // namespace game
