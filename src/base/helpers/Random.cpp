/*
 * Draws the game's random numbers from one shared generator, so seeding it sets the course of all
 * the draws here.
 */
#include "base/helpers/Random.h"

#include <cmath>
#include <random>

namespace game {
namespace {

std::mt19937& generator() {
    static std::mt19937 only{std::random_device{}()};
    return only;
}

}  // namespace

int randomBelow(int count) {
    // Both bounds can be drawn, hence count - 1: a count of 6 gives 0 to 5.
    return count < 1 ? 0 : std::uniform_int_distribution(0, count - 1)(generator());
}

float randomFraction() {
    constexpr int kSteps = 1 << 24;  // as many as a float tells apart below 1
    return static_cast<float>(randomBelow(kSteps)) / kSteps;
}

float randomBetween(float from, float to) {
    return std::lerp(from, to, randomFraction());
}

void seedRandom(uint32_t seed) {
    generator().seed(seed);
}

}  // namespace game
