// How long frames take while the sample world's bundles come in, and while screens and pictures are
// loaded from them: the main thread's own time, without the drawing.
#include <algorithm>
#include <cstdio>
#include <ctime>

#include "app/Boot.h"
#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "engine/io/TemporaryFolder.h"
#include "server/GameServer.h"

using namespace game;

namespace {

// Finishes with true as soon as it runs. The preload below gets it as the answer to its question,
// so no player has to agree.
Routine<bool> yes() {
    co_return true;
}

// Milliseconds of the given clock: 2 s and 500,000 ns give 2000.5.
double clock(clockid_t which) {
    timespec now{};
    clock_gettime(which, &now);
    return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Plays until the condition holds, and tells of the longest frame.
template <class Condition>
void measure(const char* what, Condition condition) {
    // The total is wall time and includes the waiting. The longest frame is taken from the
    // thread's processor time, so neither waiting nor other threads add to it.
    double begin = clock(CLOCK_MONOTONIC), longest = 0;
    int count = 0;
    // The condition is asked ahead of each frame, and the frame in which it first holds is still
    // run and counted.
    for (bool isOver = false; !isOver; ++count) {
        double frame = clock(CLOCK_MONOTONIC), work = clock(CLOCK_THREAD_CPUTIME_ID);
        isOver = condition();
        Engine::get().frame(1 / 30.0);
        longest = std::max(longest, clock(CLOCK_THREAD_CPUTIME_ID) - work);
        // Gives the HTTP work what is left of a thirtieth of a second, in seconds: after 13.3 ms
        // it is about 0.02. It comes after the line above, so it doesn't count towards the longest
        // frame.
        App::get().http.work((1000 / 30.0 - (clock(CLOCK_MONOTONIC) - frame)) / 1000);
    }
    std::printf("%-24s %5d frames, %7.0f ms in all; the longest: %5.1f ms\n", what, count,
                clock(CLOCK_MONOTONIC) - begin, longest);
}

}  // namespace

int main() {
    TemporaryFolder folder;
    world::GameServer server(folder / "server", 0);
    // Set before Boot, so that the client starts with the sample server's address.
    BuildSettings::get().assetServer = server.versionBase() + "/asset/AssetBundles";
    Boot game({folder / "client", 1920, 1080, false});
    game.app.ui.isWatched = false;
    Bag bag;
    int count = 0;
    // The condition counts its own calls and holds at the 61st, so this plays 61 frames.
    measure("the start", [&] { return ++count > 60; });

    auto list = start(bag, Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(
                               AppDefine::LATEST_ABLIST_DLURL(), 10));
    measure("the list", [&] { return list->isDone(); });
    auto all = PreloadList::of("all", Orvanta::AssetBundle_AssetBundleLists());
    auto ask = [](const std::vector<std::string>&) { return yes(); };
    auto preload = start(bag, Orvanta::AssetBundle_PreloadByList(all, ask, [](double) {}, 1));
    measure("all bundles", [&] { return preload->isDone(); });
    AssetManager::SaveINResourceVersion();

    std::vector<std::string> paths;
    for (const AssetBundleList& stored : Orvanta::AssetBundle_AssetBundleLists()) {
        for (const AssetBundleInfo& bundle : stored.assetBundles) {
            for (const std::string& path : bundle.assetNames) {
                if (path.find("Icon/128/") != path.npos && paths.size() < 60) paths.push_back(path);
            }
        }
    }
    std::vector<ResourceRequest<SpritePtr>> pictures;
    measure("60 icons", [&] {
        // The first call makes all the requests, so their cost falls into one measured frame.
        // Later calls find as many pictures as paths and only look whether all are done.
        for (size_t i = pictures.size(); i < paths.size(); ++i) {
            pictures.push_back(AssetManager::Asset_LoadAssetAsync<SpritePtr>(paths[i]));
        }
        return std::ranges::all_of(pictures, [](const auto& request) { return request->isDone; });
    });
    for (const char* id :
         {"DialogNotice", "DialogCommonWebview", "ScreenCityHome", "ScreenFooter"}) {
        ResourceRequest<TemplatePtr> request;
        measure(id, [&] {
            // Asked for within the condition rather than before it, so that the request itself is
            // part of the measured frame.
            if (!request) {
                request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TemplatePtr>(
                    AppDefine::GetResourceURL_ScreenAsset(id));
            }
            return request->isDone;
        });
    }
}
