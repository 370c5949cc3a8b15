/*
 * Sets up the development tools beside the game and gives them an object of their own with a
 * camera. installTools prepares resources, widgets and style before the tools that take the
 * feature; later, addSheet builds layouts below that object, drawn by its camera.
 */
#include "devtools/DevelopmentTools.h"

#include "app/ApplicationManager.h"
#include "devtools/panel/DebugPanel.h"
#include "devtools/reporter/IssueReporter.h"
#include "devtools/scenes/TestScenes.h"
#include "devtools/widgets/BackKeyTarget.h"
#include "devtools/widgets/DropDown.h"
#include "engine/ui/Canvas.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/Feature.h"
#include "shell/screens/SceneBase.h"

namespace game {

void installTools(Boot& boot) {
    App& app = boot.app;
    // Must come before the tools' style and layouts are loaded, as those are found in this folder.
    app.resources.addFolder(App::besideProgram("tools"));
    Object& tools = app.engine.root().add("DevelopmentTools");
    ApplicationManager::Instance().debugdontdestroy.push_back(&tools);
    ApplicationManager::Instance().backkey->takenByTools = BackKeyTarget::takeBackKey;
    // One above the dialogs' camera, so that the tools are drawn over them.
    tools.add<Camera>().depth = CameraManager::Instance().dialogcamera->depth + 1;
    tools.add<DevelopmentTools>();

    Feature feature{app.layouts, tools};
    feature.layouts.registerWidget<DropDown>("DropDown").extends<CustomButton>();
    app.layouts.loadStyle("tool_style.xml");
    TestScenes::install(feature);
    QY::IssueReporter::install(feature);
    DebugPanel::install();
}

int DevelopmentTools::buildIndexOf(const std::string& scene) {
    // The order is the result: the game's scenes are 0 to 2, the test menu is 3 and the first test
    // scene is 4.
    std::vector<std::string> scenes{SceneName::INITIALIZE, SceneName::TITLE, SceneName::MAIN,
                                    TestScenes::kMenu};
    for (const TestScenes::Entry& test : TestScenes::all()) scenes.push_back(test.name);
    auto found = std::ranges::find(scenes, scene);
    return found == scenes.end() ? -1 : static_cast<int>(found - scenes.begin());
}

Object& DevelopmentTools::addSheet(const std::string& layout) {
    TemplatePtr sheet = App::get().layouts.load("layouts/" + layout + ".xml");
    return sheet->instantiate(object(), [&](Object& root) {
        root.name = layout;
        auto& canvas = *root.get<Canvas>();
        // The camera that installTools added to this same object.
        canvas.camera = object().get<Camera>();
        canvas.reference = ResolutionManager::Instance().GetScalerResolution();
        // Optional: a layout without this tag gets no bounds.
        if (Object* safe = root.findByTag("safe")) safe->add<SetCanvasBounds>();
    });
}

}  // namespace game
