#include "shop/hub/ShopView.h"

#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void announceExchange() {
    ScreenManager::Instance().AddDialog(
        ScreenName::TextMessageCommon,
        DialogTextMessageCommonParam{TextManager::instance().Get("EXECUTED_EXCHANGE"), true});
}

}  // namespace game
