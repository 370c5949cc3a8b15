#pragma once

#include <cstdint>
#include <span>

#include "base/Game.h"
#include "engine/layout/Template.h"

namespace game {

// So many of one item.
struct ItemGetParam {
    int32_t Id = 0, Count = 0;
};

// Fills a grid or a row with the icons of a few items; many belong into a list. The attribute names
// a template that is, or holds, an item icon:
//     <Grid id="mRewards" itemIcons="ItemIcon" columns="5" gap="16 16"/>
class ItemIconGrid : public Component {
public:
    TemplatePtr templateCityIconCellBase;
    bool hasPlainCounts = false;  // else pieces of a building are counted against how many it takes

    // In place of those before.
    void show(std::span<const ItemGetParam> items);
};

}  // namespace game
