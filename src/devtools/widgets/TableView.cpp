/*
 * Keeps a small deque of row objects over a long list and moves them from one end to the other as
 * it scrolls. The deque runs from the top row down with consecutive indices, which the code relies
 * on when it takes a neighbour's index plus or minus one. UpdateContents rebuilds after a change
 * of data, OnScrollPosChanged follows the scrolling; both set visibleRect before ReuseCells
 * compares rows with it.
 */
#include "devtools/widgets/TableView.h"

namespace game::UILibrary {

void TableViewCellBase::OnPointerClick(const Touch&) {
    tableView->OnClickAtIndex(DataIndex, *this);
}

ScrollView& TableViewBase::scrollRect() {
    if (!_scrollRect) _scrollRect = object().get<ScrollView>();
    return *_scrollRect;
}

Object& TableViewBase::content() {
    return scrollRect().content ? *scrollRect().content : object().child(0);
}

void TableViewBase::UpdateContents() {
    UpdateContentSize();
    // Indices rise from the front, so if the first cell is past the data, the others are too; the
    // list then starts again at row 0.
    bool hasLostItsRows = !cells.empty() && (count() == 0 || cells.front()->DataIndex >= count());
    if (hasLostItsRows) {
        scrollRect().toTop();
        cells.front()->DataIndex = 0;
        cells.front()->setTop({0, -padding.top});
    }
    UpdateVisibleRect();
    if (cells.empty()) createFirstCell();
    if (cells.empty()) return;

    // A new height can shift the upper edge, so it is noted and put back, and the rows below are
    // stacked from there.
    Vec2 top = cells.front()->Top();
    UpdateCellForIndex(*cells.front(), cells.front()->DataIndex);
    cells.front()->setTop(top);
    for (size_t i = 1; i < cells.size(); ++i) follow(*cells[i], *cells[i - 1]);
    // While rows arrive, the scroll position no longer tells which way the list has moved.
    ReuseCells(1);
}

void TableViewBase::OnScrollPosChanged(Vec2 position) {
    if (position == prevScrollPos) return;
    UpdateVisibleRect();
    // The position falls as the list is scrolled down, which frees rows at the top for use at the
    // bottom.
    ReuseCells(position.y < prevScrollPos.y ? 1 : -1);
    prevScrollPos = position;
}

void TableViewBase::UpdateContentSize() {
    float height = padding.top + padding.bottom;
    // Three rows of 60 with a spacing of 4 and paddings of 10 make 20 + 180 + 8 = 208.
    for (int i = 0, rows = count(); i < rows; ++i)
        height += CellHeightAtIndex(i) + (i > 0 ? spacingHeight : 0);
    content().setHeight(height);
    bool scrolls = height > rect().h;
    if (!scrolls) scrollRect().toTop();
    scrollRect().setEnabled(scrolls);
}

void TableViewBase::UpdateVisibleRect() {
    Vec2 scrolled = content().layout.position;
    const Border& more = visibleRectPadding;
    // In the content's space, where y falls downwards: scrolled by 300 in a view 500 high, with 20
    // more above and below, the upper edge is -280 and the height 540, so the lower edge is -820.
    visibleRect = {scrolled.x + more.left, more.top - scrolled.y, rect().w + more.left + more.right,
                   rect().h + more.top + more.bottom};
}

TableViewCellBase& TableViewBase::CreateCellForIndex(int index) {
    Object& made = cellTemplate->instantiate(content());
    auto& cell = Binder::as<TableViewCellBase>("cellTemplate", &made);
    cell.tableView = this;
    made.get<TouchArea>()->tapped.on(cell.life(),
                                     [&cell](const Touch& touch) { cell.OnPointerClick(touch); });
    UpdateCellForIndex(cell, index);
    // Added at the end, so index has to be the one after the last cell's.
    cells.push_back(&cell);
    return cell;
}

void TableViewBase::UpdateCellForIndex(TableViewCellBase& cell, int index) const {
    cell.DataIndex = index;
    bool hasRow = index >= 0 && index < count();
    // A cell without a row is hidden but keeps its index and its place in the deque, so the order
    // stays unbroken.
    cell.SetActive(hasRow);
    if (!hasRow) return;
    show(cell, index);
    cell.setHeight(CellHeightAtIndex(index));
}

void TableViewBase::createFirstCell() {
    float top = -padding.top;
    for (int i = 0; i < count() && top >= visibleBottom(); ++i) {
        float bottom = top - CellHeightAtIndex(i);
        // The first row that reaches the visible area: with rows of 60, a spacing of 4 and the
        // edge at -100, row 0 ends at -60 and is passed over, and row 1, from -64 to -124, is
        // made.
        if (bottom <= visibleRect.y) return CreateCellForIndex(i).setTop({0, top});
        top = bottom - spacingHeight;
    }
}

void TableViewBase::follow(TableViewCellBase& cell, const TableViewCellBase& above) const {
    Vec2 top = above.Bottom() - Vec2{0, spacingHeight};  // first: the two may be one
    UpdateCellForIndex(cell, above.DataIndex + 1);
    cell.setTop(top);
}

void TableViewBase::FillVisibleRectWithCells() {
    while (!cells.empty()) {
        int next = cells.back()->DataIndex + 1;
        Vec2 top = cells.back()->Bottom() - Vec2{0, spacingHeight};
        if (next >= count() || top.y < visibleBottom()) return;
        CreateCellForIndex(next).setTop(top);
    }
}

void TableViewBase::ReuseCells(int direction) {
    if (cells.empty()) return;
    if (direction > 0) {
        // A row wholly above the visible area becomes the one after the last, hidden if the data
        // ends before it.
        while (cells.front()->Bottom().y > visibleRect.y) {
            follow(*cells.front(), *cells.back());
            cells.push_back(cells.front());
            cells.pop_front();
        }
        return FillVisibleRectWithCells();
    }
    while (cells.back()->Top().y < visibleBottom()) {
        TableViewCellBase &last = *cells.back(), &first = *cells.front();
        // Taken before the update, as with a single cell first and last are the same.
        Vec2 bottom = first.Top() + Vec2{0, spacingHeight};
        UpdateCellForIndex(last, first.DataIndex - 1);
        last.setBottom(bottom);
        cells.pop_back();
        cells.push_front(&last);
    }
}

}  // namespace game::UILibrary
