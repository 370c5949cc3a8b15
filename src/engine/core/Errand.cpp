/*
 * Lets the thread that moves the frames decide when workers begin. Errands get rising numbers and
 * stay in the open set while they live; awaitTurn() blocks a worker until the counters or the
 * allowed number let it pass. One mutex guards all of it, and each change that could free a waiter
 * signals news.
 */
#include "engine/core/Errand.h"

#include <condition_variable>
#include <mutex>
#include <set>

namespace engine {
namespace {

struct Errands {
    std::mutex mutex;
    std::condition_variable news;
    std::set<uint64_t> open;
    uint64_t made = 0, allowed = 0;  // the last one of each
    int holds = 0, hurries = 0;
};

Errands& errands() {
    static auto* all = new Errands;  // never freed: workers may outlive main()
    return *all;
}

void count(int Errands::* kind, int by) {
    Errands& all = errands();
    std::lock_guard lock(all.mutex);
    all.*kind += by;
    all.news.notify_all();
}

}  // namespace

Errand::Errand() {
    Errands& all = errands();
    std::lock_guard lock(all.mutex);
    // Numbers start at 1, so the initial allowed of 0 lets none through.
    all.open.insert(mNumber = ++all.made);
}

Errand::~Errand() {
    Errands& all = errands();
    std::lock_guard lock(all.mutex);
    all.open.erase(mNumber);
    all.news.notify_all();
}

void Errand::awaitTurn() const {
    Errands& all = errands();
    std::unique_lock lock(all.mutex);
    all.news.wait(lock, [&] { return !all.holds || all.hurries || mNumber <= all.allowed; });
}

Errand::Hold::Hold() {
    count(&Errands::holds, 1);
}
Errand::Hold::~Hold() {
    count(&Errands::holds, -1);
}
Errand::Hurry::Hurry() {
    count(&Errands::hurries, 1);
}
Errand::Hurry::~Hurry() {
    count(&Errands::hurries, -1);
}

void Errand::Hold::finish(size_t most) {
    Errands& all = errands();
    std::unique_lock lock(all.mutex);
    for (; most > 0 && !all.open.empty(); --most) {
        all.allowed = *all.open.begin();
        all.news.notify_all();
        // With 3 and 5 open and most at 1, errand 3 is let through and 5 keeps waiting. The errand
        // must end on another thread, as this one sleeps until its destructor has run.
        all.news.wait(lock, [&] { return !all.open.contains(all.allowed); });
    }
}

}  // namespace engine
