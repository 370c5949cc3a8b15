/*
 * Lets a caller wait for a whole level-up celebration, and gives the celebration dialogs a bounded
 * wait for their pictures.
 */
#include "characters/celebration/Celebrations.h"

#include <algorithm>

#include "pool/characters/CharacterQueries.h"
#include "pool/core/Values.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

Routine<> celebrateLevelUp(std::string agentId, int32_t beforeLevel) {
    const std::string id = ScreenName::DialogVessamorLevelUp;
    // Struck off before the dialog opens, so she doesn't stay in `rising` if it fails to.
    poolOf<CharacterQueries>().rising.erase(agentId);
    co_await playShow(id, [&](const ShowEnds& ends) {
        return ArgumentDialogVessamorLevelUpParam{agentId, beforeLevel, ends.succeeded};
    });
    ScreenManager::Instance().RemoveScreen(id);
}

Routine<> awaitPictures(std::vector<const Component*> pictures) {
    constexpr int kMostFrames = 60;
    auto isShown = [](const Component* picture) { return picture->object().isActiveSelf(); };
    // An empty list counts as shown, so the routine then ends without waiting a frame.
    for (int frame = 0; frame < kMostFrames && !std::ranges::all_of(pictures, isShown); ++frame)
        co_await frames(1);
}

}  // namespace game
