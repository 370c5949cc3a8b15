#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "pool/characters/FormationSlots.h"
#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct pcrec_flags;
struct SD_Agent;
struct SD_Agent_detail;
struct SD_Bossbattle;
struct SD_Explevel;
struct SD_Item;
struct SD_Mission;
struct SD_Shop_product;
struct SD_Skill;
struct SD_Vipflag;
}  // namespace data

// What an icon of something shows, whatever it is: the paths are those of its pictures.
struct ITEMICONDATA {
    int32_t ID = 0;
    int32_t type = 0;  // an ITEMTYPE
    std::string name, explain;
    std::string icon_path;
    std::string rarity_path;      // behind the icon
    std::string raritywaku_path;  // around it
    int32_t rarity = 0;
    int32_t piece_num = 0;  // so many pieces make one
    int32_t rank = 0;
    int32_t priority = 1;  // where rewards are listed: the higher, the earlier
};

// The player: name, level, money, items, worlds and linked accounts; and look-ups in the master
// data. Without a player, as before the login, numbers are 0 and texts are empty.
class PlayerQueries : public virtual PoolCore {
public:
    // --- the player ---
    std::string getPlayerName() const;
    int32_t getPlayerLevel() const;
    int32_t getPlayerVipLevel() const;
    int32_t getPlayerVipExp() const;
    const data::pcrec_flags& getPlayerFlags() const;
    std::string getPlayerID() const;
    std::string getPlayerMessage() const;
    int64_t getTotalPower() const;  // of all characters
    int32_t getVessamorCount() const;
    int32_t GetEstimateStageID() const;  // -1: there is none
    int32_t getCurrentStageId() const;
    std::string getPlayerExp_string() const;  // what the next level needs
    std::string getPlayerDetail_TotalPowerText(HENSEI_TYPE type) const;

    // --- what it owns ---
    static constexpr int32_t GOLD_ITEM_ID = 99900;   // game money
    static constexpr int32_t PRISM_ITEM_ID = 99999;  // premium currency
    int64_t getGameMoney() const;
    int64_t getMaterial() const;
    int64_t getRealMoneyCoin_Musyou() const;  // given
    int64_t getRealMoneyCoin_Yusyou() const;  // bought
    int64_t getRealMoneyCoin() const {
        return getRealMoneyCoin_Musyou() + getRealMoneyCoin_Yusyou();
    }
    int32_t getItemHaveNum(int32_t itemId) const;
    int64_t getJewelTicket() const;

    // --- worlds ---
    using Worlds = std::vector<std::shared_ptr<data::worldspec>>;
    Worlds getWorldListAll() const;     // the new ones first
    Worlds getWorldListRecent() const;  // those played in, the latest first
    bool isNewWorld() const;            // one has opened since the last login
    int32_t chooseDefaultWorldID() const;
    int32_t suggestWorldID() const;  // the one played in last, else the default
    int32_t getWorldIDTemp() const { return worldIDTmp; }  // picked on the title, not confirmed yet
    void setWorldIDTemp(int32_t id) { worldIDTmp = id; }
    bool checkSelectedWorldTmp(int32_t id) const { return id == worldIDTmp; }
    // The kept one. While the server doesn't list that, for it may come back: the suggested one.
    int32_t getWorldID() const;
    bool checkSelectedWorld(int32_t id) const { return id == getWorldID(); }
    std::string getWorldName() const;
    bool checkLoginedWorld() const { return hasTownIn(getWorldID()); }
    bool hasTownIn(int32_t worldId) const;
    std::string getWorldTapGuideText() const;

    // --- linked accounts; an id is whole, with its header ---
    static constexpr const char* RENKEI_SNSID_HEADER_TWITTER = "twitter:";
    static constexpr const char* RENKEI_SNSID_HEADER_LINE = "line:";
    bool isJoinedTwitter() const { return !getJoinedTwitterID().empty(); }
    bool isJoinedLine() const { return !getJoinedLineID().empty(); }
    std::string getJoinedTwitterID() const { return getJoinedAccount(RENKEI_SNSID_HEADER_TWITTER); }
    std::string getJoinedLineID() const { return getJoinedAccount(RENKEI_SNSID_HEADER_LINE); }

    // --- rows of the master data; null where there is none ---
    const data::SD_Item* getSDItemData(int32_t id) const;
    const data::SD_Item* getSDItemData(const std::string& id) const;
    const data::SD_Agent* getSDAgentData(int32_t dataId) const;
    const data::SD_Agent_detail* getSDAgentDetailData(int32_t dataId) const;
    const data::SD_Skill* getSDSkill(int32_t skillId) const;
    const data::SD_Explevel* getSDExpLevel(int32_t level) const;
    const data::SD_Shop_product* getSDShopProduct(int32_t productId) const;
    const data::SD_Bossbattle* getSDBossBattle(int32_t count) const;
    const data::SD_Vipflag* getSDVipFlagData(int32_t vipLevel) const;
    const data::SD_Mission* getSDMissionData(int32_t dataId) const;

    // --- items of every kind ---
    enum ITEMTYPE : int32_t {
        ITEMTYPE_UNKNOWN,
        ITEMTYPE_AGENT,
        ITEMTYPE_AGENT_PIECE,
        ITEMTYPE_SKILL,
        ITEMTYPE_EQUIP,
        ITEMTYPE_EQUIP_PIECE,
        ITEMTYPE_ITEM,
        ITEMTYPE_BATTLE_ENEMY,
        ITEMTYPE_MAP,
        ITEMTYPE_JEWEL,
    };
    static ITEMTYPE getSDItemDataTypeByID(int32_t itemId);  // by the range that the id is in
    ITEMICONDATA getItemIconDataByItemID(int32_t itemId) const;
    ITEMICONDATA getItemIconDataByItemID(const std::string& itemId) const;
    std::string getSDItemDataGraID(int32_t itemId) const;
    int32_t getSDItemDataRarity(int32_t itemId) const;
    std::string getSDItemDataName(int32_t itemId) const;

private:
    std::string getJoinedAccount(const char* network) const;

    int32_t worldIDTmp = 0;
};

}  // namespace game
