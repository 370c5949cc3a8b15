#include "play/soak/RandomPlayer.h"

#include <SDL_keycode.h>

#include <algorithm>
#include <cmath>
#include <iomanip>

#include "engine/net/Url.h"
#include "engine/pilot/Flaws.h"
#include "engine/ui/InputField.h"
#include "play/Tour.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"

namespace world {
namespace {

using namespace engine;

// She is stuck after so many deeds and seconds on one screen without anything new to touch.
constexpr int kStuckDeeds = 200;
constexpr double kStuckSeconds = 180;
// From so many on she only looks for a way on, or a new start would hide a dead end.
constexpr int kRestlessDeeds = 8;
// A button that leads nowhere counts as touched so often.
constexpr int kPutOff = 100;

constexpr const char* kWords[] = {
    "すみれ",
    "a",
    "12345",
    "-1.5",
    "99999999999999999999",
    " ",
    "　",
    "{0}{1}",
    "%s%n",
    "\"'\\/&<",
    "😀👩‍👩‍👧",
    "<size=300><b>大",
    "が",
    "ﾊﾝｶｸ",
    "とてもとてもとてもとてもとてもとてもとてもとてもとてもとてもとてもとても長い名前"};

std::string frontScreen() {
    return game::ScreenManager::Instance().CurrentFrontmostScreenId();
}

bool isTyping() {
    return std::ranges::any_of(Engine::get().root().findAll<InputField>(), &InputField::hasFocus);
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
    : mRandom(seed), mFolder(std::move(folder)), mTrail(std::move(trail)), mComplaints(mTrail) {
    constexpr size_t kYears = 4 * 365 * 24 * 60 * 60;
    constexpr int kLingering[] = {0, 0, 0, 0, 60, 150};
    mLingering = oneOf(kLingering);
    startGame(Lockstep::kNoon + std::chrono::seconds(below(kYears)));
    if (below(4) > 0) becomeAnother();
}

void RandomPlayer::startGame(Lockstep::Time date) {
    constexpr int kSmaller = 3;  // than the tours' windows: drawing in software takes its time
    const Shape& shape = oneOf(kShapes);
    mTrail(text("the game starts at ", shape.name, ", at Unix time ",
                Lockstep::Time::clock::to_time_t(date)));
    // With the same port, what was downloaded stays known.
    int port = mGame ? std::stoi(parseUrl(mGame->server.address())->port) : 0;
    mPilot.reset();
    mGame.reset();
    SampleGame::forgetEarlierGames();
    mGame = std::make_unique<SampleGame>(SampleGame::Options{
        .folder = mFolder,
        .port = static_cast<uint16_t>(port),
        .width = shape.width / kSmaller,
        .height = shape.height / kSmaller,
        .steps = {
            .seed = static_cast<uint32_t>(mRandom()), .date = date, .isUneven = below(4) > 0}});
    mGame->client.services.desktop.start = [](const auto&) { return true; };  // nobody sits there
    mGame->server.skipTutorials(false);
    mPilot = std::make_unique<Pilot>(mGame->client.app.window);
    mStay = {};
    mAsked = 0;
}

void RandomPlayer::play(int deeds) {
    constexpr double kPauses[] = {0, 0, 0.03, 0.1, 0.2, 0.4, 0.4, 0.7, 1};
    // She doesn't stop in what may be a dead end.
    for (int done = 0; done < deeds || mStay.deeds >= kRestlessDeeds; ++done) {
        if (below(8) > 0) letMasksPass();
        doSomething();
        if (mLingering > 0) --mLingering;
        mPilot->play(oneOf(kPauses));
        if (below(40) == 0) Ui::get().paint(nullptr);  // drawing can fail, too
        lookAround();
        if (!mGame->client.app.platform.wantsToQuit) continue;
        mTouches[mLastButton] += kPutOff;  // or she would hardly get past the title
        startAgain();
    }
}

void RandomPlayer::letMasksPass() {
    constexpr int kMostFrames = 90;
    for (int i = 0; i < kMostFrames && game::FadeManager::Instance().CheckMaskEnabled(); ++i) {
        mPilot->play(mPilot->frameTime);
    }
}

void RandomPlayer::doSomething() {
    struct Deed {
        void (RandomPlayer::*make)();
        size_t share;
        bool isUpsetting = false;
    };
    static constexpr Deed kDeeds[] = {
        {&RandomPlayer::tap, 640},
        {&RandomPlayer::tapTwice, 50},
        {&RandomPlayer::tapAnywhere, 30},
        {&RandomPlayer::hold, 25},
        {&RandomPlayer::drag, 70},
        {&RandomPlayer::pressBack, 50},
        {&RandomPlayer::wait, 40},
        {&RandomPlayer::orderTrouble, 18, true},
        {&RandomPlayer::becomeAnother, 2, true},
        {&RandomPlayer::putAway, 5, true},
        {&RandomPlayer::startAgain, 1, true},
    };
    if (isTyping() && below(4) > 0) return type();
    size_t all = 0;
    for (const Deed& deed : kDeeds) all += deed.share;
    const Deed* deed = kDeeds;
    for (size_t lot = below(all); lot >= deed->share; ++deed) lot -= deed->share;
    if (deed->isUpsetting && mStay.deeds >= kRestlessDeeds) return wait();
    (this->*deed->make)();
}

void RandomPlayer::lookAround() {
    std::vector<std::string> asked = mGame->server.asked();
    for (; mAsked < asked.size(); ++mAsked) mTrail("    the server is asked for " + asked[mAsked]);
    if (mComplaints.missesAScreen()) mTouches[mLastButton] += kPutOff;
    if (Object* scene = Engine::get().scene(); scene && scene->name != mScene) {
        mScene = scene->name;
        if (mLastButton.empty()) mExits.insert(mLastBack);
    }
    readLog();

    std::string front = frontScreen();
    double now = Engine::get().unscaledTime();
    // Screens that come and go behind a mask bring her no further.
    bool isMasked = game::FadeManager::Instance().CheckMaskEnabled();
    if (front != mStay.screen && !isMasked) mStay = {.screen = front, .touched = {}, .since = now};
    if (++mStay.deeds > kStuckDeeds && now - mStay.since > kStuckSeconds) {
        throw Finding("a dead end: nothing leads away from " +
                      (front.empty() ? "no screen" : front));
    }
}

void RandomPlayer::readLog() {
    // Only the time played counts: the game's waits rest while it is put away.
    std::optional<std::int64_t> since = mGame->server.secondsSinceTrouble();
    if (since) {
        std::time_t troubled = Lockstep::Time::clock::to_time_t(mGame->lockstep->now()) - *since;
        for (const Rest& rest : mRests) *since -= rest.from >= troubled ? rest.seconds : 0;
    }
    if (auto error = mComplaints.unexplained(since)) {
        throw Finding("an unexplained error: " + *error);
    }
}

void RandomPlayer::note(const std::string& deed) {
    mTrail(text(Engine::get().tick().frame, " ", signOfStage(), " [", frontScreen(), "] ", deed));
}

// What she has seldom touched draws her most, so that she gets far.
std::optional<RandomPlayer::Spot> RandomPlayer::findSpot() {
    struct Candidate {
        const TouchTarget* target;
        Spot spot;
        double rank;
    };
    std::vector<Candidate> candidates;
    std::set<const Object*> wayIn;
    if (mLingering == 0) {
        for (const char* button : kWayIn) wayIn.insert(mPilot->find(button));
    }
    Stage& stage = Ui::get().stage;
    stage.gather(Engine::get().root());
    for (const Shown& shown : stage.shown()) {
        auto* target = shown.object->get<TouchTarget>();
        if (!target || !shown.takesTouches || !stage.cameraOf(shown)) continue;
        Rect area = stage.unclipped(shown, stage.toPixels(shown, shown.rect));
        Vec2 pixel{area.x + area.w * (0.1f + 0.8f * fraction()),
                   area.y + area.h * (0.1f + 0.8f * fraction())};
        if (!Rect{0, 0, stage.screen.x, stage.screen.y}.contains(pixel)) continue;
        std::string path = pathOf(*shown.object);
        double rank = -std::log(1 - fraction());
        rank *= wayIn.contains(shown.object) ? 0.05 : 1 + mTouches[path];
        if (!dynamic_cast<Button*>(target)) rank *= 4;  // most of the others only shield
        candidates.push_back({target, {std::move(path), pixel}, rank});
    }
    std::ranges::stable_sort(candidates, {}, &Candidate::rank);
    for (const auto& [target, spot, rank] : candidates) {
        if (Ui::get().touches.targetAt(spot.pixel) != target) continue;
        ++mTouches[spot.path];
        if (dynamic_cast<const Button*>(target)) mLastButton = spot.path;
        if (mStay.touched.insert(spot.path).second) {
            mStay.deeds = 0;
            mStay.since = Engine::get().unscaledTime();
        }
        return spot;
    }
    return std::nullopt;
}

// --- her deeds ---

void RandomPlayer::tap() {
    auto spot = findSpot();
    if (!spot) return wait();
    note("taps " + spot->path);
    mPilot->tapAt(spot->pixel);
}

void RandomPlayer::tapTwice() {
    auto spot = findSpot();
    if (!spot) return wait();
    note("taps twice " + spot->path);
    mPilot->tapAt(spot->pixel);
    mPilot->tapAt(spot->pixel);
}

void RandomPlayer::tapAnywhere() {
    Vec2 screen = Ui::get().stage.screen, pixel{screen.x * fraction(), screen.y * fraction()};
    note(text("taps at ", pixel.x, " ", pixel.y));
    mPilot->tapAt(pixel);
}

void RandomPlayer::hold() {
    auto spot = findSpot();
    if (!spot) return wait();
    note("holds " + spot->path);
    mPilot->holdAt(spot->pixel, 0.3 + 2 * fraction());
}

void RandomPlayer::drag() {
    auto spot = findSpot();
    if (!spot) return wait();
    Vec2 by = Vec2{fraction() - 0.5f, fraction() - 0.5f} * Ui::get().stage.screen.y;
    note(text("drags ", spot->path, " by ", by.x, " ", by.y));
    mPilot->dragFrom(spot->pixel, by, 0.6 * fraction());
}

void RandomPlayer::type() {
    constexpr int kKeys[] = {SDLK_RETURN, SDLK_BACKSPACE, SDLK_DELETE,
                             SDLK_LEFT,   SDLK_HOME,      SDLK_END};
    if (below(3) == 0) {
        int key = oneOf(kKeys);
        note(text("presses the key ", key));
        return mPilot->press(key);
    }
    std::string word = oneOf(kWords);
    note("types " + word);
    mPilot->type(word);
}

void RandomPlayer::pressBack() {
    bool isExit = mExits.contains(frontScreen());
    if (isExit && below(mStay.deeds < kStuckDeeds / 4 ? 20 : 1) > 0) return tap();
    if (!game::FadeManager::Instance().CheckMaskEnabled()) mLastBack = frontScreen();
    mLastButton.clear();
    note("presses the back key");
    mPilot->press(SDLK_ESCAPE);
}

void RandomPlayer::wait() {
    constexpr double kSeconds[] = {0.5, 0.5, 1, 1, 1, 2, 2, 3, 12, 40};
    double seconds = oneOf(kSeconds);
    note(text("waits ", seconds, " s"));
    mPilot->play(seconds);
}

// For whatever comes next, or for something that the game has asked for before.
void RandomPlayer::orderTrouble() {
    GameServer& server = mGame->server;
    std::string trouble = oneOf(GameServer::troubles()).name, where;
    std::vector<std::string> known = below(3) == 0 ? server.downloaded() : server.asked();
    if (!known.empty() && below(2) == 0) where = oneOf(known);
    int times = below(4) == 0 ? 3 : 1;
    note(text("orders the trouble ", trouble, " x", times, where.empty() ? "" : " for ", where));
    server.next(trouble, where, times);
}

void RandomPlayer::becomeAnother() {
    std::string name = oneOf(mGame->server.readyPlayers());
    note("becomes the player " + name);
    mGame->server.play(name);
}

void RandomPlayer::putAway() {
    constexpr int kSeconds[] = {5, 90, 60 * 60, 24 * 60 * 60, 20 * 24 * 60 * 60};
    int seconds = oneOf(kSeconds);
    note(text("puts the game away for ", seconds, " s"));
    Platform& platform = mGame->client.app.platform;
    mRests.push_back({Lockstep::Time::clock::to_time_t(mGame->lockstep->now()), seconds});
    platform.paused.raise();
    mGame->lockstep->skip(std::chrono::seconds(seconds));
    platform.resumed.raise();
}

void RandomPlayer::startAgain() {
    readLog();  // the next server knows nothing of this one's troubles
    note("ends the game");
    startGame(mGame->lockstep->now() + std::chrono::minutes(1));
}

}  // namespace world
