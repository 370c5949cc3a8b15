#pragma once

#include <functional>
#include <vector>

#include "common/icons/CityIconCellBase.h"
#include "engine/layout/Template.h"
#include "engine/ui/Canvas.h"

namespace game {

struct IkuseiItemCellData {
    int32_t mItemID = 0;
    int32_t mUseNum = 0, mHaveNum = 0;  // chosen, held
    int32_t mAddExp = 0;                // of one
};

// A training item with how many are left of it. Holding it chooses one after another.
class IkuseiItemCell : public Component {
public:
    int32_t ClickExecID() const { return mClickExecID; }
    void UpdateContent(const IkuseiItemCellData& item, bool isLimit,
                       std::function<void()> onHoldAction);
    void ForceHoldOff() { mItemIcon->ForceHoldOff(); }

private:
    CityIconCellBase* mItemIcon;
    CanvasGroup* canvasGroupCell;
    Label *mTextAddExp, *mTextUseNum;
    Object* mChosen;
    WIDGETS(mItemIcon, canvasGroupCell, mTextAddExp, mTextUseNum, mChosen)

    int32_t mClickExecID = 0;  // the item's id
};

// The training items that the player has, the weakest first, and how many of each are chosen.
class IkuseiItemSelect : public Component {
public:
    TemplatePtr mIkuseiItemParts;
    std::function<void(const IkuseiItemCellData&)> OnSelectedItem;

    const std::vector<IkuseiItemCellData>& IkuseiItemCellList() const {
        return mIkuseiItemCellList;
    }
    void DataListSet(bool isLimit);  // from the pool; at the limit none can be chosen
    void UpdateList() { DataListSet(mIsLimit); }
    bool IsLimit() const { return mIsLimit; }
    int64_t GetConsumeItemExpAll() const;

    // These show with the next DataListSet.
    void AddConsumItemNumber(int32_t itemId, int32_t num);
    void ChangeConsumItemNumber(int32_t itemId, int32_t num);
    void ResetConsumeItemNumber();
    void ForceHoldOff();

private:
    IkuseiItemCellData* find(int32_t itemId);
    IkuseiItemCell& cellOf(int32_t itemId);

    Object *textItemNone, *mItemCells;
    WIDGETS(textItemNone, mItemCells)

    std::vector<IkuseiItemCellData> mIkuseiItemCellList;
    std::vector<IkuseiItemCell*> mCells;
    bool mIsLimit = false;
};

}  // namespace game
