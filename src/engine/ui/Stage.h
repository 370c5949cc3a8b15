#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/gfx/View.h"

namespace engine {

class Painter;

// Shows the world around its object; `height` units of it fill the window from top to bottom.
// Cameras of a higher depth draw over the others; what a disabled one shows isn't there.
class Camera : public Component {
public:
    float height = 1080;
    int depth = 0;

    View view(Vec2 screen) const;
};

// What the objects from here down are drawn with. Arrangers change it on the way down the tree.
struct DrawState {
    int group = 0;
    int clip = -1;
    float alpha = 1;
    bool takesTouches = true;  // false: touches go to what lies behind
    bool isInert = false;      // touches are swallowed without effect
    // For this object alone, as its arrangers wish:
    bool isClipped = false;  // cut what is below to its rectangle
    float squeeze = 1;       // shown smaller or larger, without touching its own scale
    class Stage* stage = nullptr;
    Object* object = nullptr;
};

// One object as it is shown in this frame.
struct Shown {
    Object* object;
    Matrix toWorld;
    Rect rect;
    int group, clip;
    float alpha;
    bool takesTouches, isInert;
};

// Puts everything there is in the one order in which it is drawn, which is also, backwards, the
// order in which it is touched: by camera, sorting layer, order and place in the tree.
class Stage {
public:
    // Sorting layers from back to front. A name not among them counts as the first.
    std::vector<std::string> sortingLayers{"Default"};
    Vec2 screen{1920, 1080};  // in pixels
    float shorterSide() const { return std::min(screen.x, screen.y); }

    // Goes down the tree, arranging it, and gathers what shows.
    void gather(Object& root);
    const std::vector<Shown>& shown() const { return mShown; }
    const std::vector<uint32_t>& order() const { return mOrder; }  // into shown(), back to front

    // Paints all groups of one camera after another; `begin` gets each camera before its first
    // group.
    void paint(Painter& painter, const std::function<void(const Camera*)>& begin);

    const Camera* cameraOf(const Shown& shown) const { return mGroups[shown.group].camera; }
    // A pixel in the space of an object that shows.
    bool toLocal(const Shown& shown, Vec2 pixel, Vec2& local) const;
    bool isCut(const Shown& shown, Vec2 pixel) const;  // true where a clip hides it
    // For an object with a camera: the pixels around a rectangle of its space, and what its clips
    // leave of some pixels.
    Rect toPixels(const Shown& shown, const Rect& local) const;
    Rect unclipped(const Shown& shown, Rect pixels) const;

    // For arrangers: from here down, everything is drawn at a place of its own. Without a camera or
    // a layer, those of the group above hold.
    int addGroup(int above, const Camera* camera, const std::string& layer, int order);

private:
    struct Group {
        const Camera* camera;
        int layer, order;
    };
    struct Clip {
        Matrix toWorld;
        Rect rect;
        int outer;
    };
    void visit(Object& object, const Matrix& parentToWorld, const Rect& parentRect,
               DrawState state);
    void setClip(Painter& painter, int clip);

    std::vector<Group> mGroups;
    std::vector<Clip> mClips;
    std::vector<Shown> mShown;
    std::vector<uint32_t> mOrder, mRanks, mStarts;
    std::vector<int> mOpenClips;
};

}  // namespace engine
