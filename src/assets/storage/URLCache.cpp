#include "assets/storage/URLCache.h"

#include "assets/framework/Routines.h"
#include "base/device/Ciphers.h"
#include "engine/net/Url.h"

namespace game {

URLCache::Name URLCache::nameOf(const std::string& store, const std::string& url) {
    std::string whole = url.find("://") == url.npos ? "https://" + url : url;
    Url parts = parseUrl(whole).value_or(Url());
    size_t query = std::min(parts.target.find('?'), parts.target.size());
    std::string port = parts.port.empty() ? "" : ":" + parts.port;
    std::string folder = fileNameOf(parts.host + port + parts.target.substr(0, query), store);
    std::string version = fileNameOf(Base64::FromBytes(parts.target.substr(query)), store);
    return {store + "/" + folder, folder + "_" + version};
}

Routine<HttpAnswer> URLCache::load(std::string store, std::string url, HttpHeaders headers,
                                   std::string key) {
    const Name name = nameOf(store, key.empty() ? url : key);
    co_await until([&] { return !cachingLock.contains(name.domain); });
    Claim claim(cachingLock, name.domain);
    HttpAnswer answer;
    if (pathObjectCache.contains(name.whole())) co_return answer;
    if (mFiles.IsExist(name.domain, name.file)) {
        answer.body = mFiles.Load(name.domain, name.file);
        co_return answer;
    }
    mFiles.DeleteByDomain(name.domain);
    HttpRequest request;
    request.url = url;
    request.headers = std::move(headers);
    answer = co_await mHttp.send(std::move(request), HTTPConnection::HTTP_TIMEOUT_SEC);
    if (answer.isGood() && !mFiles.Update(name.domain, name.file, answer.body)) {
        answer.reason = "the file can't be stored.";
    }
    co_return answer;
}

void URLCache::PurgeCache(const std::string& store, const std::string& url) {
    std::string domain = nameOf(store, url).domain;
    mFiles.DeleteByDomain(domain);
    std::erase_if(pathObjectCache,
                  [&](const auto& kept) { return kept.first.starts_with(domain + "/"); });
}

void URLCache::ClearCaching(const std::string& store) {
    mFiles.DeleteByDomain(store);
    pathObjectCache.clear();
}

}  // namespace game
