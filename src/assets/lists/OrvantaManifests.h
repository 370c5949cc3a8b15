#pragma once

#include <optional>
#include <string>

#include "assets/lists/AppManifestStore.h"

namespace game {

// Orvanta's manifests: which lists of bundles this client uses, and what build it is.
class OrvantaManifests {
public:
    void InitializeAppManifest();  // reads what is stored

    static const BuildManifestObject& Manifest_GetBuildManifest();
    static ManifestParameters Manifest_GetAppManifest();  // all of both
    // The one in use: a change holds at once, though only an update stores it.
    static RuntimeManifestObject& Manifest_LoadRuntimeManifest();
    static bool Manifest_UpdateRuntimeManifest(RuntimeManifestObject updated);
    static std::string Manifest_ResourceVersionDescription();  // "identity:version,…"
    // The lists are those of a new client again, at the present asset server.
    static void Debug_Manifest_RenewRuntimeManifest();

    static const AssetBundleListInfo& manifestEntry(const std::string& listIdentity);  // or throws

    // What servers are told.
    static std::string OnAppVersionRequired() { return Manifest_GetBuildManifest().appVersion; }
    static std::string OnResourceVersionRequired() { return Manifest_ResourceVersionDescription(); }

    // The manifest's file.
    static bool OnOverwriteRuntimeManifest(const std::string& data);
    static std::string OnLoadRuntimeManifest();
    static void OnRestoreRuntimeManifest();  // to that of a new client

private:
    static AppManifestStore& store();

    std::optional<AppManifestStore> mStore;
};

}  // namespace game
