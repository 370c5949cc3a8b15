/*
 * Fades in the day's result and then the best player, over the overlay of the finished live, which
 * it removes after 0.6 seconds. Only when both are shown does it accept a tap, which moves the map
 * on and closes the screen. Names and picture are fixed samples.
 */
#include "events/gvg/live/ScreenGvgPerformanceResult.h"

#include "base/addresses/AppDefine.h"
#include "engine/ui/Fading.h"
#include "events/gvg/map/ScreenGvgMap.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

Routine<> ScreenGvgPerformanceResult::perform() {
    textTitle->setText(TextManager::instance().getOr("GVG_MAP_RESULT_TITLE", "Day {0}", {1}));
    textMvpUser->setText("市長名□◆□□□□◆□□");
    textMvpVessamor->setText("ゆらべに名ゆらべに名ゆらべに名◆");
    imageStand->show(AppDefine::GetResourceURL_VessamorStandByAssetID("10_0016_0101"));
    canvasGroupResult->alpha = canvasGroupMvp->alpha = 0;
    canvasGroupMvp->object().setActive(false);
    // No tap before the overlay beneath is gone: nothing else would close that.
    buttonOutView->object().setActive(false);
    buttonOutView->onFirstClick(shown(), [this] { leave(); });
    imageBlinkCtrlTap->BlinkStop();

    co_await seconds(0.6);
    ScreenManager::Instance().RemoveScreen(ScreenName::GvgPerformancePhaseFinished);
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::GVG_WIN);
    for (CanvasGroup* part : {canvasGroupResult, canvasGroupMvp}) {
        part->object().setActive(true);
        play(shown(), fadeTo(*part, 1, 0.4));
        // The fade takes 0.4 of this, so each part stands for a second before the next step. The
        // tap opens after 0.6 + 2 * 1.4 = 3.4 seconds.
        co_await seconds(1.4);
    }
    imageBlinkCtrlTap->BlinkPlay();
    buttonOutView->object().setActive(true);
}

void ScreenGvgPerformanceResult::leave() {
    // The map may not be loaded, and then the screen just closes.
    if (auto* map = ScreenGvgMap::loaded()) map->FixPhase(true);
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
