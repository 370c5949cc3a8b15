/*
 * Lets a finder ask for help and keeps her from asking again too soon. Once a second the wait is
 * worked out anew from the pool's raids, and the label and both buttons follow it. A press leads
 * through a question and a server call; on success the pool's entry and the list's row are changed
 * by hand, so both are right before the next list arrives.
 */
#include "events/raid/DialogRaidSelectSupport.h"

#include "net/Call.h"
#include "pool/battles/RaidQueries.h"
#include "records/replies/RaidRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// Also goes into the question's text, so what she reads and what is enforced agree.
constexpr int64_t kMinutesBetweenRequests = 10;

// Since her last request, for whichever raid; 0: she may ask.
int64_t minutesToWait() {
    const auto& pool = poolOf<RaidQueries>();
    int64_t asked = 0, now = pool.getNowUnixTime();
    for (const auto& entry : pool.CurrentRaidInfo()) {
        // An `assist_with` of 0 marks a raid she found herself. The latest request among these
        // counts, so one raid's request holds back the others.
        if (entry->assist_with == 0) asked = std::max<int64_t>(asked, entry->raid.assist_time);
    }
    // In seconds. If she never asked, `asked` is 0 and the rest is far below zero, so there is no
    // wait.
    int64_t rest = asked + kMinutesBetweenRequests * 60 - now;
    // Rounded so that a running wait never reads 0 minutes: asked at 1000 and now 1060 leaves 540
    // seconds, shown as 10; with 59 seconds left it shows 1.
    return now > asked && rest > 0 ? rest / 60 + 1 : 0;
}

}  // namespace

void DialogRaidSelectSupport::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogRaidSelectSupport>();
    mRaid = given ? *given : ArgumentDialogRaidSelectSupport();
    ClosableDialog::OnEnabledScreen();
    closeWith({}, button_OutView);
    for (auto [button, type] : {std::pair(button_RequestUnion, RaidBossInfoCell::Guild),
                                {button_RequestAll, RaidBossInfoCell::Everyone}}) {
        button->onClick(shown(), [this, type] { start(shown(), toRequestSupport(type)); });
    }
    start(shown(), countMinutes());
}

Routine<> DialogRaidSelectSupport::countMinutes() {
    // Has no end of its own; it is started with `shown()`. Going round each second lets the
    // buttons come back without reopening the dialog.
    while (true) {
        const auto& overview = poolOf<PoolCore>().getPoolResult().info_all;
        int64_t minutes = mRaid.RaidId.empty() ? 0 : minutesToWait();
        bool support_disable = minutes > 0;
        const TextManager& texts = TextManager::instance();
        text_RemainTime->setText(
            support_disable
                ? texts.getOr("RAIDSUPPORTREQUEST_REMAIN", "Remain {0} minute", {minutes})
                : texts.getOr("RAIDSUPPORTREQUEST_POSSIBLE", "Assist Possible"));
        button_RequestAll->setInteractable(!support_disable);
        // Asking the guild needs a guild as well: with no overview or an empty `union_` this
        // button stays off even when she may ask.
        button_RequestUnion->setInteractable(!support_disable && overview &&
                                             !overview->union_.empty());
        co_await seconds(1);
    }
}

Routine<> DialogRaidSelectSupport::toRequestSupport(int32_t type) {
    bool isSure =
        co_await ask(type == RaidBossInfoCell::Guild ? "DIALOG_RAIDREQUESTSUPPORTCONFIRM_UNION"
                                                     : "DIALOG_RAIDREQUESTSUPPORTCONFIRM_ALL",
                     {kMinutesBetweenRequests});
    if (!isSure) co_return;
    Reply reply = co_await call(NetworkManager::callRaidAssist, mRaid.RaidId, type);
    // After a failed call nothing is changed and the dialog stays open, so she can try again.
    if (reply) OnRequestSupportComplete(type);
}

void DialogRaidSelectSupport::OnRequestSupportComplete(int32_t send_type) {
    const auto& pool = poolOf<RaidQueries>();
    for (const auto& entry : pool.CurrentRaidInfo()) {
        if (entry->raid.raid_id != mRaid.RaidId) continue;
        // Relies on Guild being less than Everyone: a raid at 2 that is then shared with the
        // guild, 1, stays at 2.
        entry->share_with = std::max(entry->share_with, send_type);  // everyone goes on seeing it
        if (mRaid.List) mRaid.List->UpdateShareArea(mRaid.RaidId, entry->share_with);
        // Starts the wait at once, by the same clock that `minutesToWait` reads.
        entry->raid.assist_time = static_cast<int32_t>(pool.getNowUnixTime());
        break;
    }
    close();
    showTextMessage({TextManager::instance().Get("RAIDSUPPORTREQUEST_SUCCEEEDED"), true});
}

}  // namespace game
