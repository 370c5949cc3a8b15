#pragma once

#include "shell/widgets/PictureSlot.h"

namespace game {

// Shows the picture of a character.
class VessamorImageBase : public PictureSlot {
public:
    void UpdateContentByPath(const std::string& path, std::function<void()> onCompleted = {}) {
        if (!path.empty()) show(path, std::move(onCompleted));
    }
};

}  // namespace game
