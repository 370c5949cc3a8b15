#include "shop/hub/ShopView.h"

#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void colorTab(const CustomButton& tab, bool isChosen) {
    Label& label = *tab.object().find<Label>();
    label.setColor(isChosen ? Color{1, 1, 1, 1} : TextManager::DefaultTextColor);
    label.setOutlineColor(label.style().outlineColor.withAlpha(isChosen ? 1 : 0));
}

void announceExchange() {
    ScreenManager::Instance().AddDialog(
        ScreenName::TextMessageCommon,
        DialogTextMessageCommonParam{TextManager::instance().Get("EXECUTED_EXCHANGE"), true});
}

}  // namespace game
