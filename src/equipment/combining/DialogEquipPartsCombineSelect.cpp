/*
 * Lists the parts in stock, leads to the bulk combine, and tidies up after one is done.
 */
#include "equipment/combining/DialogEquipPartsCombineSelect.h"

#include "equipment/selling/DialogEquipPartsBulkSell.h"
#include "net/NetworkManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

// The base class is handed the network call for the parts.
DialogEquipPartsCombineSelect::DialogEquipPartsCombineSelect()
    : StockSelectDialog(NetworkManager::callPieceList) {}

void DialogEquipPartsCombineSelect::OnEnabledScreen() {
    mButtonPackageCombine->onClick(shown(), [] {
        openOnce(ScreenName::DialogEquipPartsBulkSell,
                 ArgumentDialogEquipPartsBulkParam{EquipPartsBulkType::Combine});
    });
    StockSelectDialog::OnEnabledScreen();
}

void DialogEquipPartsCombineSelect::OnCompletedPartsBulkCombine() {
    removeDialogs(
        {ScreenName::DialogEquipPartsBulkSell, ScreenName::DialogEquipPartsCombineConfirm});
    // The list must be refreshed before it is asked whether it is empty, or it would answer for
    // the stock before the combine.
    UpdateEquipPartsList();
    if (mItemListScript->getListCountZero()) close();
}

}  // namespace game
