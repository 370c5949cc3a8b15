/*
 * Turns an id into the address of an icon, by way of a four-digit number.
 */
#include "social/guild/FavouriteIcon.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "pool/core/Values.h"

namespace game {

std::string GetIconAssetPath(std::string like_musume) {
    std::erase(like_musume, 'a');
    // Keeps the last four digits, but at least 1: "a120012" becomes 120012, then 12, and is
    // written as 10_0012_0401.
    int32_t number = std::max(toNumber(like_musume) % 10000, 1);
    return AppDefine::GetResourceURL_VessamorIconByAssetID(formatText("10_{0:D4}_0401", {number}));
}

}  // namespace game
