/*
 * Leafs through the pages of the tutorial whose label is the argument, and saves it as read before
 * the dialog is removed. The page number counts from 0; turn changes it and UpdateView redraws
 * picture, counter and buttons from it.
 */
#include "story/tutorial/DialogSpotTutorial.h"

#include "base/settings/SettingSaveData.h"
#include "engine/core/Log.h"
#include "pool/story/TutorialQueries.h"
#include "shell/display/InputLock.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogSpotTutorial::OnEnabledScreen() {
    const auto* label = argument<int32_t>();
    const auto* row =
        label ? poolOf<TutorialQueries>().GetTutorialSpotDataByLabel(*label) : nullptr;
    // Stays empty without a label or a row; then nothing is saved as read.
    pagedata = row ? std::optional(*row) : std::nullopt;
    pageNumMax = TutorialQueries::getPageCount(row);
    pageNumCurrent = 0;
    buttonOK->onFirstClick(shown(), [this] { OnBackKey(); });
    buttonPrev->onClick(shown(), [this] { turn(-1); });
    buttonNext->onClick(shown(), [this] { turn(1); });
    UpdateView();
}

// Has no bounds of its own: UpdateView hides the arrow that would lead out. Of three pages, the
// first has only next, the second both, the last previous and OK.
void DialogSpotTutorial::turn(int pages) {
    pageNumCurrent += pages;
    UpdateView();
}

void DialogSpotTutorial::UpdateView() {
    bool isLast = pageNumCurrent >= pageNumMax - 1;
    buttonPrev->object().setActive(pageNumCurrent > 0);
    buttonNext->object().setActive(!isLast);
    buttonOK->object().setActive(isLast);
    // Below a single page it stands alone.
    buttonOK->object().layout.position.x =
        pageNumMax > 1 ? buttonNext->object().layout.position.x : 0;
    textPage->setText(pageNumMax > 1 ? text(pageNumCurrent + 1, " / ", pageNumMax) : "");
    imagePageGraphic->show(
        TutorialQueries::getPageImagePath(pagedata ? &*pagedata : nullptr, pageNumCurrent));
}

Routine<> DialogSpotTutorial::sendSpotTutorialSaveAsync() {
    {
        // Its scope closes before the screen is removed, so the lock is released first.
        InputLock lock;
        co_await frames(1);
        if (pagedata) SettingSaveData::SaveSpotTutorialReaded(pagedata->label, 1);
        co_await frames(1);
    }
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
