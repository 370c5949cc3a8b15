/*
 * Keeps the sign unseen for its first 0.6 s, then fades it in over 0.3 s.
 */
#include "shell/widgets/WaitingSign.h"

namespace game {
namespace {

constexpr double kPatience = 0.6, kFade = 0.3;  // seconds
constexpr double kPetals = 8, kPetalsEachSecond = 10;

}  // namespace

void WaitingSign::onArrange(DrawState& state) {
    state.alpha *= static_cast<float>(std::clamp((mShownFor - kPatience) / kFade, 0.0, 1.0));
    // Turns in 45 degree steps: 0.75 s gives floor(7.5) = 7, so -315.
    object().rotation.z =
        static_cast<float>(std::floor(mShownFor * kPetalsEachSecond) * -360 / kPetals);
}

}  // namespace game
