/*
 * Puts the story parts of the game at the disposal of layouts and screens: one manager, the widget
 * classes that layouts name by string, and three screens. The attributes tie references in a
 * layout to public members of the widget.
 */
#include "story/scenario/ScenarioFeature.h"

#include "engine/scenario/AdvEngine.h"
#include "shell/Feature.h"
#include "story/scenario/CityCustomCommandManager.h"
#include "story/scenario/DroppedStories.h"
#include "story/scenario/ScreenADVViewerMain.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/scenario/ScreenStorySelect.h"
#include "story/scenario/SelectionMaskManager.h"

namespace game {

void installScenarios(const Feature& feature) {
    feature.managers.add<DroppedStories>();

    LayoutLoader& layouts = feature.layouts;
    registerScenarioWidgets(layouts);
    layouts.registerWidget<CityCustomCommandManager>("CityCustomCommandManager");
    layouts.registerWidget<SelectionMaskManager>("SelectionMaskManager")
        .attribute("selection", &SelectionMaskManager::selection)
        .attribute("selctionmask", &SelectionMaskManager::selctionmask);
    // Img_nothingBG is what fillFromTop switches on for an empty list. It is used at every fill,
    // so the layout has to supply it.
    registerList<StorySelectListScript, StorySelectListCell>(layouts, "StorySelectListScript")
        .attribute("Img_nothingBG", &StorySelectListScript::Img_nothingBG);
    registerList<StoryCharaSelectList, StoryCharaSelectListCell>(layouts, "StoryCharaSelectList")
        .attribute("Img_nothingBG", &StoryCharaSelectList::Img_nothingBG);

    SCREEN(ScreenStoryPlayer);
    SCREEN(ScreenStorySelect);
    SCREEN(ScreenADVViewerMain);
}

}  // namespace game
