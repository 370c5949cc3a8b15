#pragma once

#include <optional>
#include <vector>

namespace engine {

// Divides a square into places for rectangles, and takes them back. Rectangles of similar height
// stand side by side on shelves; a shelf that is empty again joins its empty neighbours.
class Shelves {
public:
    explicit Shelves(int size);

    struct Place {
        int x, y, width, height;
    };
    std::optional<Place> take(int width, int height);
    void giveBack(const Place& place);
    bool isEmpty() const { return mShelves.size() == 1 && mShelves[0].isEmpty(); }

private:
    struct Gap {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Gap> gaps;  // from left to right, never touching
        int taken = 0;
        bool isEmpty() const { return taken == 0; }
    };

    int mSize;
    std::vector<Shelf> mShelves;  // from top to bottom, without gaps
};

}  // namespace engine
