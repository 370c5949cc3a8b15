#pragma once

#include <array>

#include "engine/anim/Tween.h"
#include "engine/core/Property.h"
#include "events/gvg/map/GvgMap.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

class ScreenGvgMap;

enum class GvgMapPointType { None, Castle, Wall, Plains };

struct GvgMapPointParam {
    GvgMapPointType Type{};
    int Route = 0;
    int Index = 0;  // along the route; of a castle, -1 left and 1 right
};

// A castle, wall or plain of the board.
class GvgMapPointCtrl : public Component {
public:
    explicit GvgMapPointCtrl(ScreenGvgMap& map) : mMap(map) {}
    static std::string pictureOf(GvgMapPointType type);

    GvgMapPointParam Param;
    GvgMap::Direction Owner{};
    Property<bool> ShowArrow, ShowMarker;
    Ref<Object> ObjLeft, ObjRight;  // its neighbours along the route

    void onStart() override;
    void SetParam(const GvgMapPointParam& param_);
    void SetOwner(GvgMap::Direction owner) { Owner = owner; }
    void SetPutEnable(bool value);
    void setTarget(GvgMap::Direction dir);
    void setMarchTarget(const Object* target);
    void UpdateInfo(GvgMap::Direction owner, bool put_enable, GvgMap::Direction target);

private:
    CustomButton* buttonBase;
    PictureSlot* imageBase;
    Object *imagePutEnable, *imageMarker, *imageArrow, *objMarch;
    WIDGETS(buttonBase, imageBase, imagePutEnable, imageMarker, imageArrow, objMarch)

    ScreenGvgMap& mMap;
};

// A stretch of a route: in its owner's colour, or with an arrow that marches along it.
class GvgMapLineCtrl : public Component {
public:
    enum class MarchDirection { None, Offense, Defense };
    void SetLine(MarchDirection marchDir, GvgMap::Direction dirOwner, int index_route,
                 int index_line, const ScreenGvgMap& map);

private:
    Image *objOffense, *objDefense;
    WIDGETS(objOffense, objDefense)

    Bag seq;
};

// The three stretches of a route, from the left.
class GvgMapRouteCtrl : public Component {
public:
    const auto& GvgMapLineCtrls() const { return gvgMapLineCtrls; }

private:
    std::array<GvgMapLineCtrl*, 3> gvgMapLineCtrls;
    WIDGETS(gvgMapLineCtrls)
};

// An arrow that marches on its own, for trying out its eases; its button starts it anew.
class GvgMapMarchAnimation : public Component {
public:
    float time = 1;
    Ease ease_move = Ease::InSine, ease_fade = Ease::InQuint;
    Ref<Button> buttonAnimationStart;

    void onStart() override;
    void onEnable() override { AnimationStart(); }
    void AnimationStart();

private:
    Bag seq;
};

}  // namespace game
