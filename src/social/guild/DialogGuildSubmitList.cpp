/*
 * Lists the applicants in the pool and sends the answer to each. A row opens the member detail
 * dialog with Accept and Reject as its two actions; either one asks for confirmation, calls the
 * server, drops the applicant from the pool and rebuilds the list. If someone was accepted,
 * closing the list has the guild screen load its home again.
 */
#include "social/guild/DialogGuildSubmitList.h"

#include "net/Call.h"
#include "pool/player/GuildQueries.h"
#include "records/replies/PlayerRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/guild/DialogGuildMemberDetail.h"
#include "social/guild/ScreenGuild.h"

namespace game {

void GuildSubmitListScript::DataListSet(DialogGuildSubmitList& dialog) {
    std::vector<GuildSubmitListCellData> rows;
    for (const auto& applicant : poolOf<GuildQueries>().SubmitListMember)
        rows.push_back(GuildPlayer::of(*applicant));
    dialog.SetEmpty(rows.empty());
    showFromTop(std::move(rows));
}

void DialogGuildSubmitList::Initialize() {
    ListScript_GuildSubmitList->SetContext(
        [this](const GuildPlayer& applicant) { openDetail(applicant); });
}

void DialogGuildSubmitList::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    // An acceptance from an earlier showing must not cause another reload.
    acceptSucceeded = false;
    ScreenSetting();
}

void DialogGuildSubmitList::OnDisableScreen() {
    ScreenGuild* screen = ScreenGuild::find();
    // Rejections add no member, so they need no reload. An inactive guild screen is left alone
    // too.
    if (acceptSucceeded && screen && screen->object().isActive()) screen->SendGuildHome();
}

void DialogGuildSubmitList::SetEmpty(bool enable) {
    mTextEmpty->setActive(enable);
    mScrollBar->setActive(!enable);
    ScreenGuild* screen = ScreenGuild::find();
    // Only ever sets the flag: a list with rows leaves it as it was.
    if (enable && screen) screen->EmptySubmitList.set(true);
}

void DialogGuildSubmitList::openDetail(const GuildPlayer& applicant) {
    auto answerWith = [&](SubmitType type) {
        // The detail dialog holds these functions, so each owns copies of the id and name and
        // doesn't refer to the row, which a rebuilt list may replace.
        return whileThere(this, [this, type, uid = applicant.UID, name = applicant.Name] {
            start(shown(), answer(type, uid, name));
        });
    };
    ArgumentDialogGuildMemberDetail detail{applicant};
    // Without this the dialog would treat the applicant as a member, show a role and let only the
    // leader act.
    detail.Type = ArgumentDialogGuildMemberDetail::GuildSubmitDetail;
    detail.KeyTitle = "GUILD_SUBMITLIST_DETAIL_TITLE";
    detail.KeyButtonTextLeft = "GUILD_SUBMITLIST_BUTTON_LEFT";
    detail.KeyButtonTextRight = "GUILD_SUBMITLIST_BUTTON_RIGHT";
    detail.OnButtonLeft = answerWith(SubmitType::Accept);
    detail.OnButtonRight = answerWith(SubmitType::Reject);
    ScreenManager::Instance().AddDialog(ScreenName::DialogGuildMemberDetail, std::move(detail));
}

Routine<> DialogGuildSubmitList::answer(SubmitType type, std::string uid, std::string name) {
    bool accepts = type == SubmitType::Accept;
    bool isSure = co_await ask(accepts ? "DIALOG_GUILDAPPROVAL" : "DIALOG_GUILDREJECT", {name});
    if (!isSure) co_return;
    Reply reply = co_await ScreenGuild::act(
        call(accepts ? NetworkManager::callGuildAccept : NetworkManager::callGuildReject,
             poolOf<GuildQueries>().getGuildId(), uid));
    // After a failure the detail dialog stays open and the applicant stays in the list.
    if (!reply) co_return;
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogGuildMemberDetail);
    // Or-ing keeps an earlier acceptance: accepting one and then rejecting another leaves true,
    // where a plain assignment would give false.
    acceptSucceeded |= accepts;
    removePoolDataSubmitInfo(uid);
}

void DialogGuildSubmitList::removePoolDataSubmitInfo(const std::string& uid) {
    std::erase_if(poolOf<GuildQueries>().SubmitListMember,
                  [&](const auto& applicant) { return applicant->uid == uid; });
    // Rebuilds the rows from the shortened pool; when the last applicant goes, this also shows the
    // empty note.
    ScreenSetting();
}

}  // namespace game
