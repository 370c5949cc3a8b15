/*
 * Sets the texts for the two ways, A and B, each time the dialog opens, then puts the cover over A
 * and takes it off B.
 */
#include "startup/account/DialogDataRendou.h"

#include "shell/text/TextManager.h"

namespace game {

void DialogDataRendou::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    const TextManager& texts = TextManager::instance();
    text_TitleA->setText(texts.Get("DATASELECT_SELECT_A_TITLE"));
    button_DataA->setText(texts.Get("DATASELECT_SELECT_A"));
    text_TitleB->setText(texts.Get("DATARENDOU_BUTTON_EXPLAIN"));
    button_DataB->setText(texts.Get("DATARENDOU_BUTTON_TITLE"));
    obj_CoverA->setActive(true);
    obj_CoverB->setActive(false);
}

}  // namespace game
