#pragma once

#include "events/widgets/RankingWidgets.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct RaidDamageRankingContentCellData {
    int32_t Rank = 0;  // from 1
    std::string Uid, Name, LikeMusume;
    int32_t Level = 0, AttackCount = 0, ThisDamage = 0;
};

// A mayor, with what she has done in a raid.
class RaidDamageRankingContentCell : public QmrListViewCell<RaidDamageRankingContentCellData> {
public:
    void UpdateContent(const RaidDamageRankingContentCellData& itemData) override;

private:
    Object* mOwnRow;
    RankBadge* mRank;
    MayorFace* mVessamorIcon;
    Label *mTextName, *mTextLevel, *mTextAttackCount, *mTextDamage;
    WIDGETS(mOwnRow, mRank, mVessamorIcon, mTextName, mTextLevel, mTextAttackCount, mTextDamage)
};

// The best fifty of the raid that the player has chosen.
class RaidDamageRankingContentListScript : public QmrListView<RaidDamageRankingContentCellData> {
public:
    void UpdateList();
    int GetListCount() const { return getCellDataCount(); }
};

// Who has done most in that raid.
class DialogRaidDamageRanking : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *mButtonClose, *mButtonOK, *mButtonOutView;
    RaidDamageRankingContentListScript* mListViewRanking;
    WIDGETS(mButtonClose, mButtonOK, mButtonOutView, mListViewRanking)
};

}  // namespace game
