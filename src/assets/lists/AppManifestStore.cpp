/*
 * Keeps two manifests: that of the lists in use, stored through the functions given, and that of
 * the build, read from the resources. At construction the stored text is loaded and parsed; where
 * that fails, a manifest is written in its place. Later updates are stored first and used only if
 * that worked. For callers that want plain texts, both are merged into one map.
 */
#include "assets/lists/AppManifestStore.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>

#include "assets/framework/OrvantaSettings.h"
#include "base/addresses/AppDefine.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/core/Version.h"

namespace game {

using namespace engine;

// --- the lists ---

std::string AssetBundleListInfo::folderUrl(const std::string& version) const {
    // For "all_asset" in version "0.0.2" the address ends in "/all_asset/Android/0.0.2/", and the
    // list itself is "all_asset.json" below that.
    return listDownloadUrl + "/" + listIdentity + "/" + AssetBundlesSettings::PLATFORM_STR + "/" +
           version + "/";
}

std::string AssetBundleListInfo::listUrl(const std::string& version) const {
    return folderUrl(version) + listIdentity + ".json";
}

RuntimeManifestObject::RuntimeManifestObject()
    : resourceInfos{{"all_asset", AppDefine::BASE_DLURL(), "0.0.2"}} {}

// The pointer leads into the vector, so it holds only until the vector is changed or replaced.
AssetBundleListInfo* RuntimeManifestObject::find(const std::string& listIdentity) {
    auto found = std::ranges::find(resourceInfos, listIdentity, &AssetBundleListInfo::listIdentity);
    return found == resourceInfos.end() ? nullptr : &*found;
}

std::string RuntimeManifestObject::ToString() const {
    std::string lines;
    for (const AssetBundleListInfo& info : resourceInfos) {
        lines += text(lines.empty() ? "" : ",\n", "listIdentity:", info.listIdentity,
                      " listDownloadUrl:", info.listDownloadUrl, " listVersion:", info.listVersion);
    }
    return "AssetBundleListInfos:" + lines;
}

ManifestParameters RuntimeManifest::GetDict() const {
    return {{"resourceInfos", writeJson(mObject.resourceInfos)}};
}

// --- the build ---

BuildManifest::BuildManifest() {
    auto file = App::get().resources.read(AppManifestStoreSettings::BUILDMANIFEST_PATH);
    if (std::string problem; file && !file->empty()) {
        if (parseJson(*file, Obj, &problem)) {
            // By way of JSON, the record's fields become a map of texts without being named one by
            // one.
            parseJson(writeJson(Obj), buildParamDict);
        } else {
            logError("the build manifest: ", problem);
        }
    }
    // Set last, so it replaces an engineVersion that the file brought.
    buildParamDict["engineVersion"] = kEngineVersion;
}

std::string AppManifestStoreSettings::Prettify(std::string jsonVal) {
    // Works on the bare text: {"a":"1","b":"2"} ends up on four lines, while a comma after a
    // number starts none.
    boost::replace_all(jsonVal, "\",", "\",\n\t");
    boost::replace_all(jsonVal, "{\"", "{\t\n\t\"");
    boost::replace_all(jsonVal, "\"}", "\"\n}");
    return jsonVal;
}

// --- both ---

AppManifestStore::AppManifestStore(Overwrite overwrite, Load load)
    : overwriteFunc(std::move(overwrite)), loadFunc(std::move(load)) {
    ReloadFromStorage();
}

void AppManifestStore::ReloadFromStorage() {
    std::string stored = loadFunc(), problem;
    RuntimeManifestObject object;
    if (stored.empty() || !parseJson(stored, object, &problem)) {
        if (!stored.empty()) logError("the stored manifest of the lists is damaged: ", problem);
        overwriteFunc(writeJson(object));
    }
    runtimeManifest.UpdateObject(std::move(object));
}

bool AppManifestStore::UpdateRuntimeManifest(RuntimeManifestObject newOne) {
    bool isStored = overwriteFunc(writeJson(newOne));
    if (isStored) runtimeManifest.UpdateObject(std::move(newOne));
    return isStored;
}

ManifestParameters AppManifestStore::GetParamDict() const {
    ManifestParameters parameters = runtimeManifest.GetDict();
    // Keys that are there already stay as they are, so on a clash the manifest of the lists wins.
    parameters.insert(buildManifest.buildParamDict.begin(), buildManifest.buildParamDict.end());
    return parameters;
}

}  // namespace game
