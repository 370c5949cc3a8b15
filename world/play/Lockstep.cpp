/*
 * Runs the workers, the server, the HTTP client and the sockets from the end of a frame, and
 * derives the date from the engine's unscaled time. begin() hangs the object into the engine and
 * joins the server to it; from then on onDraw() does the work. The dates that client and server
 * see come from now().
 */
#include "play/Lockstep.h"

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

#include "base/helpers/Random.h"
#include "pool/DataPoolManager.h"

namespace world {
namespace {

void setZone(const char* zone) {
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    tzset();
}

// What is played in step shows the same hours on every machine, those of Japan. The zone is set
// before main(), when no other thread reads the environment; this was the device's own.
const std::optional<std::string> kOwnZone = [] {
    // The zone is copied into a string before setZone() runs, because setenv may spoil what getenv
    // has returned.
    const char* zone = getenv("TZ");
    auto own = zone ? std::optional<std::string>(zone) : std::nullopt;
    // POSIX counts westward, so -9 means nine hours ahead of UTC.
    setZone("JST-9");
    return own;
}();

std::chrono::milliseconds playedIn(const engine::App& app) {
    return round<std::chrono::milliseconds>(
        std::chrono::duration<double>(app.engine.unscaledTime()));
}

}  // namespace

void Lockstep::takeOwnZone() {
    setZone(kOwnZone ? kOwnZone->c_str() : nullptr);
}

Lockstep& Lockstep::begin(game::Boot& client, GameServer& server, const Options& options) {
    auto& steps = client.app.engine.add<Lockstep>(client, options);
    steps.join(server);
    return steps;
}

// The time already played is taken off the date, so that now() begins at exactly that date: with 2
// s played and noon wanted, mZero is 11:59:58. The delays have a generator of their own, so
// drawing them doesn't shift the game's random numbers.
Lockstep::Lockstep(game::Boot& client, const Options& options)
    : mApp(client.app),
      mOptions(options),
      mZero(options.date - playedIn(mApp)),
      mDelays(options.seed + 1) {
    mWorkers.finish();
    mApp.http.goInSteps();
    client.pool.deviceClock = [this] { return now(); };
    game::seedRandom(options.seed);
}

void Lockstep::join(GameServer& server) {
    mServer = &server;
    // The inverted seed gives the server other numbers than the client: 0 becomes 4294967295.
    server.seed(~mOptions.seed);
    server.stepTo(now());
}

Lockstep::Time Lockstep::now() const {
    return mZero + playedIn(mApp);
}

void Lockstep::skip(std::chrono::seconds time) {
    mZero += time;
}

void Lockstep::onDraw(const engine::Tick& tick) {
    // Of eight equally likely draws four let nothing through, two let one through, one lets two
    // and one lets all.
    constexpr size_t kAll = SIZE_MAX, kUneven[] = {0, 0, 0, 0, 1, 1, 2, kAll};
    auto some = [&] { return mOptions.isUneven ? kUneven[mDelays() % std::size(kUneven)] : kAll; };
    if (beforeWaiting) beforeWaiting();
    mWorkers.finish(some());
    // The server comes before the HTTP step, so that keepsWaiting() is asked of a server that has
    // reached this frame's time.
    if (mServer) mServer->stepTo(now());
    mApp.http.step(tick.unscaled, some(),
                   [this](int port) { return mServer && mServer->keepsWaiting(port); });
    mSockets.step([this](int port, size_t sent, size_t received) {
        return !mServer || mServer->isChatSettled(port, sent, received);
    });
}

}  // namespace world
