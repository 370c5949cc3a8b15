/*
 * Copies the guild that the dialog was opened with into its labels and icon, and lets the leader's
 * button request her user data.
 */
#include "social/guild/DialogGuildDetail.h"

#include "common/icons/FavouriteIcon.h"
#include "net/NetworkManager.h"
#include "social/players/Introduction.h"

namespace game {

void DialogGuildDetail::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    const auto* guild = argument<ArgumentDialogGuildDetailParam>();
    // Checked before the first label is set, since every field below comes from the argument.
    if (!guild) throw std::invalid_argument("it isn't told which guild to show");
    mTextGuildId->setText(guild->GuildId);
    mTextMemberCount->setText(memberCountText(guild->MemberCount));
    mTextName->setText(guild->GuildName);
    mTextLeaderName->setText(guild->LeaderName);
    mTextTotalPower->setText(std::to_string(guild->Power));
    showIntroduction(*mTextInviteComment, guild->Introduction);
    mImageLeaderIcon->show(GetIconAssetPath(guild->LikeMusume));
    // The handler owns a copy of the id, so it doesn't depend on the argument at the time of a
    // click.
    mButtonLeader->onClick(shown(), [uid = guild->LeaderUid] {
        NetworkManager::Instance().SendGetInteractUserData(uid);
    });
}

}  // namespace game
