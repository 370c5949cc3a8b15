#pragma once

#include "common/icons/CityIconCellBase.h"
#include "pool/shop/ShopQueries.h"
#include "shell/widgets/CustomToggle.h"
#include "shop/hub/ShopView.h"

namespace game {

class MaterialExchangeShopViewScript;

// An offer at the price step that she has reached.
struct MaterialExchangeShopProductCellData {
    enum EXCHANGE_STATUS { AVAILABLE, NOT_ENOUGH, MAX };

    static MaterialExchangeShopProductCellData of(
        const ShopQueries::data_MaterialExchangeShopProductData& offer, int64_t material);

    EXCHANGE_STATUS mExchangeStatus = MAX;
    int32_t ID = 0, tab = 0, sort = 0;
    std::string name;
    int32_t itemId = 0, num = 0;      // what one unit gives
    int32_t Price = 0, LimitNum = 0;  // of the step
    int32_t mRemainingExchangeCount = 0;
    MaterialExchangeShopViewScript* mMainView = nullptr;
};

// An offer, and the button that leads to the exchange or, when she is short, to selling parts.
class MaterialExchangeShopProductCell
    : public QmrListViewCell<MaterialExchangeShopProductCellData> {
public:
    void onStart() override;
    void UpdateContent(const Data& row) override;

private:
    CustomButton* mButtonExchange;
    Label *mTextProductName, *mTextAvailableExchangeMaxCount, *mTextNeedMaterialValue,
        *mTextAvailableExchangeRemainingCount;
    CityIconCellBase* mItemIcon;
    WIDGETS(mButtonExchange, mTextProductName, mTextAvailableExchangeMaxCount,
            mTextNeedMaterialValue, mTextAvailableExchangeRemainingCount, mItemIcon)

    Data mProductData;
};

// The offers of one tab, by their sort keys.
class MaterialExchangeShopProductListScript : public ShopList<MaterialExchangeShopProductCellData> {
public:
    void DataList(MaterialExchangeShopViewScript& view, int32_t selectTab, bool isReset);
};

// Gives hearts and items for material, at prices that rise in steps.
class MaterialExchangeShopViewScript : public ShopListView<MaterialExchangeShopProductListScript> {
public:
    enum SELECT_TAB { TAB_HEART = 1, TAB_ITEM };

    void onStart() override;
    void UpdateList(bool isReset) { mListScript->DataList(*this, mCurrentTab, isReset); }
    void choose(const MaterialExchangeShopProductCellData& row);

private:
    void ChangeTabScreen(SELECT_TAB tab);
    void OnCompletedExchangeItem();
    void OnCompletedSellEquipParts() { refresh(); }
    void refresh();

    CustomButton *mButtonHeartTab, *mButtonItemTab;
    CustomToggleGroup* mToggleGroup;
    WIDGETS(mButtonHeartTab, mButtonItemTab, mToggleGroup)

    SELECT_TAB mCurrentTab = TAB_HEART;
};

}  // namespace game
