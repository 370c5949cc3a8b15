/*
 * Answers GET requests under kPath from three folders: a path that begins with banners/ is looked
 * for among the images, any other among the pages, and nullopt leaves the request to the caller.
 */
#include "server/hosts/WebPages.h"

#include <string_view>

namespace world {

std::optional<HttpAnswer> WebPages::answer(const HttpRequest& request) const {
    constexpr std::string_view kBanners = "banners/";
    std::string_view path = request.target;
    if (request.method != "GET" || !path.starts_with(kPath)) return std::nullopt;
    path.remove_prefix(std::string_view(kPath).size());
    const bool isBanner = path.starts_with(kBanners);
    std::optional<std::string> bytes;
    if (isBanner) {
        const std::string file(path.substr(kBanners.size()));
        // A drawn banner goes before a painted one of the same name.
        bytes = mDrawn.read(file);
        if (!bytes) bytes = mPainted.read(file);
    } else {
        // For "help/rules" this tries help.htm, and the next line help/rules.htm. Without a slash,
        // find gives npos and substr the whole path.
        bytes = mPages.read(std::string(path.substr(0, path.find('/'))) + ".htm");
        if (!bytes) bytes = mPages.read(std::string(path) + ".htm");
    }
    if (!bytes) return std::nullopt;
    HttpAnswer answer;
    answer.type = isBanner ? "image/png" : "text/html; charset=utf-8";
    answer.body = std::move(*bytes);
    return answer;
}

}  // namespace world
