/*
 * Keeps the state of a celebration that moves forward page by page. OnEnabledScreen fills it from
 * the opener's argument, and ChangePage works through it over many frames, which is why the skill,
 * voice and story found at the start are held in fields. ChangeNextScene hands control back to the
 * opener.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "characters/celebration/GrownValues.h"
#include "characters/widgets/StarRow.h"
#include "shell/animation/AEPlayer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// Celebrates an awakening page by page: her values, her new skill, and then the voice and the story
// that it has brought. Its opener takes it away.
class DialogVessamorAwakeComplete : public ScreenBase {
public:
    void OnEnabledScreen() override;
    // Leaves from whichever page is open, passing over the rest, the questions about voice and
    // story included.
    void OnBackKey() override { ChangeNextScene(); }

    void ChangePage();
    void OnTappedScreen() { ChangePage(); }
    void ChangeNextScene();
    void PlayAwakeScenario() { start(shown(), OnAdventureOpenComplete()); }
    void OnEndScenario();

private:
    // Copies of the values needed later, so that nothing has to hold on to the pool's row while
    // dialogs and the story run.
    struct Story {
        int32_t ID;
        std::string title, adventure_id;
    };

    void show(const data_RoomVessamorData& girl);
    void findReleases(const data_RoomVessamorData& girl);
    Routine<> loadTextureByResources(int32_t dataId);
    Routine<> changePageWithWait();
    void showAwakening();
    void showSkill();
    void playPage(AEPlayer& animation);
    void awaitTap();
    Routine<> OpenReleaseDialog();
    Routine<> OnAdventureOpenComplete();

    CustomButton* mButtonOutView;
    PictureSlot *imageStand, *imageStandAdditive1, *imageStandAdditive2;
    Label *mTextVessamorName, *mTextSkillName, *mTextSkillDescription;
    GrownValues mParametersObject;
    StarRow* mStars;
    Object* mNewSkillObject;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    AEPlayer *aePlayerAwakeComplete1, *aePlayerAwakeComplete2;
    WIDGETS(mButtonOutView, imageStand, imageStandAdditive1, imageStandAdditive2, mTextVessamorName,
            mTextSkillName, mTextSkillDescription, mParametersObject, mStars, mNewSkillObject,
            imageBlinkCtrlTap, aePlayerAwakeComplete1, aePlayerAwakeComplete2)

    std::function<void()> mOnChangeNextScene;
    // "None" differs here: -1 for the skill, but 0 for the two voices.
    int32_t mVessamorId = 0, mPlayVoiceId = 0, mReleaseSkillId = -1, mReleaseVoiceId = 0;
    int mPageNum = 0;  // the next one
    std::string mReleaseVoiceName;
    std::optional<Story> mScenarioData;
    bool scenario_end = false;
};

}  // namespace game
