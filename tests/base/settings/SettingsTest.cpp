/*
 * Checks what the settings and the device id look like when nothing is stored, and under which
 * keys they reach the disk. Each test starts with a temporary folder of its own, writes through
 * SettingSaveData or MakeUUID, and reads back either through them or through a fresh Preferences
 * object that sees just what is on disk. Tests that change the shared BuildSettings put them back,
 * since the next test uses the same ones.
 */
#include <gmock/gmock.h>

#include "base/device/MakeUUID.h"
#include "base/settings/BuildSettings.h"
#include "base/settings/LocalFolders.h"
#include "base/settings/SettingSaveData.h"
#include "engine/core/Log.h"
#include "engine/io/TemporaryFolder.h"

using namespace game;
using testing::ElementsAre;

// A device on which the client has just been installed.
struct Settings : testing::Test {
    // Members are made before this body runs, so the folder exists by the time its path is handed
    // on.
    Settings() { LocalFolders::set(folder.path()); }
    // As the next start of the client finds it.
    engine::Preferences onDisk() const { return engine::Preferences(LocalFolders::preferences()); }
    TemporaryFolder folder;
};

TEST_F(Settings, StartWithTheirDefaults) {
    EXPECT_FALSE(SettingSaveData::LoadSoundBGMOff());
    EXPECT_EQ(SettingSaveData::LoadSoundVCVolume(), 5);
    EXPECT_FALSE(SettingSaveData::LoadRuleAgreement());
    // 255 has all eight bits set, so each of the eight filters is on.
    EXPECT_EQ(SettingSaveData::LoadCraftFilter(), 255u);
    std::vector<int> reminders;
    // The list starts at index -1, so its first entry shows that an index below the range gives 0.
    // Of the others, 3 and 5 are off by default.
    for (int i = -1; i <= 5; ++i)
        reminders.push_back(SettingSaveData::LoadLocalNotificationFlag(i));
    EXPECT_THAT(reminders, ElementsAre(0, 1, 1, 1, 0, 1, 0));
}

TEST_F(Settings, AreOnDiskUnderTheirKeys) {
    SettingSaveData::SaveSoundSEOff(true);
    SettingSaveData::SaveSoundBGMVolume(9);
    SettingSaveData::SaveSpotTutorialReaded(22, 1);
    SettingSaveData::SaveLocalNotificationFlagALL(std::array{0, 1, 0, 1, 0, 1, 1});
    // The first entry is the lowest bit: entries 0 and 2 give 1 + 4 = 5, the number expected on
    // disk.
    SettingSaveData::SaveCraftFilterByList(
        std::array{true, false, true, false, false, false, false, false});
    SettingSaveData::SetReceipt("{\"id\": 0}");
    engine::Preferences kept = onDisk();
    std::pair<const char*, int> cases[] = {
        {"SEOFF", 1},
        {"BGMVOLUME", 9},
        {"SAVE_KEY_SPOTTUTORIAL_22", 1},
        {"SAVE_KEY_LOCALNOTIFICATION_RAID", 0},
        {"SAVE_KEY_LOCALNOTIFICATION_EQUIPFULL", 1},
        {"SAVE_KEY_CRAFT_FILTER", 5},
    };
    // The fallback of -1 tells an absent key from a stored 0, which matters for the raid reminder.
    for (const auto& [key, value] : cases) EXPECT_EQ(kept.getInt(key, -1), value) << key;
    EXPECT_EQ(kept.getText("SAVE_KEY_RECEIPT"), "{\"id\": 0}");
    EXPECT_THAT(SettingSaveData::LoadCraftFilterList(),
                ElementsAre(true, false, true, false, false, false, false, false));

    // A stored 2 is neither on nor off, and is read as not set.
    localPreferences().setInt("BGMOFF", 2);
    EXPECT_FALSE(SettingSaveData::LoadSoundBGMOff());
}

TEST_F(Settings, KeepTheDeviceId) {
    EXPECT_EQ(MakeUUID::LoadUniqueID(), "");
    // With false a stored id is kept and one is made if there is none; with true a new one
    // replaces it.
    std::string id = MakeUUID::GetUniqueID(false);
    // The pattern is that of a random UUID: the third group starts with 4, the fourth with 8, 9, a
    // or b.
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-"
                                          "[0-9a-f]{12}"));
    EXPECT_EQ(MakeUUID::GetUniqueID(false), id);
    EXPECT_NE(MakeUUID::GetUniqueID(true), id);

    // What earlier versions wrote stays readable, and the other way round.
    MakeUUID::SaveUniqueID("01234567-89ab-4cde-8f01-23456789abcd");
    // The same id must always give this very text. Any change to the key or the cipher would cut
    // installed clients off from their ids.
    const char* enciphered = "RBoV8xEfSUG8kRwdz4/YuSgkBwRycoqNV94VSh3bj2buutPFytS7hPbrkWf6GM7r";
    EXPECT_EQ(onDisk().getText("ID"), enciphered);
    EXPECT_EQ(MakeUUID::LoadUniqueID(), "01234567-89ab-4cde-8f01-23456789abcd");
}

TEST_F(Settings, NeverLoseAnUnreadableDeviceId) {
    std::string log;
    engine::LogListener listener([&](auto, const std::string& line) { log += line; });
    std::string otherKey = BuildSettings::get().deviceIdKey;
    // The assignment runs before the swap, so the settings get the other key and otherKey ends up
    // with the real one, which is put back below.
    std::swap(BuildSettings::get().deviceIdKey, otherKey = "another key here");
    MakeUUID::SaveUniqueID("01234567-89ab-4cde-8f01-23456789abcd");
    BuildSettings::get().deviceIdKey = otherKey;

    // One text was enciphered with another key, the other isn't Base64 at all. Both are copied
    // before the loop starts, so overwriting "ID" doesn't change them.
    for (std::string kept : {onDisk().getText("ID"), std::string("no Base64!")}) {
        localPreferences().setText("ID", kept);
        EXPECT_EQ(MakeUUID::LoadUniqueID(), "");
        EXPECT_THAT(log, testing::HasSubstr("device id"));
        // The log may name the problem but must not contain the stored text.
        EXPECT_THAT(log, testing::Not(testing::HasSubstr(kept)));
        std::string fresh = MakeUUID::GetUniqueID(false);
        EXPECT_EQ(fresh.size(), 36u);
        EXPECT_EQ(MakeUUID::LoadUniqueID(), fresh);
        // The old text is moved aside, not deleted, when a fresh id takes its place.
        EXPECT_EQ(onDisk().getText("ID_UNREADABLE"), kept);
    }
    // Nothing is no id.
    std::string before = MakeUUID::LoadUniqueID();
    MakeUUID::SaveUniqueID("");
    EXPECT_EQ(MakeUUID::LoadUniqueID(), before);
}

TEST_F(Settings, KeepTheAccountWhenTheFileNamesNoKeys) {
    std::string id = MakeUUID::GetUniqueID(false);
    BuildSettings without;
    // The parsed text names no key, so the default one stays in force and must be able to read the
    // id written above. The assertion comes before the swap, so a failed parse leaves the shared
    // settings alone.
    ASSERT_TRUE(engine::parseJson(R"({"gameServer": "https://127.0.0.1"})", without));
    std::swap(BuildSettings::get(), without);
    EXPECT_EQ(MakeUUID::LoadUniqueID(), id);
    std::swap(BuildSettings::get(), without);
}
