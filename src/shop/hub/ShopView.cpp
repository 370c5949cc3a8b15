/*
 * Shows the short text message that tells her an exchange was carried out.
 */
#include "shop/hub/ShopView.h"

#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/text/TextManager.h"

namespace game {

void announceExchange() {
    showTextMessage({TextManager::instance().Get("EXECUTED_EXCHANGE"), true});
}

}  // namespace game
