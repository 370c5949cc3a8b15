#pragma once

#include <functional>
#include <optional>
#include <shared_mutex>
#include <string>
#include <vector>

namespace engine {

// Finds the program's own files ("style.xml", "fonts/maru.ttf") in several roots; what is in a
// later root stands in for what is in an earlier one. Readable from any thread.
class Resources {
public:
    void addFolder(const std::string& path);
    bool addArchive(const std::string& path);

    std::optional<std::string> read(const std::string& path) const;

private:
    using Root = std::function<std::optional<std::string>(const std::string&)>;
    void add(Root root);

    mutable std::shared_mutex mMutex;
    std::vector<Root> mRoots;
};

}  // namespace engine
