/*
 * Lists the jewels in stock through combineRows and opens the confirmation for a picked jewel,
 * handing it the id of the result and a callback. When that callback reports a finished combine,
 * the dialogs on top are removed and the rows are built again from the pool.
 */
#include "equipment/combining/DialogJewelCombineSelect.h"

#include "equipment/combining/CombineRows.h"
#include "equipment/combining/DialogJewelCombineConfirm.h"
#include "net/NetworkManager.h"
#include "pool/equipment/JewelQueries.h"
#include "pool/equipment/WarehouseQueries.h"
#include "shell/screens/ScreenName.h"

namespace game {

void JewelCombineItemListScript::DataListUpdate() {
    // A jewel counts as combinable only if enough of it are held and it has a jewel to become;
    // getCombinedJewelId gives 0 where there is none.
    auto canCombine = [](int32_t id, int32_t count) {
        return count >= kJewelsOfOne && poolOf<JewelQueries>().getCombinedJewelId(id) != 0;
    };
    auto onCompleted = whileThere(this, [this] { OnCompletedJewelCombine(); });
    show(combineRows(
        poolOf<WarehouseQueries>().getSoukoJewelAll(), canCombine, [=](int32_t id, int32_t) {
            openOnce(ScreenName::DialogJewelCombineConfirm,
                     ArgumentDialogJewelCombineConfirmParam{
                         id, poolOf<JewelQueries>().getCombinedJewelId(id), onCompleted});
        }));
}

void JewelCombineItemListScript::OnCompletedJewelCombine() {
    removeDialogs({ScreenName::DialogJewelCombineConfirm, ScreenName::DialogJewelCombineComplete});
    DataListUpdate();
}

DialogJewelCombineSelect::DialogJewelCombineSelect()
    : StockSelectDialog(NetworkManager::callItemList) {}

}  // namespace game
