/*
 * Holds the open records in addscreens, over lastscreen, and requests for dialogs whose id is
 * taken in stockDialogs. Opening runs as a routine on mScene: the id stands in mOpening while
 * ready works, then the record is pushed and shown. Closing waits for the screen's own closing
 * routine; RemoveScreen then unstacks and hides the record and opens the next stocked request for
 * that id. The queries further down read these containers to decide what else may appear.
 */
#include <algorithm>
#include <optional>

#include "shell/display/SortingLayerName.h"
#include "shell/screens/ScreenDroppedEvent.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenMask.h"
#include "shell/screens/ScreenName.h"

// The dialogs and further screens that stand over the main screen.
namespace game {
namespace {

constexpr int kOrderStep = 10;  // room for the particles and sprites of each
constexpr const char* kNoLevelUpDuring[] = {"ScreenGacha", "ScreenShop", "ScreenStoryPlayer",
                                            "DialogCommonWebview"};

}  // namespace

void ScreenManager::AddDialog(const std::string& id, std::any argument) {
    if (GetScreenStatus(id) == ENABLE || mOpening.contains(id)) {
        AddDialogForceStock(id, std::move(argument));
        return;
    }
    start(mScene, addToStack(id, std::move(argument), Place::Dialog));
}

void ScreenManager::AddDialogForceStock(const std::string& id, std::any argument) {
    stockDialogs.push_back({id, std::move(argument)});
}

void ScreenManager::AddScreen(const std::string& id, std::any argument) {
    if (GetScreenStatus(id) == ENABLE || mOpening.contains(id)) {
        // Unlike a dialog it isn't stocked; the argument goes out with the event instead.
        publish(ScreenDroppedEvent{id, std::move(argument)});
        return;
    }
    start(mScene, addToStack(id, std::move(argument), Place::Screen));
}

// The id and argument are taken by value, since the routine can go on after its caller has
// returned.
Routine<> ScreenManager::addToStack(std::string id, std::any argument, Place place) {
    // From here on it counts as open, though it may have to be loaded first.
    struct Opening {
        // Refers to the id in the routine's own frame, and takes it out of the set however the
        // block is left, by an exception too.
        std::set<std::string>& all;
        const std::string& id;
        ~Opening() { all.erase(id); }
    };
    bool hasMask = id != ScreenName::Adventure;
    ScreenStatusPtr record;
    {
        std::optional<ScreenMask> mask;
        if (hasMask) ScreenMask::set(true), mask.emplace();
        mOpening.insert(id);
        Opening opening{mOpening, id};
        // Not moved here, for the argument is still needed by the event, the stock or show.
        record = co_await ready(id, argument);
    }
    if (!record) co_return publish(ScreenDroppedEvent{id, std::move(argument)});
    if (record->status != DISABLE) {  // it has become the main screen meanwhile
        if (place == Place::Dialog) AddDialogForceStock(id, std::move(argument));
        co_return;
    }
    if (hasMask) ScreenMask::set(true);  // until it has opened
    // No co_await lies between the end of mOpening's entry and the push, so no other routine finds
    // the id in neither.
    orderinlayer = nextOrder();
    addscreens.push_back(record);
    show(record, std::move(argument),
         place == Place::Dialog ? SortingLayerName::DIALOG : SortingLayerName::SCREEN, {});
}

// Measures the open canvases, because orderinlayer drops by one step whichever record closes. With
// orders 10, 20 and 30 open, closing the first leaves orderinlayer at 20, yet the next must get
// 40, not 30 again. Records without a screen or canvas don't count.
int ScreenManager::nextOrder() const {
    if (addscreens.empty()) return orderinlayer + kOrderStep;
    int highest = 0;
    for (const ScreenStatusPtr& record : addscreens) {
        ScreenBase* screen = record->screenbase.get();
        if (screen && screen->canvas) highest = std::max(highest, screen->canvas->order);
    }
    return highest + kOrderStep;
}

void ScreenManager::CloseScreen(const std::string& id) {
    start(mScene, close(id, false));
}
void ScreenManager::CloseScreenAndDestroy(const std::string& id) {
    start(mScene, close(id, true));
}

// Without a screen there is nothing to play, and it goes straight to the removal.
Routine<> ScreenManager::close(std::string id, bool isDestroyed) {
    if (ScreenBase* screen = GetScreenBase(id)) {
        ScreenMask mask;
        ScreenMask::set(true);
        auto closing = start(screen->mTransition, screen->CloseScreen());
        co_await until([&] { return closing->isDone(); });
        // Another has taken it away meanwhile, and what shows again now is the next request's.
        bool wasTakenAway = !closing->result() && !closing->error();
        // A closing that ended with an error still leads to the removal; only one cut short, whose
        // screen isn't disabled, is left alone.
        if (wasTakenAway && !CheckDisable(id)) co_return;
    }
    isDestroyed ? DestroyScreen(id) : RemoveScreen(id);
}

// An id that isn't on the stack changes nothing, and its stocked requests stay where they are.
void ScreenManager::RemoveScreen(const std::string& id) {
    auto found = std::find_if(addscreens.begin(), addscreens.end(),
                              [&](const auto& record) { return record->screenid == id; });
    if (found == addscreens.end()) return;
    ScreenStatusPtr record = *found;
    // It is off the stack before it is told, for it may then open again.
    addscreens.erase(found);
    orderinlayer = std::max(0, orderinlayer - kOrderStep);
    hide(record);
    OpenStockDialog(record->screenid);
}

void ScreenManager::RemoveScreenAll() {
    // An open network error stays: the call queue waits for its answer.
    auto stack = std::exchange(addscreens, {});
    orderinlayer = 0;
    // Walks the old stack, so whatever hide sets off can change addscreens without disturbing the
    // loop. Stocked requests are neither opened nor dropped here.
    for (const ScreenStatusPtr& record : stack) {
        if (record->screenid == ScreenName::DialogNetworkError) {
            addscreens.push_back(record);
        } else {
            hide(record);
        }
    }
}

// Takes the earliest request for the id, and only once that id is disabled.
void ScreenManager::OpenStockDialog(const std::string& id) {
    auto stocked = std::ranges::find(stockDialogs, id, &StockDialogData::screenid);
    if (stocked == stockDialogs.end() || !CheckDisable(id)) return;
    StockDialogData request = std::move(*stocked);
    // Erased before AddDialog runs, for that may push onto stockDialogs again.
    stockDialogs.erase(stocked);
    AddDialog(request.screenid, std::move(request.argument));
}

void ScreenManager::DropStockDialogs(const std::string& id) {
    std::erase_if(stockDialogs, [&](const auto& request) { return request.screenid == id; });
}

// Requests for the ids in RESULTS stay.
void ScreenManager::DropStockDialogs() {
    std::erase_if(stockDialogs, [](const auto& request) {
        return std::ranges::find(ScreenName::RESULTS, request.screenid) ==
               ScreenName::RESULTS.end();
    });
}

// Looks at the lowest record only: with A under B it is true for B and false for A.
bool ScreenManager::HasDialogBeneath(const std::string& id) const {
    return !addscreens.empty() && addscreens.front()->screenid != id;
}

ScreenManager::ScreenStatusPtr ScreenManager::GetCurrentScreen() const {
    return addscreens.empty() ? lastscreen : addscreens.back();
}

std::string ScreenManager::CurrentFrontmostScreenId() const {
    ScreenStatusPtr front = GetCurrentScreen();
    return front ? front->screenid : "";
}

// While anything is still opening, no screen counts as in front.
bool ScreenManager::IsInFront(const ScreenBase& screen) const {
    const ScreenStatusPtr front = GetCurrentScreen();
    return front && front->screenbase.get() == &screen && mOpening.empty();
}

bool ScreenManager::isLevelUpOpen() const {
    // The ids are checked as well as the stack, since a main screen isn't in addscreens.
    return addscreens.empty() && mOpening.empty() && stockDialogs.empty() &&
           std::ranges::all_of(kNoLevelUpDuring,
                               [this](const char* id) { return CheckDisable(id); });
}

bool ScreenManager::isVipLevelUpOpen() const {
    if (LockVipLevelUp || !stockDialogs.empty() || !mOpening.empty()) return false;
    return addscreens.empty() || (GetScreenStatus(ScreenName::Charge) == ENABLE &&
                                  GetScreenStatus(ScreenName::ChargeSale) == ENABLE);
}

bool ScreenManager::IsPlayableInstantAdv() const {
    // An active gacha is asked even when another screen stands over it.
    ScreenBase* gacha = GetScreenBase(ScreenName::Gacha);
    if (gacha && gacha->object().isActive() && !gacha->AllowsInstantAdv()) return false;
    ScreenStatusPtr record = GetCurrentScreen();
    if (!record) return true;
    const std::string& front = record->screenid;  // no copy, for a boss's result waits on this
    if (front == ScreenName::PerformanceRelease || front == ScreenName::PerformancePiece ||
        front == ScreenName::Adventure || front == ScreenName::DialogWebView) {
        return false;
    }
    ScreenBase* screen = GetScreenBase(front);
    // A front record without a screen refuses nothing.
    return !screen || screen->AllowsInstantAdv();
}

bool ScreenManager::IsQuiet() const {
    const FadeManager& fades = FadeManager::Instance();
    return lastscreen && lastscreen->screenbase && lastscreen->screenbase->IsFadeInEnded &&
           addscreens.empty() && mOpening.empty() && !fades.CheckMaskEnabled() &&
           fades.CheckWhiteFadeInEnd() && IsPlayableInstantAdv();
}

}  // namespace game
