#pragma once

#include <any>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "assets/connection/HTTPConnection.h"
#include "assets/framework/Routines.h"
#include "assets/storage/FilePersistence.h"

namespace game {

// What stands for a file, and what for its version.
struct UrlAndHash {
    std::string url, hash;
};

// Keeps files by their addresses, and what was made of them. An address with another query is a
// newer version of the file, and takes the place of the old one. A store is a domain of the files.
class URLCache {
public:
    explicit URLCache(const FilePersistence& files) : filePersist(files) {}

    // What the converter made of the file, now or earlier; nothing, and why, if it can't be had.
    template <class T>
    struct Loaded {
        std::shared_ptr<const T> object;
        int code = 0;
        std::string reason;
    };
    template <class T>
    using Converter = std::function<T(const Bytes&)>;  // may throw

    template <class T>
    Routine<Loaded<T>> LoadFromURLAs(std::string storePath, std::string url, Converter<T> convert,
                                     HeaderMap requestHeader = {}) {
        UrlAndHash name = ofAddress(url);
        return Load<T>(url, name.url, name.hash, storePath, convert, std::move(requestHeader));
    }
    // The key, any text, names a file whose address changes.
    template <class T>
    Routine<Loaded<T>> LoadFromURLAs(std::string storePath, std::string key, std::string url,
                                     Converter<T> convert, HeaderMap requestHeader = {}) {
        UrlAndHash name = ofKey(key);
        return Load<T>(url, name.url, name.hash, storePath, convert, std::move(requestHeader));
    }
    template <class T>
    Routine<Loaded<T>> Load(std::string url, std::string pathWithoutHash, std::string hash,
                            std::string storePath, Converter<T> convert, HeaderMap requestHeader);

    void PurgeCache(const std::string& storePath, const std::string& urlWithoutHash);
    void ClearCaching(const std::string& storePath);

    // The names of the folder and of the version in it.
    static UrlAndHash GenerateFolderAndFilePath(const std::string& urlWithoutHash,
                                                const std::string& hashSource,
                                                const std::string& storePath);
    // The address without its scheme and query, and the query as Base64.
    static UrlAndHash ofAddress(const std::string& url);

private:
    static UrlAndHash ofKey(std::string_view key);
    // From this device if it is here.
    Routine<HttpByteAnswer> fetch(std::string domain, std::string file, HttpErrand errand);
    void forget(const std::string& domain);  // all versions of a file

    const FilePersistence& filePersist;
    std::set<std::string> cachingLock;  // the domains that are being filled
    std::map<std::string, std::any> pathObjectCache;
};

template <class T>
Routine<URLCache::Loaded<T>> URLCache::Load(std::string url, std::string pathWithoutHash,
                                            std::string hash, std::string storePath,
                                            Converter<T> convert, HeaderMap requestHeader) {
    const UrlAndHash name = GenerateFolderAndFilePath(pathWithoutHash, hash, storePath);
    const std::string domain = storePath + "/" + name.url, file = name.url + "_" + name.hash;
    const std::string path = domain + "/" + file;
    co_await until([&] { return pathObjectCache.contains(path) || !cachingLock.contains(domain); });
    if (auto kept = pathObjectCache.find(path); kept != pathObjectCache.end()) {
        if (auto* object = std::any_cast<std::shared_ptr<const T>>(&kept->second)) {
            co_return Loaded<T>{.object = *object};
        }
        co_await until([&] { return !cachingLock.contains(domain); });  // another kind was made
    }
    Claim claim(cachingLock, domain);
    HttpByteAnswer answer = co_await fetch(domain, file, {.url = url, .headers = requestHeader});
    if (!answer.isGood()) co_return Loaded<T>{nullptr, answer.code, answer.reason};
    auto object = std::make_shared<const T>(convert(answer.body));
    pathObjectCache[path] = object;
    co_return Loaded<T>{.object = object};
}

}  // namespace game
