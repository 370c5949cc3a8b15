#pragma once

#include <memory>
#include <string>

#include "assets/framework/Orvanta.h"
#include "engine/app/App.h"
#include "engine/platform/services/DesktopServices.h"

namespace game {
class DataPoolManager;

// The whole game in its window: the engine, the device's services, and the managers and sheets that
// outlive every scene. Its first frame asks for the first scene.
class Boot {
public:
    using Install = void (*)(Boot&);
    struct Options {
        std::string folder;  // for what the client keeps; empty: where the system has such files
        int width = 1920, height = 1080;
        bool isVisible = true;
        Install tools = nullptr;  // only the development build has them
    };
    explicit Boot(const Options& options);
    ~Boot();
    static std::string ownFolder();  // where the system has such files

    engine::App app;
    engine::DesktopServices services;
    const std::unique_ptr<DataPoolManager> mPool;
    DataPoolManager& pool = *mPool;
    Orvanta downloads;

private:
    void installFeatures();
    void connectFloors();
    void addCameras();
    void addSheets();

    Bag mConnections;
};

}  // namespace game
