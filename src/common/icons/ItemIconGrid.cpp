/*
 * Rebuilds the icons below its object from a list of items, choosing for each how its count is
 * written.
 */
#include "common/icons/ItemIconGrid.h"

#include "common/icons/CityIconCellBase.h"
#include "pool/player/PlayerQueries.h"

namespace game {

void ItemIconGrid::show(std::span<const ItemGetParam> items) {
    // Clears whatever lies below this object, so nothing else should be placed there.
    object().destroyChildren();
    for (const ItemGetParam& item : items) {
        std::string id = std::to_string(item.Id);
        // Only the item's type, looked up by id, tells a building piece from the rest.
        bool isPiece = poolOf<PlayerQueries>().getItemIconDataByItemID(id).type ==
                       PlayerQueries::ITEMTYPE_EQUIP_PIECE;
        auto& icon = *templateCityIconCellBase->instantiate(object()).find<CityIconCellBase>();
        icon.UpdateContent(id, item.Count,
                           isPiece && !hasPlainCounts ? CityIconCellBase::ICONDISPLAYPATTERN_WITHMAX
                                                      : CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    }
}

}  // namespace game
