/*
 * Turns the ranking of the pool's `marshaling` record into list rows, and each row into the texts
 * and pictures of one cell. Opening the dialog binds its closing buttons and then has the list
 * build itself from whatever the pool holds at that moment; nothing is asked of the server here.
 */
#include "events/raid/DialogRaidDamageRanking.h"

#include "common/icons/FavouriteIcon.h"
#include "engine/core/Log.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/RaidRecords.h"
#include "shell/text/TextManager.h"

namespace game {

void RaidDamageRankingContentCell::UpdateContent(const RaidDamageRankingContentCellData& itemData) {
    mOwnRow->setActive(itemData.Uid == poolOf<PlayerQueries>().getPlayerID());
    mRank->show(itemData.Rank);
    mVessamorIcon->show(itemData.Uid, GetIconAssetPath(itemData.LikeMusume));
    mTextName->setText(itemData.Name);
    mTextLevel->setText(text(itemData.Level));
    mTextAttackCount->setText(text(itemData.AttackCount));
    // Widened before `abs`, as the lowest 32-bit value has no positive twin in 32 bits.
    mTextDamage->setText(TextManager::longToStringComma(std::abs(int64_t{itemData.ThisDamage})));
}

void RaidDamageRankingContentListScript::UpdateList() {
    constexpr size_t kMostRows = 50;
    const auto& raid = poolOf<PoolCore>().getPoolResult().marshaling;
    std::vector<RaidDamageRankingContentCellData> rows;
    // Without a record the loop ends at once and an empty list is shown. The rank is the place in
    // the reply, so its order counts: entry 0 becomes rank 1.
    for (size_t i = 0; raid && i < std::min(raid->ranking.size(), kMostRows); ++i) {
        const data::ranking& entry = raid->ranking[i];
        rows.push_back({static_cast<int32_t>(i) + 1, entry.uid, entry.name, entry.like_musume,
                        entry.level, entry.attack, entry.damage});
    }
    showFromTop(std::move(rows));
}

void DialogRaidDamageRanking::OnEnabledScreen() {
    closeWith({mButtonClose, mButtonOK}, mButtonOutView);
    mListViewRanking->UpdateList();
}

}  // namespace game
