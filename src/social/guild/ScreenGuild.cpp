/*
 * Shows either the guilds that the player could join or her own, built from the pool once the
 * server has answered. load() asks where she stands, then fetches members or suggestions, and on
 * success ends in ScreenSetting(), which picks the view by what the pool says. Joining, founding
 * and leaving call through act(), which reloads the screen after a refusal; after a success the
 * caller itself has to update or reload. The pool's MyUnionEntryUnionId names the guild where her
 * request waits, and IsGuildRequested has to agree with it. followOthers() brings in what other
 * players have done.
 */
#include "social/guild/ScreenGuild.h"

#include <algorithm>

#include "common/dialogs/PrismShortage.h"
#include "engine/core/Log.h"
#include "engine/ui/Ui.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/DataPoolManager.h"
#include "records/replies/GuildRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/AskText.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "social/guild/DialogGuildDetail.h"
#include "social/guild/DialogGuildSearched.h"
#include "social/players/Introduction.h"

namespace game {
namespace {

constexpr int kLongestName = 9;

DataPoolManager& pool() {
    return DataPoolManager::GetInstance();
}

// While the screen loads, the player sees the waiting sign.
RpcMethod withSign(RpcMethod method) {
    // The parameter is a copy, so the shared method in NetworkManager keeps its own mask.
    method.mask = RpcMethod::WithMask;
    return method;
}

// Members or applicants, whichever were asked for last.
GuildQueries::Players pooledMembers() {
    const auto& guilds = pool().getPoolResult().union_;
    return guilds ? guilds->members : GuildQueries::Players();
}

// The result points into the reply, so the reply must be kept for as long as the guild is used.
// Null stands for no reply as well as for nothing found.
const data::orgrec* foundIn(const Reply& reply) {
    if (!reply || !reply->union_ || reply->union_->found.empty()) return nullptr;
    return reply->union_->found.front().get();
}

// Calls for her home or a guild's details forget her own, in which she still is unless they tell.
Routine<Reply> keepingGuild(Routine<Reply> request) {
    // Taken before the await, because the pool may have lost it once the reply is in.
    auto guild = pool().MyGuildData();
    Reply reply = co_await std::move(request);
    // If the reply speaks of her own guild at all, even to say that there is none, that stands.
    // Only when it is silent does the remembered guild go back into the pool.
    bool isTold = reply && reply->union_ && reply->union_->our;
    const auto& guilds = pool().getPoolResult().union_;
    if (guild && guilds && !isTold && !pool().MyGuildData()) {
        guilds->our = {guild};
        pool().poolChanged();
    }
    co_return reply;
}

// The guild at which her request waits; empty for none.
std::string requestedGuild() {
    const auto& entries = pool().pooled(&data::responsebody::unionentrys);
    return entries.empty() ? "" : entries.front()->union_id;
}

int memberCountOf(const data::orgrec& guild) {
    return static_cast<int>(guild.members._.size());
}

ArgumentDialogGuildDetailParam detailOf(const data::orgrec& guild,
                                        const data::responses_union& reply) {
    // Summed in 64 bits over the reply's members; an empty entry adds 0, so 1200, an empty one and
    // 800 make 2000.
    int64_t power = 0;
    for (const auto& member : reply.members) power += member ? member->allpower : 0;
    return {.GuildId = guild.org_id,
            .GuildLevel = guild.level,
            .GuildName = guild.name,
            .LeaderName = reply.leader.name,
            .LeaderUid = reply.leader.uid,
            .Power = power,
            .Introduction = guild.introduction,
            .LikeMusume = reply.leader.like_musume,
            .MemberCount = memberCountOf(guild)};
}

}  // namespace

ScreenGuild* ScreenGuild::find() {
    return ScreenManager::Instance().GetScreen<ScreenGuild>(ScreenName::Guild);
}

void ScreenGuild::Initialize() {
    Button_SubmitList->setInteractable(false);
    Text_CreatePrice->setText(std::to_string(GUILD_CREATE_GEM_COUNT));
    // Only hides the marker. Showing it is up to showMarker(), which sets the property back to
    // false first, so that a later true is a change again.
    EmptySubmitList.on(life(), [this](bool isEmpty) {
        if (isEmpty) Marker_SubmitList->setActive(false);
    });
}

void ScreenGuild::OnEnabledScreen() {
    showMarker();
    IsGuildRequested = false;
    // The handlers here are bound to shown() and set anew each time the screen is enabled, unlike
    // the one in Initialize(), which is bound to life().
    Button_Manage->onClick(shown(), [this] {
        if (!pool().getGuildJoined()) return SendGuildHome();  // she has been expelled
        ScreenManager::Instance().AddDialog(ScreenName::DialogGuildManage);
    });
    Button_Leave->onClick(shown(), [this] { start(shown(), leave()); });
    Button_SubmitList->onClick(shown(), [this] { start(shown(), openSubmitList()); });
    button_GuildSearch->onClick(shown(), [this] { start(shown(), search()); });
    button_GuildCreate->onClick(shown(), [this] { start(shown(), create()); });
    Button_GuildLive->object().setActive(false);
    followOthers();
    SendGuildHome();
}

void ScreenGuild::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

void ScreenGuild::showMarker() {
    EmptySubmitList.set(false);
    Marker_SubmitList->setActive(pool().isGuildMarker());
}

// Others let her in, expel her, answer her request and apply to her guild. What she does herself
// shows already.
void ScreenGuild::followOthers() {
    // A reference to a static member, which is why the lambdas below can name it without capturing
    // it.
    const RpcMethod& home = NetworkManager::callGetGuildHome;
    keepFresh(*this, home, [this] { return loadUnasked(); });
    follow(
        shown(), [] { return pool().getGuildJoined(); },
        [this](bool isMember) {
            // Asks for news only if the view that no longer fits is still up: a new member before
            // the suggestions, or a former one before the member list. After her own join or leave
            // has been shown, the views agree and nothing is fetched.
            if ((isMember ? ViewBaseJoinBefore : ViewBaseJoinAfter)->isActiveSelf()) wantNews(home);
        });
    follow(shown(), requestedGuild, [](const std::string& guild) {
        // What she does herself goes into MyUnionEntryUnionId, so a difference means that the
        // request was answered or changed elsewhere.
        if (guild != pool().MyUnionEntryUnionId) wantNews(home);
    });
    follow(
        shown(), [] { return pool().isGuildMarker(); },
        [this](bool isOn) {
            showMarker();
            // She may answer requests now: she has been promoted.
            if (isOn && !Button_SubmitList->isInteractable()) wantNews(home);
        });
}

// --- loading ---

void ScreenGuild::SendGuildHome(GuildHomeType type) {
    start(shown(), underLock(load(type)));
}

Routine<Reply> ScreenGuild::fetchHome() {
    return keepingGuild(call(withSign(NetworkManager::callGetGuildHome)));
}

Routine<Reply> ScreenGuild::act(Routine<Reply> request) {
    Reply reply = co_await std::move(request);
    // Looked up only after the await, since the screen may have been closed while the call ran.
    // That is also why this is static and holds no pointer to the screen across the call.
    ScreenGuild* screen = find();
    bool isLeaving = SceneManager::Instance().CheckLoading();  // for the title
    // The caller gets its empty reply only after this reload, so on failure it needs no reload of
    // its own.
    if (!reply && !isLeaving && screen && screen->object().isActive())
        co_await underLock(screen->load(GuildHomeType::Normal));
    co_return reply;
}

Routine<> ScreenGuild::load(GuildHomeType type) {
    Reply home = co_await fetchHome();
    if (home) {
        // IgnoreUnionEntries drops whatever entries the pool still holds, so that no request
        // appears to wait right after she has left a guild.
        pool().MyUnionEntryUnionId = type == GuildHomeType::Normal ? requestedGuild() : "";
        IsGuildRequested = !pool().MyUnionEntryUnionId.empty();
        // Decided after the home call, whose reply may have changed whether she is a member.
        co_await (pool().getGuildJoined() ? loadMembers() : loadSuggestions());
    }
    // After a failure the view stays, unless she has joined or left meanwhile.
    (pool().getGuildJoined() ? ViewBaseJoinBefore : ViewBaseJoinAfter)->setActive(false);
    // The notice appears only if neither view is left, as on a first load that failed. With an
    // older view still up, that view serves instead.
    Text_Unreached->setActive(!ViewBaseJoinBefore->isActiveSelf() &&
                              !ViewBaseJoinAfter->isActiveSelf());
}

// For what others have done.
Routine<bool> ScreenGuild::loadUnasked() {
    // Kept to notice a request of her own while the calls below run. If it was empty and she
    // applies at guild 12 meanwhile, the pool's 12 no longer equals it and stays, instead of being
    // overwritten by the older answer.
    const std::string known = pool().MyUnionEntryUnionId;
    if (!co_await unaskedKeeping(NetworkManager::callGetGuildHome)()) co_return false;
    const bool isMember = pool().getGuildJoined();
    Routine<Reply> others = isMember
                                ? unasked(NetworkManager::callGetGuildMembers)(pool().getGuildId())
                                : unasked(NetworkManager::callGetGuildSuggest)();
    Reply reply = co_await std::move(others);
    if (!reply) co_return false;
    // She may expel one of them before they show.
    if (isMember && reply->union_) pool().MyGuildMember = reply->union_->members;
    // Empty for a member, so that the extra detail call below is skipped for her.
    const std::string wanted = isMember ? "" : requestedGuild();
    const bool isListed =
        reply->union_ && std::ranges::any_of(reply->union_->suggest,
                                             [&](auto& guild) { return guild->org_id == wanted; });
    // The suggestions needn't contain the guild at which she waits, so it is fetched separately.
    // The result isn't checked, as the list can be shown without it.
    if (!wanted.empty() && !isListed)
        co_await unaskedKeeping(NetworkManager::callGetGuildDetail)(wanted);
    // The changes to the view wait for this moment, so everything tested inside is read afresh.
    // The lambda may capture locals by reference, because they live in this coroutine until the
    // awaited call is done.
    co_await whenQuiet(this, [&] {
        if (isMember != pool().getGuildJoined()) return;  // which is followed, too
        // Unless she has applied meanwhile, or taken that back.
        if (pool().MyUnionEntryUnionId == known) pool().MyUnionEntryUnionId = requestedGuild();
        IsGuildRequested = !pool().MyUnionEntryUnionId.empty();
        SetIsGuildJoined(isMember);
    });
    co_return true;
}

Routine<> ScreenGuild::loadMembers() {
    Reply reply = co_await withSign(NetworkManager::callGetGuildMembers)(pool().getGuildId());
    if (!reply) co_return;
    // Copied at once: the pool's reply holds members or applicants, and opening the list of
    // requests replaces them. It must also precede SetIsGuildJoined(), which builds the view from
    // the pool.
    pool().MyGuildMember = pooledMembers();
    SetIsGuildJoined(true);
}

// The guild at which her request waits heads the list; if it can't be had, the others still show.
Routine<> ScreenGuild::loadSuggestions() {
    Reply reply = co_await withSign(NetworkManager::callGetGuildSuggest)();
    if (!reply) co_return;
    // With no request, or with its guild already among the suggestions, the view can be built now.
    // Otherwise loadDetail() fetches that guild first and builds the view afterwards.
    if (!IsGuildRequested || pool().ExistApproachIdInSuggest()) co_return ScreenSetting();
    co_await loadDetail(pool().MyUnionEntryUnionId, true);
}

void ScreenGuild::SendGuildDetail(const std::string& guild_id, bool for_suggest) {
    start(shown(), loadDetail(guild_id, for_suggest));
}

// Takes the id by value, since the caller's string may belong to a row that is refilled while the
// call is under way.
Routine<> ScreenGuild::loadDetail(std::string guild_id, bool for_suggest) {
    const RpcMethod& method = NetworkManager::callGetGuildDetail;
    Reply reply = co_await keepingGuild(call(for_suggest ? withSign(method) : method, guild_id));
    if (for_suggest) {
        // A failure is only logged. The view is built in either case, so one missing guild doesn't
        // hide the others.
        std::string failure = checkGuildDetailResponse(reply);
        if (!failure.empty()) logInfo("the guild that she wants to join isn't listed: ", failure);
        co_return ScreenSetting();
    }
    if (const data::orgrec* guild = foundIn(reply)) {
        ScreenManager::Instance().AddDialog(ScreenName::DialogGuildDetail,
                                            detailOf(*guild, *reply->union_));
    } else if (reply) {  // it has ended since it was listed
        co_await ask("DIALOG_GUILDNOTFOUND");
    }
}

// A refusal never comes this far: the player has been told of it, and there is no reply.
std::string ScreenGuild::checkGuildDetailResponse(const Reply& reply) {
    if (!reply) return "NULL";
    bool isUnknown = reply->union_ && reply->union_->our && reply->union_->our->empty();
    return isUnknown ? "not found guild" : "";
}

// --- the two views ---

void ScreenGuild::ScreenSetting() {
    // This runs again after each load and refresh. Without clearing the bag, the back button would
    // gather one more handler every time.
    mBack.clear();
    buttonBackHome->onClick(mBack, [this] { OnBackKey(); });
    bool isMember = pool().getGuildJoined();
    Text_Unreached->setActive(false);
    ViewBaseJoinBefore->setActive(!isMember);
    ViewBaseJoinAfter->setActive(isMember);
    isMember ? showOwnGuild() : ListScript_RecommendedGuild->DataListSet(*this);
}

void ScreenGuild::showOwnGuild() {
    // Used below without a null check, so this may run only while the pool has her in a guild, as
    // ScreenSetting() makes sure.
    auto guild = pool().MyGuildData();
    Text_Name->setText(guild->name);
    Text_MemberCount->setText(pool().getMyGuildData_MenberCount_string());
    Text_GroupId->setText(guild->org_id);
    SetIntroduction(guild->introduction);
    // Any role other than Member may open the requests.
    Button_SubmitList->setInteractable(pool().getMyGuildData_MyPosition() != Role::Member);
    ListScript_GuildMemberList->DataListSet(*this);
}

void ScreenGuild::RefreshScreen() {
    CreateDisposable();
    ScreenSetting();
}

void ScreenGuild::SetIntroduction(const std::string& text) {
    showIntroduction(*Text_Introduction, text);
}

// The flag is only stored here; which view appears is decided in ScreenSetting() from the pool, so
// the pool must be up to date first.
void ScreenGuild::SetIsGuildJoined(bool isJoined) {
    isGuildJoined = isJoined;
    ScreenSetting();
}

// --- finding, founding and joining ---

bool ScreenGuild::CheckCanApproach() {
    int64_t end = pool().player().flags._t.union_leave;
    TimeSpan left = pool().getTimeUntil(end);
    // She is held back only if the end lies less than a day ahead. An end in three hours refuses
    // her; 0, a past time or one a full day or more away lets her through.
    if (end == 0 || left <= TimeSpan::zero() || left >= std::chrono::days(1)) return true;
    // Started and not awaited, so the caller gets its false at once while the dialog is still
    // open.
    start(shown(), ask("DIALOG_GUILDCANTAPPROACH_BYLEAVE", {TextManager::getTimeStampText(end)}));
    return false;
}

Routine<> ScreenGuild::approach(std::string guild_id, bool isAutoApproval, int memberCount) {
    // The same tap applies and withdraws: at a guild that doesn't take everyone, a second tap on
    // the one already asked takes the request back.
    bool isWithdrawal = !isAutoApproval && guild_id == pool().MyUnionEntryUnionId;
    // A full guild stops a new request but not a withdrawal, which needs no free place.
    if (!isWithdrawal && memberCount >= GuildQueries::GuildMemberCountLimitMax) {
        co_await ask("DIALOG_GUILDJOINLIMITERROR");
        co_return;
    }
    if (!CheckCanApproach()) co_return;
    Reply reply = co_await act(call(isWithdrawal ? NetworkManager::callGuildJoinRequestCancel
                                                 : NetworkManager::callGuildJoinRequest,
                                    guild_id));
    // Its leader may have opened it to all since it was listed.
    if ((reply && isAutoApproval) || pool().getGuildJoined()) {
        // Without a reply, act() has already loaded the screen anew, and a second load would be
        // wasted.
        if (reply) SendGuildHome();
        ScreenManager::Instance().RemoveScreen(ScreenName::DialogGuildSearched);
    } else if (reply) {
        // Stored before the list is touched, because the rows read both values to choose their
        // captions and which buttons work.
        pool().MyUnionEntryUnionId = isWithdrawal ? "" : guild_id;
        IsGuildRequested = !isWithdrawal;
        RecommendedGuildListScript& list = *ListScript_RecommendedGuild;
        // One that a search has found joins the list, where the request can be taken back.
        bool isListed =
            std::ranges::count(list.cellData, guild_id, &RecommendedGuildCellData::GuildId);
        // For a listed guild the buttons are enough. DataListSet() reads the suggestions again and
        // starts from the top, which is needed only for a guild that has no row yet.
        isListed ? list.UpdateButtons() : list.DataListSet(*this);
        Ui::get().touches.renew(Engine::get().root());  // what has applied would now withdraw
    }
}

Routine<> ScreenGuild::search() {
    auto id = co_await askText({.KeyTitle = "GUILD_SEARCH_TITLE",
                                .KeyBody = "GUILD_SEARCH_BODY",
                                .ContentType = ArgumentDialogCommonInputField::DECIMAL_NUMBER,
                                .DisableNoInput = true},
                               "GUILDSEARCH_PLACEHOLDER");
    // No value means that she closed the input, while an empty text goes on and opens the result
    // dialog without a guild.
    if (!id) co_return;
    std::any result;
    if (!id->empty()) {
        Reply reply = co_await keepingGuild(call(NetworkManager::callGetGuildDetail, *id));
        if (!reply) co_return;
        if (const data::orgrec* guild = foundIn(reply)) {
            result = ArgumentDialogGuildSearched{.GuildId = guild->org_id,
                                                 .MemberCount = memberCountOf(*guild),
                                                 .Level = guild->level,
                                                 .Name = guild->name,
                                                 .Introduction = guild->introduction,
                                                 .RuleMode = guild->rule.mode};
        }
    }
    // An unknown id arrives here with an empty result too, so the dialog has to cope with an
    // argument that holds nothing.
    ScreenManager::Instance().AddDialog(ScreenName::DialogGuildSearched, std::move(result));
}

Routine<> ScreenGuild::create() {
    if (!CheckCanApproach()) co_return;
    // Reads the pool at each call, so the second check sees the current amount. With a price of 5,
    // 4 is short and 5 is enough.
    auto isShort = [] { return pool().getRealMoneyCoin() < GUILD_CREATE_GEM_COUNT; };
    if (isShort()) co_return co_await askPrismShortage();
    auto name = co_await askText({.KeyTitle = "GUILD_CREATE_TITLE",
                                  .KeyBody = "GUILD_CREATE_BODY",
                                  .CharacterLimit = kLongestName},
                                 "GUILDCREATE_PLACEHOLDER");
    if (!name || name->empty()) co_return;
    bool isSure = co_await ask("DIALOG_GUILDCREATECONFIRM", {*name, GUILD_CREATE_GEM_COUNT});
    if (!isSure) co_return;
    // A live may have spent them meanwhile.
    if (isShort()) co_return co_await askPrismShortage();
    Reply reply = co_await act(call(NetworkManager::callGuildCreate, *name));
    if (reply) SendGuildHome();
}

// --- as a member ---

Routine<> ScreenGuild::leave() {
    bool isSure = co_await ask("DIALOG_GUILDLEAVE");
    if (!isSure) co_return;
    // Checked after the question, since she may have been expelled while it was open. Then there
    // is nothing to leave, and loading shows where she stands.
    if (!pool().getGuildJoined()) co_return SendGuildHome();  // she has been expelled
    Reply reply = co_await act(call(NetworkManager::callGuildLeave));
    if (!reply) co_return;
    isGuildJoined = false;
    co_await ask("DIALOG_GUILDLEAVEFINISH");
    // Any entries still in the pool are ignored, so the suggestions start with no request waiting.
    SendGuildHome(GuildHomeType::IgnoreUnionEntries);
}

Routine<> ScreenGuild::openSubmitList() {
    if (!pool().getGuildJoined()) co_return SendGuildHome();
    // Emptied before the call, so that a failure doesn't leave the applicants of an earlier visit
    // behind.
    pool().SubmitListMember.clear();
    Reply reply = co_await act(call(NetworkManager::callGetGuildSubmitList, pool().getGuildId()));
    if (!reply) co_return;
    // The call has just put the applicants where the members were, so pooledMembers() now returns
    // those. MyGuildMember has its own copy and isn't affected.
    pool().SubmitListMember = pooledMembers();
    ScreenManager::Instance().AddDialog(ScreenName::DialogGuildSubmitList);
}

}  // namespace game
