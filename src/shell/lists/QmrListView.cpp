/*
 * Shows a long list with a small pool of cells that are reused as it scrolls. The controller
 * reports a position counted in rows; UpdatePosition() turns it into places through grid() and has
 * show() or hide() settle the cells. filled() sets the range and refills the cells for new data,
 * while onLateUpdate() catches changes of size or spacing. Distances are kept as along and across
 * the scrolling, so that the same code serves both directions.
 */
#include "shell/lists/QmrListView.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"

namespace game {
namespace {

// Into 0 ... length - 1, going round.
int wrapped(int index, int length) {
    // The remainder takes the sign of the index: -1 % 5 is -1 and becomes 4. The length must not
    // be 0.
    int rest = index % length;
    return rest < 0 ? rest + length : rest;
}

int rowsOf(int count, int columns) {
    return (count + columns - 1) / columns;
}

}  // namespace

void QmrListViewBase::onCreate() {
    mController = object().get<QmrListViewScrollController>();
    if (!mController) mController = &object().add<QmrListViewScrollController>();
    mController->OnUpdatePosition([this](float position) { UpdatePosition(position); });
    Object& container = object().add("cells");
    container.layout.pivot = {0, 1};
    container.fillParent();
    mContainer = &container;
}

void QmrListViewBase::onBuilt(Object&) {
    if (!CellBase) throw LayoutError("the list " + object().name + " has no cell");
}

QmrListViewBase::Grid QmrListViewBase::grid() const {
    bool isFlat = mController->directionOfRecognize == QmrListViewScrollController::Horizontal;
    auto along = [&](Vec2 v) { return isFlat ? v.x : v.y; };
    auto across = [&](Vec2 v) { return isFlat ? v.y : v.x; };
    Grid grid;
    grid.columns = CellColumnNum;
    grid.isLoop = loop;
    grid.view = along(object().size());
    grid.interval = along(CellInterval);
    grid.acrossInterval = across(CellInterval);
    if (CellOffset) {
        grid.offset = along(*CellOffset);
        grid.acrossOffset = across(*CellOffset);
    } else {
        float width = grid.acrossInterval * static_cast<float>(CellColumnNum - 1);
        grid.offset = grid.interval / 2;
        grid.acrossOffset = (across(object().size()) - width) / 2;
    }
    return grid;
}

int QmrListViewBase::ScrollEndMarginCount() const {
    if (endMargin || loop) return endMargin.value_or(0);
    Grid g = grid();
    if (!g.isSound()) return 0;
    // A cell reaches half an interval to either side; the room before the first row shows none.
    float room = g.view - std::max(0.f, g.offset - g.interval / 2);
    // How many rows fit besides the first: a view of 600 with rows 120 apart gives 5 - 1 = 4. The
    // 0.01 keeps a rounding error from losing a row that just fits.
    return std::max(0, static_cast<int>(room / g.interval + 0.01f) - 1);
}

void QmrListViewBase::SetLoop(bool isloop) {
    loop = isloop;
    mController->isLoop = isloop;
    mController->movementType =
        isloop ? QmrListViewScrollController::Unrestricted : QmrListViewScrollController::Elastic;
    setRange();
}

void QmrListViewBase::setRange() {
    Grid g = grid();
    int margin = ScrollEndMarginCount(), rows = 0;
    if (g.isSound()) {
        rows = rowsOf(getCellDataCount(), g.columns);
    } else if (getCellDataCount() > 0) {
        logError(object().name, " can't be laid out: its cells are ", g.interval, " apart in ",
                 g.columns, " columns");
    }
    // Scrolling ends with the last row in view: of 10 rows with a margin of 4, 6 can stand first.
    // A list shorter than the view keeps one position. The length below adds the margin again.
    if (!loop && rows > 0) rows = std::max(1, rows - margin);
    auto length = static_cast<float>(rows + margin), columns = static_cast<float>(CellColumnNum);
    bool isFlat = mController->directionOfRecognize == QmrListViewScrollController::Horizontal;
    Vec2 useSize = CellOffset.value_or(Vec2{}) +
                   CellInterval * (isFlat ? Vec2{length, columns} : Vec2{columns, length});
    mController->SetDataCount(rows, g.isSound() ? g.view / g.interval : 1, object().size(),
                              useSize);
}

void QmrListViewBase::filled() {
    SetLoop(loop);
    currentPosition = mController->currentScrollPosition();
    UpdateContents();
}

void QmrListViewBase::UpdateContents() {
    // Has show() fill the cells again even if their record numbers stay the same.
    for (QmrListViewCellBase* cell : mCells) cell->mIsStale = true;
    UpdatePosition(currentPosition);
}

void QmrListViewBase::onLateUpdate(const Tick&) {
    if (grid() == mGrid) return;
    setRange();
    UpdatePosition(currentPosition);
}

void QmrListViewBase::UpdatePosition(float position) {
    currentPosition = position;
    mGrid = grid();
    const Grid& g = mGrid;
    if (getCellDataCount() == 0 || !g.isSound()) {
        for (QmrListViewCellBase* cell : mCells) hide(*cell);
        return;
    }
    // Whole rows, as many as can show and one more at each end.
    float limit = g.view + g.interval;
    // For a view of 600, an interval of 120 and an offset of 60 this is 6.5, cut to 6, plus 1. The
    // pool grows to that many rows but doesn't shrink.
    int rows = std::max(1, static_cast<int>((limit + g.interval - g.offset) / g.interval) + 1);
    while (mCells.size() < static_cast<size_t>(rows * g.columns)) {
        mCells.push_back(&mMakeCell(*CellBase, *mContainer));
        giveContext(*mCells.back());
    }
    auto count = static_cast<int>(mCells.size());
    // The row before the position may still show: at 2.5 this starts from row 2, half of it in
    // view. At 0 it starts from row -1, for which recordAt() finds nothing.
    int firstRow = static_cast<int>(std::ceil(position)) - 1;
    bool isFlat = mController->directionOfRecognize == QmrListViewScrollController::Horizontal;
    for (int i = 0; i < count; ++i) {
        // A record keeps its cell while it shows, since that follows from its index.
        int index = firstRow * g.columns + i;
        QmrListViewCellBase& cell = *mCells[static_cast<size_t>(wrapped(index, count))];
        float along =
            g.offset + g.interval * (static_cast<float>(firstRow + i / g.columns) - position);
        float across = g.acrossOffset + g.acrossInterval * static_cast<float>(i % g.columns);
        int record = along > limit ? -1 : recordAt(index);
        if (record < 0) {
            hide(cell);
        } else {
            show(cell, record, isFlat ? Vec2{along, -across} : Vec2{across, -along});
        }
    }
}

// -1 where there is none.
int QmrListViewBase::recordAt(int index) const {
    int count = getCellDataCount();
    // With 7 records in 3 columns, loopColumnFill wraps at 9, so places 7 and 8 stay empty and a
    // round begins on a new row; otherwise record 0 follows 6 at once. UpdatePosition() has ruled
    // out a count of 0, which can't be wrapped.
    if (loop) {
        index =
            wrapped(index, loopColumnFill ? rowsOf(count, CellColumnNum) * CellColumnNum : count);
    }
    return index < count ? index : -1;
}

void QmrListViewBase::show(QmrListViewCellBase& cell, int record, Vec2 place) {
    cell.SetVisible(true);
    // The new number is stored while the old one is compared, so scrolling alone moves a cell
    // without filling it.
    if (std::exchange(cell.DataIndex, record) != record || cell.mIsStale) {
        cell.mIsStale = false;
        fill(cell, record);
    }
    cell.UpdatePosition(place);
}

void QmrListViewBase::hide(QmrListViewCellBase& cell) {
    cell.mIsStale = true;
    cell.SetVisible(false);
}

}  // namespace game
