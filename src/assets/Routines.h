#pragma once

#include <chrono>
#include <future>

#include "shell/Game.h"

namespace game {

// Has work that takes long done beside the main thread, and gives what it returned or threw. It may
// touch nothing but what it holds itself. Name it before: see engine/core/Routine.h.
template <class Work>
Routine<std::invoke_result_t<Work>> aside(Work work) {
    auto result = std::async(std::launch::async, std::move(work));
    co_await until(
        [&] { return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    co_return result.get();
}

// Runs a routine that goes on when whoever waits for it doesn't. It ends with the bag; nobody is
// told then.
template <class T>
Routine<T> carriedOn(Bag& bag, Routine<T> routine) {
    auto run = start(bag, std::move(routine));
    co_await until([&] { return run->error() || run->result(); });
    if (run->error()) std::rethrow_exception(run->error());
    co_return *run->result();
}

}  // namespace game
