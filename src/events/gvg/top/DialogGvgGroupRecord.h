#pragma once

#include "pool/battles/VersusQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct GvgGroupRecordCellData {
    int mDay = 0;
    std::string mGroupName, mMvpName;  // the rival; the day's best player
    VersusQueries::GVG_BATTLE_RESULT mResult{};
};

// One day of the event.
class GvgGroupRecordCell : public QmrListViewCell<GvgGroupRecordCellData> {
public:
    void UpdateContent(const GvgGroupRecordCellData& itemData) override;

private:
    Object *mBattleResultObject, *mBeforeBattleObject, *mWinObject, *mLoseObject;
    Label *mTextDay, *mTextVsGroupName, *mTextMvpPlayerName;
    WIDGETS(mBattleResultObject, mBeforeBattleObject, mWinObject, mLoseObject, mTextDay,
            mTextVsGroupName, mTextMvpPlayerName)
};

// The days in their order.
class GvgGroupRecordListScript : public QmrListView<GvgGroupRecordCellData> {
public:
    void UpdateList();
    int GetListCount() const { return getCellDataCount(); }
};

// How the player's group has done, day by day.
class DialogGvgGroupRecord : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *mButtonClose, *mButtonOK;
    GvgGroupRecordListScript* mListScript;
    WIDGETS(mButtonClose, mButtonOK, mListScript)
};

}  // namespace game
