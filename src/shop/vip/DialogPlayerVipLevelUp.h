#pragma once

#include "shell/animation/AEPlayer.h"
#include "shell/animation/WindowAnimationBase.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Celebrates a new VIP level. Its argument is the number of levels gained.
class DialogPlayerVipLevelUp : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { ChangeNextScene(); }

private:
    Routine<> TapAnimeLoop();
    Routine<> TapAnimeStart();  // one flash
    void ChangeNextScene();

    int mLevels = 0;  // that it tells of

    CustomButton* mButtonOutView;
    Label *mTextBeforeLevelValue, *mTextAfterLevelValue;
    WindowAnimationBase* mFlashAnime;
    AEPlayer* aePlayerVipLevelUp;
    WIDGETS(mButtonOutView, mTextBeforeLevelValue, mTextAfterLevelValue, mFlashAnime,
            aePlayerVipLevelUp)
};

}  // namespace game
