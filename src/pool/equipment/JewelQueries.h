#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/characters/StatusBonuses.h"
#include "pool/core/PoolCore.h"
#include "pool/core/PoolEdits.h"

namespace game {

// What a jewel raises: one value, by its number, or several.
enum JEWEL_STATUS_CATEGORY_ID : int32_t { AGR_COM = 9, AGR_IND, IND_COM, AGR_IND_COM };

// One of the places for jewels that a character has.
struct data_SlotEquipedJewelData {
    int32_t slotId = 0;
    int32_t jewelId = 0;  // 0: it is empty
};

// The jewels that characters wear, and those in stock. Jewels of one series differ in level; two of
// a level make one of the next.
class JewelQueries : public virtual PoolCore {
public:
    // --- what is open ---
    int32_t getJewelEquipableLevel() const;  // the player level that brings jewels
    bool isJewelEquipLevel() const;
    // The places, which become more with the VIP level.
    static constexpr int getDefaultOpenedJewelSlotNum() { return 3; }
    int getOpenedJewelSlotNum() const;
    int getJewelSlotMaxNum() const;  // for the highest VIP level
    // 0 for one that is always open, or never.
    int32_t getVipLevelForOpenedJewelSlot(int32_t slotId) const;

    // --- what characters wear; nothing for one that the player doesn't have ---
    const std::vector<std::string>& getAgentEquipedJewelIds(const std::string& agentId) const;
    static const std::vector<std::string>& getAgentEquipedJewelIds(const data::agentrec& agent);
    int32_t getSlotEquipedJewelId(const std::string& agentId, int32_t slotId) const;
    // The open places.
    std::vector<data_SlotEquipedJewelData> getSlotEquipedJewelDataList(
        const std::string& agentId) const;
    int getOccupiedJewelSlotNum(const std::string& agentId) const;

    // --- what a jewel is ---
    // By how much such a jewel raises each value of who wears it.
    StatusBonuses getJewelParamList(int32_t id) const;
    static int32_t getJewelParam(JEWEL_STATUS_ID id, int32_t category, int32_t power);  // one value
    static int64_t getJewelTotalPower(const StatusBonuses& statuses) { return statuses.sum(); }
    // It raises that value; the category of several values counts as one, too.
    bool isCategoryStatusUpJewel(int32_t id, int32_t category) const;

    // --- putting two together ---
    int32_t getCombinedJewelId(int32_t id) const;  // what comes of them; 0: nothing
    bool isHaveAvailableCombineJewel() const;

    // --- better ones in stock ---
    bool isHaveAvailableEquipJewel() const;  // there is any jewel at all
    // There is a better one than that, or than one of those that she wears.
    bool isHaveHighQualityJewel(int32_t id) const;
    bool isHaveHighQualityJewel(const std::string& agentId) const;
    // The best one for her, or 0: in the place of another, only one of the same series.
    int32_t getHaveMostHighQualityJewelId(const std::string& agentId, int32_t slotId) const;
    int32_t getHaveMostHighQualityJewelIdForFreeSlot() const;

    // Changes the pool alone. Who then has the server do the same takes it back if that fails.
    [[nodiscard]] PoolEdits autoEquipJewel(const std::string& agentId);
    // With jewelId 0 the place becomes empty.
    void setEquipJewel(const std::string& agentId, int32_t jewelId, int32_t slotId,
                       PoolEdits& edits);
};

}  // namespace game
