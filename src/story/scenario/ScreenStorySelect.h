#pragma once

#include <cstdint>

#include "pool/story/StoryQueries.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"
#include "story/scenario/StorySelectLists.h"

namespace game {

// With it, story select can open on one girl's memories.
struct ScreenStorySelectInitParam {
    static constexpr int32_t INITVIEWMODE_NONE = 0, INITVIEWMODE_VESSAMORSELECTED = 1;
    int32_t initViewMode = INITVIEWMODE_NONE;
    int32_t initViewParam = 0;  // her master id
};

// Where stories are read again: the main one by its chapters, and the memories of each girl.
class ScreenStorySelect : public ScreenBase {
public:
    using STORYSELECT_FILTER_TYPE = StoryQueries::STORYSELECT_FILTER_TYPE;
    static constexpr int SCENARIOMODE1_MAINSCENARIO = 0, SCENARIOMODE1_VESSAMORMEMORY = 1;

    void Initialize() override { mode1ToggleGroup->Initialize(SCENARIOMODE1_MAINSCENARIO); }
    void OnEnabledScreen() override;
    void OnBackKey() override;

    void SetFilter(STORYSELECT_FILTER_TYPE filter);
    void SetMode1(int mode);  // with its chapters, or its girls
    void ChapterSelectEventReceive(int32_t chapter);
    void PlayAdventureEventReceive(int32_t scenario_id);
    void sendAdventureOpen() { PlayAdventureEventReceive(selectOpenScenarioDataID); }
    void UpdateList();

private:
    void UpdateScenarioSelectTitle();
    void OnCharaTap();
    void OnAdventureOpenComplete();
    void OnEndScenario() { UpdateList(); }

    CustomButton *btn_Back, *btn_MainScenario, *btn_VessamorMemory,
        *btn_ScenarioSelectTitleBackChara;
    CustomToggleGroup* mode1ToggleGroup;
    Object *imageMarker_MainScenario, *imageMarker_VessamorMemory, *image_ScenarioSelect,
        *image_VessamorSelect;
    StorySelectListScript* listScriptMainScenario;
    StoryCharaSelectList* listScriptVessamorMemoryChara;
    PictureSlot* image_ScenarioSelectTitleBack;
    VessamorImageBase* image_ScenarioSelectTitleBackChara;
    Label* text_ScenarioSelectTitle;
    WIDGETS(btn_Back, btn_MainScenario, btn_VessamorMemory, btn_ScenarioSelectTitleBackChara,
            mode1ToggleGroup, imageMarker_MainScenario, imageMarker_VessamorMemory,
            image_ScenarioSelect, image_VessamorSelect, listScriptMainScenario,
            listScriptVessamorMemoryChara, image_ScenarioSelectTitleBack,
            image_ScenarioSelectTitleBackChara, text_ScenarioSelectTitle)

    STORYSELECT_FILTER_TYPE filtertype = StoryQueries::TYPE_READED;
    int ScenarioMode1 = SCENARIOMODE1_MAINSCENARIO;  // the tab
    bool chapterChoiceMode = true;                   // false: the scenes of one of them show
    int32_t selectedchapterOrCharaID = 0;
    int32_t selectOpenScenarioDataID = -1;
};

}  // namespace game
