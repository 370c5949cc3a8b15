#pragma once

#include <initializer_list>

#include "engine/ui/Label.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// White for the chosen one of these tabs, each a "LabelTab" of the house style.
inline void colorTabLabels(std::initializer_list<CustomButton*> tabs, int chosen) {
    constexpr Color kWhite{1, 1, 1}, kEdge{194 / 255.f, 64 / 255.f, 74 / 255.f};
    for (CustomButton* tab : tabs) {
        bool isChosen = chosen-- == 0;
        tab->label()->setColor(isChosen ? kWhite : TextManager::DefaultTextColor);
        tab->label()->setOutlineColor(kEdge.withAlpha(isChosen ? 1 : 0));
    }
}

}  // namespace game
