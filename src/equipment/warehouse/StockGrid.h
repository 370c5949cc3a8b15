#pragma once

#include <functional>

#include "common/icons/CityIconCellBase.h"
#include "shell/lists/SteeredList.h"

namespace game {

// A grid of any length, with a picture for when it is empty. Layouts give it style="stock".
template <class TData>
class StockGrid : public SteeredList<TData> {
public:
    void SetNothingBG(bool isShown) { Img_nothingBG->setActive(isShown); }
    bool getListCountZero() const { return this->cellData.empty(); }

    void AutoScrollSetting(int ison) { SteeredList<TData>::AutoScrollSetting(ison == 1); }
    // It is of no matter which row such a grid stands on.
    void onitemsel(int) {}
    void onitemchange(int) {}

protected:
    // From its top.
    void show(std::vector<TData> rows) {
        SetNothingBG(rows.empty());
        this->showFromTop(std::move(rows));
    }

private:
    Object* Img_nothingBG;
    WIDGETS(Img_nothingBG)
};

// So many of one item, as a grid of the warehouse shows them.
struct StockCellData {
    enum class Mark { None, CanCombine, NotEnough };

    int32_t itemId = 0, count = 0;
    int pattern = CityIconCellBase::ICONDISPLAYPATTERN_COUNT;
    bool isCounted = true;  // of buildings
    Mark mark = Mark::None;
    std::function<void()> onTap = {};  // for the patterns to choose from
};

class StockCell : public QmrListViewCell<StockCellData> {
public:
    void UpdateContent(const StockCellData& row) override;
    void OnTapAction() const;
    const StockCellData& getCellData() const { return data; }

private:
    CityIconCellBase* itemIcon;
    Object *mAttentionMarker, *mShortageObject;
    WIDGETS(itemIcon, mAttentionMarker, mShortageObject)

    StockCellData data;
};

using StockList = StockGrid<StockCellData>;

}  // namespace game
