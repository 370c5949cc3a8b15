#pragma once

#include <map>
#include <mutex>

#include "assets/AssetClient.h"
#include "bundles/Zip.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "server/hosts/Downloads.h"

// A server with bundles of the test's own, and its client.
struct AssetServer : AssetClient {
    using Files = std::map<std::string, std::string>;

    AssetServer() { begin(folder / "client", http.address()); }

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

    TemporaryFolder folder;
    game::AssetBundleList list{"all_asset", "Android", "1.0.0", {}};
    std::mutex mutex;  // guards the next two
    std::map<std::string, Spoil> spoilt;
    std::vector<std::string> requests;
    world::Downloads downloads{folder / "server"};
    world::HttpServer http{
        0, [this](const world::HttpRequest& request) {
            auto found = downloads.answer(request);
            world::HttpAnswer answer = found.value_or(world::HttpAnswer());
            if (!found) answer.status = 404;
            std::lock_guard lock(mutex);
            requests.push_back(request.target.substr(request.target.rfind('/') + 1));
            for (const auto& [ending, how] : spoilt) {
                if (request.target.ends_with(ending)) how(answer);
            }
            return answer;
        }};
};
