/*
 * Lists the guild's members with their roles and lets the leader appoint, release or expel them.
 * Members and roles are pooled apart, so the rows are joined from both by id. A row opens the
 * member detail dialog, whose two actions come back here as routines. After a good reply each
 * routine changes the pool first and then what is shown, so that the two agree.
 */
#include "social/guild/GuildMemberList.h"

#include <algorithm>
#include <map>

#include "net/Call.h"
#include "pool/player/GuildQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "social/guild/DialogGuildMemberDetail.h"
#include "social/guild/ScreenGuild.h"

namespace game {
namespace {

using Role = ScreenGuild::Role;

// Names what the left button will do next, not the current role: for a sub-leader it releases, for
// others it appoints.
const char* promotionKey(Role role) {
    return role == Role::SubLeader ? "GUILD_MEMBER_DETAIL_BUTTON_LEFT_RELEASE"
                                   : "GUILD_MEMBER_DETAIL_BUTTON_LEFT_APPROVAL";
}

// Who isn't among them is a plain member.
std::map<std::string, Role> pooledRoles() {
    std::map<std::string, Role> roles;
    if (auto guild = poolOf<GuildQueries>().MyGuildData()) {
        for (const auto& [uid, perm] : guild->members._)
            roles.emplace(uid, static_cast<Role>(perm));
        // emplace leaves an existing entry alone, so this adds the leader only if she has no seat
        // in the list above.
        roles.emplace(guild->leader, Role::Leader);
    }
    return roles;
}

void setPooledRole(const std::string& uid, Role role) {
    auto guild = poolOf<GuildQueries>().MyGuildData();
    if (!guild) return;
    auto& seats = guild->members._;
    auto seat = std::ranges::find(seats, uid, &data::union_member_perm_t::uid);
    // A plain member may have no seat yet, so a first appointment adds one. insert returns the new
    // place, as the old iterator is no longer valid.
    if (seat == seats.end()) seat = seats.insert(seat, {.uid = uid});
    seat->perm = static_cast<int32_t>(role);
}

}  // namespace

void GuildMemberCell::UpdateContent(const GuildMemberCellData& member) {
    GuildPlayerCell::UpdateContent(member);
    Icon_MemberShip->show(GuildQueries::getMemberShipIconTextureNameByID(member.Role));
    Text_Role->setText(DialogGuildMemberDetail::roleText(member.Role));
    mOwnRow->setActive(isMyself(member.UID));
}

void GuildMemberListScript::DataListSet(ScreenGuild& screen) {
    // UpdateList and sendGuildKick use this pointer without a check, so this method has to run
    // before them.
    screenScript = &screen;
    std::map<std::string, Role> roles = pooledRoles();
    const auto& pool = poolOf<GuildQueries>();
    std::vector<GuildMemberCellData> rows;
    for (const auto& member : pool.MyGuildMember) {
        GuildMemberCellData& row = rows.emplace_back(GuildPlayer::of(*member));
        // For an id without a seat the map supplies the zero value of Role.
        row.Role = roles[member->uid];
    }
    SetContext([this](const GuildPlayer& member) { openDetail(member); });
    showFromTop(std::move(rows));
}

void GuildMemberListScript::UpdateList() {
    screenScript->RefreshScreen();
}

void GuildMemberListScript::openDetail(const GuildPlayer& member) {
    // The detail dialog may outlive this list, so its functions hold a reference that they test
    // before use, not a bare this.
    Ref<GuildMemberListScript> list = this;
    ArgumentDialogGuildMemberDetail detail{member};
    detail.KeyTitle = "GUILD_MEMBER_DETAIL_TITLE";
    detail.KeyButtonTextLeft = promotionKey(member.Role);
    detail.KeyButtonTextRight = "GUILD_MEMBER_DETAIL_BUTTON_RIGHT";
    detail.OnButtonLeft = [list, uid = member.UID] {
        if (list) start(list->life(), list->sendGuildPromoteSub(uid));
    };
    detail.OnButtonRight = [list, uid = member.UID, name = member.Name] {
        if (list) start(list->life(), list->sendGuildKick(uid, name));
    };
    ScreenManager::Instance().AddDialog(ScreenName::DialogGuildMemberDetail, std::move(detail));
}

Routine<> GuildMemberListScript::sendGuildPromoteSub(std::string uid) {
    std::string guild = poolOf<GuildQueries>().getGuildId();
    // Read from the pool at each press, not from the row with which the dialog was opened. That
    // makes the button a switch: Member becomes SubLeader, and the next press makes her Member
    // again.
    Role before = pooledRoles()[uid];
    // A leader is never changed here, even if the call comes from a button that should have been
    // disabled.
    if (guild.empty() || before == Role::Leader) co_return;
    Role role = before == Role::SubLeader ? Role::Member : Role::SubLeader;
    Reply reply = co_await ScreenGuild::act(
        call(NetworkManager::callGuildPromoteSub, guild, uid, static_cast<int32_t>(role)));
    if (!reply) co_return;

    setPooledRole(uid, role);
    // The rows hold copies of the roles, so the change in the pool alone would not reach the list.
    for (GuildMemberCellData& row : cellData) {
        if (row.UID == uid) row.Role = role;
    }
    UpdateContents();
    auto* detail = ScreenManager::Instance().GetScreen<DialogGuildMemberDetail>(
        ScreenName::DialogGuildMemberDetail);
    // The dialog may have been closed during the request; pool and list are up to date by then.
    if (!detail) co_return;
    detail->SetRole(role);
    // The label must follow the role, or it would still offer the step that was just taken.
    detail->SetLeftButton(TextManager::instance().Get(promotionKey(role)));
}

Routine<> GuildMemberListScript::sendGuildKick(std::string uid, std::string name) {
    bool isSure = co_await ask("DIALOG_GUILDEXILE", {name});
    if (!isSure) co_return;
    // Closed once she is sure and before the request, so a failure leaves the list without the
    // dialog. Accepting an applicant does it the other way round.
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogGuildMemberDetail);
    auto& pool = poolOf<GuildQueries>();
    // Checked after the question, since the guild may have changed while it was open.
    if (!pool.getGuildJoined()) co_return;
    Reply reply =
        co_await ScreenGuild::act(call(NetworkManager::callGuildKick, pool.getGuildId(), uid));
    if (!reply) co_return;
    // Comes before the screen is set again, so that the pool no longer holds her by then.
    std::erase_if(pool.MyGuildMember, [&](const auto& member) { return member->uid == uid; });
    screenScript->ScreenSetting();
}

}  // namespace game
