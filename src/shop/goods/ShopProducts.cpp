/*
 * Fills the product lists, handles the buy button and guards against a shortage for the shops that
 * sell pool products. DataList marks each row by what she could afford at that moment and gives it
 * its view. A click goes to the subclass's offer when the row was affordable then or canPay finds
 * that it is now.
 */
#include "shop/goods/ShopProducts.h"

#include <algorithm>

#include "shell/text/TextManager.h"
#include "shop/goods/CostTypes.h"
#include "shop/hub/ScreenShop.h"

namespace game {

void ShopProductCell::onStart() {
    mButtonBuy->onClick(life(), [this] { OnClickedBuyButton(); });
}

void ShopProductCell::UpdateContent(const ShopProductCellData& row) {
    mProductData = row;
    mTextProductName->setText(row.mProductName);
    mTextPriceNum->setText(TextManager::longToStringComma(row.mPrice));
    mItemIcon->SetRarityColor(0);
    mItemIcon->UpdateContent(std::to_string(row.mItemId), row.mNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    mImageCurrencyIcon->show(currencyIcon(row.mCurrencyId));
}

void ShopProductCell::OnClickedBuyButton() {
    // A live may have brought since then what she lacked.
    bool isAvailable =
        mProductData.mBuyStatus == ShopProductCellData::AVAILABLE ||
        mProductData.mMainView->canPay(mProductData.mCurrencyId, mProductData.mPrice);
    if (isAvailable) offer(mProductData);
}

void ShopProductList::DataList(ShopProductView& view, bool isReset) {
    std::vector<ShopProductCellData> rows;
    for (const auto& product : products()) {
        bool isShort = isShortOf(product.mCurrencyId, product.mPrice);
        rows.push_back({product, isShort ? Data::NOT_ENOUGH : Data::AVAILABLE, &view});
    }
    std::ranges::sort(rows, {}, [](const ShopProductCellData& row) {
        // Negated so that higher keys come first, in 64 bits because the lowest 32-bit value has
        // no 32-bit negative. Keys 5, 3, 5 with IDs 9, 1, 4 give IDs 4, 9, 1.
        return std::pair(-int64_t{row.mSort}, row.mProductId);
    });
    show(std::move(rows), isReset);
}

void ShopProductView::OnCompletedBuyItem() {
    mShopScreen->OnCompletedBuyItem();
    UpdateList(false);
}

// Not a plain test: on a shortage it tells her, then renews the amounts and the list, so rows may
// be replaced before it returns false.
bool ShopProductView::canPay(int32_t costType, int32_t price) {
    if (!isShortOf(costType, price)) return true;
    mShopScreen->tellOfShortage(costType);
    mShopScreen->UpdateResourcesData();
    UpdateList(false);
    return false;
}

}  // namespace game
