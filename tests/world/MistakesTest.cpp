// What those who write the sample world's tables and drawings are told of their mistakes.
#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>

#include "engine/app/App.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"

namespace {

using engine::files::read;
using engine::files::write;

// Runs tools of the build as separate programs on files with a mistake put into them, and compares
// what they print word for word. Each test has a temporary folder of its own, so what was copied
// there can be spoilt.
struct Mistakes : testing::Test {
    // What a program of the build complains of; it must fail if it does.
    static std::string told(const std::string& program) {
        const std::string bin = engine::App::besideProgram("bin/");
        // The quotes close before the program's name, and the shell joins both to one word, so a
        // space in the build's path does no harm; the arguments stay separate words. Errors go
        // into the same pipe as the output.
        FILE* pipe = popen(("\"" + bin + "\"" + program + " 2>&1").c_str(), "r");
        // At most 1000 bytes are kept; fread returns how many came, and the string is cut to that.
        std::string lines(1000, 0);
        lines.resize(fread(lines.data(), 1, lines.size(), pipe));
        // pclose waits for the program and gives its exit status. Complaining and yet succeeding,
        // or failing without a word, fails the test here.
        bool hasFailed = pclose(pipe) != 0;
        EXPECT_EQ(hasFailed, !lines.empty()) << lines;
        return lines;
    }
    // With this text in place of one table.
    std::string toldOfTable(const std::string& table, const std::string& text) {
        const std::string file = folder.path() + "/data/" + table;
        const std::string before = read(file).value();
        write(file, text);
        std::string lines = told("make_master " + folder.path() + "/data " + master);
        write(file, before);
        return lines;
    }

    TemporaryFolder folder;
    const std::string master = folder.path() + "/master.json";
};

}  // namespace

TEST_F(Mistakes, InTablesAreToldWithTheirPlaces) {
    std::filesystem::copy(SOURCE_DIR "/world/data", folder.path() + "/data");
    const struct {
        std::string table, text, message;
    } cases[] = {
        {"voice.csv", "ID, text\n1, \x83\x7d\x83\x60",
         ":2:4: this isn't UTF-8, in which tables are saved"},
        {"voice.csv", "ID, text\n1, 街, 町",
         ":2:7: there are only 2 columns, and no place for \"町\""},
        {"voice.csv", "# ids\nID\n7\n8\n7", ":5:1: the ID 7 has been given in line 3"},
        {"voice.csv", "ID, begin\n1, 2024-02-30", ":2:4: there is no day 2024-02-30"},
        {"voice.csv", "ID, begin\n1, 4/1/2024",
         ":2:4: begin must be a day, such as 2024-04-01, not \"4/1/2024\""},
        {"voice.csv", "ID, num\n1, 99999999999999999999", ":2:4: this number is too large"},
        {"voice.csv", "ID; text\n1; 街",
         ":1:1: the first line names the columns, with commas between them, and \"ID; text\" is "
         "no name"},
        {"voice.csv", "ID, text\n1, \"Go\" girls",
         ":2:8: the text has ended with the quote before this"},
        {"voice.csv", "ID, gets[id:num]\n1, 7:15OO|8:20",
         ":2:13: gets.num is a number here, \"20\", and a text in line 2"},
        {"voice.csv", "ID, nums[]\n1, 7||8", ":2:6: a part of this list is empty"},
        {"voice.csv", "ID, item_id\n1, 1", ":2: item_id 1 isn't there"},
        {"buildings.csv", "kind, name\n1, 畑", ":2: there is no strength"},
        {"levelpresent.csv", "goal, name\n5, a\n, b", ":3: there is no goal"},
        {"raid_campaign.csv", "ID, first_day[], last_day[], appear_boss[]\n1, 1, 4, 201|999",
         ":2: there is no raid boss 999"},
        {"vipflag.csv", "ID, viplevel\n", ": it must have a row"},
    };
    for (const auto& [table, text, message] : cases) {
        EXPECT_EQ(toldOfTable(table, text),
                  "make_master: " + folder.path() + "/data/" + table + message + "\n");
    }

    // As a spreadsheet saves it, a table is the same.
    EXPECT_EQ(toldOfTable("voice.csv", "# one, two\nID, text, begin\n1, 街の\"駅\", 2024-04-01"),
              "");
    // The run above has written this from the plain spelling of the table. It must be read before
    // the next run, which writes the same file.
    const std::string plain = read(master).value();
    // The same row with a byte order mark, a quoted comment, doubled quotes, slashes in the date,
    // spare commas and CRLF. The result must be equal to the byte.
    EXPECT_EQ(toldOfTable("voice.csv",
                          "\ufeff\"# one, two\",,\r\nID,text,begin,\r\n"
                          "1,\" 街の\"\"駅\"\"\",2024/4/1,\r\n,,,\r\n"),
              "");
    EXPECT_EQ(read(master), plain);
}

TEST_F(Mistakes, InDrawingsAreToldByName) {
    if (!std::filesystem::exists(engine::App::besideProgram("bin/draw_world")))
        GTEST_SKIP() << "this build has taken its pictures from another";
    const std::string art = folder.path() + "/world/art", build = folder.path() + "/build";
    std::filesystem::create_directories(art);
    std::filesystem::copy(SOURCE_DIR "/world/art", art, std::filesystem::copy_options::recursive);
    std::filesystem::create_directory_symlink(SOURCE_DIR "/resources",
                                              folder.path() + "/resources");
    write(build + "/world/girls.png", "");
    const std::string girls = read(art + "/girls.xml").value();
    const size_t first = girls.find("<Girl ");
    // From `<Girl ` up to and with the first `/>`, hence the 2. Put twice into one file, it gives
    // the same ID twice.
    const std::string girl = girls.substr(first, girls.find("/>", first) + 2 - first);
    // Left open at the end, so that each case can close it or add another picture first. With `c`
    // added, two pictures share the one Save, and that is told instead of the missing none.png.
    const std::string picture =
        "<Pictures><Kind><Drawing view='0 0 9 9'><image href='none.png'/></Drawing>"
        "<Save file='a.png' size='9 9'/><Picture name='b'/>";
    const struct {
        std::string what, file, text, message;
    } cases[] = {
        {"girls", "girls.xml", "<Girls>" + girl + girl + "</Girls>", "girl 10001: there are two"},
        {"skeletons", "solos.xml", "<Motions><Motion name='12_0001_0010'/></Motions>",
         "figure 0001: 12_0001_0010: it has no keys"},
        {"skeletons", "solos.xml",
         "<Motions><Motion name='12_0001_0010'><Key in='.5' arms='30 6O'/></Motion></Motions>",
         "figure 0001: 12_0001_0010: \"6O\" in arms is no number"},
        {"pictures", "pictures.xml", picture + "</Kind></Pictures>",
         "a.png: there is no picture " + build + "/world/none.png"},
        {"pictures", "pictures.xml", picture + "<Picture name='c'/></Kind></Pictures>",
         art + "/pictures.xml: two pictures are saved in a.png"},
    };
    for (const auto& [what, file, text, message] : cases) {
        write(art + "/" + file, text);
        EXPECT_EQ(told("draw_world " + what + " " + art + " " + build),
                  "draw_world: " + message + "\n");
        write(art + "/girls.xml", "<Girls>" + girl + "</Girls>");
    }
}

// The game finds an effect by its line.
TEST_F(Mistakes, AnEffectWithoutAScoreKeepsItsLine) {
    if (!std::filesystem::exists(engine::App::besideProgram("bin/make_sounds")))
        GTEST_SKIP() << "this build has taken its sounds from another";
    const std::string sources = folder / "sources", assets = folder / "assets";
    std::filesystem::create_directories(sources + "/music");
    write(sources + "/effects.txt", "18_0000_0001 A\n  Harp: 1\n18_0000_0008 B\n  Harp: 1");
    write(sources + "/phrases.txt", "1 a!");
    write(sources + "/speakers.txt", "1 77 11 2 Flute");
    EXPECT_EQ(told("make_sounds " + sources + " /usr/share/sounds/sf2/TimGM6mb.sf2 " + assets +
                   " " + folder / "inside" + " " + folder / "sounds.txt"),
              "");
    const std::string list = read(assets + "/SoundList/selist.txt").value();
    // find('\n') is the length of the first line. If that is 16, the eighth of such lines begins
    // at 7 * 16 + 7 = 119. Effect 8 must stand there although 2 to 7 have no score.
    EXPECT_EQ(list.find("18_0000_0008.wav"), 7 * list.find('\n') + 7) << list;
}

// The disk was full, or somebody has ended the build.
TEST_F(Mistakes, InPackingLeaveNoBundleThatDiffersFromItsSum) {
    const std::string assets = folder.path() + "/world/assets/",
                      downloads = folder.path() + "/world/downloads/";
    write(folder.path() + "/src/none.txt", "");
    write(folder.path() + "/lines.xml", "<Bundles><Bundle name='$1' files='(a|b)/.*'/></Bundles>");
    const std::string pack =
        "pack_bundles " + folder.path() + "/lines.xml " + folder.path() + "/src " + folder.path();
    for (const char* file : {"a/text", "b/text"}) write(assets + file, "old");
    EXPECT_EQ(told(pack), "");

    std::filesystem::remove(downloads + "b");
    // A folder of that name now stands where the bundle should be written, so the next run fails
    // at b.
    write(downloads + "b/in_the_way", "");
    // An hour back, so the texts written below are newer than the bundles even where file times
    // are coarse.
    const auto before = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    for (const char* file : {"a", "b", "all_asset.json"})
        std::filesystem::last_write_time(downloads + file, before);
    for (const char* file : {"a/text", "b/text"}) write(assets + file, "new");
    EXPECT_NE(told(pack), "");

    std::filesystem::remove_all(downloads + "b");
    EXPECT_EQ(told(pack), "");
    // The run that failed may have replaced a already. If its new sum had been lost, this list
    // would still give the old one.
    EXPECT_THAT(
        read(downloads + "all_asset.json").value(),
        testing::HasSubstr(engine::text("\"crc\":", *engine::crc32OfFile(downloads + "a"))));
}
