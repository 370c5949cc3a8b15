#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// Has a new player accept the terms. Answers as the message box does: 1 yes, 0 no.
class DialogRuleAgreement : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { answer(false); }

private:
    void answer(bool isAgreed);

    CustomButton *button_Close, *mButtonYes, *mButtonNo, *mButtonRule;
    Toggle* mToggleAgree;
    WIDGETS(button_Close, mButtonYes, mButtonNo, mButtonRule, mToggleAgree)
};

}  // namespace game
