#pragma once

#include <optional>
#include <string>

#include "engine/io/Folder.h"
#include "server/core/HttpServer.h"

namespace world {

// The web host: the pages that the game shows in a frame or opens in the browser, and the banners
// on them. "info/android/?t=0" is pages/info.htm.
class WebPages {
public:
    static constexpr const char* kPath = "/viewweb.php/view/";

    explicit WebPages(std::string dataFolder) : mFolder(std::move(dataFolder)) {}
    std::optional<HttpAnswer> answer(const HttpRequest& request) const;  // nothing: it isn't here

private:
    engine::Folder mFolder;
};

}  // namespace world
