/*
 * Leads through a list of buttons in the order of the settings. SetTutorialMode begins at the
 * first; CheckTutorial, called for a shown screen, compares it with the setting at tidx and starts
 * a routine that lifts the button and fills tutorialparams. tidx moves on when a button is found,
 * not when it is tapped, and the guide ends at the first check after the last setting.
 */
#include "story/tutorial/TutorialManager.h"

#include "shell/display/SortingLayerName.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void TutorialManager::SetTutorialMode() {
    isTutorial = true;
    tidx = 0;
}

void TutorialManager::CheckTutorial(ScreenBase& screenbase) {
    if (!isTutorial) return;
    if (tidx >= data.settings.size()) return Finish();
    const TutorialSetting& setting = data.settings[tidx];
    if (setting.screenid != screenbase.ScreenID) return;
    ScreenBase* home = setting.isfooterbutton
                           ? ScreenManager::Instance().GetScreenBase(ScreenName::Footer)
                           : &screenbase;
    if (!home) return;
    for (Button* button : home->object().findAll<Button>(true)) {
        if (button->object().name != setting.buttonname) continue;
        // The routine gets the old index and tidx is already one further: at 0 it receives 0, and
        // the next check reads setting 1. If no name matches, tidx stays and a later check tries
        // again.
        start(life(), UpdateTutorialButton(tidx++, button));
        return;
    }
}

Routine<> TutorialManager::UpdateTutorialButton(size_t idx, Ref<Button> tutorialbutton) {
    constexpr int kOrder = 10;
    co_await frames(1);
    // The button may have been destroyed during the frame.
    if (!tutorialbutton || idx >= data.settings.size()) co_return;
    Ref<SortGroup> lift = &tutorialbutton->object().add<SortGroup>();
    lift->sortingLayer = SortingLayerName::TUTORIAL;
    lift->order = kOrder;
    const TutorialSetting& setting = data.settings[idx];
    tutorialparams = {true, tutorialbutton->object().worldPosition(), setting.rotationz,
                      setting.alpha, tutorialparams.isupdate + 1};
    tutorialbutton->onFirstClick(life(), [this, lift] {
        if (lift) lift->destroy();
        tutorialparams.viewcursor = false;
        ++tutorialparams.isupdate;
    });
}

void TutorialManager::Finish() {
    ScreenManager::Instance().RemoveParts(ScreenName::Tutorial);
    isTutorial = false;
}

}  // namespace game
