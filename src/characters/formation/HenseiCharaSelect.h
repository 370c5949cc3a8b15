/*
 * Declares the list from which a girl is chosen for a team slot, with its icon cell and the large
 * view of the choice. Each entry carries a girl, her slot in the team and a pointer back to the
 * list, through which a tapped icon reports its id. The choice is kept only as an id in
 * SelectedCharacterId; the icons' marks and the large view are derived from it whenever UpdateList
 * runs.
 */
#pragma once

#include "base/settings/TemporarilySaved.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "common/icons/VessamorImageBase.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class HenseiCharaSelect;

// MEMBER is a team slot other than the center. NONE covers a girl outside the team as well as the
// removal entry.
enum class HENSEI_CHARA_MEMBER_STATUS { NONE, MEMBER, CENTER };

// A girl to choose, or the entry that empties the slot.
struct HenseiCharaSelectIconCellData {
    std::string mClickExecID;  // her agent id
    bool mIsSelect = false;
    // Empty only in the removal entry, so check it before reading it from a finished list.
    std::optional<data_RoomVessamorData> mVessamorData;
    // The default 0 lights none of the slot marks, which count from 1.
    int mSlotId = 0;  // hers in this team
    HENSEI_TYPE mHenseiType = TYPE_HOUCHI;
    HENSEI_CHARA_MEMBER_STATUS mCharaMemberStatus = HENSEI_CHARA_MEMBER_STATUS::NONE;
    HenseiCharaSelect* mListscript = nullptr;
};

// One icon of the grid.
class HenseiCharaSelectIconCell : public QmrListViewCell<HenseiCharaSelectIconCellData> {
public:
    void UpdateContent(const HenseiCharaSelectIconCellData& entry) override;
    void onStart() override;

private:
    // These three are overwritten by each UpdateContent, so the tap handler, bound once in
    // onStart, acts on the entry shown at that moment.
    std::string mClickExecID = "0";
    bool mIsSelect = false;
    HenseiCharaSelect* mListScript = nullptr;

    CustomButton* mButton;
    VessamorImageBase* mVessamorImage;
    Object *mImageMarkerSelect, *mMarkerSpecial, *mMarkerRemove;
    std::array<Object*, 5> mHenseiMarkObject;
    WIDGETS(mButton, mVessamorImage, mImageMarkerSelect, mMarkerSpecial, mMarkerRemove,
            mHenseiMarkObject)
};

// The chosen girl, large.
class HenseiCharaSelectCell : public Component {
public:
    void SetSelectedVessamorData(const HenseiCharaSelectIconCellData* entry);  // may be null

private:
    VessamorImageBase* mVessamorImage;
    std::array<VessamorStatusPiece*, 4> mListVessamorStatusPiece;
    Object *mVessamorObject, *mNotSelectedText, *mHenseichuMarker, *mSpecialMarker;
    std::array<Object*, 5> mHenseiMarkObject;
    Label *mTextVessamorName, *mTextVessamorLevel, *mTextAwakeStage;
    StarRow* gridStar;
    WIDGETS(mVessamorImage, mListVessamorStatusPiece, mVessamorObject, mNotSelectedText,
            mHenseichuMarker, mSpecialMarker, mHenseiMarkObject, mTextVessamorName,
            mTextVessamorLevel, mTextAwakeStage, gridStar)
};

// All girls of the player's, to choose one for a slot.
class HenseiCharaSelect : public QmrListView<HenseiCharaSelectIconCellData> {
public:
    // Shares SelectedCharacterId with the agent ids, and differs from its initial "0", so "nothing
    // chosen yet" and "empty the slot" stay apart.
    static constexpr const char* REMOVE_SLOT_VESSAMOR_ID = "-1";

    Ref<HenseiCharaSelectCell> mHenseiCharaSelectCell;  // from the layout
    std::string SelectedCharacterId = "0";
    // Carries the new id, which SelectedCharacterId already holds by then.
    Signal<std::string> OnChangeSelectChara;

    void UpdateList(HENSEI_TYPE type, int slotId, VESSAMOR_SORT_TYPE sortType,
                    SORT_ORDER sortOrder);
    void ChangeSelectChara(const std::string& selectId);
    HENSEI_CHARA_MEMBER_STATUS getSelectCharaMemberStatus() const;
    static void SortHenseiCharaList(std::vector<Data>& girls, VESSAMOR_SORT_TYPE sortType,
                                    SORT_ORDER sortOrder);

private:
    const Data* selected() const;
};

}  // namespace game
