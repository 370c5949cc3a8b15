#pragma once

#include "shop/charge/ChargeProductList.h"

namespace game {

// Her VIP level, and her prisms, the paid ones apart from the free.
struct PrismPurse {
    Label *mTextCurrentVipLevelNum, *mTextPaidPrismNum, *mTextFreePrismNum;
    WIDGETS(mTextCurrentVipLevelNum, mTextPaidPrismNum, mTextFreePrismNum)

    void clear() const;
    void show() const;
};

// Where prisms and packs are sold, on the charge screen and in the shop hub alike: the products,
// what the next VIP level takes and brings, and the ways to the privileges and the legal notes.
class ChargeCounter : public Component {
public:
    void onStart() override;
    void clearStatus();
    void UpdateStatus();
    ChargeProductListScript& list() const { return *mListScript; }

private:
    CustomButton *mButtonImportantSubjects, *mButtonVipPrivilegeConfirm,
        *mButtonChargePrivilegeConfirm, *mButtonNext, *mButtonPrev;
    Label *mTextNeedMoneyForNextRank, *mTextVipLevelMax, *mTextFeatureMessage,
        *mTextLevelMaxMessage;
    ChargeProductListScript* mListScript;
    WIDGETS(mButtonImportantSubjects, mButtonVipPrivilegeConfirm, mButtonChargePrivilegeConfirm,
            mButtonNext, mButtonPrev, mTextNeedMoneyForNextRank, mTextVipLevelMax,
            mTextFeatureMessage, mTextLevelMaxMessage, mListScript)
};

}  // namespace game
