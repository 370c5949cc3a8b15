/*
 * Loads the guild, its members and the event's state, then shows either the view for waiting or
 * the one for taking part. OnEnabledScreen hides both and starts load, which on failure leaves for
 * the city.
 */
#include "events/gvg/top/ScreenGvgTop.h"

#include "net/Call.h"
#include "pool/battles/VersusQueries.h"
#include "pool/player/GuildQueries.h"
#include "pool/story/TutorialQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void ScreenGvgTop::OnEnabledScreen() {
    mButtonBack->onClick(shown(), [this] { OnBackKey(); });
    mNotEntryView->object().setActive(false);
    mEntryViwe->object().setActive(false);
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::GVGTOP, 0.9f, true);
    start(shown(), load());
}

void ScreenGvgTop::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

Routine<> ScreenGvgTop::load() {
    bool isThere = co_await underLock(fetch());
    if (!isThere) co_return OnBackKey();
    UpdateView();
    poolOf<TutorialQueries>().checkAndOpenSpotTutorial_WorldLive();
}

// Her guild, its members, and how the event stands.
Routine<bool> ScreenGvgTop::fetch() {
    auto& pool = poolOf<GuildQueries>();
    Reply reply = co_await NetworkManager::callGetGuildHome();
    if (reply && pool.getGuildJoined()) {
        reply = co_await NetworkManager::callGetGuildMembers(pool.getGuildId());
        if (reply)
            pool.MyGuildMember = reply->union_ ? reply->union_->members : GuildQueries::Players();
    }
    // A player without a guild skips the members and still gets here; a failed call before this
    // leaves reply empty and stops the chain.
    if (reply) reply = co_await NetworkManager::callGetGvgState();
    co_return reply != nullptr;
}

void ScreenGvgTop::UpdateView() {
    UpdateView(poolOf<VersusQueries>().getEntryGvgInfoParam());
}

void ScreenGvgTop::UpdateView(GvgInfoParam info) {
    using enum VersusQueries::GVG_ENTRY_STATE;
    mGvgInfo = std::move(info);
    bool hasEntered = mGvgInfo.entryState == ALREADY_ENTRY;
    // An entered group waits while the phase is NOT_START and takes part from then on; NOT_ENTRY
    // waits in any phase. Another entry state leaves both views hidden, and the two are never
    // shown together.
    bool takesPart = hasEntered && mGvgInfo.phaseState != VersusQueries::GVG_PHASE_STATE::NOT_START;
    bool waits = !takesPart && (hasEntered || mGvgInfo.entryState == NOT_ENTRY);
    mNotEntryView->object().setActive(waits);
    mEntryViwe->object().setActive(takesPart);
    if (waits) mNotEntryView->UpdateView(mGvgInfo);
    if (takesPart) mEntryViwe->UpdateView(mGvgInfo);
}

}  // namespace game
