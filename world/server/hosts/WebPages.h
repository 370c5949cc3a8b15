#pragma once

#include <optional>
#include <string>

#include "engine/io/Folder.h"
#include "server/core/HttpServer.h"

namespace world {

// The web host: the pages that the game shows in a frame or opens in the browser, and the banners
// on them, drawn or painted ones. "info/android/?t=0" is pages/info.htm; without such a page, the
// whole path names one.
class WebPages {
public:
    static constexpr const char* kPath = "/viewweb.php/view/";

    explicit WebPages(const std::string& dataFolder)
        : mPages(dataFolder + "/pages"),
          mDrawn(dataFolder + "/assets/Images/banners"),
          mPainted(dataFolder + "/../resources/Images/banners") {}
    std::optional<HttpAnswer> answer(const HttpRequest& request) const;  // nothing: it isn't here

private:
    engine::Folder mPages, mDrawn, mPainted;  // apart: what is drawn may be another build's
};

}  // namespace world
