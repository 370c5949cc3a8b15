/*
 * Runs work on two helping threads that take jobs from one queue, in the order they came. Adding a
 * job wakes a helper. The helpers are made at the first call and shared by all later ones.
 */
#include "assets/framework/Routines.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/core/Errand.h"

namespace game {
namespace {

class Helpers {
public:
    void take(std::function<void()> work) {
        {
            std::lock_guard lock(mMutex);
            mWaiting.push_back({std::make_unique<Errand>(), std::move(work)});
        }
        mNews.notify_one();
    }

private:
    struct Job {
        std::unique_ptr<Errand> errand;
        std::function<void()> work;
    };
    void help(std::stop_token stop) {
        std::unique_lock lock(mMutex);
        // After a stop is asked for, the wait still answers true while jobs are left, so the queue
        // is emptied before the threads end.
        while (mNews.wait(lock, stop, [this] { return !mWaiting.empty(); })) {
            Job job = std::move(mWaiting.front());
            mWaiting.pop_front();
            lock.unlock();
            job.errand->awaitTurn();
            job.work();
            // Frees what the work holds before the lock is taken again, as its destructors may add
            // jobs.
            job.work = nullptr;
            lock.lock();
        }
    }

    std::mutex mMutex;
    std::condition_variable_any mNews;
    std::deque<Job> mWaiting;
    // Last among the members: the threads start when the queue is ready, and are joined before it
    // goes.
    std::jthread mThreads[2]{std::jthread([this](std::stop_token stop) { help(stop); }),
                             std::jthread([this](std::stop_token stop) { help(stop); })};
};

}  // namespace

void workAside(std::function<void()> work) {
    static Helpers helpers;
    helpers.take(std::move(work));
}

}  // namespace game
