/*
 * Sets up the sample scenes from one table, kScenes. install() registers the widgets that the
 * layouts name, then a screen type and a scene root for each row. When such a scene opens,
 * TestScene::AwakeAsync() loads its main screen and adds the back button. The menu looks up its
 * buttons by the same scene names, and leave() is the one way back from them all.
 */
#include "devtools/scenes/TestScenes.h"

#include <stdexcept>

#include "app/Scenes.h"
#include "assets/framework/Orvanta.h"
#include "base/addresses/AppDefine.h"
#include "devtools/overlays/DebugCreate.h"
#include "devtools/overlays/DebugScreens.h"
#include "devtools/overlays/FrameRates.h"
#include "devtools/samples/BannerSampleUIs.h"
#include "devtools/samples/ScreenDownloadSample.h"
#include "devtools/samples/ScreenTabSample.h"
#include "devtools/samples/TestPlayer.h"
#include "devtools/samples/TransitionTest.h"
#include "devtools/scripts/class2.h"
#include "devtools/scripts/EchoTest.h"
#include "devtools/scripts/ScreenLoadAndText.h"
#include "devtools/scripts/WebSocketClient.h"
#include "devtools/viewer/CharacterUnitTool.h"
#include "devtools/web/RedmineAPI.h"
#include "engine/app/App.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/widgets/PictureSlot.h"
#include "social/chat/ChatManager.h"

namespace game {
namespace {

// Ties a screen type and a scene root to one row. The defaults suit a sample whose widgets do
// everything; ScreenTabSample replaces the first, WebSocketClient the second. Each instance
// matches the signature of Entry::define, which lets the constexpr table carry types as plain
// function pointers.
template <class Screen = TestPage, class Root = TestScene>
void define(const TestScenes::Entry& scene) {
    ScreenTable::add<Screen>(scene.screen);
    defineScene<Root>(scene.name, scene.screen);
}

constexpr TestScenes::Entry kScenes[] = {
    {"CharacterViewerScene", "ScreenCharacterViewer", define<>},
    {"TestPlayerScene", "ScreenTestPlayer", define<>},
    {"TransitionTestScene", "ScreenTransitionTest", define<>},
    {"FrameRateScene", "ScreenFrameRate", define<>},
    {"ScreenSampleScene", "ScreenSample", define<ScreenSample>},
    {TestScenes::kScrollSample, "ScreenTabSample", define<ScreenTabSample>},
    {"BannerSample1Scene", "ScreenBannerSample1", define<>},
    {"BannerSample2Scene", "ScreenBannerSample2", define<>},
    {"WebSocketScene", "ScreenWebSocketClient", define<TestPage, WebSocketClient>},
    {"EchoTestScene", "ScreenEchoTest", define<>},
    {"RpcTestScene", "ScreenRpcTest", define<>},
    {"LoadAndTextScene", "ScreenLoadAndText", define<ScreenLoadAndText>},
    {"TrackerTestScene", "ScreenTrackerTest", define<>},
    {"DownloadSampleScene", "ScreenDownloadSample", define<ScreenDownloadSample>},
};

// One of the game's places behind a sample, by the name of its picture.
class Backdrop : public PictureSlot {
public:
    void setPlace(const std::string& name) { show(AppDefine::GetResourceURL_Background(name)); }
};

// The plain home that a sample may have led to leaves its music and the chat running.
class MenuScene : public TestScene {
public:
    using TestScene::TestScene;
    void Initialize() override {
        MySoundManagerScript::Instance().StopBGM();
        ChatManager::Instance().Stop();
    }
};

void registerWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<Backdrop>("Backdrop")
        .with<Image>()
        .attribute("place", &Backdrop::setPlace);
    layouts.registerWidget<LogSheet>("LogSheet")
        .with<Image>()
        .attribute("followsLog", [](LogSheet& sheet, bool follows) {
            // Only true has an effect. Otherwise the sheet shows just what add() is given, which
            // is how WebSocketClient fills its own.
            if (follows) sheet.followLog();
        });

    layouts.registerWidget<CharacterUnitTool>("CharacterUnitTool")
        .attribute("object", &CharacterUnitTool::figureTemplate);
    layouts.registerWidget<SkeletonDataManager>("SkeletonDataManager");

    registerList<TestQmrScroll, QmrListViewCellSample>(layouts, "TestQmrScroll");
    layouts.registerWidget<BannerSample1UIs>("BannerSample1UIs");
    layouts.registerWidget<BannerSample2UIs>("BannerSample2UIs");
    layouts.registerWidget<TransitionTest>("TransitionTest");
    layouts.registerWidget<AE::TestPlayer>("TestPlayer");
    layouts.registerWidget<DownloadAssetBundle>("DownloadAssetBundle");

    layouts.registerWidget<DebugCreate>("DebugCreate")
        .attribute("spawn", [](DebugCreate& creator, TemplatePtr spawned) {
            // Appends, so each further spawn attribute adds a template instead of replacing the
            // last.
            creator.spawnObjects.push_back(std::move(spawned));
        });
    layouts.registerWidget<DebugScreens>("DebugScreens");
    layouts.registerWidget<FPSView>("FPSView").attribute("textasset", &FPSView::textasset);
    layouts.registerWidget<FPSViewer>("FPSViewer").attribute("label", &FPSViewer::text);

    layouts.registerWidget<EchoTest>("EchoTest");
    layouts.registerWidget<RedmineAPI>("RedmineAPI");
    layouts.registerWidget<class2>("class2");
    layouts.registerWidget<loadandtext>("loadandtext");
    layouts.loadStyle("layouts/TestScenes.xml");
}

}  // namespace

std::span<const TestScenes::Entry> TestScenes::all() {
    return kScenes;
}

void TestScenes::install(Feature& feature) {
    registerWidgets(feature.layouts);
    // The menu stays out of kScenes, since OnEnabledScreen() would otherwise look for a button
    // that leads to the menu itself. Its define is null because nothing calls it through the
    // entry.
    define<ScreenTestMenu, MenuScene>({kMenu, "ScreenTestMenu", nullptr});
    for (const Entry& scene : kScenes) scene.define(scene);
    // The screens under the tabs share one type and differ by id alone. They get no scene, as
    // ScreenTabSample's scene is the one that shows them.
    for (int tab = 0; tab < ScreenScrollSample::kTabs; ++tab)
        ScreenTable::add<ScreenScrollSample>(ScreenScrollSample::idOf(tab));
}

// Serves the back button as well as the back key of TestPage, so it tells by the running scene
// where to go.
void TestScenes::leave() {
    SceneManager& scenes = SceneManager::Instance();
    if (Engine::get().scene()->name == kMenu) return scenes.ReturnToTitle();
    scenes.SetScene(kMenu);
}

Routine<> TestScene::AwakeAsync() {
    // On a new device, of several pictures that need the lists of bundles only the first would
    // come.
    co_await until([] {
        return Orvanta::Debug_AssetBundle_FeatureState() !=
               AssetBundlesFeatureState::ListDownoading;
    });
    // Must be done before LoadScreen(), because pictures on the screen may ask for the lists as
    // soon as it is built.
    co_await Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(AssetBundlesSettings::TIMEOUT_SEC);

    ScreenManager& screens = ScreenManager::Instance();
    co_await screens.LoadScreen(mScreen);
    // Stops with the screen's name here, before SetScreen() and page() rely on the screen being
    // there.
    if (!screens.GetScreenBase(mScreen)) throw std::runtime_error("there is no " + mScreen);
    screens.SetScreen(mScreen);

    // Placed under the scene's own object and not under the screen, so it remains when tabs swap
    // screens. The layout must have a Canvas at its root, an object tagged "safe" and a Button.
    Object& back = App::get().layouts.load("layouts/TestSceneBack.xml")->instantiate(object());
    auto& canvas = *back.get<Canvas>();
    canvas.camera = CameraManager::Instance().camera;
    canvas.reference = ResolutionManager::Instance().GetScalerResolution();
    back.findByTag("safe")->add<SetCanvasBounds>();
    // One click is enough: a second during the change of scenes would call leave() again.
    back.find<Button>()->onFirstClick(life(), TestScenes::leave);
}

// Dereferences without a check, so it may be called only once AwakeAsync() has found the screen.
// WebSocketClient::Initialize() depends on that order.
ScreenBase& TestScene::page() const {
    return *ScreenManager::Instance().GetScreenBase(mScreen);
}

void ScreenTestMenu::OnEnabledScreen() {
    // A new row in kScenes also needs a button of the same name in the menu's layout.
    for (const TestScenes::Entry& scene : kScenes) {
        // The handler may keep a reference to the row, since kScenes lives as long as the program.
        // It is tied to shown() because this method runs whenever the screen is enabled, and
        // handlers tied to life() would pile up.
        Binder::as<Button>(scene.name, object().findByName(scene.name)).onClick(shown(), [&scene] {
            SceneManager::Instance().SetScene(scene.name);
        });
    }
    buttonTitle->onFirstClick(shown(), TestScenes::leave);
}

}  // namespace game
