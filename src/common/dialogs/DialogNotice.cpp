#include "common/dialogs/DialogNotice.h"

#include "base/settings/SettingSaveData.h"
#include "common/dialogs/HomeViewUpdateEvent.h"
#include "pool/player/BannerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogNotice::OnEnabledScreen() {
    mButtonClose->onFirstClick(shown(), [this] { OnBackKey(); });
    auto& pool = poolOf<BannerQueries>();
    imageFrame->load(pool.GetNoticeUrl());
    SettingSaveData::SaveNoticeWatchTime(static_cast<int>(pool.getNowUnixTime()));
    publish(HomeViewUpdateEvent{});
}

void DialogNotice::OnBackKey() {
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogNotice);
}

void DialogNotice::OnDisableScreen() {
    imageFrame->clear();
}

}  // namespace game
