/*
 * Gathers the player's characters as view records and sorts them by the type and order held in
 * TemporarilySaved. sortedCharacters takes its records from ownedCharacters, and the template
 * sortCharacters then asks sortKeyOf for the number to compare.
 */
#include "characters/sort/CharacterSort.h"

#include "records/replies/CharacterRecords.h"

namespace game {

std::optional<int64_t> sortKeyOf(const data_RoomVessamorData& view, VESSAMOR_SORT_TYPE type) {
    const data_VessamorStatus& status = view.status;
    // Positions must match the values of VESSAMOR_SORT_TYPE: 0 gives the level, 1 getTime. A
    // negative type turns into a huge index and so yields nothing.
    const int64_t keys[] = {view.level,  view.getTime, status.totalPower, status.gdp,
                            status.farm, status.indu,  status.comm,       status.sat,
                            status.men,  status.off,   status.def};
    auto index = static_cast<size_t>(type);
    return index < std::size(keys) ? std::optional(keys[index]) : std::nullopt;
}

std::vector<data_RoomVessamorData> ownedCharacters(bool isAll) {
    const auto& pool = poolOf<CharacterQueries>();
    std::vector<data_RoomVessamorData> views;
    views.reserve(pool.getRoomVessamorDataList().size());
    for (const auto& agent : pool.getRoomVessamorDataList()) {
        // Null entries and those without a view are skipped, so the result can be shorter than the
        // pool's list.
        auto view = agent ? pool.getRoomVessamorData(agent->agent_id, isAll) : std::nullopt;
        if (view) views.push_back(std::move(*view));
    }
    return views;
}

std::vector<data_RoomVessamorData> sortedCharacters(SortTie tie) {
    auto views = ownedCharacters(true);
    sortCharacters(views, TemporarilySaved::VessamorSortType, TemporarilySaved::SortOrder, tie,
                   std::identity{});
    return views;
}

}  // namespace game
