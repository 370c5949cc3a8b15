/*
 * Runs the choice of a jewel from opening to closing. OnEnabledScreen takes over the argument and
 * hides the contents, loadStock asks the server for the items, and InitializedSceneObjects then
 * fills the list and the panel of the worn jewel. A pick or a detach ends in wear(), which sends
 * the change, reports a success to the opener and closes the dialog.
 */
#include "equipment/jewels/DialogEquipJewelSelect.h"

#include "characters/widgets/BeforeStatus.h"
#include "net/Call.h"
#include "pool/equipment/JewelQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogEquipJewelSelect::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogEquipJewelSelectParam>();
    if (!param) return close();
    mSlotId = param->slotId;
    mAgentId = param->agentId;
    mOnChangeJewel = param->onChangeJewel;
    // Captured before any request goes out, because wear() hands it to the callback as the status
    // before the change.
    mBeforeStatus = captureBeforeStatus(mAgentId);

    // Both panels and the list stay hidden until the reply is in, so that no contents are seen
    // that the stock hasn't confirmed yet.
    mTextCurrentEquipNone->object().setActive(false);
    mCanvasGroupCurrentEquipInfo->object().setActive(false);
    mItemListScript->object().setActive(false);
    showFilterState(false);

    closeWith({mButtonClose, mButtonOK});
    mButtonFilterSettings->onClick(shown(), [this] { OnClickedFilterSettings(); });
    mButtonDetach->onClick(shown(), [this] { OnClickedDetachButton(); });
    mItemListScript->OnChangeSelectJewel.on(shown(),
                                            [this](int32_t id) { OnChangeSelectJewel(id); });
    start(shown(), loadStock());
}

Routine<> DialogEquipJewelSelect::loadStock() {
    Reply reply = co_await call(NetworkManager::callItemList);
    reply ? InitializedSceneObjects() : close();
}

void DialogEquipJewelSelect::InitializedSceneObjects() {
    EquipJewelListScript& list = *mItemListScript;
    int32_t id = poolOf<JewelQueries>().getSlotEquipedJewelId(mAgentId, mSlotId);
    list.object().setActive(true);
    // All three ids start with the jewel in the slot, or 0 for an empty one. They must be set
    // before ChangeFilterSetting, which builds the rows from them: EquipedJewelId is left out and
    // SelectingJewelId decides the series that comes first.
    list.EquipedJewelId = list.SelectingJewelId = list.SelectedJewelId = id;
    ChangeFilterSetting({});

    // The one in the slot is counted on top of the number held: with 2 held, the panel shows 3.
    auto worn = list.describe(id, poolOf<PlayerQueries>().getItemHaveNum(id) + 1);
    mTextCurrentEquipNone->object().setActive(id == 0);
    mCanvasGroupCurrentEquipInfo->object().setActive(worn.has_value());
    if (worn) mEquipJewelCellCurrent->UpdateContent(*worn);
}

void DialogEquipJewelSelect::OpenFilterSettingDialog() {
    auto apply =
        whileThere(this, [this](const JewelFilters& filters) { OnSelectedFilterType(filters); });
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogJewelFilterSetting,
        ArgumentDialogJewelFilterSettingParam{mFilterSettings, apply});
}

void DialogEquipJewelSelect::ChangeFilterSetting(const JewelFilters& filters) {
    mFilterSettings = filters;
    showFilterState(!filters.empty());
    // Lets the current choice pass the new filter, whatever it raises. This has to precede the
    // update, which reads SelectedJewelId.
    mItemListScript->SelectedJewelId = mItemListScript->SelectingJewelId;
    UpdateJewelList(false);
}

void DialogEquipJewelSelect::showFilterState(bool isFiltered) {
    mToggleButton->setOn(isFiltered);
    mTextAppliedFilter->setText(
        TextManager::instance().Get(isFiltered ? "APPLIED_FILTER" : "FILTER_SETTING"));
    mTextAppliedFilter->setColor(isFiltered ? Color{1, 1, 1, 1} : TextManager::DefaultTextColor);
}

void DialogEquipJewelSelect::UpdateJewelList(bool isSelected) {
    mItemListScript->DataListUpdate(mFilterSettings, isSelected);
}

// A pick is carried out at once, without a further question. The detach button comes through here
// too, with 0.
void DialogEquipJewelSelect::OnChangeSelectJewel(int32_t jewelId) {
    mItemListScript->SelectingJewelId = jewelId;
    OnClickedDecideButton();
}

Routine<> DialogEquipJewelSelect::wear(int32_t jewelId) {
    Reply reply = co_await (jewelId == 0 ? call(NetworkManager::callJewelDetach, mAgentId, mSlotId)
                                         : call(NetworkManager::callJewelAttach, mAgentId, mSlotId,
                                                std::to_string(jewelId)));
    // The callback runs only after a success and before close(). A failed request closes the
    // dialog as well, but the opener hears nothing.
    if (reply && mOnChangeJewel) mOnChangeJewel(mBeforeStatus);
    close();
}

void DialogEquipJewelSelect::OpenTextMessageDialog(std::string message) {
    showTextMessage({std::move(message), true});
}

}  // namespace game
