/*
 * Records the first rule that the game breaks while something is out, and keeps it, since each
 * check writes only to an empty mDifference. Refusals come in through noteRefusal, which counts
 * how often the game asks by itself. Once a frame look() follows screens, shops and the time
 * without a live, and hands the cause of a newly opened error dialog to judge(). The keys of
 * mAsked say what is out, their times only how often it was asked for.
 */
#include "play/soak/Patience.h"

#include <algorithm>

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "base/Game.h"
#include "engine/core/Log.h"
#include "net/NetworkManager.h"
#include "play/soak/Complaints.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace engine;
using game::NetworkManager, game::ScreenManager;
namespace ScreenName = game::ScreenName;

constexpr const char* kPurchase = "shop/in_app_purchase";
// So often the game may ask by itself within so many seconds. What lives have brought, it asks for
// again at once.
constexpr struct Most {
    // This many are still allowed: the seventh call within 25 s is one too many, and so is the
    // second download within 59 s.
    size_t times;
    double within;
} kMostCalls{6, 25}, kMostDownloads{1, 59};
constexpr double kBetweenDownloadErrors = 59;
constexpr double kLongestLive = 240;  // until the next one, which she may have chosen

// Some calls follow what she does, though she knows nothing of them.
constexpr const char *kConsequences[] = {"agent/level_update", "misc/chat_now"},
                     *kLives[] = {"battle/start", "battle/end", "battle/pass", "battle/stage_list"},
                     *kWhereLivesAre[] = {"Quest", "BattleStage", "BattleArea"},
                     *kShops[] = {ScreenName::Shop, ScreenName::Charge, ScreenName::ChargeSale};

double now() {
    return Engine::get().unscaledTime();
}

bool isCall(const std::string& what) {
    return !what.starts_with('/');
}

bool isConsequence(const std::string& call) {
    return std::ranges::count(kConsequences, call) > 0;
}

bool isInTown() {
    const std::string screen = ScreenManager::Instance().GetCurrentScreenId();
    return !screen.empty() && screen != ScreenName::Initialize;
}

}  // namespace

Patience::Patience() {
    Ui::get().touches.pressed.on(mBag, [this](Vec2) { mTapped = now(); });
    using Answer = game::DialogNetworkErrorResultEvent;
    using Lost = game::AssetDownloadFailedEvent;
    game::receive<Lost>(mBag, [this](const Lost& lost) {
        if (!lost.isAskedFor) return;
        mStoryLost = now();
        const game::AssetBundleLoader& loader = game::Orvanta::get().loader();
        // The slash makes the whole file name match, so that a bundle whose longer name merely
        // ends alike keeps its entry.
        const std::string bundle = "/" + loader.GetContainedAssetBundleName(lost.path);
        std::erase_if(mAsked, [&](const auto& asked) { return asked.first.ends_with(bundle); });
    });
    game::receive<Answer>(mBag, [this](const Answer& answer) {
        if (answer.selectButton != Answer::SELECTBUTTON_RETRY) return;
        noteTimeAway();
        mHasToldOfReceipt = false;
        // She has asked for these tries herself, so refusals until then aren't counted.
        mTryingUntil = now() + NetworkManager::kTrying + NetworkManager::kBetweenTries;
    });
}

// Empties the times but leaves the keys, or judge() would take what is still out for working.
void Patience::noteTimeAway() {
    mToldOfDownload = kNever;
    for (auto& [what, times] : mAsked) times.clear();
}

void Patience::noteRefusal(const std::string& what) {
    // Makes the entry before any return below, since judge() must know that this is out even if
    // the refusal doesn't count.
    std::deque<double>& times = mAsked[what];
    const bool isHers = isCall(what) && (isConsequence(what) || !isUnasked(what));
    if (!isInTown() || now() < mTryingUntil || isHers) return;
    const Most& most = isCall(what) ? kMostCalls : kMostDownloads;
    // Added before the old ones are dropped, so the loop always has a front to look at. A call
    // refused every 4 s reaches seven entries at 24 s and is reported; one refused every 5 s never
    // holds more than six.
    times.push_back(now());
    while (times.front() < now() - most.within) times.pop_front();
    if (times.size() > most.times && mDifference.empty())
        mDifference =
            text(what, " is out, and is asked for ", times.size(), " times in ", most.within, " s");
}

void Patience::look() {
    const ScreenManager& screens = ScreenManager::Instance();
    const std::string screen = screens.GetCurrentScreenId();
    if (hasOneOf(screen, kWhereLivesAre)) mAtLives = now();
    if (!game::isClosed(ScreenName::Adventure))  // as a story begins, all is tried once more
        std::erase_if(mAsked, [](const auto& asked) { return !isCall(asked.first); });
    // Each time she comes home, it asks how the lives went.
    const bool isHome = screen == ScreenName::CityHome;
    if (isHome && !mWasHome) mAsked.erase("battle/pass");
    mWasHome = isHome;
    const auto shops =
        std::ranges::count_if(kShops, [&](const char* id) { return screens.GetOpenDialog(id); });
    // Only a rise counts as a new visit; the exchange also stores a fall, so that the next opening
    // is noticed.
    if (shops > std::exchange(mOpenShops, shops)) mShopOpened = now();
    const bool isTold = screens.GetOpenDialog(ScreenName::DialogNetworkError);
    if (isTold && !mWasTold && isInTown()) {
        auto* dialog = ScreenManager::Instance().GetScreenBase(ScreenName::DialogNetworkError);
        auto* error = std::any_cast<game::DialogNetworkErrorParam>(&dialog->Argument);
        if (error) judge(error->cause);
    }
    const bool isHeldUp = isTold || !game::isClosed(ScreenName::Adventure) ||
                          game::TutorialCityManager::Instance().isTutorial();
    // The clock stands still during an error, a story or the tutorial, and starts again from zero
    // outside the town.
    if (!isHeldUp) mSinceLive += Engine::get().tick().unscaled;
    if (!isInTown()) mSinceLive = 0;
    if (mSinceLive > kLongestLive && mDifference.empty())
        mDifference = text("the lives have stopped for ", kLongestLive, " s");
    mWasTold = isTold;
    // Set last, so that judge() and noteRefusal() see whether a mask was up in the frame before,
    // not in the one that brought the dialog.
    mWasWaiting = game::FadeManager::Instance().CheckMaskEnabled();
}

void Patience::judge(const std::string& call) {
    const bool isOut = std::ranges::any_of(mAsked, [&](const auto& asked) {
        return call.empty() ? !isCall(asked.first) : call == asked.first;
    });
    if (!isOut || !mDifference.empty()) return;
    if (call.empty()) {
        if (now() - mStoryLost < 1) return;  // of each that she would have read
        // A second notice 50 s after the first is a difference, one after 60 s isn't. The exchange
        // restarts the span at each notice that gets this far.
        if (now() - std::exchange(mToldOfDownload, now()) < kBetweenDownloadErrors)
            mDifference = text("she is told twice within ", kBetweenDownloadErrors,
                               " s that bundles can't be had");
    } else if (call == kPurchase) {
        const bool hasChosen = mTapped > mShopOpened;
        // The first notice without a tap since the shop opened is forgiven and remembered; the
        // next such one is a difference, unless she has chosen to retry in between.
        if (!hasChosen && std::exchange(mHasToldOfReceipt, true))
            mDifference = "a receipt that can't be sent is told of at each visit to a shop";
    } else if (isConsequence(call) || isUnasked(call)) {
        mDifference = "she is told that " + call + " is out, though she hasn't asked for it";
    }
}

bool Patience::isUnasked(const std::string& call) const {
    // Calls for lives count as hers for 240 s after she was last where lives are chosen. For other
    // calls, a mask in the last frame is the sign that she was waiting.
    if (std::ranges::count(kLives, call) > 0) return now() - mAtLives > kLongestLive;
    // What the tutorial needs to go on can't fail in silence.
    return !mWasWaiting && !game::TutorialCityManager::Instance().isTutorial();
}

}  // namespace world
