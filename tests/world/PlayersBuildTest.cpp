/*
 * Reads the finished programs as plain bytes and the bundle list as text, and looks in them for
 * names that belong to the tools.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/app/App.h"
#include "engine/io/Files.h"

namespace {

namespace fs = std::filesystem;

std::string built(const std::string& path) {
    return engine::files::read(engine::App::besideProgram(path)).value();
}

}  // namespace

TEST(PlayersBuild, HoldsNoCodeOfTheTools) {
    std::string tools = built("bin/tools"), city = built("bin/city"), play = built("bin/play");
    for (const char* name : {"DevelopmentTools", "IssueReporter", "DebugOptions", "UILibrary",
                             "ObservableWebRequest", "AnimationConfirmScene"}) {
        // Without this, a name that no program holds any more would pass the two checks below
        // unnoticed.
        EXPECT_NE(tools.find(name), tools.npos) << name;
        EXPECT_EQ(city.find(name), city.npos) << name;
        EXPECT_EQ(play.find(name), play.npos) << name;
    }
}

TEST(PlayersBuild, HoldsNoFileOfTheTools) {
    std::string bundled = built("world/downloads/all_asset.json");
    fs::path tools = engine::App::besideProgram("tools");
    ASSERT_TRUE(fs::exists(tools / "layouts/DebugPanel.xml"));
    for (const auto& file : fs::recursive_directory_iterator(tools)) {
        if (!file.is_regular_file()) continue;
        fs::path path = file.path().lexically_relative(tools);
        EXPECT_FALSE(fs::exists(engine::App::besideProgram("resources") / path)) << path;
        // A layout is bundled under another name: layouts/DebugPanel.xml is looked for as
        // /DebugPanel.prefab, other files by their path.
        std::string asset =
            path.parent_path() == "layouts" ? path.stem().string() + ".prefab" : path.string();
        EXPECT_EQ(bundled.find("/" + asset), bundled.npos) << path;
    }
}
