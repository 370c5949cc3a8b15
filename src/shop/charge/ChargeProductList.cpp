/*
 * Builds the rows of products for money and draws each in a cell. The list sorts the products and
 * hands each row a pointer back to itself, which a cell uses to learn the sale mode and to report
 * a finished purchase. A cell holds two faces, one for prisms and one for item packs, and passes
 * the product to both; each face hides itself if the product has no data for it.
 */
#include "shop/charge/ChargeProductList.h"

#include <algorithm>

#include "pool/core/Values.h"
#include "shell/text/TextManager.h"
#include "shop/purchase/Buying.h"

namespace game {
namespace {

using Product = ShopQueries::data_ChargeProductData;

// Indexed by a pack's mLimitedType: 0 is daily, 1 weekly, 2 monthly. The order must stay in step
// with those values.
constexpr const char* LIMITED_TYPE_LABEL[] = {"DAILY_LIMITED_NUM_V", "WEEKLY_LIMITED_NUM_V",
                                              "MONTHLY_LIMITED_NUM_V"};

// Any state but SALE shows the word for bought in place of the price.
std::string priceOf(const Product& product, const ShopQueries::ProductForMoney& pack) {
    return product.mState == ShopQueries::SALE ? pack.mProductPrice
                                               : TextManager::instance().Get("BOUGHT");
}

// The items of a pack that count as prisms share one icon.
void showAsOne(CityIconCellBase& icon, int32_t shownId, const ShopQueries::ProductForMoney& pack,
               bool (*counts)(int32_t itemId)) {
    std::string explanation;
    // Summed in 64 bits, so that adding several 32-bit counts can't overflow before saturated()
    // narrows the total.
    int64_t total = 0;
    for (size_t i = 0; i < pack.mItemIds.size(); ++i) {
        if (!counts(pack.mItemIds[i])) continue;
        // The plus goes before each counted item but the first, so skipped items leave no stray
        // sign. Counts of 50 and 10 give two explanations joined by one plus, and a total of 60.
        if (!explanation.empty())
            explanation += TextManager::instance().Get("FULLWIDTH_CHARACTER_PLUS");
        explanation += explainPrisms(pack.mItemIds[i], pack.mItemNums[i]);
        total += pack.mItemNums[i];
    }
    icon.UpdateContent(std::to_string(shownId), saturated(total),
                       CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    icon.SetExplainText(std::move(explanation));
}

}  // namespace

void PrismProductCell::UpdateContent(const Product& product) {
    object().setActive(product.mPrismChargeData.has_value());
    // The texts of the last product stay in the hidden face; they are overwritten before it shows
    // again.
    if (!product.mPrismChargeData) return;
    const auto& pack = *product.mPrismChargeData;
    mTextProductName->setText(pack.mProductName);
    mTextProductDetail->setText(pack.mProductDetail);
    mTextProductPrice->setText(priceOf(product, pack));
    mTextCampaignMessage->setText(pack.mCampaignMessage);
    mCampaignMessageObject->setActive(false);
    mProductIcon->object().setActive(!pack.mItemIds.empty());
    // Here all items count as prisms, and the first one's id picks the icon.
    if (!pack.mItemIds.empty())
        showAsOne(*mProductIcon, pack.mItemIds.front(), pack, [](int32_t) { return true; });
}

void ItemPackShopProductCell::UpdateContent(const Product& product,
                                            ShopQueries::SaleMode saleMode) {
    // Stopped before the early return: a cell is used for one product after another, and the old
    // pack's clock would go on writing its limit over the new one.
    mClock.clear();
    object().setActive(product.mItemPackData.has_value());
    if (!product.mItemPackData) return;
    const auto& pack = *product.mItemPackData;
    mTextProductName->setText(pack.mProductName);
    mTextPriceNum->setText(priceOf(product, pack));
    mTextProductDetail->setText(pack.mProductDetail);
    mTextProductDetail->object().setActive(!pack.mProductDetail.empty());
    // The lambda keeps its own copy of the pack, because it runs again after this call, when the
    // caller's product may be gone.
    every(mClock, 0, 1, [this, pack] { showLimit(pack); });
    mLimitedInfomationObject->setActive(pack.mStockNum > 0 &&
                                        saleMode == ShopQueries::SaleMode::Normal);
    showItems(pack);
}

void ItemPackShopProductCell::showLimit(const ShopQueries::data_ItemPackShopProductData& pack) {
    using namespace std::chrono;
    const TextManager& texts = TextManager::instance();
    TimeSpan left =
        UtilityTime::GetRemainingTime(poolOf<PoolCore>().getNowUnixTime(), pack.mEndTime);
    // Each part is rounded down and padded to two digits: 1 day, 5 hours and 30 minutes give 01,
    // 05 and 30. Seconds are dropped, so the last minute reads as zeros.
    auto digits = [](auto span) { return TextValue(span.count()).in("D2"); };
    mTextLimitedInfomation->setText(
        texts.GetConbineText(LIMITED_TYPE_LABEL[pack.mLimitedType], {pack.mStockNum}) + "\n" +
        texts.GetConbineText("REMAINING_TIME_V",
                             {digits(floor<days>(left)), digits(floor<hours>(left) % 24),
                              digits(floor<minutes>(left) % 60)}));
}

void ItemPackShopProductCell::showItems(const ShopQueries::ProductForMoney& pack) {
    bool hasShownPrisms = false;
    for (size_t slot = 0; slot < mItemIconBases.size(); ++slot) {
        CityIconCellBase& icon = *mItemIconBases[slot];
        bool isPrisms = slot < pack.mItemIds.size() && isPrismBundle(pack.mItemIds[slot]);
        // std::exchange returns the old flag, so the first prism slot shows and later ones don't.
        // For prisms, a ticket and prisms again, slot 0 shows the sum of both, slot 1 the ticket,
        // and slot 2 is hidden. Slots past the end of the items are hidden too.
        bool shows = isPrisms ? !std::exchange(hasShownPrisms, true) : slot < pack.mItemIds.size();
        icon.object().setActive(shows);
        if (!shows) continue;
        if (isPrisms) {
            showAsOne(icon, pack.mItemIds[slot], pack, isPrismBundle);
        } else {
            icon.UpdateContent(std::to_string(pack.mItemIds[slot]), pack.mItemNums[slot],
                               CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
        }
    }
}

void ChargeProductCell::onStart() {
    // Wired once for the cell's life; buy() reads mItemData at the click, so it takes the product
    // shown then.
    mButtonBuy->onClick(life(), [this] { buy(); });
}

void ChargeProductCell::UpdateContent(const ChargeProductCellData& row) {
    mItemData = row;
    object().name = row.mProductData.mProductId;
    mItemPackShopProductCell->UpdateContent(row.mProductData, row.mListScript->saleMode());
    mPrismProductCell->UpdateContent(row.mProductData);
    mButtonBuy->setInteractable(row.mProductData.mState == ShopQueries::SALE);
}

// The product is taken now: by her answer, a list in motion may have given this cell another.
void ChargeProductCell::buy() {
    ChargeProductListScript* list = mItemData.mListScript;
    const Product& product = mItemData.mProductData;
    start(life(), confirmAndBuy(product.mProductId, product.mProductName,
                                {list, [list] { list->OnCompletedBuyItem(); }}));
}

void ChargeProductListScript::UpdateList(ShopQueries::SaleMode saleMode, bool isReset) {
    // Stored before the rows are shown, as the cells read it through saleMode() when they are
    // filled.
    mSaleMode = saleMode;
    std::vector<ChargeProductCellData> rows;
    for (Product& product : poolOf<ShopQueries>().getChargeProducts(saleMode, true))
        rows.push_back({std::move(product), this});
    // Orders by state, then by mSort from high to low, then by id from low to high. mSort is
    // widened before the minus, since the lowest 32-bit value has no positive counterpart.
    std::ranges::stable_sort(rows, {}, [](const ChargeProductCellData& row) {
        const Product& product = row.mProductData;
        return std::tuple(product.mState, -int64_t{product.mSort}, product.mId);
    });
    show(std::move(rows), isReset);
}

void ChargeProductListScript::OnCompletedBuyItem() const {
    // Runs a copy, so that an action which sets a new one doesn't destroy itself while running.
    if (auto action = mOnCompletedBuyItem) action();
}

}  // namespace game
