/*
 * Builds the team pages and leads from a slot to the dialog that changes its girl. UpdateList
 * makes one record for each team type; a page's cell then asks the pool for the slots and their
 * girls and fills its slot cells. A tap on a slot opens the dialog with the slot id, the team type
 * and a callback that raises the list's OnCompletedChangeMember.
 */
#include "characters/formation/HenseiUnitViewList.h"

#include "characters/formation/DialogHenseiVessamorKirikae.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void HenseiSlotCell::onStart() {
    mButtonToOrganize->onClick(life(), [this] {
        // Callback and SlotId are read at the tap, so a refilled cell needs no new binding.
        if (mOnClickButtonToOrganize) mOnClickButtonToOrganize(SlotId);
    });
}

void HenseiSlotCell::SetSlotData(const data_HenseiSlotData& slot, HENSEI_TYPE type) {
    SlotId = slot.slotId;
    mHenseiType = type;
    // A slot opens at exactly its release level: with 10, it is locked for a player at level 9 and
    // open at level 10.
    mIsNotReleaseSlot = poolOf<PlayerQueries>().getPlayerLevel() < slot.slotReleaseLevel;
    mNotReleaseBackground->setActive(mIsNotReleaseSlot);
    mTextNoteLevelRelease->object().setActive(mIsNotReleaseSlot);
    mButtonToOrganize->setInteractable(!mIsNotReleaseSlot);
    if (!mIsNotReleaseSlot) return;
    mTextNoteLevelRelease->setText(
        TextManager::instance().GetConbineText("LEVEL_RELEASE_V", {slot.slotReleaseLevel}));
}

void HenseiSlotCell::SetVessamorData(const data_SlotVessamorData& content) {
    const auto& member = content.henseiData;
    // An agent id of "-1" counts as nobody. A locked slot hides its girl even if the pool names
    // one.
    bool isShown = member && member->vessamorData && member->vessamorData->agentId != "-1" &&
                   !mIsNotReleaseSlot;
    mVessamorObject->setActive(isShown);
    mEmptySlotDeco->setActive(!isShown && !mIsNotReleaseSlot);
    mMarkerSpecial->setActive(isShown && member->vessamorData->IsSpecialSkill(mHenseiType));
    if (!isShown) {
        mVessamorImage->show("");
        return showName("-");
    }
    const data_RoomVessamorData& girl = *member->vessamorData;
    showName(girl.Name);
    mTextKakuseiStage->setText(TextManager::instance().GetAwakeStageText(girl.awake));
    gridStar->show(girl.awake);
    showStatusPieces(mListVessamorStatusPiece, girl.status);
    mVessamorImage->UpdateContent(girl.dataId, VessamorImageBase::HENSEI);
}

void HenseiSlotCell::showName(const std::string& name) {
    MarqueeTextController& marquee = *mMarqueeTextController;
    marquee.Initialized(name);
    // IsFit is asked only after the name is handed over. A name that fits is locked in place, a
    // longer one is played.
    marquee.IsFit() ? marquee.Lock() : marquee.Play();
}

void HenseiUnitViewCell::UpdateContent(const HenseiUnitViewCellData& data) {
    const auto& pool = poolOf<FormationQueries>();
    // Kept because openPicker runs later, at a tap, and needs the type and the list.
    mHenseiUnitViewCellData = data;
    auto slots = pool.getHenseiSlotData();
    auto contents = pool.getSlotVessamorData(data.mType);
    // Slots and contents are matched by index, so both must come in the same order, with at least
    // as many contents as slots and no more slots than the page has cells.
    for (size_t i = 0; i < slots.size(); ++i) {
        HenseiSlotCell& cell = *mListHenseiSlot[i];
        // Has to come before SetVessamorData, which reads the lock and the team type stored here.
        // In the other order a girl would be shown by the lock of the former fill.
        cell.SetSlotData(slots[i], data.mType);
        cell.mOnClickButtonToOrganize = [this](int slotId) { openPicker(slotId); };
        cell.SetVessamorData(contents[i]);
    }
}

void HenseiUnitViewCell::openPicker(int slotId) const {
    // Captures a Ref to the list rather than this cell, and raises the signal only if the Ref
    // still holds a list when the dialog calls back.
    auto onChanged = [list = Ref(mHenseiUnitViewCellData.mListscript)] {
        if (list) list->OnCompletedChangeMember.raise();
    };
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogHenseiVessamorKirikae,
        ArgumentDialogHenseiVessamorKirikaeParam{slotId, mHenseiUnitViewCellData.mType, onChanged});
}

void HenseiUnitViewList::UpdateList(std::span<const HENSEI_TYPE> pages, int index,
                                    bool isPositionReset) {
    std::vector<Data> records;
    for (HENSEI_TYPE type : pages) records.push_back({type, this});
    // The page index is the scroll position itself: index 2 gives 2.0. Without isPositionReset the
    // index isn't used.
    if (isPositionReset) Controller().ResetCurrentScrollPosition(static_cast<float>(index));
    SetUpScroll(std::move(records));
}

}  // namespace game
