/*
 * Checks that Preferences keeps values across runs, and what it does when its file is damaged,
 * unreadable or can't be written. Each change is written at once unless it is made inside
 * together, and a new object on the same path plays the next run. A key given to the constructor
 * is guarded: its value is also kept in a second file, ending in .copy, from which it returns when
 * the main file is damaged.
 */
#include "engine/io/Preferences.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/io/TemporaryFolder.h"

using namespace engine;
using testing::Optional;

namespace fs = std::filesystem;

TEST(Preferences, KeepWhatWasSetForTheNextRun) {
    TemporaryFolder folder;
    std::string path = folder / "user/preferences";
    // Spaces, a line end, a zero byte, a backslash and an equals sign could each upset a text
    // format. The 17 bytes take in the zero that closes the literal, so the text also ends in one.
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
    // A value asked for as the wrong kind gives the fallback and isn't converted.
    EXPECT_EQ(again.getText("volume", "of the other kind"), "of the other kind");
    EXPECT_EQ(again.getInt(odd, 7), 7);
    EXPECT_TRUE(again.clear());
    EXPECT_FALSE(Preferences(path).has("volume"));
}

TEST(Preferences, WritesOnceWhatIsChangedTogether) {
    TemporaryFolder folder;
    std::string path = folder / "preferences";
    Preferences preferences(path, "id");
    preferences.setInt("old", 1);
    const auto before = files::read(path);
    EXPECT_TRUE(preferences.together([&] {
        preferences.remove("old");
        // The end of the inner call must not write, since the outer one is still open. The setter
        // returns false because its value isn't on disk yet, though it can already be read back.
        preferences.together([&] { EXPECT_FALSE(preferences.setText("id", "u1")); });
        EXPECT_EQ(preferences.getText("id"), "u1");
        EXPECT_FALSE(preferences.isOnDisk("id"));
        EXPECT_EQ(files::read(path), before);
    }));
    EXPECT_FALSE(Preferences(path).has("old"));
    EXPECT_TRUE(fs::exists(path + ".copy"));

    auto broken = [&] {
        preferences.setInt("volume", 3);
        throw std::runtime_error("in between");
    };
    // The exception passes through, but what was set before it is still written, and the next
    // change is written by itself again.
    EXPECT_THROW(preferences.together(broken), std::runtime_error);
    EXPECT_EQ(Preferences(path).getInt("volume"), 3);
    EXPECT_TRUE(preferences.setInt("volume", 4)) << "from here on alone";
    files::remove(path);
    // A folder in the file's place makes the write fail, and together has to report that.
    fs::create_directory(path);
    LogListener quiet([](LogLevel, const std::string&) {});
    EXPECT_FALSE(preferences.together([&] { preferences.setInt("volume", 5); }));
}

TEST(Preferences, OnlyTheGuardedValueOutlastsADamagedFile) {
    TemporaryFolder folder;
    std::string path = folder / "preferences", copy = path + ".copy";
    {
        Preferences preferences(path, "id");
        preferences.setText("id", "u1");
        preferences.setInt("volume", 3);
    }
    const std::string whole = *files::read(path), copied = *files::read(copy);
    // Only the guarded value goes into the copy.
    EXPECT_THAT(copied, testing::Not(testing::HasSubstr("volume")));
    std::string changed = whole;
    // Turns u1 into v1, which still looks like a proper value, so the damage can't be noticed by
    // form alone.
    changed[changed.find("u1")] = 'v';
    const std::string zeros(whole.size(), '\0');

    int complaints = 0, number = 0;
    LogListener listener([&](LogLevel, const std::string&) { ++complaints; });
    // The file is cut short, altered, zeroed and emptied in turn. An empty file counts as damaged,
    // unlike one that isn't there.
    for (const std::string& damaged : {whole.substr(0, whole.size() - 3), changed, zeros, {}}) {
        SCOPED_TRACE(++number);
        files::write(path, damaged);
        complaints = 0;
        {
            Preferences preferences(path, "id");
            EXPECT_TRUE(preferences.wasDamaged());
            EXPECT_FALSE(preferences.has("volume"));
            // The guarded value is back on disk as soon as the object is made, with no setter
            // called.
            EXPECT_TRUE(preferences.isOnDisk("id"));
        }
        EXPECT_EQ(complaints, 1);
        // Damaged files are set aside under names that don't overwrite each other: .damaged, then
        // .damaged2 and so on to .damaged4.
        EXPECT_THAT(files::read(path + ".damaged" + (number > 1 ? std::to_string(number) : "")),
                    Optional(damaged));
        Preferences again(path, "id");
        EXPECT_FALSE(again.wasDamaged());
        EXPECT_EQ(again.getText("id"), "u1");
    }

    // Without the file there is nothing to go on with, and a damaged copy holds nothing back.
    files::remove(path);
    // The copy is still there, but it is used only for a damaged file and not for an absent one,
    // so a removed file means a fresh start.
    EXPECT_FALSE(Preferences(path, "id").has("id"));
    for (const std::string& file : {path, copy}) files::write(file, zeros);
    EXPECT_FALSE(Preferences(path, "id").has("id"));
    // A copy that isn't there, or is another, is made up for.
    for (const char* old : {"", "another"}) {
        files::write(path, whole);
        *old ? files::write(copy, old) : files::remove(copy);
        // Opening a good file is enough to bring its copy up to date.
        Preferences{path, "id"};
        EXPECT_EQ(files::read(copy), copied);
    }
}

TEST(Preferences, AnUnreadableFileStaysAndIsNamed) {
    TemporaryFolder folder;
    std::string path = folder / "preferences", copy = path + ".copy";
    makeUnreadable(path);
    // Unreadable isn't the same as damaged: the content may still be good, so the constructor
    // throws and leaves the file where it is.
    EXPECT_THAT([&] { Preferences{path}; },
                testing::ThrowsMessage<UnusableFile>(testing::HasSubstr(path)));
    EXPECT_TRUE(fs::is_symlink(path));

    files::remove(path);
    makeUnreadable(copy);
    // As long as the main file is good, an unreadable copy stops neither writing nor opening.
    Preferences(path, "id").setText("id", "u1");
    EXPECT_EQ(Preferences(path, "id").getText("id"), "u1");
    files::write(path, "damaged");
    LogListener quiet([](LogLevel, const std::string&) {});
    // Now the copy is needed and can't be read. Going on would lose the guarded value, so the
    // error names the copy and both files stay as they were.
    EXPECT_THAT([&] { Preferences(path, "id"); },
                testing::ThrowsMessage<UnusableFile>(testing::HasSubstr(copy)));
    EXPECT_THAT(files::read(path), Optional(std::string("damaged")));
    EXPECT_TRUE(fs::is_symlink(copy));
}

TEST(Preferences, AFailedWriteIsReportedAndMadeUpForByTheNext) {
    TemporaryFolder folder;
    files::write(folder / "user", "stands in the way");
    Preferences preferences(folder / "user/preferences");
    int complaints = 0;
    {
        LogListener listener([&](LogLevel, const std::string&) { ++complaints; });
        EXPECT_FALSE(preferences.setInt("first", 1));
        // The same value again isn't skipped as unchanged, because it never reached the disk; the
        // write is tried and reported a second time.
        EXPECT_FALSE(preferences.setInt("first", 1));
    }
    EXPECT_EQ(complaints, 2);
    EXPECT_EQ(preferences.getInt("first"), 1);
    EXPECT_FALSE(preferences.isOnDisk("first"));

    files::remove(folder / "user");
    // Every write holds all values, so this one also brings the first to disk.
    EXPECT_TRUE(preferences.setInt("second", 2));
    EXPECT_TRUE(preferences.isOnDisk("first"));
    EXPECT_EQ(Preferences(folder / "user/preferences").getInt("first"), 1);
}
