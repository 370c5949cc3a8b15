/*
 * Plays a pretended download: the button starts a routine that raises a counter, and a check in
 * each frame carries the counter to the gauge and the text.
 */
#include "devtools/samples/ScreenDownloadSample.h"

#include "base/formats/TextFormat.h"

namespace game {

void DownloadAssetBundle::Initialize() {
    downloadfiles.clear();
    progress = DLper = DLCount = 0;
}

Routine<> DownloadAssetBundle::DLStart() {
    // Seven steps of half a second, so 3.5 seconds after Initialize has set progress to 0.
    for (; progress < kSteps; ++progress) co_await seconds(0.5);
}

float DownloadAssetBundle::GetProgress() const {
    return downloadfiles.empty() ? 0 : progress / static_cast<float>(downloadfiles.size());
}

void ScreenDownloadSample::OnEnabledScreen() {
    buttonStart->onClick(shown(), [this] { start(shown(), run()); });
    everyFrame(shown(), [this] { showProgress(); });
}

Routine<> ScreenDownloadSample::run() {
    buttonStart->setInteractable(false);
    download->Initialize();
    co_await download->DLStart();
    buttonStart->setInteractable(true);
}

void ScreenDownloadSample::showProgress() {
    int size = download->GetProgressCurrentSizeKB(), whole = download->GetProgressMaxSizeKB();
    // Redraws only on a change; mShownKB starts at -1, so even the first 0 is drawn.
    if (std::exchange(mShownKB, size) == size) return;
    // The cast avoids whole-number division: 3000 of 7000 gives about 0.43, not 0.
    gauge->setValue(static_cast<double>(size) / whole);
    textSize->setText(formatText("{0:N0} / {1:N0} KB", {size, whole}));
}

}  // namespace game
