#include "server/hosts/WebPages.h"

#include <string_view>

namespace world {

std::optional<HttpAnswer> WebPages::answer(const HttpRequest& request) const {
    constexpr std::string_view kBanners = "banners/";
    std::string_view path = request.target;
    if (request.method != "GET" || !path.starts_with(kPath)) return std::nullopt;
    path.remove_prefix(std::string_view(kPath).size());
    bool isBanner = path.starts_with(kBanners);
    auto bytes = isBanner ? mBanners.read(std::string(path.substr(kBanners.size())))
                          : mPages.read(std::string(path.substr(0, path.find('/'))) + ".htm");
    if (!bytes) bytes = mPages.read(std::string(path) + ".htm");
    if (!bytes) return std::nullopt;
    HttpAnswer answer;
    answer.type = isBanner ? "image/png" : "text/html; charset=utf-8";
    answer.body = std::move(*bytes);
    return answer;
}

}  // namespace world
