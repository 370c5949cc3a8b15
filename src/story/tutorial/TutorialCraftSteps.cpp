// The tutorial from the molding lottery, over the first building, to the finish.
#include "equipment/warehouse/StockDialog.h"
#include "pool/story/TutorialQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "story/tutorial/TutorialCityManager.h"
#include "story/tutorial/TutorialPlaces.h"

namespace game {

// --- the way to the lottery ---

void TutorialCityManager::StartHomeForClaftTutorial() {
    // The wait goes through after, which holds one step at a time, so a later call to after takes
    // this one's place.
    after(2, [this] {
        show(OverlayState()
                 .dimmed()
                 .cutOut(places::kHomeCraft)
                 .message(Step::CLAFT, 0, &Director::TutorialHomeForClaftMessage2));
    });
}

// Every step builds its overlay from a new OverlayState and nothing carries over, so the cut-out
// over the home button must be named again here and in the focus step.
void TutorialCityManager::TutorialHomeForClaftMessage2() {
    show(OverlayState()
             .cutOut(places::kHomeCraft)
             .message(Step::CLAFT, 1, &Director::TutorialHomeForClaftFocus));
}

// With no message there is no follow-up step, so the chain rests here until
// TutorialCheck_ClaftOpen is called.
void TutorialCityManager::TutorialHomeForClaftFocus() {
    show(OverlayState().cutOut(places::kHomeCraft).cursor());
}

void TutorialCityManager::TutorialCheck_ClaftOpen() {
    // Only the overlay depends on the step; the lottery opens either way. Nothing is saved here,
    // so CLAFT covers both the talk at home (messages 0 and 1) and the one in the lottery (2 to
    // 7).
    if (isTutorialClaft()) remove();
    openOnce(ScreenName::EquipOmikuji);
}

// --- the lottery ---

void TutorialCityManager::TutorialClaftStart() {
    // At CLAFTEND the step after the draw is already saved, so the lottery's messages are passed
    // over and the talk goes on with those about the result.
    if (isTutorialClaftEnd()) return TutorialClaftResultStart();
    if (!isTutorialClaft()) return;
    after(2, [this] {
        show(OverlayState().dimmed().message(Step::CLAFT, 2, &Director::TutorialInClaftMessage2));
    });
}

// Shows one of messages 3 to 7 and picks its follower from kThen by messagenum - 3.
// TutorialInClaftMessage2 passes 3, which gives index 0 and so TutorialInClaftMessage3, which
// passes 4; 7 gives index 4, the focus on the button. There is no range check, so a new message
// needs its entry in kThen too.
void TutorialCityManager::TutorialInClaftMessageX(int messagenum) {
    constexpr int kFirst = 3;
    constexpr OverlayState::Step kThen[] = {
        &Director::TutorialInClaftMessage3, &Director::TutorialInClaftMessage4,
        &Director::TutorialInClaftMessage5, &Director::TutorialInClaftMessage6,
        &Director::TutorialInClaftFocus};
    OverlayState state =
        OverlayState().message(Step::CLAFT, messagenum, kThen[messagenum - kFirst]);
    show(messagenum == kFirst ? state.cutOut(places::kMaterial) : state);
}

void TutorialCityManager::TutorialInClaftFocus() {
    // This button is looked up when the step runs, while the other cut-outs of the lottery come
    // from the fixed places.
    show(OverlayState().cutOutOn(findWidget(ScreenName::EquipOmikuji, "Button_Execute")).cursor());
}

void TutorialCityManager::TutorialCheck_ClaftExcute(Next NextAction) {
    // CLAFTEND is saved before NextAction runs, so a restart after that resumes with the result
    // and not with the lottery's first messages.
    check(isTutorialClaft(), Step::CLAFTEND, std::move(NextAction));
}

// Reached from the result screen and also from TutorialClaftStart, when the lottery opens at
// CLAFTEND.
void TutorialCityManager::TutorialClaftResultStart() {
    if (!mIsOn) return;
    after(2, [this] {
        show(OverlayState().dimmed().message(Step::CLAFTEND, 0,
                                             &Director::TutorialInClaftEndMessage2));
    });
}

void TutorialCityManager::TutorialInClaftEndMessage2() {
    show(OverlayState().message(Step::CLAFTEND, 1, &Director::TutorialInClaftEndMessage3));
}

void TutorialCityManager::TutorialInClaftEndMessage3() {
    show(OverlayState().message(Step::CLAFTEND, 2, &Director::TutorialInClaftEndMessage4));
}

void TutorialCityManager::TutorialInClaftEndMessage4() {
    show(OverlayState().message(Step::CLAFTEND, 3, &Director::TutorialInClaftEndFocus));
}

// After a restart there is no result.
void TutorialCityManager::TutorialInClaftEndFocus() {
    // Both places have the same position and size, {-883, 309} and {154, 140}, but name buttons on
    // different screens, so the choice must follow the screen that is there.
    bool hasResult = !ScreenManager::Instance().CheckDisable(ScreenName::EquipOmikujiResult);
    show(OverlayState()
             .cutOut(hasResult ? places::kCloseResult : places::kToEquipment)
             .cursor(OverlayState::UP));
}

// On the road every way out leads to the camp, for only there does it go on.
void TutorialCityManager::TutorialCheckResult_ClaftClose(Next NextAction) {
    // Asked once, so that check and the choice of the way out agree. When it is due, the caller's
    // NextAction is dropped and toCampBuildings runs in its place.
    bool isDue = isTutorialClaftEnd();
    check(isDue, Step::EQUIP, isDue ? toCampBuildings : std::move(NextAction));
}

// --- the building ---

void TutorialCityManager::TutorialEquipSisetuBtn() {
    if (!isTutorialEquip()) return;
    show(OverlayState().blank());
    after(1, &Director::TutorialEquipMessage1);
}

void TutorialCityManager::TutorialEquipMessage1() {
    show(OverlayState().dimmed().message(Step::EQUIP, 0, &Director::TutorialEquipMessage2));
}

void TutorialCityManager::TutorialEquipMessage2() {
    show(OverlayState().message(Step::EQUIP, 1, &Director::TutorialEquipSisetuFocus));
}

void TutorialCityManager::TutorialEquipSisetuFocus() {
    show(OverlayState().dimmed().cutOut(places::kCampSlot).cursor());
}

// At EQUIP only slot 2 answers true, the one that kCampSlot cuts out; slot 1, for example, gets
// false. At other steps, or with the tutorial off, every slot is enabled.
bool TutorialCityManager::CheckEnableEquipButton(int32_t slotId) const {
    constexpr int32_t kSlot = 2;
    return !isTutorialEquip() || slotId == kSlot;
}

void TutorialCityManager::TutorialEquipSisetuSelectBtn() {
    // The step stays EQUIP, which TutorialEquipSelectStart needs in order to go on in the dialog.
    if (isTutorialEquip()) remove();
}

void TutorialCityManager::TutorialEquipSelectStart() {
    if (!isTutorialEquip()) return;
    // The second wait is set inside the first one's step, because two calls side by side would
    // leave only the later. The blank overlay is opened anew rather than just shown, since open
    // puts it in front of the dialogs that are open by then.
    after(0, [this] {
        TutorialEquipSelectReady();
        after(2, [this] {
            show(OverlayState().dimmed().cutOut(places::kFirstBuilding).cursor(OverlayState::UP));
        });
    });
}

void TutorialCityManager::TutorialEquipSelectReady() {
    if (isTutorialEquip()) open(OverlayState().blank());
}

void TutorialCityManager::TutorialEquipSelectBtn(Next nextAction) {
    // Away from this step the choice goes straight through, with nothing saved or shown.
    if (!isTutorialEquip()) return nextAction();
    show(OverlayState().blank());
    save(Step::EQUIPEND, [this, nextAction = std::move(nextAction)] {
        // Set before nextAction, so a hook that nextAction calls may still put its own wait in
        // place of this one.
        after(2, &Director::TutorialEquipEndMessage1);
        nextAction();
    });
}

// TutorialStart_Jinei also begins here when the camp is entered at EQUIPEND, so these messages
// must not rely on the building dialog having just closed.
void TutorialCityManager::TutorialEquipEndMessage1() {
    show(OverlayState().dimmed().message(Step::EQUIPEND, 0, &Director::TutorialEquipEndMessage2));
}

void TutorialCityManager::TutorialEquipEndMessage2() {
    show(OverlayState().message(Step::EQUIPEND, 1, &Director::TutorialEquipEndMessage3));
}

void TutorialCityManager::TutorialEquipEndMessage3() {
    show(OverlayState().message(Step::EQUIPEND, 2, &Director::TutorialEquipEndFocus));
}

void TutorialCityManager::TutorialEquipEndFocus() {
    show(OverlayState().dimmed().cutOut(places::kCampHome).cursor(OverlayState::UP));
}

void TutorialCityManager::TutorialJineiToHome(Next nextAction) {
    // MISSION is saved before nextAction leaves the camp, so isTutorialMission already holds when
    // home asks for it.
    check(isTutorialEquipEnd(), Step::MISSION, std::move(nextAction));
}

// --- the missions ---

void TutorialCityManager::StartHomeForMissionTutorial() {
    after(2, &Director::TutorialMissionMessage1);
}

// Takes 0 to 4, which is also the index into kThen, without a range check. Message 0 is dimmed and
// cuts out the missions button, 1 only cuts it out, 2 to 4 show the text alone, and 4 leads to
// TutorialMissionFinish.
void TutorialCityManager::TutorialMissionMessageX(int messagenum) {
    constexpr OverlayState::Step kThen[] = {
        &Director::TutorialMissionMessage2, &Director::TutorialMissionMessage3,
        &Director::TutorialMissionMessage4, &Director::TutorialMissionMessage5,
        &Director::TutorialMissionFinish};
    OverlayState state = OverlayState().message(Step::MISSION, messagenum, kThen[messagenum]);
    if (messagenum == 0) state.dimmed();
    if (messagenum <= 1) state.cutOut(places::kHomeMissions);
    show(state);
}

void TutorialCityManager::TutorialMissionFinish() {
    TutorialQueries::OpenSpotTutorial_Direct_AboutThisGame();
    start(mRun, sendOff());
}

Routine<> TutorialCityManager::sendOff() {
    // Gives the screen just asked for a frame to appear; if it were not there yet, the wait for
    // its closing could end at once.
    co_await frames(1);
    co_await closed(ScreenName::SpotTutorial);
    co_await frames(1);
    // The overlay goes before the question is put, and the answer is handed on to
    // OnTutorialFinish.
    remove();
    OnTutorialFinish(co_await ask("DIALOG_TUTORIAL_FINISH"));
}

}  // namespace game
