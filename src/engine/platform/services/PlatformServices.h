#pragma once

#include "engine/platform/services/Browser.h"
#include "engine/platform/services/CrashReports.h"
#include "engine/platform/services/DeviceInfo.h"
#include "engine/platform/services/EventTracking.h"
#include "engine/platform/services/GameServices.h"
#include "engine/platform/services/LocalNotifications.h"
#include "engine/platform/services/PushMessaging.h"
#include "engine/platform/services/SocialLogin.h"
#include "engine/platform/services/Store.h"
#include "engine/platform/services/Toast.h"

namespace engine {

// What a device offers beside its screen and sound. Everything happens on the main thread. What
// takes time is a routine or raises a signal later, never from within the call that asked for it.
struct PlatformServices {
    Store& store;
    PushMessaging& push;
    LocalNotifications& notifications;
    SocialLogin& socialLogin;
    GameServices& games;
    EventTracking& tracking;
    CrashReports& crashes;
    Browser& browser;
    Toast& toast;
    DeviceInfo device;
};

}  // namespace engine
