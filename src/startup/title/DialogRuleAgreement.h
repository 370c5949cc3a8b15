#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// Has a new player accept the terms. Answers as the message box does: 1 yes, 0 no.
class DialogRuleAgreement : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { OnCancel(); }

    void OnNext() { answer(true); }
    void OnCancel() { answer(false); }
    void UpdateView(bool isAgree);  // she can go on only with the box ticked

private:
    void answer(bool isAgreed);

    CustomButton *button_Close, *mButtonYes, *mButtonNo, *mButtonRule;
    TouchArea* mLineAgree;  // around the box and its words
    Toggle* mToggleAgree;
    WIDGETS(button_Close, mButtonYes, mButtonNo, mButtonRule, mLineAgree, mToggleAgree)
};

}  // namespace game
