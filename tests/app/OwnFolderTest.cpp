#include <gmock/gmock.h>
#include <pwd.h>
#include <unistd.h>

#include <filesystem>

#include "app/Boot.h"

// It may be started by what names no home.
TEST(OwnFolder, IsInTheAccountsHome) {
    for (const char* name : {"HOME", "XDG_DATA_HOME"}) unsetenv(name);
    std::filesystem::path folder = game::Boot::ownFolder();
    std::string home = getpwuid(getuid())->pw_dir;
    EXPECT_THAT(folder.string(), testing::StartsWith(home + "/"));
    // Unless somebody has played here, there was none.
    std::error_code isInUse;
    std::filesystem::remove(folder.parent_path(), isInUse);
    std::filesystem::remove(folder.parent_path().parent_path(), isInUse);
}
