#pragma once

#include "records/master/MasterConstants.h"
#include "story/tutorial/ArgumentScreenTutorial.h"

namespace game {

class TutorialCityManager;

// Where the tutorial points at 16:9, and the widget of a screen that stands there.
struct TutorialPlace {
    const char *screen, *widget;
    Vec2 position, size;
    Vec2 fromWidget = {};  // from the widget's middle to the place's
};

// The words in which the steps say what the overlay shows:
//     show(OverlayState().dimmed().message(Label::GACHA, 0, &Director::TutorialGacha1Message2));
struct OverlayState : ArgumentScreenTutorial {
    using Step = void (TutorialCityManager::*)();

    OverlayState& blank() { return colored({0, 0, 0, 0}); }
    OverlayState& dimmed() { return colored({0, 0, 0, 0.5f}); }
    OverlayState& colored(Color color);
    OverlayState& skipHidden();
    // What is missing in the label's row is an empty message, or has no speaker.
    OverlayState& message(int32_t label, size_t index, Step then);
    OverlayState& cutOut(const TutorialPlace& place);
    OverlayState& cutOutOn(Object* target);  // null: no cut-out
    OverlayState& cursor(CursorDir direction = DOWN);
};

// Of those of that name that show on a screen, the one nearest to a place; or null.
Object* findWidget(const char* screen, std::string_view name, Vec2 near = {});

}  // namespace game
