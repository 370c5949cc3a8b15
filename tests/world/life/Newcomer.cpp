/*
 * Plays the game as a person would, by looking at the screen, tapping what can be reached and
 * answering what comes up by itself. Nearly all waiting runs through lookOnUntil(), which looks,
 * lets a glance of time pass and fails the test when its limit is over. The waitFor() forms add
 * answer() to each look. Every finished wait and every tap ends in checkTheBooks(), which compares
 * the client's pool with the server's folder. startTheGame() has to come first, since the server
 * and the pilot exist only while a game is open.
 */
#include "world/life/Newcomer.h"

#include <algorithm>

#include "play/Ledger.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

// The time between two looks, and so the finest step in which a wait can notice anything.
constexpr double kGlance = 0.2;  // seconds

// What comes up by itself, and what she taps there: the first of these that she reaches.
const std::map<std::string, std::vector<const char*>> kAnswers = {
    {ScreenName::Adventure, {"choice0", "tapArea"}},
    {ScreenName::SpotTutorial, {"buttonOK", "buttonNext"}},
    {ScreenName::LoginStartDashBonus, {"buttonOutView"}},
    {ScreenName::LoginComebackBonus, {"buttonOutView"}},
    {ScreenName::LoginBirthdayBonus, {"buttonOutView"}},
    {ScreenName::LoginBonus, {"buttonOutView"}},
    {ScreenName::DialogWebView, {"buttonClose"}},
    {ScreenName::LeftedResult, {"Button_OK"}},
    {ScreenName::LevelUp, {"buttonOutView"}},
    {ScreenName::VipLevelUp, {"mButtonOutView"}},
    {ScreenName::DialogResultBossChallenge, {"okButton"}},
    {ScreenName::RaidDiscovery, {"button_Ignore"}},
    {ScreenName::PvpRewardGet, {"button_Close"}},
    {ScreenName::DialogItemGet, {"buttonOk", "buttonOutView"}},
    {ScreenName::DialogDailyMissionReward, {"mButtonClose"}},
    {ScreenName::Gacha, {"mButtonPerformanceTap"}},
    {ScreenName::PerformancePiece, {"buttonOutView"}},
    {ScreenName::PerformanceRelease, {"buttonOutView"}},
    {ScreenName::DialogVessamorLevelUp, {"mButtonSkip", "mButtonOutView"}},
    {ScreenName::DialogVessamorAwakeComplete, {"mButtonOutView"}},
    {ScreenName::DialogNetworkError, {"button_Type2_Retry", "button_Type4_Retry"}},
};

// The screens' own ways back, for where there is no menu.
constexpr const char* kWaysHome[] = {"mButtonBackHome", "Button_Home",    "Btn_Home",
                                     "mButtonBack",     "buttonBackHome", "buttonback",
                                     "backButton",      "Btn_Back",       "btn_Back"};

}  // namespace

// --- her phone ---

void Newcomer::startTheGame() {
    SampleGame::forgetEarlierGames();
    // The seed follows from the date, so the same day plays out alike in each run while another
    // day gets other numbers.
    auto seed = static_cast<uint32_t>(Lockstep::Time::clock::to_time_t(mDate));
    // Each game gets the same folder, where the server keeps its records, so a new game finds the
    // player of the last one.
    mGame.emplace(SampleGame::Options{.folder = mFolder.path(),
                                      .width = 960,
                                      .height = 540,
                                      .steps = {.seed = seed, .date = mDate}});
    server().skipTutorials(false);
    mPilot.emplace(mGame->client.app.window);
}

void Newcomer::closeTheGame(std::chrono::hours forHowLong) {
    // The date and the asked methods are read while the game still exists. The pilot works on the
    // game's window and so goes before it.
    mDate = mGame->lockstep->now() + forHowLong;
    for (const std::string& method : server().asked()) mMethods.insert(method);
    mPilot.reset();
    mGame.reset();
}

void Newcomer::putThePhoneAway(std::chrono::minutes forHowLong) {
    Platform& platform = mGame->client.app.platform;
    // The clock jumps between the two signals, so to the game the time passes while it is paused.
    platform.paused.raise();
    mGame->lockstep->skip(forHowLong);
    platform.resumed.raise();
}

void Newcomer::inATunnel(const std::function<void()>& doing) {
    mIsInATunnel = true;
    doing();
    mIsInATunnel = false;
    // The last tap may have called nothing, and its loss would then strike the first call after
    // the tunnel.
    server().callOffTroubles();
}

// --- what she does ---

void Newcomer::tap(std::initializer_list<std::string> buttons) {
    for (const std::string& button : buttons) {
        waitFor(button);
        if (mIsInATunnel) {
            // Many taps cause no call. Calling off the unused loss first keeps them from piling
            // up, so no more than one is waiting at a time.
            server().callOffTroubles();
            server().next("lost");
        }
        bool isClicked = false;
        Bag watching;
        // Not everything that she taps is a Button. For the rest no click can be observed, and so
        // none is repeated.
        auto* asButton = mPilot->find(button)->get<Button>();
        // Listens for the click itself, because a dialogue may slide in after the wait and catch
        // the tap. Only if the click is missing and the network dialogue is there is the tap made
        // again.
        if (asButton) asButton->onClick(watching, [&] { isClicked = true; });
        mPilot->tap(button);
        mPilot->play(2 * kGlance);
        checkTheBooks();
        // A failed call of the live has come between her finger and the button.
        if (asButton && !isClicked && sees(ScreenName::DialogNetworkError)) tap({button});
    }
}

// Settles first, so a button that is still on its way isn't taken for a missing one. Being found
// doesn't mean being within reach: tap() still waits for that, and fails if it never comes.
bool Newcomer::tapIfItShows(const std::string& button) {
    settle();
    Object* found = mPilot->find(button);
    auto* asButton = found ? found->get<Button>() : nullptr;
    if (!found || (asButton && !asButton->isInteractable())) return false;
    tap({button});
    return true;
}

void Newcomer::write(const std::string& field, const std::string& words) {
    // The tap gives the field the focus, without which the typed words would have nowhere to go.
    tap({field});
    mPilot->type(words);
}

void Newcomer::waitFor(const std::string& what, const Condition& isThere, double most) {
    lookOnUntil(
        what,
        [&] {
            // The condition goes first, so a caller can wait for a screen that answer() would
            // otherwise tap away.
            if (isThere()) return true;
            answer();
            return false;
        },
        most);
}

// Twice in the same place, for she doesn't tap what is still sliding in.
void Newcomer::waitFor(const std::string& name) {
    bool wasReached = false;
    lookOnUntil(
        name,
        [&] {
            bool isReached = reaches(name);
            if (!isReached) answer();
            // Compares this look with the last. Seen, gone, seen doesn't do; seen, seen does, one
            // glance of 0.2 seconds apart.
            return std::exchange(wasReached, isReached) && isReached;
        },
        90);
}

void Newcomer::lookOnUntil(const std::string& what, const Condition& isThere, double most) {
    // The condition is asked before any time passes, so a wait that is already met costs nothing.
    // Nothing is answered here, which callers use to leave a screen standing.
    for (double end = Engine::get().unscaledTime() + most; !isThere(); mPilot->play(kGlance)) {
        if (Engine::get().unscaledTime() > end) giveUp("she waits in vain for " + what);
    }
    checkTheBooks();
}

void Newcomer::settle() {
    int quiet = 0;
    lookOnUntil("some quiet", [&] {
        // A screen that she knows how to answer counts as busy even before its button can be
        // reached. The gacha is left out because she may stay there, and the quiet would never
        // come.
        bool isBusy = answer() || (kAnswers.contains(front()) && front() != ScreenName::Gacha) ||
                      front() == ScreenName::TextMessageCommon;
        quiet = isBusy ? 0 : quiet + 1;
        // The sixth quiet look in a row ends it: 5 * 0.2 is 1 and not above it, 6 * 0.2 is. Any
        // busy look starts the count again.
        return quiet * kGlance > 1;
    });
}

bool Newcomer::answer() {
    // A network error or a story is looked for anywhere on the screen and goes before the front
    // screen, as it may block what lies there.
    std::string screen = sees(ScreenName::DialogNetworkError) ? ScreenName::DialogNetworkError
                         : sees(ScreenName::Adventure)        ? ScreenName::Adventure
                                                              : front();
    auto known = kAnswers.find(screen);
    // Forgetting the last screen as soon as another is met lets a later visit count anew.
    if (screen != mLastAnswered) mLastAnswered.clear();
    if (known == kAnswers.end()) return false;
    for (const char* button : known->second) {
        if (!reaches(screen + "/" + button)) continue;
        // Counts visits, not taps: a story tapped through in twelve steps adds one. The counts in
        // the tests rest on this.
        if (std::exchange(mLastAnswered, screen) != screen) ++mAnswered[screen];
        mPilot->tap(screen + "/" + button);
        return true;
    }
    return false;
}

void Newcomer::goHome() {
    waitFor("home", [&] {
        // The town's button can be reached only when nothing lies over it, which makes it a better
        // sign of home than the name of the screen.
        if (reaches("ScreenCityHome/Btn_Gacha")) return true;
        // One step back per look, by the first way within reach, until the town is free.
        auto way = std::ranges::find_if(kWaysHome, [&](const char* name) { return reaches(name); });
        if (way != std::end(kWaysHome)) mPilot->tap(*way);
        return false;
    });
    // The town may bring up screens that waited for it, such as a rank-up; they are answered
    // before the caller goes on.
    settle();
}

void Newcomer::goTo(Menu place) {
    settle();
    // Some screens have no menu, and from those the way leads through the town.
    if (!reaches("ScreenFooter/buttonMenuIn")) goHome();
    // The number of the Menu value picks the button, so the order of that enum has to match the
    // buttons of the footer.
    tap({"ScreenFooter/buttonMenuIn", text("ScreenFooter/buttons", static_cast<int>(place))});
    settle();
}

// --- what she sees ---

std::optional<Vec2> Newcomer::placeOf(const Object* object) {
    const Stage& stage = Ui::get().stage;
    auto shown = std::ranges::find(stage.shown(), object, &Shown::object);
    if (!object || shown == stage.shown().end() || !stage.cameraOf(*shown)) return {};
    // Only the middle counts, as that is where she taps. A button covered there has no place,
    // while one covered only at its edge still has. The touched target may also be a child of the
    // object.
    Vec2 middle = stage.toPixels(*shown, shown->rect).center();
    TouchTarget* target = Ui::get().touches.targetAt(middle);
    return target && target->object().isWithin(*object) ? std::optional(middle) : std::nullopt;
}

bool Newcomer::reads(const std::string& words) const {
    return std::ranges::any_of(Ui::get().stage.shown(), [&](const Shown& shown) {
        const Label* label = shown.object ? shown.object->get<Label>() : nullptr;
        return label && label->text().find(words) != std::string::npos;
    });
}

std::string Newcomer::front() {
    return ScreenManager::Instance().CurrentFrontmostScreenId();
}

// An answer may be on its way for a few frames, or for as long as she is asked about its failure.
void Newcomer::checkTheBooks() {
    // A complaint in the log fails at once, while differences in the books are given time.
    if (auto line = mComplaints.unexplained(std::nullopt)) giveUp("the log says: " + *line);
    // The books are compared up to six times, 0.1 seconds apart, and one match is enough. While
    // the network dialogue shows, the sides may rightly differ, so the check ends without a
    // verdict.
    for (int tries = 0; !sees(ScreenName::DialogNetworkError); ++tries, mPilot->play(0.1)) {
        std::vector<std::string> differences = differencesFromServer(mFolder / "server");
        if (differences.empty()) return;
        if (tries < 5) continue;
        std::string all = "the pool isn't the server's, after " + server().asked().back();
        for (const std::string& line : differences) all += "\n  " + line;
        giveUp(all);
    }
}

// Never returns. The picture is only a help: if it is flawed, the reason for giving up is thrown
// all the same.
void Newcomer::giveUp(const std::string& why) {
    std::string picture = App::besideProgram("long_life.png");
    try {
        mPilot->takePicture(picture);
    } catch (const FlawedPicture&) {  // which isn't the matter now
    }
    throw std::runtime_error(why + "\nin " + front() + "; see " + picture);
}

}  // namespace world
