#pragma once

#include <any>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "assets/connection/HTTPConnection.h"
#include "assets/storage/FilePersistence.h"

namespace game {

// Keeps files by their addresses, and what was made of them. An address with another query is a
// newer version of the file, and takes the place of the old one.
class URLCache {
public:
    URLCache(const FilePersistence& files, HTTPConnection& http) : mFiles(files), mHttp(http) {}

    // What the converter made of the file, now or earlier; nothing, and the reason, if it can't be
    // had. The key names it if its address changes. The store is a domain of the files.
    template <class T>
    struct Loaded {
        std::shared_ptr<const T> object;
        int code = 0;
        std::string reason;
    };
    template <class T>
    Routine<Loaded<T>> LoadFromURLAs(std::string store, std::string url,
                                     std::function<T(const std::string&)> bytesToT,
                                     HttpHeaders headers, std::string key) {
        Loaded<T> loaded;
        HttpAnswer file = co_await load(store, url, std::move(headers), key);
        loaded.code = file.code;
        loaded.reason = file.reason;
        if (!file.isGood()) co_return loaded;
        std::string name = nameOf(store, key.empty() ? url : key).whole();
        auto kept = pathObjectCache.find(name);
        if (kept == pathObjectCache.end()) {
            auto object = std::make_shared<const T>(bytesToT(file.body));  // may throw
            kept = pathObjectCache.emplace(std::move(name), std::move(object)).first;
        }
        loaded.object = std::any_cast<std::shared_ptr<const T>>(kept->second);
        co_return loaded;
    }

    void PurgeCache(const std::string& store, const std::string& url);
    void ClearCaching(const std::string& store);

private:
    struct Name {
        std::string domain, file;
        std::string whole() const { return domain + "/" + file; }
    };
    static Name nameOf(const std::string& store, const std::string& url);
    // The body is the file; empty when it has been converted already.
    Routine<HttpAnswer> load(std::string store, std::string url, HttpHeaders headers,
                             std::string key);

    const FilePersistence& mFiles;
    HTTPConnection& mHttp;
    std::set<std::string> cachingLock;  // the domains that are being filled
    std::map<std::string, std::any> pathObjectCache;
};

}  // namespace game
