/*
 * Builds zip files in memory with zipOf, whole or damaged, writes them to a temporary folder and
 * checks what Archive and Resources give back. A refusal shows as a null archive or an empty
 * optional, and a LogListener catches the lines that come with it, to count them or to keep them
 * quiet. The last test lays an archive over a folder in one Resources and reads both from several
 * threads.
 */
#include "engine/io/Archive.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/io/Zip.h"

using namespace engine;
using testing::ElementsAre;
using testing::Optional;

TEST(Archive, ReadsItsOwnEntriesOnly) {
    TemporaryFolder folder;
    std::string large(3'000'000, 'x');
    files::write(folder / "first.zip",
                 zipOf({{"b/large", large}, {"a.txt", "first"}, {"empty", ""}}));
    files::write(folder / "second.zip", zipOf({{"a.txt", "second"}, {"secret", "secret"}}));
    auto first = Archive::open(folder / "first.zip"), second = Archive::open(folder / "second.zip");
    ASSERT_TRUE(first && second);
    // The file loses its name while the archive is open, so all reads from the first archive below
    // must do without the path.
    files::remove(folder / "first.zip");

    // The list is sorted and not in stored order: b/large was stored first and comes second.
    EXPECT_THAT(first->list(), ElementsAre("a.txt", "b/large", "empty"));
    EXPECT_THAT(first->read("a.txt"), Optional(std::string("first")));
    EXPECT_THAT(first->read("b/large"), Optional(large));
    EXPECT_THAT(first->read("empty"), Optional(std::string()));
    EXPECT_THAT(second->read("a.txt"), Optional(std::string("second")));
    EXPECT_EQ(first->read("absent"), std::nullopt);

    LogListener quiet([](LogLevel, const std::string&) {});
    // The first three try to leave the archive by a parent folder or by the root. The last, b, is
    // only the folder part of b/large and has no content of its own.
    for (std::string path : {"../1/secret", "/secret", "b/../../1/secret", "b"}) {
        EXPECT_EQ(first->read(path), std::nullopt) << path;
    }
    // Closing one archive must leave the other readable.
    first = nullptr;
    EXPECT_THAT(second->read("a.txt"), Optional(std::string("second")));
}

TEST(Archive, SaysWhatIsWrongWithADamagedFile) {
    TemporaryFolder folder;
    std::string whole = zipOf({{"entry", std::string(1000, 'x')}});
    // A zip keeps its directory and closing record at the end, so the first half has neither.
    files::write(folder / "cut.zip", std::string_view(whole).substr(0, whole.size() / 2));
    files::write(folder / "empty.zip", "");
    files::write(folder / "text.zip", "<html>maintenance</html>");
    files::write(folder / "other.zip", std::string_view("KenSilverman\0\0\0\0", 16));
    std::string deep;
    for (int i = 0; i < 10'000; ++i) deep += "d/";
    files::write(folder / "deep.zip", zipOf({{deep + "e", ""}}));
    // An entry that claims to be nearly 4 GB long.
    for (size_t at; (at = whole.find(std::string("\xE8\x03\0\0", 4))) != whole.npos;) {
        // The length 1000 is stored lowest byte first as E8 03 00 00. With the upper two bytes
        // changed it reads 0xEFFF03E8, which is 4026467304. Changed places no longer match, so the
        // search comes to an end.
        whole.replace(at, 4, "\xE8\x03\xFF\xEF");
    }
    files::write(folder / "bloated.zip", whole);

    std::vector<std::string> heard;
    LogListener listener([&](LogLevel, const std::string& line) { heard.push_back(line); });
    for (std::string name :
         {"cut.zip", "empty.zip", "text.zip", "other.zip", "deep.zip", "absent.zip"}) {
        heard.clear();
        EXPECT_FALSE(Archive::open(folder / name)) << name;
        // Each refusal gives exactly one line, and that line names the file.
        EXPECT_THAT(heard, ElementsAre(testing::HasSubstr(name)));
    }
    heard.clear();
    auto bloated = Archive::open(folder / "bloated.zip");
    // Either opening or reading may refuse the entry, but between them they must complain just
    // once.
    EXPECT_FALSE(bloated && bloated->read("entry"));
    EXPECT_EQ(heard.size(), 1u);
}

TEST(Archive, ListsOddPathsToAnEnd) {
    TemporaryFolder folder;
    std::string deep;
    for (int i = 0; i < 5000; ++i) deep += "d/";
    files::write(folder / "odd.zip", zipOf({{"a//b", ""}, {"a/c", ""}, {deep + "e", ""}}));
    // An archive with such paths still opens; only the entries with an empty folder name or 5000
    // folders above them are left out. The 10000 folders of the test before are refused at
    // opening.
    EXPECT_THAT(Archive::open(folder / "odd.zip")->list(), ElementsAre("a/c"));
}

TEST(Archive, OpensOrRefusesWhateverMemoryItsNamesLeave) {
    TemporaryFolder folder;
    LogListener quiet([](LogLevel, const std::string&) {});
    std::string deep;  // takes nearly all of it
    for (int i = 0; i < 1020; ++i) deep += std::string(63, 'd') + "/";
    size_t fits = 0, lacks = 40'000;
    // Halves the range between a length that opens and one that is refused, beginning with 20000,
    // until they are at most 20 apart. The last rounds so fall close to the border, where a name
    // only just fits.
    while (lacks - fits > 20) {
        size_t size = (fits + lacks) / 2;
        files::write(folder / "full.zip", zipOf({{deep, ""}, {std::string(size, 'x'), ""}}));
        (Archive::open(folder / "full.zip") ? fits : lacks) = size;
    }
    // Both ends must have moved, which proves that some length opened and some other was refused.
    EXPECT_GT(fits, 0u);
    EXPECT_LT(lacks, 40'000u);
}

TEST(Resources, ReadsTheLatestRootsFileFromAnyThread) {
    TemporaryFolder folder;
    files::write(folder / "base/style.xml", "base");
    files::write(folder / "base/fonts/x.ttf", "font");
    files::write(folder / "patch.zip", zipOf({{"style.xml", "patched"}, {"new", "new"}}));
    Resources resources;
    resources.addFolder(folder / "base");
    EXPECT_THAT(resources.read("style.xml"), Optional(std::string("base")));
    EXPECT_FALSE(resources.has("new"));
    // From here on style.xml comes from the archive, as the root added last is asked first, while
    // fonts/x.ttf is still found in the folder below it.
    EXPECT_TRUE(resources.addArchive(folder / "patch.zip"));
    EXPECT_TRUE(resources.has("new") && resources.has("fonts/x.ttf"));
    EXPECT_FALSE(resources.has("fonts"));

    std::atomic<int> wrong = 0;
    std::vector<std::jthread> readers;
    for (int i = 0; i < 4; ++i) {
        readers.emplace_back([&] {
            for (int n = 0; n < 500; ++n) {
                wrong += resources.read("style.xml") != "patched";
                wrong += resources.read("fonts/x.ttf") != "font";
                wrong += resources.read("absent").has_value();
            }
        });
    }
    // Destroying a jthread joins it, so the count is final when it is compared.
    readers.clear();
    EXPECT_EQ(wrong, 0);
}
