#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Tells of the two ways in which a town's data can travel. A lies under a cover, and neither button
// leads anywhere: linking is in the title's menu.
class DialogDataRendou : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *button_DataA, *button_DataB;
    Label *text_TitleA, *text_TitleB;
    Object *obj_CoverA, *obj_CoverB;
    WIDGETS(button_DataA, button_DataB, text_TitleA, text_TitleB, obj_CoverA, obj_CoverB)
};

}  // namespace game
