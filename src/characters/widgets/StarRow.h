#pragma once

#include <vector>

#include "base/Game.h"
#include "engine/ui/Image.h"

namespace game {

inline constexpr int AGENT_AWAKE_MAX = 4;  // stars that a character is shown with

// How often a character has been awakened: <StarRow id="gridStar" starSize="40" pos="0 0"/>.
// It is a Row: the stars stand in its middle unless it says `align`.
class StarRow : public Component {
public:
    SpritePtr mImageStarEnable, mImageStarDisable;
    Color litColor{1, 1, 1}, unlitColor{1, 1, 1};
    float starSize = 40;

    // So many lit stars, then unlit ones up to the limit.
    void show(int lit, int limit = AGENT_AWAKE_MAX);
    void clear() { show(0, 0); }

private:
    std::vector<Image*> mStars;
};

}  // namespace game
