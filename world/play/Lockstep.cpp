#include "play/Lockstep.h"

#include <cstdlib>
#include <ctime>

#include "base/helpers/Random.h"
#include "pool/DataPoolManager.h"

namespace world {
namespace {

// The client's days follow its device and the server's are Japan's, so that is where the device is.
// It is set before main(), when no other thread reads the environment.
[[maybe_unused]] const bool kIsInJapan = (setenv("TZ", "JST-9", 1), tzset(), true);

std::chrono::milliseconds playedIn(const engine::App& app) {
    return round<std::chrono::milliseconds>(
        std::chrono::duration<double>(app.engine.unscaledTime()));
}

}  // namespace

Lockstep& Lockstep::begin(game::Boot& client, GameServer& server, const Options& options) {
    auto& steps = client.app.engine.add<Lockstep>(client, options);
    steps.join(server);
    return steps;
}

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
    server.seed(~mOptions.seed);
    server.stepTo(now());
}

Lockstep::Time Lockstep::now() const {
    return mZero + playedIn(mApp);
}

void Lockstep::skip(std::chrono::seconds time) {
    mZero += time;
    if (mServer) mServer->stepTo(now());
}

void Lockstep::onDraw(const engine::Tick& tick) {
    constexpr size_t kAll = SIZE_MAX, kUneven[] = {0, 0, 0, 0, 1, 1, 2, kAll};
    auto some = [&] { return mOptions.isUneven ? kUneven[mDelays() % std::size(kUneven)] : kAll; };
    if (beforeWaiting) beforeWaiting();
    mWorkers.finish(some());
    if (mServer) mServer->stepTo(now());
    mApp.http.step(tick.unscaled, some(),
                   [this](int port) { return mServer && mServer->keepsWaiting(port); });
    mSockets.step([this](int port, size_t sent, size_t received) {
        return !mServer || mServer->isChatSettled(port, sent, received);
    });
}

}  // namespace world
