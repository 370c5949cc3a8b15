// All that the random player does.
#include <SDL.h>

#include <algorithm>

#include "engine/ui/InputField.h"
#include "play/soak/RandomPlayer.h"
#include "play/TutorialPilot.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace engine;

// Each strains something else: a number too large for 64 bits, a negative fraction, blanks,
// placeholders, quotes, markup, an emoji joined from several, half-width kana, and sheer length.
constexpr const char* kWords[] = {
    "すみれ",
    "a",
    "12345",
    "3001",  // a guild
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

// In the names of buttons that pay for something, or take what is given.
constexpr const char* kDecisions[] = {"Yes",    "Decide", "xecut",    "xcute", "Recei",
                                      "Reward", "Gacha_", "Exchange", "etori"};

std::string frontScreen() {
    return game::ScreenManager::Instance().CurrentFrontmostScreenId();
}

bool isTyping() {
    return std::ranges::any_of(Engine::get().root().findAll<InputField>(), &InputField::hasFocus);
}

// Stories also play outside the tutorial, so the front screen alone doesn't tell.
bool isGuided() {
    std::string front = frontScreen();
    return game::TutorialCityManager::Instance().isTutorial() &&
           (front == game::ScreenName::Tutorial || front == game::ScreenName::Adventure);
}

// Unlike the pilot's finger it lets no frame pass, so that one frame can bring several.
void touch(uint32_t type, int finger, Vec2 pixel) {
    const Window& window = App::get().window;
    SDL_Event event{};
    event.type = type;
    event.tfinger.windowID = SDL_GetWindowID(window.handle());
    event.tfinger.fingerId = finger;
    event.tfinger.x = pixel.x / window.size().x;
    // SDL wants fractions of the window with y counted from the top, while pixels here count from
    // the bottom: y 270 in a window 1080 high becomes 0.75.
    event.tfinger.y = 1 - pixel.y / window.size().y;
    // This only queues a copy of the event. Callers must play a frame afterwards for the game to
    // take it.
    SDL_PushEvent(&event);
}

}  // namespace

void RandomPlayer::doSomething() {
    struct Deed {
        void (RandomPlayer::*make)();
        size_t share;
        bool isUpsetting = false;
    };
    // Leaving is four times as likely on a screen that she hasn't left yet; putAway and moveDate
    // add to mLeft.
    size_t absences = mLeft.contains(frontScreen()) ? 4 : 16;
    // Shares are weights, not percentages. With no mischief, when she isn't restless and hasn't
    // left this screen before, they add up to 1914, so a plain tap comes about 65 times in 100. A
    // share of 0 is never drawn.
    const Deed deeds[] = {
        {&RandomPlayer::tap, 1240},
        {&RandomPlayer::tapQuickly, 140},
        {&RandomPlayer::tapWithTwoFingers, 120},
        {&RandomPlayer::tapBesideFinger, 60},
        {&RandomPlayer::tapAnywhere, 40},
        {&RandomPlayer::hold, 40},
        {&RandomPlayer::drag, 110},
        {&RandomPlayer::pinch, 10},
        {&RandomPlayer::pressBack, isRestless() ? 400u : 70u},
        {&RandomPlayer::wait, 30, true},
        {&RandomPlayer::resize, 10},
        {&RandomPlayer::putAway, absences, true},
        {&RandomPlayer::startAgain, 2, true},
        {&RandomPlayer::becomeAnother, 2, true},
        {&RandomPlayer::moveDate, absences, true},
        {&RandomPlayer::findRaid, 8, true},
        {&RandomPlayer::orderTrouble, 20 * mMischief, true},
        {&RandomPlayer::withdrawProduct, mMischief, true},
        {&RandomPlayer::troubleServices, 3 * mMischief, true},
    };
    // Typing and the tutorial come before the lottery, but not every time, so that she also strays
    // from them.
    if (isTyping() && below(4) > 0) return type();
    if (isGuided() && below(4) < (mIsDocile ? 3 : 1)) return followTutorial();
    // She is about to pay with money.
    if (mPilot->find("TestStoreSheet") && !isRestless() && below(4) == 0)
        return below(4) > 0 ? orderTroubleFor("shop/in_app_purchase") : troubleServices();
    size_t all = 0;
    for (const Deed& deed : deeds) all += deed.share;
    const Deed* deed = deeds;
    // Walks through the shares until the lot falls within one: a lot of 1300 passes tap's 1240,
    // leaves 60, and lands in tapQuickly's 140. As the lot is below the sum, it can't run off the
    // end.
    for (size_t lot = below(all); lot >= deed->share; ++deed) lot -= deed->share;
    // While she is restless, a tap takes the place of whatever would upset the game.
    if (deed->isUpsetting && isRestless()) return tap();
    (this->*deed->make)();
}

// --- with her fingers ---

void RandomPlayer::tap() {
    auto spot = findSpot();
    if (!spot) return wait();
    // By chance alone, few troubles would meet the calls that matter most.
    bool decides = hasOneOf(spot->path.substr(spot->path.rfind('/') + 1), kDecisions);
    // Only the last part of the path decides: "Dialog/buttonDecide" does, "RewardList/buttonClose"
    // doesn't. The trouble is ordered before the tap, to be in place when the tap's call goes out.
    // The chance is mMischief in 16.
    if (decides && !isRestless() && below(16) < mMischief) orderTroubleFor("");
    if (decides && below(4) == 0) return tapQuickly(*spot);
    note("taps " + spot->path);
    mPilot->tapAt(spot->pixel);
}

void RandomPlayer::tapQuickly() {
    auto spot = findSpot();
    spot ? tapQuickly(*spot) : wait();
}

// Whatever comes there meanwhile. A slow phone gets several taps in one frame.
void RandomPlayer::tapQuickly(const Spot& spot) {
    constexpr int kApart[] = {0, 1, 2, 3, 4, 6, 8, 10, 13};  // 0.45 s at most
    size_t taps = 2 + below(4);
    int apart = oneOf(kApart);
    note(text("taps ", taps, " times, ", apart, " frames apart, ", spot.path));
    for (; taps > 0; --taps) {
        touch(SDL_FINGERDOWN, 1, spot.pixel);
        touch(SDL_FINGERUP, 1, spot.pixel);
        // The last tap is followed by a single frame whatever the distance, which lets the game
        // take it. Three taps that are 4 frames apart thus play 4 + 4 + 1 frames.
        mPilot->play(mPilot->frameTime * (taps > 1 ? apart : 1));
    }
}

// Both come down together, and the second may stay for a while.
void RandomPlayer::tapWithTwoFingers() {
    constexpr int kApart[] = {0, 0, 0, 1, 2, 5, 20};
    // One time in four both fingers land on the same spot.
    auto first = findSpot(), second = below(4) == 0 ? first : findSpot();
    if (!first || !second) return wait();
    int apart = oneOf(kApart);
    note(text("taps ", first->path, " and, ", apart, " frames later, ", second->path));
    touch(SDL_FINGERDOWN, 1, first->pixel);
    touch(SDL_FINGERDOWN, 2, second->pixel);
    mPilot->play(mPilot->frameTime);
    touch(SDL_FINGERUP, 1, first->pixel);
    // The distance is how long the second finger outlasts the first. At 0, three times in seven,
    // both are lifted without a frame asked for in between.
    mPilot->play(mPilot->frameTime * apart);
    touch(SDL_FINGERUP, 2, second->pixel);
    mPilot->play(mPilot->frameTime);
}

// One finger rests or drags while another taps.
void RandomPlayer::tapBesideFinger() {
    auto held = findSpot();
    if (!held) return wait();
    // Half the time the finger rests; otherwise each move shifts it by up to 50 pixels along
    // either axis.
    float reach = below(2) == 0 ? 0.f : 100.f;
    Vec2 at = held->pixel, way = Vec2{fraction() - 0.5f, fraction() - 0.5f} * reach;
    note("keeps a finger on " + held->path);
    touch(SDL_FINGERDOWN, 1, at);
    for (size_t taps = 1 + below(4); taps > 0; --taps) {
        mPilot->play(0.4 * fraction());
        touch(SDL_FINGERMOTION, 1, at = at + way);
        // Finding no spot skips only this tap. Returning from here would leave the first finger
        // down during her next deeds.
        if (auto spot = findSpot()) {
            note("taps beside it " + spot->path);
            touch(SDL_FINGERDOWN, 2, spot->pixel);
            mPilot->play(mPilot->frameTime);
            touch(SDL_FINGERUP, 2, spot->pixel);
        }
    }
    // Lifted where the last move left it, since every move has updated the place.
    touch(SDL_FINGERUP, 1, at);
    mPilot->play(mPilot->frameTime);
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
    // Between 0.3 and 2.3 seconds.
    mPilot->holdAt(spot->pixel, 0.3 + 2 * fraction());
}

void RandomPlayer::drag() {
    auto spot = findSpot();
    if (!spot) return wait();
    // Up to half the screen's height along either axis, so a drag may well end outside what it
    // began on.
    Vec2 by = Vec2{fraction() - 0.5f, fraction() - 0.5f} * Ui::get().stage.screen.y;
    note(text("drags ", spot->path, " by ", by.x, " ", by.y));
    // A time near 0 makes a flick, a longer one a slow pull.
    mPilot->dragFrom(spot->pixel, by, 0.6 * fraction());
}

// Two fingers, each going its own way.
void RandomPlayer::pinch() {
    auto spot = findSpot();
    if (!spot) return wait();
    note("pinches " + spot->path);
    auto way = [&] { return Vec2{fraction() - 0.5f, fraction() - 0.5f} * 40.f; };
    // The second finger starts at most 60 pixels from the first along either axis, and each then
    // moves by up to 20 pixels an event.
    Vec2 places[] = {spot->pixel, spot->pixel + way() * 3.f}, ways[] = {way(), way()};
    for (uint32_t type : {SDL_FINGERDOWN, SDL_FINGERMOTION, SDL_FINGERMOTION, SDL_FINGERMOTION,
                          SDL_FINGERMOTION, SDL_FINGERUP}) {
        // The exchange hands out the old place and stores the next. So a finger comes down at its
        // start, and is lifted five ways further on, after four motions.
        for (int i : {0, 1}) touch(type, i + 1, std::exchange(places[i], places[i] + ways[i]));
        mPilot->play(mPilot->frameTime);
    }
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
    // There it offers to end the game, and she would spend her time starting it.
    std::string front = frontScreen();
    bool isExit = front == game::ScreenName::Initialize || front == game::ScreenName::CityHome;
    // One press in twenty is let through, so that the offer to end the game is still met now and
    // then.
    if (isExit && below(20) > 0) return tap();
    note("presses the back key");
    // Both watchers hear of the key before the game does, so that they can't take its effects for
    // something unprompted.
    mAudit->noteBackKey();
    mFreshSelf->noteBackKey();
    mPilot->press(SDLK_ESCAPE);
}

void RandomPlayer::wait() {
    constexpr double kSeconds[] = {0.5, 0.5, 1, 1, 1, 1, 2, 2, 3, 3, 12, 25};
    double seconds = isRestless() ? 0.5 : oneOf(kSeconds);
    note(text("waits ", seconds, " s"));
    double idle = mStay.idle;
    mPilot->play(seconds);
    // A wait adds at most one second to her idle time. With 3 s behind her, 25 s of waiting make 4
    // rather than 28; if the time was reset meanwhile, the smaller value stays.
    mStay.idle = std::min(mStay.idle, idle + 1);  // she hasn't tried meanwhile
}

void RandomPlayer::followTutorial() {
    note("follows the tutorial");
    // A new pilot for every step will do, because it carries nothing from one step to the next.
    TutorialPilot(*mPilot).step();
}

// --- with the device ---

void RandomPlayer::resize() {
    // Widths run from 400 to 899 and heights from 300 to 499. Two times in three the margins go
    // back to 0.
    int width = 400 + static_cast<int>(below(500)), height = 300 + static_cast<int>(below(200));
    float notch = below(3) == 0 ? 24 : 0;
    note(text("resizes the window to ", width, " ", height, ", with margins of ", notch));
    Border& margins = mGame->client.app.platform.safeMargins;
    margins.left = margins.bottom = notch;
    SDL_SetWindowSize(mGame->client.app.window.handle(), width, height);
    mPilot->play(mPilot->frameTime);
}

void RandomPlayer::putAway() {
    constexpr int kSeconds[] = {5, 90, 60 * 60, 24 * 60 * 60, 20 * 24 * 60 * 60};
    int seconds = oneOf(kSeconds);
    bool isTold = below(4) > 0;  // a machine that sleeps says nothing
    note(text(isTold ? "puts the game away for " : "lets the machine sleep for ", seconds, " s"));
    Platform& platform = mGame->client.app.platform;
    if (isTold) platform.paused.raise();
    // The clock jumps between the two signals, as it does for a player who leaves and returns.
    // When the machine sleeps, the jump comes without either.
    mGame->lockstep->skip(std::chrono::seconds(seconds));
    // Audit first takes in the events so far and then forgets the lives among its deals. This
    // comes before the resumed signal, whose effects belong to the time after the absence.
    mAudit->noteTimeAway();
    mFreshSelf->noteTimeAway(std::chrono::seconds(seconds));
    mLeft.insert(frontScreen());
    if (below(4) == 0) platform.lowMemory.raise();
    if (isTold) platform.resumed.raise();
}

void RandomPlayer::startAgain() {
    lookAround();  // the next run knows nothing of this one's troubles
    note("ends the game");
    // The next run starts a minute after this one's present time, so earlier absences still count.
    startGame(mGame->lockstep->now() + std::chrono::minutes(1));
}

// --- with the servers ---

void RandomPlayer::becomeAnother() {
    become(oneOf(mGame->server.readyPlayers()));
}

void RandomPlayer::become(const std::string& name) {
    note("becomes the player " + name);
    mGame->server.play(mOrdered = name);
}

// The device's clock stays. Most of all she likes the last moments before a day's borders.
void RandomPlayer::moveDate() {
    using namespace std::chrono_literals;
    using std::chrono::days, std::chrono::seconds;
    constexpr seconds kLeaps[] = {-90s, -24h, -4 * 24h, 10min, 3h, 24h, 6 * 24h, 31 * 24h};
    // Times of day in UTC, nine hours behind Japan.
    constexpr seconds kBorders[] = {15h, 19h};  // midnight and 04:00 in Japan
    seconds leap = oneOf(kLeaps);
    if (below(2) == 0) {
        // The server's present time: the device's clock plus all the leaps so far.
        auto now = floor<seconds>(mGame->lockstep->now()) + mShift;
        seconds time = oneOf(kBorders);
        time -= seconds(below(10));
        // Goes forward to the next such moment, by less than a day. At 20:00:00 with a time of
        // 14:59:55, the difference rounds up to tomorrow, and the leap is 18:59:55.
        leap = ceil<days>(now - time) + time - now;
    }
    note(text("moves the server's date by ", leap.count(), " s"));
    // The server is given the sum of all leaps, while mFreshSelf below is told of this one alone.
    mGame->server.shiftClock(mShift += leap);
    mAudit->noteTimeAway();
    mFreshSelf->noteTimeAway(leap);
    mLeft.insert(frontScreen());
}

void RandomPlayer::findRaid() {
    note("has the next won live find a raid");
    mGame->server.order("raid", 0);
}

// For whatever comes next, for a download, or for something that the game has asked for before.
void RandomPlayer::orderTrouble() {
    size_t lot = below(6);
    if (lot == 0) return orderTroubleFor(GameServer::kAnyDownload);
    // Of six lots, one is for a download, two are for a method known from before, and three for
    // whatever comes next. While no method is known, those two go to whatever comes next as well.
    orderTroubleFor(lot < 3 && !mMethods.empty() ? oneOf(mMethods) : "");
}

void RandomPlayer::orderTroubleFor(const std::string& where) {
    // The worst for her goods, so it comes more often than the others.
    std::string trouble = below(4) == 0 ? "lost" : oneOf(GameServer::troubles()).name;
    // One time in four it strikes three times, so that trying again meets it too.
    int times = below(4) == 0 ? 3 : 1;
    note(text("orders the trouble ", trouble, " x", times, where.empty() ? "" : " for ", where));
    mGame->server.next(trouble, where, times);
}

void RandomPlayer::followOutage() {
    // The span is half open, so once mOutageEnds is reached no outage begins any more, and the one
    // that is on ends below.
    if (!mOutage && mPlayed >= mOutageBegins && mPlayed < mOutageEnds)
        beginOutage(Outage::ofAnything(mRandom, mMethods));
    if (!mOutage || mPlayed < mOutageEnds) return;
    note(mOutage->where + " works again");
    // Must come before callOffTroubles, which would order the lasting trouble again while mOutage
    // is set.
    mOutage.reset();
    mAudit->noteOutageEnds();
    callOffTroubles();
}

void RandomPlayer::beginOutage(Outage outage) {
    // Set before callOffTroubles is called, as that is what orders the outage's trouble from the
    // server.
    mOutage = std::move(outage);
    note(text("from now on ", mOutage->where, " is out: ", mOutage->trouble));
    callOffTroubles();
    if (mOutage->haunt) chooseHaunt(mOutage->haunt);
    if (mOutage->isForStart) startAgain();
}

// All but the one that lasts.
void RandomPlayer::callOffTroubles() {
    mGame->server.callOffTroubles();
    // The server drops the lasting trouble with the others, so it has to be ordered anew each
    // time.
    if (mOutage) mGame->server.next(mOutage->trouble, mOutage->where, GameServer::kForGood);
}

void RandomPlayer::withdrawProduct() {
    const auto& products = mGame->client.pool.getSDPoolAll().shop_product;
    // With no products in the pool there is nothing to withdraw.
    if (products.empty()) return tap();
    const std::string& id = oneOf(products).shop_google_id;
    note("has the store withdraw " + id);
    mGame->client.services.store.unavailable.insert(id);
}

// The store most of all, and the phone's other services. The next time, the slowness may be over.
void RandomPlayer::troubleServices() {
    DesktopServices& services = mGame->client.services;
    // Listed three times, the store is drawn in half of all cases.
    const std::pair<const char*, StandIn*> all[] = {
        {"store", &services.store}, {"store", &services.store},
        {"store", &services.store}, {"social login", &services.socialLogin},
        {"push", &services.push},   {"game services", &services.games}};
    constexpr Outcome kOutcomes[] = {Outcome::Done, Outcome::Cancelled, Outcome::Failed};
    auto [name, service] = oneOf(all);
    // Done is among the outcomes, so without a delay this can also end an earlier trouble. Audit
    // reads the store's outcome and delay every frame, and drops its visit to a shop while either
    // means trouble.
    service->next = oneOf(kOutcomes);
    service->delay = below(3) == 0 ? 4 : 0;
    note(text("has the ", name, " end with ", static_cast<int>(service->next), " after ",
              service->delay, " s"));
}

}  // namespace world
