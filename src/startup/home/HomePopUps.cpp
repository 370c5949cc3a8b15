// What passes by before home can be played with, one pop-up after another.
#include "base/settings/SettingSaveData.h"
#include "common/dialogs/HomeViewUpdateEvent.h"
#include "net/NetworkManager.h"
#include "pool/DataPoolManager.h"
#include "shell/display/FadeManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/web/DialogCommonWebView.h"
#include "startup/home/ScreenCityHome.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

// The white ground on which the login bonuses follow each other.
class ScreenCityHome::BonusStage {
public:
    // Takes the white ground away if the routine is dropped while a bonus is showing. After a
    // normal end close() has already run and nothing happens here. The fade manager may be gone by
    // then, hence the check.
    ~BonusStage() {
        if (mIsOpen && FadeManager::HasInstance()) close();
    }
    Routine<> show(const char* id, std::any bonus) {
        FadeManager& fades = FadeManager::Instance();
        // Only the first bonus fades to white and waits for it; those after it appear on the
        // ground that is already there.
        if (!std::exchange(mIsOpen, true)) {
            ResolutionManager::Instance().SetFrame(true);
            fades.WhiteFadeOut();
            co_await until([&] { return fades.CheckWhiteFadeOutEnable(); });
        }
        ScreenManager::Instance().AddDialog(id, std::move(bonus));
        // Holds the caller until this bonus is closed, so that they do not pile up.
        co_await closed(id);
    }
    bool isOpen() const { return mIsOpen; }
    void close() {
        mIsOpen = false;
        FadeManager::Instance().WhiteFadeIn();
        ResolutionManager::Instance().SetFrame(false);
    }

private:
    bool mIsOpen = false;
};

// Runs the pop-ups in a fixed order, each awaited before the next: login news, time away, the
// rank-ups and the raid. The tutorial skips all of these. The buttons are bound only afterwards,
// so that a tap cannot open something in between.
Routine<> ScreenCityHome::ViewInformationAsync() {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    if (!tutorial.isTutorial()) {
        if (islogin) co_await showLoginNews();
        // Cleared only after the news is through. If this routine is dropped before that, the flag
        // stays set and the news comes again.
        islogin = false;
        co_await showTimeAway();
        // A live's result comes before the rank that it has brought.
        co_await until([] { return ScreenManager::Instance().isLevelUpOpen(); });
        co_await showTimeAway();  // a slow answer may have come behind that result
        // Lets go of the pop-ups held back so far; the loop then waits until each kind has been
        // closed.
        LevelUpOpen();
        for (const char* id :
             {ScreenName::LevelUp, ScreenName::VipLevelUp, ScreenName::RaidDiscovery})
            co_await closed(id);
    }
    pool.checkAndOpenSpotTutorial_TimingHome();
    co_await closed(ScreenName::SpotTutorial);

    bindButtons();
    UpdateView();  // a live may have ended meanwhile, and raised her rank
    followTown();
    header->Initialize(shown());

    if (tutorial.isTutorial()) {
        // Story, name, save and story follow each other.
        co_await until([&] {
            return isClosed(ScreenName::NewPlayerNameChange) && isClosed(ScreenName::Adventure) &&
                   !tutorial.isSavingStep();
        });
        tutorial.TutorialStart_Home();
    }
    // Emptied first, so that a second run does not leave two receivers and draw home twice for
    // each event.
    HomeViewUpdateEventdisposable.clear();
    receive<HomeViewUpdateEvent>(HomeViewUpdateEventdisposable,
                                 [this](const HomeViewUpdateEvent&) { UpdateView(); });
}

Routine<> ScreenCityHome::showLoginNews() {
    struct Bonus {
        const char* id;
        GachaQueries::LoginBonus (GachaQueries::*find)() const;
    };
    // The order of this table is the order on the screen. Each entry names the query that finds
    // its bonus.
    constexpr Bonus kBonuses[] = {
        {ScreenName::LoginStartDashBonus, &GachaQueries::getStartDashLoginBonusData},
        {ScreenName::LoginComebackBonus, &GachaQueries::getComebackLoginBonusData},
        {ScreenName::LoginBirthdayBonus, &GachaQueries::getBirthdayLoginBonusData},
        {ScreenName::LoginBonus, &GachaQueries::getNormalLoginBonusData},
    };
    // How a live has ended before she left for the title comes first.
    co_await until([] { return ScreenManager::Instance().isLevelUpOpen(); });
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    BonusStage stage;
    for (const Bonus& bonus : kBonuses) {
        // Looked up only when its turn comes, after the bonus before it has been closed. A bonus
        // that is not there is passed over.
        GachaQueries::LoginBonus found = (pool.*bonus.find)();
        if (found) co_await stage.show(bonus.id, found);
    }
    // The notice follows only if at least one bonus was shown. It waits for the white to be gone,
    // so that it does not open under the fade.
    if (stage.isOpen()) {
        stage.close();
        FadeManager& fades = FadeManager::Instance();
        co_await until([&] { return fades.CheckWhiteFadeInEnd(); });
        OpenNotice();
        co_await closed(ScreenName::DialogWebView);
    }
}

Routine<> ScreenCityHome::showTimeAway() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    if (pool.getLeftedResultBattleCount() >= 1) pool.showLeftedResult();
    // Stands outside the condition, so it also waits for a result that was opened from elsewhere.
    co_await closed(ScreenName::LeftedResult);
}

void ScreenCityHome::holdPopUps(bool isHeld) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    // Both kinds of rank-up are held and released together; changing one alone would let it break
    // into the sequence.
    pool.setPlayerLevelUpViewWait(isHeld);
    pool.IsPlayerVipLevelUpViewWait = isHeld;
}

void ScreenCityHome::LevelUpOpen() {
    // The hold has to go before the stack is opened, as it is there to keep these pop-ups back.
    holdPopUps(false);
    DataPoolManager::GetInstance().StackPopUpOpenWithCheck();
}

void ScreenCityHome::OpenNotice() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogWebView, ArgumentDialogCommonWebViewParam{pool.GetNoticeUrl(), "NOTICE"});
    // Saved when the notice opens, not when it is closed, and before the event, so that whoever
    // redraws on it finds the new time.
    SettingSaveData::SaveNoticeWatchTime(static_cast<int>(pool.getNowUnixTime()));
    publish(HomeViewUpdateEvent());
}

}  // namespace game
