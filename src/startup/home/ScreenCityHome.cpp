/*
 * Runs the home screen from arrival to taps. OnEnabledScreen locks the back key and starts arrive,
 * which hides the view, asks the server for the news until it has them or gives up, draws the view
 * from the data pool, lets the pop-ups pass, and then starts watchBackKey to free the key. The
 * show methods and the marker setters read the pool afresh at each call, so they can be repeated
 * in part: UpdateView runs them together, and followTown ties them to the values they depend on.
 */
#include "startup/home/ScreenCityHome.h"

#include "base/addresses/AppDefine.h"
#include "base/device/Services.h"
#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "engine/core/Log.h"
#include "net/Call.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "startup/menu/ScreenFooter.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr const char* kTown = "20_0001_0001";
// How long the back key stays locked after ScreenManager was last found not quiet.
constexpr double kOthersBackKey = 0.5;  // seconds
constexpr float raidEffectDelay = 0.18f, raidEffectInterval = 1.4f;

// Pairs the question whether a marker is on with the method that draws it. Both showMarkers and
// followTown go through this table, so a marker left out is neither drawn by the one nor followed
// by the other. The type of show also picks the SetMarkerStatus_Raid that takes no argument.
constexpr struct Marker {
    bool (MarkerQueries::*isOn)() const;
    void (ScreenCityHome::*show)();
} kMarkers[] = {
    {&MarkerQueries::isPresentMarker, &ScreenCityHome::SetMarkerStatus_Present},
    {&MarkerQueries::isGachaMarker, &ScreenCityHome::SetMarkerStatus_Gacha},
    {&MarkerQueries::isPvpMarker, &ScreenCityHome::SetMarkerStatus_Pvp},
    {&MarkerQueries::isShopMarker, &ScreenCityHome::SetMarkerStatus_Shop},
    {&MarkerQueries::isMissionMarker, &ScreenCityHome::SetMarkerStatus_Mission},
    {&MarkerQueries::isRaidMarker, &ScreenCityHome::SetMarkerStatus_Raid},
    {&MarkerQueries::isFestivalMarker, &ScreenCityHome::SetMarkerStatus_Festival},
    {&MarkerQueries::isGvgMarker, &ScreenCityHome::SetMarkerStatus_Gvg},
    {&MarkerQueries::isNoticeMarker, &ScreenCityHome::SetMarkerStatus_Notice},
    {&MarkerQueries::isGuildMarker, &ScreenCityHome::SetMarkerStatus_Guild},
};

bool isTutorial() {
    return TutorialCityManager::Instance().isTutorial();
}

}  // namespace

// She never stands before an empty sky.
Routine<> ScreenCityHome::AwakeAsync() {
    showTown();
    co_await until([this] { return !mTown->isLoading(); });
}

void ScreenCityHome::OnEnabledScreen() {
    // Stays locked through the requests and the pop-ups; watchBackKey, started at the end of
    // arrive, is what opens it.
    isBackKeyLock = true;
    TutorialCityManager::Instance().TutorialReady_Home();
    if (ScreenManager::Instance().CheckDisable(ScreenName::Adventure)) {
        MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    }
    ScreenFooter::selectMenu(FooterEvent::TOP);
    mVessamorImage->object().setActive(false);
    start(shown(), arrive());
}

void ScreenCityHome::OnBackKey() {
    if (!isBackKeyLock) SceneManager::Instance().ReturnToTitle();
}

void ScreenCityHome::FetchAnew() {
    CreateDisposable();
    OnEnabledScreen();
}

// --- arriving ---

Routine<> ScreenCityHome::arrive() {
    // Those that replies bring meanwhile come in their turn.
    struct PopUpsWait {
        // Tied to the life of the routine's frame, so the hold is let go on each co_return below,
        // and also when the routine is destroyed halfway.
        PopUpsWait() { holdPopUps(true); }
        ~PopUpsWait() { holdPopUps(false); }
    } popUpsWait;
    HomeViewHidden();
    // Three ways out: the news came, CheckLoading is true, so it ends without a question, or the
    // player declines another try and goes back to the title. Only the first goes on to draw the
    // view.
    while (true) {
        bool isInformed = co_await sendGetInfo();
        if (isInformed) break;
        if (SceneManager::Instance().CheckLoading()) co_return;
        bool triesAgain = co_await ask("DIALOG_HOMEFAILED");
        if (triesAgain) continue;
        SceneManager::Instance().ReturnToTitle();
        co_return;
    }
    HomeViewSetting();
    co_await ViewInformationAsync();
    // Started as a routine of its own, as it never ends: awaited here, it would keep popUpsWait
    // alive and the pop-ups held.
    start(shown(), watchBackKey());
}

// Who presses it twice meant what the first press has closed.
Routine<> ScreenCityHome::watchBackKey() {
    auto now = [] { return Engine::get().unscaledTime(); };
    double since = now();  // nothing else has taken the key
    while (true) {
        // While something else is up, the start of the wait moves along with the clock. If the
        // last frame that isn't quiet is at 10.0 seconds, the key is locked until 10.5. The clock
        // is the unscaled one, so a changed game speed doesn't stretch the wait.
        if (!ScreenManager::Instance().IsQuiet()) since = now();
        isBackKeyLock = now() - since < kOthersBackKey;
        co_await frames(1);
    }
}

// The news, and how the battles went while the player was away.
Routine<bool> ScreenCityHome::sendGetInfo() {
    // Held until the routine returns, and so across both requests.
    InputLock lock;
    Reply reply = co_await NetworkManager::callHomeInfo(0);
    // Needs a reply first, and battles that have begun. How the settling went doesn't change the
    // result: true means only that the home info came.
    if (reply && TutorialCityManager::Instance().isBattleStart()) {
        co_await NetworkManager::Instance().settleTimeAway();
    }
    co_return reply != nullptr;
}

// --- what shows ---

void ScreenCityHome::HomeViewHidden() {
    header->SetHidden();
    obj_LoadingHidden->setActive(false);
    RotationBannerBase->setActive(false);  // until the pop-ups have gone by
}

// A picture that couldn't be had is asked for again.
void ScreenCityHome::showTown() {
    mTown->show(AppDefine::GetResourceURL_Background(kTown));
}

void ScreenCityHome::HomeViewSetting() {
    showTown();
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // OnEnabledScreen has hidden the image; the callback shows it again, so that the former
    // picture isn't seen on arrival.
    mVessamorImage->UpdateContentByPath(pool.getFavoriteVessamorGraphicPass(),
                                        [this] { mVessamorImage->object().setActive(true); });
    mVessamorTapVoice->SetUp(pool.getFavoriteVessamorDataID());
    showWarnings();
    header->SetView();
    obj_LoadingHidden->setActive(true);
    showFeatures();
    showSale();
}

void ScreenCityHome::showSale() {
    int32_t offers =
        DataPoolManager::GetInstance().CheckChargeProductsCount(ShopQueries::SaleMode::Sale);
    // Hidden all through the tutorial, even with offers, and with a count of 0.
    Btn_ChargeSale->object().setActive(!isTutorial() && offers > 0);
}

void ScreenCityHome::showWarnings() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    Btn_Omikuji->object().setActive(pool.isHomeClaftWarning());
    Btn_DailyMission->object().setActive(pool.isHomeDailyMissionWarning());
}

// Something that opens with the player's level: until then its locked twin shows, and says when.
struct ScreenCityHome::Feature {
    CustomButton *on, *off;
    Label* condition;

    // At most one of the twins shows. There and reached: on. There but not reached: off, with the
    // level in its text. Not there: neither, whatever the level. The text is set in each case, as
    // it does no harm on a hidden button.
    void show(bool isThere, bool isReached, int level) const {
        on->object().setActive(isThere && isReached);
        off->object().setActive(isThere && !isReached);
        condition->setText(TextManager::instance().GetConbineText("LEVEL_RELEASE_V2", {level}));
    }
};

void ScreenCityHome::showFeatures() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    Feature{Btn_PvpOn, Btn_PvpOff, text_ReleaseCondition_Pvp}.show(true, pool.isPvpJoinLevel(),
                                                                   pool.getPermission_PVP());
    Feature{Btn_GuildOn, Btn_GuildOff, text_ReleaseCondition_Group}.show(
        true, pool.isGuildJoinLevel(), pool.getPermission_GROUP());
    // The live between guilds is still to come, and has a plate that says so.
    Btn_GvgOn->object().setActive(false);
    Btn_GvgOff->object().setActive(false);
    // Raid and festival are never offered together: an open raid hides both festival buttons.
    bool isRaid = pool.isRaidOpen();
    Feature{Btn_RaidOn, Btn_RaidOff, text_ReleaseCondition_Raid}.show(
        isRaid, pool.isRaidBattleJoinLevel(), pool.getPermission_RAID());
    Feature{Btn_FestivalOn, Btn_FestivalOff, text_ReleaseCondition_Festival}.show(
        !isRaid && pool.isFestivalOpen(), pool.isFestivalJoinLevel(),
        pool.getPermission_FESTIVAL());

    // This runs again at each update of the view, so the former pulse is dropped first; otherwise
    // two would run side by side.
    mRaidPulse.clear();
    if (Btn_RaidOn->object().isActiveSelf()) start(mRaidPulse, pulseRaid());
}

Routine<> ScreenCityHome::pulseRaid() {
    while (true) {
        // The last one may end while she looks on, or has put the game away.
        if (!DataPoolManager::GetInstance().isRaidMarker()) Img_Marker_Raid->setActive(false);
        // The effects start one after another: with three, at 0, 0.18 and 0.36 seconds. The next
        // round begins 1.4 seconds after this one, and goes without effects if the button isn't
        // active then.
        for (size_t i = 0; i < raidEffect_.size(); ++i) {
            if (Btn_RaidOn->object().isActive()) {
                raidEffect_[i]->Effect(raidEffectDelay * static_cast<float>(i));
            }
        }
        co_await seconds(raidEffectInterval);
    }
}

void ScreenCityHome::SetMarkerStatus_Present() {
    Img_Marker_Present->setActive(DataPoolManager::GetInstance().isPresentMarker());
}
void ScreenCityHome::SetMarkerStatus_Gacha() {
    Img_Marker_Gacha->setActive(DataPoolManager::GetInstance().isGachaMarker());
}
void ScreenCityHome::SetMarkerStatus_Pvp() {
    Img_Marker_Pvp->setActive(DataPoolManager::GetInstance().isPvpMarker());
}
void ScreenCityHome::SetMarkerStatus_Shop() {
    Img_Marker_Shop->setActive(DataPoolManager::GetInstance().isShopMarker());
}
void ScreenCityHome::SetMarkerStatus_Mission() {
    Img_Marker_Mission->setActive(DataPoolManager::GetInstance().isMissionMarker());
}
void ScreenCityHome::SetMarkerStatus_Raid() {
    Img_Marker_Raid->setActive(DataPoolManager::GetInstance().isRaidMarker());
}
void ScreenCityHome::SetMarkerStatus_Festival() {
    Img_Marker_Festival->setActive(DataPoolManager::GetInstance().isFestivalMarker());
}
void ScreenCityHome::SetMarkerStatus_Gvg() {
    Img_Marker_Gvg->setActive(false);
}
void ScreenCityHome::SetMarkerStatus_Notice() {
    Img_Marker_Notice->setActive(DataPoolManager::GetInstance().isNoticeMarker());
}
void ScreenCityHome::SetMarkerStatus_Guild() {
    Img_Marker_Guild->setActive(DataPoolManager::GetInstance().isGuildMarker());
}

void ScreenCityHome::showMarkers() {
    for (const Marker& marker : kMarkers) (this->*marker.show)();
}

// What a live brings while she stays. Only what has changed is shown anew.
void ScreenCityHome::followTown() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    auto followFor = [this](void (ScreenCityHome::*show)(), auto question) {
        follow(shown(), question, [this, show](const auto&) { (this->*show)(); });
    };
    // The questions outlive this call. They may hold references because the table is static and
    // the pool is the shared instance, not a local.
    for (const Marker& marker : kMarkers)
        followFor(marker.show, [&pool, &marker] { return (pool.*marker.isOn)(); });
    followFor(&ScreenCityHome::showWarnings, [&pool] {
        return std::pair(pool.isHomeClaftWarning(), pool.isHomeDailyMissionWarning());
    });
    followFor(&ScreenCityHome::showSale,
              [&pool] { return pool.CheckChargeProductsCount(ShopQueries::SaleMode::Sale); });
    // Messages and banner ids make up one list, so a change in either, or in their order, draws
    // both anew. A banner counts by its id alone.
    followFor(&ScreenCityHome::showNews, [&pool] {
        std::vector<std::string> news = pool.getMarquieMessageList();
        for (const auto& banner : pool.getRotationBannerList()) news.push_back(banner.iD);
        return news;
    });
}

// Banners, and the line that runs through.
void ScreenCityHome::showNews() {
    bool hasBanners = false;
    // Emptied first, as AddTelopText only appends and a second call would double the messages. In
    // the tutorial the list stays empty, so Run finds no text to take and the banners stay hidden.
    NewsTelop->CrearTelopText();
    if (!isTutorial()) {
        RotationBanner->Initialize();
        RotationBanner->AutoScrollSetting(true);
        hasBanners = RotationBanner->ListCount() > 0;
        for (const std::string& text : DataPoolManager::GetInstance().getMarquieMessageList()) {
            NewsTelop->AddTelopText(text);
        }
    }
    RotationBannerBase->setActive(hasBanners);
    NewsTelop->Run(true);
}

// Draws everything from what the pool holds now, without asking for the news or running the
// pop-ups again.
void ScreenCityHome::UpdateView() {
    HomeViewSetting();
    showMarkers();
    showNews();
}

// --- what can be tapped ---

void ScreenCityHome::bindButtons() {
    const std::pair<CustomButton*, const char*> screens[] = {
        {Btn_Gacha, ScreenName::Gacha},          {Btn_PvpOn, ScreenName::PvpTop},
        {Btn_RaidOn, ScreenName::RaidBattleTop}, {Btn_FestivalOn, ScreenName::Festival},
        {Btn_Mission, ScreenName::Mission},      {Btn_DailyMission, ScreenName::Mission},
        {Btn_GuildOn, ScreenName::Guild},        {Btn_GvgOn, ScreenName::GvgTop},
    };
    for (auto [button, id] : screens) {
        // The pointer is copied into the handler, which is called long after the local table has
        // gone.
        button->onClick(shown(), [id = id] { ScreenManager::Instance().ChangeScreen(id); });
    }
    Btn_Present->onClick(shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::Present); });
    Btn_Shop->onClick(shown(), openShop);
    Btn_Notice->onClick(shown(), OpenNotice);
    Btn_Omikuji->onClick(shown(),
                         [] { TutorialCityManager::Instance().TutorialCheck_ClaftOpen(); });
    Btn_ChargeSale->onClick(shown(), [] {
        ScreenManager::Instance().AddDialog(
            ScreenName::ChargeSale, ArgumentScreenChargeParam{ShopQueries::SaleMode::Sale, {}});
    });
    Btn_RotationBanner_L->onClick(shown(), [this] { RotationBanner->OnScrollButton(-1); });
    Btn_RotationBanner_R->onClick(shown(), [this] { RotationBanner->OnScrollButton(1); });
}

// At the shelf where something is new.
void ScreenCityHome::openShop() {
    SHOP_CATEGORY shelf = SHOP_CATEGORY::CHARGE;
    // The later match wins: with news on both shelves it opens ONE_ITEM, with news on THIRTYDAYS
    // alone that one, and with none CHARGE.
    for (SHOP_CATEGORY one : {SHOP_CATEGORY::THIRTYDAYS, SHOP_CATEGORY::ONE_ITEM}) {
        if (DataPoolManager::GetInstance().isMarkerShopTabButton(one)) shelf = one;
    }
    ScreenManager::Instance().ChangeScreen(ScreenName::Shop, shelf);
}

void ScreenCityHome::QuestSelectButtonEvent() {
    int32_t area = DataPoolManager::GetInstance().getCurrentAreaId();
    ScreenManager::Instance().ChangeScreen(ScreenName::BattleStageSelect, area);
}

void ScreenCityHome::Link(const std::string& url) {
    openInBrowser(url);
}

}  // namespace game
