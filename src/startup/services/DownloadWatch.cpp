/*
 * Turns failed downloads into a question to the player, one at a time. A failure is told if the
 * bundle was asked for, or if it is news and no minute of peace is running. When she wants another
 * try, the loader starts again.
 */
#include "startup/services/DownloadWatch.h"

#include "assets/framework/Orvanta.h"
#include "net/NetworkManager.h"
#include "shell/dialogs/DialogNetworkError.h"

namespace game {

void DownloadWatch::onStart() {
    receive<AssetDownloadFailedEvent>(life(), [this](const auto& failed) { takeFailure(failed); });
    using Answer = DialogNetworkErrorResultEvent;
    receive<Answer>(life(), [this](const Answer& answer) {
        // Only a question about a download has no cause; the title asks it, too.
        if (answer.cause.empty() && answer.selectButton == Answer::SELECTBUTTON_NORETRY)
            mPeaceUntil = Engine::get().unscaledTime() + 60;
    });
}

void DownloadWatch::takeFailure(const AssetDownloadFailedEvent& failed) {
    AssetBundleLoader& loader = Orvanta::get().loader();
    const bool isNews = loader.tellOf(loader.GetContainedAssetBundleName(failed.path));
    const bool isAtPeace = Engine::get().unscaledTime() < mPeaceUntil;
    const bool isToTell = failed.isAskedFor || (isNews && !isAtPeace);
    // The bag holds the running question, so further failures open no second one.
    if (isToTell && mTelling.isEmpty()) start(mTelling, tell(failed));
}

// Each question, and each try, is for all that have failed.
Routine<> DownloadWatch::tell(AssetDownloadFailedEvent failed) {
    // The failure was taken by value, since the routine waits for an answer and the event may be
    // gone by then.
    NetworkManager& network = NetworkManager::Instance();
    const bool isRetry =
        co_await (failed.isAskedFor ? network.OpenDataDLErrorDialog(failed.path, true)
                                    : network.wantsDownloadAgain(failed.path, true));
    if (isRetry) Orvanta::get().loader().tryAgain();
}

}  // namespace game
