/*
 * Lists the parts in stock and starts their sale by single kind or in bulk. A tapped row carries
 * its data and a reference to the list through the number and confirmation dialogs, and the list's
 * OnCompletedPartsSell ends that path. The bulk path ends in the dialog's own
 * OnCompletedPartsBulkSell, given along as a callback. Both clear the dialogs above and rebuild
 * the rows from the pool.
 */
#include "equipment/selling/DialogEquipPartsSellSelect.h"

#include "equipment/selling/DialogEquipPartsBulkSell.h"
#include "net/NetworkManager.h"
#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/story/TutorialQueries.h"
#include "records/replies/ItemRecords.h"
#include "shell/screens/ScreenName.h"

namespace game {

void EquipPartsSellItemListScript::DataListUpdate() {
    std::vector<StockCellData> rows;
    for (const auto& item : poolOf<WarehouseQueries>().getSoukoSetPartsAll()) {
        // The last member refers to this list, so that the confirmation can report back to it.
        EquipPartsSellItemCellData part{item->num, toNumber(item->item_id), this};
        rows.push_back(
            {.itemId = part.mItemId,
             .count = part.mCount,
             .pattern = CityIconCellBase::ICONDISPLAYPATTERN_PARTSSELECT,
             .onTap = [part] { openOnce(ScreenName::DialogEquipPartsChangeSellNumber, part); }});
    }
    show(std::move(rows));
}

void EquipPartsSellItemListScript::OnCompletedPartsSell() {
    removeDialogs(
        {ScreenName::DialogEquipPartsSellConfirm, ScreenName::DialogEquipPartsChangeSellNumber});
    DataListUpdate();
}

// The base dialog is given the request for the list of parts.
DialogEquipPartsSellSelect::DialogEquipPartsSellSelect()
    : StockSelectDialog(NetworkManager::callPieceList) {}

void DialogEquipPartsSellSelect::OnEnabledScreen() {
    mButtonPackageSell->onClick(shown(), [this] { OnClickedPackageSellButton(); });
    StockSelectDialog::OnEnabledScreen();
}

void DialogEquipPartsSellSelect::InitializedSceneObjects() {
    // The list is filled before the tutorial for it is checked.
    UpdateEquipPartsList();
    poolOf<TutorialQueries>().checkAndOpenSpotTutorial_PARTSSELL();
}

void DialogEquipPartsSellSelect::OnClickedPackageSellButton() {
    openOnce(ScreenName::DialogEquipPartsBulkSell,
             ArgumentDialogEquipPartsBulkParam{EquipPartsBulkType::Sell, whileThere(this, [this] {
                                                   // Reached through the callback after a completed
                                                   // bulk sale.
                                                   OnCompletedPartsBulkSell();
                                               })});
}

void DialogEquipPartsSellSelect::OnCompletedPartsBulkSell() {
    removeDialogs(
        {ScreenName::DialogEquipPartsBulkSell, ScreenName::DialogEquipPartsBulkSellConfirm});
    UpdateEquipPartsList();
    // A bulk sale can take everything, and then there is nothing left to choose here.
    if (mItemListScript->getListCountZero()) close();
}

}  // namespace game
