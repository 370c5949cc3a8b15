#pragma once

#include "battle_view/maps/CountPicker.h"

namespace game {

struct ArgumentDialogPurchaseBossChallengeRightsParam {
    std::function<void()> onCompletedPurchase;
};

// Buys challenges of bosses with prisms, as many as the VIP level allows in a day.
class DialogPurchaseBossChallengeRights : public CountPicker {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override { mShortage.clear(); }
    void OnClickedYesButton() override;

private:
    int32_t most() const override;
    void showCount(int32_t count) override { UpdatePurchaseNum(count); }
    void UpdatePurchaseNum(int32_t count);

    Label *mTextAvailablePurchaseNumNote, *mTextPurchaseNum, *mTextConsumeCrystalNum;
    WIDGETS(mTextAvailablePurchaseNumNote, mTextPurchaseNum, mTextConsumeCrystalNum)

    int64_t mConsumeCrystalNum = 0;
    Bag mShortage;  // the question whether she wants more prisms
};

}  // namespace game
