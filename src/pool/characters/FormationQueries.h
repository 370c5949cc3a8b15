#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "pool/characters/CharacterQueries.h"
#include "pool/characters/FormationSlots.h"
#include "pool/core/PoolCore.h"

namespace game {

struct data_HenseiSlotData {
    int slotId = 0;
    int slotReleaseLevel = 0;
};

// A character that the player owns, and where she stands in a team.
struct data_HenseiVessamorData {
    std::optional<data_RoomVessamorData> vessamorData;
    int slotId = NOT_SET_SLOT_ID;
};

struct data_SlotVessamorData {
    std::optional<data_HenseiVessamorData> henseiData;  // nothing when the slot is empty
    bool isCenter = false;
};

// The three teams, and who stands in them.
class FormationQueries : public virtual PoolCore {
public:
    const std::vector<std::shared_ptr<data::teamrec>>& getHenseiData() const;

    // --- slots ---
    int getSlotReleaseLevel(int slotId) const;  // the player level that opens it; 0 without a rule
    std::array<data_HenseiSlotData, 5> getHenseiSlotData() const;  // slots 1 to 5
    std::array<data_SlotVessamorData, 5> getSlotVessamorData(HENSEI_TYPE type) const;

    // --- members ---
    // All characters of the player's, with what they wear.
    std::vector<data_HenseiVessamorData> getHenseiVessamorData(HENSEI_TYPE type) const;
    // Empty when nobody stands there.
    std::string getAgentIdByHenseiSlotId(HENSEI_TYPE type, int slotId) const;
    // NOT_SET_SLOT_ID when she isn't in that team.
    int getHenseiSlotId(HENSEI_TYPE type, const std::string& agentId) const;
    // In any of the teams.
    bool isAgentJoinTeam(const data::agentrec& agent) const;

    // --- who leads a team ---
    std::string GetVessamorAgentId(int teamId) const;  // empty when nobody does
    // Who stands in the centre, by place in the list of teams; 0 when nobody does. Her pictures are
    // default ones then.
    int32_t getCenterVessamorDataID(int teamtype) const;
    std::string getCenterVessamorGraphicPass(int teamtype) const;
    std::string getCenterVessamorIconGraphicPass(int teamtype) const;
    std::string getCenterVessamorGraIDa() const;
    // Of someone who leads in a battle.
    std::string getCurrentBattleCnterVessamorGraphicPass(const std::string& agentId) const;

private:
    const std::shared_ptr<data::teamrec>& teamOf(int type) const;
    const std::shared_ptr<data::agentrec>& centerOf(int place) const;
};

}  // namespace game
