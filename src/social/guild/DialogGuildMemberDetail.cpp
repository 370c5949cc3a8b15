/*
 * Shows one player, either a member of the guild or an applicant, and offers two actions that the
 * opener supplies with their texts. The kind of player and the user's own role decide whether the
 * actions can be pressed. The dialog sends neither action itself: it runs the opener's functions,
 * and the member list then updates the open dialog through SetRole and SetLeftButton.
 */
#include "social/guild/DialogGuildMemberDetail.h"

#include "common/icons/FavouriteIcon.h"
#include "net/NetworkManager.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Role = GuildQueries::GuildRole;

// Empty for an id that the table lacks.
std::string textOf(const std::string& key, const std::vector<TextValue>& words = {}) {
    return TextManager::instance().GetConbineText(key, words);
}

}  // namespace

void DialogGuildMemberDetail::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    const auto* player = argument<ArgumentDialogGuildMemberDetail>();
    // Without an argument the widgets keep what they had, and only the base's buttons are bound.
    if (!player) return;
    mTextTitle->setText(textOf(player->KeyTitle));
    mTextName->setText(player->Name);
    mTextLevel->setText(std::to_string(player->Level));
    mTextPower->setText(std::to_string(player->Power));
    auto now = poolOf<PoolCore>().deviceClock().time_since_epoch();
    // Both sides are seconds since the epoch. The device's finer clock is floored first, so the
    // difference is in whole seconds.
    mTextLoginTime->setText(loginTimeText(std::chrono::floor<std::chrono::seconds>(now) -
                                          std::chrono::seconds(player->LoginTime)));
    mImageFaceIcon->show(GetIconAssetPath(player->LikeMusume));
    SetRole(player->Role);
    bindActions(*player);
}

void DialogGuildMemberDetail::bindActions(const ArgumentDialogGuildMemberDetail& player) {
    bool isMember = player.Type == player.GuildMemberDetail;
    Role own = poolOf<GuildQueries>().getMyGuildData_MyPosition();
    // On a member only the leader may act, and not on a leader, so not on herself. On an applicant
    // any role but Member may act: a sub-leader can answer a request but can't act on a member.
    bool mayAct =
        isMember ? own == Role::Leader && player.Role != Role::Leader : own != Role::Member;
    ObjRole->setActive(isMember);
    auto bind = [&](CustomButton& button, const std::string& key, std::function<void()> action) {
        button.setText(textOf(key));
        button.setInteractable(mayAct);
        // An empty function is not bound, so an opener may leave out an action; the button then
        // still gets its text and state.
        if (action) button.onClick(shown(), std::move(action));
    };
    bind(*mButtonLeft, player.KeyButtonTextLeft, player.OnButtonLeft);
    bind(*mButtonRight, player.KeyButtonTextRight, player.OnButtonRight);

    // There is no contacting oneself; this doesn't depend on the role.
    mButtonContact->setInteractable(!isMyself(player.UID));
    mButtonContact->onClick(
        shown(), [uid = player.UID] { NetworkManager::Instance().SendGetInteractUserData(uid); });
}

void DialogGuildMemberDetail::SetRole(Role role) {
    mTextRole->setText(roleText(role));
    mImageRole->show(GuildQueries::getMemberShipIconTextureNameByID(role));
}

std::string DialogGuildMemberDetail::roleText(Role role) {
    // Any value besides the two named roles reads as a plain member.
    return textOf(role == Role::Leader      ? "GUILD_ROLE_LEADER"
                  : role == Role::SubLeader ? "GUILD_ROLE_SUBLEADER"
                                            : "GUILD_ROLE_MEMBER");
}

std::string DialogGuildMemberDetail::loginTimeText(std::chrono::seconds ago) {
    using std::chrono::days, std::chrono::hours, std::chrono::minutes;
    // Dividing durations drops the remainder: 90000 seconds give 1 day, 7199 give 1 hour, and 59
    // give 0 minutes. The largest unit that fits at least once is used, so the order of the tests
    // matters.
    if (ago >= days(1)) return textOf("GUILD_LOGINTIME_DAY", {ago / days(1)});
    if (ago >= hours(1)) return textOf("GUILD_LOGINTIME_HOUR", {ago / hours(1)});
    // The device's clock may be behind the server's.
    return textOf("GUILD_LOGINTIME_MINUTE", {std::max(ago, ago.zero()) / minutes(1)});
}

}  // namespace game
