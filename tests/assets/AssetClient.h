/*
 * Runs the downloading client without the rest of the game, in an invisible app, for tests that
 * bring their own server. begin() points folders and addresses to the test and starts the client,
 * so it comes before anything else. The calls that download or load hand a routine to result(),
 * which plays frames until it is done. Progress, the last failure and the logged complaints stay
 * in members for the test to look at.
 */
#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <optional>
#include <thread>

#include "assets/framework/Orvanta.h"
#include "base/addresses/AppDefine.h"
#include "base/settings/LocalFolders.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "server/hosts/Downloads.h"

// The part of the client that downloads. It can start again and again.
struct AssetClient : testing::Test {
    // Forced settings are shared by the whole program and would otherwise reach the next test.
    ~AssetClient() override { game::Orvanta::ResetAllForceSetting(); }

    // Keeps its files in the folder, and has nobody to ask but this server.
    void begin(const std::string& folder, const std::string& server) {
        game::LocalFolders::set(folder);
        game::AppDefine::BASE_DLURL() = server + world::Downloads::kPath;
        game::BuildSettings::get().authentication.boot = server + "/city/auth/boot";
        game::BuildSettings::get().authentication.refresh = server + "/city/auth/refresh";
        restart();
    }
    // The folders stay the same, so the new client finds what the old one had stored.
    void restart() {
        client.reset();
        client.emplace(game::LocalFolders::persistent(), game::LocalFolders::cache());
        app.engine.frame(0.01);
    }
    std::string latestList() const { return game::AppDefine::LATEST_ABLIST_DLURL(); }
    void waitFor(const std::function<bool()>& condition) {
        // Gives up after 20,000 rounds of at least a millisecond, so after 20 seconds or more.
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
        return result(
            game::Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(latestList(), 10));
    }
    // Downloads all that is missing; `fetched` tells what that was.
    game::Preload preload(std::vector<std::string>* fetched = nullptr) {
        auto ask = [fetched](std::vector<std::string> names) {
            // Set only when the client asks; if it never does, `fetched` stays as it was.
            if (fetched) *fetched = names;
            return yes();
        };
        auto lists = game::Orvanta::AssetBundle_AssetBundleLists();
        return result(game::Orvanta::AssetBundle_PreloadByList(
            game::PreloadList::of("all", lists), ask, [this](double f) { progress.push_back(f); },
            1));
    }
    static engine::Routine<bool> yes() { co_return true; }
    // Empty if it can't be had; `failure` tells why.
    std::string read(const std::string& path) {
        auto load = result(game::Orvanta::AssetBundle_LoadAsset<game::TextAsset>(path));
        // Replaced at each reading, also by a success. An empty file gives "" as well, so only
        // this tells the two apart.
        failure = load.failure;
        return load.asset ? *load.asset : "";
    }

    // Declared first, so that it outlives the client and the routines in the bag.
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
