/*
 * Shows a login bonus for four kinds of occasion with one class, whose differences stand in the
 * table kKinds and are found through ScreenID. OnEnabledScreen takes the bonus from its argument,
 * looks up its master row, greets, and fills either the stamp card or the single birthday gift. A
 * tap or the back key leads to OnNext, which resets the bonus in the pool and closes the screen.
 * OnDisableScreen then stops the tap prompt and the cells, whose routines live in bags of their
 * own.
 */
#include "meta/login_bonus/LoginBonusScreen.h"

#include <algorithm>

#include "meta/login_bonus/LoginBonusAnimations.h"
#include "pool/shop/GachaQueries.h"
#include "records/master/MasterData.h"
#include "records/replies/RewardRecords.h"
#include "shell/animation/WindowAnimations.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

struct LoginBonusScreen::Kind {
    // Both the name under which the screen is registered and the key by which kind() finds its
    // row.
    const char* id;
    // What a girl says who is drawn by lot; null where none is.
    std::string (GachaQueries::*greeting)(int32_t characterId) const = nullptr;
    bool isBirthday = false;  // of its own girl, with one gift in place of the days
    // Without it the prompt comes only from showDays, after TIMESPAN_NEXT_EFFECT.
    bool promptsAtOnce = false;
    // After a tap has closed this kind, WhiteFadeOutEnable(true) is called as the screen goes.
    bool leavesWhite = false;
};

namespace {

constexpr LoginBonusScreen::Kind kKinds[] = {
    {.id = ScreenName::LoginBonus, .greeting = &GachaQueries::getNormalLoginBonusCharaSerif},
    {.id = ScreenName::LoginStartDashBonus, .leavesWhite = true},
    {.id = ScreenName::LoginComebackBonus,
     .greeting = &GachaQueries::getComebackLoginBonusCharaSerif,
     .promptsAtOnce = true},
    {.id = ScreenName::LoginBirthdayBonus, .isBirthday = true, .promptsAtOnce = true},
};

template <class Animation>
auto registerFading(LayoutLoader& layouts, const char* name) {
    // Returns the registration, so that install can add a further attribute, as it does for
    // StampAnimation.
    return layouts.registerWidget<Animation>(name).attribute("windowalpha",
                                                             &Animation::windowalpha);
}

}  // namespace

void LoginBonusScreen::install(LayoutLoader& layouts) {
    registerFading<LoginBonusFadeInAnimation>(layouts, "LoginBonusFadeInAnimation");
    registerFading<LoginBonusFadeOutAnimation>(layouts, "LoginBonusFadeOutAnimation");
    registerFading<LoginBonusNextItemFlashAnimation>(layouts, "LoginBonusNextItemFlashAnimation");
    registerFading<TapFlashingAnimation>(layouts, "TapFlashingAnimation");
    registerFading<StampAnimation>(layouts, "StampAnimation")
        .attribute("window", &StampAnimation::window);
    layouts.registerWidget<LoginBonusCellBase>("LoginBonusCellBase");
    layouts.loadStyle("layouts/LoginBonusWidgets.xml");
    for (const Kind& kind : kKinds) ScreenTable::add<LoginBonusScreen>(kind.id);
}

const LoginBonusScreen::Kind& LoginBonusScreen::kind() const {
    // Dereferenced without a test for the end, which holds as long as the class is registered only
    // with ids from kKinds, as install does.
    return *std::ranges::find(kKinds, ScreenID, &Kind::id);
}

void LoginBonusScreen::OnEnabledScreen() {
    FadeManager::Instance().WhiteFadeIn();
    start(shown(), fadeInAnime->Play());  // not as its opening, during which nothing can be tapped
    // Set back on each showing, since otherwise OnNext would return at once on a screen that had
    // been closed before.
    mIsClosing = false;
    buttonOutView->onClick(shown(), [this] { OnNext(); });
    imageTap->setActive(false);

    // A missing argument and a cause without a master row both end in the exception below, so the
    // methods called after it can rely on loginbonusdata.
    auto* entry = argument<GachaQueries::LoginBonus>();
    loginbonusdata = entry ? *entry : nullptr;
    const auto& pool = poolOf<GachaQueries>();
    const data::SD_Loginbonus* loginbonussddata =
        loginbonusdata ? pool.masterRow<&data::SD_root::loginbonus>(loginbonusdata->cause)
                       : nullptr;
    if (!loginbonussddata) throw std::invalid_argument("there is no such bonus");

    imageBG->show(pool.getNormalLoginBonusBG(*loginbonussddata));
    greet(*loginbonussddata);
    kind().isBirthday ? showGift() : showDays(*loginbonussddata);
    if (kind().promptsAtOnce) promptForTap();
}

void LoginBonusScreen::greet(const data::SD_Loginbonus& row) {
    const auto& pool = poolOf<GachaQueries>();
    std::string picture, voice;
    if (kind().isBirthday) {
        picture = pool.getBirthdayLoginBonusChara(row);
        voice = pool.getBirthdayLoginBonusCharaVoice(row);
    } else if (kind().greeting) {
        // Drawn once and used twice, so that picture and voice belong to the same girl.
        int32_t choiceVessamorID = pool.ChoiceLoginBonusVessamorID();
        picture = pool.getNormalLoginBonusChara(choiceVessamorID);
        voice = (pool.*kind().greeting)(choiceVessamorID);
    }
    // These two widgets are optional in the layout, so each is tested before use.
    if (imageChara) (*imageChara)->show(picture);
    if (textCharaName) (*textCharaName)->setText(pool.getBirthdayLoginBonusCharaName(row));
    if (!voice.empty()) MySoundManagerScript::Instance().PlayVoiceByAssetID(voice);
}

void LoginBonusScreen::showDays(const data::SD_Loginbonus& row) {
    using Cell = LoginBonusCellBase;
    // Counts from 0. With pos 2, cells 0 and 1 are stamped, 2 gets its stamp now, 3 sparkles later
    // and the others stay plain.
    int today = loginbonusdata->pos;
    for (int i = 0; i < std::ssize(bonuscells); ++i) {
        // The layout may have more cells than the bonus has days; the surplus is hidden.
        bool isThere = i < std::ssize(row.days);
        bonuscells[i]->object().setActive(isThere);
        if (!isThere) continue;
        Cell::Status status = i < today        ? Cell::LOGINBONUSCELL_STATUS_GETTED
                              : i == today     ? Cell::LOGINBONUSCELL_STATUS_GETNOW
                              : i - 1 == today ? Cell::LOGINBONUSCELL_STATUS_GETNEXT
                                               : Cell::LOGINBONUSCELL_STATUS_NOGET;
        bonuscells[i]->UpdateContent(TextManager::getLoginBonusDayText(i),
                                     std::to_string(row.days[i].item_id), row.days[i].item_num,
                                     status, TIMESPAN_NEXT_EFFECT);
    }
    Cell::soundStamp(life());  // also after an early tap
    // The cell of tomorrow gets the same delay, so prompt and sparkle begin together at 2.5
    // seconds, after the stamp is heard at 2.16.
    after(shown(), TIMESPAN_NEXT_EFFECT, [this] { promptForTap(); });
}

void LoginBonusScreen::showGift() {
    const data::anyreward& gift = loginbonusdata->gets;
    // The gift uses the first cell, so the layout needs at least one. The status makes the stamp
    // fall; the delay of 0 is not used, as it matters only for the next day's sparkle.
    bonuscells.front()->UpdateContent("", std::to_string(gift.item_id), gift.num,
                                      LoginBonusCellBase::LOGINBONUSCELL_STATUS_GETNOW, 0);
}

void LoginBonusScreen::promptForTap() {
    imageTap->setActive(true);
    // The prompt can come twice, as for the comeback bonus: at once, and again after 2.5 seconds.
    // Clearing first keeps a single loop on flashAnime.
    mTapLoop.clear();
    start(mTapLoop, playForever(flashAnime));
}

void LoginBonusScreen::OnNext() {
    // Sets the flag and reads its old value in one step, so a second tap does not close or reset
    // again.
    if (std::exchange(mIsClosing, true)) return;
    auto& pool = poolOf<GachaQueries>();
    ScreenManager& screens = ScreenManager::Instance();
    // Comes before the pool is asked for another birthday bonus, so that the question is put with
    // this one already reset.
    pool.ResetLoginBonus(loginbonusdata->cause);
    fadeInAnime->Stop();
    screens.CloseScreen(ScreenID);
    FadeManager::Instance().WhiteFadeOut();
    if (kind().isBirthday && pool.isBirthdayLoginBonusOpen()) {
        // Several birthdays are shown one after another under the same id, which is why the
        // current screen is closed first.
        screens.AddDialog(ScreenID, pool.getBirthdayLoginBonusData());
    }
}

void LoginBonusScreen::OnDisableScreen() {
    // mIsClosing tells a closing by OnNext from a mere hiding, which leaves the white alone.
    if (kind().leavesWhite && mIsClosing) FadeManager::Instance().WhiteFadeOutEnable(true);
    mTapLoop.clear();
    // The cells' routines are not tied to shown(), so they have to be stopped by hand.
    for (LoginBonusCellBase* cell : bonuscells) cell->DisposeDisposable();
}

}  // namespace game
