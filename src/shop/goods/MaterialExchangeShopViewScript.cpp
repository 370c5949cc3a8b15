/*
 * Shows the material shop's offers by tab and leads from an offer to its exchange, or to the sale
 * of parts when material is short. DataList turns pool offers into rows that carry their view, and
 * a cell's button hands its row back to that view's choose. When the exchange or the sale is
 * completed, refresh updates the amounts and builds the rows again from the pool.
 */
#include "shop/goods/MaterialExchangeShopViewScript.h"

#include <algorithm>

#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterShops.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/TabLabels.h"
#include "shop/goods/CostTypes.h"
#include "shop/goods/DialogMaterialExchangeConfirm.h"
#include "shop/hub/ScreenShop.h"

namespace game {

using Row = MaterialExchangeShopProductCellData;

// Flattens an offer into a row and sets its status from the material passed in. The view isn't
// known here, so mMainView stays null for the caller to set.
Row Row::of(const ShopQueries::data_MaterialExchangeShopProductData& offer, int64_t material) {
    const data::SD_Material_exchange& product = *offer.mSDProductData;
    const auto& content = valueAt(product.product, 0);
    const auto* step = offer.mSDProductXRateData;
    if (!step && !product.xrate.empty()) step = &product.xrate.back();  // she is beyond them all
    // With neither a current step nor any in the product's table, price and limit are 0.
    Row row{.ID = product.ID,
            .tab = product.tab,
            .sort = product.sort_id,
            .name = product.name,
            .itemId = content.item_id,
            .num = content.item_num,
            .Price = step ? step->price : 0,
            .LimitNum = step ? step->nums : 0,
            .mRemainingExchangeCount = offer.mRemainingExchangeCount};
    // Otherwise the row keeps its default MAX, as when none remain or no price is known. At a
    // price of 100, 99 material gives NOT_ENOUGH and 100 gives AVAILABLE.
    if (row.mRemainingExchangeCount > 0 && row.Price >= 1)
        row.mExchangeStatus = material < row.Price ? NOT_ENOUGH : AVAILABLE;
    return row;
}

void MaterialExchangeShopProductCell::onStart() {
    // Reads mProductData at the click, so the handler set once here serves whichever row the cell
    // holds by then.
    mButtonExchange->onClick(life(), [this] { mProductData.mMainView->choose(mProductData); });
}

void MaterialExchangeShopProductCell::UpdateContent(const Row& row) {
    const TextManager& texts = TextManager::instance();
    mProductData = row;
    mTextProductName->setText(row.name);
    mTextAvailableExchangeMaxCount->setText(
        texts.GetConbineText("AVAILABLE_EXCHANGE_MAXCOUNT_V", {row.LimitNum}));
    mTextNeedMaterialValue->setText(std::to_string(row.Price));
    mTextAvailableExchangeRemainingCount->setText(
        texts.GetConbineText("REMAIN_COUNT_AVAILABLE_EXCHANGE_V", {row.mRemainingExchangeCount}));
    mItemIcon->UpdateContent(std::to_string(row.itemId), row.num,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    // Only MAX disables the button. NOT_ENOUGH must stay clickable, for choose then offers the
    // sale of parts.
    bool isUsedUp = row.mExchangeStatus == Row::MAX;
    mButtonExchange->setInteractable(!isUsedUp);
    mButtonExchange->setText(texts.Get(isUsedUp ? "SHOP_EXCHANGED" : "SHOP_EXCHANGE"));
}

void MaterialExchangeShopProductListScript::DataList(MaterialExchangeShopViewScript& view,
                                                     int32_t selectTab, bool isReset) {
    std::vector<Row> rows;
    // Every row needs its view before it is shown, since the cell's button calls through that
    // pointer unchecked.
    for (const auto& offer : poolOf<ShopQueries>().getMaterialExchangeShopProducts(selectTab))
        rows.emplace_back(Row::of(offer, poolOf<PlayerQueries>().getMaterial())).mMainView = &view;
    // Equal sort keys fall back to the ID, so the order stays the same from one filling to the
    // next: (2, 7) comes before (2, 9).
    std::ranges::sort(rows, {}, [](const Row& row) { return std::pair(row.sort, row.ID); });
    show(std::move(rows), isReset);
}

void MaterialExchangeShopViewScript::onStart() {
    ShopListView::onStart();
    mButtonHeartTab->onClick(life(), [this] { ChangeTabScreen(TAB_HEART); });
    mButtonItemTab->onClick(life(), [this] { ChangeTabScreen(TAB_ITEM); });
    mToggleGroup->Initialize(0);
    // Also fills the list for the first time.
    ChangeTabScreen(TAB_HEART);
}

void MaterialExchangeShopViewScript::ChangeTabScreen(SELECT_TAB tab) {
    mCurrentTab = tab;
    // The tabs count from 1 and the labels from 0, so TAB_ITEM, which is 2, lights label 1.
    colorTabLabels({mButtonHeartTab, mButtonItemTab}, tab - TAB_HEART);
    UpdateList(true);
}

void MaterialExchangeShopViewScript::choose(const Row& row) {
    // A live may have brought since then what she lacked.
    if (poolOf<PlayerQueries>().getMaterial() < row.Price) {
        start(life(), offerToSellParts(whileThere(this, [this] { OnCompletedSellEquipParts(); })));
        return;
    }
    // The dialog gets a copy of the row, so a refresh of the list behind it doesn't change what it
    // offers.
    ScreenManager::Instance().AddDialog(ScreenName::DialogMaterialExchangeConfirm,
                                        ArgumentDialogMaterialExchangeConfirmParam{
                                            row, {this, [this] { OnCompletedExchangeItem(); }}});
}

void MaterialExchangeShopViewScript::OnCompletedExchangeItem() {
    // The dialog doesn't close itself after a success; this does it, before the result is
    // announced.
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogMaterialExchangeConfirm);
    refresh();
    announceExchange();
}

// Reads the pool only and sends no request. The amounts at the top and the rows are renewed
// together, as both depend on her material.
void MaterialExchangeShopViewScript::refresh() {
    mShopScreen->UpdateResourcesData();
    UpdateList(false);
}

}  // namespace game
