/*
 * Plans reminders when the game goes to the background and takes them back when it returns. The
 * first run sets all switches by the device's permission; after that, pause and resume drive
 * everything. On a pause a table is walked, whose rows each name a text, a switch and a function
 * that gives the delay. A row is scheduled if its switch is on and its delay is above 0.
 */
#include "startup/services/LocalNotificationManager.h"

#include "base/device/Services.h"
#include "base/settings/SettingSaveData.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Ui.h"
#include "net/singleRPCrequest.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Setting = SettingSaveData;

// Seconds until the warehouse deserves a look; 0: not for now.
int64_t warehouseTime(const DataPoolManager& pool) {
    // More than ten places must be free. Of 100 places, 89 taken leave 11 and give 10 seconds, if
    // GetEquipPer() is at least 1; 90 taken leave 10 and give 0.
    constexpr int kFreePlaces = 10, kSeconds = 10;
    bool isFilling = pool.GetEquipPer() >= 1;
    bool hasPlaces = pool.getSoukoEquipItemMaxCount() - pool.getSoukoEquipCount() > kFreePlaces;
    return isFilling && hasPlaces ? kSeconds : 0;
}

int64_t worldLiveTime(const DataPoolManager& pool) {
    // Below the level for joining the time is 0, which drops the reminder.
    return pool.isWorldLiveJoinLevel() ? pool.getWorldLiveNextStartTime() : 0;
}

int64_t raidTime(const DataPoolManager& pool) {
    return pool.isRaidBattleJoinLevel() ? pool.getRaidBattleNextStartTime() : 0;
}

// The text of each reminder, its switch, and the seconds until it is due.
struct Reminder {
    const char* text;  // its title has the same id and "_TITLE"
    int setting;
    // Asked at each pause, so the seconds count from that moment.
    int64_t (*time)(const DataPoolManager& pool);
};
// A new reminder takes one row here, and texts under both ids: LOCALNOTIFICATION_OFFLINE also
// needs LOCALNOTIFICATION_OFFLINE_TITLE.
constexpr Reminder kReminders[] = {
    {"LOCALNOTIFICATION_EQUIPFULL", Setting::LOCALNOTIFICATIONSETTING_NUM_EQUIPFULL, warehouseTime},
    {"LOCALNOTIFICATION_WORLDLIVESTART", Setting::LOCALNOTIFICATIONSETTING_NUM_GVG, worldLiveTime},
    {"LOCALNOTIFICATION_RAIDLIVESTART", Setting::LOCALNOTIFICATIONSETTING_NUM_RAID, raidTime},
    {"LOCALNOTIFICATION_OFFLINE", Setting::LOCALNOTIFICATIONSETTING_NUM_OFFLINE,
     [](const DataPoolManager&) { return kSecondsOfADay; }},
    {"LOCALNOTIFICATION_BOSSSETTED", Setting::LOCALNOTIFICATIONSETTING_NUM_BOSSSETTED,
     [](const DataPoolManager& pool) { return int64_t{pool.getBossChallengeTime()}; }},
};

}  // namespace

void LocalNotificationManager::initialize() {
    auto* services = platformServices();
    // Without services the flag stays false, so a later call can still do the work.
    if (mIsInitialized || !services) return;
    mIsInitialized = true;
    LocalNotifications& notifications = services->notifications;
    // All switches start on if notifications are permitted at this moment, and off if not. The
    // saved 1 keeps later starts from overwriting what the player has chosen since.
    if (Setting::LoadLocalNotificationFirstAccessFlag() != 1) {
        bool isPermitted = notifications.isPermitted();
        if (!isPermitted) notifications.openSettings();
        localPreferences().together([&] {
            for (const LocalNotificationSetting& setting : Setting::localNotificationSettingList) {
                Setting::SaveLocalNotificationFlag(setting.ID, isPermitted);
            }
            Setting::SaveLocalNotificationFirstAccessFlag(1);
        });
    }
    Platform& platform = Ui::get().platform;
    platform.paused.on(life(), [this] { OnApplicationPause(true); });
    platform.resumed.on(life(), [this] { OnApplicationPause(false); });
}

void LocalNotificationManager::OnApplicationPause(bool isPaused) {
    // The flag is set only where services were found, so the code below uses them without asking
    // again.
    if (!mIsInitialized) return;
    if (isPaused) {
        ApplicationToBackground();
    } else {
        platformServices()->notifications.cancelAll();
    }
}

void LocalNotificationManager::ApplicationToBackground() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    LocalNotifications& notifications = platformServices()->notifications;
    // Clearing first keeps a second pause from planning the same reminders twice. It also comes
    // before the test of the session, so that without one no earlier reminder is left.
    notifications.cancelAll();
    if (singleRPCrequest::session_id.empty()) return;
    const TextManager& texts = TextManager::instance();
    for (const Reminder& reminder : kReminders) {
        if (Setting::LoadLocalNotificationFlag(reminder.setting) != 1) continue;
        int64_t seconds = reminder.time(pool);
        if (seconds <= 0) continue;
        notifications.schedule(static_cast<double>(seconds),
                               texts.Get(std::string(reminder.text) + "_TITLE"),
                               texts.Get(reminder.text));
    }
}

}  // namespace game
