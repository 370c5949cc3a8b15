#pragma once

#include <string>

#include "assets/bundles/OrvantaBundles.h"
#include "assets/connection/OrvantaAuth.h"
#include "assets/connection/OrvantaHttp.h"
#include "assets/framework/Notifications.h"
#include "assets/lists/OrvantaLists.h"
#include "assets/lists/OrvantaListUpdates.h"
#include "assets/lists/OrvantaManifests.h"
#include "assets/storage/OrvantaPersist.h"

namespace game {

class OrvantaMainthreadDispatcher;

// The framework behind all that is downloaded: it knows which lists of bundles there are, keeps
// them and the bundles on this device, and gives what is in them. Each ancestor is one of its
// themes. Whatever is called goes on to its end, whether the caller still waits or not.
class Orvanta : public OrvantaPersist,
                public OrvantaManifests,
                public OrvantaHttp,
                public OrvantaAuth,
                public OrvantaBundles,
                public OrvantaLists,
                public OrvantaListUpdates {
public:
    // Folders for what must stay and for what can be downloaded again. It boots in its first frame.
    Orvanta(const std::string& basePath, const std::string& cachePath);
    static Orvanta EntryPoint();                                 // in this device's own folders
    static Orvanta TestEntryPoint(const std::string& basePath);  // all below this one
    ~Orvanta();
    Orvanta(const Orvanta&) = delete;
    Orvanta& operator=(const Orvanta&) = delete;

    static inline Orvanta* orvanta = nullptr;  // the one made last
    static Orvanta& get();                     // throws when there is none
    static Orvanta* running();                 // null when there is none, or it is shut down

    // Runs it from the next frame on. From any thread.
    static void Mainthread_Commit(Routine<> routine);
    // Ends all that is under way. What is committed later never runs, and downloads are refused.
    static void Shutdown();
    Bag work;  // what goes on though its caller may have left

    // The receiver gets at once what came before there was anybody to take it.
    static void Notification_SetURLSchemeReceiver(Notifications::Receiver receiver);
    Notifications notifications;

    // Shows a page of the framework's server below the scroll view's "Content", as large as the
    // scroll view. Throws unless that has such a child, and an InformationListener.
    static void Info_Show(Object& scrollView, const std::string& url, const std::string& viewName);

    // Failures to order, whatever the servers answer.
    static inline bool forceFailFirstBoot = false, forceFailTokenRefresh = false,
                       forceFailAuthentication = false, forceFailHttp = false,
                       forceSetHttpCodeAsUnauthorized = false, forceMaintenance = false;
    static void ResetAllForceSetting();

private:
    static Routine<> OnBootApplication() { co_return; }  // this game does nothing before the boot
    Routine<> boot();
    bool IsFirstBoot() const;

    Ref<OrvantaMainthreadDispatcher> mainthreadDispatcher;
    Orvanta* mOuter;
};

}  // namespace game
