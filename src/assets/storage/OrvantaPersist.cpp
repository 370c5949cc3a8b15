/*
 * Gives the game static functions over the files and the address cache that the one Orvanta object
 * holds. Calls that return a value go straight to its FilePersistence; those with two callbacks
 * use the overloads that work on a helping thread. The purges go to the URLCache instead. Orvanta
 * is looked up anew at each call, so no state is kept here.
 */
#include "assets/storage/OrvantaPersist.h"

#include "assets/framework/Orvanta.h"

namespace game {
namespace {

// A free function can reach persistence because that member is public; mUrlCache is private, so
// cache() has to belong to the class.
const FilePersistence& store() {
    return Orvanta::get().persistence;
}

}  // namespace

bool OrvantaPersist::Persist_IsExist(Text domain, Text file) {
    return store().IsExist(domain, file);
}
bool OrvantaPersist::Persist_Update(Text domain, Text file, Text data) {
    return store().Update(domain, file, data);
}
bool OrvantaPersist::Persist_Append(Text domain, Text file, Text data) {
    return store().Append(domain, file, data);
}
std::string OrvantaPersist::Persist_Load(Text domain, Text file) {
    return store().Load(domain, file);
}
bool OrvantaPersist::Persist_Delete(Text domain, Text file) {
    return store().Delete(domain, file);
}
bool OrvantaPersist::Persist_DeleteByDomain(Text domain) {
    return store().DeleteByDomain(domain);
}
std::vector<std::string> OrvantaPersist::Persist_FileNamesInDomain(Text domain) {
    return store().FileNamesInDomain(domain);
}

// --- on a helping thread ---

void OrvantaPersist::Persist_Update(Text domain, Text file, Text data, Succeeded done,
                                    Failed failed) {
    // Text becomes bytes here, on the caller's thread, before the work is handed over.
    store().Update(domain, file, toBytes(data), done, failed);
}
void OrvantaPersist::Persist_Update(Text domain, Text file, const Bytes& data, Succeeded done,
                                    Failed failed) {
    store().Update(domain, file, data, done, failed);
}
void OrvantaPersist::Persist_Append(Text domain, Text file, Text data, Succeeded done,
                                    Failed failed) {
    store().Append(domain, file, toBytes(data), done, failed);
}
void OrvantaPersist::Persist_Append(Text domain, Text file, const Bytes& data, Succeeded done,
                                    Failed failed) {
    store().Append(domain, file, data, done, failed);
}
void OrvantaPersist::Persist_Load(Text domain, Text file, std::function<void(Text)> done,
                                  Failed failed) {
    // Holds a copy of done, since the caller's own may be gone by the time the file has been read.
    auto asText = [done](const Bytes& data) {
        // asText is never empty itself, so an empty done has to be caught here; calling it would
        // throw.
        if (done) done(toText(data));
    };
    store().Load(domain, file, asText, failed);
}
void OrvantaPersist::Persist_Load(Text domain, Text file, std::function<void(const Bytes&)> done,
                                  Failed failed) {
    store().Load(domain, file, done, failed);
}
void OrvantaPersist::Persist_Delete(Text domain, Text file, Succeeded done, Failed failed) {
    store().Delete(domain, file, done, failed);
}
void OrvantaPersist::Persist_DeleteByDomain(Text domain, Succeeded done, Failed failed) {
    store().DeleteByDomain(domain, done, failed);
}

// --- files by their addresses ---

URLCache& OrvantaPersist::cache() {
    return Orvanta::get().mUrlCache;
}
Bag& OrvantaPersist::bag() {
    return Orvanta::get().work;
}

void OrvantaPersist::Persist_URLCaching_Purge(Text domain, Text url) {
    // Only the part before the query names the folder: host/pic.png?v=2 and host/pic.png?v=3 purge
    // the same one.
    cache().PurgeCache(domain, URLCache::ofAddress(url).url);
}
void OrvantaPersist::Persist_URLCaching_PurgeByDomain(Text domain) {
    cache().ClearCaching(domain);
}

}  // namespace game
