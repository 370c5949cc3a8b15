/*
 * Checks reading, writing, listing and removing on real files in a temporary folder, then the
 * confinement of Folder and the checksums of whole files. Writes go through FileWriter or
 * files::write, and what matters is as much what a failure leaves behind as what it returns.
 * Folder is tried with links and paths that lead outside, and must refuse them in every operation.
 */
#include "engine/io/Files.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/FileWriter.h"
#include "engine/io/Folder.h"
#include "engine/io/TemporaryFolder.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;

namespace fs = std::filesystem;

TEST(Files, KeepsBytesAndTellsAbsentFromEmpty) {
    TemporaryFolder folder;
    // The length is given because the text has a zero byte inside; the six bytes also hold one
    // that isn't valid UTF-8 and a line end that a text mode could change.
    std::string bytes("a\0b\xFF\r\n", 6);
    std::string large(300'000, 'x');
    // The missing folders on the way are made by the write.
    EXPECT_TRUE(files::write(folder / "new/deep/bytes", bytes));
    EXPECT_TRUE(files::write(folder / "empty", ""));
    EXPECT_TRUE(files::write(folder / "large", "old"));
    EXPECT_TRUE(files::write(folder / "large", large));

    EXPECT_THAT(files::read(folder / "new/deep/bytes"), Optional(bytes));
    EXPECT_THAT(files::read(folder / "empty"), Optional(std::string()));
    EXPECT_THAT(files::read(folder / "large"), Optional(large));
    EXPECT_EQ(files::read(folder / "absent"), std::nullopt);
    EXPECT_EQ(files::size(folder / "large"), 300'000u);
    EXPECT_EQ(files::size(folder / "absent"), std::nullopt);
    EXPECT_THAT(files::list(folder.path()), ElementsAre("empty", "large", "new"));

    // A folder goes with all that is in it, and removing what isn't there counts as success.
    EXPECT_TRUE(files::remove(folder / "new"));
    EXPECT_TRUE(files::remove(folder / "absent"));
    EXPECT_THAT(files::list(folder.path()), ElementsAre("empty", "large"));
    EXPECT_GT(files::freeSpace(folder.path()), 0u);
}

TEST(Files, AnUnfinishedWriteLeavesTheOldFileAndNothingElse) {
    TemporaryFolder folder;
    files::write(folder / "file", "old");
    {
        FileWriter writer(folder / "file");
        EXPECT_TRUE(writer.write("half of the n"));
        // The half-written text must not show up in a listing while the writer lives.
        EXPECT_THAT(files::list(folder.path()), ElementsAre("file"));
    }
    EXPECT_THAT(files::read(folder / "file"), Optional(std::string("old")));
    // Counts with the standard library, which also sees entries that files::list might leave out.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path()), {}), 1);

    // The program ends in the middle of a write.
    FileWriter cut(folder / "sub/file");
    // The writer is still alive here and stands for one that never got to clean up. Its folder was
    // made when it was constructed, and the search has to go down into it.
    files::removeUnfinished(folder.path());
    EXPECT_TRUE(fs::is_empty(folder / "sub"));
}

TEST(Files, ReportsAFailedWrite) {
    TemporaryFolder folder;
    std::vector<std::string> heard;
    LogListener listener([&](LogLevel, const std::string& line) { heard.push_back(line); });
    files::write(folder / "file", "");
    // Three ways to fail: a path that needs a file to be a folder, a folder standing where the
    // file should go, and a path below a device. Each gives one log line, hence the three below.
    EXPECT_FALSE(files::write(folder / "file/below a file", "x"));
    fs::create_directory(folder / "folder");
    EXPECT_FALSE(files::write(folder / "folder", "x"));
    EXPECT_FALSE(FileWriter("/dev/full/x").write("x"));
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_THAT(files::list(folder / "folder"), IsEmpty());
}

TEST(Folder, RefusesEveryWayOut) {
    TemporaryFolder place;
    files::write(place / "secret", "secret");
    files::write(place / "inside/file", "file");
    fs::create_symlink(place / "secret", place / "inside/link");
    fs::create_directory_symlink(place.path(), place / "inside/up");
    // This link is relative and stays inside, so unlike the two above it may be followed.
    fs::create_symlink("file", place / "inside/alias");

    int refusals = 0;
    LogListener listener([&](LogLevel, const std::string&) { ++refusals; });
    Folder folder(place / "inside/");
    // The last path is nine bytes with a zero after "file". A system call would stop at the zero
    // and act on the file that exists, so the whole path has to be refused beforehand.
    for (std::string path :
         {std::string("../secret"), std::string("sub/../../secret"), place / "secret",
          std::string("link"), std::string("up/secret"), std::string("file\0.png", 9)}) {
        refusals = 0;
        EXPECT_EQ(folder.read(path), std::nullopt) << path;
        EXPECT_EQ(folder.size(path), std::nullopt) << path;
        EXPECT_FALSE(folder.write(path, "changed")) << path;
        EXPECT_FALSE(folder.remove(path)) << path;
        EXPECT_FALSE(folder.makeFolder(path)) << path;
        EXPECT_THAT(folder.list(path), IsEmpty()) << path;
        // One refusal for each of the six calls above, so none of them fails silently or complains
        // twice.
        EXPECT_EQ(refusals, 6) << path;
    }
    // Both paths mean the folder itself, which can't be removed through itself.
    EXPECT_FALSE(folder.remove(""));
    EXPECT_FALSE(folder.remove("./"));
    EXPECT_THAT(files::read(place / "secret"), Optional(std::string("secret")));

    EXPECT_THAT(folder.read("alias"), Optional(std::string("file")));
    // Two dots at the start of a longer name don't mean the parent folder.
    EXPECT_TRUE(folder.write("..names/may begin so", "x"));
    EXPECT_TRUE(folder.remove("alias"));
    // Removing alias took the link and left its target. Links that lead outside are still listed,
    // though they can't be read.
    EXPECT_THAT(folder.list(), ElementsAre("..names", "file", "link", "up"));
}

TEST(Digest, IsThatOfTheWholeFile) {
    TemporaryFolder folder;
    files::write(folder / "short", "123456789");
    files::write(folder / "long", std::string(1'000'000, 'a'));
    // These nine digits are the customary check input for CRC-32, so the expected value doesn't
    // come from the code under test.
    EXPECT_EQ(crc32OfFile(folder / "short"), 0xCBF43926u);
    EXPECT_EQ(md5OfFile(folder / "short"), "25f9e794323b453885f5181f1b624d0b");
    EXPECT_EQ(crc32OfFile(folder / "long"), 0xDC25BFBCu);
    EXPECT_EQ(md5OfFile(folder / "long"), "7707d6ae4e027c70eea2a935c2296f21");
    EXPECT_EQ(crc32OfFile(folder / "absent"), std::nullopt);
    EXPECT_EQ(md5OfFile(folder / "absent"), std::nullopt);
}
