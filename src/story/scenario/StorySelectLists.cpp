/*
 * Turns the answers of the story queries into cells and shows them in two lists. Each fill gathers
 * cells in the order of the query and hands them to fillFromTop, which numbers and shows them. A
 * tapped cell publishes an event with its id, so the lists know nothing of the screen that
 * listens.
 */
#include "story/scenario/StorySelectLists.h"

#include "pool/player/PlayerQueries.h"
#include "pool/story/StoryQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

template <class List>
void fillFromTop(List& list, std::vector<typename List::Data> cells) {
    int32_t place = 0;
    // Numbers run from 0 in list order, whatever Num held before. Three cells get 0, 1 and 2,
    // which a story cell shows as 1, 2 and 3.
    for (auto& cell : cells) cell.Num = place++;
    // Must come before the move, after which cells can't be relied on to tell whether there were
    // any.
    list.Img_nothingBG->setActive(cells.empty());
    list.showFromTop(std::move(cells));
}

}  // namespace

void StorySelectListCell::UpdateContent(const StorySelectListCellData& entry) {
    // The button itself is switched off for a locked entry, so it can't publish an event.
    image_MainBack->object().setActive(entry.openedFlag);
    image_LockBack->setActive(!entry.openedFlag);
    image_NewMarker->setActive(entry.openedFlag && !entry.readedFlag);
    text_Number->setText(std::to_string(entry.Num + 1));
    text_MainTitle->setText(entry.TitleName);
    text_LockMessage->setText(entry.LockMessage);
    // A cell can be given new content; without this, the tap of its former entry would be
    // published too.
    mTaps.clear();
    // Id and mode are copied, as entry is only a reference and the tap comes later.
    image_MainBack->onClick(mTaps, [id = entry.scenario_id, isChapter = entry.chapterMode] {
        isChapter ? publish(ChapterSelectEvent{id}) : publish(PlayAdventureEvent{id});
    });
}

void StorySelectListScript::DataListSetForMainChapter() {
    std::vector<StorySelectListCellData> cells;
    for (const ChapterListData& chapter : poolOf<StoryQueries>().getScenarioChapterList()) {
        // scenario_id holds the chapter's id here; chapterMode makes the tap choose a chapter and
        // not play a scene.
        cells.push_back({.scenario_id = chapter.chapter_id,
                         .chapterMode = true,
                         .TitleName = chapter.staticdata->title,
                         .readedFlag = chapter.readedFlag,
                         .openedFlag = chapter.openedFlag});
    }
    fillFromTop(*this, std::move(cells));
}

void StorySelectListScript::DataListSetForMainScenario(int filter, int32_t chapter) {
    std::vector<StorySelectListCellData> cells;
    for (const AdventureListData& scene : poolOf<StoryQueries>().getScenarioAdventureListWithFilter(
             static_cast<StoryQueries::STORYSELECT_FILTER_TYPE>(filter), chapter)) {
        const data::SD_Scenario& row = *scene.staticdata;
        cells.push_back({.scenario_id = scene.scenario_id,
                         .filter = filter,
                         .TitleName = row.title,
                         .LockMessage = TextManager::instance().getStoryLockMessageByLockStatus(
                             row.lock_type, row.lock_value_text),
                         .readedFlag = scene.readedFlag,
                         .openedFlag = scene.openedFlag});
    }
    fillFromTop(*this, std::move(cells));
}

void StoryCharaSelectListCell::UpdateContent(const StoryCharaSelectListCellData& entry) {
    const data::SD_Agent* girl = poolOf<PlayerQueries>().getSDAgentData(entry.agent_id);
    // A girl without a master row gets an empty name, and the rest of her cell is still filled.
    mName->setText(girl ? girl->name : "");
    mAttentionMarker->setActive(entry.openedFlag && !entry.readedFlag);
    mVessamorImage->UpdateContent(entry.agent_id, VessamorImageBase::ICON);
    mTaps.clear();
    // The same event as a chapter's; the screen's tab tells the two apart.
    mButton->onClick(mTaps, [id = entry.agent_id] { publish(ChapterSelectEvent{id}); });
}

void StoryCharaSelectList::DataListSet() {
    std::vector<StoryCharaSelectListCellData> cells;
    for (const auto& girl : poolOf<StoryQueries>().getScenarioVessamorCharaListData())
        cells.push_back({0, girl.agent_id, girl.readedFlag, girl.openedFlag});
    fillFromTop(*this, std::move(cells));
}

}  // namespace game
