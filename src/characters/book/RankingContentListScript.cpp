/*
 * Makes the rows of a ranking by formula and draws them. DataListSetByCount works out rank,
 * previous rank, ratio and status from the row's index alone, and UpdateContent shows the one
 * marker that fits the status.
 */
#include "characters/book/RankingContentListScript.h"

#include "shell/text/TextManager.h"

namespace game {

using enum RankingContentCellData::RANKING_STATUS;

void RankingContentCell::UpdateContent(const RankingContentCellData& row) {
    mTextVessamorName->setText(row.mVessamorName);
    mTextActivityRatio->setText(TextManager::instance().GetConbineText(
        "RANKING_DIALOG_006", {TextValue(row.mThisTimeRatio).in("F2")}));
    mTextRank->setText(std::to_string(row.mThisTimeRank));
    // Only the distance: from 9 to 1 and from 1 to 9 both give 8, and the arrow tells the
    // direction.
    mTextVariationNum->setText(std::to_string(std::abs(row.mThisTimeRank - row.mLastTimeRank)));
    mTextVariationNum->object().setActive(row.mRankingStatus == UP || row.mRankingStatus == DOWN);
    mRankUpObject->setActive(row.mRankingStatus == UP);
    mRankDownObject->setActive(row.mRankingStatus == DOWN);
    mRankEvenObject->setActive(row.mRankingStatus == EVEN);
    mNewRankObject->setActive(row.mRankingStatus == NEW);
}

void RankingContentListScript::DataListSetByCount(int count) {
    // Indexed by mListRankingType, so the order has to follow RANKING_TYPE.
    constexpr const char* kNames[] = {"PVPランキング{0}位ゆらべに名",
                                      "GVGランキング{0}位ゆらべに名",
                                      "レイドランキング{0}位ゆらべに名"};
    std::vector<RankingContentCellData> rows;
    for (int i = 0; i < count; ++i) {
        // Index 0 gives rank 1 after 9, which is UP; index 4 gives 5 after 5, EVEN; index 5 gives
        // 6 after 4, DOWN. The ratio drops from 100 by 10 a row, so it would turn negative from
        // the twelfth row on.
        int rank = i + 1, last = 9 - i;
        auto ratio = static_cast<float>(10 * i);
        rows.push_back({rank < last ? UP : (rank > last ? DOWN : EVEN), rank,
                        formatText(kNames[mListRankingType], {rank}), rank, last, 100 - ratio,
                        ratio});
    }
    SetUpScroll(std::move(rows));
}

}  // namespace game
