/*
 * Shows a character's old and new level with an animation, then hands back to the opener. The
 * pictures load on their own and are switched on by callbacks, while play waits for them for a
 * limited time before it starts sound and animation. Whether skipped or played out, the animation
 * ends in skip, which brings the blinking mark. The next tap goes through ChangeNextScene, which
 * checks once for a guide before leadOn calls the opener's action.
 */
#include "characters/celebration/DialogVessamorLevelUp.h"

#include "characters/celebration/Celebrations.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/characters/VoiceQueries.h"
#include "pool/story/TutorialQueries.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogVessamorLevelUp::OnEnabledScreen() {
    checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_NONE;
    aePlayerAgentLevelUp->Initialize();
    aePlayerAgentLevelUp->Stop();
    imageBlinkCtrlTap->BlinkStop();
    for (Component* hidden : std::initializer_list<Component*>{
             mVessamorImage, mVessamorImageAdditive, mButtonOutView, mButtonSkip}) {
        hidden->object().setActive(false);
    }

    const auto* given = argument<ArgumentDialogVessamorLevelUpParam>();
    auto request = given ? *given : ArgumentDialogVessamorLevelUpParam();
    mOnChangeNextScene = request.onChangeNextScene;
    auto girl = poolOf<CharacterQueries>().getRoomVessamorData(request.vessamorId, false);
    if (!girl) return nextFrame(shown(), [this] { leadOn(); });

    show(*girl, request.beforeLevel);
    mButtonOutView->onClick(shown(), [this] {
        // Taps before the end do nothing here; cutting the animation short is left to mButtonSkip.
        if (hasEnded()) ChangeNextScene();
    });
    mButtonSkip->onClick(shown(), [this] { skip(); });
    start(shown(), play());
}

void DialogVessamorLevelUp::show(const data_RoomVessamorData& girl, int32_t beforeLevel) {
    mVessamorId = girl.dataId;
    mPlayVoiceId = poolOf<VoiceQueries>().getAgentLevelUpVoiceId(girl.level);
    mVessamorImageAdditive->UpdateContent(mVessamorId, VessamorImageBase::WAIST_SHOT, [this] {
        mVessamorImageAdditive->object().setActive(true);
    });
    mVessamorImage->UpdateContent(mVessamorId, VessamorImageBase::WAIST_SHOT, [this] {
        // The picture may arrive after the dialog has been closed, and then no routine should be
        // started for it.
        if (object().isActive()) start(shown(), checkAdditive());
    });

    std::string lv = TextManager::instance().Get("LV");
    mTextVessamorName->setText(girl.Name);
    mTextBeforeLevelValue->setText(lv + std::to_string(beforeLevel));
    mTextAfterLevelValue->setText(lv + std::to_string(girl.level));
    // Uses her present awakening with the old level, so the difference comes from the level alone.
    auto before =
        poolOf<CharacterQueries>().getVessamorStatus(girl.dataId, beforeLevel, girl.awake);
    mValues.show(before.value_or(girl.status), girl.status);
}

// She comes with her glow, if that doesn't take too long.
Routine<> DialogVessamorLevelUp::checkAdditive() {
    co_await frames(1);
    // After at most 61 frames, the one above and the 60 of awaitPictures, she appears without the
    // glow.
    co_await awaitPictures({mVessamorImageAdditive});
    mVessamorImage->object().setActive(true);
}

Routine<> DialogVessamorLevelUp::play() {
    co_await awaitPictures({mVessamorImage, mVessamorImageAdditive});
    mButtonOutView->object().setActive(true);
    mButtonSkip->object().setActive(true);
    MySoundManagerScript& sounds = MySoundManagerScript::Instance();
    sounds.PlaySE(SOUND_SE_NUM::VESSAMORLEVELUP);
    if (mPlayVoiceId != 0) sounds.PlayVoiceByVoiceNumAndCharaID(mVessamorId, mPlayVoiceId);
    aePlayerAgentLevelUp->Play();
    co_await seconds(aePlayerAgentLevelUp->GetPlayTime());
    // A button that is still on means that nobody has skipped; skip then hides it and starts the
    // blinking, as a tap would have.
    if (mButtonSkip->object().isActiveSelf()) skip();
}

bool DialogVessamorLevelUp::hasEnded() const {
    // An animation of 3 seconds counts as over from 2.9. That is the very time skip jumps to, so a
    // tap straight after it can lead on.
    return aePlayerAgentLevelUp->GetRunnningTime() >=
           aePlayerAgentLevelUp->GetPlayTime() - PAUSE_TIME;
}

void DialogVessamorLevelUp::skip() {
    mButtonSkip->object().setActive(false);
    // Near the end a jump would go backwards, from 2.95 to 2.9 in an animation of 3 seconds.
    if (!hasEnded())
        aePlayerAgentLevelUp->SetTime(aePlayerAgentLevelUp->GetPlayTime() - PAUSE_TIME);
    imageBlinkCtrlTap->BlinkPlay();
}

void DialogVessamorLevelUp::ChangeNextScene() {
    if (checkedSpotTutorial == CHECKEDSPOTTUTORIAL_CHECK_END) return leadOn();
    start(shown(), VessamorLevelUpTimingCheckAsync());
}

Routine<> DialogVessamorLevelUp::VessamorLevelUpTimingCheckAsync() {
    // A second tap during the frame below finds CHECK_START and ends here, so the guide is asked
    // for once.
    if (checkedSpotTutorial != CHECKEDSPOTTUTORIAL_CHECK_NONE) co_return;
    checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_START;
    co_await frames(1);
    bool hasOpened = poolOf<TutorialQueries>().checkAndOpenSpotTutorial_TimingVessamorLevelUp();
    checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_END;
    // If a guide has opened, the dialog stays; the next ChangeNextScene finds CHECK_END and leads
    // on.
    if (!hasOpened) leadOn();
}

void DialogVessamorLevelUp::leadOn() {
    // A copy, for the action may open this dialog again.
    if (auto action = mOnChangeNextScene) action();
}

}  // namespace game
