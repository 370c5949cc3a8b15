#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"
#include "records/replies/ItemCounts.h"
#include "records/replies/ShopRecords.h"

namespace game {
namespace data {
struct SD_Flagitem;
struct SD_Material_exchange;
struct SD_Material_exchange_xrate;
struct SD_Shop_product;
}  // namespace data

enum class SHOP_CATEGORY { NONE, CHARGE, ONE_ITEM, THIRTYDAYS, TOUSHI, JEWEL, MATERIAL };

// What the shops sell now, and what the player has bought. Lists keep the order of the master data
// unless they say another. An `mProductId` that is a text is the id by which the platform's store
// knows the product.
class ShopQueries : public virtual PoolCore {
public:
    static constexpr int SHOP_STATE_ID_ITEM = 1, SHOP_STATE_ID_MATERIAL = 2,
                         SHOP_STATE_ID_CHARGE = 3;

    int32_t getShopProductBuyCount(int32_t productId, int32_t shopStateId) const;
    int32_t getItemPackRemainingBuyCount(int32_t productId) const;

    // --- for real money: premium currency, and packs of items ---
    struct ProductForMoney {
        int32_t mId = 0;
        int32_t mSort = 0;
        std::string mProductId, mProductName, mProductPrice;
        std::string mProductDetail;  // how much premium currency is paid, and how much free
        std::vector<int32_t> mItemIds, mItemNums;  // what is in it
    };
    struct data_PrismChargeProductData : ProductForMoney {
        std::string mCampaignMessage;
    };
    struct data_ItemPackShopProductData : ProductForMoney {
        int32_t mCurrencyId = 0;
        int32_t mLimitedType = 0;
        int32_t mStockNum = 0;  // so many can be bought...
        int64_t mEndTime = 0;   // ...until then
    };
    enum CHARGE_PRUDUCT_STATE { SALE, SOLD_OUT };
    // One of the two.
    struct data_ChargeProductData {
        std::optional<data_PrismChargeProductData> mPrismChargeData;
        std::optional<data_ItemPackShopProductData> mItemPackData;
        int32_t mId = 0;
        int32_t mProductType = 0;  // shop_category_DEF::CHARGE or LIMITED
        CHARGE_PRUDUCT_STATE mState = SALE;
        int32_t mSort = 0;
        std::string mProductId, mProductName;
    };
    enum class SaleMode { Normal, Sale };
    // With checkStore, only what the platform's store offers. First the premium currency.
    std::vector<data_ChargeProductData> getChargeProducts(SaleMode mode, bool checkStore) const;
    std::vector<data_PrismChargeProductData> getPrismChargeProducts(SaleMode mode,
                                                                    bool checkStore) const;
    std::vector<data_ItemPackShopProductData> getPackItemShopProducts(SaleMode mode,
                                                                      bool checkStore) const;
    int32_t CheckChargeProductsCount(SaleMode mode) const;
    int64_t getPackItemSellEndTimeNum() const;  // the day's, for every pack

    // --- for anything else; mCurrencyId is a shop_cost_type_DEF ---
    struct data_ItemShopProductData {
        int32_t mProductId = 0;
        std::string mProductName;
        int32_t mCurrencyId = 0, mPrice = 0;
        int32_t mSort = 0;
        int32_t mItemId = 0, mNum = 0;
    };
    using data_OneItemShopProductData = data_ItemShopProductData;
    using data_JewelShopProductData = data_ItemShopProductData;
    // The server chooses these, and their order.
    std::vector<data_OneItemShopProductData> getOneItemShopProducts() const;
    // How others can be had in their place now, if they can.
    std::optional<data::gacha_consume_t> getDataForReloadProducts() const;
    std::vector<data_JewelShopProductData> getJewelShopProducts() const;

    // --- the investment plan, which pays back with the player's level ---
    struct data_ToushiProductData {
        int32_t mId = 0;
        std::string mName;
        int32_t mPrice = 0;
        int32_t mAvailableLevel = 0;  // anybody may buy it
        int32_t mCurrencyId = 0;
        int32_t mMaxRank = 0;  // the level of the last reward
        int64_t mTotalCrystal = 0;
        std::string mProductId;
    };
    struct data_ToushiRewardData {
        int32_t mRewardId = 0;
        int32_t mConditionsRank = 0;  // the level
        int32_t mRewardItemId = 0, mNum = 0;
        bool mIsAchieved = false;
    };
    std::optional<data_ToushiProductData> getToushiProductData() const;
    std::vector<data_ToushiRewardData> getToushiRewards() const;
    bool isBoughtToushiProduct() const;

    // --- the pack that gives something every day for thirty days ---
    struct data_ThirtyDaysPackData {
        int32_t mId = 0;
        std::string mName;
        int32_t mPrice = 0;
        std::string mProductId;
    };
    std::optional<data_ThirtyDaysPackData> getThirtyDaysPackSDProductData() const;
    const data::SD_Flagitem* getThirtyDaysPackMonthlyRewardData() const;  // or null
    int64_t getThirtyPackBuyableNextDate() const;  // 0: it has never been bought
    bool isBoughtThirtyDaysPack() const;           // and can't be bought again yet

    // --- for materials; the price rises in steps ---
    struct data_MaterialExchangeShopProductData {
        const data::SD_Material_exchange* mSDProductData = nullptr;
        const data::SD_Material_exchange_xrate* mSDProductXRateData = nullptr;  // null: beyond all
        int32_t mRemainingExchangeCount = 0;                                    // at this price
    };
    // By a material_exchange_tab_DEF.
    std::vector<data_MaterialExchangeShopProductData> getMaterialExchangeShopProducts(
        int32_t tab) const;
    int32_t getRemainingExchangeCount(int32_t exchangeId) const;
    // The step after so many exchanges. When all are used up, it is still the last one.
    static const data::SD_Material_exchange_xrate* getMaterialExchangeXRate(
        const data::SD_Material_exchange& row, int64_t exchanges);
    bool isReleasedVessamor(int32_t dataId) const;  // the player has that character
    int32_t getNameChangePrice() const;

private:
    std::vector<ProductForMoney> findForMoney(int32_t type, SaleMode mode, bool checkStore) const;
    void describeContents(ProductForMoney& product, const data::SD_Shop_product& row) const;
};

}  // namespace game
