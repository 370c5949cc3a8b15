#pragma once

#include "base/formats/TextFormat.h"
#include "common/icons/CityIconCellBase.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/NumberStepper.h"

namespace game {

// Asks how many of something she wants, and shows what they cost together.
class ExchangeDialog : public ClosableDialog {
public:
    static constexpr int EXCHANGE_NUM_MIN = 1;

protected:
    struct Offer {
        std::string name;
        int32_t itemId = 0, num = 0;  // what one unit gives
        int32_t price = 0;
        int32_t mAvailableMaxNum = 0;
    };
    void present(const Offer& offer, Label& total);
    void show(const Offer& offer);  // with the count that she has chosen, if it can be had

private:
    int32_t cost() const;
    void UpdateNumTexts() { mTotal->setText(withCommas(cost())); }
    void OnDecideExchange() { start(life(), exchange(mStepper->number(), cost())); }
    Routine<> exchange(int32_t count, int32_t total);
    // False: it has failed.
    virtual Routine<bool> SendMaterialExchange(int32_t count, int32_t total) = 0;
    // Shows price, limit and stock anew from the pool; false when it isn't offered any more.
    virtual bool readAgain() = 0;

    CustomButton *mButtonDecide, *mButtonCancel;
    Label* mTextProductName;
    CityIconCellBase* mImageItemIcon;
    NumberStepper* mStepper;
    WIDGETS(mButtonDecide, mButtonCancel, mTextProductName, mImageItemIcon, mStepper)

    int32_t mPrice = 0;
    Label* mTotal = nullptr;
};

}  // namespace game
