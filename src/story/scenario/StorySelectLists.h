#pragma once

#include <cstdint>
#include <string>

#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

// The two lists of story select, and what their cells tell it.
namespace game {

struct ChapterSelectEvent {
    int32_t chapterid;  // among the memories, a girl's master id
};
struct PlayAdventureEvent {
    int32_t scenarioid;  // of its row
};

struct StorySelectListCellData {
    int32_t Num = 0;
    int32_t scenario_id = 0;  // of a chapter, its own id
    int32_t filter = 0;
    bool chapterMode = false;
    std::string TitleName, LockMessage;
    bool readedFlag = true, openedFlag = false;
};

// A chapter, or a scene with its title or with why it is locked.
class StorySelectListCell : public QmrListViewCell<StorySelectListCellData> {
public:
    void UpdateContent(const StorySelectListCellData& entry) override;

private:
    CustomButton* image_MainBack;
    Object *image_LockBack, *image_NewMarker;
    Label *text_MainTitle, *text_LockMessage, *text_Number;
    WIDGETS(image_MainBack, image_LockBack, image_NewMarker, text_MainTitle, text_LockMessage,
            text_Number)
    Bag mTaps;
};

// The chapters, or the scenes of one chapter or one girl.
class StorySelectListScript : public QmrListView<StorySelectListCellData> {
public:
    Ref<Object> Img_nothingBG;

    void DataListSetForMainChapter();
    void DataListSetForMainScenario(int filter, int32_t chapter);
    // The ids of chapters and girls never meet, so that one question serves both.
    void DataListSetForVessamorMemory(int filter, int32_t chapter) {
        DataListSetForMainScenario(filter, chapter);
    }
};

struct StoryCharaSelectListCellData {
    int32_t Num = 0, agent_id = 0;
    bool readedFlag = true, openedFlag = false;
};

// A girl who has something to remember.
class StoryCharaSelectListCell : public QmrListViewCell<StoryCharaSelectListCellData> {
public:
    void UpdateContent(const StoryCharaSelectListCellData& entry) override;

private:
    CustomButton* mButton;
    VessamorImageBase* mVessamorImage;
    Object* mAttentionMarker;
    Label* mName;
    WIDGETS(mButton, mVessamorImage, mAttentionMarker, mName)
    Bag mTaps;
};

// All of those.
class StoryCharaSelectList : public QmrListView<StoryCharaSelectListCellData> {
public:
    Ref<Object> Img_nothingBG;

    void DataListSet();
    void UpdateList() { DataListSet(); }
};

}  // namespace game
