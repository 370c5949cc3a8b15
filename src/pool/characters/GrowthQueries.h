#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "pool/characters/CharacterQueries.h"
#include "pool/core/PoolCore.h"

namespace game {

// What training would make of a character.
struct VessamorIkuseiAfterStatusData {
    int32_t level = 0;
    int32_t exp = 0;
    std::optional<data_VessamorStatus> status;  // nothing without master data on her
};

struct data_VessamorIkuseiItem {
    int32_t itemId = 0;
    int32_t haveNum = 0;
    int32_t addExp = 0;  // that one of them gives
};

struct data_VessamorKakuseiItem {
    int32_t itemId = 0;
    int32_t haveNum = 0;
    int32_t needNum = 0;
};

// Growing up: training (Ikusei) turns items into experience, and so levels. Awakening (Kakusei)
// takes pieces of the character and money; candies stand in for missing pieces.
class GrowthQueries : public virtual PoolCore {
public:
    // --- levels ---
    // The one that so much experience reaches; with isRankCap, the player's own at most.
    int32_t getVessamorLevel(int32_t exp, bool isRankCap) const;
    int32_t getVessamorLevelLimit() const;  // no character gets above it now
    int32_t getVessamorLimiteExp() const;   // the experience that reaches it
    bool isVessamorIkuseiLimit(const std::string& agentId) const;
    bool isVessamorLevelMax(const std::string& agentId) const;  // there is no higher level at all

    // --- training ---
    std::vector<data_VessamorIkuseiItem> getIkuseiItemAll() const;
    // With so much experience in all.
    VessamorIkuseiAfterStatusData getVessamorIkuseiAfterStatusData(int32_t dataId, int32_t exp,
                                                                   int32_t awake) const;
    // She is in a team, and the items are enough for a level.
    bool isAvailableIkusei(const std::string& agentId) const;
    bool isHaveAvailableIkuseiVessamor() const;

    // --- awakening; awaken is the count that is reached with it ---
    int32_t getAwakenVessamor(int32_t dataId) const;
    int32_t getVessamorAwakeLimit(int32_t dataId) const;
    bool isVessamorAwakeLimit(const std::string& agentId) const;
    data_VessamorKakuseiItem getKakuseiItemData(int32_t dataId, int32_t awaken) const;   // candies
    data_VessamorKakuseiItem getKakuseiPieceData(int32_t dataId, int32_t awaken) const;  // pieces
    int32_t getNeedGoldForAwake(int32_t dataId, int32_t awaken) const;
    int32_t getSkillIdByAwakeCount(int32_t dataId, int32_t awaken) const;  // that it brings, or -1
    bool isAvailableAwake(const std::string& agentId) const;
    bool isHaveAvailableAwakeVessamor() const;

    // --- pieces ---
    int32_t getHeartPieceNumForMaterializee(int32_t dataId) const;  // that make the character
    // For her next step, counted from the very first piece; -1 for a character that there isn't.
    int32_t GetAgentNextPieceNum(int32_t dataId) const;
    int32_t getReleasedAgentsNum() const;
};

}  // namespace game
