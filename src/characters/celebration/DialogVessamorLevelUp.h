#pragma once

#include <functional>

#include "characters/celebration/GrownValues.h"
#include "common/icons/VessamorImageBase.h"
#include "shell/animation/AEPlayer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Celebrates a girl's new level. Its opener takes it away; see Celebrations.h.
class DialogVessamorLevelUp : public ScreenBase {
public:
    static constexpr float PAUSE_TIME = 0.1f;  // so long before its end the animation is over

    void OnEnabledScreen() override;
    void OnBackKey() override { hasEnded() ? ChangeNextScene() : skip(); }

    void skip();
    void ChangeNextScene();  // the first time, a guide that is due comes instead

private:
    enum {
        CHECKEDSPOTTUTORIAL_CHECK_NONE,
        CHECKEDSPOTTUTORIAL_CHECK_START,
        CHECKEDSPOTTUTORIAL_CHECK_END
    };

    void show(const data_RoomVessamorData& girl, int32_t beforeLevel);
    Routine<> checkAdditive();
    Routine<> play();
    bool hasEnded() const;
    Routine<> VessamorLevelUpTimingCheckAsync();
    void leadOn();

    CustomButton *mButtonOutView, *mButtonSkip;
    VessamorImageBase *mVessamorImage, *mVessamorImageAdditive;
    Label *mTextVessamorName, *mTextBeforeLevelValue, *mTextAfterLevelValue;
    GrownValues mValues;
    AEPlayer* aePlayerAgentLevelUp;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    WIDGETS(mButtonOutView, mButtonSkip, mVessamorImage, mVessamorImageAdditive, mTextVessamorName,
            mTextBeforeLevelValue, mTextAfterLevelValue, mValues, aePlayerAgentLevelUp,
            imageBlinkCtrlTap)

    std::function<void()> mOnChangeNextScene;
    int32_t mVessamorId = 0, mPlayVoiceId = 0;
    int checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_NONE;
};

}  // namespace game
