/*
 * Shows the guild's join rule and introduction from the pool and lets the leader change them. The
 * rule is changed in a dialog of its own, which reports back through SetRuleMode. The introduction
 * is asked for and sent from here, and after a good reply it is written to this dialog, the pool
 * and the guild screen.
 */
#include "social/guild/DialogGuildManage.h"

#include "net/Call.h"
#include "pool/player/GuildQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/dialogs/AskText.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "social/guild/ScreenGuild.h"

namespace game {

void DialogGuildManage::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    const auto& pool = poolOf<GuildQueries>();
    if (auto guild = pool.MyGuildData()) {
        SetRuleMode(guild->rule.mode);
        SetIntroduction(guild->introduction);
    }
    // For everyone but the leader both buttons stay visible but can't be pressed, and a note takes
    // the place of an explanation.
    bool leads = pool.getMyGuildData_MyPosition() == ScreenGuild::Role::Leader;
    mButtonConfigCondition->setInteractable(leads);
    mButtonConfigInvite->setInteractable(leads);
    mTextLeaderOnly->setActive(!leads);
    mButtonConfigCondition->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::DialogGuildCondition); });
    mButtonConfigInvite->onClick(shown(), [this] { start(shown(), askIntroduction()); });
}

void DialogGuildManage::SetRuleMode(int mode) {
    // Any mode other than AcceptUnneccesary reads as necessary, the same fallback that
    // DialogGuildCondition uses for its first choice.
    mTextRuleMode->setText(TextManager::instance().Get(mode == ScreenGuild::AcceptUnneccesary
                                                           ? "GUILD_MANAGE_CONDITION_UNNECESSARY"
                                                           : "GUILD_MANAGE_CONDITION_NECESSARY"));
}

Routine<> DialogGuildManage::askIntroduction() {
    auto text = co_await askText({.KeyTitle = "GUILD_CONFIG_INVITE_TITLE",
                                  .KeyBody = "GUILD_CONFIG_INVITE_BODY",
                                  .LineType = ArgumentDialogCommonInputField::MULTI_LINE_NEWLINE,
                                  .InputFieldWidth = 860,
                                  .InputFieldHeight = 148,
                                  .CharacterLimit = 45,
                                  .DisableNoInput = true},
                                 "GUILD_CONFIG_INVITE_PLACEHOLDER");
    // No text means that nothing was entered to send, so the old introduction stays.
    if (text) co_await sendGuildInviteComment(*text);
}

// The text is taken by value because the routine still needs it after the wait, when a caller's
// string may be gone.
Routine<> DialogGuildManage::sendGuildInviteComment(std::string text) {
    const auto& pool = poolOf<GuildQueries>();
    if (!pool.getGuildJoined()) co_return;
    // Despite its name, this call carries the new text along with the guild's id.
    Reply reply = co_await ScreenGuild::act(
        call(NetworkManager::callGetGuildInviteComment, pool.getGuildId(), text));
    if (!reply) co_return;
    SetIntroduction(text);
    // OnEnabledScreen reads the introduction from the pool, so without this the old text would be
    // back at the next showing.
    if (auto guild = pool.MyGuildData()) guild->introduction = text;
    if (ScreenGuild* screen = ScreenGuild::find()) screen->SetIntroduction(text);
}

}  // namespace game
