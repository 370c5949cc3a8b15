#include "engine/io/Preferences.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"

using namespace engine;
using testing::Optional;

namespace fs = std::filesystem;

TEST(Preferences, KeepWhatWasSetForTheNextRun) {
    TemporaryFolder folder;
    std::string path = folder / "user/preferences";
    std::string odd("a b\nt 1 1\0\\=街\xFF", 17);
    {
        Preferences preferences(path);
        EXPECT_TRUE(preferences.setInt("volume", -2147483648));
        EXPECT_TRUE(preferences.setText(odd, odd));
        EXPECT_TRUE(preferences.setText("", ""));
        EXPECT_TRUE(preferences.setInt("dropped", 1));
        EXPECT_TRUE(preferences.remove("dropped"));
    }
    EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);

    Preferences again(path);
    EXPECT_EQ(again.getInt("volume"), -2147483648);
    EXPECT_EQ(again.getText(odd), odd);
    EXPECT_TRUE(again.has(""));
    EXPECT_FALSE(again.has("dropped"));
    EXPECT_EQ(again.getText("volume", "of the other kind"), "of the other kind");
    EXPECT_EQ(again.getInt(odd, 7), 7);
    EXPECT_TRUE(again.clear());
    EXPECT_FALSE(Preferences(path).has("volume"));
}

TEST(Preferences, ADamagedFileIsKeptAsideAndEverythingStartsEmpty) {
    TemporaryFolder folder;
    std::string path = folder / "preferences";
    Preferences(path).setText("name", "value");
    const std::string whole = *files::read(path);
    std::string changed = whole;
    changed[changed.find("value")] = 'w';

    int complaints = 0;
    LogListener listener([&](LogLevel, const std::string&) { ++complaints; });
    for (const std::string& damaged : {whole.substr(0, whole.size() - 3), changed, std::string()}) {
        files::write(path, damaged);
        complaints = 0;
        Preferences preferences(path);
        EXPECT_FALSE(preferences.has("name"));
        EXPECT_EQ(complaints, 1);
        EXPECT_THAT(files::read(path + ".damaged"), Optional(damaged));
        EXPECT_TRUE(preferences.setInt("new", 1));
        EXPECT_EQ(Preferences(path).getInt("new"), 1);
    }
}

TEST(Preferences, AFailedWriteIsReportedAndMadeUpForByTheNext) {
    TemporaryFolder folder;
    files::write(folder / "user", "stands in the way");
    Preferences preferences(folder / "user/preferences");
    int complaints = 0;
    {
        LogListener listener([&](LogLevel, const std::string&) { ++complaints; });
        EXPECT_FALSE(preferences.setInt("first", 1));
        EXPECT_FALSE(preferences.setInt("first", 1));
    }
    EXPECT_EQ(complaints, 2);
    EXPECT_EQ(preferences.getInt("first"), 1);

    files::remove(folder / "user");
    EXPECT_TRUE(preferences.setInt("second", 2));
    EXPECT_EQ(Preferences(folder / "user/preferences").getInt("first"), 1);
}
