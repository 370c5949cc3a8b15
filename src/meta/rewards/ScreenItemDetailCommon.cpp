/*
 * Shows the name and detail from its argument, and on a tap or the back key publishes a result
 * event and removes itself.
 */
#include "meta/rewards/ScreenItemDetailCommon.h"

#include "common/icons/ScreenItemDetailCommonParam.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void ScreenItemDetailCommon::OnEnabledScreen() {
    // Without an argument the labels stay as they are, and the screen can still be closed.
    if (auto* item = argument<ScreenItemDetailCommonParam>()) {
        Text_Name->setText(item->item_name);
        Text_Detail->setText(item->item_detail);
    }
    buttonOutView->onClick(shown(), [this] { selectButton0(); });
}

void ScreenItemDetailCommon::selectButton0() {
    publish(DialogMultipurposeResultEvent{});
    ScreenManager::Instance().RemoveScreen(ScreenName::ItemDetailCommon);
}

}  // namespace game
