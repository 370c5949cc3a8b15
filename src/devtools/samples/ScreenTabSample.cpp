/*
 * Opens the first tab's page at once and lets each tab button replace the screens on show with its
 * own page.
 */
#include "devtools/samples/ScreenTabSample.h"

#include "startup/menu/ScreenFooter.h"

namespace game {

void ScreenTabSample::OnEnabledScreen() {
    constexpr size_t kWarehouse = 4;
    ScreenManager& screens = ScreenManager::Instance();
    // The footer may not be there, in which case its caution mark is left alone.
    if (auto* footer = screens.GetScreen<ScreenFooter>(ScreenName::Footer))
        footer->ResetCaution(kWarehouse);
    screens.AddScreen(ScreenScrollSample::idOf(0));
    for (int tab = 0; tab < ScreenScrollSample::kTabs; ++tab) {
        buttons[tab]->onClick(shown(), [&screens, tab] {
            screens.RemoveScreenAll();
            screens.AddScreen(ScreenScrollSample::idOf(tab));
        });
    }
}

}  // namespace game
