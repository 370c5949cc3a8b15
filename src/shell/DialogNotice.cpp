/*
 * Shows the notice page and records when it was opened; the close button takes the same way out as
 * the back key.
 */
#include "shell/DialogNotice.h"

#include "pool/DataPoolManager.h"
#include "shell/ScreenManager.h"
#include "shell/ScreenName.h"
#include "shell/SettingSaveData.h"
#include "startup/HomeViewUpdateEvent.h"

namespace game {

void DialogNotice::OnEnabledScreen() {
    mButtonClose->onFirstClick(shown(), [this] { OnBackKey(); });
    DataPoolManager& pool = DataPoolManager::Instance();
    imageFrame->load(pool.GetNoticeUrl());
    // Saved before the event goes out, so that its listeners can already read the new time.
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
