#include "engine/io/Archive.h"

#include <fcntl.h>
#include <physfs.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <system_error>

#include "engine/core/Log.h"
#include "engine/io/EntryNames.h"
#include "engine/io/Files.h"

namespace engine {
namespace {

constexpr int kDeepest = 32;  // folders within each other that are listed
constexpr size_t kLongestEntry = 64 << 20;
constexpr size_t kMostForNames = 32 << 20;  // memory for those of one archive
constexpr size_t kTiny = 64;                // less than any name takes

// Bytes that the archive library may still take on this thread.
thread_local size_t roomLeft = SIZE_MAX;

// What the library takes after the names is tiny. Refused that, it would destroy its input twice.
void* reallocate(void* old, PHYSFS_uint64 size) {
    if (size > kTiny) {
        if (size > roomLeft) return nullptr;
        roomLeft -= size;
    }
    return std::realloc(old, size);
}

void* allocate(PHYSFS_uint64 size) {
    return reallocate(nullptr, size);
}

bool startLibrary() {
    constexpr PHYSFS_Allocator allocator{nullptr, nullptr, allocate, reallocate, std::free};
    if (!PHYSFS_setAllocator(&allocator) || !PHYSFS_init(nullptr)) return false;
    // It knows other kinds, too, whatever a file is called, and unpacks some whole for one entry.
    std::vector<std::string> kinds;
    for (auto kind = PHYSFS_supportedArchiveTypes(); *kind; ++kind)
        kinds.push_back((*kind)->extension);
    std::erase(kinds, "ZIP");
    for (const std::string& kind : kinds) PHYSFS_deregisterArchiver(kind.c_str());
    return true;
}

// The archive library tells mounts apart by their names, and their kind by the names' ending.
std::string mountName(const std::string& root) {
    return root + ".zip";
}

// The library keeps every folder with its whole path, so one long name could fill the memory.
bool mount(const void* content, size_t size, const std::string& root) {
    roomLeft = kMostForNames;
    bool isMounted =
        PHYSFS_mountMemory(content, size, nullptr, mountName(root).c_str(), root.c_str(), 1);
    roomLeft = SIZE_MAX;
    return isMounted;
}

std::string lastError() {
    return PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode());
}

// Maps a whole file into memory; null and errno if that fails.
void* mapFile(const std::string& path, size_t& size) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;
    struct stat about;
    void* content = MAP_FAILED;
    if (fstat(file, &about) == 0) {
        size = static_cast<size_t>(about.st_size);
        content = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE, file, 0);
    }
    int error = errno;
    close(file);
    errno = error;
    if (content == MAP_FAILED) return nullptr;
    disguiseNames(static_cast<char*>(content), size);
    return content;
}

void listBelow(const std::string& root, const std::string& folder,
               std::vector<std::string>& found) {
    if (std::ranges::count(folder, '/') > kDeepest) return;
    std::vector<std::string> names;
    auto keep = [](void* names, const char*, const char* name) {
        static_cast<std::vector<std::string>*>(names)->push_back(name);
        return PHYSFS_ENUM_OK;
    };
    PHYSFS_enumerate((root + "/" + folder).c_str(), keep, &names);
    for (const std::string& name : names) {
        if (name.empty()) continue;  // between the slashes of "a//b": it leads back to "a"
        std::string path = folder + name;
        PHYSFS_Stat about;
        if (!PHYSFS_stat((root + "/" + path).c_str(), &about)) continue;
        if (about.filetype == PHYSFS_FILETYPE_REGULAR) found.push_back(path);
        if (about.filetype == PHYSFS_FILETYPE_DIRECTORY) listBelow(root, path + "/", found);
    }
}

}  // namespace

std::shared_ptr<const Archive> Archive::open(const std::string& path) {
    static const bool isReady = startLibrary();
    static std::atomic<unsigned> count = 0;

    std::shared_ptr<Archive> archive(new Archive);
    archive->mPath = path;
    archive->mContent = mapFile(path, archive->mSize);
    std::string root = std::to_string(count++), error;
    if (!archive->mContent) {
        error = std::generic_category().message(errno);
    } else if (!isReady || !mount(archive->mContent, archive->mSize, root)) {
        error = lastError();
    } else {
        archive->mRoot = root;
        return archive;
    }
    logError("cannot open the archive ", path, ": ", error);
    return nullptr;
}

Archive::~Archive() {
    if (!mRoot.empty()) PHYSFS_unmount(mountName(mRoot).c_str());
    if (mContent) munmap(mContent, mSize);
}

std::optional<std::string> Archive::read(const std::string& path) const {
    if (!files::staysInside(path)) {
        logError("refused a path that leaves ", mPath, ": ", path);
        return std::nullopt;
    }
    auto refuse = [&](const std::string& why) {
        logError("cannot read ", path, " in ", mPath, ": ", why);
        return std::nullopt;
    };
    auto fail = [&](PHYSFS_ErrorCode error) -> std::optional<std::string> {
        if (error == PHYSFS_ERR_NOT_FOUND) return std::nullopt;
        return refuse(PHYSFS_getErrorByCode(error));
    };
    std::unique_ptr<PHYSFS_File, int (*)(PHYSFS_File*)> file(
        PHYSFS_openRead((mRoot + "/" + disguised(path)).c_str()), PHYSFS_close);
    if (!file) return fail(PHYSFS_getLastErrorCode());

    // Grows with what is really there: a damaged entry may claim more.
    constexpr size_t step = 1 << 20;
    auto length = static_cast<size_t>(PHYSFS_fileLength(file.get()));
    if (length > kLongestEntry) return refuse(text("it is ", length, " bytes long"));
    std::string bytes;
    while (bytes.size() < length) {
        size_t had = bytes.size(), wanted = std::min(length - had, std::max(step, had));
        bytes.resize(had + wanted);
        auto got = PHYSFS_readBytes(file.get(), &bytes[had], wanted);
        if (got != static_cast<PHYSFS_sint64>(wanted)) return fail(PHYSFS_ERR_CORRUPT);
    }
    return bytes;
}

std::vector<std::string> Archive::list() const {
    std::vector<std::string> paths;
    listBelow(mRoot, "", paths);
    std::ranges::transform(paths, paths.begin(), undisguised);
    std::sort(paths.begin(), paths.end());
    return paths;
}

}  // namespace engine
