#pragma once

#include <cstdint>

#include "engine/records/Fields.h"

namespace game::data {

// So many of an item.
struct ItemCount {
    std::int32_t item_id = 0;
    std::int32_t item_num = 0;
    FIELDS(item_id, item_num)
};

// So many of an item of one type.
struct TypedItemCount {
    std::int32_t item_type = 0;
    std::int32_t item_id = 0;
    std::int32_t item_num = 0;
    FIELDS(item_type, item_id, item_num)
};

}  // namespace game::data
