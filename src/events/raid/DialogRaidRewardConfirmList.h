#pragma once

#include "common/icons/ItemIconGrid.h"
#include "events/raid/RaidParts.h"
#include "pool/battles/RaidQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/SteeredList.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

struct RaidRewardRankingContentCellData {
    int32_t RankMin = 0, RankMax = 0;
    std::vector<ItemGetParam> ListItems;
};

// A range of ranks, with all that they get.
class RaidRewardRankingContentCell : public QmrListViewCell<RaidRewardRankingContentCellData> {
public:
    void UpdateContent(const RaidRewardRankingContentCellData& itemData) override;

private:
    RankBadge* mRank;
    ItemIconGrid* mGrid;
    WIDGETS(mRank, mGrid)
};

// A row for each ranking reward; a rank gets those of the lower ones, too.
class RaidRewardConfirmItemList : public SteeredList<RaidRewardRankingContentCellData> {
public:
    void UpdateList(const std::vector<RaidQueries::RaidReward>& listRaidReward);
};

// What a raid can bring, a tab for each way to earn it. Its argument is an
// ArgumentDialogRaidRewardConfirmList.
class DialogRaidRewardConfirmList : public ClosableDialog {
public:
    enum RAIDREWARDTAB {
        RAIDREWARD_ATTACK,
        RAIDREWARD_DEFEAT,
        RAIDREWARD_DISCOVER,
        RAIDREWARD_RANKING,
        RAIDREWARD_TAB_INIT = RAIDREWARD_ATTACK,
    };

    void OnEnabledScreen() override;

private:
    void ChangeTabScreen(int tab);

    ArgumentDialogRaidRewardConfirmList param;

    CustomButton *mButtonClose, *mButtonOK, *mButtonOutView;
    CustomButton *mButton_Tab_1, *mButton_Tab_2, *mButton_Tab_3, *mButton_Tab_4;
    CustomToggleGroup* togglegroup;
    Object *mImageFrame, *mRankingRewardView;
    ItemIconGrid* mIcons;
    Label *textExplainTitle, *textExplainBody;
    RaidRewardConfirmItemList* listScriptRanking;
    WIDGETS(mButtonClose, mButtonOK, mButtonOutView, mButton_Tab_1, mButton_Tab_2, mButton_Tab_3,
            mButton_Tab_4, togglegroup, mImageFrame, mRankingRewardView, mIcons, textExplainTitle,
            textExplainBody, listScriptRanking)
};

}  // namespace game
