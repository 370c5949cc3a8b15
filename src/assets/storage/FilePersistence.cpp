/*
 * Stores files in folders below one base path, and offers most operations in two forms. The direct
 * ones turn domain and file into a path relative to the base and hand it to mBase. The others pack
 * their work into a job, which later() runs on a helping thread with a copy of this object, and
 * which calls the direct ones. One mutex, shared by all objects, covers the steps that first look
 * and then write.
 */
#include "assets/storage/FilePersistence.h"

#include <filesystem>
#include <mutex>

#include "assets/framework/Routines.h"

namespace game {
namespace {

// Not recursive: whoever holds it must not call the direct Append, which takes it too. The direct
// Update takes no lock, so it may be called while this is held.
std::mutex gLookingAndWriting;  // for what writes according to what is there

}  // namespace

// As a path below the base, which refuses it if it isn't. An absolute file name stands for itself.
std::string FilePersistence::place(const std::string& domain, const std::string& file) const {
    // An absolute file replaces everything before it. With the base "/data", both "save" with
    // "a.txt" and any domain with "/data/save/a.txt" give "save/a.txt"; "/other/x" gives
    // "../other/x", which leads out.
    std::filesystem::path whole = std::filesystem::path(mBase.path()) / domain / file;
    return whole.lexically_relative(mBase.path()).string();
}

bool FilePersistence::hasDomain(const std::string& domain) const {
    std::error_code error;
    auto folder = mBase.resolve(domain);
    // With the error code, a folder that can't be examined counts as missing instead of throwing.
    return folder && std::filesystem::is_directory(*folder, error);
}

bool FilePersistence::CreateDirectory(const std::string& path) const {
    return mBase.makeFolder(place("", path));
}

bool FilePersistence::IsExist(const std::string& domain, const std::string& file) const {
    return mBase.size(place(domain, file)).has_value();
}

bool FilePersistence::Append(const std::string& domain, const std::string& file,
                             const std::string& data) const {
    // Held from reading to writing, so that two calls at once don't both start from the same old
    // content and lose one addition.
    std::lock_guard lock(gLookingAndWriting);
    auto before = read(domain, file);
    if (!before && IsExist(domain, file)) return false;  // what can't be read would be lost
    // The whole file is written anew: "ab" and "cd" give "abcd", and a missing file starts from
    // nothing.
    return Update(domain, file, before.value_or("") + data);
}

bool FilePersistence::Update(const std::string& domain, const std::string& file,
                             const std::string& data) const {
    // A missing file gives nullopt, which differs even from an empty text, so empty data still
    // creates the file.
    return read(domain, file) == data || mBase.write(place(domain, file), data);
}

std::optional<std::string> FilePersistence::read(const std::string& domain,
                                                 const std::string& file) const {
    return mBase.read(place(domain, file));
}

std::string FilePersistence::Load(const std::string& domain, const std::string& file) const {
    return read(domain, file).value_or("");
}

Bytes FilePersistence::LoadAsBytes(const std::string& domain, const std::string& file) const {
    return toBytes(Load(domain, file));
}

bool FilePersistence::Delete(const std::string& domain, const std::string& file) const {
    return IsExist(domain, file) && mBase.remove(place(domain, file));
}

bool FilePersistence::DeleteByDomain(const std::string& domain) const {
    return hasDomain(domain) && mBase.remove(domain);
}

std::vector<std::string> FilePersistence::FileNamesInDomain(const std::string& domain) const {
    std::vector<std::string> paths;
    for (const std::string& name : mBase.list(domain)) {
        std::string path = (std::filesystem::path(domain) / name).string();
        // An entry without a size is no file to be listed, so it is left out along with the hidden
        // ones.
        if (name.starts_with('.') || !mBase.size(path)) continue;
        paths.push_back(mBase.path() + "/" + path);
    }
    return paths;
}

// --- on a helping thread ---

void FilePersistence::later(Job job, Succeeded onSucceeded, Failed onFailed) const {
    // The job gets a copy of this object, so the original may be gone by the time it runs. The
    // callbacks run on the helping thread as well.
    workAside([files = *this, job, onSucceeded, onFailed] {
        try {
            if (const char* failure = job(files)) {
                // The message ends with the base path, not with the file that was asked for.
                if (onFailed) onFailed(failure + files.mBase.path());
            } else if (onSucceeded) {
                onSucceeded();
            }
        } catch (...) {
            // Also catches what the callbacks throw; such an exception is logged and doesn't lead
            // to a call of onFailed.
            logCaught("the work on a file");
        }
    });
}

void FilePersistence::Append(std::string domain, std::string file, const Bytes& data,
                             Succeeded onSucceeded, Failed onFailed) const {
    // Copies the data now, so the caller's bytes needn't live on. Jobs must work through the files
    // parameter: using a member directly would capture this, which may be gone by then. No lock
    // here, for the direct Append takes it.
    Job job = [=, data = toText(data)](const FilePersistence& files) {
        return files.Append(domain, file, data) ? nullptr : "failed to write file:";
    };
    later(std::move(job), std::move(onSucceeded), std::move(onFailed));
}

void FilePersistence::Update(std::string domain, std::string file, const Bytes& data,
                             Succeeded onSucceeded, Failed onFailed) const {
    Job job = [=, data = toText(data)](const FilePersistence& files) -> const char* {
        // Covers the check and the write together, so that of two such jobs for one new file only
        // one finds it missing.
        std::lock_guard lock(gLookingAndWriting);
        if (files.IsExist(domain, file)) return "file already exists:";
        return files.Update(domain, file, data) ? nullptr : "failed to write file:";
    };
    later(std::move(job), std::move(onSucceeded), std::move(onFailed));
}

void FilePersistence::Load(std::string domain, std::string file,
                           std::function<void(const Bytes&)> onSucceeded, Failed onFailed) const {
    Job job = [=](const FilePersistence& files) -> const char* {
        if (!files.IsExist(domain, file)) return "file not found:";
        auto data = files.read(domain, file);
        if (!data) return "failed to read file:";
        // Called here because it needs the bytes; later() therefore gets no success function. An
        // empty file arrives as empty bytes, apart from the two failures above.
        if (onSucceeded) onSucceeded(toBytes(*data));
        return nullptr;
    };
    later(std::move(job), nullptr, std::move(onFailed));
}

void FilePersistence::Delete(std::string domain, std::string file, Succeeded onSucceeded,
                             Failed onFailed) const {
    Job job = [=](const FilePersistence& files) -> const char* {
        if (!files.hasDomain(domain)) return "domain not found:";
        auto whole = files.mBase.resolve(files.place(domain, file));
        std::error_code error;
        // A file that is already missing counts as deleted, unlike in the direct form, which
        // returns false. A path that mBase refuses is a failure.
        bool isGone =
            whole && (!std::filesystem::exists(*whole, error) || files.Delete(domain, file));
        return isGone ? nullptr : "failed to delete file:";
    };
    later(std::move(job), std::move(onSucceeded), std::move(onFailed));
}

void FilePersistence::DeleteByDomain(std::string domain, Succeeded onSucceeded,
                                     Failed onFailed) const {
    Job job = [=](const FilePersistence& files) -> const char* {
        // Checked here too, though the direct form does the same, to tell a missing domain from
        // one that couldn't be removed.
        if (!files.hasDomain(domain)) return "domain not found:";
        return files.DeleteByDomain(domain) ? nullptr : "failed to delete domain:";
    };
    later(std::move(job), std::move(onSucceeded), std::move(onFailed));
}

}  // namespace game
