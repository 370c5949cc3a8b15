/*
 * Finds the parts that pass the filter, totals their material and sells them after a yes. The rows
 * of mItemListScript serve for all three: what is displayed, what is summed and what is sent, so
 * the sale matches the list on screen.
 */
#include "equipment/selling/DialogEquipPartsBulkSellConfirm.h"

#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void EquipPartsBulkSellItemListScript::DataListUpdate(const std::vector<std::string>& ids) {
    std::vector<StockCellData> rows;
    for (const std::string& part : ids) {
        int32_t id = toNumber(part);
        rows.push_back({id, poolOf<PlayerQueries>().getItemHaveNum(id),
                        CityIconCellBase::ICONDISPLAYPATTERN_PARTSCONFIRM});
    }
    show(std::move(rows));
}

void DialogEquipPartsBulkSellConfirm::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogEquipPartsBulkSellConfirmParam>();
    // Without an argument there is no filter to apply, so the dialog closes before anything is set
    // up.
    if (!param) return close();
    mOnCompletedPartsSell = param->onCompletedPartsSell;
    const auto& pool = poolOf<WarehouseQueries>();
    // Must come before the sum, which reads the rows that this call makes.
    mItemListScript->DataListUpdate(
        pool.ChooseFilterEquipPartsIdList(param->rarityFlags, param->rankFlags));
    int64_t material = 0;
    for (const StockCellData& row : mItemListScript->cellData) {
        material += pool.getExtractMaterialsByItemPartsSell(row.itemId, row.count);
    }
    mTextGetMaterialsNum->setText(TextManager::longToStringComma(material));

    StockDialog::OnEnabledScreen();
    mButtonYes->onClick(shown(), [this] { OnClickedYesButton(); });
    // An empty sale can't be confirmed.
    mButtonYes->setInteractable(!mItemListScript->getListCountZero());
}

Routine<> DialogEquipPartsBulkSellConfirm::sendEquipPartsBulkSell() {
    if (InputLock::isHeld()) co_return;
    std::vector<int32_t> sale;
    for (const StockCellData& row : mItemListScript->cellData) {
        // The request is one flat list of id and count in turn: 2 of item 7 and 5 of item 9 become
        // 7, 2, 9, 5.
        sale.insert(sale.end(), {row.itemId, row.count});
    }
    if (!co_await call(NetworkManager::callItemsSell, sale)) co_return;
    // The callback is taken out of the member before it runs, so it can't run a second time.
    if (auto action = std::exchange(mOnCompletedPartsSell, nullptr)) action();
    close();
}

}  // namespace game
