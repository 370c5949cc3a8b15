/*
 * Builds the running game inside one constructor: folders and app first, then widgets, screens and
 * scenes, and last the managers, cameras and sheets as objects under the engine's root. The order
 * of the last three matters: addManagers creates the managers that the other two look up through
 * Instance(), and addCameras sets the screen camera that the canvas of each sheet is given.
 */
#include "shell/Boot.h"

#include <SDL_filesystem.h>

#include "battle/BattleManager.h"
#include "engine/io/Files.h"
#include "net/NetworkManager.h"
#include "shell/ApplicationManager.h"
#include "shell/CameraManager.h"
#include "shell/ListWidgets.h"
#include "shell/LocalFolders.h"
#include "shell/MySoundManagerScript.h"
#include "shell/ResolutionManager.h"
#include "shell/SceneManager.h"
#include "shell/Scenes.h"
#include "shell/ScreenManager.h"
#include "shell/Screens.h"
#include "shell/ShellWidgets.h"
#include "shell/SortingLayerName.h"
#include "shell/TextManager.h"
#include "shop/PurchaseManager.h"
#include "social/ChatManager.h"
#include "startup/HomeWidgets.h"
#include "startup/LocalNotificationManager.h"
#include "story/TutorialCityManager.h"

namespace game {
namespace {

std::string ownFolder() {
    char* folder = SDL_GetPrefPath("city", "city");
    std::string path = folder ? folder : ".";
    // SDL hands over the string, so it is freed here, after the copy. A null from a failed call
    // has become the current folder by then, and SDL_free accepts null.
    SDL_free(folder);
    return path;
}

App::Options windowOptions(const Boot::Options& options) {
    // This runs while app is being initialized. Services and downloads ask for these folders in
    // their own initializers, so app has to be declared before them: members are built in the
    // order of declaration.
    LocalFolders::set(options.folder.empty() ? ownFolder() : options.folder);
    files::makeFolder(LocalFolders::cache());
    App::Options window;
    window.title = "City";
    window.width = options.width;
    window.height = options.height;
    window.isVisible = options.isVisible;
    window.texts = TextManager::forLayout;
    return window;
}

Object& persistent(const char* name) {
    Object& object = Engine::get().root().add(name);
    // ApplicationManager goes through this list in onStart to mark the objects persistent, so it
    // must exist before the first call and objects have to be added before it starts.
    ApplicationManager::Instance().dontdestroy.push_back(&object);
    return object;
}

}  // namespace

Boot::Boot(const Options& options)
    : app(windowOptions(options)),
      services(LocalFolders::persistent()),
      downloads(LocalFolders::persistent(), LocalFolders::cache()) {
    app.ui.stage.sortingLayers = {
        SortingLayerName::BACKGROUND, SortingLayerName::BATTLE, SortingLayerName::SCREEN,
        SortingLayerName::FOOTER,     SortingLayerName::HEADER, SortingLayerName::DIALOG,
        SortingLayerName::TUTORIAL,   SortingLayerName::MASK,   SortingLayerName::ERROR,
    };
    // Points into this Boot, so it is valid only as long as services is.
    pool.platformServices = &services.all;
    registerShellWidgets(app.layouts);
    registerListWidgets(app.layouts);
    registerHomeWidgets(app.layouts);
    defineScreens();
    defineScenes();
    addManagers();
    addCameras();
    addSheets();
}

void Boot::addManagers() {
    auto& application = app.engine.root().add("ApplicationManager").add<ApplicationManager>();
    // It can't be made by persistent(), which already needs its instance, so it lists its own
    // object by hand.
    application.dontdestroy.push_back(&application.object());
    application.backkey = &application.object().add<AndroidBackKey>();

    Object& managers = persistent("Managers");
    managers.add<SceneManager>();
    managers.add<ScreenManager>();
    managers.add<CameraManager>();
    managers.add<ResolutionManager>();
    managers.add<MySoundManagerScript>();
    managers.add<NetworkManager>();
    managers.add<BattleManager>();
    managers.add<ChatManager>();
    managers.add<PurchaseManager>();
    managers.add<LocalNotificationManager>();
    managers.add<TutorialCityManager>();
}

void Boot::addCameras() {
    CameraManager& cameras = CameraManager::Instance();
    int depth = 0;
    for (auto [name, camera] : {std::pair("BattleCamera", &CameraManager::battleCamera),
                                {"ScreenCamera", &CameraManager::camera},
                                {"DialogCamera", &CameraManager::dialogcamera}}) {
        auto& added = persistent(name).add<Camera>();
        // Depths follow the list: battle 0, screen 1, dialog 2. Moving an entry changes the depth
        // of its camera.
        added.depth = depth++;
        cameras.*camera = &added;
    }
}

void Boot::addSheets() {
    for (const char* name : {"Letterbox", "Masks", "TapEffect"}) {
        Object& holder = persistent(name);
        app.layouts.load(std::string("layouts/") + name + ".xml")
            ->instantiate(holder, [](Object& sheet) {
                sheet.get<Canvas>()->camera = CameraManager::Instance().camera;
            });
    }
    ResolutionManager& resolution = ResolutionManager::Instance();
    // Has to follow the loop, which creates the Letterbox object, and relies on its layout having
    // an object tagged "safe".
    Object& area = *app.engine.root().findByName("Letterbox")->findByTag("safe");
    area.add<SetCanvasBounds>();
    for (Image* frame : area.findAll<Image>()) resolution.frames.push_back(frame);
}

}  // namespace game
