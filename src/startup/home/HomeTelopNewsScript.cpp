/*
 * Moves queued texts leftwards through a strip, one at a time: takeNext sets the front text at the
 * start mark, and onUpdate shifts it until place.x + mWidth is left of the end mark, then takes
 * the next or hides the strip.
 */
#include "startup/home/HomeTelopNewsScript.h"

namespace game {

void HomeTelopNewsScript::Run(bool isposreset) {
    if (!TelopList.empty()) {
        if (isposreset) takeNext();
        TelopBase->setActive(true);
    }
    isRun = true;
}

void HomeTelopNewsScript::takeNext() {
    TelopText->setText(TelopList.front());
    TelopText->isRunning = true;
    mWidth = TelopText->preferredWidth();
    Vec3 place = TelopText->object().localPosition();
    place.x = TelopBaseStart->localPosition().x;
    TelopText->object().setLocalPosition(place);
    // Copied to the back before the front is popped, so a list of one text repeats it.
    if (isTelopLoop) TelopList.push_back(TelopList.front());
    TelopList.pop_front();
}

void HomeTelopNewsScript::onUpdate(const Tick& tick) {
    if (!isRun) return;
    Vec3 place = TelopText->object().localPosition();
    if (place.x + mWidth < TelopBaseEnd->localPosition().x) {
        TelopList.empty() ? TelopBase->setActive(false) : takeNext();
        place = TelopText->object().localPosition();
    }
    place.x -= TelopSpeed * static_cast<float>(tick.dt);
    TelopText->object().setLocalPosition(place);
}

}  // namespace game
