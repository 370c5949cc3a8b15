/*
 * Puts the game together in an order that its parts depend on. windowOptions readies the folder
 * for the client's files before the window is made; the constructor then defines the scenes,
 * installs the managers, connects them to the interfaces they answer for, and adds cameras and
 * sheets. Nothing here asks for a scene: that is left to ApplicationManager, which is created on
 * the way and acts on its first frame.
 */
#include "app/Boot.h"

#include <pwd.h>
#include <SDL_filesystem.h>
#include <unistd.h>

#include <cstdlib>

#include "app/ApplicationManager.h"
#include "app/Scenes.h"
#include "base/device/Services.h"
#include "base/settings/LocalFolders.h"
#include "base/settings/LocalPreferences.h"
#include "battle/BattleFeature.h"
#include "battle/BattleManager.h"
#include "battle_view/BattleViewFeature.h"
#include "characters/CharactersFeature.h"
#include "common/CommonFeature.h"
#include "engine/io/Files.h"
#include "equipment/EquipmentFeature.h"
#include "events/EventsFeature.h"
#include "meta/MetaFeature.h"
#include "net/NetworkManager.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/display/SortingLayerName.h"
#include "shell/Feature.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenEvents.h"
#include "shell/screens/ScreenManager.h"
#include "shell/ShellFeature.h"
#include "shell/text/PooledNames.h"
#include "shell/text/TextManager.h"
#include "shell/web/WebViews.h"
#include "shop/purchase/PurchaseManager.h"
#include "shop/purchase/TestStoreSheet.h"
#include "shop/ShopFeature.h"
#include "social/chat/ChatManager.h"
#include "social/SocialFeature.h"
#include "startup/services/GooglePlayGameManager.h"
#include "startup/StartupFeature.h"
#include "story/StoryFeature.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

// Runs as the initializer of app, before any other member of Boot exists. The folder must be set
// before LocalFolders is asked for the cache, and the constructor relies on it again when it
// passes persistent() to services.
App::Options windowOptions(const Boot::Options& options) {
    const std::string folder = options.folder.empty() ? Boot::ownFolder() : options.folder;
    files::removeUnfinished(folder);
    LocalFolders::set(folder);
    files::makeFolder(LocalFolders::cache());
    openLocalPreferences();
    App::Options window;
    window.title = "City";
    window.icon = "skin/game_icon.png";
    window.width = options.width;
    window.height = options.height;
    window.isVisible = options.isVisible;
    window.texts = TextManager::forLayout;
    return window;
}

// Only lists the object; the mark that lets it outlive scenes is set by beginBoot on the first
// frame, so call this before then. ApplicationManager must exist already, which is why
// installFeatures makes it first.
Object& persistent(const char* name) {
    Object& object = Engine::get().root().add(name);
    ApplicationManager::Instance().dontdestroy.push_back(&object);
    return object;
}

// The pool's answers to what the texts ask.
class NamesOfPool : public PooledNames {
    std::string getSDItemDataName(int32_t itemId) const override {
        return DataPoolManager::GetInstance().getSDItemDataName(itemId);
    }
    std::vector<std::string> getNewFunctionReleaseNames() const override {
        return DataPoolManager::getNewFunctionReleaseNames();
    }
};

Routine<> tellOfUnopenedPage(std::string address) {
    constexpr std::string_view kMail = "mailto:";
    // The prefix has 7 characters. With a question mark at 20, substr takes the 13 characters from
    // 7 on, so only the recipient is left. Without one, npos - 7 is still more than the rest, and
    // all of it is taken.
    if (address.starts_with(kMail))
        address = address.substr(kMail.size(), address.find('?') - kMail.size());
    // On the way to another scene, no dialog stays.
    co_await until([] { return !SceneManager::Instance().CheckLoading(); });
    co_await ask("DIALOG_PAGEFAILED", {address});
}

}  // namespace

std::string Boot::ownFolder() {
    // Not everybody who starts the game says where home is. What it opens asks for that, too.
    const char* home = getenv("HOME");
    const passwd* account = getpwuid(getuid());
    // The 1 lets setenv replace a HOME that is set but empty. It has to happen before
    // SDL_GetPrefPath, which may build its path from HOME.
    if ((!home || !*home) && account) setenv("HOME", account->pw_dir, 1);
    char* folder = SDL_GetPrefPath("city", "city");
    // SDL allocated the string, so it is copied before it is freed. If SDL finds no folder, the
    // current one serves, and SDL_free takes the null.
    std::string path = folder ? folder : ".";
    SDL_free(folder);
    return path;
}

// Members are made in the order in which Boot.h declares them, whatever stands here: app first,
// because it sets the folder that services needs, and mPool before the reference pool that is
// bound to it.
Boot::Boot(const Options& options)
    : app(windowOptions(options)),
      services(LocalFolders::persistent()),
      mPool(std::make_unique<DataPoolManager>()),
      downloads(Orvanta::EntryPoint()) {
    app.ui.stage.sortingLayers = {
        SortingLayerName::BACKGROUND, SortingLayerName::BATTLE, SortingLayerName::SCREEN,
        SortingLayerName::FOOTER,     SortingLayerName::HEADER, SortingLayerName::DIALOG,
        SortingLayerName::TUTORIAL,   SortingLayerName::MASK,   SortingLayerName::ERROR,
    };
    defineScenes();
    installFeatures();
    // Must follow installFeatures, whose managers it asks for by Instance(). In the same way
    // addSheets needs the cameras that addCameras has stored.
    connectFloors();
    addCameras();
    addSheets();
    // Last, so that the tools find managers, cameras and sheets in place.
    if (options.tools) options.tools(*this);
}

Boot::~Boot() {
    // Clears the engine while the pool, the services and the connections still exist. Left to the
    // order of the members, app would be the last to go, after the things that its objects use.
    app.engine.clear();
}

void Boot::installFeatures() {
    auto& application = app.engine.root().add("ApplicationManager").add<ApplicationManager>();
    // Listed by hand, as persistent() would ask for the manager while it is still being set up.
    application.dontdestroy.push_back(&application.object());
    application.backkey = &application.object().add<AndroidBackKey>();

    Feature feature{app.layouts, persistent("Managers")};
    // The table belongs to the process and not to this Boot, so it is emptied before the
    // installers run.
    ScreenTable::clear();
    installShell(feature);
    feature.managers.add<NetworkManager>();
    // The shell and the network are in place before this loop, so these eleven can build on them.
    for (auto install :
         {installCommon, installBattle, installBattleView, installCharacters, installEquipment,
          installSocial, installShop, installStartup, installStory, installMeta, installEvents}) {
        install(feature);
    }
}

// Who answers what the lower floors ask, and who hears what they announce.
void Boot::connectFloors() {
    // The connections and receivers made here are tied to mConnections, so they last no longer
    // than this Boot.
    Connected<PlatformServices>::connect(mConnections, services.all);
    services.desktop.failed.on(mConnections, [](const std::string& address) {
        // A routine, because the message may have to wait until a scene has loaded. It lives as
        // long as ScreenManager, and takes the address by value, as the reference may be gone by
        // then.
        start(ScreenManager::Instance().life(), tellOfUnopenedPage(address));
    });
    services.store.sheet = &TestStoreSheet::Instance();
    Connected<Wording>::connect(mConnections, TextManager::instance());
    // Can be static because it has no state of its own and looks the pool up at each call, so it
    // isn't bound to the pool of one Boot.
    static NamesOfPool names;
    Connected<PooledNames>::connect(mConnections, names);
    static WebViews webViews;
    Connected<HypertextViews>::connect(mConnections, webViews);
    Connected<TutorialGuide>::connect(mConnections, TutorialCityManager::Instance());
    Connected<TutorialProgress>::connect(mConnections, TutorialCityManager::Instance());
    Connected<ChatClient>::connect(mConnections, ChatManager::Instance());
    Connected<StoreOffer>::connect(mConnections, PurchaseManager::Instance());
    Connected<GamesAccount>::connect(mConnections, GooglePlayGameManager::Instance());
    Connected<RunningBattle>::connect(mConnections, BattleManager::Instance());

    receive<ReturnToTitleEvent>(mConnections, [](auto) { BattleManager::Instance().Stop(); });
    receive<QuestShownEvent>(mConnections, [](auto) {
        BattleManager& battle = BattleManager::Instance();
        battle.UpdateBGMPlay(battle.GetCurrentType());
    });
}

void Boot::addCameras() {
    CameraManager& cameras = CameraManager::Instance();
    int depth = 0;
    // Pairs the name of an object with the CameraManager member that will point to its camera.
    // Depth follows the order of the list: 0 for the battle, 1 for the screens, 2 for the dialogs.
    for (auto [name, camera] : {std::pair("BattleCamera", &CameraManager::battleCamera),
                                {"ScreenCamera", &CameraManager::camera},
                                {"DialogCamera", &CameraManager::dialogcamera}}) {
        auto& added = persistent(name).add<Camera>();
        added.depth = depth++;
        cameras.*camera = &added;
    }
}

void Boot::addSheets() {
    CameraManager& cameras = CameraManager::Instance();
    // A touch shows over the network error, too.
    for (auto [name, camera] : {std::pair("Letterbox", cameras.camera),
                                {"Masks", cameras.camera},
                                {"TapEffect", cameras.dialogcamera}}) {
        Object& holder = persistent(name);
        // Each name is also that of a layout, so Masks comes from layouts/Masks.xml. The callback
        // gives the sheet its camera as it is made, and needs a Canvas on it.
        app.layouts.load(std::string("layouts/") + name + ".xml")
            ->instantiate(holder, [&](Object& sheet) { sheet.get<Canvas>()->camera = camera; });
    }
    ResolutionManager& resolution = ResolutionManager::Instance();
    // Works only after the loop above has made Letterbox, and its layout must have an object with
    // the tag safe. The images found there become the frames that ResolutionManager is given.
    Object& area = *app.engine.root().findByName("Letterbox")->findByTag("safe");
    area.add<SetCanvasBounds>();
    for (Image* frame : area.findAll<Image>()) resolution.frames.push_back(frame);
}

}  // namespace game
