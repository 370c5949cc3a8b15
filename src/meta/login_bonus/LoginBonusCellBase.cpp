/*
 * Fills one day of a stamp card and runs its movement: today's stamp falls, and tomorrow's reward
 * sparkles after a delay. UpdateContent first stops what an earlier filling started, then sets
 * each picture for the new status, and only then starts a routine in the cell's own bag.
 */
#include "meta/login_bonus/LoginBonusCellBase.h"

#include "meta/login_bonus/LoginBonusAnimations.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void LoginBonusCellBase::UpdateContent(const std::string& day, const std::string& itemID,
                                       int itemCount, Status status, double nexteffect_timespan) {
    // Must come first: a routine left from the last filling could otherwise change the pictures
    // set below.
    DisposeDisposable();
    text_day->setText(day);
    icon->UpdateContent(itemID, itemCount, CityIconCellBase::ICONDISPLAYPATTERN_COUNT);

    bool isGot = status == LOGINBONUSCELL_STATUS_GETTED;
    bool isToday = status == LOGINBONUSCELL_STATUS_GETNOW;
    SetActive_ImageGetted(isGot);
    SetActive_ImageGetNow(isToday);
    SetAlpha_ImageGetNow(1);
    SetActive_ImageIcon(isGot || isToday);
    // Today's stamp is active but transparent, ready for its animation; a day already got shows it
    // at once.
    SetAlpha_ImageGetIcon(isGot ? 1 : 0);
    image_geticon->object().scale = {1, 1, 1};  // it may have been stopped as it fell
    if (isToday) start(disposable, pressStamp());
    if (status == LOGINBONUSCELL_STATUS_GETNEXT) start(disposable, sparkle(nexteffect_timespan));
}

void LoginBonusCellBase::DisposeDisposable() {
    // The routines go before the animations, since playForever would start the sparkle again after
    // a Stop.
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
    SetActive_ImageGetted(true);
    SetActive_ImageGetNow(false);
}

Routine<> LoginBonusCellBase::sparkle(double delay) {
    co_await seconds(delay);
    SetActive_ImageGetNow(true);
    // The sparkle borrows the highlight of today, and starts it transparent so that it does not
    // flash up at full strength.
    SetAlpha_ImageGetNow(0);
    co_await playForever(anime_nextkira);
}

}  // namespace game
