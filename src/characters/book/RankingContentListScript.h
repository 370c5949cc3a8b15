#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct RankingContentCellData {
    enum RANKING_TYPE { PVP, GVG, RAID };
    enum RANKING_STATUS { NEW, UP, DOWN, EVEN };

    RANKING_STATUS mRankingStatus = NEW;
    int32_t mVessamorId = 0;
    std::string mVessamorName;
    int32_t mThisTimeRank = 0, mLastTimeRank = 0;
    float mThisTimeRatio = 0, mLastTimeRatio = 0;  // percent
};

// A girl's place in a ranking, and how it has moved.
class RankingContentCell : public QmrListViewCell<RankingContentCellData> {
public:
    void UpdateContent(const RankingContentCellData& row) override;

private:
    Object *mRankUpObject, *mRankDownObject, *mRankEvenObject, *mNewRankObject;
    Label *mTextVessamorName, *mTextActivityRatio, *mTextRank, *mTextVariationNum;
    WIDGETS(mRankUpObject, mRankDownObject, mRankEvenObject, mNewRankObject, mTextVessamorName,
            mTextActivityRatio, mTextRank, mTextVariationNum)
};

// One ranking. No server has these, so its rows are samples.
class RankingContentListScript : public QmrListView<RankingContentCellData> {
public:
    RankingContentCellData::RANKING_TYPE mListRankingType = RankingContentCellData::PVP;

    void UpdateList() { DataListSetByCount(10); }
    void DataListSetByCount(int count);
    int GetListCount() const { return getCellDataCount(); }
};

}  // namespace game
