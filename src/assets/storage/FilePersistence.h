#pragma once

#include <string>
#include <vector>

#include "engine/io/Folder.h"

namespace game {

// The framework's files, in domains: one folder each below a base path. A file's name may also be
// its full path. Names that lead out of the base path are refused.
class FilePersistence {
public:
    explicit FilePersistence(const std::string& basePath) : mBase(basePath) {}

    bool IsExist(const std::string& domain, const std::string& file) const;
    bool Append(const std::string& domain, const std::string& file, const std::string& data) const;
    // Replaces the file whole; whatever happens, it holds the old content or the new one.
    bool Update(const std::string& domain, const std::string& file, const std::string& data) const;
    // Empty if it isn't there.
    std::string Load(const std::string& domain, const std::string& file) const;
    bool Delete(const std::string& domain, const std::string& file) const;  // false: it isn't there
    bool DeleteByDomain(const std::string& domain) const;
    // The full paths of a domain's files, but for those whose names begin with a dot.
    std::vector<std::string> FileNamesInDomain(const std::string& domain) const;

private:
    std::string place(const std::string& domain, const std::string& file) const;

    engine::Folder mBase;
};

}  // namespace game
