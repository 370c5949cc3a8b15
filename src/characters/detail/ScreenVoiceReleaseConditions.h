#pragma once

#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

struct ScreenVoiceReleaseConditionsParam {
    std::string title, detail;
};

// Tells what unlocks one of a girl's lines.
class ScreenVoiceReleaseConditions : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    CustomButton* mButtonOutView;
    Label *mTextTitle, *mTextDetail;
    WIDGETS(mButtonOutView, mTextTitle, mTextDetail)
};

}  // namespace game
