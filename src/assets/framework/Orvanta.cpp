/*
 * Starts, finds and ends the framework. Construction makes the object the current one, finds or
 * creates the persistent holder of the dispatcher, and commits the boot as steps that run in
 * order. Routines committed through the static call reach the dispatcher only while the framework
 * runs; otherwise they are dropped. Destruction gives the place back to the object that was
 * current before, so nested ones must end in reverse order.
 */
#include "assets/framework/Orvanta.h"

#include <stdexcept>

#include "assets/framework/OrvantaMainthreadDispatcher.h"
#include "base/settings/LocalFolders.h"

namespace game {

Orvanta::Orvanta(const std::string& basePath, const std::string& cachePath)
    : OrvantaPersist(basePath),
      OrvantaBundles(cachePath + "/bundles"),
      notifications(basePath, OrvantaMainthreadDispatcher::AddNativeObserver),
      mOuter(std::exchange(orvanta, this)) {
    constexpr const char* kDispatcher = "OrvantaMainthreadDispatcher";
    Object& root = Engine::get().root();
    Object* holder = root.findByName(kDispatcher);
    if (!holder) {
        holder = &root.add(kDispatcher);
        holder->isPersistent = true;
        holder->add<OrvantaMainthreadDispatcher>();
    }
    mainthreadDispatcher = holder->get<OrvantaMainthreadDispatcher>();
    std::vector<Routine<>> steps;
    steps.push_back(OnBootApplication());
    steps.push_back(boot());
    mainthreadDispatcher->Commit(std::move(steps));
}

// The class can't be copied, so the object is built straight in the caller's place, and the
// pointer to it that the constructor stored stays right.
Orvanta Orvanta::EntryPoint() {
    return Orvanta(LocalFolders::persistent(), LocalFolders::cache());
}

Orvanta Orvanta::TestEntryPoint(const std::string& basePath) {
    return Orvanta(basePath, basePath + "/.cache");
}

Orvanta::~Orvanta() {
    if (mainthreadDispatcher) mainthreadDispatcher->Destroy();
    work.clear();
    orvanta = mOuter;
}

Orvanta& Orvanta::get() {
    if (!orvanta) throw std::logic_error("Orvanta is null.");
    return *orvanta;
}

Orvanta* Orvanta::running() {
    return orvanta && orvanta->mainthreadDispatcher ? orvanta : nullptr;
}

void Orvanta::Mainthread_Commit(Routine<> routine) {
    if (Orvanta* framework = running()) framework->mainthreadDispatcher->Commit(std::move(routine));
}

void Orvanta::Shutdown() {
    Orvanta* framework = running();
    if (!framework) return;
    framework->mainthreadDispatcher->Destroy();
    framework->work.clear();
}

Routine<> Orvanta::boot() {
    // Asked before the other steps, so that nothing they store can change the answer.
    bool isFirstBoot = IsFirstBoot();
    InitializeAppManifest();
    InitializeAssetBundleFeature();
    Authenticate(isFirstBoot);
    co_return;
}

// No stored file in the framework's domain means a first boot.
bool Orvanta::IsFirstBoot() const {
    return persistence.FileNamesInDomain(AuthSettings::AUTH_STORED_FRAMEWORK_DOMAIN).empty();
}

void Orvanta::Notification_SetURLSchemeReceiver(Notifications::Receiver receiver) {
    get().notifications.SetURLSchemeReceiver(std::move(receiver));
}

void Orvanta::ResetAllForceSetting() {
    forceFailFirstBoot = forceFailTokenRefresh = forceFailAuthentication = false;
    forceFailHttp = forceSetHttpCodeAsUnauthorized = forceMaintenance = false;
}

}  // namespace game
