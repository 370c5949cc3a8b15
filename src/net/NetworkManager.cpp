#include "net/NetworkManager.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/device/MakeUUID.h"
#include "base/device/Services.h"
#include "base/settings/LocalFolders.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "net/Call.h"
#include "net/errorcode_DEF.h"
#include "net/InteractSettingParam.h"
#include "net/singleRPCrequest.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Neighbours.h"
#include "pool/core/PopUpQueue.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

using Answer = DialogNetworkErrorResultEvent;

// What the player has chosen in the dialog about a failure of that cause. When it is gone without
// an answer, as with its scene, nothing is tried again.
Routine<int> answerFor(std::string cause) {
    std::optional<int> button;
    Bag listening;
    receive<Answer>(listening, [&](const Answer& answer) {
        if (answer.cause == cause) button = answer.selectButton;
    });
    co_await until([&] { return button || isClosed(ScreenName::DialogNetworkError); });
    co_return button.value_or(Answer::SELECTBUTTON_NORETRY);
}

// What the lives ask for by themselves and without a price: the same again does no harm.
bool isHarmless(const std::string& method, const RpcArguments& arguments) {
    const bool isOrdinary = arguments.size() == 3 && arguments[1] == "0" && arguments[2] == "0";
    return method == "battle/stage_list" || (method == "battle/start" && isOrdinary);
}

// The session is over or the client too old, whoever has asked.
bool isForAll(int32_t code) {
    return code == errorcode_DEF::SESSION_EXPIRED || code == errorcode_DEF::APPLICATION_NEW_VERSION;
}

// Whether she can go on as she is after such a failure.
bool canDoWithout(const std::string& method, RpcMethod::Mask mask, int32_t code) {
    if (isForAll(code)) return false;
    if (mask == RpcMethod::Unasked) return true;
    if (Connected<TutorialProgress>::get().isTutorial()) return false;  // its next step waits
    // Screens ask for these as they open, and so again at the next visit.
    if (method == NetworkManager::callAgentBindPieces.name ||
        method == NetworkManager::callMissionGetDailyReward.name)
        return true;
    // Home has its own question, which follows. A VS live that she has booked asks for her record
    // without a mask, and would be lost.
    const bool isNeeded =
        method == NetworkManager::callHomeInfo.name ||
        (method == NetworkManager::callPvpInfoList.name && mask == RpcMethod::NoMask);
    const bool isRefused =
        code != singleRPCrequest::kTimedOut && code != singleRPCrequest::kNoConnection;
    return !isRefused && !isNeeded && RpcCatalogue::onlyTells(method);
}

// What lives have brought, the server tells once.
bool isToldOnce(const std::string& method) {
    return method == "battle/end" || method == "battle/pass";
}

}  // namespace

Routine<Reply> RpcMethod::send(RpcMethod method, RpcArguments arguments) {
    if (method.prepare) method.prepare(arguments);
    auto request = method.mask == WithMask  ? &NetworkManager::RequestRPC_WithMask
                   : method.mask == Unasked ? &NetworkManager::RequestRPC_Unasked
                                            : &NetworkManager::RequestRPC_NoMask;
    co_return co_await (NetworkManager::Instance().*request)(method.name, std::move(arguments));
}

void NetworkManager::onStart() {
    receive<Answer>(life(), [this](const Answer& answer) {
        bool isToStore = answer.selectButton == Answer::SELECTBUTTON_TOSTORE;
        if (!isToStore && answer.selectButton != Answer::SELECTBUTTON_TOTITLE) {
            if (mFailed && mFailed->callname == answer.cause)
                raiseMasks(answer.selectButton == Answer::SELECTBUTTON_RETRY);
            return;
        }
        mIsLeaving = true;  // what the old scene still asks for would only fail again
        leave(answer.cause);
        if (isToStore) LinkToStore();
        SceneManager::Instance().ReturnToTitle();
    });
}

// --- the queue ---

void NetworkManager::SetVisibleLoadingWithMask(bool isVisible) {
    FadeManager::Instance().NetworkMaskEnable(isVisible);
}

void NetworkManager::answer(const std::weak_ptr<Waiting>& caller, Reply reply) {
    if (auto waiting = caller.lock()) {
        waiting->reply = std::move(reply);
        waiting->isOver = true;
    }
}

Routine<Reply> NetworkManager::enqueue(std::string name, RpcMethod::Mask mask,
                                       RpcArguments arguments) {
    mRefused.erase(name);
    auto waiting = std::make_shared<Waiting>();
    if (mIsLeaving) {
        mDropped.push_back(waiting);
    } else {
        queue({std::move(name), mask, std::move(arguments), waiting});
    }
    co_await until([&] { return waiting->isOver; });
    co_return waiting->reply;
}

void NetworkManager::queue(RPC_Param call) {
    if (call.mask == RpcMethod::WithMask) SetVisibleLoadingWithMask(true);
    auto waiting = std::make_unique<RPC_Param>(std::move(call));
    if (mFreePlaces.empty()) {
        mPlaces.push_back(std::move(waiting));
    } else {
        mPlaces[mFreePlaces.back()] = std::move(waiting);
        mFreePlaces.pop_back();
    }
    if (mWork.isEmpty()) start(mWork, work());
}

Routine<> NetworkManager::work() {
    while (mFreePlaces.size() < mPlaces.size()) {
        const auto next = findNext();
        if (!next) {
            co_await frames(1);
        } else if (!mPlaces[*next]->isUnasked()) {
            // What she does now may change what the one that hangs would tell.
            if (mAside && !onlyTells(mPlaces[*next]->callname)) {
                mAsideWork.clear();
                RequestRPC_BaseCallBack(*mAside, nullptr);
            }
            co_await carryOut(*next);
        } else {
            mAside = next;
            auto run = start(mAsideWork, carryOut(*next));
            co_await until([&] { return run->isDone(); }, kPatience);
            // Its connection may be dead, and so may others that rest.
            if (!run->isDone()) App::get().http.renewConnections();
        }
        if (!isAwaited()) SetVisibleLoadingWithMask(false);
    }
}

bool NetworkManager::isAwaited() const {
    return std::ranges::any_of(mPlaces,
                               [](const auto& call) { return call && !call->isUnasked(); });
}

// Whether something that she has tapped for can't pass what hangs.
bool NetworkManager::holdsUp() const {
    return std::ranges::any_of(mPlaces, [](const auto& call) {
        return call && !call->isUnasked() && !onlyTells(call->callname);
    });
}

// The lowest place; while something hangs, only what may pass it.
std::optional<size_t> NetworkManager::findNext() const {
    for (size_t place = 0; place < mPlaces.size(); ++place) {
        const RPC_Param* call = mPlaces[place].get();
        if (!call || place == mAside) continue;
        if (!mAside || (!call->isUnasked() && !mFailed &&
                        (onlyTells(call->callname) || onlyTells(mPlaces[*mAside]->callname))))
            return place;
    }
    return std::nullopt;
}

Routine<> NetworkManager::carryOut(size_t place) {
    Reply reply;
    if (mPlaces[place]->args.condition.holds()) reply = co_await exchange(*mPlaces[place]);
    RequestRPC_BaseCallBack(place, std::move(reply));
}

void NetworkManager::RequestRPC_BaseCallBack(size_t place, Reply reply) {
    if (mAside == place) mAside.reset();
    answer(mPlaces[place]->caller, std::move(reply));
    mPlaces[place] = nullptr;
    mFreePlaces.push_back(place);
}

Routine<Reply> NetworkManager::exchange(RPC_Param& call) {
    auto isSilent = [&] { return call.isUnasked() && !call.args.isWatched(); };
    if (isSilent() && Engine::get().unscaledTime() < mRestingUntil[call.callname])
        co_return nullptr;
    bool triesAgain = call.isUnasked() && isToldOnce(call.callname);
    const std::string key = MakeUUID::MakeUniqueID();
    double end = 0;
    while (true) {
        if (call.mask == RpcMethod::WithMask) SetVisibleLoadingWithMask(true);
        const int64_t asked = poolOf<PoolCore>().getNowUnixTime();
        RpcOutcome reply = co_await gamerpcext::RequestRPC(call.callname, call.args, key);
        if (!CheckNetworkError(reply)) {
            if (!call.isUnasked()) noteAnswer(call.callname, asked);
            co_return reply.result;
        }
        const int32_t code = reply.error.code;
        const bool isLate = code == singleRPCrequest::kTimedOut;
        const bool isLost = code == singleRPCrequest::kNoConnection;
        const bool isRefused = !isLate && !isLost;
        const bool mayHangAgain = isLate && isSilent() && !holdsUp();
        if ((isLost || mayHangAgain) && std::exchange(triesAgain, false)) continue;
        mRefused[call.callname] = isRefused ? code : 0;
        if (call.caller.expired() || (isSilent() && (!isForAll(code) || mFailed))) {
            logWarning(call.callname, " failed with code ", code, ", and nobody waits for it");
            if (call.isUnasked() && isLate && call.callname != callPurchaseProduct.name)
                mRestingUntil[call.callname] = Engine::get().unscaledTime() + kRest;
            co_return nullptr;
        }
        // What may have left is posted again only when she says so: the server may do it twice.
        bool mayPost = !reply.mayHaveLeft || (!isRefused && isHarmless(call.callname, call.args));
        if (mayPost && Engine::get().unscaledTime() < end) {
            co_await unscaledSeconds(kBetweenTries);
            continue;
        }
        co_await until([this] { return !mFailed; });  // she answers one question at a time
        mFailed = &call;
        int button = co_await OpenNetworkErrorDialog(call.callname, reply.error,
                                                     canDoWithout(call.callname, call.mask, code));
        mFailed = nullptr;
        if (button != Answer::SELECTBUTTON_RETRY) co_return nullptr;
        end = mTryingUntil = Engine::get().unscaledTime() + kTrying;
    }
}

// The clock may have gone back. An answer that lies ahead of it would hide the next day's
// beginning.
void NetworkManager::noteAnswer(const std::string& method, int64_t asked) {
    const int64_t now = poolOf<PoolCore>().getNowUnixTime();
    mAnswered[method] = asked;
    for (auto& [name, time] : mAnswered) time = std::min(time, now);
}

int64_t NetworkManager::answeredAt(const RpcMethod& method) const {
    auto found = mAnswered.find(method.name);
    return found == mAnswered.end() ? 0 : found->second;
}

int32_t NetworkManager::refusalOf(const RpcMethod& method) const {
    auto found = mRefused.find(method.name);
    return found == mRefused.end() ? 0 : found->second;
}

// The dialog has lowered them. In a single frame without them, another finger could ask for the
// same again.
void NetworkManager::raiseMasks(bool isSentAgain) const {
    if (InputLock::isHeld()) FadeManager::Instance().ScreenBaseMaskEnable(true);
    if (isSentAgain && mFailed->mask == RpcMethod::WithMask) SetVisibleLoadingWithMask(true);
}

// The one that has failed learns it. The others end with the scene, or when the next one begins.
void NetworkManager::leave(const std::string& cause) {
    if (!mFailed || mFailed->callname != cause) return;
    answer(mFailed->caller, nullptr);
    drop();
}

void NetworkManager::drop() {
    mWork.clear();
    mAsideWork.clear();
    mAside.reset();
    mFailed = nullptr;
    for (const auto& call : mPlaces) {
        if (call) mDropped.push_back(call->caller);
    }
    mPlaces.clear();
    mFreePlaces.clear();
}

void NetworkManager::Reset() {
    mInteractUser.clear();
    mLeftResult.clear();
    mTimeAway.clear();
    drop();
    mRestingUntil.clear();
    mIsLeaving = false;
    for (const auto& caller : std::exchange(mDropped, {})) answer(caller, nullptr);
    SetVisibleLoadingWithMask(false);
    FadeManager::Instance().ScreenBaseMaskEnable(false);
}

// --- failures ---

Routine<int> NetworkManager::OpenNetworkErrorDialog(std::string cause, data::jsonerror error,
                                                    bool canBeClosed) {
    FadeManager::Instance().ScreenBaseMaskEnable(false);
    SetVisibleLoadingWithMask(false);
    DialogNetworkErrorParam failure{error.opt.dialog_type, error.opt.dialog_name, error.message,
                                    cause};
    failure.canBeClosed = canBeClosed;
    ScreenManager::Instance().AddDialog(ScreenName::DialogNetworkError, std::move(failure));
    co_return co_await answerFor(cause);
}

Routine<bool> NetworkManager::OpenDataDLErrorDialog(std::string message, bool mayHaveCome) {
    bool isFull = mayHaveCome && LocalFolders::areFull();
    auto asking = mDownloadError.lock();
    if (!asking) {
        mDownloadError = asking = std::make_shared<bool>();
        ScreenManager::Instance().AddDialog(
            ScreenName::DialogNetworkError,
            DialogNetworkErrorParam{
                isFull ? singleRPCrequest::kNoRoom : singleRPCrequest::kNoDownload, "", message,
                ""});
    }
    int button = co_await answerFor("");
    if (button != Answer::SELECTBUTTON_RETRY) co_return false;
    mTryingUntil = Engine::get().unscaledTime() + kTrying;
    co_return true;
}

Routine<bool> NetworkManager::wantsDownloadAgain(std::string message, bool mayHaveCome) {
    if (!mFailed && !mIsLeaving && Engine::get().unscaledTime() >= mTryingUntil)
        co_return co_await OpenDataDLErrorDialog(std::move(message), mayHaveCome);
    co_await unscaledSeconds(kBetweenTries);
    co_await until([this] { return !mFailed; });  // the question may stay open over night
    co_return true;
}

// --- pages outside the game ---

void NetworkManager::LinkToStore() {
    openInBrowser(AppDefine::getURL_Store());
}

void NetworkManager::LinkToSupportByTitle() {
    auto* services = platformServices();
    openInBrowser(AppDefine::getURL_SupportByTitle(services ? services->device : DeviceInfo()));
}

void NetworkManager::LinkToSupportByLogined() {
    auto& pool = poolOf<PlayerQueries>();
    openInBrowser(AppDefine::getURL_SupportByLogined(
        platformServices() ? platformServices()->device : DeviceInfo(), pool.getWorldName(),
        pool.getPlayerID(), pool.getPlayerName()));
}

// --- calls that lead to a dialog ---

void NetworkManager::SendGetInteractUserData(const std::string& userId) {
    start(mInteractUser, showInteractUser(userId));
}

Routine<> NetworkManager::showInteractUser(std::string userId) {
    Reply reply = co_await call(callChatGetInteractUser, userId);
    if (!reply) co_return logError("OnBlockONError:NULL");
    ScreenManager::Instance().AddDialog(ScreenName::DialogToInteract, InteractSettingParam{userId});
}

void NetworkManager::sendLeftBattleResult() {
    mRestingUntil.clear();  // the engine's clock stood still while she was away
    mLeftResult.clear();
    sendLeftResult = start(mLeftResult, showLeftBattleResult());
}

Routine<> NetworkManager::showLeftBattleResult() {
    ScreenManager& screens = ScreenManager::Instance();
    co_await until([&] { return screens.isLevelUpOpen(); });
    // She may have left for the title meanwhile; the next login asks.
    const std::string screen = screens.GetCurrentScreenId();
    if (screen.empty() || screen == ScreenName::Initialize) co_return;
    // The server tells of it once, so that a later return mustn't end this.
    auto report = start(mTimeAway, askForTimeAway());
    co_await until([&] { return report->isDone(); });
}

Routine<> NetworkManager::settleTimeAway() {
    auto report = start(mTimeAway, askForTimeAway());
    co_await until([&] { return report->isDone(); }, kPatience);
}

Routine<> NetworkManager::askForTimeAway() {
    if (co_await lockedForAMoment(callBattlePass())) co_return tellOfTimeAway();
    mLeftResult.clear();
    start(mLeftResult, askForTimeAwayAgain());
}

// A device wakes before its network, and she may stay where she is. But what she changes waits for
// this call while it hangs, so that one that is out for good is made ever more rarely.
Routine<> NetworkManager::askForTimeAwayAgain() {
    for (double rest = kRest;; rest *= 2) {
        co_await unscaledSeconds(rest);
        mRestingUntil.erase(callBattlePass.name);
        if (co_await callBattlePass()) co_return tellOfTimeAway();
    }
}

void NetworkManager::tellOfTimeAway() {
    // In its turn, as it is arriving.
    bool isHomeToTell = poolOf<PopUpQueue>().getPlayerLevelUpViewWait();
    if (!isHomeToTell && poolOf<StageQueries>().getLeftedResultBattleCount() > 0)
        ScreenManager::Instance().AddDialogForceStock(
            ScreenName::LeftedResult);  // until it's quiet
}

}  // namespace game
