/*
 * Opens the quest screen when a drag ends far enough to the left.
 */
#include "startup/home/HomeToBattleScript.h"

#include <cmath>

#include "engine/ui/Ui.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void HomeToBattleScript::onDragEnd(const Touch& touch) {
    Vec2 touchStartPos = touch.startPixel, touchEndPos = touch.pixel;
    // Measured in window heights: at 1080 pixels, more than 30 to the left, and more than up or
    // down.
    Vec2 way = (touchEndPos - touchStartPos) * (1 / Ui::get().stage.screen.y);
    if (touch.isLost || way.x >= -kShortest || -way.x <= std::abs(way.y)) return;
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_L);
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
}

}  // namespace game
