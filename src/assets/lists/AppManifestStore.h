#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace game {

class FilePersistence;

// A list of bundles that this client uses: where it is, and which version of it is here.
struct AssetBundleListInfo {
    std::string listIdentity, listDownloadUrl, listVersion;
    FIELDS(listIdentity, listDownloadUrl, listVersion)
};

struct RuntimeManifestObject {
    RuntimeManifestObject();  // the one list, at the present asset server
    std::vector<AssetBundleListInfo> resourceInfos;
    FIELDS(resourceInfos)

    AssetBundleListInfo* find(const std::string& listIdentity);  // null: it isn't used
};

// What is known of the build. It ships inside the program, if at all.
struct BuildManifestObject {
    std::string appVersion = "1.0.0", buildNo, buildMessage, buildDate, scmCommitId, scmBranch,
                buildNumber, buildStartTime, projectId, bundleId, engineVersion, xcodeVersion,
                cloudBuildTargetName;
    FIELDS(appVersion, buildNo, buildMessage, buildDate, scmCommitId, scmBranch, buildNumber,
           buildStartTime, projectId, bundleId, engineVersion, xcodeVersion, cloudBuildTargetName)
};

// Keeps both manifests; that of the lists on this device.
class AppManifestStore {
public:
    explicit AppManifestStore(const FilePersistence& files) : mFiles(files) {}

    // Reads what is stored. False: there was none that can be read, and a new one is stored.
    bool ReloadFromStorage();
    // Stores it, and then uses it. False: it couldn't be stored, and the old one stays.
    bool UpdateRuntimeManifest(RuntimeManifestObject newOne);
    void restore();  // to that of a new client
    const RuntimeManifestObject& GetRuntimeManifest() const { return mRuntime; }

    // Notes which version of a list is here.
    void setVersion(const std::string& listIdentity, const std::string& version);
    bool names(const std::string& listIdentity) const { return folderOf(listIdentity).has_value(); }

    // The addresses of a list's bundles begin with this; nothing for a list that isn't used.
    std::optional<std::string> folderOf(const std::string& listIdentity) const;
    // Where a list is, in the version that is here or in another one.
    static std::string listUrl(const AssetBundleListInfo& info, const std::string& version);
    // "identity:version" of each list, as servers are told.
    std::string ResourceVersionDescription() const;

    const BuildManifestObject& GetBuildManifest() const { return mBuild; }
    std::map<std::string, std::string> GetParamDict() const;  // all of both

private:
    const FilePersistence& mFiles;
    RuntimeManifestObject mRuntime;
    BuildManifestObject mBuild = readBuildManifest();
    static BuildManifestObject readBuildManifest();
};

}  // namespace game
