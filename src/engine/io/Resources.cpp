/*
 * Keeps each root as a pair of functions, one that reads a file and one that tells if it is there,
 * and asks them in turn. Lookups share the lock, while adding a root needs it alone.
 */
#include "engine/io/Resources.h"

#include <algorithm>
#include <mutex>

#include "engine/io/Archive.h"
#include "engine/io/Folder.h"

namespace engine {

void Resources::addFolder(const std::string& path) {
    Folder folder(path);
    add({[folder](const std::string& file) { return folder.read(file); },
         [folder](const std::string& file) { return folder.size(file).has_value(); }});
}

bool Resources::addArchive(const std::string& path) {
    auto archive = Archive::open(path);
    if (archive) add([archive](const std::string& file) { return archive->read(file); });
    return archive != nullptr;
}

void Resources::add(Root root) {
    // Only reading can tell here, so `has` costs a whole read and drops the bytes.
    add({root, [root](const std::string& file) { return root(file).has_value(); }});
}

void Resources::add(Place place) {
    std::unique_lock lock(mMutex);
    mPlaces.push_back(std::move(place));
}

std::optional<std::string> Resources::read(const std::string& path) const {
    // Held while the roots run, so a root must not call `add`, which would wait for this very
    // lock.
    std::shared_lock lock(mMutex);
    for (auto place = mPlaces.rbegin(); place != mPlaces.rend(); ++place) {
        if (auto bytes = place->read(path)) return bytes;
    }
    return std::nullopt;
}

bool Resources::has(const std::string& path) const {
    std::shared_lock lock(mMutex);
    return std::ranges::any_of(mPlaces, [&](const Place& place) { return place.has(path); });
}

}  // namespace engine
