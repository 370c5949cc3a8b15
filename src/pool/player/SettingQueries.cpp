/*
 * Answers what the settings dialogs ask, from three sources. The reminder switches and the craft
 * filter are read from what SettingSaveData keeps, the automatic-sale switches from the flags in
 * the player's record, and the VIP permission from the master row of her level. Nothing is cached
 * or written here, so an answer is as fresh as its source.
 */
#include "pool/player/SettingQueries.h"

#include "base/settings/SettingSaveData.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterShops.h"
#include "records/replies/PlayerRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Saved = SettingSaveData;

// The saved flag is a number; anything but 0 counts as on.
bool isOn(int reminder) {
    return Saved::LoadLocalNotificationFlag(reminder) != 0;
}

}  // namespace

std::vector<SettingSwitch> SettingQueries::getNotificationSettingList() const {
    std::vector<SettingSwitch> list;
    for (const LocalNotificationSetting& setting : Saved::localNotificationSettingList) {
        // The guild battle's reminder gets no row in the dialog, though
        // getNotificationSetting_GVG() still reads its flag.
        if (setting.ID == Saved::LOCALNOTIFICATIONSETTING_NUM_GVG) continue;
        list.push_back({setting.ID, TextManager::instance().Get(setting.settingviewtext),
                        Saved::LoadLocalNotificationFlag(setting.ID)});
    }
    return list;
}

bool SettingQueries::getNotificationSetting_Offline() const {
    return isOn(Saved::LOCALNOTIFICATIONSETTING_NUM_OFFLINE);
}
bool SettingQueries::getNotificationSetting_BossSetted() const {
    return isOn(Saved::LOCALNOTIFICATIONSETTING_NUM_BOSSSETTED);
}
bool SettingQueries::getNotificationSetting_Raid() const {
    return isOn(Saved::LOCALNOTIFICATIONSETTING_NUM_RAID);
}
bool SettingQueries::getNotificationSetting_EquipFULL() const {
    return isOn(Saved::LOCALNOTIFICATIONSETTING_NUM_EQUIPFULL);
}
bool SettingQueries::getNotificationSetting_GVG() const {
    return isOn(Saved::LOCALNOTIFICATIONSETTING_NUM_GVG);
}

std::array<SettingSwitch, 4> SettingQueries::getAutoSellList() const {
    const data::pcrec_flags& flags = player().flags;
    auto entry = [](int32_t id, int32_t selected) {
        return SettingSwitch{id, TextManager::GetAutoSellButtonName(id), selected};
    };
    // The place in the array equals the id, 0 to 3, so keep the entries in this order.
    return {entry(0, flags.auto_sale_0), entry(1, flags.auto_sale_1), entry(2, flags.auto_sale_2),
            entry(3, flags.auto_sale_3)};
}

bool SettingQueries::getAutoEquipSellUse() const {
    const data::SD_Vipflag* vip = all().getSDVipFlagData(player().vip_level);
    // A level without a master row counts as not allowed.
    return vip && vip->auto_equip_sell != 0;
}

std::array<bool, 8> SettingQueries::getIkkatuTyuuzouSettingFlags() const {
    return Saved::LoadCraftFilterList();
}

}  // namespace game
