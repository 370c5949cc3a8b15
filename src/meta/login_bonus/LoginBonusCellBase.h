#pragma once

#include <string>

#include "common/icons/CityIconCellBase.h"
#include "shell/animation/WindowAnimationBase.h"

namespace game {

// One day of a stamp card: its reward, and the stamp that is pressed on it.
class LoginBonusCellBase : public Component {
public:
    enum Status {
        LOGINBONUSCELL_STATUS_GETTED,
        LOGINBONUSCELL_STATUS_GETNOW,   // the stamp falls
        LOGINBONUSCELL_STATUS_GETNEXT,  // sparkles after a while
        LOGINBONUSCELL_STATUS_NOGET,
    };
    // Seconds from the filling of a card until its stamp is heard.
    static constexpr double TIMESPAN_GETSTAMP_SOUND = 2.16;

    void UpdateContent(const std::string& day, const std::string& itemID, int itemCount,
                       Status status, double nexteffect_timespan);
    void DisposeDisposable();  // nothing moves any more

    void SetActive_ImageGetted(bool set) { image_getted->setActive(set); }
    void SetActive_ImageGetNow(bool set) { image_getnow->object().setActive(set); }
    void SetAlpha_ImageGetNow(float alpha) { image_getnow->alpha = alpha; }
    void SetActive_ImageIcon(bool set) { image_geticon->object().setActive(set); }
    void SetAlpha_ImageGetIcon(float alpha) { image_geticon->alpha = alpha; }
    void SetActive_Kira(bool /*set*/) {}  // the sparkle has no picture of its own

    // Has the stamp heard in its time, unless the bag ends before.
    static void soundStamp(Bag& bag);

private:
    Routine<> pressStamp();
    Routine<> sparkle(double delay);

    CityIconCellBase* icon;
    Label* text_day;
    Object* image_getted;
    CanvasGroup *image_getnow, *image_geticon;  // the highlight, the stamp
    WindowAnimationBase *anime_getstamp, *anime_nextkira;
    WIDGETS(icon, text_day, image_getted, image_getnow, image_geticon, anime_getstamp,
            anime_nextkira)
    Bag disposable;
};

}  // namespace game
