/*
 * Builds sequences: a motion whose parts are other motions, each with its place on a common line
 * of time. The Sequence methods all fill it through add(), which also lets its length grow. In
 * play, Motion::moveTo() calls show(), which compares the new place with mHead and sends the parts
 * onward or back through their own moveTo() and putAt(). A sequence may be a part of another,
 * since it is a Motion too.
 */
#include "engine/anim/Tween.h"

#include "engine/core/Log.h"

namespace engine {
namespace {

// Plays motions at their places on a line of time, along which it moves in either direction.
class SequenceMotion : public Motion {
public:
    explicit SequenceMotion(double length = 0) : Motion(length, Ease::Linear) {}

    void add(double at, std::unique_ptr<Motion> motion) {
        if (motion->loops == kEndless) {
            logWarning("an endless tween inside a sequence plays only once");
            motion->loops = 1;
        }
        lastAdded = at;
        // The delay becomes part of the place, as a motion counts its time from after the delay.
        // Added at 1 with a delay of 0.5 and a length of 2, a part runs from 1.5 to 3.5.
        at += motion->delay;
        const double end = at + motion->total();
        length = std::max(length, end);
        // Parts with the same start keep the order in which they were added.
        const auto next = std::upper_bound(mParts.begin(), mParts.end(), at,
                                           [](double at, const Part& p) { return at < p.at; });
        mParts.insert(next, {at, end, std::move(motion)});
    }
    double lastAdded = 0;

private:
    struct Part {
        double at, end;
        std::unique_ptr<Motion> motion;

        bool moveTo(double time, const bool& isOver) const {
            // `end - at` may be a hair's breadth short of the whole.
            return motion->moveTo(time == end ? motion->total() : time - at, isOver);
        }
    };

    bool show(double progress, const bool& isOver) override {
        // Eases such as OutBack leave the range from 0 to 1, but the parts have no place outside
        // it.
        const double to = std::clamp(progress, 0.0, 1.0) * length;
        const double from = std::exchange(mHead, to);
        return to >= from ? goOn(from, to, isOver) : goBack(from, to, isOver);
    }
    // Stops wherever a part begins or ends, so that each finds what those before it have left,
    // however much time one frame takes.
    bool goOn(double from, double to, const bool& isOver) {
        // With parts at 0 to 1 and 1 to 2, a step from 0.5 to 1.8 stops at 1. There the first part
        // ends and the second takes its start value, before both the stop and the rest are done.
        while (true) {
            double next = to;
            for (const Part& part : mParts) {
                if (part.at > from) next = std::min(next, part.at);
                if (part.end > from) next = std::min(next, part.end);
            }
            for (const Part& part : mParts) {
                // A part that starts at `next` is included, one that ended at `from` is not. So a
                // part without length is played just once as the head passes.
                if (next < part.at || from >= part.end) continue;
                if (!part.moveTo(next, isOver)) return false;
            }
            if (next == to) return true;
            from = next;
        }
    }
    bool goBack(double from, double to, const bool& isOver) {
        // Last part first, so that where several move one property, the start value of the
        // earliest is what remains.
        for (auto part = mParts.rbegin(); part != mParts.rend(); ++part) {
            if (from <= part->at || to > part->end) continue;
            if (to <= part->at) {
                part->motion->putAt(false, isOver);
            } else if (!part->moveTo(to, isOver)) {
                return false;
            }
        }
        if (to == 0) mHead = kBeforeStart;
        return true;
    }
    void put(bool end, const bool& isOver) override {
        if (end) {
            for (const Part& part : mParts) part.motion->putAt(true, isOver);
        } else {
            for (auto part = mParts.rbegin(); part != mParts.rend(); ++part) {
                part->motion->putAt(false, isOver);
            }
        }
        mHead = end ? length : kBeforeStart;
    }

    static constexpr double kBeforeStart = -1;  // what stands at 0 is still to come
    std::vector<Part> mParts;                   // by their start
    double mHead = kBeforeStart;
};

}  // namespace

Sequence::Sequence() : Tween(std::make_unique<SequenceMotion>()) {}

// The length reaches to the latest end, not to that of the last part added: after a part of 3
// seconds joined by one of 1, the next starts at 3.
Sequence&& Sequence::append(Tween tween) {
    return insert(mMotion->length, std::move(tween));
}

Sequence&& Sequence::join(Tween tween) {
    return insert(static_cast<SequenceMotion&>(*mMotion).lastAdded, std::move(tween));
}

Sequence&& Sequence::insert(double at, Tween tween) {
    // The cast holds because the constructor makes the motion a SequenceMotion.
    static_cast<SequenceMotion&>(*mMotion).add(at, std::move(tween.mMotion));
    return std::move(*this);
}

Sequence&& Sequence::wait(double seconds) {
    return append(Tween(std::make_unique<SequenceMotion>(seconds)));
}

Sequence&& Sequence::call(std::function<void()> call) {
    // An empty sequence is complete as soon as it is reached, which runs the call. Going back only
    // uses putAt(), which stays silent and clears the completion, so the next pass calls again.
    return append(Sequence().onComplete(std::move(call)));
}

}  // namespace engine
