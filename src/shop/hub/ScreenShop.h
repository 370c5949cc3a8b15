#pragma once

#include "pool/shop/ShopQueries.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"
#include "shop/hub/ShopMainViewScript.h"

namespace game {

// The shop hub: six tabs below all that she can pay with. Its argument is a SHOP_CATEGORY.
class ScreenShop : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void FetchAnew() override { start(shown(), fetchOffers()); }

    // --- for its views ---
    void OnCompletedBuyItem();
    void UpdateResourcesData();
    void openCharge();  // header and view follow what she buys there
    void refresh();     // all that it shows, from the pool
    // Says what she lacks. For prisms it offers the charge screen, for material the sale of parts.
    void tellOfShortage(int32_t costType) { start(shown(), askForMore(costType)); }

private:
    Routine<> fetchLists();
    Routine<> fetchOffers();
    void setUp();
    void OnClickedCategoryTabButton(SHOP_CATEGORY category) { ChangeShopCategory(category); }
    void ChangeShopCategory(SHOP_CATEGORY category);
    void colorTabs();
    void UpdateMarker();
    void chooseChargeTab();
    Routine<> askForMore(int32_t costType);

    CustomButton *mButtonBack, *mButtonItemPack, *mButtonOneItem, *mButton30DaysPack,
        *mButtonToushi, *mButtonJewel, *mButtonMaterial, *mButtonCharge, *mButtonSale;
    CustomToggleGroup* mToggleGroup;
    Object *mPlayerResourcesObject, *mOneItemMarkerObject, *m30DaysPackMarkerObject,
        *mChargeButtonMarkerObject;
    Label *mTextCurrentVIPNum, *mTextPaidCrystalNum, *mTextFreeCrystalNum, *mTextGoldNum,
        *mTextMaterialNum, *mTextJewelTicketNum;
    ShopMainViewScript* mShopMainView;
    WIDGETS(mButtonBack, mButtonItemPack, mButtonOneItem, mButton30DaysPack, mButtonToushi,
            mButtonJewel, mButtonMaterial, mButtonCharge, mButtonSale, mToggleGroup,
            mPlayerResourcesObject, mOneItemMarkerObject, m30DaysPackMarkerObject,
            mChargeButtonMarkerObject, mTextCurrentVIPNum, mTextPaidCrystalNum, mTextFreeCrystalNum,
            mTextGoldNum, mTextMaterialNum, mTextJewelTicketNum, mShopMainView)

    SHOP_CATEGORY mCurrentCategory = SHOP_CATEGORY::CHARGE;
};

}  // namespace game
