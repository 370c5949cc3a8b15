#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace game {

using ManifestParameters = std::map<std::string, std::string>;

// A list of bundles that this client uses: where it is, and which version of it is here.
struct AssetBundleListInfo {
    std::string listIdentity, listDownloadUrl, listVersion;
    FIELDS(listIdentity, listDownloadUrl, listVersion)

    // Where a version of it is: how the addresses of its bundles begin, and the list itself.
    std::string folderUrl(const std::string& version) const;
    std::string listUrl(const std::string& version) const;
};

struct RuntimeManifestObject {
    RuntimeManifestObject();  // the one list, at the present asset server
    std::vector<AssetBundleListInfo> resourceInfos;
    FIELDS(resourceInfos)

    AssetBundleListInfo* find(const std::string& listIdentity);  // null: it isn't used
    std::string ToString() const;
};

// What is known of the build. It ships inside the program, if at all.
struct BuildManifestObject {
    std::string appVersion = "1.0.0", buildNo, buildMessage, buildDate, scmCommitId, scmBranch,
                buildNumber, buildStartTime, projectId, bundleId, engineVersion, xcodeVersion,
                cloudBuildTargetName;
    FIELDS(appVersion, buildNo, buildMessage, buildDate, scmCommitId, scmBranch, buildNumber,
           buildStartTime, projectId, bundleId, engineVersion, xcodeVersion, cloudBuildTargetName)
};

// What a build service tells of a build.
struct CloudBuildManifest {
    std::string scmCommitId, scmBranch, buildNumber, buildStartTime, projectId, bundleId,
        engineVersion, xcodeVersion, cloudBuildTargetName;
    FIELDS(scmCommitId, scmBranch, buildNumber, buildStartTime, projectId, bundleId, engineVersion,
           xcodeVersion, cloudBuildTargetName)
};

// Holds the manifest of the lists that is in use.
class RuntimeManifest {
public:
    RuntimeManifestObject& Obj() { return mObject; }
    void UpdateObject(RuntimeManifestObject object) { mObject = std::move(object); }
    ManifestParameters GetDict() const;  // its fields as texts

private:
    RuntimeManifestObject mObject;
};

// The manifest of the build as it is read from the program's files.
struct BuildManifest {
    BuildManifest();
    BuildManifestObject Obj;
    ManifestParameters buildParamDict;  // its fields if it ships; always the engine's version
};

// Keeps both manifests; that of the lists on this device.
class AppManifestStore {
public:
    using Overwrite = std::function<bool(const std::string& data)>;
    using Load = std::function<std::string()>;  // empty: nothing is stored
    AppManifestStore(Overwrite overwrite, Load load);

    void ReloadFromStorage();  // where none can be read, that of a new client is stored
    // Stores it, and then uses it. False: it couldn't be stored, and the old one stays.
    bool UpdateRuntimeManifest(RuntimeManifestObject newOne);
    RuntimeManifestObject& GetRuntimeManifest() { return runtimeManifest.Obj(); }

    const BuildManifestObject& GetRawBuildManifest() const { return buildManifest.Obj; }
    ManifestParameters GetParamDict() const;  // all of both

private:
    RuntimeManifest runtimeManifest;
    BuildManifest buildManifest;
    Overwrite overwriteFunc;
    Load loadFunc;
};

namespace AppManifestStoreSettings {
inline constexpr const char* BUILDMANIFEST_PATH = "BuildManifest.json";  // among the resources
std::string Prettify(std::string jsonVal);                               // a text on each line
}  // namespace AppManifestStoreSettings

}  // namespace game
