/*
 * Keeps the player's training items with their chosen counts and one cell for each. DataListSet
 * rebuilds the records from the pool, carries the choices over by item id, and then removes,
 * reuses or creates cells to match. The counting methods change only the records. A held cell
 * reports through OnSelectedItem, which the owner has to set before any cell is held.
 */
#include "characters/training/IkuseiItemSelect.h"

#include "engine/ui/Groups.h"
#include "pool/characters/GrowthQueries.h"
#include "pool/core/Values.h"
#include "shell/text/TextManager.h"

namespace game {

void IkuseiItemCell::UpdateContent(const IkuseiItemCellData& item, bool isLimit,
                                   std::function<void()> onHoldAction) {
    int32_t rest = item.mHaveNum - item.mUseNum;
    // A cell that already shows this item only needs a new count; the exchange also stores the id
    // by which cellOf finds it.
    if (std::exchange(mClickExecID, item.mItemID) == item.mItemID) {
        mItemIcon->UpdateCount(rest);
    } else {
        mItemIcon->UpdateContent(std::to_string(item.mItemID), rest,
                                 CityIconCellBase::ICONDISPLAYPATTERN_ITEMSELECT);
    }
    mItemIcon->SetHoldAction(std::move(onHoldAction));
    mTextAddExp->setText(TextManager::longToStringCommaWithPlusMinus(item.mAddExp));
    mTextUseNum->setText(std::to_string(item.mUseNum));
    mChosen->setActive(item.mUseNum > 0);

    bool takesMore = rest > 0 && !isLimit;
    canvasGroupCell->alpha = takesMore ? 1 : 0.5f;
    canvasGroupCell->blocksTouches = takesMore;
    if (!takesMore) ForceHoldOff();
}

void IkuseiItemSelect::DataListSet(bool isLimit) {
    mIsLimit = isLimit;
    std::vector<IkuseiItemCellData> held;
    for (const auto& item : poolOf<GrowthQueries>().getIkuseiItemAll()) {
        if (item.haveNum <= 0) continue;
        // find still searches the old list here, which is replaced only after the loop.
        const IkuseiItemCellData* before = find(item.itemId);
        held.push_back({item.itemId, before ? before->mUseNum : 0, item.haveNum, item.addExp});
    }
    std::ranges::stable_sort(held, {}, &IkuseiItemCellData::mAddExp);
    mIkuseiItemCellList = std::move(held);
    textItemNone->setActive(mIkuseiItemCellList.empty());

    // This must follow the replacement of the list, so that items no longer held aren't found and
    // lose their cells.
    std::erase_if(mCells, [this](IkuseiItemCell* cell) {
        bool isUsedUp = !find(cell->ClickExecID());
        if (isUsedUp) cell->object().destroy();
        return isUsedUp;
    });
    for (size_t place = 0; const IkuseiItemCellData& item : mIkuseiItemCellList) {
        IkuseiItemCell& cell = cellOf(item.mItemID);
        cell.object().setSiblingIndex(place++);
        // The action copies the record, because the next rebuild of the list would leave a
        // reference dangling.
        cell.UpdateContent(item, isLimit, [this, item] { OnSelectedItem(item); });
    }
    // More kinds than fit are all smaller.
    float wanted = mItemCells->get<Group>()->preferredWidth();
    // With 600 of room and 800 wanted the scale is 0.75. The bounds keep a narrow row at full size
    // and an empty one from dividing by zero.
    float scale = std::min(1.f, mItemCells->size().x / std::max(1.f, wanted));
    mItemCells->scale = {scale, scale, 1};
}

// A cell stays with its item, for a finger may be on it.
IkuseiItemCell& IkuseiItemSelect::cellOf(int32_t itemId) {
    auto found = std::ranges::find(mCells, itemId, &IkuseiItemCell::ClickExecID);
    if (found != mCells.end()) return **found;
    // A new cell has id 0 until UpdateContent gives it its item.
    return *mCells.emplace_back(&mIkuseiItemParts->instantiate<IkuseiItemCell>(*mItemCells));
}

IkuseiItemCellData* IkuseiItemSelect::find(int32_t itemId) {
    auto found = std::ranges::find(mIkuseiItemCellList, itemId, &IkuseiItemCellData::mItemID);
    return found == mIkuseiItemCellList.end() ? nullptr : &*found;
}

int64_t IkuseiItemSelect::GetConsumeItemExpAll() const {
    int64_t all = 0;
    for (const IkuseiItemCellData& item : mIkuseiItemCellList)
        all += saturated(int64_t{item.mAddExp} * item.mUseNum);
    return all;
}

void IkuseiItemSelect::AddConsumItemNumber(int32_t itemId, int32_t num) {
    if (IkuseiItemCellData* item = find(itemId)) item->mUseNum += num;
}

void IkuseiItemSelect::ChangeConsumItemNumber(int32_t itemId, int32_t num) {
    if (IkuseiItemCellData* item = find(itemId)) item->mUseNum = num;
}

void IkuseiItemSelect::ResetConsumeItemNumber() {
    for (IkuseiItemCellData& item : mIkuseiItemCellList) item.mUseNum = 0;
}

void IkuseiItemSelect::ForceHoldOff() {
    for (IkuseiItemCell* cell : mCells) cell->ForceHoldOff();
}

}  // namespace game
