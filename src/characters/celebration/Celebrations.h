#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/Game.h"

namespace game {

// Neither dialog closes itself: onChangeNextScene has to.
struct ArgumentDialogVessamorLevelUpParam {
    std::string vessamorId;  // her agent id
    int32_t beforeLevel = 0;
    std::function<void()> onChangeNextScene;
};
struct ArgumentDialogVessamorAwakeCompleteParam {
    std::string agentId;
    int32_t upAwake = 0;
    std::function<void()> onChangeNextScene;
};

// Opens "DialogVessamorLevelUp", and removes it when the player leads on. Ends, too, when the
// dialog can't be opened or is taken away.
//     for (const auto& [id, level] : risen) co_await celebrateLevelUp(id, level);
Routine<> celebrateLevelUp(std::string agentId, int32_t beforeLevel);

// Until all of them have been switched on; a celebration begins without them after 60 frames.
Routine<> awaitPictures(std::vector<const Component*> pictures);

}  // namespace game
