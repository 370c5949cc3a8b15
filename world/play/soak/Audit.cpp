#include "play/soak/Audit.h"

#include "net/NetworkManager.h"
#include "play/Ledger.h"
#include "play/soak/Finding.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/PlayerRecords.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace engine;
namespace ScreenName = game::ScreenName;

constexpr const char *kPurchase = "shop/in_app_purchase", *kTimeAway = "battle/pass";
constexpr const char* kDaily = "mission/get_dailyreward";  // follows a mission's reward by itself
constexpr const char* kShops[] = {ScreenName::Shop, ScreenName::Charge, ScreenName::ChargeSale};
// Seconds from a call's being carried out until she can know of it.
constexpr double kAnswer = 0.09, kLateAnswer = 10;
constexpr double kDelivery = 3;  // calm seconds in which a shop must have sent all receipts
constexpr double kSettled = 0.4, kBetweenComparisons = 20;

double now() {
    return Engine::get().unscaledTime();
}

// Lives follow each other by themselves, and each is paid once.
bool isOfLive(const std::string& method) {
    return method.ends_with("start") || method.ends_with("end") || method.ends_with("pass");
}

bool shows(const char* id) {
    return game::ScreenManager::Instance().GetOpenDialog(id);
}

}  // namespace

Audit::Audit(SampleGame& game, std::string serverFolder, Receipts& owed)
    : mGame(game),
      mServerFolder(std::move(serverFolder)),
      mOwed(owed),
      mSheet(*std::exchange(game.client.services.store.sheet, static_cast<Sheet*>(this))) {
    game.server.watch([this](GameServer::Event event) {
        std::lock_guard lock(mMutex);
        mEvents.push_back(std::move(event));
    });
    Touches& touches = Ui::get().touches;
    touches.pressed.on(mBag, [this, &touches](Vec2 pixel) {
        takeEvents();  // which this finger hasn't caused
        // What has waited behind an error's message goes out when that is closed.
        const TouchTarget* target = touches.targetAt(pixel);
        const bool closesError =
            shows(ScreenName::DialogNetworkError) && target && target->isHarmless;
        mHaste.notePress(pixel, !closesError);
    });
    touches.released.on(mBag, [this](Vec2 pixel) {
        mHaste.noteRelease(pixel);
        noteTap();
    });
    game.client.services.store.purchased.on(mBag, [this](const StorePurchase& purchase) {
        mOwed[purchase.receipt] = game::toNumber(purchase.buyer);
    });
    start(mBag, watch());
}

Audit::~Audit() {
    mGame.server.watch(nullptr);
    mGame.client.services.store.sheet = &mSheet;
}

// Each payment takes a tap on the sheet, so what counts is how often the game asks for one.
Routine<bool> Audit::offer(std::string productId) {
    if (!mDeals.emplace(Deal{"the store", {productId}}, now()).second)
        find("the store is asked twice for one tap: " + productId);
    return mSheet.offer(std::move(productId));
}

Routine<> Audit::tellOfFailure(std::string productId) {
    return mSheet.tellOfFailure(std::move(productId));
}

std::optional<double> Audit::secondsSinceTrouble() const {
    return mTroubledAt ? std::optional(now() - *mTroubledAt) : std::nullopt;
}

std::optional<double> Audit::secondsSincePassingTrouble() const {
    return mPassingTroubleAt ? std::optional(now() - *mPassingTroubleAt) : std::nullopt;
}

// Some of what was asked for still waits for its answer.
void Audit::noteOutageEnds() {
    takeEvents();
    mPatience.noteOutageEnds();
    mPassingTroubleAt = now();
}

void Audit::noteTimeAway() {
    takeEvents();
    mPatience.noteTimeAway();
    std::erase_if(mDeals, [](const auto& deal) { return isOfLive(deal.first.first); });
}

void Audit::check() const {
    if (!mFound.empty()) throw Finding(mFound);
}

void Audit::find(std::string what) {
    if (mFound.empty()) mFound = std::move(what);
}

Routine<> Audit::watch() {
    for (;; co_await frames(1)) {
        takeEvents();
        mHaste.look();
        mPatience.look();
        if (!mPatience.difference().empty()) find(mPatience.difference());
        mIsAskedOfError = shows(ScreenName::DialogNetworkError);
        noteRefusal();
        followVisit();
        comparePool();
        compareWithTold();
    }
}

void Audit::takeEvents() {
    std::vector<GameServer::Event> events;
    {
        std::lock_guard lock(mMutex);
        events.swap(mEvents);
    }
    for (const GameServer::Event& event : events) take(event);
}

void Audit::take(const GameServer::Event& event) {
    mCalm = 0;  // its answer may be on its way for less than a frame
    if (!event.trouble.empty()) mTroubledAt = now();
    const bool isLive = isOfLive(event.method) && event.method != kTimeAway;
    if (isLive || !event.trouble.empty()) mPatience.noteLive();
    if (!event.out.empty())
        mPatience.noteRefusal(event.out);
    else if (!event.trouble.empty() && event.method.empty())
        mPassingTroubleAt = now();
    if (!event.trouble.empty() && !event.method.empty()) mHasMissedAnswer = true;
    mGoodsMoved += event.movesGoods ? 1 : 0;
    if (event.method == kPurchase) {
        std::string receipt = event.arguments.at(0).value_or("");
        mOwed.erase(receipt);
        if (event.movesGoods && !mArrived.insert(receipt).second)
            find("one receipt has brought its goods twice");
        return;
    }
    if (event.method == kTimeAway) mTimeAway.notePaid(event.result);
    mNews.note(event.method, event.result);
    if (event.method.ends_with("start"))
        std::erase_if(mDeals, [](const auto& deal) { return deal.first.first.ends_with("end"); });
    if (!event.movesGoods) return;
    if (mHaste.isToBlame() && !isOfLive(event.method) && event.method != kDaily)
        find("a tap in haste has answered a question: " + event.method);
    double known = now() + static_cast<double>(event.delay.count()) +
                   (event.trouble == "late" ? kLateAnswer : kAnswer);
    if (!mDeals.emplace(Deal{event.method, event.arguments}, known).second)
        find("paid or given twice for one tap: " + event.method);
}

// A tap may ask for the same again, once she knows that she has had it. One that tries a failed
// call again asks for nothing new, but a server that can't tell takes it for that.
void Audit::noteTap() {
    if (mIsAskedOfError) {
        if (mGame.server.dialect() == "forgetful") mDeals.clear();
        return;
    }
    std::erase_if(mDeals, [](const auto& deal) { return deal.second <= now(); });
}

void Audit::followVisit() {
    for (const char* shop : kShops) {
        if (!shows(shop)) {
            mOpenShops.erase(shop);
        } else if (mOpenShops.insert(shop).second && !mVisit) {
            if (auto owed = dueHere(); !owed.empty()) mVisit = Visit{std::move(owed)};
        }
    }
    const DesktopStore& store = mGame.client.services.store;
    bool isStoreTroubled = store.next != Outcome::Done || store.delay > 0;
    // A shop that has just opened may have met its trouble, and used it up.
    bool wasStoreTroubled = std::exchange(mIsStoreTroubled, isStoreTroubled);
    // It sends them before it shows, and says nothing if that fails.
    bool isServerTroubled = secondsSinceTrouble().value_or(kDelivery) < kDelivery;
    if (isStoreTroubled || wasStoreTroubled || isServerTroubled || mIsAskedOfError ||
        !shows(ScreenName::Footer))
        mVisit.reset();
    if (!mVisit || mGame.client.app.http.isBusy()) return;
    mVisit->calm += Engine::get().tick().unscaled;
    if (mVisit->calm < kDelivery) return;
    for (const std::string& receipt : mVisit->owed) {
        if (mOwed.contains(receipt))
            find("a paid receipt hasn't arrived after an untroubled visit to a shop");
    }
    mVisit.reset();
}

void Audit::noteRefusal() {
    using game::NetworkManager;
    if (NetworkManager::Instance().refusalOf(NetworkManager::callPurchaseProduct) == 0) return;
    for (const auto& [receipt, world] : mOwed) mRefused.insert(receipt);
}

std::set<std::string> Audit::dueHere() const {
    const game::PlayerQueries& pool = mGame.client.pool;
    std::set<std::string> due;
    for (const auto& [receipt, world] : mOwed) {
        bool isElsewhere = !pool.checkSelectedWorld(world) && pool.hasTownIn(world);
        if (!isElsewhere && !mRefused.contains(receipt)) due.insert(receipt);
    }
    return due;
}

void Audit::comparePool() {
    if (mGame.client.pool.player().uid.empty()) {
        mHasMissedAnswer = false;
        mRefused.clear();
        mNextComparison = mCalm = 0;
        return;
    }
    // Some changes are in the pool first, and are taken back when their call has failed. Between
    // two of its tries only the mask tells of it.
    bool isWaiting = mGame.client.app.http.isBusy() || mIsAskedOfError ||
                     game::FadeManager::Instance().CheckMaskEnabled();
    mCalm = isWaiting ? 0 : mCalm + Engine::get().tick().unscaled;
    if (mHasMissedAnswer || mCalm < kSettled || now() < mNextComparison) return;
    mNextComparison = now() + kBetweenComparisons;
    std::string differences;
    for (const std::string& line : differencesFromServer(mServerFolder))
        differences += "\n  " + line;
    if (!differences.empty()) find("the pool differs from the server:" + differences);
}

void Audit::compareWithTold() {
    mTimeAway.look();
    mNews.look();
    if (mHasMissedAnswer || mCalm < kSettled) return;
    for (std::string difference : {mTimeAway.difference(), mNews.difference()}) {
        if (!difference.empty()) find(std::move(difference));
    }
}

}  // namespace world
