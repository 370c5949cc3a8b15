/*
 * Turns addresses and keys into folder and file names, and gets a file from the device or else
 * from its server. Load claims a folder, calls fetch and keeps the converted object in
 * pathObjectCache. Files and objects are forgotten together, so that an object doesn't outlive its
 * file in the cache.
 */
#include "assets/storage/URLCache.h"

#include "base/device/Ciphers.h"
#include "engine/net/Url.h"

namespace game {

UrlAndHash URLCache::GenerateFolderAndFilePath(const std::string& urlWithoutHash,
                                               const std::string& hashSource,
                                               const std::string& storePath) {
    // storePath is the key of the hash, so one address gets different names in two stores.
    return {fileNameOf(urlWithoutHash, storePath), fileNameOf(hashSource, storePath)};
}

UrlAndHash URLCache::ofAddress(const std::string& url) {
    auto parts = parseUrl(url);
    if (!parts) return ofKey(url);
    return ofKey(parts->host + (parts->port.empty() ? "" : ":") + parts->port + parts->target);
}

// Not read as an address: that fails for "girl one", and takes "0010" and "8" for the same host.
UrlAndHash URLCache::ofKey(std::string_view key) {
    constexpr std::string_view kScheme = "https://";
    if (key.starts_with(kScheme)) key.remove_prefix(kScheme.size());
    // Without a query find gives npos; the limit turns that into the length, and the second substr
    // is then empty.
    size_t query = std::min(key.find('?'), key.size());
    std::string path(key.substr(0, query));
    // This way host and host/ name the same folder.
    if (path.find('/') == path.npos) path += '/';
    return {path, Base64::FromString(std::string(key.substr(query)))};
}

// These files may be anybody's: what their servers say is no news for the framework.
Routine<HttpByteAnswer> URLCache::fetch(std::string domain, std::string file, HttpErrand errand) {
    HttpByteAnswer answer;
    if (filePersist.IsExist(domain, file)) {
        auto stored = filePersist.read(domain, file);
        if (!stored) answer.reason = "the stored file can't be read.";
        answer.body = toBytes(stored.value_or(""));
        co_return answer;
    }
    // Old versions go before the new one is stored, as afterwards this would delete the new file
    // too. A download that fails therefore leaves no version behind.
    forget(domain);
    answer = co_await HTTPConnection::GetByBytes(std::move(errand));
    if (answer.isGood() && !filePersist.Update(domain, file, toText(answer.body))) {
        answer.code = 0;
        answer.reason = "the file can't be stored.";
    }
    co_return answer;
}

void URLCache::forget(const std::string& domain) {
    filePersist.DeleteByDomain(domain);
    // The slash keeps store/ab from taking the objects of store/abc along.
    std::erase_if(pathObjectCache,
                  [&](const auto& kept) { return kept.first.starts_with(domain + "/"); });
}

void URLCache::PurgeCache(const std::string& storePath, const std::string& urlWithoutHash) {
    // urlWithoutHash has to be in the form that ofAddress gives, or the hash names another folder.
    // The empty hash source doesn't matter, since only the folder is used.
    forget(storePath + "/" + GenerateFolderAndFilePath(urlWithoutHash, "", storePath).url);
}

void URLCache::ClearCaching(const std::string& storePath) {
    filePersist.DeleteByDomain(storePath);
    // Empties the map for all stores. Objects already handed out live on, being shared.
    pathObjectCache.clear();
}

}  // namespace game
