/*
 * Walks the player's items and collects the ids of those whose master row names a character
 * without a player record, once the count held reaches the first entry of her awaken_piece_num.
 */
#include "pool/characters/CompleteHearts.h"

#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/ItemRecords.h"

namespace game {

std::vector<int32_t> listReleaseAgentItemId() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    std::vector<int32_t> pieces;
    for (const auto& item : pool.pooled(&data::responsebody::items)) {
        const auto* row = item ? pool.getSDItemData(item->item_id) : nullptr;
        if (!row || row->agent_for <= 0 || pool.getAgentrecData(row->agent_for)) continue;
        const auto* girl = pool.getSDAgentData(row->agent_for);
        // front() below needs at least one entry.
        if (!girl || girl->awaken_piece_num.empty()) continue;
        if (item->num >= girl->awaken_piece_num.front()) pieces.push_back(row->ID);
    }
    return pieces;
}

}  // namespace game
