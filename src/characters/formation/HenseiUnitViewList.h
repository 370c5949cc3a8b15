/*
 * Declares a pager with one page for each team and five slot cells on a page. A page's record
 * holds just the team type and a pointer to the list, and the page reads slots and girls from the
 * pool when it is filled. Taps travel up through a callback that the page puts into its slot
 * cells, and a finished change comes back through the list's signal.
 */
#pragma once

#include "characters/widgets/CharacterPager.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "common/icons/VessamorImageBase.h"
#include "pool/characters/FormationQueries.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/MarqueeText.h"

namespace game {

class HenseiUnitViewList;

// One of a team's five places: with a girl, empty, or locked.
class HenseiSlotCell : public Component {
public:
    // Set anew each time the page is filled. Without it a tap does nothing.
    std::function<void(int slotId)> mOnClickButtonToOrganize;

    void SetSlotData(const data_HenseiSlotData& slot, HENSEI_TYPE type);
    void SetVessamorData(const data_SlotVessamorData& content);  // after the slot's
    void onStart() override;

private:
    void showName(const std::string& name);

    int SlotId = 0;
    HENSEI_TYPE mHenseiType = TYPE_HOUCHI;
    // Written by SetSlotData and read by SetVessamorData, so a stale value would show or hide the
    // wrong girl.
    bool mIsNotReleaseSlot = false;

    VessamorImageBase* mVessamorImage;
    std::array<VessamorStatusPiece*, 4> mListVessamorStatusPiece;
    Label *mTextNoteLevelRelease, *mTextKakuseiStage;
    StarRow* gridStar;
    CustomButton* mButtonToOrganize;
    Object *mVessamorObject, *mEmptySlotDeco, *mNotReleaseBackground, *mMarkerSpecial;
    MarqueeTextController* mMarqueeTextController;
    WIDGETS(mVessamorImage, mListVessamorStatusPiece, mTextNoteLevelRelease, mTextKakuseiStage,
            gridStar, mButtonToOrganize, mVessamorObject, mEmptySlotDeco, mNotReleaseBackground,
            mMarkerSpecial, mMarqueeTextController)
};

struct HenseiUnitViewCellData {
    HENSEI_TYPE mType = TYPE_HOUCHI;
    // Not owned; its signal is raised when a change of member is done.
    HenseiUnitViewList* mListscript = nullptr;
};

// The page of one team.
class HenseiUnitViewCell : public QmrListViewCell<HenseiUnitViewCellData> {
public:
    void UpdateContent(const HenseiUnitViewCellData& data) override;

private:
    void openPicker(int slotId) const;

    HenseiUnitViewCellData mHenseiUnitViewCellData;

    std::array<HenseiSlotCell*, 5> mListHenseiSlot;  // slots 1 to 5
    WIDGETS(mListHenseiSlot)
};

// The teams, a page each.
class HenseiUnitViewList : public CharacterPager<HenseiUnitViewCellData> {
public:
    // Raised by the callback given to the dialog. A listener can then call UpdateList to fill the
    // pages again.
    Signal<> OnCompletedChangeMember;

    void UpdateList(std::span<const HENSEI_TYPE> pages, int index, bool isPositionReset);
};

}  // namespace game
