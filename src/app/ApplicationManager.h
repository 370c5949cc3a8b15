#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "base/SingletonComponent.h"

namespace game {

// Turns a release of the back key into one call of ScreenManager::OnBackKey.
class AndroidBackKey : public Component {
public:
    void Initialize();

    std::function<bool()> takenByTools;  // in a development build, they are asked first
};

// Boots the client: its first frame marks what outlives every scene and asks for the first one.
class ApplicationManager : public SingletonComponent<ApplicationManager> {
public:
    static constexpr int APPLICATION_VERSION = 1;

    std::vector<Ref<Object>> dontdestroy, debugdontdestroy;
    Ref<AndroidBackKey> backkey;

    void onStart() override;
    static int getAPPLICATION_VERSION() { return APPLICATION_VERSION; }
    static int64_t GetAvailableStorageMb();  // where downloads are kept
};

// The same for the separate build that only shows stories.
class ApplicationManager_ForADVViewer : public SingletonComponent<ApplicationManager_ForADVViewer> {
public:
    std::vector<Ref<Object>> dontdestroy, debugdontdestroy;
    Ref<AndroidBackKey> backkey;

    void onStart() override;
};

}  // namespace game
