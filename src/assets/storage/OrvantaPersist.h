/*
 * Joins plain file access and a cache of downloaded files in one base class, whose static
 * functions work on the members of the single Orvanta object. Without callbacks a file call
 * returns its result directly; with them it works on a helping thread. Loads by address are
 * coroutines that give the converted object, or null with a code and a reason.
 */
#pragma once

#include "assets/storage/FilePersistence.h"
#include "assets/storage/URLCache.h"

namespace game {

// Orvanta's files on this device, for the whole game. FilePersistence and URLCache tell the rules.
class OrvantaPersist {
    using Text = const std::string&;
    using Succeeded = FilePersistence::Succeeded;
    using Failed = FilePersistence::Failed;

public:
    static bool Persist_IsExist(Text domain, Text file);
    static bool Persist_Update(Text domain, Text file, Text data);
    static bool Persist_Append(Text domain, Text file, Text data);
    static std::string Persist_Load(Text domain, Text file);
    static bool Persist_Delete(Text domain, Text file);
    static bool Persist_DeleteByDomain(Text domain);
    static std::vector<std::string> Persist_FileNamesInDomain(Text domain);

    // --- on a helping thread, where one of the two functions is called ---
    static void Persist_Update(Text domain, Text file, Text data, Succeeded, Failed);
    static void Persist_Update(Text domain, Text file, const Bytes& data, Succeeded, Failed);
    static void Persist_Append(Text domain, Text file, Text data, Succeeded, Failed);
    static void Persist_Append(Text domain, Text file, const Bytes& data, Succeeded, Failed);
    static void Persist_Load(Text domain, Text file, std::function<void(Text)>, Failed);
    // The parameter of the callback picks between the two loads, so a lambda has to spell out its
    // type; with auto the call can be ambiguous.
    static void Persist_Load(Text domain, Text file, std::function<void(const Bytes&)>, Failed);
    static void Persist_Delete(Text domain, Text file, Succeeded, Failed);
    static void Persist_DeleteByDomain(Text domain, Succeeded, Failed);

    // --- files by their addresses ---
    template <class T>
    static Routine<URLCache::Loaded<T>> Persist_URLCaching_Load(Text domain, Text url,
                                                                URLCache::Converter<T> convert,
                                                                HeaderMap requestHeader = {}) {
        // A caller that passes a lambda has to name T, which can't be deduced through
        // std::function. An object of that type still kept for this version comes back without
        // convert being run again.
        return carriedOn(bag(), cache().LoadFromURLAs<T>(domain, url, convert, requestHeader));
    }
    template <class T>
    static Routine<URLCache::Loaded<T>> Persist_URLCaching_Load(Text domain, Text key, Text url,
                                                                URLCache::Converter<T> convert,
                                                                HeaderMap requestHeader = {}) {
        // The key alone decides the folder and the version, so another url under the same key
        // finds the file that is already stored.
        return carriedOn(bag(), cache().LoadFromURLAs<T>(domain, key, url, convert, requestHeader));
    }
    static void Persist_URLCaching_Purge(Text domain, Text url);  // whatever its query
    static void Persist_URLCaching_PurgeByDomain(Text domain);

    // Stands before mUrlCache, which keeps a reference to it: members are made in this order and
    // destroyed in reverse.
    const FilePersistence persistence;

protected:
    explicit OrvantaPersist(Text basePath) : persistence(basePath) {}

private:
    static URLCache& cache();
    static Bag& bag();

    URLCache mUrlCache{persistence};
};

}  // namespace game
