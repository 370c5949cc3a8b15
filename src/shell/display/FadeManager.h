#pragma once

#include "base/SingletonComponent.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Canvas.h"

namespace game {

// Owns the overlays that cover the whole screen and swallow every touch: the black fade between
// scenes, the white flash, and the input masks. A mask is on or off; the last caller wins.
class FadeManager : public SingletonComponent<FadeManager> {
public:
    // By name in the layout of the persistent canvas.
    CanvasGroup *scenemask = nullptr, *screenmask = nullptr, *screenbasemask = nullptr,
                *networkmask = nullptr, *networknomask = nullptr, *whitefademask = nullptr;
    Object* waitingsign = nullptr;
    WIDGETS(scenemask, screenmask, screenbasemask, networkmask, networknomask, whitefademask,
            waitingsign)

    // Over 30 frames, whatever time these take.
    Routine<> FadeOut();
    Routine<> FadeIn();

    void ScreenMaskEnable(bool on);  // a screen change; only the screen manager's
    // With the sign of waiting, once it takes longer than a moment:
    void ScreenBaseMaskEnable(bool on);  // a screen's own work
    void NetworkMaskEnable(bool on);     // a server call
    void NetworkNoMaskEnable(bool on);
    bool CheckMaskEnabled() const;  // while true, the back key is ignored

    // A new white fade ends the one that runs.
    void WhiteFadeOut();
    void WhiteFadeIn();
    void WhiteFadeOutEnable(bool on);
    bool CheckWhiteFadeInEnd() const;
    bool CheckWhiteFadeOutEnable() const;

    static float OutCirc(float time, float duration);

private:
    Routine<> whiteFade(bool isOut);
    void updateSign();

    Bag mWhiteFade;
};

}  // namespace game
