#include "equipment/combining/DialogJewelCombineSelect.h"

#include "equipment/combining/CombineRows.h"
#include "equipment/combining/DialogJewelCombineConfirm.h"
#include "net/NetworkManager.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void JewelCombineItemListScript::DataListUpdate() {
    auto canCombine = [](int32_t id, int32_t count) {
        return count >= kJewelsOfOne && DataPoolManager::GetInstance().getCombinedJewelId(id) != 0;
    };
    auto onCompleted = whileThere(this, [this] { OnCompletedJewelCombine(); });
    show(combineRows(
        DataPoolManager::GetInstance().getSoukoJewelAll(), canCombine, [=](int32_t id, int32_t) {
            openOnce(ScreenName::DialogJewelCombineConfirm,
                     ArgumentDialogJewelCombineConfirmParam{
                         id, DataPoolManager::GetInstance().getCombinedJewelId(id), onCompleted});
        }));
}

void JewelCombineItemListScript::OnCompletedJewelCombine() {
    removeDialogs({ScreenName::DialogJewelCombineConfirm, ScreenName::DialogJewelCombineComplete});
    DataListUpdate();
}

DialogJewelCombineSelect::DialogJewelCombineSelect()
    : StockSelectDialog(NetworkManager::callItemList) {}

}  // namespace game
