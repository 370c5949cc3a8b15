/*
 * Shows the result of a combine, either one building or a list of them, chosen by the quantity
 * type in the argument. The argument is the one the confirm dialog was given, and leaving leads
 * back through the parts list.
 */
#include "equipment/combining/DialogEquipPartsCombineComplete.h"

#include "equipment/combining/DialogEquipPartsCombineConfirm.h"
#include "equipment/combining/DialogEquipPartsCombineSelect.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogEquipPartsCombineComplete::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogEquipPartsCombineConfirmParam>();
    if (!param) return close();
    const TextManager& texts = TextManager::instance();
    bool isBulk = param->QuantityType == EquipPartsQuantityType::Bulk;
    objEquipParam.whole->setActive(!isBulk);
    imageListBg->setActive(isBulk);
    mTextTitle->setText(
        texts.Get(isBulk ? "COMBINE_PIECE_COMPLETE_BULK" : "COMBINE_PIECE_COMPLETE"));

    if (isBulk) {
        // The argument holds no counts of combines; the confirm dialog does, and it is still open
        // beneath this one. Without it the list is shown empty.
        auto* confirm = ScreenManager::Instance().GetScreen<DialogEquipPartsCombineConfirm>(
            ScreenName::DialogEquipPartsCombineConfirm);
        listScript->DataListUpdate(confirm ? confirm->ListEquipPartsCombineNum()
                                           : std::vector<EquipPartsCombineNum>());
        mTextCombineMessage1->setText(texts.Get("COMBINE_PIECE_COMPLETE_MESSAGE_1_BULK"));
    } else if (objEquipParam.show(*param, CityIconCellBase::ICONDISPLAYPATTERN_COUNT)) {
        // The name is read back from the label, so this works only after show() has filled the
        // panel.
        mTextCombineMessage1->setText(texts.GetConbineText(
            "COMBINE_PIECE_COMPLETE_MESSAGE_1_V", {objEquipParam.facts.mTextName->text()}));
    } else {
        return close();
    }
    StockDialog::OnEnabledScreen();
    mButtonYes->onClick(shown(), [this] { OnClickYesButton(); });
}

void DialogEquipPartsCombineComplete::OnClickNoButton() {
    // The whole stack goes first, this dialog included, and no member is used afterwards. The
    // parts list, if open, then refreshes itself and may close too.
    removeDialogs({ScreenName::DialogEquipPartsCombineConfirm, ScreenName::DialogEquipPartsBulkSell,
                   ScreenName::DialogEquipPartsCombineComplete});
    auto* select = ScreenManager::Instance().GetScreen<DialogEquipPartsCombineSelect>(
        ScreenName::DialogEquipPartsCombineSelect);
    if (select) select->OnCompletedPartsBulkCombine();
}

}  // namespace game
