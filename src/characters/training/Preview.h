#pragma once

#include <string>

#include "characters/widgets/StatusWidgets.h"

// What all previews of training and awakening share.
namespace game {

inline constexpr Color mColorUpParam{1, 0.6784f, 0};
inline Color previewColor(bool isUp) {
    return isUp ? mColorUpParam : Color{1, 1, 1};
}

std::string levelText(int32_t level);

// Into rows of two cells.
void showStatusChange(const StatusRows& rows, const data_VessamorStatus& before,
                      const data_VessamorStatus& after, bool isUp);

// The experience at which a level begins, and that of the next; the highest is its own next.
struct LevelSpan {
    explicit LevelSpan(int32_t level);
    bool isEmpty() const { return high <= low; }
    float share(int64_t exp) const;  // of a gauge; not of an empty span

    int32_t next;
    int64_t low, high;
};

}  // namespace game
