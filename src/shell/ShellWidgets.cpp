/*
 * Teaches the layout loader the game's own elements. A registration ties an element's name to a
 * component class, or to a function that adds the component, and its attributes to members of that
 * class. The names are strings apart from the C++ ones, so a member can be renamed without
 * touching a layout, while changing a string breaks the layouts that use it.
 */
#include "shell/ShellWidgets.h"

#include "engine/layout/LayoutLoader.h"
#include "engine/ui/Canvas.h"
#include "shell/display/FadeManager.h"
#include "shell/display/SortingLayerName.h"
#include "shell/screens/ScreenParts.h"
#include "shell/text/TextLocalizer.h"
#include "shell/web/WebView.h"
#include "shell/widgets/ButtonSetting.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/CustomToggle.h"
#include "shell/widgets/NumberStepper.h"
#include "shell/widgets/OnOffMarker.h"
#include "shell/widgets/WaitingSign.h"

namespace game {
namespace {

Canvas& addSheet(Object& object) {
    auto& canvas = object.add<Canvas>();
    // Only a starting value: the "layer" attribute registered for Screen writes to the same
    // member.
    canvas.sortingLayer = SortingLayerName::SCREEN;
    return canvas;
}

// A template because the member pointers have to name the concrete class; it serves toggles that
// have both members.
template <class Toggle>
void registerToggle(LayoutLoader& layouts, const char* name) {
    layouts.registerWidget<Toggle>(name)
        .attribute("onbutton", &Toggle::onbutton)
        .attribute("button", &Toggle::button);
}

}  // namespace

void registerShellWidgets(LayoutLoader& layouts) {
    // The element is called Screen, yet its attributes belong to Canvas, as that is what addSheet
    // returns.
    layouts.registerWidget("Screen", addSheet)
        .attribute("layer", &Canvas::sortingLayer)
        .attribute("order", &Canvas::order);
    layouts.registerExtra<ScreenParts>()
        .attribute("renderers", &ScreenParts::renderers)
        .attribute("open", &ScreenParts::open)
        .attribute("close", &ScreenParts::close);
    layouts.registerExtra<TextLocalizer>().attribute("localize", &TextLocalizer::LocalizeTextKey);
    layouts.registerWidget<CustomButton>("CustomButton")
        .extends<Button>()
        .attribute("seid", &CustomButton::seid)
        .attribute("useSE", &CustomButton::useSE);
    layouts.registerWidget<CustomToggle>("CustomToggle")
        .with<CustomButton>()
        .attribute("onbutton", &CustomToggle::onbutton);
    layouts.registerWidget<CustomToggleGroup>("CustomToggleGroup");
    registerToggle<CustomToggle_UseButton>(layouts, "CustomToggle_UseButton");
    registerToggle<CustomToggle_UseCustomButton>(layouts, "CustomToggle_UseCustomButton");
    layouts.registerWidget<ButtonSetting>("ButtonSetting")
        .attribute("button", &ButtonSetting::button)
        .attribute("text", &ButtonSetting::text)
        .attribute("textid", &ButtonSetting::textid);
    // Here the names differ: "on" fills OnObject and "off" fills OffObject.
    layouts.registerWidget<OnOffMarker>("OnOffMarker")
        .attribute("on", &OnOffMarker::OnObject)
        .attribute("off", &OnOffMarker::OffObject);
    // From here on the name alone is registered, with no attributes.
    layouts.registerWidget<NumberStepper>("NumberStepper");
    layouts.registerWidget<FadeManager>("FadeManager");
    layouts.registerWidget<WaitingSign>("WaitingSign");
    layouts.registerWidget<WebView>("WebView");
}

}  // namespace game
