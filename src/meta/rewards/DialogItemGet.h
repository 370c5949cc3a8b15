/*
 * Declares a screen that copies its argument into param when it is enabled and works from that
 * copy. arrange() sets the look, showPage() fills the grid and records the page, and goOn()
 * chooses between the next page and OnBackKey().
 */
#pragma once

#include "common/icons/ItemIconGrid.h"
#include "engine/ui/Groups.h"
#include "meta/rewards/ArgumentDialogItemGet.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// Shows what the player has just gained: a few items in a window, or the festival's page by page.
class DialogItemGet : public ScreenBase {
public:
    static constexpr size_t PAGE_ITEM_MAX_FESTIVAL = 20, PAGE_ITEM_MAX_DEFAULT = 5;

    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    // Says false until OnEnabledScreen() has filled param, because Type starts as DEFAULT.
    bool isFestival() const { return param.Type == ImageGetType::FESTIVAL_RECEIPT; }
    void arrange();
    Routine<> flash();
    void showPage(size_t page);
    void goOn();

    CustomButton *buttonClose, *buttonOk, *buttonOutView;
    Object *window, *objDefaultBase, *objFestivalBase;
    PictureSlot* imageBgFestival;
    Image* imageWhite;
    ItemIconGrid* objGridContent;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    WIDGETS(buttonClose, buttonOk, buttonOutView, window, objDefaultBase, objFestivalBase,
            imageBgFestival, imageWhite, objGridContent, imageBlinkCtrlTap)

    ArgumentDialogItemGet param;
    // Counts from 0, and goes back there through showPage(0) when the screen is enabled.
    size_t current_page = 0;
};

}  // namespace game
