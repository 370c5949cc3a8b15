#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "assets/storage/Bytes.h"
#include "engine/io/Folder.h"

namespace game {

// The framework's files, in domains: one folder each below a base path. A file's name may also be
// its full path. Names with "..", and those that lead out of the base path, are refused.
class FilePersistence {
public:
    explicit FilePersistence(const std::string& basePath) : mBase(basePath) {}

    bool IsExist(const std::string& domain, const std::string& file) const;
    bool CreateDirectory(const std::string& path) const;  // true if it is there afterwards
    // Whatever happens, the file holds the old content or the new one. The data may be any bytes;
    // what is there already isn't written again.
    bool Append(const std::string& domain, const std::string& file, const std::string& data) const;
    bool Update(const std::string& domain, const std::string& file, const std::string& data) const;
    // Nothing, or for the other two empty, if it isn't there or can't be read.
    std::optional<std::string> read(const std::string& domain, const std::string& file) const;
    std::string Load(const std::string& domain, const std::string& file) const;
    Bytes LoadAsBytes(const std::string& domain, const std::string& file) const;
    bool Delete(const std::string& domain, const std::string& file) const;  // false: it isn't there
    bool DeleteByDomain(const std::string& domain) const;
    // The full paths of a domain's files, but for those whose names begin with a dot.
    std::vector<std::string> FileNamesInDomain(const std::string& domain) const;

    // --- the same on a helping thread, where one of the two functions is called ---
    using Succeeded = std::function<void()>;
    using Failed = std::function<void(const std::string& message)>;
    void Append(std::string domain, std::string file, const Bytes& data, Succeeded onSucceeded,
                Failed onFailed) const;
    // Unlike the other form, it fails if the file is there.
    void Update(std::string domain, std::string file, const Bytes& data, Succeeded onSucceeded,
                Failed onFailed) const;
    void Load(std::string domain, std::string file, std::function<void(const Bytes&)> onSucceeded,
              Failed onFailed) const;
    // Only the domain must be there.
    void Delete(std::string domain, std::string file, Succeeded onSucceeded, Failed onFailed) const;
    void DeleteByDomain(std::string domain, Succeeded onSucceeded, Failed onFailed) const;

private:
    std::string place(const std::string& domain, const std::string& file) const;
    bool hasDomain(const std::string& domain) const;
    // The job gives how the message of its failure begins, or null.
    using Job = std::function<const char*(const FilePersistence&)>;
    void later(Job job, Succeeded onSucceeded, Failed onFailed) const;

    engine::Folder mBase;
};

}  // namespace game
