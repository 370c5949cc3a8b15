/*
 * Ends whatever was tied to a bag when the bag is cleared, and can find bags by the memory they
 * lie in. For that, a bag is listed in FilledBags exactly while its own list has entries: add()
 * enters it, takeTies() strikes it out.
 */
#include "engine/core/Bag.h"

#include <algorithm>
#include <mutex>
#include <set>

namespace engine {
namespace {

struct CallAtEnd : Tie {
    explicit CallAtEnd(std::function<void()> call) : call(std::move(call)) {}
    void end() override {
        // Emptied before the call, so that an ending which comes back here does nothing.
        if (auto once = std::exchange(call, nullptr)) once();
    }
    bool ended() const override { return !call; }
    std::function<void()> call;
};

// The bags that hold something, by their addresses.
class FilledBags {
public:
    // Never destroyed, for static bags end last of all.
    static FilledBags& get() {
        static auto& all = *new FilledBags;
        return all;
    }
    void add(Bag* bag) {
        std::lock_guard lock(mMutex);
        mBags.insert(bag);
    }
    void remove(Bag* bag) {
        std::lock_guard lock(mMutex);
        mBags.erase(bag);
    }
    // From `begin` up to, but without, `end`. The lock is gone on return, as clearing the bag
    // found takes it again in remove().
    Bag* firstBetween(const void* begin, const void* end) {
        std::lock_guard lock(mMutex);
        auto found = mBags.lower_bound(begin);
        return found != mBags.end() && mBags.key_comp()(*found, end) ? *found : nullptr;
    }

private:
    std::mutex mMutex;
    std::set<Bag*, std::less<>> mBags;
};

}  // namespace

Bag& Bag::operator=(Bag&& other) noexcept {
    if (this != &other) {
        // What this bag held ends before it takes over the other's ties.
        clear();
        mTies = other.takeTies();
        if (!mTies.empty()) FilledBags::get().add(this);
    }
    return *this;
}

std::vector<std::shared_ptr<Tie>> Bag::takeTies() {
    if (!mTies.empty()) FilledBags::get().remove(this);
    return std::exchange(mTies, {});
}

void Bag::add(std::shared_ptr<Tie> tie) {
    if (mTies.empty()) FilledBags::get().add(this);
    if (mTies.size() >= mSweepAt) {
        std::erase_if(mTies, [](const auto& t) { return t->ended(); });
        // Sweeping waits until the list has doubled, so adding stays cheap: 30 left means the next
        // at 60, 5 left means at 16.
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
        // The ties are taken out first, so an ending may add to this bag without disturbing the
        // loop.
        for (auto& tie : takeTies()) tie->end();
    }
}

// Searches afresh after each bag, for endings may fill or empty others; a cleared one is no longer
// listed.
void Bag::clearWithin(const void* object, size_t size) {
    const void* end = static_cast<const char*>(object) + size;
    while (Bag* bag = FilledBags::get().firstBetween(object, end)) bag->clear();
}

// Ties that ended by themselves may still be in the list until a sweep, and don't count.
bool Bag::isEmpty() const {
    return std::all_of(mTies.begin(), mTies.end(), [](const auto& t) { return t->ended(); });
}

}  // namespace engine
