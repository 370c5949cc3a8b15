/*
 * Shows the mask object when a selection begins and hides it when a choice is made. Clearing hides
 * it as well, which covers choices that vanish unanswered.
 */
#pragma once

#include "base/Game.h"
#include "engine/core/Log.h"
#include "engine/scenario/AdvPage.h"

namespace game {

// Dims a story while its choices are offered.
class SelectionMaskManager : public Component {
public:
    Ref<AdvSelection> selection;
    Ref<Object> selctionmask;

    // The selection is used at once, so its reference must be set by now.
    void onBuilt(Object&) override {
        selection->onBeginShow.on(life(), [this] { OnBeginShow(); });
        selection->onSelected.on(life(), [this] { OnSelected(); });
        selection->onClear.on(life(), [this] { selctionmask->setActive(false); });
    }
    void OnBeginShow() {
        logInfo("OnBeginShow");
        selctionmask->setActive(true);
    }
    void OnSelected() {
        logInfo("OnSelected");
        selctionmask->setActive(false);
    }
};

}  // namespace game
