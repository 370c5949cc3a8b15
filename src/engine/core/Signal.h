#pragma once

#include <algorithm>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Bag.h"

namespace engine {

// Logs the exception being handled as the failure of `what`.
void logCaught(const char* what);

// Calls its subscribers at once, in the order of subscribing: those who were there when it was
// raised and are still there when their turn comes. Subscribing and ending inside a call are safe.
template <class... Args>
class Signal {
public:
    using Handler = std::function<void(Args...)>;

    void on(Bag& bag, Handler handler) { add(bag, std::move(handler), false); }
    // Only the next time.
    void onFirst(Bag& bag, Handler handler) { add(bag, std::move(handler), true); }

    void raise(Args... args) {
        ++mDepth;
        for (size_t i = 0, count = mSlots.size(); i < count; ++i) {
            std::shared_ptr<Slot> slot = mSlots[i];
            slot->call(args...);
        }
        if (--mDepth == 0) std::erase_if(mSlots, [](const auto& s) { return s->over; });
    }

    bool hasListeners() const {
        return std::any_of(mSlots.begin(), mSlots.end(), [](const auto& s) { return !s->over; });
    }

private:
    struct Slot : Tie {
        Handler handler;
        int running = 0;
        bool once = false, over = false;

        void call(Args... args) {
            if (over) return;
            if (once) over = true;
            ++running;
            try {
                handler(args...);
            } catch (...) {
                logCaught("an event's receiver");
            }
            --running;
            release();
        }
        void end() override {
            over = true;
            release();
        }
        bool ended() const override { return over; }
        // What a handler holds is let go as soon as it can't be called any more.
        void release() {
            if (over && running == 0) handler = nullptr;
        }
    };

    void add(Bag& bag, Handler handler, bool once) {
        if (mDepth == 0 && mSlots.size() >= mSweepAt) {
            std::erase_if(mSlots, [](const auto& s) { return s->over; });
            mSweepAt = std::max<size_t>(8, mSlots.size() * 2);
        }
        auto slot = std::make_shared<Slot>();
        slot->handler = std::move(handler);
        slot->once = once;
        mSlots.push_back(slot);
        bag.add(std::move(slot));
    }

    std::vector<std::shared_ptr<Slot>> mSlots;
    size_t mSweepAt = 8;
    int mDepth = 0;
};

}  // namespace engine
