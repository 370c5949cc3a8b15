#pragma once

#include <optional>
#include <string>

#include "engine/io/Folder.h"
#include "server/core/HttpServer.h"

namespace world {

// The banners and the page that the test scenes fetch; nothing if the request is for none of them.
inline std::optional<HttpAnswer> sampleFile(const std::string& dataFolder,
                                            const HttpRequest& request) {
    if (request.method != "GET" || !request.target.starts_with("/test/")) return std::nullopt;
    auto bytes = engine::Folder(dataFolder + "/test").read(request.target.substr(6));
    if (!bytes) return std::nullopt;
    HttpAnswer answer;
    answer.type = request.target.ends_with(".png") ? "image/png" : "text/html; charset=utf-8";
    answer.body = std::move(*bytes);
    return answer;
}

}  // namespace world
