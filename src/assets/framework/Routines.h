#pragma once

#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <set>
#include <string>

#include "base/Game.h"

namespace game {

// Keeps a name among those that somebody works on, for as long as it lives.
class Claim {
public:
    Claim(std::set<std::string>& names, std::string name) : mNames(names), mName(std::move(name)) {
        mNames.insert(mName);
    }
    ~Claim() { mNames.erase(mName); }
    Claim(const Claim&) = delete;
    Claim& operator=(const Claim&) = delete;

private:
    std::set<std::string>& mNames;
    std::string mName;
};

// Has something done by one of a few helping threads.
void workAside(std::function<void()> work);

// The same for routines, which get what it returned or threw. It may touch nothing but what it
// holds itself. Name it before: see engine/core/Routine.h.
template <class Work>
Routine<std::invoke_result_t<Work>> aside(Work work) {
    auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Work>()>>(std::move(work));
    auto result = task->get_future();
    workAside([task] { (*task)(); });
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
