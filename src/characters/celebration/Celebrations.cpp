#include "characters/celebration/Celebrations.h"

#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"

namespace game {

Routine<> celebrateLevelUp(std::string agentId, int32_t beforeLevel) {
    const std::string id = "DialogVessamorLevelUp";
    co_await playShow(id, [&](const ShowEnds& ends) {
        return ArgumentDialogVessamorLevelUpParam{agentId, beforeLevel, ends.succeeded};
    });
    ScreenManager::Instance().RemoveScreen(id);
}

}  // namespace game
