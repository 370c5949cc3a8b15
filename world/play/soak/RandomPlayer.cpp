#include "play/soak/RandomPlayer.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <iomanip>

#include "assets/framework/Orvanta.h"
#include "engine/pilot/Flaws.h"
#include "play/Tour.h"
#include "play/TutorialPilot.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace engine;

// She is stuck after so many seconds on one screen with nothing new to touch and no call waiting.
constexpr double kStuck = 60;
// From so many on she only looks for a way on, or a new start would hide a dead end.
constexpr double kRestless = 4;
constexpr double kHauntSeconds = 75;
// In the names of buttons that lead back. She leaves them until she has tried the others.
constexpr const char* kWaysBack[] = {"close", "back",    "cancel",   "outview", "buttonno",
                                     "_no",   "totitle", "btn_home", "btn_skip"};

std::string frontScreen() {
    return game::ScreenManager::Instance().CurrentFrontmostScreenId();
}

bool isInTown() {
    Object* scene = Engine::get().scene();
    return scene && scene->name == game::SceneName::MAIN;
}

bool leadsBack(std::string name) {
    for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
    return hasOneOf(name, kWaysBack);
}

// What the cells of one list have in common.
std::string kindOf(std::string path) {
    std::erase_if(path, [](char letter) { return letter >= '0' && letter <= '9'; });
    return "any " + path;
}

// Seeds that follow each other meet them in turn, and so do the new players among them.
std::string dialectOf(uint32_t seed) {
    const auto& all = GameServer::dialects();
    return all[(seed + seed / all.size()) % all.size()].name;
}

// A short sign of what shows where, by which two trails differ as soon as their games do.
std::string signOfStage() {
    std::string all;
    for (const Shown& shown : Ui::get().stage.shown()) {
        Vec2 middle = shown.toWorld.apply(shown.rect.center());
        const float looks[] = {middle.x, middle.y, shown.alpha};
        all += shown.object->name;
        all.append(reinterpret_cast<const char*>(looks), sizeof looks);
    }
    return text(std::hex, std::setfill('0'), std::setw(4), std::hash<std::string>()(all) & 0xffff);
}

}  // namespace

RandomPlayer::RandomPlayer(uint32_t seed, std::string folder, Trail trail)
    : mRandom(seed),
      mDialect(dialectOf(seed)),
      mFolder(std::move(folder)),
      mTrail(std::move(trail)),
      mComplaints(mTrail) {
    using namespace std::chrono;
    constexpr size_t kYears = 4 * 365 * 24 * 60 * 60;
    constexpr size_t kMischiefs[] = {0, 1, 1, 4};
    constexpr int kDelays[] = {0, 0, 0, 0, 0, 0, 1, 4};  // seconds that every answer takes
    constexpr Lockstep::Time kBirthday = sys_days(2025y / April / 4);  // of a girl
    mMischief = oneOf(kMischiefs);
    mIsDocile = below(4) > 0;
    mIsLineUneven = seed % 3 == 1;
    if (!mIsLineUneven) mDelay = std::chrono::seconds(oneOf(kDelays));
    startGame(below(12) == 0 ? kBirthday : Lockstep::kNoon + std::chrono::seconds(below(kYears)));

    std::string screens(kScreens);
    for (const std::string& id : game::ScreenTable::ids()) screens += " " + id;
    mTrail(screens);
    const bool meetsOutage = seed % 3 == 0;
    // Many bundles come only once, before her first login.
    if (meetsOutage && below(4) == 0) beginOutage(Outage::ofBundles(mRandom));
    beginAs(seed);
    if (meetsOutage && !mOutage) mOutageBegins = mPlayed + 100 * fraction();
    if (meetsOutage && below(3) == 0) mOutageEnds = mPlayed + 200;
    mLingering = mPlayed + (below(3) == 0 ? 60 : 0);
    mStay = {};
}

// Seeds that follow each other take the ready-made players in turn; every fifth is a new player.
void RandomPlayer::beginAs(uint32_t seed) {
    constexpr uint32_t kTurn = 5;
    constexpr double kTutorial = 300;  // seconds, for one who doesn't stray
    if (seed % kTurn == 0) {
        if (below(4) > 0 && !mOutage) takeHeadStart(kTutorial * fraction());
        return;
    }
    std::vector<std::string> ready = mGame->server.readyPlayers();
    const std::string& name = ready[(seed - seed / kTurn) % ready.size()];
    become(name);
    if (below(4) > 0) readAllSpotPages();
    // Most have all their time for the town.
    if (below(4) > 0 && !mOutage) mPilot->logIn();
    for (const Haunt& haunt : kHaunts) {
        if (std::ranges::count(haunt.players, name) == 0) continue;
        chooseHaunt(&haunt);
        mNextHaunt += kHauntSeconds * 1.5;
    }
}

void RandomPlayer::chooseHaunt(const Haunt* haunt) {
    mHaunt = haunt;
    mNextHaunt = mPlayed + kHauntSeconds;
    if (haunt) note(text("takes to ", haunt->screens));
}

// Her own time wouldn't take her to the tutorial's later steps.
void RandomPlayer::takeHeadStart(double seconds) {
    note(text("follows the tutorial for ", seconds, " s"));
    mPilot->logIn();
    double end = mPlayed + seconds;
    TutorialPilot(*mPilot).playUntil([&] { return mPlayed >= end; });
}

void RandomPlayer::startGame(Lockstep::Time date) {
    constexpr int kSmaller = 3;  // than the tours' windows: drawing in software takes its time
    const Shape& shape = oneOf(kShapes);
    mTrail(text("the game starts at ", shape.name, ", at Unix time ",
                Lockstep::Time::clock::to_time_t(date), ", and the server speaks ", mDialect,
                mIsLineUneven ? ", now and then late" : ""));
    mStarted = mPlayed;
    mWatching.clear();
    mFreshSelf.reset();
    mAudit.reset();
    mPilot.reset();
    mGame.reset();
    SampleGame::forgetEarlierGames();
    mGame = std::make_unique<SampleGame>(SampleGame::Options{
        .folder = mFolder,
        .width = shape.width / kSmaller,
        .height = shape.height / kSmaller,
        .steps = {
            .seed = static_cast<uint32_t>(mRandom()), .date = date, .isUneven = below(4) > 0}});
    mGame->client.services.desktop.start = [](const auto&) { return true; };  // nobody sits there
    mGame->server.speak(mDialect);
    mGame->server.skipTutorials(false);
    mGame->server.shiftClock(mShift);
    mGame->server.slowDown(mDelay);
    if (mIsLineUneven) mGame->server.answerUnevenly();
    callOffTroubles();
    if (!mOrdered.empty()) mGame->server.play(mOrdered);
    mPilot = std::make_unique<SamplePlayer>(*mGame);
    mAudit = std::make_unique<Audit>(*mGame, mFolder + "/server", mOwed);
    mFreshSelf = std::make_unique<FreshSelf>(*mGame, *mAudit, *mPilot);
    start(mWatching, watch());
    mStay = {};
    mAsked = 0;
}

// Keeps her time, and notes the screens that show.
Routine<> RandomPlayer::watch() {
    for (;;) {
        co_await frames(1);
        mPlayed += mPilot->frameTime;
        if (!isInTown()) mNextHaunt += mPilot->frameTime;
        if (!mGame->client.app.http.isBusy()) mStay.idle += mPilot->frameTime;
        Object* screens = game::SceneManager::Instance().GetScreenParent();
        for (size_t i = 0; screens && i < screens->childCount(); ++i) {
            Object& screen = screens->child(i);
            if (screen.isActive() && screen.get<game::ScreenBase>() &&
                mSeen.insert(screen.name).second)
                mTrail(text(kSees, screen.name));
        }
    }
}

void RandomPlayer::play(double seconds) {
    for (double end = mPlayed + seconds; mPlayed < end;) {
        takeTurn();
        if (mPlayed >= mNextHaunt) chooseHaunt(below(3) > 0 ? &oneOf(kHaunts) : nullptr);
    }
    leave();
}

// She doesn't stop in what may be a dead end, nor among screens that only lead to each other.
void RandomPlayer::leave() {
    auto isOut = [&] {
        bool isHome = mStay.screen == game::ScreenName::CityHome;
        bool isLed = game::TutorialCityManager::Instance().isTutorial();
        // Whatever is out, she must get in, unless she has cleared the list of bundles away.
        bool mustGetIn = mOutage && !game::Orvanta::AssetBundle_AssetBundleLists().empty();
        return (isHome || isLed || (!isInTown() && !mustGetIn)) && mStay.idle < kRestless &&
               !game::FadeManager::Instance().CheckMaskEnabled();
    };
    note("looks for the way home");
    callOffTroubles();
    mIsLeaving = true;
    for (double begun = mPlayed;; takeTurn()) {
        // On a slow line home has its mask for long, and she would wander on.
        while (isAwaitingAnswer() && mPlayed < begun + kStuck) mPilot->play(mPilot->frameTime);
        letMasksPass();
        lookAround();  // at what has come behind it
        if (isOut()) break;
        if (mPilot->find("mLoadingGauge")) begun = mPlayed;  // on a slow line for ten minutes
        // While something is out, each try of hers may take half a minute to fail.
        if (mPlayed > std::max(begun, mStarted) + (mOutage ? 10 : 2) * kStuck)
            throw Finding("a dead end: no way leads home from " + frontScreen());
    }
    mIsLeaving = false;
}

void RandomPlayer::takeTurn() {
    constexpr double kPauses[] = {0, 0, 0.03, 0.1, 0.1, 0.2, 0.3, 0.4, 0.7};
    followOutage();
    if (below(8) > 0) letMasksPass();
    doSomething();
    mPilot->play(oneOf(kPauses));
    if (below(60) == 0) Ui::get().paint(nullptr);  // drawing can fail, too
    lookAround();
    if (mGame->client.app.platform.wantsToQuit) startAgain();
    if (isInTown() && !isRestless() && mFreshSelf->isDue()) leaveAndComeBack();
}

void RandomPlayer::leaveAndComeBack() {
    constexpr size_t kMostLines = 8;
    const std::string screen = frontScreen();
    const double idle = mStay.idle;
    note("leaves and comes back");
    const std::vector<std::string> lines = mFreshSelf->compare();
    mStay.idle = idle;  // she hasn't tried meanwhile
    if (lines.empty()) return;
    std::string what =
        text("after ", std::lround(mPlayed), " s ", screen, " differs from itself opened anew:");
    for (size_t i = 0; i < std::min(lines.size(), kMostLines); ++i) what += "\n  " + lines[i];
    if (lines.size() > kMostLines) what += text("\n  … and ", lines.size() - kMostLines, " more");
    throw Finding(what);
}

void RandomPlayer::letMasksPass() {
    constexpr int kMostFrames = 90;
    for (int i = 0; i < kMostFrames && game::FadeManager::Instance().CheckMaskEnabled(); ++i) {
        mPilot->play(mPilot->frameTime);
    }
}

bool RandomPlayer::isAwaitingAnswer() const {
    return mGame->client.app.http.isBusy() && game::FadeManager::Instance().CheckMaskEnabled();
}

bool RandomPlayer::isRestless() const {
    return mIsLeaving || mStay.idle >= kRestless;
}

void RandomPlayer::lookAround() {
    std::vector<std::string> asked = mGame->server.asked();
    if (mAsked > asked.size()) mAsked -= world::GameServer::kForgotten;
    for (; mAsked < asked.size(); ++mAsked) {
        mTrail("    the server is asked for " + asked[mAsked]);
        mMethods.insert(asked[mAsked]);
        if (asked[mAsked] == "city/login") mOrdered.clear();
    }
    if (auto error = mComplaints.unexplained(mAudit->secondsSincePassingTrouble(), mOutage))
        throw Finding("an unexplained error: " + *error);
    mAudit->check();

    std::string front = frontScreen();
    int step = game::TutorialCityManager::Instance().tutorialSequence;
    // Screens that come and go behind a mask bring her no further.
    bool isMasked = game::FadeManager::Instance().CheckMaskEnabled();
    if ((front != mStay.screen && !isMasked) || step != mStay.tutorialStep) mStay = {front, step};
    if (mStay.idle > kStuck)
        throw Finding("a dead end: nothing leads away from " +
                      (front.empty() ? "no screen" : front));
}

void RandomPlayer::note(const std::string& deed) {
    mTrail(text(Engine::get().tick().frame, " ", signOfStage(), " [", frontScreen(), "] ", deed));
}

// The lowest is touched. What she has seldom touched draws her most, so that she gets far.
double RandomPlayer::rankOf(const TouchTarget& target, const std::string& path) {
    double rank = -std::log(1 - fraction());
    auto* button = dynamic_cast<const Button*>(&target);
    bool isInviting =
        button ? button->isInteractable() : dynamic_cast<const Toggle*>(&target) != nullptr;
    if (!isInviting) rank *= 6;  // most of the others only shield
    const std::string& name = target.object().name;
    if (mIsLeaving && (leadsBack(name) || name == "buttons0")) return rank / 300;
    if (isRestless()) return mStay.touched.contains(path) ? rank : rank / 100;
    std::string main = game::ScreenManager::Instance().GetCurrentScreenId();
    if (mHaunt && isInTown() && !main.starts_with(mHaunt->screens)) {
        if (std::ranges::count(mHaunt->way, name) > 0) return rank / 300;
        bool isInFooter = !mHaunt->way.empty() && mHaunt->way[0].starts_with("buttons");
        if (isInFooter && name == "buttonMenuIn") return rank / 30;
        if (leadsBack(name) || name == "buttons0") return rank / 4;
    } else if (leadsBack(name) || (mHaunt && name == "buttonMenuIn")) {
        rank *= 10;
    } else if (mHaunt && hasOneOf(path, mHaunt->likes)) {
        rank /= 10;
    }
    return rank * (1 + mTouches[path]) * (1 + mTouches[kindOf(path)]);
}

std::optional<RandomPlayer::Spot> RandomPlayer::findSpot() {
    struct Candidate {
        const TouchTarget* target;
        Spot spot;
        double rank;
    };
    std::set<const Object*> wayIn;
    if (!isInTown()) {
        for (const char* button : kWayIn) wayIn.insert(mPilot->find(button));
    }
    bool isDrawnIn = mPlayed >= mLingering;
    Stage& stage = Ui::get().stage;
    stage.gather(Engine::get().root());
    const Rect window{0, 0, stage.screen.x, stage.screen.y};
    std::vector<Candidate> candidates;
    // From the front, down to the first that shields all the rest.
    for (size_t i = stage.order().size(); i-- > 0;) {
        const Shown& shown = stage.shown()[stage.order()[i]];
        auto* target = shown.object->get<TouchTarget>();
        if (!target || !shown.takesTouches || !stage.cameraOf(shown)) continue;
        Rect area = intersection(stage.unclipped(shown, stage.toPixels(shown, shown.rect)), window);
        if (area.w <= 0 || area.h <= 0) continue;
        Vec2 pixel{area.x + area.w * (0.1f + 0.8f * fraction()),
                   area.y + area.h * (0.1f + 0.8f * fraction())};
        std::string path = pathOf(*shown.object);
        double rank = rankOf(*target, path);
        if (wayIn.contains(shown.object)) rank = isDrawnIn ? 0.05 * fraction() : rank * 10;
        // She mustn't turn back by herself where she tries whether an outage keeps her out.
        if (wayIn.contains(shown.object) && mIsLeaving && mOutage) rank = 0;
        candidates.push_back({target, {std::move(path), pixel}, rank});
        if (area.w * area.h >= 0.999f * window.w * window.h) break;
    }
    std::ranges::stable_sort(candidates, {}, &Candidate::rank);
    for (const auto& [target, spot, rank] : candidates) {
        if (Ui::get().touches.targetAt(spot.pixel) != target) continue;
        auto* button = dynamic_cast<const Button*>(target);
        // One that is off stays new to her.
        if (!button || button->isInteractable())
            ++mTouches[spot.path], ++mTouches[kindOf(spot.path)];
        if (mStay.touched.insert(spot.path).second) mStay.idle = 0;
        return spot;
    }
    return std::nullopt;
}

}  // namespace world
