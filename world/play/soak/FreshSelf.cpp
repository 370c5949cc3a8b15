#include "play/soak/FreshSelf.h"

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "base/helpers/StateChanges.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Scroll.h"
#include "pool/core/Neighbours.h"
#include "pool/DataPoolManager.h"
#include "records/replies/RaidRecords.h"
#include "shell/lists/QmrListViewScrollController.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/widgets/CustomToggle.h"
#include "shell/widgets/PictureSlot.h"
#include "shop/gacha/GachaCategoryListScript.h"
#include "shop/purchase/PurchaseManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace engine;
using game::ScreenBase;

constexpr int kConsequences = 3;  // frames until a touch has shown what it does
constexpr double kSettled = 0.5, kBetweenComparisons = 20;
constexpr double kLongest = 15;  // that a screen takes to open, or its banners to come round
constexpr double kLook = 0.6;    // seconds between two, so that a clock's hand moves meanwhile
constexpr int kLooks = 6, kMostLooks = 20;

game::ScreenManager& screens() {
    return game::ScreenManager::Instance();
}

double now() {
    return Engine::get().unscaledTime();
}

std::vector<int> tabsOf(const ScreenBase& screen) {
    std::vector<int> tabs;
    for (const auto* group : screen.object().findAll<game::CustomToggleGroup>())
        tabs.push_back(group->GetToggleOn());
    return tabs;
}

// Lists aren't among them: the places where they stand are compared.
bool chooses(const TouchTarget& target) {
    const auto* button = dynamic_cast<const Button*>(&target);
    return button ? button->isInteractable() : dynamic_cast<const Toggle*>(&target) != nullptr;
}

// The row at which each list stands, how far each view is scrolled, and the gacha that she looks
// at.
std::vector<long> placesOf(const ScreenBase& screen) {
    std::vector<long> places;
    for (const auto* list : screen.object().findAll<game::QmrListViewScrollController>())
        places.push_back(list->getSelectindex(0));
    for (auto* view : screen.object().findAll<ScrollView>()) {
        if (view->isActive()) places.push_back(std::lround(100 * view->position().y));
    }
    for (const auto* gachas : screen.object().findAll<game::GachaCategoryListScript>())
        places.push_back(gachas->IndexCurrent());
    return places;
}

// What the way back itself may change: it may be the day's first look at a tab, which takes its
// marker away. A live may begin meanwhile, at another stage or with a boss, who takes one of the
// day's challenges. And it brings what others have danced at raids, which she asks for by a button.
// A shop connects anew with a store that had failed.
auto changesOnTheWay(const game::DataPoolManager& pool) {
    std::int64_t atRaids = 0;
    for (const auto& entry : pool.CurrentRaidInfo()) atRaids += entry->raid.damage;
    return std::tuple(pool.isMarkerShopTabButton(game::SHOP_CATEGORY::ONE_ITEM),
                      pool.isMarkerShopTabButton(game::SHOP_CATEGORY::THIRTYDAYS),
                      pool.getBossChallengeRightsNum(), pool.getCurrentStageId(), atRaids,
                      game::PurchaseManager::Instance().IsInitialized());
}

bool isLoading(const ScreenBase& screen) {
    return std::ranges::any_of(screen.object().findAll<game::PictureSlot>(),
                               &game::PictureSlot::isLoading);
}

// It comes by itself, but the screen opened anew may already have it.
bool waitsForPicture(const game::PictureSlot* slot) {
    return game::AssetManager::isLeftAlone(slot->image().failedPicture);
}

// Without what only has another place in its list, and so shows in both.
std::vector<std::string> linesOf(const Looks& is, const Looks& shouldBe) {
    static const std::regex kLine(R"((.*?)(?: \(\d+\))?( shows | should show )(.*))");
    std::map<std::string, std::set<std::string>> things;
    for (const std::string& line : differences(is, shouldBe)) {
        std::smatch part;
        if (std::regex_match(line, part, kLine))
            things[part.str(1) + part.str(3)].insert(part.str(1) + part.str(2) + part.str(3));
    }
    std::vector<std::string> lines;
    for (const auto& [thing, ways] : things) {
        if (ways.size() == 1) lines.push_back(*ways.begin());
    }
    return lines;
}

}  // namespace

FreshSelf::FreshSelf(SampleGame& game, const Audit& audit, Pilot& pilot)
    : mGame(game), mAudit(audit), mPilot(pilot) {
    Touches& touches = Ui::get().touches;
    touches.pressed.on(mBag, [this, &touches](Vec2 pixel) {
        takeMainScreen();
        const TouchTarget* target = touches.targetAt(pixel);
        mListPressed.reset();
        if (!mScreen || !target || !target->object().isWithin(mScreen->object())) return;
        if (target->wantsWheel()) mListPressed = pixel;
        if (!chooses(*target)) return;
        mHasChosen |= mTouch.has_value();
        mTouch = Touch{target->object().name, tabsOf(*mScreen), {}};
        mTouch->looks.note(mScreen->object());
    });
    // A pressed row is smaller, and leaves its rim to the list.
    touches.released.on(mBag, [this](Vec2 pixel) { mHasChosen |= mListPressed == pixel; });
    start(mBag, watch());
}

Routine<> FreshSelf::watch() {
    for (;; co_await frames(1)) {
        takeMainScreen();
        if (mTouch) followTouch();
        mCalm = isUndisturbed() ? mCalm + Engine::get().tick().unscaled : 0;
        if (!mChanges && mCalm > 0) mChanges = game::StateChanges::count();
    }
}

void FreshSelf::takeMainScreen() {
    ScreenBase* screen = screens().GetScreenBase(screens().GetCurrentScreenId());
    const bool isOpening = !screen || !screen->IsFadeInEnded;
    const bool isNew = !screen || !(mScreen == screen) || (isOpening && !mIsOpening);
    mIsOpening = isOpening;
    if (isNew) {
        mScreen = screen;
        mTouch.reset();
        mTabs.clear();
        mHasChosen = false;
    }
    if (isNew || isOpening) {  // she may choose already
        mOpened = now();
        mOpenedAt = mGame.client.pool.getNowUnixTime();
        mChanges.reset();
    }
}

void FreshSelf::followTouch() {
    if (!Ui::get().touches.fingers().empty()) return;
    if (tabsOf(*mScreen) != mTouch->tabs) {
        mTabs.push_back(mTouch->name);
        return mTouch.reset();
    }
    if (!screens().IsInFront(*mScreen)) {  // by her, or something has come just now
        Looks looks;
        looks.note(mScreen->object());
        mHasChosen |= !linesOf(mTouch->looks, looks).empty();
        return mTouch.reset();
    }
    if (isUndisturbed() && ++mTouch->frames >= kConsequences) mHasChosen = true;
}

bool FreshSelf::isUndisturbed() const {
    return mScreen && screens().IsQuiet() && !mGame.client.app.http.isBusy() &&
           screens().GetScreenStatus(mScreen->ScreenID) == game::ScreenManager::ENABLE &&
           !game::SceneManager::Instance().CheckLoading() &&
           !game::TutorialCityManager::Instance().isTutorial();
}

void FreshSelf::noteTimeAway(std::chrono::seconds time) {
    mHasChosen |= time.count() < 0;
    if (mChanges) mChanges = game::StateChanges::count();
}

void FreshSelf::noteBackKey() {
    takeMainScreen();
    mHasChosen |= mScreen && screens().IsInFront(*mScreen);
}

bool FreshSelf::isDue() const {
    const bool hasNews = mChanges && mChanges != game::StateChanges::count();
    return hasNews && mCalm > 0 && now() >= mNext && isComparable();
}

bool FreshSelf::isComparable() const {
    if (!mScreen || mTouch || mHasChosen) return false;
    // A trouble may have left a hint or a gap, and what she writes would be lost.
    const auto sinceTrouble = mAudit.secondsSinceTrouble();
    const bool isWhole =
        (!sinceTrouble || now() - *sinceTrouble < mOpened) &&
        std::ranges::none_of(mScreen->object().findAll<game::PictureSlot>(), waitsForPicture);
    return isWhole && mScreen->object().findAll<InputField>().empty() && !keepsOldOffers();
}

// They are renewed after the live that she waits for.
bool FreshSelf::keepsOldOffers() const {
    return game::Connected<game::RunningBattle>::get().isSpecialAwaited() &&
           mGame.client.pool.haveOffersChangedSince(mOpenedAt);
}

std::vector<std::string> FreshSelf::compare() {
    mNext = now() + kBetweenComparisons;
    if (!settle() || !isComparable()) return {};
    const int goods = mAudit.goodsMoved();
    const game::DataPoolManager& pool = mGame.client.pool;
    const std::int64_t time = pool.getNowUnixTime();
    const auto before = changesOnTheWay(pool);
    // News that comes now may not show yet.
    const std::uint64_t changes = game::StateChanges::count();
    Looks present, anew;
    for (int i = 0; i < kLooks; ++i) look(present);
    if (game::StateChanges::count() != changes || !isUndisturbed() || !openAnew()) return {};
    for (int i = 0; i < kLooks; ++i) look(anew);
    // What comes and goes by itself does so here, too.
    for (int i = kLooks; i < kMostLooks && !linesOf(present, anew).empty(); ++i) look(anew);
    const bool isSameState = isUndisturbed() && mAudit.goodsMoved() == goods &&
                             !pool.haveOffersChangedSince(time) && changesOnTheWay(pool) == before;
    return isSameState ? linesOf(present, anew) : std::vector<std::string>();
}

bool FreshSelf::settle() {
    mCalm = 0;
    auto isSettled = [&] { return mCalm >= kSettled && !isLoading(*mScreen); };
    for (double end = now() + kLongest; !isSettled() && now() < end;) mPilot.play(mPilot.frameTime);
    return isSettled();
}

// On the same tabs, and where the lists stand in the same places.
bool FreshSelf::openAnew() {
    const std::string id = mScreen->ScreenID;
    const std::any argument = mScreen->Argument;
    const std::vector<std::string> taps = mTabs;
    const auto tabs = tabsOf(*mScreen);
    const auto places = placesOf(*mScreen);
    screens().DestroyScreen(id);  // some are kept, and would come back as they were
    mPilot.play(mPilot.frameTime);
    screens().SetScreen(id, argument);
    for (const std::string& tab : taps) {
        if (!settle()) return false;
        auto place = mPilot.freePlace(id + "/" + tab);
        if (!place) return false;  // the footer's menu may lie there by now
        mPilot.tapAt(*place);
    }
    if (!settle()) return false;
    auto isSame = [&] {
        return mScreen && mScreen->ScreenID == id && tabsOf(*mScreen) == tabs &&
               placesOf(*mScreen) == places;
    };
    for (double end = now() + kLongest; !isSame() && now() < end;) mPilot.play(mPilot.frameTime);
    return isSame();
}

void FreshSelf::look(Looks& looks) {
    if (mScreen) looks.note(mScreen->object());
    mPilot.play(kLook);
}

}  // namespace world
