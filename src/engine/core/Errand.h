#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>

namespace engine {

// Stands for one piece of work that is given to another thread, from then until it is done. By
// these, whoever moves the frames by hand can say in which of them a load arrives.
class Errand {
public:
    Errand();
    ~Errand();
    Errand(const Errand&) = delete;
    Errand& operator=(const Errand&) = delete;

    // For the worker, before it begins. It takes its errands in the order they were made.
    void awaitTurn() const;

    // While one lives, workers begin nothing by themselves.
    class Hold {
    public:
        Hold();
        ~Hold();
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

        // Has the oldest ones done, one after another, and waits for that.
        void finish(size_t most = std::numeric_limits<size_t>::max());
    };
    // While one lives, no hold counts: for whoever waits for its own workers to end.
    class Hurry {
    public:
        Hurry();
        ~Hurry();
        Hurry(const Hurry&) = delete;
        Hurry& operator=(const Hurry&) = delete;
    };

private:
    uint64_t mNumber;
};

}  // namespace engine
