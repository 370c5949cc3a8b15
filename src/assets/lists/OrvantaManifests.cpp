/*
 * Gives static access to one AppManifestStore, which is made on first use and keeps its runtime
 * manifest in a file through the two functions passed to it. The lists code finds versions and
 * addresses here and writes new versions back. References that come from here lead into the store,
 * so a change made through them is seen by all its users at once.
 */
#include "assets/lists/OrvantaManifests.h"

#include <stdexcept>

#include "assets/framework/Orvanta.h"

namespace game {

using namespace AppSettings;

void OrvantaManifests::InitializeAppManifest() {
    mStore.emplace(OnOverwriteRuntimeManifest, OnLoadRuntimeManifest);
}

AppManifestStore& OrvantaManifests::store() {
    OrvantaManifests& manifests = Orvanta::get();
    if (!manifests.mStore) manifests.InitializeAppManifest();  // asked before the first frame
    return *manifests.mStore;
}

const BuildManifestObject& OrvantaManifests::Manifest_GetBuildManifest() {
    return store().GetRawBuildManifest();
}

ManifestParameters OrvantaManifests::Manifest_GetAppManifest() {
    return store().GetParamDict();
}

RuntimeManifestObject& OrvantaManifests::Manifest_LoadRuntimeManifest() {
    return store().GetRuntimeManifest();
}

bool OrvantaManifests::Manifest_UpdateRuntimeManifest(RuntimeManifestObject updated) {
    return store().UpdateRuntimeManifest(std::move(updated));
}

std::string OrvantaManifests::Manifest_ResourceVersionDescription() {
    std::string lists;
    // Lists a at version 1 and b at version 2 give "a:1,b:2", the form that
    // GetListIdentityAndNewVersionDescriptions takes apart; no lists give an empty string.
    for (const AssetBundleListInfo& info : Manifest_LoadRuntimeManifest().resourceInfos) {
        if (!lists.empty()) lists += ",";
        lists += info.listIdentity + ":" + info.listVersion;
    }
    return lists;
}

// It is stored with the first list that comes: until then, a new start may need the older one.
void OrvantaManifests::Debug_Manifest_RenewRuntimeManifest() {
    if (Orvanta::orvanta) Manifest_LoadRuntimeManifest() = {};
}

// The reference leads into the manifest in use, so don't keep it over a change of the lists.
// objectionTo relies on the exception to tell unknown lists.
const AssetBundleListInfo& OrvantaManifests::manifestEntry(const std::string& listIdentity) {
    if (auto* info = Manifest_LoadRuntimeManifest().find(listIdentity)) return *info;
    throw std::out_of_range(
        "failed to detect bundle info from runtime manifest. requested listIdentity:" +
        listIdentity + " is not contained in runtime manifest.");
}

bool OrvantaManifests::OnOverwriteRuntimeManifest(const std::string& data) {
    return Orvanta::Persist_Update(APP_STORED_RUNTIME_MANIFEST_DOMAIN,
                                   APP_STORED_RUNTIME_MANIFEST_FILENAME, data);
}

std::string OrvantaManifests::OnLoadRuntimeManifest() {
    return Orvanta::Persist_Load(APP_STORED_RUNTIME_MANIFEST_DOMAIN,
                                 APP_STORED_RUNTIME_MANIFEST_FILENAME);
}

void OrvantaManifests::OnRestoreRuntimeManifest() {
    // The file has to go before the reload, or the store would read the old manifest back.
    Orvanta::Persist_Delete(APP_STORED_RUNTIME_MANIFEST_DOMAIN,
                            APP_STORED_RUNTIME_MANIFEST_FILENAME);
    store().ReloadFromStorage();
}

}  // namespace game
