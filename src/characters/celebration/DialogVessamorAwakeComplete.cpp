/*
 * Leads through an awakening's celebration, mostly at the player's taps. OnEnabledScreen resets
 * everything, reads the argument and starts two routines: one loads the pictures, the other waits
 * for them and opens the first page. ChangePage steps through the pages by mPageNum, and each
 * animation ends in awaitTap, which brings the button for the next step. Last come the questions
 * about the voice and the story, after which the opener's action is called.
 */
#include "characters/celebration/DialogVessamorAwakeComplete.h"

#include "base/addresses/AppDefine.h"
#include "characters/celebration/Celebrations.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {

void DialogVessamorAwakeComplete::OnEnabledScreen() {
    aePlayerAwakeComplete1->Initialize();
    aePlayerAwakeComplete1->Stop();
    // The pictures must start switched off, because awaitPictures takes a picture that is on as
    // ready; one left on from an earlier showing wouldn't be waited for.
    for (Component* hidden :
         std::initializer_list<Component*>{aePlayerAwakeComplete2, imageStand, imageStandAdditive1,
                                           imageStandAdditive2, mButtonOutView}) {
        hidden->object().setActive(false);
    }
    mParametersObject.setActive(false);
    mNewSkillObject->setActive(false);
    imageBlinkCtrlTap->BlinkStop();
    scenario_end = false;
    mPageNum = 0;

    const auto* given = argument<ArgumentDialogVessamorAwakeCompleteParam>();
    auto request = given ? *given : ArgumentDialogVessamorAwakeCompleteParam();
    mOnChangeNextScene = request.onChangeNextScene;
    auto girl = DataPoolManager::GetInstance().getRoomVessamorData(request.agentId, false);
    // Leads on a frame later and not from within OnEnabledScreen, as the action may take this
    // dialog away while it is still being enabled.
    if (!girl) return nextFrame(shown(), [this] { ChangeNextScene(); });

    show(*girl);
    findReleases(*girl);
    mButtonOutView->onClick(shown(), [this] { ChangePage(); });
    start(shown(), loadTextureByResources(girl->dataId));
    start(shown(), changePageWithWait());
}

void DialogVessamorAwakeComplete::show(const data_RoomVessamorData& girl) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mVessamorId = girl.dataId;
    mPlayVoiceId = pool.getAgentAwakenVoiceId(girl.awake);
    mTextVessamorName->setText(girl.Name);
    mStars->show(girl.awake);
    // Compares with one awakening less: 3 is set against 2. The max keeps 0 from becoming -1, so 0
    // and 1 both look up 0. If no values are found, the present ones stand on both sides and
    // nothing appears to rise.
    auto before = pool.getVessamorStatus(girl.dataId, girl.level, std::max(girl.awake, 1) - 1);
    mParametersObject.show(before.value_or(girl.status), girl.status);
}

void DialogVessamorAwakeComplete::findReleases(const data_RoomVessamorData& girl) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mReleaseSkillId = pool.getSkillIdByAwakeCount(girl.dataId, girl.awake);
    const data::SD_Skill* skill = pool.getSDSkill(mReleaseSkillId);
    mTextSkillName->setText(skill ? skill->name : "");
    mTextSkillDescription->setText(skill ? skill->message : "");

    mReleaseVoiceId = pool.getAgentAwakenReleasedVoiceId(girl.awake);
    mReleaseVoiceName = pool.getVoiceTitle(girl.dataId, mReleaseVoiceId);
    // Without this, the story of an earlier awakening would still be offered when this one has
    // none.
    mScenarioData.reset();
    if (const data::SD_Scenario* row = pool.getScenarioData_VessamorAwake(girl.dataId, girl.awake))
        mScenarioData = Story{row->ID, row->title, row->adventure_id};
}

// Her light comes a frame before her.
Routine<> DialogVessamorAwakeComplete::loadTextureByResources(int32_t dataId) {
    // Takes the last four digits, padded with zeros: 120034 gives 34 and so "10_0034_0201".
    std::string path = AppDefine::GetResourceURL_VessamorFullByAssetID(
        formatText("10_{0:D4}_0201", {dataId % 10000}));
    std::array pictures{imageStandAdditive1, imageStandAdditive2, imageStand};
    for (PictureSlot* picture : pictures) picture->show(path);
    co_await until([&] { return std::ranges::none_of(pictures, &PictureSlot::isLoading); });
    imageStandAdditive1->object().setActive(true);
    imageStandAdditive2->object().setActive(true);
    co_await frames(1);
    imageStand->object().setActive(true);
}

Routine<> DialogVessamorAwakeComplete::changePageWithWait() {
    // Gives up after 60 frames, so slow loading can't hold up the page; the pictures then join it
    // when they are ready.
    co_await awaitPictures({imageStand, imageStandAdditive1, imageStandAdditive2});
    ChangePage();
}

void DialogVessamorAwakeComplete::ChangePage() {
    // Set once the story is over, when a tap has to lead on instead of opening a page.
    if (scenario_end) return ChangeNextScene();
    // The number has moved on before a case runs, so case 1 can call ChangePage again to pass over
    // a missing skill and land in case 2. From 3 on no case fits, and a further tap can't open the
    // questions twice.
    switch (mPageNum++) {
        case 0:
            return showAwakening();
        case 1:
            return mReleaseSkillId == -1 ? ChangePage() : showSkill();
        case 2:
            imageBlinkCtrlTap->BlinkStop();
            start(shown(), OpenReleaseDialog());
    }
}

void DialogVessamorAwakeComplete::showAwakening() {
    mParametersObject.setActive(true);
    playPage(*aePlayerAwakeComplete1);
    MySoundManagerScript& sounds = MySoundManagerScript::Instance();
    sounds.PlaySE(SOUND_SE_NUM::VESSAMORAWAKE);
    if (mPlayVoiceId != 0) sounds.PlayVoiceByVoiceNumAndCharaID(mVessamorId, mPlayVoiceId);
}

void DialogVessamorAwakeComplete::showSkill() {
    imageBlinkCtrlTap->BlinkStop();
    // Hidden until playPage has run its time, so the button can't cut the skill's animation short.
    mButtonOutView->object().setActive(false);
    mParametersObject.setActive(false);
    mNewSkillObject->setActive(true);
    aePlayerAwakeComplete2->Initialize();
    aePlayerAwakeComplete2->Stop();
    playPage(*aePlayerAwakeComplete2);
}

void DialogVessamorAwakeComplete::playPage(AEPlayer& animation) {
    animation.object().setActive(true);
    animation.Play();
    after(shown(), animation.GetPlayTime(), [this] { awaitTap(); });
}

void DialogVessamorAwakeComplete::awaitTap() {
    imageBlinkCtrlTap->BlinkPlay();
    mButtonOutView->object().setActive(true);
}

// The answer about the voice is awaited but not used; the one about the story decides how this
// ends.
Routine<> DialogVessamorAwakeComplete::OpenReleaseDialog() {
    if (mReleaseVoiceId != 0)
        co_await ask("DIALOG_VOICE_RELEASE", {mReleaseVoiceId, mReleaseVoiceName});
    if (mScenarioData) {
        bool isWanted =
            co_await ask("DIALOG_SCENARIO_RELEASE", {mScenarioData->ID, mScenarioData->title});
        // Leaves without ChangeNextScene, because the dialog must still be there when the story
        // ends. OnEndScenario then waits for one more tap, and that one leads on.
        if (isWanted) co_return PlayAwakeScenario();
    }
    ChangeNextScene();
}

Routine<> DialogVessamorAwakeComplete::OnAdventureOpenComplete() {
    if (!mScenarioData) co_return;
    auto story = [this](const ShowEnds& ends) {
        return StoryPlayParams{mScenarioData->adventure_id, ends.succeeded};
    };
    co_await playShow(ScreenName::Adventure, story, ShowAs::Screen);
    OnEndScenario();
}

void DialogVessamorAwakeComplete::OnEndScenario() {
    scenario_end = true;
    awaitTap();
}

void DialogVessamorAwakeComplete::ChangeNextScene() {
    // Called through a copy, since the action may open this dialog again and so replace the
    // member. Without an argument it is empty, and nothing is called.
    if (auto action = mOnChangeNextScene) action();
}

}  // namespace game
