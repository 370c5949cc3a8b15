#include "startup/home/HomeToBattleScript.h"

#include <cmath>

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void HomeToBattleScript::onRelease(const Touch& touch) {
    Vec2 way = touch.local - touchStartPos;
    if (touch.isLost || way.x >= -kShortest || -way.x <= std::abs(way.y)) return;
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_L);
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
}

}  // namespace game
