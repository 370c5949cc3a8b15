/*
 * Lays out child objects in rows, columns and grids. arrange() has collect() settle the size of
 * each active child and contentSize() that of the whole block, then hands the children one by one
 * to place(). The preferred sizes come from the same measuring steps without placing, which lets
 * groups ask the groups inside them. Widths have to be settled before heights, since a child's
 * height is asked for a given width.
 */
#include "engine/ui/Groups.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace engine {
namespace {

// Turns a distance from the parent's top left, with y downwards, into a position of the pivot,
// with y upwards. A child of 100 by 40 at (10, 20) with its pivot in the middle gets (60, -40).
void place(Object& child, Vec2 size, Vec2 topLeft) {
    child.layout.anchorMin = child.layout.anchorMax = {0, 1};
    child.layout.size = size;
    child.layout.position = {topLeft.x + size.x * child.layout.pivot.x,
                             -topLeft.y - size.y * (1 - child.layout.pivot.y)};
}

// A list that is handed back with its room, so that a frame allocates nothing. Groups within each
// other have one each.
template <class T>
class Borrowed : public std::vector<T> {
public:
    // The list taken over still holds the items of its last use, so whoever borrows it has to
    // clear it, as collect() does.
    Borrowed() {
        if (sSpare.empty()) return;
        this->swap(sSpare.back());
        sSpare.pop_back();
    }
    Borrowed(const Borrowed&) = delete;
    ~Borrowed() { this->swap(sSpare.emplace_back()); }

private:
    static inline thread_local std::vector<std::vector<T>> sSpare;
};

}  // namespace

void Group::collect(std::vector<Item>& items, float innerWidth, bool needsHeights) const {
    items.clear();
    for (size_t i = 0; i < object().childCount(); ++i) {
        Object& child = object().child(i);
        if (!child.isActiveSelf()) continue;
        Vec2 size = child.layout.size;
        auto* measured = fitsChildren ? child.get<Measured>() : nullptr;
        bool fillsWidth = stretches && kind == Kind::Column;
        if (fillsWidth) size.x = innerWidth;
        if (measured) {
            if (!fillsWidth) {
                size.x = measured->preferredWidth();
                // A row lets a child be as wide as it likes; elsewhere the group's width is the
                // limit. An innerWidth of 0 means that no limit is known yet, as when
                // preferredWidth() asks.
                if (kind != Kind::Row && innerWidth > 0) size.x = std::min(size.x, innerWidth);
            }
            if (needsHeights) size.y = measured->preferredHeight(size.x);
        }
        items.push_back({&child, size});
    }
}

size_t Group::columnCount(const std::vector<Item>& items, float innerWidth) const {
    if (columns > 0) return static_cast<size_t>(columns);
    float pitch = items.empty() ? 0 : items[0].size.x + gap.x;
    if (pitch <= 0) return 1;
    // The last column needs no gap after it, hence the added one: cells of 100 with a gap of 10 in
    // a width of 320 give 330.01 / 110, so 3 columns. The 0.01 keeps a rounding error from costing
    // a column.
    return static_cast<size_t>(std::max(1.f, std::floor((innerWidth + gap.x + 0.01f) / pitch)));
}

Vec2 Group::contentSize(const std::vector<Item>& items, float innerWidth) const {
    Vec2 total;
    if (items.empty()) return total;
    auto count = static_cast<float>(items.size());
    if (kind == Kind::Grid) {
        auto across = static_cast<float>(columnCount(items, innerWidth));
        float lines = std::ceil(count / across);
        // Fewer items than columns take up just their own width. Seven items in 3 columns make 3
        // lines, and every cell counts as large as the first item.
        across = std::min(across, count);
        Vec2 cell = items[0].size;
        return {across * (cell.x + gap.x) - gap.x, lines * (cell.y + gap.y) - gap.y};
    }
    for (const Item& item : items) {
        if (kind == Kind::Row) {
            total = {total.x + item.size.x, std::max(total.y, item.size.y)};
        } else {
            total = {std::max(total.x, item.size.x), total.y + item.size.y};
        }
    }
    (kind == Kind::Row ? total.x : total.y) += (count - 1) * (kind == Kind::Row ? gap.x : gap.y);
    return total;
}

float Group::preferredWidth() const {
    Borrowed<Item> items;
    collect(items, 0, false);  // or each group within another would double the work
    // A grid without a number of columns is as wide as it is laid out.
    if (kind == Kind::Grid && columns == 0) return object().layout.size.x;
    return contentSize(items, 0).x + padding.left + padding.right;
}

float Group::preferredHeight(float width) const {
    Borrowed<Item> items;
    float inner = width - padding.left - padding.right;
    collect(items, inner);
    return contentSize(items, inner).y + padding.top + padding.bottom;
}

void Group::arrange() {
    // Comes first, because the inner width below, and with it the children's heights, depends on
    // it.
    if (fitsWidth) object().setWidth(preferredWidth());
    Vec2 outer = object().size();
    Vec2 inner{outer.x - padding.left - padding.right, outer.y - padding.top - padding.bottom};
    Borrowed<Item> items;
    collect(items, inner.x);
    Vec2 content = contentSize(items, inner.x);
    if (fitsHeight) {
        outer.y = content.y + padding.top + padding.bottom;
        // Leaves no spare height, so the vertical alignment has nothing to shift.
        inner.y = content.y;
        object().setHeight(outer.y);
    }
    // The room left over is shared out by align: 400 inside with 320 of content and 0.5 puts the
    // block 40 to the right of the padding.
    Vec2 start{padding.left + (inner.x - content.x) * align.x,
               padding.top + (inner.y - content.y) * align.y};
    Vec2 at = start;
    size_t column = 0, across = kind == Kind::Grid ? columnCount(items, inner.x) : 0;
    for (Item& item : items) {
        Vec2 spot = at;
        if (kind == Kind::Row) {
            if (stretches) item.size.y = inner.y;
            // Across its direction each item is aligned by its own size, not by that of the block.
            spot.y = padding.top + (inner.y - item.size.y) * align.y;
            at.x += item.size.x + gap.x;
        } else if (kind == Kind::Column) {
            spot.x = padding.left + (inner.x - item.size.x) * align.x;
            // The step uses the height as collect() measured it, so a stretched width is already
            // taken into account.
            at.y += item.size.y + gap.y;
        } else if (++column == across) {
            // spot was taken before, so this item still ends the old line and the next one starts
            // the new.
            column = 0;
            at = {start.x, at.y + items[0].size.y + gap.y};
        } else {
            at.x += items[0].size.x + gap.x;
        }
        place(*item.object, item.size, spot);
    }
}

}  // namespace engine
