/*
 * Shows a girl's jewel slots and opens the fitting dialog for a tapped one. Reload makes the cells
 * it needs, describes each slot from the pool and passes the result to SetData, which picks the
 * objects to show. A change made in the selection dialog returns through the callback in the
 * slot's data to OnChangeEquipJewel and from there to the page.
 */
#include "equipment/jewels/JewelSlots.h"

#include "equipment/jewels/ArgumentDialogEquipJewelSelectParam.h"
#include "pool/equipment/JewelQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

using Slot = JewelSetSlotCellData;

void JewelSetSlotCell::onStart() {
    mSlotButton->onClick(life(), [this] { OnClickedSlotButton(); });
}

void JewelSetSlotCell::SetData(Slot data) {
    // The data is kept whole because a later tap needs the slot, the girl and the callback from
    // it.
    mData = std::move(data);
    bool isOccupied = mData.mSlotStatus == Slot::OCCUPIED;
    bool isLocked = mData.mSlotStatus == Slot::NOT_OPENED;
    mMarkerObject->setActive(isOccupied && mData.mIsMarker);
    mFreeSlotObject->setActive(mData.mSlotStatus == Slot::FREE);
    // A free and an occupied slot both count as open; the marker needs an occupied one besides its
    // flag.
    mOpenSlotObject->setActive(!isLocked);
    mNotOpenSlotObject->setActive(isLocked);
    mItemIcon->object().setActive(isOccupied);
    if (isLocked) {
        mTextReleaseLevel->setText(
            TextManager::instance().GetConbineText("RELEASE_SLOT_BY_VIP_V", {mData.mOpenedLevel}));
    }
    if (isOccupied) {
        mItemIcon->UpdateContent(std::to_string(mData.mJewelId), 1,
                                 CityIconCellBase::ICONDISPLAYPATTERN_ICONONLY);
    }
}

void JewelSetSlotCell::OnClickedSlotButton() {
    // A locked slot leads to an explanation instead of the selection. Free and occupied slots open
    // the same dialog, which can also empty the slot.
    if (mData.mSlotStatus == Slot::NOT_OPENED) {
        start(life(), explainLock());
        return;
    }
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogEquipJewelSelect,
        ArgumentDialogEquipJewelSelectParam{mData.mSlotId, mData.mAgentId, mData.mOnChangeJewel});
}

Routine<> JewelSetSlotCell::explainLock() {
    ClosSloteNotOpenedDialogEventReceive(co_await ask("DIALOG_JEWELSLOT_NOTOPENED"));
}

void JewelSetSlotCell::ClosSloteNotOpenedDialogEventReceive(int select) {
    // Any answer but 0 goes on to the Charge screen.
    if (select != 0) ScreenManager::Instance().AddDialog(ScreenName::Charge);
}

void JewelSlotManager::Reload() {
    const auto& pool = poolOf<JewelQueries>();
    // Nobody has no slots, so every cell is hidden below and the pool isn't asked about a girl
    // "-1".
    int slots = mAgentId == "-1" ? 0 : pool.getJewelSlotMaxNum();
    // Cells are only ever added and then reused. If six exist and four are needed, the last two
    // are just hidden.
    while (std::ssize(mCells) < slots)
        mCells.push_back(&mJewelSlotPartsTemplate->instantiate<JewelSetSlotCell>(*mJewelSlotsView));
    for (int slot = 0; JewelSetSlotCell * cell : mCells) {
        cell->object().setActive(slot < slots);
        if (slot < slots) cell->SetData(describe(slot));
        ++slot;
    }
    if (slots > 0)
        SetSlotState(pool.getOccupiedJewelSlotNum(mAgentId), pool.getOpenedJewelSlotNum());
}

// Slot ids count from 0, as Reload passes the position of the cell.
Slot JewelSlotManager::describe(int32_t slotId) {
    const auto& jewels = poolOf<JewelQueries>();
    int32_t jewelId = jewels.getSlotEquipedJewelId(mAgentId, slotId);
    int32_t openLevel = jewels.getVipLevelForOpenedJewelSlot(slotId);
    // Reaching the level is enough: with an open level of 5, an empty slot is FREE at VIP level 5
    // and NOT_OPENED at 4. A jewel in the slot outranks this, so the slot is shown as occupied at
    // any level.
    bool isOpen = poolOf<PlayerQueries>().getPlayerVipLevel() >= openLevel;
    return {.mSlotId = slotId,
            .mJewelId = jewelId,
            .mAgentId = mAgentId,
            .mIsMarker = jewels.isHaveHighQualityJewel(jewelId),
            .mOpenedLevel = openLevel,
            .mOnChangeJewel =
                whileThere(this, [this](const auto& before) { OnChangeEquipJewel(before); }),
            .mSlotStatus = jewelId != 0 ? Slot::OCCUPIED
                           : isOpen     ? Slot::FREE
                                        : Slot::NOT_OPENED};
}

void JewelSlotManager::SetSlotState(int occupiedNum, int availableNum) {
    mTextOccupiedSlotNum->setText(std::to_string(occupiedNum));
    mTextAvailableSlotNum->setText(std::to_string(availableNum));
}

// Nothing is refreshed here; the page does that in onChanged, which may be unset.
void JewelSlotManager::OnChangeEquipJewel(const std::optional<data_VessamorStatus>& before) {
    if (onChanged) onChanged(before);
}

}  // namespace game
