#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <tuple>
#include <vector>

#include "base/settings/TemporarilySaved.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/core/SortByKey.h"

namespace game {

// What a character is sorted by; nothing for a type that there isn't.
std::optional<int64_t> sortKeyOf(const data_RoomVessamorData& view, VESSAMOR_SORT_TYPE type);

// Who comes first among equals, in both orders.
enum class SortTie { DataId, AgentIdText };

// Sorts records of any kind; `viewOf` gives a record's data_RoomVessamorData by reference.
template <class T>
void sortCharacters(std::vector<T>& list, VESSAMOR_SORT_TYPE type, SORT_ORDER order, SortTie tie,
                    auto viewOf) {
    sortByKey(list, [&](const T& record) {
        const data_RoomVessamorData& view = std::invoke(viewOf, record);
        int64_t key = sortKeyOf(view, type).value_or(0);
        bool isByText = tie == SortTie::AgentIdText;
        return std::tuple(order == SORT_ORDER_ASCENDING ? key : ~key, isByText ? 0 : view.dataId,
                          std::string_view(isByText ? view.agentId.c_str() : ""));
    });
}

// Everybody whom the player has, in the pool's order. With isAll, counting what they wear.
std::vector<data_RoomVessamorData> ownedCharacters(bool isAll);
// The same with what they wear, in the order that the player has chosen.
std::vector<data_RoomVessamorData> sortedCharacters(SortTie tie);

}  // namespace game
