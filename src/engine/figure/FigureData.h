#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/Ease.h"
#include "engine/gfx/Painter.h"

namespace engine {

// What a cut-out figure is made of and how it can move; all who look alike share it. README.md
// tells of its file. Places are those of the figure at rest, from between its feet.
struct FigureData {
    static constexpr int kNone = -1;

    struct Bone {
        std::string name;
        int parent = kNone;  // stands before it
        Vec2 at;
    };
    // A place in the order of drawing, which shows one of its pieces, or none.
    struct Slot {
        std::string name;
        int bone = 0;
        int shows = kNone;  // at rest
    };
    // Each skin may have a cutout of its own for it.
    struct Piece {
        int slot;
        std::string name;
    };
    // A line across a cutout, which goes with `bone` and, by `share`, with `other`.
    struct Row {
        float y;
        int bone, other;
        float share;
    };
    struct Cutout {
        Rect from;              // on the picture, in pixels from its upper left corner
        Rect place;             // on the figure
        std::vector<Row> rows;  // from its top to its bottom; none: the skin hasn't this piece
    };
    struct Skin {
        std::string name;
        std::vector<Cutout> cutouts;  // by piece
    };

    // What of a bone can change: each is added to the bone at rest.
    enum Channel { X, Y, Turn, Width, Height, kChannels };
    struct Key {
        float time, value;
        Ease ease;  // of the way to it
    };
    struct Curve {
        size_t channel;  // bone * kChannels + Channel
        std::vector<Key> keys;
        float at(float time) const;
    };
    struct Change {
        float time;
        int slot, piece;
    };
    struct Order {
        float time;
        std::vector<int> slots;  // all, from back to front
    };
    struct Event {
        float time;
        std::string name;
    };
    // Everything in it stands in the order of its time.
    struct Motion {
        std::string name;
        float length = 0;
        bool beginsAnywhere = false;  // as a loop, so that neighbours aren't in step
        std::vector<Curve> curves;
        std::vector<Change> changes;
        std::vector<Order> orders;
        std::vector<Event> events;
    };

    std::string pictureFile;  // beside its own file
    SpritePtr picture;        // which whoever loads it puts here
    float mix = 0;            // seconds that one motion takes to become the next
    std::vector<Bone> bones;
    std::vector<Slot> slots;  // from back to front
    std::vector<Piece> pieces;
    std::vector<Skin> skins;  // the first has what the others leave out
    std::vector<Motion> motions;

    // kNone, or null, when there is none of that name.
    int boneNamed(std::string_view name) const;
    int slotNamed(std::string_view name) const;
    int pieceNamed(int slot, std::string_view name) const;
    int skinNamed(std::string_view name) const;
    const Motion* motionNamed(std::string_view name) const;

    // Throws a std::runtime_error that says what is wrong with the text.
    static FigureData read(std::string_view xml);
};
using FigureDataPtr = std::shared_ptr<const FigureData>;

}  // namespace engine
