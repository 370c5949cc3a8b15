/*
 * Holds what the dialogs of the warehouse share: opening and removing them, closing them by
 * button, and the fetch before a choice. A select dialog hides its list area, calls its list
 * method, and lets the derived class fill the list once the reply is there.
 */
#include "equipment/warehouse/StockDialog.h"

#include "characters/camp/Camp.h"
#include "net/Call.h"
#include "pool/equipment/WarehouseQueries.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void openOnce(const std::string& id, std::any argument) {
    ScreenManager& screens = ScreenManager::Instance();
    if (screens.CheckDisable(id)) screens.AddDialog(id, std::move(argument));
}

void removeDialogs(std::initializer_list<const char*> ids) {
    for (const char* id : ids) ScreenManager::Instance().RemoveScreen(id);
}

void toCampBuildings() {
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei, MODE_SISETU);
}

void toCampJewels() {
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei, MODE_JEWEL);
}

void StockDialog::OnEnabledScreen() {
    for (const auto& button : {mButtonClose, mButtonOK, mButtonCancel, mButtonNo}) {
        // A layout may leave out some of these buttons.
        if (button) (*button)->onClick(shown(), [this] { OnBackKey(); });
    }
}

void StockSelectDialog::OnEnabledScreen() {
    StockDialog::OnEnabledScreen();
    const auto* action = argument<std::function<void()>>();
    mOnCloseDialog = action ? *action : nullptr;
    start(shown(), fetch());
}

Routine<> StockSelectDialog::fetch() {
    mListArea->setActive(false);  // what it listed last may be gone
    if (!co_await call(mListMethod)) co_return close();
    mListArea->setActive(true);
    InitializedSceneObjects();
    auto stock = [] { return poolOf<WarehouseQueries>().getStockFingerprint(); };
    // Whenever the fingerprint of the stock changes, the derived class fills the list again.
    follow(shown(), stock, [this](auto) {
        refillInPlace(*mListArea->find<QmrListViewBase>(), [this] { InitializedSceneObjects(); });
    });
}

void StockSelectDialog::OnDisableScreen() {
    // Taken out before it runs, so it runs once for each opening, even if the action leads back
    // here.
    if (auto action = std::exchange(mOnCloseDialog, nullptr)) action();
}

}  // namespace game
