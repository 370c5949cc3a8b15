/*
 * Loads the notices when the dialog opens and clears them when it closes.
 */
#include "common/dialogs/DialogNotice.h"

#include "base/settings/SettingSaveData.h"
#include "common/dialogs/HomeViewUpdateEvent.h"
#include "pool/player/BannerQueries.h"

namespace game {

void DialogNotice::OnEnabledScreen() {
    closeWith({mButtonClose});
    auto& pool = poolOf<BannerQueries>();
    imageFrame->load(pool.GetNoticeUrl());
    SettingSaveData::SaveNoticeWatchTime(static_cast<int>(pool.getNowUnixTime()));
    // Comes after the saving, so that a listener who reads the time finds the new one.
    publish(HomeViewUpdateEvent{});
}

void DialogNotice::OnDisableScreen() {
    imageFrame->clear();
}

}  // namespace game
