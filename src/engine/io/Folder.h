#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A folder that nothing done through it can leave: a path with "..", an absolute one and one whose
// links lead outside are refused and logged. For names that come from a server, above all.
class Folder {
public:
    explicit Folder(std::string path);
    const std::string& path() const { return mPath; }

    // Paths are relative to the folder; see engine/io/Files.h for what each does.
    std::optional<std::string> read(const std::string& path) const;
    bool write(const std::string& path, std::string_view bytes) const;
    std::optional<uint64_t> size(const std::string& path) const;
    bool remove(const std::string& path) const;  // never the folder itself
    bool makeFolder(const std::string& path) const;
    std::vector<std::string> list(const std::string& path = "") const;

    // The whole path, for those who need a file's name, or nothing if it leaves the folder.
    std::optional<std::string> resolve(const std::string& path) const;

private:
    std::string mPath;
};

}  // namespace engine
