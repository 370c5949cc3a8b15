/*
 * Finds the camp by its screen's name; null if that isn't a Camp.
 */
#include "characters/camp/Camp.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

Camp* findCamp() {
    return dynamic_cast<Camp*>(ScreenManager::Instance().GetScreen<ScreenBase>(ScreenName::Jinei));
}

}  // namespace game
