/*
 * The found guild travels in the argument and is then kept by the dialog, whose single
 * updateButton sets the join button and its pictures together.
 */
#pragma once

#include <cstdint>
#include <string>

#include "social/guild/GuildDialog.h"

namespace game {

struct ArgumentDialogGuildSearched {
    std::string GuildId;
    int32_t MemberCount = 0, Level = 0;
    std::string Name, Introduction;
    // Above 0 means that joining needs no approval; 0, the default, means that it does.
    int32_t RuleMode = 0;
};

// The guild that a search has found; without an argument, that there is none.
class DialogGuildSearched : public GuildDialog {
public:
    void OnEnabledScreen() override;

private:
    // Reads mGuild, so it may run only after a found guild has been copied there.
    void updateButton();
    Routine<> sendGuildApproach();

    CustomButton *mButtonJoin, *mButtonDetail;
    // mGuildStatus and mTextNotFound exclude each other, and so do the three pictures.
    Object *mGuildStatus, *mTextNotFound, *mImageGuildJoin, *mImageGuildRequest,
        *mImageGuildRequested;
    Label *mTextGuildId, *mTextMemberCount, *mTextGuildLevel, *mTextGuildName, *mTextGuildInvite;
    WIDGETS(mButtonJoin, mButtonDetail, mGuildStatus, mTextNotFound, mImageGuildJoin,
            mImageGuildRequest, mImageGuildRequested, mTextGuildId, mTextMemberCount,
            mTextGuildLevel, mTextGuildName, mTextGuildInvite)

    ArgumentDialogGuildSearched mGuild;
};

}  // namespace game
