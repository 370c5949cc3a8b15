/*
 * Shows the result of a guild search, or a note that nothing was found, and lets the player ask to
 * join. The guild is copied from the argument and used by the later clicks. The join button's look
 * follows from the pooled request and the guild's rule, and is worked out again after each
 * approach.
 */
#include "social/guild/DialogGuildSearched.h"

#include "pool/player/GuildQueries.h"
#include "shell/widgets/ObjectGrayScale.h"
#include "social/guild/ScreenGuild.h"
#include "social/players/Introduction.h"

namespace game {

void DialogGuildSearched::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    const auto* found = argument<ArgumentDialogGuildSearched>();
    mGuildStatus->setActive(found);
    mTextNotFound->setActive(!found);
    if (!found) return;

    // Kept as a member because the button handlers and the routine need the guild long after this
    // call.
    mGuild = *found;
    mTextGuildId->setText(mGuild.GuildId);
    mTextMemberCount->setText(memberCountText(mGuild.MemberCount));
    mTextGuildLevel->setText(std::to_string(mGuild.Level));
    mTextGuildName->setText(mGuild.Name);
    showIntroduction(*mTextGuildInvite, mGuild.Introduction);
    updateButton();
    mButtonJoin->onClick(shown(), [this] { start(shown(), sendGuildApproach()); });
    mButtonDetail->onClick(shown(), [this] {
        if (auto* screen = ScreenGuild::find()) screen->SendGuildDetail(mGuild.GuildId, false);
    });
}

void DialogGuildSearched::updateButton() {
    const std::string& wanted = poolOf<GuildQueries>().MyUnionEntryUnionId;
    bool isRequested = wanted == mGuild.GuildId, isAutoApproval = mGuild.RuleMode > 0;
    // A request to another guild blocks the button; no request, or one to this guild, leaves it
    // usable. With a request to "12", guild "12" is usable and guild "34" is grey.
    bool isUsable = isRequested || wanted.empty();
    mButtonJoin->setInteractable(isUsable);
    mButtonJoin->object().get<ObjectGrayScale>()->SetGrayScale(!isUsable);
    // Exactly one of the three pictures shows. Automatic approval comes first, whether or not
    // there is a request; the other two split the remaining case.
    mImageGuildJoin->setActive(isAutoApproval);
    mImageGuildRequested->setActive(!isAutoApproval && isRequested);
    mImageGuildRequest->setActive(!isAutoApproval && !isRequested);
}

// Once she has joined, the guild screen closes this.
Routine<> DialogGuildSearched::sendGuildApproach() {
    ScreenGuild* screen = ScreenGuild::find();
    // Unlike the list, this tells her that she has to wait before it tells of a full guild.
    if (!screen || !screen->CheckCanApproach()) co_return;
    co_await screen->approach(mGuild.GuildId, mGuild.RuleMode > 0, mGuild.MemberCount);
    // The approach may have changed the pooled request, which the button's state is read from.
    updateButton();
}

}  // namespace game
