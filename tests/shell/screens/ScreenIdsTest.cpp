/*
 * Checks that the screen ids named in the client's sources have both a class in ScreenTable and a
 * layout among the resources. namedScreens reads the constants and their strings from
 * ScreenName.h, then searches the other sources for those constants and for quoted ids. The test
 * gathers the ids that lack either half, together with the files that name them, so a failure says
 * where to look.
 */
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "shell/ShellFixture.h"

using namespace game;

namespace {

// The ids that the client's code names, by their constants or in quotes, each with its files.
std::map<std::string, std::set<std::string>> namedScreens() {
    const std::filesystem::path sources = SOURCE_DIR "/src";
    // The header is searched as one string, so the \s+ also finds a value on the line after its
    // constant. In the second pattern, a name followed by a parenthesis is a call and doesn't
    // count.
    const std::regex constant(R"re((\w+) =\s+"(\w+)")re"),
        use(R"re(ScreenName::([A-Z][a-z]\w+)\b(?!\()|"((?:Screen|Dialog)[A-Z][A-Za-z]+)")re");
    const std::sregex_iterator end;

    std::map<std::string, std::string> ids;
    std::string list = files::read(sources / "shell/screens/ScreenName.h").value();
    for (std::sregex_iterator at(list.begin(), list.end(), constant); at != end; ++at)
        ids[(*at)[1]] = (*at)[2];

    std::map<std::string, std::set<std::string>> named;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
        const std::filesystem::path& path = entry.path();
        if (path.extension() != ".cpp" && path.extension() != ".h") continue;
        if (path.stem() == "ScreenName" || *path.lexically_relative(sources).begin() == "devtools")
            continue;
        std::istringstream lines(files::read(path).value());
        for (std::string line; std::getline(lines, line);) {
            if (line.find("Screen") == line.npos && line.find("Dialog") == line.npos) continue;
            // Group 1 is a constant, which ids turns into its string; at() throws for one that the
            // header lacks. Otherwise group 2 is the quoted id itself.
            for (std::sregex_iterator at(line.begin(), line.end(), use); at != end; ++at)
                named[(*at)[1].matched ? ids.at((*at)[1]) : (*at)[2]].insert(path.stem());
        }
    }
    return named;
}

struct ScreenIds : testing::Test, ShellFixture {
    ScreenIds() : ShellFixture(320, 180) {}
};

TEST_F(ScreenIds, EveryOneThatTheCodeNamesHasItsClassAndItsLayout) {
    auto named = namedScreens();
    ASSERT_TRUE(named.contains(ScreenName::Gacha));
    std::map<std::string, std::set<std::string>> missing;
    for (const auto& [id, where] : named) {
        if (id.ends_with("Camera")) continue;
        if (!ScreenTable::has(id) || !game.app.resources.read("layouts/" + id + ".xml"))
            missing[id] = where;
    }
    // The title scene, which nobody asks for, has neither.
    auto onlyThere = testing::ElementsAre("Scenes");
    EXPECT_THAT(missing, testing::ElementsAre(testing::Pair(ScreenName::Loading, onlyThere),
                                              testing::Pair(ScreenName::Title, onlyThere)));
}

}  // namespace
