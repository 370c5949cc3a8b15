/*
 * Lets the player set how many parts of one kind to sell, from none to all that are held, and
 * passes the kind and the number to the confirmation.
 */
#include "equipment/selling/DialogEquipPartsChangeSellNumber.h"

#include "equipment/selling/DialogEquipPartsSellConfirm.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogEquipPartsChangeSellNumber::OnEnabledScreen() {
    const auto* part = argument<EquipPartsSellItemCellData>();
    if (!part) return close();
    // Kept for the later decision, together with the reference to the list that is to be told of
    // the sale.
    mItemData = *part;
    mItemIcon->UpdateContent(std::to_string(part->mItemId), part->mCount,
                             CityIconCellBase::ICONDISPLAYPATTERN_PARTSSELECT);
    // Starts at 0, so the Decide button is disabled until a number is set.
    mStepper->set(0, 0, part->mCount);
    UpdateChangeNumButton();

    StockDialog::OnEnabledScreen();
    mStepper->onChange(shown(), [this](int) { UpdateChangeNumButton(); });
    mButtonDecide->onClick(shown(), [this] { OnDecideConsumeNumber(); });
}

void DialogEquipPartsChangeSellNumber::OnDecideConsumeNumber() {
    openOnce(ScreenName::DialogEquipPartsSellConfirm,
             ArgumentDialogEquipPartsSellConfirmParam{mItemData, mStepper->number()});
}

}  // namespace game
