#pragma once

#include <optional>
#include <vector>

#include "engine/layout/Template.h"
#include "shell/lists/QmrListViewScrollController.h"

namespace game {

// What all cells have, whatever they show.
class QmrListViewCellBase : public Component {
public:
    int DataIndex = -1;  // of the record that it shows

    // By default it stands there. The place is seen from the list's upper left corner.
    virtual void UpdatePosition(Vec2 pos) { object().setLocalPosition(pos); }
    virtual void SetVisible(bool visible) { object().setActive(visible); }

private:
    bool mIsStale = true;  // it must draw itself even if it shows that record already
    friend class QmrListViewBase;
};

// The context of a list whose cells need none.
struct QmrListViewNullContext final {};

// One row, or one place of a grid. It is used for many records, one after another, and draws itself
// whole each time it is told.
template <class TData, class TContext = QmrListViewNullContext>
class QmrListViewCell : public QmrListViewCellBase {
public:
    using Data = TData;
    virtual void SetContext(const TContext&) {}  // what all cells of its list share
    virtual void UpdateContent(const TData& itemData) = 0;
};

// A list or grid of any length that has only as many cells as show. This is what all of them have
// in common; see QmrListView below.
class QmrListViewBase : public Component {
public:
    // --- from the layout ---
    TemplatePtr CellBase;
    Vec2 CellInterval;               // from one cell to the next: across the list and along it
    std::optional<Vec2> CellOffset;  // of the first cell; none: rows stand in the middle
    int CellColumnNum = 1;           // cells beside each other
    bool loop = false;               // it has no ends
    bool loopColumnFill = true;      // a loop's last row keeps its empty places
    std::optional<int> endMargin;    // rows below the last position; none: all that show there

    QmrListViewScrollController& Controller() const { return *mController; }
    const std::vector<QmrListViewCellBase*>& Cells() const { return mCells; }
    virtual int getCellDataCount() const = 0;
    int ScrollEndMarginCount() const;

    void SetLoop(bool isloop);
    void UpdateContents();  // after records have changed: every cell draws itself anew
    void UpdatePosition(float position);  // lays the cells out; the controller calls it

    void onCreate() override;
    void onBuilt(Object&) override;
    void onLateUpdate(const Tick&) override;

protected:
    void filled();

private:
    // What cells are placed by. Along the way that it scrolls, and across.
    struct Grid {
        float offset = 0, interval = 0, view = 0;
        float acrossOffset = 0, acrossInterval = 0;
        int columns = 1;
        bool isLoop = false;
        bool isSound() const {
            constexpr float kMostCells = 2000;
            float rows = (std::abs(view) + std::abs(offset)) / interval + 1;
            return interval > 0 && columns > 0 && rows * static_cast<float>(columns) <= kMostCells;
        }
        bool operator==(const Grid&) const = default;
    };
    using MakeCell = QmrListViewCellBase& (*)(const Template& cell, Object& parent);

    virtual void fill(QmrListViewCellBase& cell, int index) = 0;
    virtual void giveContext(QmrListViewCellBase& cell) = 0;

    Grid grid() const;
    void setRange();
    int recordAt(int index) const;
    void show(QmrListViewCellBase& cell, int record, Vec2 place);
    static void hide(QmrListViewCellBase& cell);

    Ref<QmrListViewScrollController> mController;
    Ref<Object> mContainer;
    MakeCell mMakeCell = nullptr;
    std::vector<QmrListViewCellBase*> mCells;  // it only grows
    Grid mGrid;                                // of the last layout
    float currentPosition = 0;                 // likewise
    template <class List, class Cell>
    friend List& addList(Object& object);
};

// A list of records. A list of its own derives from it, hands its records to SetUpScroll, and is
// made known to the layouts with its cells by registerList (see ListWidgets.h).
template <class TData, class TContext = QmrListViewNullContext>
class QmrListView : public QmrListViewBase {
public:
    using Data = TData;
    using Context = TContext;
    std::vector<TData> cellData;  // after changing it: UpdateContents()

    void SetUpScroll(std::vector<TData> dat) {
        cellData = std::move(dat);
        filled();
    }
    void showFromTop(std::vector<TData> rows) {
        Controller().ResetCurrentScrollPosition(0);
        SetUpScroll(std::move(rows));
    }
    int getCellDataCount() const override { return static_cast<int>(cellData.size()); }

    // For the cells that there are, and those to come.
    void SetContext(TContext shared) {
        context = std::move(shared);
        for (QmrListViewCellBase* cell : Cells()) giveContext(*cell);
    }

private:
    using Cell = QmrListViewCell<TData, TContext>;
    void fill(QmrListViewCellBase& cell, int index) override {
        static_cast<Cell&>(cell).UpdateContent(cellData[static_cast<size_t>(index)]);
    }
    void giveContext(QmrListViewCellBase& cell) override {
        static_cast<Cell&>(cell).SetContext(context);
    }

    TContext context{};
};

}  // namespace game
