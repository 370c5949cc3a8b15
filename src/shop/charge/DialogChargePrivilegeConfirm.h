#pragma once

#include "pool/shop/VipQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"
#include "shop/charge/ChargeCounter.h"

namespace game {

struct ChargePrivilegeRewardCellData {
    VipQueries::data_ChargePrivilegeRewardData mReward;
    const char* mConditionsLabelName = "";  // text id
};

// A reward for buying, what it takes, and whether she has come so far.
class ChargePrivilegeRewardCell : public QmrListViewCell<ChargePrivilegeRewardCellData> {
public:
    void UpdateContent(const ChargePrivilegeRewardCellData& row) override;

private:
    Label* mTextConditions;
    CityIconCellBase* mItemIcon;
    Object *mAchievementObject, *mNotAchievedObject;
    WIDGETS(mTextConditions, mItemIcon, mAchievementObject, mNotAchievedObject)
};

// The rewards of one kind; it opens on the last one reached.
class ChargePrivilegeRewardListScript : public ShopList<ChargePrivilegeRewardCellData> {
public:
    void UpdateList(VipQueries::CHARGE_PRIVILEGE_TYPE type);
};

// Tells what she earns by buying much in a day, and by buying on days in a row.
class DialogChargePrivilegeConfirm : public ClosableDialog {
public:
    enum SELECT_TAB { TAB_CUMULATIVE, TAB_CONTINUITY };

    void OnEnabledScreen() override;

private:
    void ChangeTabScreen(SELECT_TAB tab);
    void showToday();
    static void OnClickedShopButton();

    CustomButton *mButtonOK, *mButtonClose, *mButtonShop, *mButtonNext, *mButtonPrev,
        *mButtonCumulativePrivilegeTab, *mButtonContinuityPrivilegeTab;
    CustomToggleGroup* mToggleGroup;
    PrismPurse mPurse;
    Label *mTextTodayRemainingTimeNum, *mTextTodayPurchasedPrismNum, *mTextContinuityChargeNum;
    Object *mCumulativeObject, *mContinuityObject;
    ChargePrivilegeRewardListScript* mListScript;
    WIDGETS(mButtonOK, mButtonClose, mButtonShop, mButtonNext, mButtonPrev,
            mButtonCumulativePrivilegeTab, mButtonContinuityPrivilegeTab, mToggleGroup, mPurse,
            mTextTodayRemainingTimeNum, mTextTodayPurchasedPrismNum, mTextContinuityChargeNum,
            mCumulativeObject, mContinuityObject, mListScript)
};

}  // namespace game
