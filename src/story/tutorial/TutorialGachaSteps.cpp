// The tutorial from the first draw to the new girl's place in the team.
#include "pool/characters/CompleteHearts.h"
#include "shell/display/CameraManager.h"
#include "shell/display/InputLock.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "story/release/ArgumentScreenPerformanceReleaseParam.h"
#include "story/tutorial/TutorialCityManager.h"
#include "story/tutorial/TutorialPlaces.h"

namespace game {

// --- the draw ---

void TutorialCityManager::TutorialStart_Gacha() {
    // The two cases exclude each other: GACHA starts the lesson, while GACHAEND up to, but not
    // including, FORMATION means that the draw is already saved. Clearing the bag first keeps a
    // second entry from running two checks side by side.
    if (isTutorialGacha()) StartGacha1Tutorial();
    if (!isTutorialGachaEnd()) return;
    disposableCheckAgentRelease.clear();
    start(disposableCheckAgentRelease, checkAgentRelease());
}

void TutorialCityManager::StartGacha1Tutorial() {
    CameraManager::Instance().ScreenCamera();
    after(1, [this] {
        show(OverlayState().dimmed().message(Step::GACHA, 0, &Director::TutorialGacha1Message2));
    });
}

void TutorialCityManager::TutorialGacha1Message2() {
    show(OverlayState().message(Step::GACHA, 1, &Director::TutorialGacha1Message3));
}

void TutorialCityManager::TutorialGacha1Message3() {
    show(OverlayState().message(Step::GACHA, 2, &Director::TutorialGacha1Focus));
}

void TutorialCityManager::TutorialGacha1Focus() {
    Object* button = findWidget(ScreenName::Gacha, "Image_Focus_x10");
    // If the button is not found, nothing new is shown and the last message's overlay stays.
    if (button) show(OverlayState().cutOutOn(button).cursor());
}

// Nothing is saved at this point; the step moves on to GACHAEND only in
// TutorialCheck_LotReceiveGacha, so a restart in between comes back to the draw.
void TutorialCityManager::TutorialCheck_LotGacha() {
    if (!isTutorialGacha()) return;
    isFooterMenuOff = true;
    remove();
}

void TutorialCityManager::TutorialCheck_LotReceiveGacha(const Next& nextAction) {
    // nextAction arrives by reference but is captured by copy, because the save ends after this
    // call has returned. Shows that it opens are waited for in endGacha.
    check(isTutorialGacha(), Step::GACHAEND, [this, nextAction] {
        nextAction();
        StartGachaEnd1Tutorial();
    });
}

// --- after it ---

// She was away before the girl came. The camp sees to any others.
Routine<> TutorialCityManager::checkAgentRelease() {
    // Lives as long as the routine, so it is released when the wait below ends or when the bag is
    // cleared.
    InputLock lock;  // until the show is there, which is tapped
    if (std::vector<int32_t> pieces = listReleaseAgentItemId(); !pieces.empty())
        checkAgentEnd(pieces.front());
    // This need not wait for the show, because endGacha itself waits until PerformanceRelease is
    // closed.
    StartGachaEnd1Tutorial();
    const ScreenManager& screens = ScreenManager::Instance();
    // The first test also lets the routine end when the list was empty and no show was added.
    co_await until([&] {
        return screens.CheckDisable(ScreenName::PerformanceRelease) ||
               screens.GetScreenStatus(ScreenName::PerformanceRelease) == ScreenManager::ENABLE;
    });
}

void TutorialCityManager::checkAgentEnd(int32_t piece) {
    // Both callbacks clear the bag that holds checkAgentRelease, so a show that fails ends the
    // check just as a finished one does.
    ScreenManager::Instance().AddDialog(
        ScreenName::PerformanceRelease,
        ArgumentScreenPerformanceReleaseParam{piece, [this] { onCheckAgentReleaseComplete(); },
                                              [this] { onCheckAgentReleaseError(); }});
}

void TutorialCityManager::StartGachaEnd1Tutorial() {
    // Several paths lead here, but only the first starts the routine. The step is tested first, so
    // a call at another step does not use up the flag.
    if (isTutorialGachaEnd() && !std::exchange(mHasEndedGacha, true)) start(mRun, endGacha());
}

Routine<> TutorialCityManager::endGacha() {
    const ScreenManager& screens = ScreenManager::Instance();
    // A gacha screen that is gone counts as ready; one that is there must allow it, and both shows
    // must be closed.
    co_await until([&] {
        const ScreenBase* gacha = screens.GetScreenBase(ScreenName::Gacha);
        return (!gacha || gacha->AllowsInstantAdv()) && isClosed(ScreenName::PerformancePiece) &&
               isClosed(ScreenName::PerformanceRelease);
    });
    open(OverlayState().blank());
    co_await seconds(2);
    show(OverlayState().dimmed().message(Step::GACHAEND, 0, &Director::TutorialGachaEnd1Message2));
}

void TutorialCityManager::TutorialGachaEnd1Message2() {
    show(OverlayState().message(Step::GACHAEND, 1, &Director::TutorialGachaEnd1Message3));
}

void TutorialCityManager::TutorialGachaEnd1Message3() {
    show(OverlayState().message(Step::GACHAEND, 2, &Director::TutorialGachaEnd1MenuFocus));
}

void TutorialCityManager::TutorialGachaEnd1MenuFocus() {
    // The menu has to be on again before the overlay points at it, or she would be sent to a
    // button that is off.
    isFooterMenuOff = false;
    show(OverlayState().cutOut(places::kMenu).cursor());
}

// --- the formation ---

void TutorialCityManager::TutorialStart_Jinei() {
    // The camp is entered at several steps, and each resumes at its own point: the formation
    // button, the menu, or the talk after the first building. At other steps nothing happens.
    if (isTutorialFormation()) {
        after(2, [this] {
            show(OverlayState()
                     .dimmed()
                     .cutOut(places::kCampFormation)
                     .cursor(OverlayState::UP)
                     .skipHidden());
        });
    } else if (isTutorialFormationEnd()) {
        pointAtMenuFromCamp();
    } else if (isTutorialEquipEnd()) {
        after(2, &Director::TutorialEquipEndMessage1);
    }
}

void TutorialCityManager::TutorialJineiToHensei() {
    // Asks only whether the tutorial runs, so the overlay goes at whatever step she opens the
    // formation.
    if (mIsOn) remove();
}

void TutorialCityManager::TutorialStart_Hensei() {
    if (!mIsOn) return;
    after(2, [this] {
        show(OverlayState().dimmed().message(Step::FORMATION, 0, &Director::TutorialHenseiFocus));
    });
}

void TutorialCityManager::TutorialHenseiFocus() {
    show(OverlayState().cutOut(places::kRecommend).cursor());
}

void TutorialCityManager::TutorialHenseiOsusumeConfirm() {
    if (isTutorialFormation()) remove();
}

void TutorialCityManager::TutorialStart_HenseiConfirm() {
    if (!isTutorialFormation()) return;
    // As in the building dialog, the overlay is first opened in front, and only then does a
    // second, nested wait point at the button.
    after(0, [this] {
        open(OverlayState().blank().skipHidden());
        after(1,
              [this] { show(OverlayState().dimmed().cutOut(places::kYes).cursor().skipHidden()); });
    });
}

void TutorialCityManager::TutorialHenseiOsusumeConfirmOK() {
    // The blank overlay stays until TutorialHenseiOsusumeFinish removes it.
    if (isTutorialFormation()) show(OverlayState().blank());
}

void TutorialCityManager::TutorialHenseiOsusumeFinish(Next nextAction) {
    if (!isTutorialFormation()) return nextAction();
    remove();
    // The overlay is away during the save and is opened afresh afterwards, in front of the dialogs
    // open by then, to point at the formation's close button. nextAction runs at once, without
    // waiting for that pointer.
    save(Step::FORMATIONEND, [this, nextAction = std::move(nextAction)] {
        open(OverlayState().blank());
        after(1, [this] {
            show(OverlayState().dimmed().cutOut(places::kCloseFormation).cursor(OverlayState::UP));
        });
        nextAction();
    });
}

void TutorialCityManager::TutorialHenseiToJinei() {
    if (!mIsOn) return;
    show(OverlayState().blank());
    pointAtMenuFromCamp();
}

// Serves both the return from the formation and an entry to the camp at FORMATIONEND. If both
// happen, the later wait replaces the earlier and the pointer comes once. kMenuUnderCamp is the
// same button as kMenu, with y at -503 instead of -493 and a height of 86 instead of 96.
void TutorialCityManager::pointAtMenuFromCamp() {
    after(1, [this] { show(OverlayState().dimmed().cutOut(places::kMenuUnderCamp).cursor()); });
}

}  // namespace game
