#pragma once

#include <optional>
#include <string>

#include "engine/io/Folder.h"
#include "server/core/HttpServer.h"

namespace world {

// What clients download before they play: the list of bundles, in whatever version it is asked for,
// the bundles themselves, and the token of their framework.
class Downloads {
public:
    static constexpr const char* kPath = "/city/asset/AssetBundles";

    explicit Downloads(std::string folder) : mFolder(std::move(folder)) {}
    std::optional<HttpAnswer> answer(const HttpRequest& request) const;  // nothing: it isn't here

private:
    engine::Folder mFolder;
};

}  // namespace world
