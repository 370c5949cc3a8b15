#include "assets/lists/AppManifestStore.h"

#include <algorithm>

#include "assets/storage/FilePersistence.h"
#include "base/addresses/AppDefine.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* APP_STORED_RUNTIME_MANIFEST_DOMAIN = "app";
constexpr const char* APP_STORED_RUNTIME_MANIFEST_FILENAME = "app.runtimemanifest";

std::string folder(const AssetBundleListInfo& info, const std::string& version) {
    return info.listDownloadUrl + "/" + info.listIdentity + "/Android/" + version + "/";
}

}  // namespace

RuntimeManifestObject::RuntimeManifestObject()
    : resourceInfos{{"all_asset", AppDefine::BASE_DLURL(), "0.0.2"}} {}

AssetBundleListInfo* RuntimeManifestObject::find(const std::string& listIdentity) {
    auto found = std::ranges::find(resourceInfos, listIdentity, &AssetBundleListInfo::listIdentity);
    return found == resourceInfos.end() ? nullptr : &*found;
}

BuildManifestObject AppManifestStore::readBuildManifest() {
    BuildManifestObject build;
    std::string problem;
    auto file = App::get().resources.read("BuildManifest.json");
    if (file && !parseJson(*file, build, &problem)) logError("the build manifest: ", problem);
    return build;
}

// --- the lists ---

bool AppManifestStore::ReloadFromStorage() {
    std::string stored = mFiles.Load(APP_STORED_RUNTIME_MANIFEST_DOMAIN,
                                     APP_STORED_RUNTIME_MANIFEST_FILENAME),
                problem;
    if (!stored.empty() && parseJson(stored, mRuntime, &problem)) return true;
    if (!stored.empty()) logError("the stored manifest of the lists is damaged: ", problem);
    mRuntime = {};
    UpdateRuntimeManifest(mRuntime);
    return false;
}

bool AppManifestStore::UpdateRuntimeManifest(RuntimeManifestObject newOne) {
    bool isStored = mFiles.Update(APP_STORED_RUNTIME_MANIFEST_DOMAIN,
                                  APP_STORED_RUNTIME_MANIFEST_FILENAME, writeJson(newOne));
    if (isStored) mRuntime = std::move(newOne);
    return isStored;
}

void AppManifestStore::restore() {
    mFiles.Delete(APP_STORED_RUNTIME_MANIFEST_DOMAIN, APP_STORED_RUNTIME_MANIFEST_FILENAME);
    ReloadFromStorage();
}

void AppManifestStore::setVersion(const std::string& listIdentity, const std::string& version) {
    AssetBundleListInfo* info = mRuntime.find(listIdentity);
    if (!info || info->listVersion == version) return;
    info->listVersion = version;  // what is here is here, stored or not
    UpdateRuntimeManifest(mRuntime);
}

std::optional<std::string> AppManifestStore::folderOf(const std::string& listIdentity) const {
    for (const AssetBundleListInfo& info : mRuntime.resourceInfos) {
        if (info.listIdentity == listIdentity) return folder(info, info.listVersion);
    }
    return std::nullopt;
}

std::string AppManifestStore::listUrl(const AssetBundleListInfo& info, const std::string& version) {
    return folder(info, version) + info.listIdentity + ".json";
}

std::string AppManifestStore::ResourceVersionDescription() const {
    std::string lists;
    for (const AssetBundleListInfo& info : mRuntime.resourceInfos) {
        if (!lists.empty()) lists += ",";
        lists += info.listIdentity + ":" + info.listVersion;
    }
    return lists;
}

// --- all of it ---

std::map<std::string, std::string> AppManifestStore::GetParamDict() const {
    std::map<std::string, std::string> parameters;
    parseJson(writeJson(mBuild), parameters);
    parameters["resourceInfos"] = ResourceVersionDescription();
    return parameters;
}

}  // namespace game
