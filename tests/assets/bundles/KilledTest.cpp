/*
 * Kills a client in the middle of a download and checks that the next one keeps what was whole and
 * fetches only the rest. The test forks and runs its own binary again, where the disabled test
 * downloads from a peer that sends half of bundle c and then falls silent. Once that state shows
 * on disk the process is killed, and a client in this process takes over the same folder and
 * server.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>

#include "assets/AssetServer.h"
#include "engine/net/HttpPeer.h"

using namespace game;

namespace {

// Whether something has arrived that isn't whole yet.
bool isHalfway(const std::string& folder) {
    // While the folder doesn't exist yet, the error code turns the iterator into the end, so the
    // answer is just false.
    std::error_code none;
    for (std::filesystem::directory_iterator file(folder, none), end; file != end; ++file) {
        if (file->path().filename().string().starts_with(".") && file->file_size(none) > 0)
            return true;
    }
    return false;
}

}  // namespace

// Runs in a process of its own, until that is killed; see below.
TEST_F(AssetClient, DISABLED_DownloadsUntilItIsKilled) {
    begin(getenv("CLIENT_FOLDER"), getenv("CLIENT_SERVER"));
    downloadList();
    preload();
}

TEST_F(AssetServer, IsLeftInTheMiddle) {
    for (std::string name : {"a", "b", "c", "d"}) {
        offer(name, {{"Assets/" + name + ".txt", std::string(100'000, name[0])}});
    }
    std::atomic<bool> isSlow = true;
    HttpPeer peer([&](const std::string& request) -> HttpPeer::Answer {
        std::string path = request.substr(4, request.find(' ', 4) - 4);
        auto file = downloads.answer({.method = "GET", .target = path});
        std::string answer = HttpPeer::ok(file ? file->body : "");
        if (!isSlow || !path.ends_with("/c")) return {answer, HttpPeer::Then::KeepOpen};
        return {answer.substr(0, answer.size() / 2), HttpPeer::Then::FallSilent};
    });
    std::string address = peer.url(""), own = std::filesystem::read_symlink("/proc/self/exe");
    // putenv keeps the pointer instead of a copy, so both strings have to live until execl.
    std::string server = "CLIENT_SERVER=" + address, home = "CLIENT_FOLDER=" + (folder / "killed");

    pid_t child = fork();
    if (child == 0) {
        putenv(server.data());
        putenv(home.data());
        execl(own.c_str(), own.c_str(), "--gtest_also_run_disabled_tests", "--gtest_brief=1",
              "--gtest_filter=AssetClient.DISABLED_DownloadsUntilItIsKilled", nullptr);
        // Reached only if execl fails. Unlike exit, it runs none of the exit handlers copied from
        // the parent.
        _exit(1);
    }
    std::string cache = folder / "killed/cache/bundles";
    waitFor([&] { return isHalfway(cache) && engine::files::list(cache).size() == 2; });
    kill(child, SIGKILL);
    // Nothing may still write to the folder when the next client takes it over.
    waitpid(child, nullptr, 0);

    isSlow = false;
    begin(folder / "killed", address);
    EXPECT_FALSE(isHalfway(cache));
    std::vector<std::string> fetched;
    EXPECT_TRUE(preload(&fetched).isGood());
    EXPECT_THAT(fetched, testing::ElementsAre("c", "d"));
    for (std::string name : {"a", "b", "c", "d"}) {
        EXPECT_EQ(read("Assets/" + name + ".txt"), std::string(100'000, name[0]));
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}
