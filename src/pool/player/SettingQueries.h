#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// A switch in the settings: of a reminder, or of a rarity that is sold at once.
struct SettingSwitch {
    int32_t ID = 0;
    std::string name;
    int32_t selected = 0;
};

// What the settings dialogs list, and what has been chosen there.
class SettingQueries : public virtual PoolCore {
public:
    using NotificationSettingDataDummy = SettingSwitch;
    using AutoSellDataDummy = SettingSwitch;

    std::vector<NotificationSettingDataDummy> getNotificationSettingList() const;
    bool getNotificationSetting_Offline() const;
    bool getNotificationSetting_BossSetted() const;
    bool getNotificationSetting_Raid() const;
    bool getNotificationSetting_EquipFULL() const;
    bool getNotificationSetting_GVG() const;

    std::array<AutoSellDataDummy, 4> getAutoSellList() const;
    bool getAutoEquipSellUse() const;                          // the player's VIP level allows it
    std::array<bool, 8> getIkkatuTyuuzouSettingFlags() const;  // rarities to craft from, from 1
};

}  // namespace game
