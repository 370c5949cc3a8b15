#pragma once

#include "engine/ui/Label.h"
#include "pool/characters/VoiceQueries.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct PictureBookVoiceCellData {
    int32_t mAgentDataId = 0;
    data_VessamorPictureBookVoiceData mDataVoice;
};

// One of her lines: a tap plays it, or tells what unlocks it.
class PictureBookVoiceCell : public QmrListViewCell<PictureBookVoiceCellData> {
public:
    void onStart() override;
    void UpdateContent(const PictureBookVoiceCellData& line) override;

private:
    void tapped() const;

    Label* mTextVoiceTitle;
    Object* mLockObject;
    WIDGETS(mTextVoiceTitle, mLockObject)

    PictureBookVoiceCellData mCellData;
};

// All that a girl says, by the numbers of her lines.
class PictureBookVoiceList : public QmrListView<PictureBookVoiceCellData> {
public:
    void DataListSet(int32_t charaId);
    void UpdateList(int32_t charaId) { DataListSet(charaId); }
};

}  // namespace game
