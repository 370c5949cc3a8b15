#pragma once

#include <string>

#include "common/icons/VessamorImageBase.h"
#include "events/widgets/RankingWidgets.h"
#include "pool/battles/VersusQueries.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct PvpRankingContentCellData {
    int32_t mVessamorGraID = 0;  // her favourite
    int32_t mLevel = 0;
    std::string mName;
    int32_t mTotalPower = 0, mRate = 0, mRank = 0;
    std::string mUid;
};

// A mayor in a VS ranking. A tap opens her card.
class PvpRankingContentCell : public QmrListViewCell<PvpRankingContentCellData> {
public:
    void onStart() override;
    void UpdateContent(const PvpRankingContentCellData& row) override;
    void OnPointerClick() { openMayorCard(mUid); }

private:
    std::string mUid;

    CustomButton* mButtonRow;
    Object* mOwnRow;
    VessamorImageBase* mVessamorIcon;
    RankBadge* mImageRank;
    Label *mTextName, *mTextLevel, *mTextTotalPower, *mTextRate;
    WIDGETS(mButtonRow, mOwnRow, mVessamorIcon, mImageRank, mTextName, mTextLevel, mTextTotalPower,
            mTextRate)
};

// The best mayors, or those around the player.
class PvpRankingContentListScript : public QmrListView<PvpRankingContentCellData> {
public:
    Ref<Object> nothingViewObject;

    void DataListSet(VersusQueries::PVPTOP_TAB tab);
    int GetListCount() const { return getCellDataCount(); }

private:
    int rowAboveThePlayer(const std::vector<PvpRankingContentCellData>& rows) const;
};

struct PvpRewardContentCellData {
    std::string mCondition, mWinReward, mLoseReward;
};

// What a VS live brings at some ranks, or the table's head.
class PvpRewardContentCell : public QmrListViewCell<PvpRewardContentCellData> {
public:
    void UpdateContent(const PvpRewardContentCellData& row) override;

private:
    Object* mRule;
    Label *mTextCondition, *mTextWinReward, *mTextLoseReward;
    WIDGETS(mRule, mTextCondition, mTextWinReward, mTextLoseReward)
};

// The points for a win and for a loss, by rank.
class PvpRewardContentListScript : public QmrListView<PvpRewardContentCellData> {
public:
    void UpdateList();
    int GetListCount() const { return getCellDataCount(); }
};

void registerPvpLists(LayoutLoader& layouts);

}  // namespace game
