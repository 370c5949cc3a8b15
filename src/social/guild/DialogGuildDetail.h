#pragma once

#include <cstdint>
#include <string>

#include "shell/widgets/PictureSlot.h"
#include "social/guild/GuildDialog.h"

namespace game {

struct ArgumentDialogGuildDetailParam {
    std::string GuildId;
    int32_t GuildLevel = 0;
    std::string GuildName, LeaderName, LeaderUid;
    int64_t Power = 0;  // of all members
    std::string Introduction;
    std::string LikeMusume;  // the leader's
    int32_t MemberCount = 0;
};

// What anybody may know of a guild. Its leader's face opens her card.
class DialogGuildDetail : public GuildDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton* mButtonLeader;
    PictureSlot* mImageLeaderIcon;
    Label *mTextGuildId, *mTextMemberCount, *mTextName, *mTextLeaderName, *mTextTotalPower,
        *mTextInviteComment;
    WIDGETS(mButtonLeader, mImageLeaderIcon, mTextGuildId, mTextMemberCount, mTextName,
            mTextLeaderName, mTextTotalPower, mTextInviteComment)
};

}  // namespace game
