#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct response_gacha_title;
struct SD_Loginbonus;
}  // namespace data

// The order of the gachas, and the login bonuses.
class GachaQueries : public virtual PoolCore {
public:
    // --- the open gachas as they are shown ---
    using GachaTitles = std::vector<std::shared_ptr<data::response_gacha_title>>;
    const GachaTitles& SortedListGachaTitle() const { return mGachaTitles; }
    void setSortedListGachaTitle(GachaTitles titles);  // in any order
    void forgetPlayer() { mGachaTitles.clear(); }

    // --- login bonuses that the player has got and not seen yet: the first of a kind, or null ---
    using LoginBonus = std::shared_ptr<data::loginbonus_items>;
    LoginBonus getNormalLoginBonusData() const;
    LoginBonus getStartDashLoginBonusData() const;  // for new players
    LoginBonus getComebackLoginBonusData() const;
    LoginBonus getBirthdayLoginBonusData() const;  // a character's
    bool isNormalLoginBonusOpen() const { return getNormalLoginBonusData() != nullptr; }
    bool isStartDashLoginBonusOpen() const { return getStartDashLoginBonusData() != nullptr; }
    bool isComebackLoginBonusOpen() const { return getComebackLoginBonusData() != nullptr; }
    bool isBirthdayLoginBonusOpen() const { return getBirthdayLoginBonusData() != nullptr; }
    void ResetLoginBonus(int32_t id);  // seen; by its master id, `cause`
    // After another login: those from before, unless a new one of their kind has come.
    void keepLoginBonuses(const std::vector<LoginBonus>& unread);

    // --- who presents them, and how; texts are empty without master data ---
    int32_t ChoiceLoginBonusVessamorID() const;  // any of those who can; 0: nobody
    std::string getNormalLoginBonusChara(int32_t characterId) const;
    std::string getComebackLoginBonusChara(int32_t characterId) const {
        return getNormalLoginBonusChara(characterId);
    }
    std::string getNormalLoginBonusCharaSerif(int32_t characterId) const;
    std::string getComebackLoginBonusCharaSerif(int32_t characterId) const;
    // What she says next, which is something else from the seventh day on; days count from 0.
    std::string getNormalLoginBonusCharaSerif2(int32_t characterId, int32_t day) const;
    std::string getComebackLoginBonusCharaSerif2(int32_t characterId, int32_t day) const;
    static std::string getNormalLoginBonusBG(const data::SD_Loginbonus& row);
    static std::string getStartDashLoginBonusBG(const data::SD_Loginbonus& row) {
        return getNormalLoginBonusBG(row);
    }
    static std::string getComebackLoginBonusBG(const data::SD_Loginbonus& row) {
        return getNormalLoginBonusBG(row);
    }
    static std::string getBirthdayLoginBonusBG(const data::SD_Loginbonus& row) {
        return getNormalLoginBonusBG(row);
    }
    // On her birthday she does it herself.
    std::string getBirthdayLoginBonusChara(const data::SD_Loginbonus& row) const;
    std::string getBirthdayLoginBonusCharaName(const data::SD_Loginbonus& row) const;
    std::string getBirthdayLoginBonusCharaSerif(const data::SD_Loginbonus& row) const;
    std::string getBirthdayLoginBonusCharaVoice(const data::SD_Loginbonus& row) const;

private:
    LoginBonus findLoginBonus(bool (*isMeant)(const data::SD_Loginbonus&)) const;

    GachaTitles mGachaTitles;
};

}  // namespace game
