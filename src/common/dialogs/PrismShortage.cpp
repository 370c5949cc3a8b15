/*
 * Asks the given question and, only after a yes, opens the charge screen as a dialog.
 */
#include "common/dialogs/PrismShortage.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

Routine<> offerCharge(std::string dialogId, Words words) {
    if (co_await ask(std::move(dialogId), std::move(words)))
        ScreenManager::Instance().AddDialog(ScreenName::Charge);
}

}  // namespace game
