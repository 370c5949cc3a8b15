#pragma once

#include <functional>
#include <string>

#include "base/settings/TemporarilySaved.h"
#include "characters/training/ArgumentDialogVessamorIkuseiExecutionParam.h"
#include "characters/widgets/StatusWidgets.h"
#include "common/icons/VessamorImageBase.h"
#include "shell/lists/QmrListView.h"

namespace game {

class IkuseiCharaSelect;

struct IkuseiCharaSelectIconCellData {
    data_RoomVessamorData mVessamorData;  // with what she wears
    IKUSEI_TYPE mIkuseiType = IKUSEI_TYPE::IKUSEI;
    bool mIsSelect = false;
    bool mIsAtLimit = false;         // of that kind of growth
    bool mIsAwakeAvailable = false;  // only among those to awaken
    IkuseiCharaSelect* mListscript = nullptr;
};

// A girl to train or to awaken; grey when she can't be.
class IkuseiCharaSelectIconCell : public QmrListViewCell<IkuseiCharaSelectIconCellData> {
public:
    void onStart() override;
    void UpdateContent(const IkuseiCharaSelectIconCellData& entry) override;

private:
    VessamorImageBase* mVessamorImage;
    Image *mImageMemberMarker, *mImageSpecialMarker;
    Object *mImageMarkerSelect, *mAttentionMarker, *mIkuseiLimitText, *mKakuseiLimitText;
    WIDGETS(mVessamorImage, mImageMemberMarker, mImageSpecialMarker, mImageMarkerSelect,
            mAttentionMarker, mIkuseiLimitText, mKakuseiLimitText)

    std::string mClickExecID;  // her agent id
    IkuseiCharaSelect* mListScript = nullptr;
    bool mTakesTaps = false;
};

// The chosen girl, large.
class IkuseiSlotCell : public Component {
public:
    void SetSelectedVessamorData(const IkuseiCharaSelectIconCellData* entry);  // null: nobody

private:
    VessamorImageBase* mVessamorImage;
    std::array<VessamorStatusPiece*, 4> mListVessamorStatusPiece;
    Object *mVessamorObject, *mNotSelectedText, *mSelectingMarker, *mHenseiMarker, *mSpecialMarker;
    Label *mTextVessamorLevel, *mTextAwakeStage;
    WIDGETS(mVessamorImage, mListVessamorStatusPiece, mVessamorObject, mNotSelectedText,
            mSelectingMarker, mHenseiMarker, mSpecialMarker, mTextVessamorLevel, mTextAwakeStage)
};

// All of the player's girls, of whom one is chosen to grow.
class IkuseiCharaSelect : public QmrListView<IkuseiCharaSelectIconCellData> {
public:
    static constexpr const char* DEFAULT_CHARACTER_ID = "0";  // nobody

    IKUSEI_TYPE IkuseiType = IKUSEI_TYPE::IKUSEI;
    std::string SelectedCharacterId = DEFAULT_CHARACTER_ID;
    std::function<void(const std::string& agentId)> ChangeSelectChara;  // one was tapped

    void Initialize() { SelectedCharacterId = DEFAULT_CHARACTER_ID; }
    // With isFirst, those who can be awakened now come before all others.
    void DataListSet(VESSAMOR_SORT_TYPE type, SORT_ORDER order, bool isFirst);
    static void SortIkuseiCharaList(std::vector<Data>& list, VESSAMOR_SORT_TYPE type,
                                    SORT_ORDER order, bool isFirst);
    const IkuseiCharaSelectIconCellData* GetIkuseiVessamorData(const std::string& agentId) const;
    std::string GetDefaultSelectingCharacterId() const;  // the first who can still grow
};

}  // namespace game
