/*
 * Holds the shipped text tables against two standards: the shape of their rows, and the ids that
 * sources and layouts name in string literals. A table is read into rows, the rows become a set of
 * ids, and the set is compared with what regular expressions find under the source folder.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <regex>
#include <set>

#include "base/formats/TextTable.h"
#include "engine/app/App.h"
#include "engine/io/Files.h"

using namespace game;

// The tables that ship with the client, against each other and against what asks for their rows.
struct TextFiles : testing::Test {
    static std::vector<TextRow> read(const std::string& name) {
        static std::vector<std::string> kept;  // the rows point into it
        // Growing the vector would move the strings, and a short string keeps its characters
        // within itself, so rows handed out earlier would point at nothing. The reserve holds for
        // 100 reads in one run of the program.
        kept.reserve(100);
        std::string path = engine::App::besideProgram("resources/App/Texts/" + name + ".csv");
        return readTextTable(kept.emplace_back(engine::files::read(path).value()));
    }
    static std::set<std::string> ids(const std::vector<TextRow>& rows) {
        std::set<std::string> all;
        for (const TextRow& row : rows) {
            EXPECT_TRUE(all.emplace(row[0]).second) << row[0] << " stands there twice";
        }
        return all;
    }
    // What the pattern's first group finds in the client's sources.
    static std::set<std::string> named(const std::string& extension, const std::regex& pattern) {
        std::set<std::string> all;
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(std::string(SOURCE_DIR) + "/src")) {
            if (entry.path().extension() != extension) continue;
            // An unreadable source counts as empty, so the ids it names go unchecked.
            std::string text = engine::files::read(entry.path()).value_or("");
            for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at) {
                all.insert((*at)[1]);
            }
        }
        return all;
    }
};

TEST_F(TextFiles, EveryRowIsWhole) {
    for (const TextRow& row : read("LocalizeText_JPN")) EXPECT_EQ(row.size(), 2u) << row[0];
    for (const TextRow& row : read("DialogText_JPN")) {
        // An assertion, since the next lines index the row up to its last column.
        ASSERT_EQ(row.size(), 5u) << row[0];
        EXPECT_THAT(std::string(row[3]), testing::MatchesRegex("[1-6]")) << row[0];
        EXPECT_THAT(std::string(row[4]), testing::MatchesRegex("[0-9]+")) << row[0];
    }
    auto errors = read("NetworkErrorDialogText_JPN");
    for (const TextRow& row : errors) {
        ASSERT_EQ(row.size(), 6u) << row[0];
        EXPECT_THAT(std::string(row[4]), testing::MatchesRegex("[1-5]")) << row[0];
        EXPECT_THAT(std::string(row[5]), testing::MatchesRegex("[0-9]+")) << row[0];
    }
    EXPECT_THAT(ids(errors), testing::IsSupersetOf({"0", "7", "8", "11"}));
}

TEST_F(TextFiles, EveryTextThatIsAskedForIsThere) {
    std::set<std::string> texts = ids(read("LocalizeText_JPN")),
                          dialogs = ids(read("DialogText_JPN"));
    for (const std::string& id : named(".cpp", std::regex("\"(DIALOG_[A-Z_]+)\""))) {
        EXPECT_TRUE(dialogs.contains(id)) << id;
    }
    // Catches ids written as the first argument. A call of getOr doesn't match, so an id with a
    // fallback may lack its row.
    for (const std::string& id :
         named(".cpp", std::regex("\\b(?:Get|GetConbineText|format)\\(\"([A-Z0-9_]+)\""))) {
        EXPECT_TRUE(texts.contains(id)) << id;
    }
    // The value needs at least one capital: "100" is taken as plain text, while "VIP_1" is looked
    // up.
    for (const std::string& id : named(
             ".xml", std::regex("\\b(?:text|title|placeholder)=\"([A-Z0-9_]*[A-Z][A-Z0-9_]*)\""))) {
        EXPECT_TRUE(texts.contains(id)) << id;
    }
}
