#pragma once

#include <optional>
#include <string>

#include "engine/io/Folder.h"
#include "server/core/HttpServer.h"

namespace world {

// The web host: the pages that the game shows in a frame or opens in the browser, and the banners
// on them. "info/android/?t=0" is pages/info.htm; without such a page, the whole path names one.
class WebPages {
public:
    static constexpr const char* kPath = "/viewweb.php/view/";

    explicit WebPages(const std::string& dataFolder)
        : mPages(dataFolder + "/pages"), mBanners(dataFolder + "/assets/Images/banners") {}
    std::optional<HttpAnswer> answer(const HttpRequest& request) const;  // nothing: it isn't here

private:
    engine::Folder mPages, mBanners;  // apart, for the pictures may be those of another build
};

}  // namespace world
