/*
 * Looks up the characters that the player owns and works out their strength, skills and pictures.
 * An agent record leads to its master row, whose awakening entry gives the limits between which
 * each value grows with the level. Bonuses of worn buildings and jewels are then added, total
 * power is computed from the sums, and describe packs the result for screens. One table,
 * kStatusValues, drives both the growth and the adding. Overloads that take an agent id find the
 * record and pass it to those that take a record. Strength is computed anew on each call.
 */
#include "pool/characters/CharacterQueries.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/addresses/AppDefine.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"

namespace game {
namespace {

// Each of the eight values: where it stands in a status, and from what to what it grows.
struct StatusValue {
    // The key under which StatusBonuses holds the bonus for this value.
    STATUS_ID id;
    // Pointers to members let one loop read and write all eight fields by name of row instead of
    // eight copies of the same code.
    int64_t data_VessamorStatus::* value;
    int32_t data::SD_Agent_awaken::* min;
    int32_t data::SD_Agent_awaken::* max;
};
using Status = data_VessamorStatus;
using Growth = data::SD_Agent_awaken;
// The order of rows is free, but the fields within a row must belong together: a mismatched pair
// has the same types and would still compile. Total power is left out because it is derived from
// these values.
constexpr StatusValue kStatusValues[] = {
    {AGR, &Status::farm, &Growth::pmin_farm, &Growth::pmax_farm},
    {IND, &Status::indu, &Growth::pmin_indu, &Growth::pmax_indu},
    {COM, &Status::comm, &Growth::pmin_comm, &Growth::pmax_comm},
    {GDP, &Status::gdp, &Growth::min_gdp, &Growth::max_gdp},
    {SAT, &Status::sat, &Growth::imin_sat, &Growth::imax_sat},
    {MEN, &Status::men, &Growth::imin_men, &Growth::imax_men},
    {OFF, &Status::off, &Growth::imin_off, &Growth::imax_off},
    {DEF, &Status::def, &Growth::imin_def, &Growth::imax_def},
};

// The event skills of each character, in the order of the table.
struct EventSkills : std::multimap<int32_t, const data::SD_Event_skill*> {
    // Entries with equal keys keep the order in which they were inserted, which
    // getSpecialSkillSDData relies on. The index holds pointers into the master table, so it must
    // not outlive that table.
    explicit EventSkills(const PoolCore& pool) {
        for (const auto& skill : pool.getSDPoolAll().event_skill) emplace(skill.agent_id, &skill);
    }
};

// Beyond the end of its curve a value grows without bounds; sums of these still fit.
int64_t toWhole(float value) {
    // Casting a float that doesn't fit into an int64_t is undefined, so infinities and huge values
    // are first cut to about ten trillion either way. NaN would pass through the clamp and needs
    // its own test. The cast drops any fraction.
    constexpr float kMost = 1e13f;
    return std::isnan(value) ? 0 : static_cast<int64_t>(std::clamp(value, -kMost, kMost));
}

}  // namespace

// The skill's target and the team must agree: a skill with target 1 does nothing for a raid team.
// Other team types, and characters without a skill, give false.
bool data_RoomVessamorData::IsSpecialSkill(HENSEI_TYPE type) const {
    constexpr int32_t kInPvp = 1, kInRaids = 3;
    return specialSkill && ((type == TYPE_RAID && specialSkill->target == kInRaids) ||
                            (type == TYPE_PVP && specialSkill->target == kInPvp));
}

const std::vector<std::shared_ptr<data::agentrec>>& CharacterQueries::getRoomVessamorDataList()
    const {
    return pooled(&data::responsebody::agents);
}

const std::shared_ptr<data::agentrec>& CharacterQueries::getAgentrecData(
    const std::string& agentId) const {
    return pooledRecord<&data::responsebody::agents>(agentId);
}

// Searches by data_id, the id of her master row, instead of her agent id.
const std::shared_ptr<data::agentrec>& CharacterQueries::getAgentrecData(int32_t dataId) const {
    return pooledRecord<&data::responsebody::agents, &data::agentrec::data_id>(dataId);
}

std::string CharacterQueries::getVessamorName(int32_t dataId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    return row ? row->name : "";
}

// A character at level 12 with an m_level of 13 is enough. With no characters the answer is false.
bool CharacterQueries::isVessamorLevelUp() const {
    return std::ranges::any_of(getRoomVessamorDataList(),
                               [](const auto& agent) { return agent->level < agent->m_level; });
}

std::optional<data_RoomVessamorData> CharacterQueries::getRoomVessamorData(
    const std::string& agentId, bool isAll) const {
    const auto& agent = getAgentrecData(agentId);
    return agent ? describe(*agent, isAll) : std::nullopt;
}

// By master id the status is always her own, without what she wears. For that, use the overload
// with isAll.
std::optional<data_RoomVessamorData> CharacterQueries::getRoomVessamorData(int32_t dataId) const {
    const auto& agent = getAgentrecData(dataId);
    return agent ? describe(*agent, false) : std::nullopt;
}

// The status must come first. It exists only if her master row does, which is what allows the row
// to be dereferenced without a test afterwards.
std::optional<data_RoomVessamorData> CharacterQueries::describe(const data::agentrec& agent,
                                                                bool isAll) const {
    auto status = isAll ? getVessamorTotalStatus(agent) : getVessamorStatus(agent);
    if (!status) return std::nullopt;
    const data::SD_Agent& row = *all().getSDAgentData(agent.data_id);
    // The special skill is looked up at this moment, so a copy kept past the end of the event
    // still points to it.
    return data_RoomVessamorData{
        .agentId = agent.agent_id,
        .Name = row.name,
        .graID = row.stand_gra_asset_id,
        .dataId = agent.data_id,
        .level = agent.level,
        .exp = agent.exp,
        .getTime = agent.gettime,
        .status = *status,
        .awake = agent.awaken,
        .piece = all().getItemHaveNum(row.awaken_piece),
        .specialSkill = getSpecialSkillSDData(agent.data_id),
        .isJoinTeam = all().isAgentJoinTeam(agent),
    };
}

// --- strength ---

// Only single precision gives the numbers that the server has.
int64_t CharacterQueries::calcVessamorStatus(int32_t min_param, int32_t max_param, int32_t level,
                                             int32_t type, float factor) {
    // Take a minimum of 100, a maximum of 1000 and level 50, so 49 steps of 99. With factor 2,
    // type 1 gives 1000 - 900 * (50/99)^2 = 770.4, thus 771; any other type gives 100 + 900 *
    // (49/99)^2 = 320.5, thus 321.
    auto min = static_cast<float>(min_param);
    auto max = static_cast<float>(max_param);
    // The difference is taken in 64 bits, as two distant 32-bit limits could overflow.
    auto range = static_cast<float>(int64_t{max_param} - min_param);
    // Levels below 1 count as level 1.
    auto steps = static_cast<float>(std::max(level, 1) - 1);
    float left = std::max(99 - steps, 0.f);  // a power of less than 0 is no number
    // Past level 100, with a positive factor, type 1 stays at its maximum while the others go on
    // growing: 100 to 1000 with factor 1 reaches 1900 at level 199. The whole number 99 keeps the
    // division in single precision; 99.0 would turn it into double.
    float value = type == 1 ? max - range * std::pow(left / 99, factor)
                            : min + range * std::pow(steps / 99, factor);
    return toWhole(std::ceil(value));
}

// Ignores data.totalPower, so it can fill that field afterwards. If farm, comm and indu sum to
// 800, gdp is 400 and the four battle values sum to 1000, the base is 300 + 100 + 500 = 900.
// Awakening 0 multiplies it by 1.2 to 1080, awakening 4 by 2 to 1800. Fractions are dropped here,
// not rounded up.
int64_t CharacterQueries::getTotalPower(const data_VessamorStatus& data, int32_t awaken) {
    float city = static_cast<float>(data.farm + data.comm + data.indu) * 3.f * 0.125f;
    float gdp = static_cast<float>(data.gdp) * 0.25f;
    float battle = static_cast<float>(data.sat + data.off + data.men + data.def) * 0.5f;
    float awakening = static_cast<float>(awaken) * 0.2f + 1.2f;
    // Float sums depend on their order, so regrouping these could change the last digit.
    return toWhole(awakening * ((gdp + city) + battle));
}

std::optional<data_VessamorStatus> CharacterQueries::getVessamorStatus(int32_t dataId,
                                                                       int32_t level,
                                                                       int32_t awake) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    // The awakening count is an index from 0: with five entries, 0 to 4 are valid. The size is
    // made signed so that the comparison is between signed numbers.
    if (!row || awake < 0 || awake >= static_cast<int32_t>(row->awaken.size())) return std::nullopt;
    const data::SD_Agent_awaken& growth = row->awaken[awake];
    data_VessamorStatus status;
    for (const StatusValue& v : kStatusValues) {
        status.*v.value = calcVessamorStatus(growth.*v.min, growth.*v.max, level, row->grow_type,
                                             static_cast<float>(row->grow_factor));
    }
    // Needs all eight values, so it comes after the loop.
    status.totalPower = getTotalPower(status, awake);
    return status;
}

std::optional<data_VessamorStatus> CharacterQueries::getVessamorStatus(
    const data::agentrec& agent) const {
    return getVessamorStatus(agent.data_id, agent.level, agent.awaken);
}

data_EquipBuildingTotalUpStatus CharacterQueries::getEquipBuildingTotalUpStatus(
    const data::agentrec& agent) const {
    StatusBonuses bonuses;
    for (const std::string& id : WarehouseQueries::getAgentEquipedIds(agent)) {
        // An id without a master row adds nothing, and the others still count.
        const data::SD_Equip* row = all().getSDEquipDataOfBuilding(id);
        if (row) bonuses += all().getEquipParamList(*row);
    }
    // Power is computed once from the summed bonuses, not added up building by building.
    return {WarehouseQueries::getEquipTotalPower(bonuses), bonuses};
}

data_EquipBuildingTotalUpStatus CharacterQueries::getEquipBuildingTotalUpStatus(
    const std::string& agentId) const {
    const auto& agent = getAgentrecData(agentId);
    // For a character whom the player doesn't have this is a default result, not an absent one, so
    // it looks the same as wearing nothing.
    return agent ? getEquipBuildingTotalUpStatus(*agent) : data_EquipBuildingTotalUpStatus();
}

data_EquipJewelTotalUpStatus CharacterQueries::getEquipJewelTotalUpStatus(
    const data::agentrec& agent) const {
    StatusBonuses bonuses;
    for (const std::string& id : JewelQueries::getAgentEquipedJewelIds(agent)) {
        // Jewel ids are kept as text but looked up as numbers.
        bonuses += all().getJewelParamList(toNumber(id));
    }
    return {JewelQueries::getJewelTotalPower(bonuses), bonuses};
}

data_EquipJewelTotalUpStatus CharacterQueries::getEquipJewelTotalUpStatus(
    const std::string& agentId) const {
    const auto& agent = getAgentrecData(agentId);
    return agent ? getEquipJewelTotalUpStatus(*agent) : data_EquipJewelTotalUpStatus();
}

std::optional<data_VessamorStatus> CharacterQueries::getVessamorTotalStatus(
    const data::agentrec& agent) const {
    auto status = getVessamorStatus(agent);
    if (!status) return std::nullopt;
    // Only the bonuses are taken from the two totals; their own power is left aside, because
    // awakening multiplies everything. With awakening 4 and a base of 900, a bonus of 100 to off
    // adds 50 to the base and so 100 to the power: 1800 becomes 1900.
    StatusBonuses worn = getEquipBuildingTotalUpStatus(agent).listUpStatus;
    worn += getEquipJewelTotalUpStatus(agent).listUpStatus;
    for (const StatusValue& v : kStatusValues) *status.*v.value += worn.of(v.id);
    // Replaces the power that getVessamorStatus computed without the bonuses, so it must follow
    // the loop.
    status->totalPower = getTotalPower(*status, agent.awaken);
    return status;
}

std::optional<data_VessamorStatus> CharacterQueries::getVessamorTotalStatus(
    const std::string& agentId) const {
    const auto& agent = getAgentrecData(agentId);
    return agent ? getVessamorTotalStatus(*agent) : std::nullopt;
}

Equip_CompareValuesAll CharacterQueries::checkAgentEquipsMin(const data::agentrec& agent) const {
    Equip_CompareValuesAll minima;
    const std::vector<std::string>& worn = WarehouseQueries::getAgentEquipedIds(agent);
    // Tells whether she wears any ids at all. Ids without a master row aren't counted below, but
    // they still make this false.
    minima.isEmpty = worn.empty();
    for (const std::string& id : worn) {
        const data::SD_Equip* row = all().getSDEquipDataOfBuilding(id);
        if (row) minima.countWorn(*row);
    }
    return minima;
}

// --- skills ---

std::vector<int32_t> CharacterQueries::getVessamorValidSkillIds(int32_t dataId,
                                                                int32_t awake) const {
    std::vector<int32_t> ids;
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    if (!row) return ids;
    // The two lists are read in pairs, up to the end of the shorter one.
    for (size_t i = 0; i < std::min(row->skill_lv.size(), row->skill_id.size()); ++i) {
        // skill_lv is compared with the awakening count, not with her level. Needs of 0, 2 and 4
        // for skills 11, 12 and 0 give 11 and 12 at awakening 3, and the same at 4, since an id of
        // 0 is no skill. The loop goes on after a locked skill, so the needs don't have to be
        // sorted.
        if (awake >= row->skill_lv[i] && row->skill_id[i] != 0) ids.push_back(row->skill_id[i]);
    }
    return ids;
}

// If several of her event skills are on at once, the first in the table wins.
const data::SD_Event_skill* CharacterQueries::getSpecialSkillSDData(int32_t dataId) const {
    auto [first, last] = derived<EventSkills>().equal_range(dataId);
    auto isOn = [&](const auto& skill) {
        return isNowBetween(skill.second->begin_time, skill.second->end_time);
    };
    auto found = std::find_if(first, last, isOn);
    // The end to compare with is that of her own range, not of the whole index, since the search
    // stops there.
    return found == last ? nullptr : found->second;
}

// --- the player's favourite ---

std::string CharacterQueries::getFavoriteVessamorID() const {
    return player().like_musume;
}

// The centre also stands in when a favourite is set but isn't among the owned characters.
int32_t CharacterQueries::getFavoriteVessamorDataID() const {
    const auto& favourite = getAgentrecData(player().like_musume);
    return favourite ? favourite->data_id : all().getCenterVessamorDataID(0);
}

// Unlike getFavoriteVessamorDataID, this doesn't turn to the team's centre: it passes 0, which
// leads to the default picture.
std::string CharacterQueries::getFavoriteVessamorGraphicPass() const {
    const auto& favourite = getAgentrecData(player().like_musume);
    return getVessamorStandGraphicPass(favourite ? favourite->data_id : 0);
}

std::string CharacterQueries::getFavoriteVessamorIconGraphicPass() const {
    const auto& favourite = getAgentrecData(player().like_musume);
    return getFavoriteVessamorByVessamorID(favourite ? favourite->data_id : 0);
}

// --- pictures of any character ---

std::string CharacterQueries::getVessamorStandGraphicPass(int32_t dataId) const {
    // The default here differs from the one in getIconAssetID, as standing pictures and icons have
    // separate asset ids.
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    return AppDefine::GetResourceURL_VessamorStandByAssetID(row ? row->stand_gra_asset_id
                                                                : "10_0001_0101");
}

std::string CharacterQueries::getFavoriteVessamorByVessamorID(int32_t vessamorId) const {
    return AppDefine::GetResourceURL_VessamorIconByAssetID(getIconAssetID(vessamorId));
}

std::string CharacterQueries::getIconAssetID(int32_t vessamorId) const {
    const data::SD_Agent* row = all().getSDAgentData(vessamorId);
    return row ? row->icon_asset_id : "10_0001_0401";
}

// Expects a master id written as text, though most strings that identify a character here are
// agent ids.
std::string CharacterQueries::getFavoriteVessamorByVessamorIDString(
    const std::string& vessamorId) const {
    return getFavoriteVessamorByVessamorID(toNumber(vessamorId));
}

}  // namespace game
