#include "startup/services/OfferWatch.h"

#include <algorithm>
#include <utility>

#include "net/KeepFresh.h"
#include "pool/core/Neighbours.h"
#include "pool/shop/OfferDates.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/purchase/PurchaseManager.h"

namespace game {
namespace {

// The screens that show offers, with the calls that bring them. Home's may begin a new day, of
// which she has to be told; the others keep themselves fresh.
const std::pair<const char*, const RpcMethod&> kSources[] = {
    {ScreenName::CityHome, NetworkManager::callHomeInfo},
    {ScreenName::Festival, NetworkManager::callHomeInfo},
    {ScreenName::Mission, NetworkManager::callGetMissionList},
    {ScreenName::Shop, NetworkManager::callGetAllProductList},
    {ScreenName::Gacha, NetworkManager::callGachaCurrent},
    {ScreenName::PvpTop, NetworkManager::callPvpInfoList},
    {ScreenName::PvpShop, NetworkManager::callPvpShopList},
    {ScreenName::RaidBattleTop, NetworkManager::callRaidBossInfoList},
};

// A new login would cut off a live that she has asked for, or a purchase.
bool isQuiet() {
    return ScreenManager::Instance().IsQuiet() &&
           !Connected<TutorialProgress>::get().isTutorial() &&
           !Connected<RunningBattle>::get().isSpecialAwaited() &&
           !PurchaseManager::Instance().IsWaitResponse();
}

}  // namespace

void OfferWatch::onUpdate(const Tick&) {
    constexpr int kSettled = 3;  // between two dialogs there may be a frame without one
    mQuietFrames = isQuiet() ? mQuietFrames + 1 : 0;
    if (mQuietFrames < kSettled) return;
    const auto& pool = poolOf<OfferDates>();
    const int64_t now = pool.getNowUnixTime();
    if (std::exchange(mLooked, now) == now) return;
    ScreenManager& screens = ScreenManager::Instance();
    const auto shown = std::ranges::find_if(
        kSources, [&](const auto& source) { return screens.CheckSameLastScreen(source.first); });
    if (shown == std::end(kSources)) return;
    mTried = std::min(mTried, now);  // the device's clock may have been ahead
    const int64_t fetched = NetworkManager::Instance().answeredAt(shown->second);
    if (fetched == 0 || !pool.haveOffersChangedSince(std::max(fetched, mTried))) return;
    mTried = now;
    if (&shown->second == &NetworkManager::callHomeInfo)
        screens.FetchAnew();
    else
        wantNews(shown->second);
}

}  // namespace game
