/*
 * Names the live, plays its sound and waits two seconds, then calls the opener's callback, which
 * may be empty, and removes itself.
 */
#include "events/gvg/live/ScreenGvgPerformancePhaseBegin.h"

#include "shell/screens/ScreenManager.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

Routine<> ScreenGvgPerformancePhaseBegin::perform() {
    const auto live = announceLive(*textLiveCount);
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::GVG_START);
    co_await seconds(2);
    if (live.OnPerformanceFinished) live.OnPerformanceFinished();
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
