#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "play/Looks.h"
#include "play/SampleGame.h"
#include "play/soak/Audit.h"
#include "shell/screens/ScreenBase.h"

namespace world {

// Compares a main screen that has stayed open while the player's state changed with the same one
// opened anew. Of what she has chosen on it, only the tab can be chosen again; after anything else
// there is no comparison.
class FreshSelf {
public:
    FreshSelf(SampleGame& game, const Audit& audit, engine::Pilot& pilot);

    // Only the next reply tells the game of it. Dates that go back are no news to follow.
    void noteTimeAway(std::chrono::seconds time);
    void noteBackKey();
    bool isDue() const;
    // Leaves the screen and comes back, which takes some seconds. A line for each thing that only
    // one of the two shows; none, too, if something comes in between.
    std::vector<std::string> compare();

private:
    // A finger on the screen itself, until it is known what came of it.
    struct Touch {
        std::string name;  // of what it touched
        std::vector<int> tabs;
        Looks looks;     // of the screen before
        int frames = 0;  // since then in which nothing has come of it
    };

    engine::Routine<> watch();
    void takeMainScreen();
    void followTouch();
    bool isUndisturbed() const;
    bool isComparable() const;
    bool keepsOldOffers() const;
    bool settle();
    bool openAnew();
    void look(Looks& looks);

    SampleGame& mGame;
    const Audit& mAudit;
    engine::Pilot& mPilot;
    engine::Ref<game::ScreenBase> mScreen;
    bool mIsOpening = false;
    double mOpened = 0;
    std::int64_t mOpenedAt = 0;             // by the server's clock
    std::optional<std::uint64_t> mChanges;  // of the player's state, once it had opened
    std::optional<Touch> mTouch;
    std::optional<engine::Vec2> mListPressed;  // there, not on one of its rows
    std::vector<std::string> mTabs;            // that she has tapped since then
    bool mHasChosen = false;                   // something else, or is beyond comparison
    double mCalm = 0;                          // seconds without a disturbance
    double mNext = 0;
    engine::Bag mBag;
};

}  // namespace world
