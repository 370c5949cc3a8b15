#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <map>
#include <mutex>
#include <thread>

#include "assets/Orvanta.h"
#include "bundles/Zip.h"
#include "engine/app/App.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "net/AppDefine.h"
#include "server/Downloads.h"
#include "shell/LocalFolders.h"

// A server with bundles of the test's own, and a client that can start again and again.
struct AssetServer : testing::Test {
    using Files = std::map<std::string, std::string>;

    AssetServer() {
        game::LocalFolders::set(folder / "client");
        game::AppDefine::BASE_DLURL() = http.address() + world::Downloads::kPath;
        game::BuildSettings::get().authentication.boot = http.address() + "/city/auth/boot";
        game::BuildSettings::get().authentication.refresh = http.address() + "/city/auth/refresh";
    }

    // --- the server ---
    // Puts a bundle on the list, or another one in its place.
    void offer(const std::string& name, const Files& files, std::vector<std::string> needs = {}) {
        game::AssetBundleInfo bundle;
        world::Zip zip;
        for (const auto& [path, bytes] : files) {
            zip.add(path, bytes, true);
            bundle.assetNames.push_back(path);
        }
        std::string file = folder / ("server/" + name);
        engine::files::write(file, zip.finish());
        bundle.bundleName = name;
        bundle.dependsBundleNames = std::move(needs);
        bundle.crc = engine::crc32OfFile(file).value();
        bundle.hash = engine::md5OfFile(file).value();
        bundle.size = static_cast<int64_t>(engine::files::size(file).value());
        std::erase_if(list.assetBundles, [&](auto& old) { return old.bundleName == name; });
        list.assetBundles.push_back(std::move(bundle));
        publish();
    }
    void publish() { publish(engine::writeJson(list)); }
    void publish(const std::string& text) {
        engine::files::write(folder / "server/all_asset.json", text);
    }
    // Has what is asked for by a path with this ending answered in another way.
    using Spoil = std::function<void(world::HttpAnswer&)>;
    void spoil(const std::string& ending, Spoil how) {
        std::lock_guard lock(mutex);
        spoilt[ending] = std::move(how);
    }
    void heal() {
        std::lock_guard lock(mutex);
        spoilt.clear();
    }
    // The last part of each address that was asked for since the last question.
    std::vector<std::string> asked() {
        std::lock_guard lock(mutex);
        return std::exchange(requests, {});
    }

    // --- the client ---
    void restart() {
        client.reset();
        client.emplace(game::LocalFolders::persistent(), game::LocalFolders::cache());
        app.engine.frame(0.01);
    }
    std::string latestList() const { return game::AppDefine::LATEST_ABLIST_DLURL(); }
    void waitFor(const std::function<bool()>& condition) {
        for (int tries = 0; !condition(); ++tries) {
            ASSERT_LT(tries, 20'000) << "waited in vain";
            app.engine.frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    template <class T>
    T result(engine::Routine<T> routine) {
        auto run = engine::start(bag, std::move(routine));
        waitFor([&] { return run->isDone(); });
        return run->result().value();
    }
    game::ListDownload downloadList() {
        return result(game::Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(latestList(), 10));
    }
    // Downloads all that is missing; `fetched` tells what that was.
    game::Preload preload(std::vector<std::string>* fetched = nullptr) {
        auto ask = [fetched](std::vector<std::string> names) {
            if (fetched) *fetched = names;
            return yes();
        };
        auto lists = game::Orvanta::AssetBundle_AssetBundleLists();
        return result(game::Orvanta::AssetBundle_PreloadByList(
            game::PreloadList::of("all", lists), ask, [this](double f) { progress.push_back(f); }, 1));
    }
    static engine::Routine<bool> yes() { co_return true; }
    // Empty if it can't be had; `failure` tells why.
    std::string read(const std::string& path) {
        auto load = result(game::Orvanta::AssetBundle_LoadAsset<game::TextAsset>(path));
        failure = load.failure;
        return load.asset ? *load.asset : "";
    }

    TemporaryFolder folder;
    game::AssetBundleList list{"all_asset", "Android", "1.0.0", {}};
    std::mutex mutex;  // guards the next two
    std::map<std::string, Spoil> spoilt;
    std::vector<std::string> requests;
    world::Downloads downloads{folder / "server"};
    world::HttpServer http{0, [this](const world::HttpRequest& request) {
                               auto answer = downloads.answer(request).value_or(world::HttpAnswer{404});
                               std::lock_guard lock(mutex);
                               requests.push_back(request.target.substr(request.target.rfind('/') + 1));
                               for (const auto& [ending, how] : spoilt) {
                                   if (request.target.ends_with(ending)) how(answer);
                               }
                               return answer;
                           }};

    engine::App app{{.title = "assets", .isVisible = false, .texts = {}}};
    std::optional<game::Orvanta> client;
    engine::Bag bag;
    std::vector<double> progress;
    game::BundleFailure failure;
    std::vector<std::string> complaints;
    engine::LogListener listener{[this](engine::LogLevel level, const std::string& line) {
        if (level != engine::LogLevel::Info) complaints.push_back(line);
    }};
};
