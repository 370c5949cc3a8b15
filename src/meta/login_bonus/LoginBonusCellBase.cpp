#include "meta/login_bonus/LoginBonusCellBase.h"

#include "meta/login_bonus/LoginBonusAnimations.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {
namespace {

void show(CanvasGroup& picture, bool isShown, float alpha) {
    picture.object().setActive(isShown);
    picture.alpha = alpha;
}

}  // namespace

void LoginBonusCellBase::UpdateContent(const std::string& day, const std::string& itemID,
                                       int itemCount, Status status, double nexteffect_timespan) {
    DisposeDisposable();
    text_day->setText(day);
    icon->UpdateContent(itemID, itemCount, CityIconCellBase::ICONDISPLAYPATTERN_COUNT);

    bool isGot = status == LOGINBONUSCELL_STATUS_GETTED;
    bool isToday = status == LOGINBONUSCELL_STATUS_GETNOW;
    image_getted->setActive(isGot);
    show(*image_getnow, isToday, 1);
    show(*image_geticon, isGot || isToday, isGot ? 1 : 0);
    image_geticon->object().scale = {1, 1, 1};  // it may have been stopped as it fell
    if (isToday) start(disposable, pressStamp());
    if (status == LOGINBONUSCELL_STATUS_GETNEXT) start(disposable, sparkle(nexteffect_timespan));
}

void LoginBonusCellBase::DisposeDisposable() {
    disposable.clear();
    anime_getstamp->Stop();
    anime_nextkira->Stop();
}

void LoginBonusCellBase::soundStamp(Bag& bag) {
    after(bag, TIMESPAN_GETSTAMP_SOUND,
          [] { MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::LOGINBONUS_STAMP); });
}

Routine<> LoginBonusCellBase::pressStamp() {
    co_await anime_getstamp->Play();
    image_getted->setActive(true);
    image_getnow->object().setActive(false);
}

Routine<> LoginBonusCellBase::sparkle(double delay) {
    co_await seconds(delay);
    show(*image_getnow, true, 0);
    co_await playForever(anime_nextkira);
}

}  // namespace game
