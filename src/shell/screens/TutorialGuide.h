#pragma once

namespace game {

// What the screens and the message dialog ask of the tutorial.
class TutorialGuide {
public:
    virtual bool isTutorial() const = 0;
    // The question about the recommended team is about to be shown, and has been.
    virtual void TutorialReady_HenseiConfirm() = 0;
    virtual void TutorialStart_HenseiConfirm() = 0;

protected:
    ~TutorialGuide() = default;
};

}  // namespace game
