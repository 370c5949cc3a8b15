/*
 * Declares the dialog for a present's message and the argument that says which present it is; the
 * dialog looks that up when enabled and fills its bound widgets.
 */
#pragma once

#include <string>

#include "engine/ui/Scroll.h"
#include "pool/rewards/PresentQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct DialogMessageParam {
    std::string presentID;
    // The lookup takes the tab along with the id.
    PresentQueries::PRESENTTAB tab = PresentQueries::PRESENT_TAB_MESSAGE;
};

// What a character writes with a present, beside her picture.
class DialogMessage : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *Btn_OutViewClose, *closeButton, *button_OK;
    Label* messageText;
    PictureSlot* mImageVessamor;
    ScrollView* scrollRect;
    WIDGETS(Btn_OutViewClose, closeButton, button_OK, messageText, mImageVessamor, scrollRect)
};

}  // namespace game
