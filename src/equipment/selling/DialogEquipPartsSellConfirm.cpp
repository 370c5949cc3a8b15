/*
 * Shows the name, number and yield of a sale of one kind of part, and sends it after a yes. The
 * list that the sale began from is then told to refresh.
 */
#include "equipment/selling/DialogEquipPartsSellConfirm.h"

#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogEquipPartsSellConfirm::OnEnabledScreen() {
    const auto* sale = argument<ArgumentDialogEquipPartsSellConfirmParam>();
    if (!sale) return close();
    int32_t id = sale->itemData.mItemId;
    // Worked out for the whole number and not for a single part.
    mTextMaterialNum->setText(TextManager::longToStringComma(
        poolOf<WarehouseQueries>().getExtractMaterialsByItemPartsSell(id, sale->num)));
    mTextEquipPartsName->setText(poolOf<PlayerQueries>().getItemIconDataByItemID(id).name);
    mItemIcon->UpdateContent(std::to_string(id), sale->num,
                             CityIconCellBase::ICONDISPLAYPATTERN_PARTSCONFIRM);

    StockDialog::OnEnabledScreen();
    // The handler holds its own copy of the sale, so it doesn't lean on the argument's lifetime.
    mButtonYes->onClick(shown(), [this, sale = *sale] { start(shown(), sendItemSell(sale)); });
}

Routine<> DialogEquipPartsSellConfirm::sendItemSell(ArgumentDialogEquipPartsSellConfirmParam sale) {
    if (InputLock::isHeld()) co_return;
    if (!co_await call(NetworkManager::callItemSell, sale.itemData.mItemId, sale.num)) co_return;
    // The list may have gone during the call, hence the test. If it is there, it removes the
    // dialogs of this sale and reads the stock again.
    if (sale.itemData.mListScript) sale.itemData.mListScript->OnCompletedPartsSell();
    close();
}

}  // namespace game
