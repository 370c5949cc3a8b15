/*
 * Fills the dialog's list from the pool's group records, one row for each, whenever the dialog is
 * shown. Each cell then picks its texts and pictures from its row alone.
 */
#include "events/gvg/top/DialogGvgGroupRecord.h"

#include <algorithm>

#include "shell/text/TextManager.h"

namespace game {

void GvgGroupRecordCell::UpdateContent(const GvgGroupRecordCellData& itemData) {
    using enum VersusQueries::GVG_BATTLE_RESULT;
    const TextManager& texts = TextManager::instance();
    mTextDay->setText(texts.GetConbineText("DAY_NUMBER_V", {itemData.mDay}));
    mTextVsGroupName->setText(texts.GetConbineText(
        itemData.mGroupName.empty() ? "VS_NOT_MATCHING" : "VS_MATCHING_V", {itemData.mGroupName}));
    // NONE means the day has no result yet, so the result's parts give way to the notice shown
    // before a battle.
    mBattleResultObject->setActive(itemData.mResult != NONE);
    mBeforeBattleObject->setActive(itemData.mResult == NONE);
    mWinObject->setActive(itemData.mResult == WIN);
    mLoseObject->setActive(itemData.mResult == LOSE);
    mTextMvpPlayerName->setText(itemData.mMvpName);
}

void GvgGroupRecordListScript::UpdateList() {
    std::vector<GvgGroupRecordCellData> rows;
    for (const auto& record : poolOf<VersusQueries>().getGvgGroupRecordData())
        rows.push_back({record.day, record.group.name, record.mvpName, record.result});
    // The cells are shown in this order; records of the same day keep the order they had in the
    // pool.
    std::ranges::stable_sort(rows, {}, &GvgGroupRecordCellData::mDay);
    showFromTop(std::move(rows));
}

void DialogGvgGroupRecord::OnEnabledScreen() {
    mListScript->UpdateList();
    closeWith({mButtonClose, mButtonOK});
}

}  // namespace game
