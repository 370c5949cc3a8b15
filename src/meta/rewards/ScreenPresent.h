/*
 * Declares a dialog with three tabs, each made of a button, a list script and a base view. The
 * first two tabs also have a bulk button and a marker, which the third lacks. PRESENTTAB says
 * which tab is meant, both when the view is switched and when something is sent for a whole tab at
 * once. Fetching and sending are routines, so their work can span several frames.
 */
#pragma once

#include "meta/rewards/PresentLists.h"
#include "pool/rewards/PresentQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The present box: what waits for the player, the girls' letters, and what she has received.
class ScreenPresent : public ClosableDialog {
public:
    using PRESENTTAB = PresentQueries::PRESENTTAB;

    void Initialize() override;
    void OnEnabledScreen() override;

    void ChangeTabScreen(PRESENTTAB tab);
    void RefreshViewAll();

private:
    Routine<> fetchLists();
    Routine<> sendIkkatuUketori(PRESENTTAB ikkatumode);

    CustomButton *buttonOutViewClose, *buttonOKButton, *buttonCloseButton, *buttonIkkatuUketori,
        *buttonIkkatuMessage, *button_Tab_Uketori, *button_Tab_Message, *button_Tab_Rireki;
    CustomToggleGroup* togglegroup;
    PresentListScript *listscriptUketori, *listscriptMessage, *listscriptRireki;
    Object *ViewBaseUketori, *ViewBaseMessage, *ViewBaseRireki, *mMarker_Uketori, *mMarker_Message;
    WIDGETS(buttonOutViewClose, buttonOKButton, buttonCloseButton, buttonIkkatuUketori,
            buttonIkkatuMessage, button_Tab_Uketori, button_Tab_Message, button_Tab_Rireki,
            togglegroup, listscriptUketori, listscriptMessage, listscriptRireki, ViewBaseUketori,
            ViewBaseMessage, ViewBaseRireki, mMarker_Uketori, mMarker_Message)
};

}  // namespace game
