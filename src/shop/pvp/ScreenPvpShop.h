#pragma once

#include "common/icons/CityIconCellBase.h"
#include "shell/screens/ScreenBase.h"
#include "shop/hub/ShopView.h"

namespace game {

class PVPShopItemListScript;
class ScreenPvpShop;

struct PVPShopItemCellData {
    std::string mShopId, mSaleItemId;
    int32_t mSaleItemNum = 0;
    std::string mItemName;
    int32_t mItemPossibleCount = 0;  // 0: as many as she likes
    int32_t mItemChangedCount = 0;
    int32_t mPrice = 0;
    int32_t mLineupEnd = 0;
    PVPShopItemListScript* mListScript = nullptr;
};

// A prize, with the button that exchanges one. Hearts also lead to their girl.
class PVPShopItemCell : public QmrListViewCell<PVPShopItemCellData> {
public:
    void onStart() override;
    void UpdateContent(const Data& row) override;

private:
    // By value: until she answers, a list in motion may give this cell another.
    static Routine<> exchange(Data row, std::string priceText);
    void openDetail() const;

    CustomButton *mButtonPurchase, *mButtonDetail;
    Label *mTextItemName, *mTextItemPossibleCount, *mTextItemPriceNum, *mTextItemLineupPeriod;
    CityIconCellBase* mItemIcon;
    WIDGETS(mButtonPurchase, mButtonDetail, mTextItemName, mTextItemPossibleCount,
            mTextItemPriceNum, mTextItemLineupPeriod, mItemIcon)

    Data mRow;
    int32_t mVessamorID = 0;
};

// The prizes, in the server's order.
class PVPShopItemListScript : public ShopList<PVPShopItemCellData> {
public:
    void SetMotherScript(ScreenPvpShop* screen) { motherscript = screen; }
    void UpdateList();

private:
    void DataListSet();

    ScreenPvpShop* motherscript = nullptr;
};

// Gives prizes for the points of VS lives.
class ScreenPvpShop : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void FetchAnew() override { start(shown(), fetchAgain()); }
    void UpdateWindow();

private:
    Routine<> fetchOffers();
    Routine<> fetchAgain();
    void showAnew();

    CustomButton* btn_Back;
    Label *text_VSPoint, *text_ResetTime;
    PVPShopItemListScript* list;
    WIDGETS(btn_Back, text_VSPoint, text_ResetTime, list)
};

}  // namespace game
