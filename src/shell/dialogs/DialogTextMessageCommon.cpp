#include "shell/dialogs/DialogTextMessageCommon.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogTextMessageCommon::OnEnabledScreen() {
    if (auto* param = argument<DialogTextMessageCommonParam>()) {
        Text_Detail->setText(param->item_detail);
        isSendMessage = param->is_send_message;
    }
    after(shown(), 1, [this] { selectButton0(); });
}

void DialogTextMessageCommon::selectButton0() {
    if (isSendMessage) publish(DialogMultipurposeResultEvent{});
    ScreenManager::Instance().RemoveScreen(ScreenName::TextMessageCommon);
}

}  // namespace game
