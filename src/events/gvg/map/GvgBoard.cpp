/*
 * Draws the board's points and the lines between them. A point keeps its Param and Owner, and two
 * properties, ShowArrow and ShowMarker, switch its pictures through the listeners that onStart
 * hooks up. UpdateInfo renews a point's owner, put mark and march arrow in one call. The lines and
 * the trial arrow share one endless tween, held in a Bag that is cleared before the next one
 * starts so that two never move the same arrow.
 */
#include "events/gvg/map/GvgBoard.h"

#include <cmath>

#include "base/addresses/AppDefine.h"
#include "engine/ui/Fading.h"
#include "events/gvg/map/ScreenGvgMap.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

using GvgMap::Direction;

Vec2& placeOf(Object& object) {
    return object.layout.position;
}

// From one side to the other, fading, again and again.
Tween march(Image& arrow, float to, float time, Ease move, Ease fade) {
    arrow.color = {};
    // The sign of the goal sets the direction: 60 runs from -60 to 60, and -60 runs from right to
    // left.
    return Sequence()
        .append(tween(arrow.object(), {to, 0}, time, placeOf).from({-to, 0}).ease(move))
        .join(fadeTo(arrow, 0, time).from(1).ease(fade))
        .loops(kEndless);
}

}  // namespace

// --- points ---

std::string GvgMapPointCtrl::pictureOf(GvgMapPointType type) {
    // Indexed by the enum's value, so the order must follow GvgMapPointType: Wall is 2 and gives
    // 28_0006_0005.
    constexpr const char* kNumbers[] = {"", "0004", "0005", "0008"};
    if (type == GvgMapPointType::None) return "";
    return AppDefine::getResourceImageByImage(std::string("Icon/256/28_0006_") +
                                              kNumbers[static_cast<size_t>(type)]);
}

void GvgMapPointCtrl::onStart() {
    ShowMarker.on(life(), [this](bool on) { imageMarker->setActive(on); });
    // This listener and SetPutEnable both switch imagePutEnable, so the later of the two decides
    // whether it is seen.
    ShowArrow.on(life(), [this](bool on) {
        imageArrow->setActive(on);
        imagePutEnable->setActive(on);
    });
    play(life(),
         tween(*imageArrow, {0, 120}, 0.4, placeOf).from({0, 100}).loops(kEndless, Loop::Yoyo));
    buttonBase->onClick(life(), [this] {
        if (mMap.GetShowAgent()) {
            start(life(), ask("DIALOG_GVG_MAP_PUT_FAILED_FOR_LIMIT"));
        } else {
            ScreenManager::Instance().AddDialog(ScreenName::DialogGvgPointDetail);
        }
    });
}

void GvgMapPointCtrl::SetParam(const GvgMapPointParam& param_) {
    using enum GvgMapPointType;
    Param = param_;
    object().setActive(Param.Type != None);
    // Castles are told apart by -1 and 1, other points by slots 0 and 1 against 2 and 3. A left
    // one is mirrored by its negative x scale: a wall in slot 0 gets {-0.85, 0.85, 0.85}.
    bool isLeft = Param.Type == Castle ? Param.Index == -1 : Param.Index < 2;
    float scale = Param.Type == Plains ? 1 : 0.85f;
    Object& picture = imageBase->object();
    picture.layout.position = {0, Param.Type == Plains ? 50.f : 0.f};
    picture.scale = {isLeft ? -scale : scale, scale, scale};
    imageBase->show(pictureOf(Param.Type));
}

void GvgMapPointCtrl::SetPutEnable(bool value) {
    imagePutEnable->setActive(value);
    ShowMarker.set(value);
}

void GvgMapPointCtrl::setTarget(Direction dir) {
    setMarchTarget(dir == Direction::Right  ? ObjRight.get()
                   : dir == Direction::Left ? ObjLeft.get()
                                            : nullptr);
}

void GvgMapPointCtrl::setMarchTarget(const Object* target) {
    auto& blink = *objMarch->find<ImageBlinkCtrl>();
    objMarch->setActive(target != nullptr);
    if (!target) return blink.BlinkStop();
    Vec3 away = object().worldPosition() - target->worldPosition();
    // Adding 180 turns the angle away from the target into the one towards it. A target straight
    // to the right gives 180 + 180 = 360, so the picture must point right when unrotated.
    objMarch->rotation.z = std::atan2(away.y, away.x) * 180 / kPi + 180;
    blink.BlinkPlay();
}

void GvgMapPointCtrl::UpdateInfo(Direction owner, bool put_enable, Direction target) {
    SetOwner(owner);
    SetPutEnable(put_enable);
    setTarget(target);
}

// --- lines ---

void GvgMapLineCtrl::SetLine(MarchDirection marchDir, Direction dirOwner, int index_route,
                             int index_line, const ScreenGvgMap& map) {
    seq.clear();
    bool attacks = marchDir == MarchDirection::Offense;
    objOffense->object().setActive(attacks);
    objDefense->object().setActive(marchDir == MarchDirection::Defense);
    if (marchDir != MarchDirection::None) {
        // The middle stretch of the outer routes, 0 and 3, gets the long reach because their
        // points stand further apart.
        float reach = index_line == 1 && (index_route == 0 || index_route == 3) ? 200 : 60;
        play(seq, march(attacks ? *objOffense : *objDefense, attacks ? reach : -reach, 1,
                        Ease::InSine, Ease::InQuint));
    }
    Image& line = *object().get<Image>();
    line.setEnabled(dirOwner != Direction::None);
    line.sprite = (dirOwner == Direction::Right ? map.ImageLineRed() : map.ImageLineBlue()).sprite;
}

void GvgMapMarchAnimation::onStart() {
    if (buttonAnimationStart) buttonAnimationStart->onClick(life(), [this] { AnimationStart(); });
}

void GvgMapMarchAnimation::AnimationStart() {
    seq.clear();
    play(seq, march(*object().get<Image>(), 500, time, ease_move, ease_fade));
}

}  // namespace game
