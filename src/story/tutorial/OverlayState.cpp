/*
 * Builds the state that the tutorial overlay is to show, one property at a time; each builder
 * method changes the state in place and returns it, so that calls chain. Texts come from the
 * label's row in the tutorial pool, and a cut-out comes from a fixed place or from a live object.
 * findWidget ties a fixed place to the widget that stands there now, so that the hole can follow
 * it.
 */
#include "story/tutorial/OverlayState.h"

#include <boost/algorithm/string/replace.hpp>

#include "engine/ui/ReverseMask.h"
#include "pool/core/Values.h"
#include "pool/story/TutorialQueries.h"
#include "records/master/MasterGuidance.h"
#include "shell/screens/ScreenManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

OverlayState& OverlayState::colored(Color color) {
    isSetMaskColor = true;
    MaskColor = color;
    return *this;
}

OverlayState& OverlayState::skipHidden() {
    isSkipBtnOff = true;
    return *this;
}

OverlayState& OverlayState::message(int32_t label, size_t index, Step then) {
    isMessage = true;
    // The step is called on the singleton at the time of the tap, so the state needs no pointer to
    // the director.
    NextAction = [then] { (TutorialCityManager::Instance().*then)(); };
    if (const auto* row = poolOf<TutorialQueries>().getTutorialSequenceDataByLabel(label)) {
        // The rows write a line break as a backslash and an n, which becomes a real one here.
        Message = boost::replace_all_copy(valueAt(row->message, index), "\\n", "\n");
        MessageVessamorID = valueAt(row->message_vessamor_id, index);
    }
    return *this;
}

OverlayState& OverlayState::cutOut(const TutorialPlace& place) {
    isViewUnmask = true;
    Position = place.position;
    Size = place.size;
    // Where the widget's middle is expected. The screen subtracts it from the hole's corner, which
    // leaves an offset from the widget: a place at x 100 with fromWidget 20 expects the middle at
    // 80.
    controlPosition = place.position - place.fromWidget;
    control = findWidget(place.screen, place.widget, place.position);
    return *this;
}

OverlayState& OverlayState::cutOutOn(Object* target) {
    isViewUnmask = target != nullptr;
    RectTransformUnmask = target;
    return *this;
}

OverlayState& OverlayState::cursor(CursorDir direction) {
    isViewCursor = true;
    cursorDir = direction;
    return *this;
}

Object* findWidget(const char* screen, std::string_view name, Vec2 near) {
    ScreenBase* base = ScreenManager::Instance().GetScreenBase(screen);
    if (!base) return nullptr;
    Object* nearest = nullptr;
    float least = 0;
    base->object().walk([&](Object& object) {
        if (!object.isActive()) return false;
        if (object.name != name) return true;
        Vec2 way = placeOnSheet(object).center() - near;
        float distance = std::hypot(way.x, way.y);
        // The first match is taken at any distance; after that only a smaller distance replaces
        // it, so on a tie the earlier one stays.
        if (!nearest || distance < least) nearest = &object, least = distance;
        return false;
    });
    return nearest;
}

}  // namespace game
