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
    // Whatever else has files; called from several threads.
    using Root = std::function<std::optional<std::string>(const std::string& path)>;
    void add(Root root);

    std::optional<std::string> read(const std::string& path) const;
    bool has(const std::string& path) const;  // a folder isn't read for it

private:
    struct Place {
        Root read;
        std::function<bool(const std::string& path)> has;
    };
    void add(Place place);

    mutable std::shared_mutex mMutex;
    std::vector<Place> mPlaces;
};

}  // namespace engine
