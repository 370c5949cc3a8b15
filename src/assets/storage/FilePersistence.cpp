#include "assets/storage/FilePersistence.h"

#include <filesystem>

#include "engine/io/Files.h"

namespace game {

// As a path below the base, which refuses it if it isn't. An absolute file name stands for itself.
std::string FilePersistence::place(const std::string& domain, const std::string& file) const {
    std::filesystem::path whole = std::filesystem::path(mBase.path()) / domain / file;
    return whole.lexically_relative(mBase.path()).string();
}

bool FilePersistence::IsExist(const std::string& domain, const std::string& file) const {
    return mBase.size(place(domain, file)).has_value();
}

bool FilePersistence::Append(const std::string& domain, const std::string& file,
                             const std::string& data) const {
    return Update(domain, file, Load(domain, file) + data);
}

bool FilePersistence::Update(const std::string& domain, const std::string& file,
                             const std::string& data) const {
    return mBase.write(place(domain, file), data);
}

std::string FilePersistence::Load(const std::string& domain, const std::string& file) const {
    return mBase.read(place(domain, file)).value_or("");
}

bool FilePersistence::Delete(const std::string& domain, const std::string& file) const {
    return IsExist(domain, file) && mBase.remove(place(domain, file));
}

bool FilePersistence::DeleteByDomain(const std::string& domain) const {
    std::error_code error;
    auto folder = mBase.resolve(domain);
    return folder && std::filesystem::is_directory(*folder, error) && mBase.remove(domain);
}

std::vector<std::string> FilePersistence::FileNamesInDomain(const std::string& domain) const {
    std::vector<std::string> paths;
    for (const std::string& name : mBase.list(domain)) {
        std::string path = (std::filesystem::path(domain) / name).string();
        if (name.starts_with('.') || !mBase.size(path)) continue;
        paths.push_back(mBase.path() + "/" + path);
    }
    return paths;
}

}  // namespace game
