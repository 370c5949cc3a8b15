/*
 * Lets the player choose a story in two steps, under two tabs. ScenarioMode1 holds the tab,
 * chapterChoiceMode the step and selectedchapterOrCharaID the choice made; UpdateList draws the
 * screen from these three and the filter. Cells don't call the screen but publish events, whose
 * handlers change that state and redraw or open the story. The callback given to the story redraws
 * once more, so that its read marks are fresh.
 */
#include "story/scenario/ScreenStorySelect.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/display/FadeManager.h"
#include "shell/display/InputLock.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {
namespace {

// The number alone serves follow as a sign of change; which scene opened isn't kept.
auto countOpenScenes() {
    const auto& pool = poolOf<StoryQueries>();
    return std::ranges::count_if(
        pool.getScenarioStaticDataListAll(),
        [&](const data::SD_Scenario& scene) { return pool.isOpenedScenario(scene); });
}

}  // namespace

void ScreenStorySelect::OnEnabledScreen() {
    filtertype = StoryQueries::TYPE_READED;
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    btn_Back->onClick(shown(), [this] { OnBackKey(); });
    btn_MainScenario->onClick(shown(), [this] { SetMode1(SCENARIOMODE1_MAINSCENARIO); });
    btn_VessamorMemory->onClick(shown(), [this] { SetMode1(SCENARIOMODE1_VESSAMORMEMORY); });
    btn_ScenarioSelectTitleBackChara->onClick(shown(), [this] { OnCharaTap(); });
    receive<ChapterSelectEvent>(
        shown(), [this](const auto& event) { ChapterSelectEventReceive(event.chapterid); });
    receive<PlayAdventureEvent>(
        shown(), [this](const auto& event) { PlayAdventureEventReceive(event.scenarioid); });

    // A live that ends while the list is open may have beaten a boss.
    follow(shown(), countOpenScenes, [this](auto) {
        // The refill has to work on the list on show. UpdateList keeps image_VessamorSelect active
        // just while the girls are listed; chapters and scenes share the other list.
        QmrListViewBase* list = listScriptMainScenario;
        if (image_VessamorSelect->isActiveSelf()) list = listScriptVessamorMemoryChara;
        refillInPlace(*list, [this] { UpdateList(); });
    });

    const auto* first = argument<ScreenStorySelectInitParam>();
    bool isForOneGirl =
        first && first->initViewMode == ScreenStorySelectInitParam::INITVIEWMODE_VESSAMORSELECTED;
    SetMode1(isForOneGirl ? SCENARIOMODE1_VESSAMORMEMORY : SCENARIOMODE1_MAINSCENARIO);
    // Comes after SetMode1, which would otherwise set chapterChoiceMode back to true. With
    // INITVIEWMODE_VESSAMORSELECTED and initViewParam 7, the memories tab is set first and then
    // the scenes of girl 7 replace the list of girls.
    if (isForOneGirl) ChapterSelectEventReceive(first->initViewParam);
}

// Has an effect on lists of scenes only; chapters and girls are listed without a filter.
void ScreenStorySelect::SetFilter(STORYSELECT_FILTER_TYPE filter) {
    filtertype = filter;
    UpdateList();
}

// Returns to the first step even if the tab stays the same, which is what OnBackKey relies on. The
// state must be set before UpdateList reads it.
void ScreenStorySelect::SetMode1(int mode) {
    ScenarioMode1 = mode;
    mode1ToggleGroup->SetToggleOn(mode);
    chapterChoiceMode = true;
    UpdateList();
}

// The id is a chapter's or a girl's, depending on ScenarioMode1, so the tab has to be right before
// this is called.
void ScreenStorySelect::ChapterSelectEventReceive(int32_t chapter) {
    selectedchapterOrCharaID = chapter;
    chapterChoiceMode = false;
    UpdateList();
}

void ScreenStorySelect::UpdateList() {
    const auto& pool = poolOf<StoryQueries>();
    // Both markers are renewed before the mode is looked at, so each tab shows unread stories of
    // the other.
    imageMarker_MainScenario->setActive(pool.IsScenarioChapterListUnRead());
    imageMarker_VessamorMemory->setActive(pool.IsScenarioVessamorCharaListUnRead());
    bool isMemory = ScenarioMode1 == SCENARIOMODE1_VESSAMORMEMORY;
    if (!isMemory && ScenarioMode1 != SCENARIOMODE1_MAINSCENARIO) return;

    // Only the memories tab in its first step shows girls. A chosen girl's scenes appear in the
    // same list as the main story's chapters and scenes, under the title that is set below.
    bool showsGirls = isMemory && chapterChoiceMode;
    image_ScenarioSelect->setActive(!showsGirls);
    image_VessamorSelect->setActive(showsGirls);
    if (showsGirls) return listScriptVessamorMemoryChara->DataListSet();

    UpdateScenarioSelectTitle();
    if (isMemory) {
        listScriptMainScenario->DataListSetForVessamorMemory(filtertype, selectedchapterOrCharaID);
    } else if (chapterChoiceMode) {
        listScriptMainScenario->DataListSetForMainChapter();
    } else {
        listScriptMainScenario->DataListSetForMainScenario(filtertype, selectedchapterOrCharaID);
    }
}

// Background and portrait start empty and are filled only from a row that is found. An empty
// background becomes the usual one, and an empty portrait hides the portrait's button. That is so
// for the whole main tab, so OnCharaTap finds a girl's id in the selection.
void ScreenStorySelect::UpdateScenarioSelectTitle() {
    constexpr const char* kUsualBackground = "20_0001_1";
    std::string background, portrait;
    if (ScenarioMode1 == SCENARIOMODE1_VESSAMORMEMORY) {
        if (const auto* girl = poolOf<PlayerQueries>().getSDAgentData(selectedchapterOrCharaID)) {
            background = girl->scenario_bg_gra_asset_id;
            portrait = girl->scenario_gra_asset_id;
            text_ScenarioSelectTitle->setText(girl->name);
        }
    } else if (chapterChoiceMode) {
        text_ScenarioSelectTitle->setText(
            TextManager::instance().Get("STORYSELECT_MODE1_MAINSCENARIO"));
    } else if (const auto* chapter =
                   poolOf<StoryQueries>().getScenarioChapterStaticData(selectedchapterOrCharaID)) {
        background = chapter->bgimage;
        text_ScenarioSelectTitle->setText(chapter->title);
    }
    image_ScenarioSelectTitleBack->show(AppDefine::GetResourceURL_StorySelectTitleBackGraphic(
        background.empty() ? kUsualBackground : background));
    btn_ScenarioSelectTitleBackChara->object().setActive(!portrait.empty());
    if (portrait.empty()) return;
    image_ScenarioSelectTitleBackChara->UpdateContentByPath(
        AppDefine::GetResourceURL_StorySelectTitleBackCharaGraphic(portrait));
}

void ScreenStorySelect::OnCharaTap() {
    // Without a record of her there is nothing to show, and the tap does nothing.
    const auto& girl = poolOf<CharacterQueries>().getAgentrecData(selectedchapterOrCharaID);
    if (!girl) return;
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogVessamorDetail,
        ArgumentDialogVessamorDetailParam{selectedchapterOrCharaID, girl});
}

// Drops ids that have no row. OnAdventureOpenComplete looks up the same id and uses the row
// unasked, so it must be reached through here.
void ScreenStorySelect::PlayAdventureEventReceive(int32_t scenario_id) {
    if (!poolOf<StoryQueries>().getSDScenarioData(scenario_id)) return;
    selectOpenScenarioDataID = scenario_id;
    OnAdventureOpenComplete();
}

void ScreenStorySelect::OnAdventureOpenComplete() {
    if (!InputLock::isHeld()) FadeManager::Instance().ScreenBaseMaskEnable(false);
    const auto* row = poolOf<StoryQueries>().getSDScenarioData(selectOpenScenarioDataID);
    // The story may end after this screen has gone; whileThere ties the call to the screen's
    // existence.
    auto onEnd = whileThere(this, [this] { OnEndScenario(); });
    ScreenManager::Instance().AddScreen(ScreenName::Adventure,
                                        StoryPlayParams{row->adventure_id, onEnd});
}

// From the scenes it goes back to the chapters or girls of the same tab, and from those to the Etc
// screen.
void ScreenStorySelect::OnBackKey() {
    chapterChoiceMode ? ScreenManager::Instance().ChangeScreen(ScreenName::Etc)
                      : SetMode1(ScenarioMode1);
}

}  // namespace game
