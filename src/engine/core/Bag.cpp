#include "engine/core/Bag.h"

#include <algorithm>

namespace engine {
namespace {

struct CallAtEnd : Tie {
    explicit CallAtEnd(std::function<void()> call) : call(std::move(call)) {}
    void end() override {
        if (auto once = std::exchange(call, nullptr)) once();
    }
    bool ended() const override { return !call; }
    std::function<void()> call;
};

}  // namespace

Bag& Bag::operator=(Bag&& other) noexcept {
    if (this != &other) {
        clear();
        mTies = std::exchange(other.mTies, {});
    }
    return *this;
}

void Bag::add(std::shared_ptr<Tie> tie) {
    if (mTies.size() >= mSweepAt) {
        std::erase_if(mTies, [](const auto& t) { return t->ended(); });
        mSweepAt = std::max<size_t>(16, mTies.size() * 2);
    }
    mTies.push_back(std::move(tie));
}

void Bag::onEnd(std::function<void()> call) {
    add(std::make_shared<CallAtEnd>(std::move(call)));
}

void Bag::clear() {
    // What an ending adds is ended as well: nothing outlives a closed screen.
    while (!mTies.empty()) {
        auto ties = std::exchange(mTies, {});
        for (auto& tie : ties) tie->end();
    }
}

bool Bag::isEmpty() const {
    return std::all_of(mTies.begin(), mTies.end(), [](const auto& t) { return t->ended(); });
}

}  // namespace engine
