/*
 * The argument carries a player together with the texts and functions of two buttons, so one
 * dialog serves both the member list and the list of requests.
 */
#pragma once

#include <functional>
#include <string>

#include "pool/player/GuildQueries.h"
#include "social/guild/GuildDialog.h"
#include "social/guild/GuildPlayerCell.h"

namespace game {

// Being an aggregate with a base, it can be started from a GuildPlayer in braces, after which the
// opener fills in the rest.
struct ArgumentDialogGuildMemberDetail : GuildPlayer {
    // Decides who may press the buttons and whether the role is shown. An opener for an applicant
    // has to set it, as the default is a member.
    enum DialogType { GuildMemberDetail, GuildSubmitDetail } Type = GuildMemberDetail;
    std::string KeyTitle = {}, KeyButtonTextLeft = {}, KeyButtonTextRight = {};  // text ids
    std::function<void()> OnButtonLeft = {}, OnButtonRight = {};
};

// A member or an applicant, with two buttons for those whose role allows it.
class DialogGuildMemberDetail : public GuildDialog {
public:
    void OnEnabledScreen() override;

    void SetRole(GuildQueries::GuildRole role);
    // Takes the finished text, unlike KeyButtonTextLeft, which is an id still to be looked up.
    void SetLeftButton(const std::string& value) { mButtonLeft->setText(value); }

    static std::string roleText(GuildQueries::GuildRole role);
    static std::string loginTimeText(std::chrono::seconds ago);

private:
    void bindActions(const ArgumentDialogGuildMemberDetail& player);

    CustomButton *mButtonContact, *mButtonLeft, *mButtonRight;
    Label *mTextTitle, *mTextName, *mTextLevel, *mTextRole, *mTextPower, *mTextLoginTime;
    PictureSlot *mImageFaceIcon, *mImageRole;
    Object* ObjRole;
    WIDGETS(mButtonContact, mButtonLeft, mButtonRight, mTextTitle, mTextName, mTextLevel, mTextRole,
            mTextPower, mTextLoginTime, mImageFaceIcon, mImageRole, ObjRole)
};

}  // namespace game
