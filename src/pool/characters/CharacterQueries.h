#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "pool/characters/FormationSlots.h"
#include "pool/characters/StatusBonuses.h"
#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Agent;
struct SD_Event_skill;
}  // namespace data
class Equip_CompareValuesAll;

struct data_VessamorStatus {
    int64_t totalPower = 0;
    int64_t farm = 0, indu = 0, comm = 0, gdp = 0, off = 0, def = 0, sat = 0, men = 0;
    bool operator==(const data_VessamorStatus&) const = default;
};

// What all buildings, or all jewels, that a character wears give her together.
struct data_TotalUpStatus {
    int64_t totalPower = 0;
    StatusBonuses listUpStatus;
};
using data_EquipBuildingTotalUpStatus = data_TotalUpStatus;
using data_EquipJewelTotalUpStatus = data_TotalUpStatus;

// A character that the player owns, as screens show her.
struct data_RoomVessamorData {
    std::string agentId;
    std::string Name;
    std::string graID;  // of the picture in which she stands
    int32_t dataId = 0;
    int32_t level = 0;
    int32_t exp = 0;
    int64_t getTime = 0;
    data_VessamorStatus status;
    int32_t awake = 0;
    int32_t piece = 0;                                   // so many of her pieces are there
    const data::SD_Event_skill* specialSkill = nullptr;  // of an event that is on
    bool isJoinTeam = false;                             // in any team

    bool IsSpecialSkill(HENSEI_TYPE type) const;  // it works in the battles of that team
};

// The characters that the player owns, and their strength.
class CharacterQueries : public virtual PoolCore {
public:
    static constexpr int64_t VESSAMOR_STATUS_MAX = 40000;

    // Whom the camp shows, by agent id.
    std::string SelectedJineiVessamorId = "0";
    // Whose new levels are being confirmed, and haven't been celebrated: from which level.
    std::map<std::string, int32_t> rising;
    void forgetPlayer() {
        SelectedJineiVessamorId = std::string("0");
        rising.clear();
    }

    const std::vector<std::shared_ptr<data::agentrec>>& getRoomVessamorDataList() const;
    // Null when the player doesn't have her.
    const std::shared_ptr<data::agentrec>& getAgentrecData(const std::string& agentId) const;
    const std::shared_ptr<data::agentrec>& getAgentrecData(int32_t dataId) const;
    std::string getVessamorName(int32_t dataId) const;
    bool isVessamorLevelUp() const;  // somebody's new level hasn't been celebrated yet

    // Nothing when the player doesn't have her. With isAll, the status counts what she wears.
    std::optional<data_RoomVessamorData> getRoomVessamorData(const std::string& agentId,
                                                             bool isAll) const;
    std::optional<data_RoomVessamorData> getRoomVessamorData(int32_t dataId) const;

    // --- strength; nothing without master data on her ---
    // Of herself alone.
    std::optional<data_VessamorStatus> getVessamorStatus(int32_t dataId, int32_t level,
                                                         int32_t awake) const;
    std::optional<data_VessamorStatus> getVessamorStatus(const data::agentrec& agent) const;
    // With what she wears.
    std::optional<data_VessamorStatus> getVessamorTotalStatus(const std::string& agentId) const;
    std::optional<data_VessamorStatus> getVessamorTotalStatus(const data::agentrec& agent) const;
    data_EquipBuildingTotalUpStatus getEquipBuildingTotalUpStatus(const std::string& agentId) const;
    data_EquipBuildingTotalUpStatus getEquipBuildingTotalUpStatus(
        const data::agentrec& agent) const;
    data_EquipJewelTotalUpStatus getEquipJewelTotalUpStatus(const std::string& agentId) const;
    data_EquipJewelTotalUpStatus getEquipJewelTotalUpStatus(const data::agentrec& agent) const;
    // A value on its way from level 1 to level 100. Type 1 rises early, others rise late.
    static int64_t calcVessamorStatus(int32_t min_param, int32_t max_param, int32_t level,
                                      int32_t type, float factor);
    // Of the eight values together; the awakening count raises it.
    static int64_t getTotalPower(const data_VessamorStatus& data, int32_t awaken);
    // The weakest buildings that she wears.
    Equip_CompareValuesAll checkAgentEquipsMin(const data::agentrec& agent) const;

    // --- skills ---
    std::vector<int32_t> getVessamorValidSkillIds(int32_t dataId, int32_t awake) const;
    // The one that she has during an event that is on; null when there is none.
    const data::SD_Event_skill* getSpecialSkillSDData(int32_t dataId) const;

    // --- the player's favourite ---
    std::string getFavoriteVessamorID() const;           // empty when none has been chosen
    int32_t getFavoriteVessamorDataID() const;           // else that of the first team's centre
    std::string getFavoriteVessamorGraphicPass() const;  // else a default picture
    std::string getFavoriteVessamorIconGraphicPass() const;

    // --- pictures of any character, by master id; a default one when there is no such row ---
    std::string getVessamorStandGraphicPass(int32_t dataId) const;
    std::string getFavoriteVessamorByVessamorID(int32_t vessamorId) const;  // her icon
    std::string getFavoriteVessamorByVessamorIDString(const std::string& vessamorId) const;
    std::string getIconAssetID(int32_t vessamorId) const;
    // Players without a favourite are shown with the first character.
    static int32_t getFavoriteVessamorIDHosei(int32_t agent) { return agent == 0 ? 10001 : agent; }

private:
    std::optional<data_RoomVessamorData> describe(const data::agentrec& agent, bool isAll) const;
};

}  // namespace game
