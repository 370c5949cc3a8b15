/*
 * Turns the path of a request into a file of the download folder and answers with its bytes. Token
 * requests are answered first, whatever their method; anything else must be a GET below kPath.
 */
#include "server/hosts/Downloads.h"

#include "engine/net/Url.h"

namespace world {

std::optional<HttpAnswer> Downloads::answer(const HttpRequest& request) const {
    constexpr std::string_view kTokens = "/city/auth/", kBundles = "/all_asset/Android/",
                               kNewestList = "/Manage/Android/latest_main_assetbundle_list.php";
    HttpAnswer answer;
    std::string_view path = request.target;
    if (path.starts_with(kTokens)) {
        answer.type = "text/plain";
        answer.body = "sample-token";
        return answer;
    }
    if (request.method != "GET" || !path.starts_with(kPath)) return std::nullopt;
    path.remove_prefix(std::string_view(kPath).size());

    std::string file;
    if (path == kNewestList) {
        file = "all_asset.json";
    } else if (path.starts_with(kBundles)) {
        path.remove_prefix(kBundles.size());  // and the version, for there is only one
        // "7/a%20b" becomes "a b". Without a slash, find() gives npos, which plus 1 is 0, so the
        // whole rest is the name.
        file = engine::percentUnescaped(std::string(path.substr(path.find('/') + 1)));
    }
    auto bytes = file.empty() ? std::nullopt : mFolder.read(file);
    if (!bytes) return std::nullopt;
    if (!file.ends_with(".json")) answer.type = "application/zip";
    answer.body = std::move(*bytes);
    return answer;
}

}  // namespace world
