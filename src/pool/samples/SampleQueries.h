/*
 * Declares the plain structs that sample screens are filled from, and the class that produces
 * them. The structs are aggregates which the .cpp fills by listing values, some by member name and
 * some purely by position, so the order of members is part of their contract. Methods that need
 * nothing from the pool are static; the others read names, ownership or the device's clock through
 * it.
 */
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// Filled by member name, which in C++ must follow the order of declaration, so moving a member
// here breaks the initializer in getSkillData().
struct dataDummy_SkillData {
    int32_t skillId = 0;
    std::string Name, Description;
    int32_t cost = 0, releaseConditions = 0;
    std::string graID;
    // getSkillData() leaves this at 0.
    int32_t awakeCount = 0;
};
// Filled by position, and all four are strings: swapping two would still compile but mix up their
// contents.
struct dataDummy_VessamorSpecialStatusData {
    std::string statusId, name, description, iconName;
};
struct dataDummy_VessamorDetailData {
    std::string agentId, name, introduction;
    int32_t awakeCount = 0, maxAwakeCount = 0;
    float growthRate = 0;
    std::string graID;
    bool isHave = false, isFavorite = false;
    // -1 marks a place without a skill, as for a character the player doesn't have.
    std::array<int32_t, 4> skillIds{-1, -1, -1, -1};
    std::string illustrator, voiceActor;
    int32_t age = 0, height = 0, bodyWeight = 0;
};
struct DataDummy_VessamorAwakeStatusData {
    int32_t dataId = 0;
    std::string name, graID;
    // getVessamorAwakeStatusData() puts the level limit into level, not the level she has reached.
    int32_t level = 0, awake = 0;
};
struct dataDummy_VessamorLimitStatus {
    int32_t level = 0;
    int64_t totalPower = 0, agricultural = 0, commercial = 0, industry = 0;
};
struct dataDummy_CharaIcon {
    std::string CharaID;
    // Pickup and Getted are numbers that receive a bool, so they are 0 or 1. Ensei keeps its 0 in
    // the sample list.
    int32_t Status = 0, Pickup = 0, Getted = 0, Ensei = 0;
};
// Filled by position; the numbers must stay in the order power, HP, lower attack, upper attack,
// level.
struct dataDummy_CharaInfo {
    std::string CharaID, Name;
    int64_t TotalPower = 0;
    int32_t HP = 0, AtkPowerMin = 0, AtkPowerMax = 0, Level = 0;
};
struct dataDummy_EquipItem {
    std::string ItemId;
    int32_t Level = 0;
};
struct dataDummy_EquipInfo {
    // The size of the array fixes the number of slots at nine; a slot without an item has an empty
    // ItemId.
    std::array<dataDummy_EquipItem, 9> Items;
    int64_t TotalPopulation = 0, TotalAgricultural = 0, TotalCommercial = 0, TotalIndustry = 0;
};
struct dataDummy_ShopStallholderItemData {
    int32_t ID = 0;
    std::string name;
    // Four neighbouring numbers filled by position, so the compiler won't notice if two change
    // places.
    int32_t graId = 0, num = 0, consumeItemId = 0, consumeItemNum = 0;
};

// Fixed or random answers to what no server tells yet, with which a screen can be laid out. None of
// them says anything true of the player.
class SampleQueries : public virtual PoolCore {
public:
    // --- the title, and what a new level opens ---
    static std::vector<std::string> getMainVisualFileNames() { return {}; }
    static std::vector<std::string> getNewFunctionReleaseNames();  // 1 to 4
    static bool isNewFunctionRelease() { return false; }

    // --- characters ---
    static dataDummy_SkillData getSkillData(int32_t skillId);
    static dataDummy_VessamorSpecialStatusData getVessamorSpecialStatusData(
        const std::string& statusId);
    // Not static, because name, ownership and favourite come from the real pool; the rest is made
    // up.
    dataDummy_VessamorDetailData getVessamorDetailData(int32_t charaId) const;
    DataDummy_VessamorAwakeStatusData getVessamorAwakeStatusData(int32_t dataId,
                                                                 int32_t awake) const;

    // --- the camp ---
    static std::vector<dataDummy_CharaIcon> getRoomCharaIconList();
    static std::optional<dataDummy_CharaIcon> getRoomCharaIcon(const std::string& charaId);
    static int32_t getRoomHenseiCountNow();  // of those icons, the ones in the team
    // A fixed limit, not tied to what getRoomHenseiCountNow() counts.
    static int32_t getRoomHenseiMax() { return 3; }
    static dataDummy_CharaInfo getRoomCharaData(const std::string& charaId);
    static dataDummy_EquipInfo getRoomEquipData();

    // --- raids ---
    static std::string getRaidBossRank1Player_GraID() { return "02"; }
    static int64_t getRaidBossNextRequestTime() { return 30; }  // minutes
    static int32_t getRaidResult_AttackCount() { return 12; }
    static int64_t getRaidResult_TotalDamage() { return 345678; }
    static int32_t getRaidResult_Rank() { return 90; }
    static std::vector<std::shared_ptr<data::itemrec>> getRaidResultGetItemAll();
    // Draws a new list at each call, so it won't match one fetched earlier. Keep the first result
    // if two places must show the same items.
    static std::vector<std::shared_ptr<data::itemrec>> getRaidAttackResultGetItemAll() {
        return getRaidResultGetItemAll();
    }

    // --- shops; times are Unix seconds by this device's clock ---
    int64_t getExchangeShopResetTime() const { return inDays(100); }
    // Reckoned from the moment of the call, so a countdown that asks again each time always shows
    // a full day and never runs out.
    int64_t getUpdatedProductsTime() const { return inDays(1); }
    static std::vector<dataDummy_ShopStallholderItemData> getShopStallholderItemDataList();

    // --- guilds ---
    static bool getGuildRequested() { return false; }
    static bool getGuildLoginRewardGetted() { return false; }
    static bool isGuildJoinRequestMember() { return false; }
    static bool isGvgRewardGet() { return false; }
    // Only mine 3 passes, which lets a screen show both cases.
    static bool checkMineID(int32_t id) { return id == 3; }
    static std::string getMyGuildData_Exp_string() { return "0"; }
    static float getMyGuildData_Exp_BarPer() { return 0; }
    static std::string getPlayerIconTextureNameByID(int32_t id);

private:
    // Unix seconds, the given number of days after the device's present time.
    int64_t inDays(int days) const;
};

}  // namespace game
