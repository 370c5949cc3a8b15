#include "assets/framework/Orvanta.h"

#include "assets/framework/OrvantaMainthreadDispatcher.h"
#include "engine/core/Log.h"

namespace game {

Orvanta::Orvanta(const std::string& basePath, const std::string& cachePath)
    : persistence(basePath),
      http([this](const auto& exchange, auto& answer) { HttpResponseHandling(exchange, answer); }),
      manifests(persistence),
      auth(persistence, http, mWork),
      urlCache(persistence, http),
      notifications(basePath),
      mCache(cachePath + "/bundles"),
      mLoader(http, mCache, [this](const auto& identity) { return manifests.folderOf(identity); }),
      mOuter(std::exchange(orvanta, this)) {
    Object& holder = Engine::get().root().add("OrvantaMainthreadDispatcher");
    holder.isPersistent = true;
    mainthreadDispatcher = &holder.add<OrvantaMainthreadDispatcher>();
    OnNewAppRequested = [](const std::string& version) {
        logInfo("new app version:", version, " is ready on store!");
    };
    Mainthread_Commit(boot());
}

Orvanta::~Orvanta() {
    if (mainthreadDispatcher) mainthreadDispatcher->object().destroy();
    mWork.clear();
    orvanta = mOuter;
}

void Orvanta::Mainthread_Commit(Routine<> routine) {
    orvanta->mainthreadDispatcher->Commit(std::move(routine));
}

Routine<> Orvanta::boot() {
    bool isAddressKnown = manifests.ReloadFromStorage();
    loadStoredLists();
    // By a new manifest's address, all that was downloaded from another one would seem useless.
    if (isAddressKnown && assetBundleFeatState == AssetBundlesFeatureState::Ready) {
        deleteOldBundles();
    }
    auth.begin();
    co_return;
}

// --- answers ---

// Notes what any answer may tell besides, and refuses it if it tells that nobody is served.
void Orvanta::HttpResponseHandling(const HttpExchange& exchange, HttpAnswer& answer) {
    answer.status.inMaintenance = answer.code == HTTPConnection::MAINTENANCE_CODE;
    answer.status.isAuthFailed = answer.code == HTTPConnection::AUTH_HTTP_CODE_UNAUTHORIZED;
    if (answer.status.inMaintenance && onMaintenanceAction) {
        Mainthread_Commit(onMaintenanceAction());
    }
    if (answer.status.isAuthFailed) auth.Expired();
    if (!answer.isGood()) return;
    const std::string* lists = exchange.header("resversion");
    if (lists && assetBundleFeatState == AssetBundlesFeatureState::Ready) updateLists(*lists);
    const std::string* application = exchange.header("appversion");
    if (application && !application->empty()) OnNewAppRequested(*application);
}

// --- requests of the game ---

constexpr int ORVANTA_HTTP_CODE_INTERNAL_UNAUTHORIZED = 10401;

Routine<HttpAnswer> Orvanta::Http_Send(HttpRequest request, double timeoutSec) {
    HttpAnswer answer;
    if (!orvanta) {
        answer.code = ORVANTA_HTTP_CODE_INTERNAL_UNAUTHORIZED;
        answer.reason = "Orvanta is null.";
        co_return answer;
    }
    if (!orvanta->auth.Auth_IsAuthenticated()) {
        answer.code = ORVANTA_HTTP_CODE_INTERNAL_UNAUTHORIZED;
        answer.reason = "not authenticated.";
        answer.status.isAuthFailed = true;
        co_return answer;
    }
    const AppManifestStore& manifests = orvanta->manifests;
    request.headers.emplace_back("appversion", manifests.GetBuildManifest().appVersion);
    if (AssetBundle_IsAssetBundleFeatureReady()) {
        request.headers.emplace_back("resversion", manifests.ResourceVersionDescription());
    }
    request.headers.emplace_back("Authorization", orvanta->auth.authorization());
    answer = co_await orvanta->http.send(std::move(request), timeoutSec);
    co_return answer;
}

}  // namespace game
