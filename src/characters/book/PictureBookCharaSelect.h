#pragma once

#include <vector>

#include "characters/widgets/StarRow.h"
#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"

namespace game {

enum BOOK_FILTER_TYPE { ALL_VESSAMOR, ONLY_RELEASED };

struct PictureBookCharaSelectIconCellData {
    enum PICTUREBOOK_ICON_STATUS { NOT_RELEASE, RELEASED };

    int32_t mDataId = 0;
    int32_t mHavePiecesNum = 0, mNeedPiecesNum = 999;
    int32_t mAwakeCount = 0;
    PICTUREBOOK_ICON_STATUS mBookIconStatus = NOT_RELEASE;
};

// A girl in the picture book, with her stars and pieces. A tap tells more of her.
class PictureBookCharaSelectIconCell : public QmrListViewCell<PictureBookCharaSelectIconCellData> {
public:
    void onStart() override;
    void UpdateContent(const PictureBookCharaSelectIconCellData& girl) override;

private:
    VessamorImageBase* mVessamorImage;
    Label *mTextCurrentNum, *mTextSlash, *mTextAwakenNeedNum;
    Object *mImageLock, *rectTransformProgress;
    StarRow* gridStar;
    WIDGETS(mVessamorImage, mTextCurrentNum, mTextSlash, mTextAwakenNeedNum, mImageLock,
            rectTransformProgress, gridStar)

    int32_t mClickExecID = 0;  // her master id
};

// Everybody whom the picture book lists, in the order of the master data.
class PictureBookCharaSelect : public QmrListView<PictureBookCharaSelectIconCellData> {
public:
    // Those whom one of the filters admits; without any, all.
    void DataListSet(const std::vector<BOOK_FILTER_TYPE>& filters);
    void UpdateList(const std::vector<BOOK_FILTER_TYPE>& filters) { DataListSet(filters); }
};

}  // namespace game
