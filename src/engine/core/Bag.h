#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

// Something that goes on until it is ended: a subscription, a routine, a tween.
class Tie {
public:
    virtual ~Tie() = default;
    virtual void end() = 0;  // may be called again, and from within its own call-backs
    virtual bool ended() const = 0;
};

// Ends what was put into it, in that order, when it is cleared or destroyed. A screen's showing, an
// object's life and a manager's run each have one. It can be used again after being cleared. One
// that is a member of a component, or of a member of it, is cleared when that is torn down.
class Bag {
public:
    Bag() = default;
    ~Bag() { clear(); }
    Bag(Bag&& other) noexcept { *this = std::move(other); }
    Bag& operator=(Bag&& other) noexcept;

    void add(std::shared_ptr<Tie> tie);
    void onEnd(std::function<void()> call);
    void clear();
    bool isEmpty() const;  // nothing in it still goes on

    // Clears all bags that lie within an object's own bytes, whoever has declared them.
    static void clearWithin(const void* object, size_t size);

private:
    std::vector<std::shared_ptr<Tie>> takeTies();

    std::vector<std::shared_ptr<Tie>> mTies;
    size_t mSweepAt = 16;  // when there are this many, those that ended by themselves are let go
};

}  // namespace engine
