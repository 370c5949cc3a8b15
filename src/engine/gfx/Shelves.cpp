/*
 * Packs rectangles into a square that starts as one empty shelf over its full height. take() picks
 * a shelf, cuts it to height if it is empty, and takes the width from a gap; giveBack() undoes
 * both by merging gaps and then shelves. Between calls the shelves adjoin in order of y, and no
 * two empty ones are neighbours.
 */
#include "engine/gfx/Shelves.h"

#include <algorithm>

namespace engine {

Shelves::Shelves(int size) : mSize(size), mShelves{{0, size, {{0, size}}}} {}

std::optional<Shelves::Place> Shelves::take(int width, int height) {
    // Heights in steps, so that letters of one size share shelves.
    int wanted = (height + 3) / 4 * 4;
    if (wanted > mSize) return {};
    size_t best = mShelves.size();
    for (size_t i = 0; i < mShelves.size(); ++i) {
        const Shelf& shelf = mShelves[i];
        // The lowest shelf that fits wins, and the first among equals. For a wanted height of 16,
        // a shelf in use serves up to 24.
        if (shelf.height < wanted ||
            (best < mShelves.size() && shelf.height >= mShelves[best].height)) {
            continue;
        }
        // A shelf in use takes what fills at least two thirds of it; an empty one is cut to
        // measure.
        if (!shelf.isEmpty() && shelf.height * 2 > wanted * 3) continue;
        bool hasRoom = std::any_of(shelf.gaps.begin(), shelf.gaps.end(),
                                   [&](const Gap& gap) { return gap.width >= width; });
        if (hasRoom) best = i;
    }
    if (best == mShelves.size()) return {};

    if (mShelves[best].isEmpty() && mShelves[best].height > wanted) {
        // The insertion may move all shelves, so the best one is kept as an index until this is
        // done.
        Shelf rest{mShelves[best].y + wanted, mShelves[best].height - wanted, {{0, mSize}}};
        mShelves[best].height = wanted;
        mShelves.insert(mShelves.begin() + static_cast<std::ptrdiff_t>(best) + 1, std::move(rest));
    }
    Shelf& shelf = mShelves[best];
    auto gap = std::find_if(shelf.gaps.begin(), shelf.gaps.end(),
                            [&](const Gap& gap) { return gap.width >= width; });
    Place place{gap->x, shelf.y, width, height};
    gap->x += width;
    gap->width -= width;
    if (!gap->width) shelf.gaps.erase(gap);
    ++shelf.taken;
    return place;
}

// Takes a place that take() returned and that is still out. Its y finds the shelf, since only
// empty shelves are ever cut or joined.
void Shelves::giveBack(const Place& place) {
    auto shelf = std::find_if(mShelves.begin(), mShelves.end(),
                              [&](const Shelf& shelf) { return shelf.y == place.y; });
    auto& gaps = shelf->gaps;
    auto next =
        std::find_if(gaps.begin(), gaps.end(), [&](const Gap& gap) { return gap.x > place.x; });
    next = gaps.insert(next, {place.x, place.width});
    // With gaps at 0 to 10 and 30 to 50, giving back 10 to 30 joins the right one first, then the
    // left: 0 to 50.
    if (next + 1 != gaps.end() && next->x + next->width == next[1].x) {
        next->width += next[1].width;
        gaps.erase(next + 1);
    }
    if (next != gaps.begin() && next[-1].x + next[-1].width == next->x) {
        next[-1].width += next->width;
        gaps.erase(next);
    }
    if (--shelf->taken) return;
    if (shelf + 1 != mShelves.end() && shelf[1].isEmpty()) {
        shelf->height += shelf[1].height;
        mShelves.erase(shelf + 1);
    }
    if (shelf != mShelves.begin() && shelf[-1].isEmpty()) {
        shelf[-1].height += shelf->height;
        mShelves.erase(shelf);
    }
}

}  // namespace engine
