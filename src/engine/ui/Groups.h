#pragma once

#include "engine/core/Component.h"

namespace engine {

// A component that knows how large it would like to be: a label, a group of others.
class Measured : public Component {
public:
    virtual float preferredWidth() const = 0;
    virtual float preferredHeight(float width) const = 0;
};

// Places the active children of its object in a row, a column or a grid, anew before each drawing.
// Children keep their size unless `stretches`; a child with a Measured component and `fitsChildren`
// gets the size it asks for.
class Group : public Measured {
public:
    enum class Kind { Row, Column, Grid };

    explicit Group(Kind kind) : kind(kind) {}
    Kind kind;
    Vec2 gap;
    Border padding;
    // Where the children stand in the room left over: 0 left or top, 0.5 in the middle, 1 right or
    // bottom.
    Vec2 align{0.5f, 0.5f};
    int columns = 0;                             // of a grid; 0: as many as fit
    bool stretches = false;                      // children fill the group across its direction
    bool fitsChildren = true;                    // measured children take their preferred size
    bool fitsWidth = false, fitsHeight = false;  // the object takes the size of its content

    void onArrange(DrawState&) override { arrange(); }
    // Places the children at once, those of groups among them too, for who needs their places now.
    void arrange();
    float preferredWidth() const override;
    float preferredHeight(float width) const override;

private:
    struct Item {
        Object* object;
        Vec2 size;
    };
    void collect(std::vector<Item>& items, float innerWidth, bool needsHeights = true) const;
    Vec2 contentSize(const std::vector<Item>& items, float innerWidth) const;
    size_t columnCount(const std::vector<Item>& items, float innerWidth) const;
};

}  // namespace engine
