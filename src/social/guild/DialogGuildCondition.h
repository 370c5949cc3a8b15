/*
 * One flag stands for two exclusive buttons: choose sets it and repaints both, and OK sends what
 * it holds.
 */
#pragma once

#include "social/guild/GuildDialog.h"

namespace game {

// Lets the leader choose whether joining needs her approval.
class DialogGuildCondition : public GuildDialog {
public:
    void OnEnabledScreen() override;

private:
    // Replaces the base's onOk, which would close at once; here the dialog closes only after the
    // server has taken the rule.
    void onOk() override { start(shown(), sendGuildRule()); }
    void choose(bool isNecessary);
    void refleshButtonColor();
    Routine<> sendGuildRule();

    CustomButton *mButtonCancel, *mButtonApprovalNecessary, *mButtonApprovalUnnecessary;
    Label *mTextApprovalNecessary, *mTextApprovalUnnecessary;
    WIDGETS(mButtonCancel, mButtonApprovalNecessary, mButtonApprovalUnnecessary,
            mTextApprovalNecessary, mTextApprovalUnnecessary)
    bool necessary = true;
};

}  // namespace game
