/*
 * Refreshes a screen's data from the server without disturbing the player. Each kept method has a
 * loop that sleeps until its name is published as wanted, fetches, and rests after a failure. New
 * data is shown, and its time noted, only once the screen is quiet. The loops belong to the time
 * the screen is shown.
 */
#include "net/KeepFresh.h"

#include <limits>
#include <string_view>

#include "net/Call.h"
#include "pool/core/PoolCore.h"

namespace game {
namespace {

struct NewsWantedEvent {
    std::string_view method;
};

Routine<bool> fetchAndShow(ScreenBase* screen, RpcMethod method,
                           std::function<void(const Reply&)> show) {
    // Taken before the call, so that the data never counts as newer than the question.
    const int64_t asked = poolOf<PoolCore>().getNowUnixTime();
    Reply reply = co_await method();
    if (!reply) co_return false;
    co_await whenQuiet(screen, [&] {
        NetworkManager& network = NetworkManager::Instance();
        // Asked at 100 and answered elsewhere for a question of 105, this reply is dropped. It
        // still counts as a success, so no retry follows.
        if (network.answeredAt(method) > asked) return;  // she has tapped for newer ones
        show(reply);
        network.noteAnswer(method.name, asked);
    });
    co_return true;
}

Routine<> keep(std::string_view method, std::function<Routine<bool>()> fetch) {
    constexpr double kNever = std::numeric_limits<double>::infinity();
    auto now = [] { return Engine::get().unscaledTime(); };
    double due = kNever;
    Bag listening;
    receive<NewsWantedEvent>(listening, [&](const NewsWantedEvent& event) {
        if (event.method == method) due = now();
    });
    for (;;) {
        co_await until([&] { return now() >= due; });
        co_await frames(1);  // there may be several reasons at once
        // Cleared before fetching, so that a wish arriving meanwhile leads to another round after
        // a success. Clearing it afterwards would lose that wish.
        due = kNever;
        if (!co_await fetch()) due = now() + NetworkManager::kRest;
    }
}

}  // namespace

void keepFresh(ScreenBase& screen, const RpcMethod& method,
               std::function<void(const Reply&)> show) {
    auto fetch = [screen = &screen, method = unasked(method), show = std::move(show)] {
        return fetchAndShow(screen, method, show);
    };
    start(screen.shown(), keep(method.name, std::move(fetch)));
}

void keepFresh(ScreenBase& screen, const RpcMethod& method, std::function<Routine<bool>()> fetch) {
    start(screen.shown(), keep(method.name, std::move(fetch)));
}

void wantNews(const RpcMethod& method) {
    publish(NewsWantedEvent{method.name});
}

Routine<> whenQuiet(ScreenBase* screen, std::function<void()> act) {
    bool isDone = false;
    Bag waiting;
    // A question whose answer is always new is heard in the next quiet moment.
    screen->follow(
        waiting, [times = 0]() mutable { return times++; },
        [&](int) {
            // The question can change again before the wait below ends; the exchange lets only the
            // first call act.
            if (!std::exchange(isDone, true)) act();
        });
    StateChanges::note();
    // The callback refers to locals of this routine, so it must stay alive until the action is
    // done.
    co_await until([&] { return isDone; });
}

}  // namespace game
