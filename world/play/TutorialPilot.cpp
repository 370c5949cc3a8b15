/*
 * Gets through the tutorial by what is on the screen alone. Each step sorts the sight into one of
 * a few kinds, tells onSight of it, answers with a tap or a name, and lets a little time pass.
 * Nothing is remembered between steps, so a tap that had no effect is simply made again when the
 * same sight is still there.
 */
#include "play/TutorialPilot.h"

#include "engine/core/Log.h"
#include "engine/ui/ReverseMask.h"
#include "engine/ui/Ui.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {

using namespace game;

TutorialPilot::Sight TutorialPilot::look() const {
    const ScreenManager& screens = ScreenManager::Instance();
    std::string front = screens.CurrentFrontmostScreenId();
    // Tested first, so that nothing is tapped during loading or under a fade, whichever screen is
    // in front.
    if (SceneManager::Instance().CheckLoading() || FadeManager::Instance().CheckMaskEnabled())
        return Sight::Nothing;
    if (mPilot.find(ScreenName::Adventure)) return Sight::Story;
    if (front == ScreenName::NewPlayerNameChange) return Sight::Name;
    if (front == ScreenName::SpotTutorial) return Sight::Pages;
    if (front == ScreenName::Tutorial) {
        // A message is tapped only once its "next" image is there. Until then it counts as
        // nothing, and hides the cursor of a cut-out as well.
        if (mPilot.find("ScreenTutorial/imageMessageNext")) return Sight::Message;
        bool isSpeaking = mPilot.find("ScreenTutorial/imageMessage");
        return !isSpeaking && mPilot.find("rectTransformCursor") ? Sight::CutOut : Sight::Nothing;
    }
    if (front == ScreenName::DialogMultipurpose && mPilot.find("button_Type1_OK"))
        return Sight::Finish;
    bool isShow = front == ScreenName::PerformancePiece ||
                  front == ScreenName::PerformanceRelease ||
                  (front == ScreenName::Gacha && !screens.IsPlayableInstantAdv());
    return isShow ? Sight::Show : Sight::Nothing;
}

void TutorialPilot::answer(Sight sight) {
    Vec2 window = Ui::get().stage.screen;
    switch (sight) {
        case Sight::Nothing:
            break;
        case Sight::Story:
        case Sight::Message:
        case Sight::Show:
            mPilot.tapAt(window * 0.5f);
            break;
        case Sight::Name:
            mPilot.tap("DialogNewPlayerNameChange/inputField");
            mPilot.type(kName);
            mPilot.tap("DialogNewPlayerNameChange/buttonDecide");
            break;
        case Sight::CutOut: {
            const auto& mask = *mPilot.find("imageMask")->get<ReverseMask>();
            // The hole is measured in the mask's units from the middle. With a mask 960 wide in a
            // window of 1920, a hole centred 100 to the right is tapped 200 pixels right of the
            // middle.
            float pixels = window.x / mask.object().size().x;
            mPilot.tapAt(window * 0.5f + mask.holePlace().center() * pixels);
            break;
        }
        case Sight::Pages:
            mPilot.tap(mPilot.find("DialogSpotTutorial/buttonOK")
                           ? "DialogSpotTutorial/buttonOK"
                           : "DialogSpotTutorial/buttonNext");
            break;
        case Sight::Finish:
            mPilot.tap("DialogMultipurpose/button_Type1_OK");
    }
}

void TutorialPilot::step() {
    Sight sight = look();
    if (onSight && sight != Sight::Nothing) onSight(sight);
    answer(sight);
    // Time passes even when nothing was answered, as playUntil waits for the engine's clock to
    // reach its limit.
    mPilot.play(sight == Sight::CutOut ? 0.5 : 0.1);
}

void TutorialPilot::playUntil(const std::function<bool()>& isThere, double most) {
    // The condition is tested before the clock, so success at the last moment still counts, and no
    // step is made if it holds already.
    for (double end = Engine::get().unscaledTime() + most; !isThere(); step()) {
        if (Engine::get().unscaledTime() < end) continue;
        throw std::runtime_error(text("the tutorial is stuck at step ",
                                      TutorialCityManager::Instance().tutorialSequence, " in ",
                                      ScreenManager::Instance().CurrentFrontmostScreenId()));
    }
}

}  // namespace world
