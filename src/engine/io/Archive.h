#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A zip file to read from, from any thread. Its entries' checksums aren't looked at: who fetched
// the file compares its digest first (engine/io/Digest.h). The file may be replaced or deleted
// meanwhile, but never written over.
class Archive {
public:
    // Nothing, and a line in the log, if it can't be read or isn't a whole zip file.
    static std::shared_ptr<const Archive> open(const std::string& path);
    ~Archive();
    Archive(const Archive&) = delete;
    Archive& operator=(const Archive&) = delete;

    // Nothing: absent, damaged, or far longer than anything that a game needs.
    std::optional<std::string> read(const std::string& path) const;
    std::vector<std::string> list() const;  // the paths of all files, sorted

private:
    Archive() = default;

    std::string mPath, mRoot;  // where the file is, and where its entries are among all archives'
    void* mContent = nullptr;  // the file, mapped into memory
    size_t mSize = 0;
};

}  // namespace engine
