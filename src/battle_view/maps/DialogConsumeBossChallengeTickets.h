/*
 * The dialog fills in the open parts of CountPicker for payment with an item: the limit, the
 * display and the confirmation.
 */
#pragma once

#include "battle_view/maps/CountPicker.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct ArgumentDialogConsumeBossChallengeTicketsParam {
    std::function<void()> onCompletedConsume;
};

// Turns tickets into challenges of bosses.
class DialogConsumeBossChallengeTickets : public CountPicker {
public:
    void OnEnabledScreen() override;
    void OnClickedYesButton() override;

private:
    int32_t most() const override;
    // Called by setCount with the clamped count, also when the stock changes while the dialog is
    // open.
    void showCount(int32_t count) override { UpdateConsumeNum(count); }
    void UpdateConsumeNum(int32_t count);

    Label *mTextHaveTicketsNum, *mTextConsumeTicketsNum;
    PictureSlot* mTicketIcon;
    WIDGETS(mTextHaveTicketsNum, mTextConsumeTicketsNum, mTicketIcon)

    int32_t mTicketItemId = -1;
};

}  // namespace game
