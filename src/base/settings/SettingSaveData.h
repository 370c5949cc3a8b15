/*
 * Gives the settings of this device typed pairs of save and load over the shared preferences. The
 * numbers pass through the private save and load, while the receipts go in as text. Switches are
 * therefore kept as 0 or 1, filters as bits and times as seconds. No value is cached here: a load
 * asks the preferences, and a number never saved comes back as its default.
 */
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "base/settings/LocalPreferences.h"

namespace game {

// The sound settings as the player is trying them, before any of it is saved.
struct SettingSaveDataChangeEvent {
    bool isOffBGM = false, isOffSE = false, isOffVC = false;
    int volumeBGM = 0, volumeSE = 0, volumeVC = 0;  // steps from 1 to 10
};

// A switch for one kind of reminder.
struct LocalNotificationSetting {
    int ID;
    const char* savekey;
    int firstset;                 // until it is chosen
    const char* settingviewtext;  // text id of its label
};

// The settings that this device keeps. What is saved is on disk when the call returns.
class SettingSaveData {
public:
    // --- sound ---
    static constexpr bool INIT_BGMOff = false, INIT_SEOff = false, INIT_VCOff = false;
    // Not written until something is saved, so a new default here also reaches players who have
    // never chosen a volume.
    static constexpr int INIT_BGMVolume = 5, INIT_SEVolume = 5, INIT_VCVolume = 5;

    // The bool becomes the number 1 or 0; the matching load compares with 1, so another stored
    // number reads as not off.
    static void SaveSoundBGMOff(bool isoff) { save("BGMOFF", isoff); }
    static void SaveSoundSEOff(bool isoff) { save("SEOFF", isoff); }
    static void SaveSoundVCOff(bool isoff) { save("VCOFF", isoff); }
    static bool LoadSoundBGMOff() { return load("BGMOFF", INIT_BGMOff) == 1; }
    static bool LoadSoundSEOff() { return load("SEOFF", INIT_SEOff) == 1; }
    static bool LoadSoundVCOff() { return load("VCOFF", INIT_VCOff) == 1; }

    static void SaveSoundBGMVolume(int volume) { save("BGMVOLUME", volume); }
    static void SaveSoundSEVolume(int volume) { save("SEVOLUME", volume); }
    static void SaveSoundVCVolume(int volume) { save("VCVOLUME", volume); }
    static int LoadSoundBGMVolume() { return load("BGMVOLUME", INIT_BGMVolume); }
    static int LoadSoundSEVolume() { return load("SEVOLUME", INIT_SEVolume); }
    static int LoadSoundVCVolume() { return load("VCVOLUME", INIT_VCVolume); }

    // --- start-up ---
    static void SaveRuleAgreement(bool isagree) { save("RULEAGREEMENT", isagree); }
    // Without a stored answer load gives 0, so the rules count as not agreed to.
    static bool LoadRuleAgreement() { return load("RULEAGREEMENT") == 1; }
    static void SaveResourceDLVersion(int version) { save("SAVE_KEY_RESOURCEVERSION", version); }
    // 0 when no version was saved yet; the world and the crash report number below load the same
    // way.
    static int LoadResourceDLVersion() { return load("SAVE_KEY_RESOURCEVERSION"); }
    static void SaveWorldID(int worldID) { save("SAVE_KEY_WORLD", worldID); }
    static int LoadWorldID() { return load("SAVE_KEY_WORLD"); }
    // This installation's number by which crash reports are sampled.
    static void SaveSmartBeat(int rand) { save("SAVE_KEY_SMARTBEAT_ON", rand); }
    static int LoadSmartBeat() { return load("SAVE_KEY_SMARTBEAT_ON"); }

    // --- tutorials: 1 once they are through ---
    static void SaveTutorialFinished(int setflag) {
        save("SAVE_KEY_TUTORIAL_FINISHEDNEW", setflag);
    }
    static int LoadTutorialFinished() { return load("SAVE_KEY_TUTORIAL_FINISHEDNEW"); }
    static void SaveSpotTutorialReaded(int label, int setflag) {
        save(spotTutorialKey(label), setflag);
    }
    static int LoadSpotTutorialReaded(int label) { return load(spotTutorialKey(label)); }

    // --- filters, as bits ---
    static void SavePartsFilterRarityFlags(int flags) { save("SAVE_KEY_PARTSFILTERRARITY", flags); }
    // 0, with no bit set, when nothing was saved, unlike the craft filter, which then has eight
    // bits set.
    static int LoadPartsFilterRarityFlags() { return load("SAVE_KEY_PARTSFILTERRARITY"); }
    static void SavePartsFilterRankFlags(int flags) { save("SAVE_KEY_PARTSFILTERRANK", flags); }
    static int LoadPartsFilterRankFlags() { return load("SAVE_KEY_PARTSFILTERRANK"); }
    // One bit for each rank, so this goes together with the 0xFF below: a ninth rank would start
    // switched off unless that default grew too.
    static constexpr size_t kCraftRanks = 8;
    static void SaveCraftFilter(int filter) { save("SAVE_KEY_CRAFT_FILTER", filter); }
    // Unsigned, so that shifts bring in zeros from above. The default 0xFF is eight ones: every
    // rank is switched on until a filter is saved.
    static uint32_t LoadCraftFilter() {
        return static_cast<uint32_t>(load("SAVE_KEY_CRAFT_FILTER", 0xFF));
    }
    static void SaveCraftFilterByList(std::span<const bool> filter);
    static std::array<bool, kCraftRanks> LoadCraftFilterList();

    // --- when something was last looked at, in Unix seconds ---
    static constexpr const char* SAVE_KEY_ONEITEMSHOP_WATCHTIME = "SAVE_KEY_ONEITEMSHOP_WATCHTIME";
    static constexpr const char* SAVE_KEY_THIRTYDAYSSHOP_WATCHTIME =
        "SAVE_KEY_THIRTYDAYSSHOP_WATCHTIME";
    static constexpr const char* SAVE_KEY_CHARGE_WATCHTIME = "SAVE_KEY_CHARGE_WATCHTIME";
    // Takes the key as an argument, so the three constants above share this pair and each keeps
    // its own time.
    static void SaveShopScreenWatchTime(const std::string& key, int tstamp) { save(key, tstamp); }
    static int LoadShopScreenWatchTime(const std::string& key) { return load(key); }
    static void SaveNoticeWatchTime(int settime) { save("SAVE_KEY_NOTICE_WATCHTIME", settime); }
    static uint32_t LoadNoticeWatchTime() {
        return static_cast<uint32_t>(load("SAVE_KEY_NOTICE_WATCHTIME"));
    }

    // --- store receipts that the game server has not accepted yet, as JSON ---
    static void SetReceipt(const std::string& receipt) {
        // One key holds the whole text, so a new call replaces what the last one stored.
        localPreferences().setText("SAVE_KEY_RECEIPT", receipt);
    }
    static std::string GetReceipt() { return localPreferences().getText("SAVE_KEY_RECEIPT"); }

    // --- reminders ---
    static constexpr int LOCALNOTIFICATIONSETTING_NUM_OFFLINE = 0;
    static constexpr int LOCALNOTIFICATIONSETTING_NUM_BOSSSETTED = 1;
    static constexpr int LOCALNOTIFICATIONSETTING_NUM_RAID = 2;
    static constexpr int LOCALNOTIFICATIONSETTING_NUM_EQUIPFULL = 3;
    static constexpr int LOCALNOTIFICATIONSETTING_NUM_GVG = 4;
    // Order matters: a number picks its entry by position, and ID repeats that position. The label
    // texts don't follow it: entry 2 uses NAME4 and entry 4 uses NAME3. Entry 3 alone starts as 0.
    static constexpr std::array<LocalNotificationSetting, 5> localNotificationSettingList{{
        {0, "SAVE_KEY_LOCALNOTIFICATION_OFFLINE", 1, "NOTIFICATIONSETTING_NAME1"},
        {1, "SAVE_KEY_LOCALNOTIFICATION_BOSSSETTED", 1, "NOTIFICATIONSETTING_NAME2"},
        {2, "SAVE_KEY_LOCALNOTIFICATION_RAID", 1, "NOTIFICATIONSETTING_NAME4"},
        {3, "SAVE_KEY_LOCALNOTIFICATION_EQUIPFULL", 0, "NOTIFICATIONSETTING_NAME5"},
        {4, "SAVE_KEY_LOCALNOTIFICATION_GVG", 1, "NOTIFICATIONSETTING_NAME3"},
    }};
    // Numbers beyond the list are ignored, and load as 0.
    static void SaveLocalNotificationFlag(int flagnum, int setflag);
    // flags[i] goes to entry i; a shorter list leaves the remaining switches as they are.
    static void SaveLocalNotificationFlagALL(std::span<const int> flags);
    static int LoadLocalNotificationFlag(int flagnum);
    // 1 once the switches have been set by what the device allows.
    static void SaveLocalNotificationFirstAccessFlag(int setflag) {
        save("SAVE_KEY_LOCALNOTIFICATION_FIRST_ACCESS", setflag);
    }
    static int LoadLocalNotificationFirstAccessFlag() {
        return load("SAVE_KEY_LOCALNOTIFICATION_FIRST_ACCESS");
    }

private:
    static void save(const std::string& key, int value) { localPreferences().setInt(key, value); }
    static int load(const std::string& key, int orElse = 0) {
        return localPreferences().getInt(key, orElse);
    }
    // Label 3 gives SAVE_KEY_SPOTTUTORIAL_3. The prefix is part of what is stored on the device:
    // with another one, finished spots would load as 0.
    static std::string spotTutorialKey(int label) {
        return "SAVE_KEY_SPOTTUTORIAL_" + std::to_string(label);
    }
};

}  // namespace game
