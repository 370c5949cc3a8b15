#pragma once

#include <functional>
#include <string>

#include "engine/pilot/Pilot.h"

namespace world {

// Plays the tutorial as a new player does who reads nothing: she taps messages, stories, shows,
// dialogs and the middle of each cut-out, and knows no step.
class TutorialPilot {
public:
    static constexpr const char* kName = "ひだまり";
    enum class Sight { Nothing, Story, Name, Message, CutOut, Show, Pages, Finish };

    explicit TutorialPilot(engine::Pilot& pilot) : mPilot(pilot) {}

    // Is told of what waits for her, before she answers it.
    std::function<void(Sight)> onSight;

    // Answers what waits for her, if anything does, and lets a moment pass.
    void step();
    // Throws when that doesn't come about within so many seconds of play.
    void playUntil(const std::function<bool()>& isThere, double most = 900);

private:
    Sight look() const;
    void answer(Sight sight);

    engine::Pilot& mPilot;
};

}  // namespace world
