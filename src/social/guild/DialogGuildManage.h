/*
 * Two setters change what is shown, and two routines ask for a new introduction and send it.
 */
#pragma once

#include <string>

#include "social/guild/GuildDialog.h"
#include "social/players/Introduction.h"

namespace game {

// The guild's join rule and introduction, which its leader can change.
class DialogGuildManage : public GuildDialog {
public:
    void OnEnabledScreen() override;

    // Public because DialogGuildCondition calls it on the open dialog once a new rule is accepted.
    // It changes the label only, not the pooled guild.
    void SetRuleMode(int mode);
    void SetIntroduction(const std::string& value) { showIntroduction(*mTextInviteComment, value); }

private:
    Routine<> askIntroduction();
    Routine<> sendGuildInviteComment(std::string text);

    CustomButton *mButtonConfigCondition, *mButtonConfigInvite;
    Label *mTextRuleMode, *mTextInviteComment;
    Object* mTextLeaderOnly;
    WIDGETS(mButtonConfigCondition, mButtonConfigInvite, mTextRuleMode, mTextInviteComment,
            mTextLeaderOnly)
};

}  // namespace game
