/*
 * Derives picture names from an agent id by reducing it to a number within its last four digits.
 */
#include "common/icons/FavouriteIcon.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "pool/core/Values.h"

namespace game {
namespace {

int32_t numberOf(std::string agent_id) {
    // "a10023" becomes 10023 and then 23, which gives "23" and "10_0023_0401"; a remainder of 0
    // becomes 1.
    std::erase(agent_id, 'a');
    return std::max(toNumber(agent_id) % 10000, 1);
}

}  // namespace

std::string GetGraId(std::string agent_id) {
    int32_t number = numberOf(std::move(agent_id));
    return formatText("{0:D2}", {number <= 99 ? number : 1});
}

std::string GetIconAssetPath(std::string like_musume) {
    int32_t number = numberOf(std::move(like_musume));
    return AppDefine::GetResourceURL_VessamorIconByAssetID(formatText("10_{0:D4}_0401", {number}));
}

}  // namespace game
