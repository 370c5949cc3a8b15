/*
 * Answers which character stands in which place of a team, and which pictures and data go with
 * her. Callers speak in slots while the team record lists positions, so lookups convert between
 * the two before they touch the list from1. Teams are reached in two ways: teamOf takes a team
 * type and finds the record by its key, while centerOf takes a place in the pooled list. The
 * getters for the centre's pictures start from centerOf.
 */
#include "pool/characters/FormationQueries.h"

#include <algorithm>

#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"

namespace game {
namespace {

// Positions count from 1 and the list from 0: slot 1 is position 3, so the centre is entry 2. The
// subtraction is done in 64 bits, where no int can overflow.
const std::string& memberAt(const data::teamrec& team, int position) {
    return valueAt(team.agent_ids.from1, int64_t{position} - 1);
}

}  // namespace

const std::vector<std::shared_ptr<data::teamrec>>& FormationQueries::getHenseiData() const {
    return pooled(&data::responsebody::teams);
}

// The key is the server's number as text, so TYPE_RAID, which is 1, looks up "2".
const std::shared_ptr<data::teamrec>& FormationQueries::teamOf(int type) const {
    return pooledRecord<&data::responsebody::teams>(std::to_string(type + 1));
}

// --- slots ---

int FormationQueries::getSlotReleaseLevel(int slotId) const {
    // The rules are keyed by position, so slot 1 asks for "team/pos3".
    return all().getPermission("team/pos" + std::to_string(GetPosIdBySlotId(slotId)));
}

std::array<data_HenseiSlotData, 5> FormationQueries::getHenseiSlotData() const {
    std::array<data_HenseiSlotData, 5> slots;
    for (int id = 1; id <= 5; ++id) slots[id - 1] = {id, getSlotReleaseLevel(id)};
    return slots;
}

std::array<data_SlotVessamorData, 5> FormationQueries::getSlotVessamorData(HENSEI_TYPE type) const {
    std::array<data_SlotVessamorData, 5> slots;
    for (int id = 1; id <= 5; ++id) {
        data_SlotVessamorData& slot = slots[id - 1];
        // Set before the checks below, so an empty centre slot is still marked as the centre.
        slot.isCenter = id == CENTER_SLOT_ID;
        std::string agent = getAgentIdByHenseiSlotId(type, id);
        // Whoever is listed twice stands at the first place only.
        if (agent.empty() || getHenseiSlotId(type, agent) != id) continue;
        if (auto view = all().getRoomVessamorData(agent, true)) {
            slot.henseiData = data_HenseiVessamorData{std::move(view), id};
        }
    }
    return slots;
}

// --- members ---

std::vector<data_HenseiVessamorData> FormationQueries::getHenseiVessamorData(
    HENSEI_TYPE type) const {
    std::vector<data_HenseiVessamorData> characters;
    for (const auto& agent : pooled(&data::responsebody::agents)) {
        // A character without a view still gets an entry, with no data and NOT_SET_SLOT_ID.
        auto view = all().getRoomVessamorData(agent->agent_id, true);
        int slotId = view ? getHenseiSlotId(type, agent->agent_id) : NOT_SET_SLOT_ID;
        characters.push_back({std::move(view), slotId});
    }
    return characters;
}

std::string FormationQueries::getAgentIdByHenseiSlotId(HENSEI_TYPE type, int slotId) const {
    const auto& team = teamOf(type);
    return team ? memberAt(*team, GetPosIdBySlotId(slotId)) : "";
}

int FormationQueries::getHenseiSlotId(HENSEI_TYPE type, const std::string& agentId) const {
    const auto& team = teamOf(type);
    if (!team) return NOT_SET_SLOT_ID;
    const auto& members = team->agent_ids.from1;
    // The search runs by position, not by slot, so an id listed at positions 1 and 3 gives slot 4
    // and not slot 1.
    auto found = std::ranges::find(members, agentId);
    if (found == members.end()) return NOT_SET_SLOT_ID;
    return GetSlotIdByPosId(static_cast<int>(found - members.begin()) + 1);
}

bool FormationQueries::isAgentJoinTeam(const data::agentrec& agent) const {
    return std::ranges::any_of(getHenseiData(), [&](const auto& team) {
        return std::ranges::count(team->agent_ids.from1, agent.agent_id) > 0;
    });
}

// --- who leads a team ---

std::string FormationQueries::GetVessamorAgentId(int teamId) const {
    const auto& team = teamOf(teamId);
    // The leader's position comes from the record itself here, whereas centerOf reads the fixed
    // centre slot.
    return team ? memberAt(*team, team->agent_ids.center) : "";
}

const std::shared_ptr<data::agentrec>& FormationQueries::centerOf(int place) const {
    const auto& team = valueAt(getHenseiData(), place);
    return all().getAgentrecData(team ? memberAt(*team, GetPosIdBySlotId(CENTER_SLOT_ID)) : "");
}

int32_t FormationQueries::getCenterVessamorDataID(int teamtype) const {
    const auto& center = centerOf(teamtype);
    return center ? center->data_id : 0;
}

std::string FormationQueries::getCenterVessamorGraphicPass(int teamtype) const {
    return all().getVessamorStandGraphicPass(getCenterVessamorDataID(teamtype));
}

std::string FormationQueries::getCenterVessamorIconGraphicPass(int teamtype) const {
    return all().getFavoriteVessamorByVessamorID(getCenterVessamorDataID(teamtype));
}

std::string FormationQueries::getCenterVessamorGraIDa() const {
    // Only the first team in the list counts, and "01" stands in when it has no centre or there is
    // no view of her.
    const auto& center = centerOf(0);
    auto view = center ? all().getRoomVessamorData(center->agent_id, false) : std::nullopt;
    return view ? view->graID : "01";
}

std::string FormationQueries::getCurrentBattleCnterVessamorGraphicPass(
    const std::string& agentId) const {
    if (agentId.empty()) return "";
    // An unknown id goes on with data id 0, unlike an empty one, which gets an empty path.
    const auto& agent = all().getAgentrecData(agentId);
    return all().getVessamorStandGraphicPass(agent ? agent->data_id : 0);
}

}  // namespace game
