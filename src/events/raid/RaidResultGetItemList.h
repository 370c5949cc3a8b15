#pragma once

#include "meta/rewards/LeftedResultGetItemList.h"
#include "pool/samples/SampleQueries.h"
#include "records/replies/ItemRecords.h"

namespace game {

// The items of a raid, as that question of the pool gives them: they are samples.
template <auto query>
class RaidItemList : public LeftedResultGetItemList {
public:
    void DataListUpdate() {
        std::vector<data::info_pass_item> items;
        for (const auto& record : query()) {
            data::info_pass_item& item = items.emplace_back();
            item.item_id = record->item_id;
            item.num = record->num;
        }
        show(items);
    }
};
using RaidResultGetItemList = RaidItemList<&SampleQueries::getRaidResultGetItemAll>;
using RaidAttackResultGetItemList = RaidItemList<&SampleQueries::getRaidAttackResultGetItemAll>;

}  // namespace game
