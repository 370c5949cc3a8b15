/*
 * Shows a row of stars from a pool of images that grows when more are needed and hides the
 * surplus.
 */
#include "characters/widgets/StarRow.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace game {

void StarRow::show(int lit, int limit) {
    constexpr int kMost = 16;  // whatever a record says
    int count = std::clamp(std::max(lit, limit), 0, kMost);
    while (std::ssize(mStars) < count) {
        Object& star = object().add("star");
        star.layout.size = {starSize, starSize};
        mStars.push_back(&star.add<Image>());
    }
    for (int i = 0; Image * star : mStars) {
        star->object().setActive(i < count);
        star->color = i < lit ? litColor : unlitColor;
        // The index moves on only here, so the lines above still see this star's own: 2 lit of 4
        // light stars 0 and 1.
        star->sprite = i++ < lit ? mImageStarEnable : mImageStarDisable;
    }
}

}  // namespace game
