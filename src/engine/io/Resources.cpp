#include "engine/io/Resources.h"

#include <mutex>

#include "engine/io/Archive.h"
#include "engine/io/Folder.h"

namespace engine {

void Resources::addFolder(const std::string& path) {
    add([folder = Folder(path)](const std::string& file) { return folder.read(file); });
}

bool Resources::addArchive(const std::string& path) {
    auto archive = Archive::open(path);
    if (archive) add([archive](const std::string& file) { return archive->read(file); });
    return archive != nullptr;
}

void Resources::add(Root root) {
    std::unique_lock lock(mMutex);
    mRoots.push_back(std::move(root));
}

std::optional<std::string> Resources::read(const std::string& path) const {
    std::shared_lock lock(mMutex);
    for (auto root = mRoots.rbegin(); root != mRoots.rend(); ++root) {
        if (auto bytes = (*root)(path)) return bytes;
    }
    return std::nullopt;
}

}  // namespace engine
