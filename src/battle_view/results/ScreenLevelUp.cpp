/*
 * Celebrates a rise in rank, then shows the features that it has opened, if there are some.
 * Opening works out the former rank, fills in the texts and starts the first animation once the
 * picture has been dealt with. From then on onUpdate watches for the end of an animation, and taps
 * go to OnNext, which skips ahead, runs the tutorial check or closes. Both go by function_release
 * and function_count to know whether features are still to come.
 */
#include "battle_view/results/ScreenLevelUp.h"

#include "common/dialogs/HomeViewUpdateEvent.h"
#include "engine/core/Log.h"
#include "engine/ui/Ui.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {
namespace {

// An animation counts as over a little before its end.
float endOf(const AEPlayer& animation) {
    constexpr float pauseTime = 0.1f;
    // An animation of 3 seconds is over at 2.9.
    return animation.GetPlayTime() - pauseTime;
}

void stand(Object& picture, Object& on) {
    // The layout is put back after the change of parent, so the picture keeps its placing on the
    // new one.
    Layout layout = picture.layout;
    picture.setParent(on);
    picture.layout = layout;
    picture.scale = {1, 1, 1};
}

}  // namespace

void ScreenLevelUp::OnEnabledScreen() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    imageBlinkCtrlTap->BlinkStop();
    isAnimation = function_release = false;
    // A check that was cut off halfway would block the screen: it wouldn't begin again, and OnNext
    // closes only after its end. One that has ended stays so.
    if (checkedSpotTutorial == CHECKEDSPOTTUTORIAL_CHECK_START)
        checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_NONE;
    int32_t level = pool.getPlayerLevel();
    mLevels = pool.getNeedPlayerLevelUpView();
    // At rank 12 with 2 ranks to show, the former rank is 10. The wide subtraction keeps odd
    // numbers from overflowing.
    int32_t previous = saturated(int64_t{level} - mLevels);
    // With no rise to show, the screen is invisible and lets touches through for the moment until
    // it removes itself.
    canvasGroup->blocksTouches = previous < level;
    canvasGroup->alpha = previous < level ? 1 : 0;
    if (previous >= level) {
        start(shown(), leaveUnseen());
        return;
    }

    for (Label* label : {textRankCurrent, textLevel}) label->setText(text("Rank ", level));
    textRankPrevious->setText(text("Rank ", previous));
    listFeatures(previous, level);
    aePlayerLevelUp->object().setActive(true);
    aePlayerLevelUp->Stop();
    aePlayerFunctionRelease->Stop();
    aePlayerFunctionRelease->object().setActive(false);
    stand(mVessamorImage->object(), *rectTransformImageCharaBase);
    start(shown(), takeTaps());
    // Without her picture the rank is celebrated all the same.
    auto begin = [this] {
        // The picture may come when the screen is no longer active, and then nothing must play.
        if (object().isActive()) PlayAnimation();
    };
    mVessamorImage->show(pool.getFavoriteVessamorGraphicPass(), begin, begin);
}

// Once it has been painted. After a hang, several that meant something else come in one frame.
Routine<> ScreenLevelUp::takeTaps() {
    co_await until([] { return !Ui::get().isCatchingUp; });
    co_await frames(1);
    buttonOutView->onClick(shown(), [this] { OnNext(); });
}

Routine<> ScreenLevelUp::leaveUnseen() {
    co_await frames(1);
    removeScreenLevelUp();
}

void ScreenLevelUp::listFeatures(int32_t previous, int32_t level) {
    std::string names;
    function_count = 0;
    for (const data::SD_Permission& feature :
         DataPoolManager::GetInstance().getSDPoolAll().permission) {
        for (const data::SD_Permission_rule& rule : feature.rule) {
            // The former rank is left out and the new one counts: from 10 to 12, rules for 11 and
            // 12 match, one for 10 doesn't.
            if (rule.pclvl <= previous || rule.pclvl > level || feature.ID == "gvg") continue;
            names += (names.empty() ? "" : "\n") + feature.name;
            ++function_count;
        }
    }
    textFunctionName->setText(names);
    Object& frame = *rectTransformImageFunctionFrame;
    frame.setSize({frame.size().x, function_count < 2 ? 111.f : 222.f});
}

void ScreenLevelUp::PlayAnimation() {
    aePlayerLevelUp->SetTime(0);
    aePlayerLevelUp->Play();
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::PLAYERLEVELUP);
    isAnimation = true;
}

void ScreenLevelUp::onUpdate(const Tick&) {
    AEPlayer& animation = playing();
    if (!isAnimation || animation.GetRunnningTime() <= endOf(animation)) return;
    // The rank animation has ended and features wait. isAnimation stays true, so that the end of
    // the second animation is noticed too, and function_release keeps this branch from starting
    // twice.
    if (!function_release && function_count > 0) {
        start(shown(), releaseFeatures());
        return;
    }
    if (!function_release) {
        animation.SetTime(endOf(animation));
        animation.Pause();
    }
    // This ends the watch until something plays again, and the hint to tap begins to blink.
    isAnimation = false;
    imageBlinkCtrlTap->BlinkPlay();
}

Routine<> ScreenLevelUp::releaseFeatures() {
    function_release = true;
    aePlayerFunctionRelease->Initialize();
    aePlayerFunctionRelease->SetTime(0);
    stand(mVessamorImage->object(), *rectTransformImageBuffer);
    // The rank animation stays visible during this second and goes only after the other has been
    // made active.
    co_await seconds(1);
    aePlayerFunctionRelease->object().setActive(true);
    aePlayerLevelUp->object().setActive(false);
    aePlayerFunctionRelease->Play();
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::ACTIONOPEN);
}

void ScreenLevelUp::OnNext() {
    AEPlayer& animation = playing();
    // The test must be strict: onUpdate holds the rank animation at just this time, and a tap then
    // has to get past it.
    if (animation.GetRunnningTime() < endOf(animation)) {
        animation.SetTime(endOf(animation));
    } else if (!animation.object().isActive()) {
        return;  // the features are still to come, and hasty taps mustn't close it over them
    } else if (checkedSpotTutorial != CHECKEDSPOTTUTORIAL_CHECK_END) {
        start(shown(), AddSpotDialogTimingCheckAsync());
    } else if (function_release || function_count == 0) {
        removeScreenLevelUp();
        MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::CANCEL);
    }
}

Routine<> ScreenLevelUp::AddSpotDialogTimingCheckAsync() {
    // Further taps while the check waits for its frame end here, so it runs once.
    if (checkedSpotTutorial != CHECKEDSPOTTUTORIAL_CHECK_NONE) co_return;
    checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_START;
    co_await frames(1);
    bool hasOpened = DataPoolManager::GetInstance().checkAndOpenSpotTutorial_TimingRankUp();
    checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_END;
    // If no tutorial has opened, the tap that began the check goes on to what it was meant for.
    // Otherwise the screen waits for another.
    if (!hasOpened) OnNext();
}

void ScreenLevelUp::removeScreenLevelUp() {
    publish(HomeViewUpdateEvent());
    ScreenManager& screens = ScreenManager::Instance();
    // The screen is looked up before its removal, since its mLevels is needed. That number was
    // read at opening, so a rise since then isn't in it.
    auto* open = screens.GetScreen<ScreenLevelUp>(ScreenName::LevelUp);
    DataPoolManager::GetInstance().resetNeedPlayerLevelUpView(open ? open->mLevels : 0);
    screens.RemoveScreen(ScreenName::LevelUp);
}

}  // namespace game
