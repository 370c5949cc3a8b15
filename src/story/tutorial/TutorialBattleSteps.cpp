// The tutorial from the first story to the boss button, and the footer's ways from step to step.
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/menu/BattleMenu.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Values.h"
#include "pool/story/TutorialQueries.h"
#include "records/master/MasterGuidance.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/tutorial/TutorialCityManager.h"
#include "story/tutorial/TutorialPlaces.h"

namespace game {

namespace {

// The middle of a cut-out and its whole extent, as OverlayState takes them.
struct Focus {
    Vec2 position, size;
};
// Nothing, the guests, the player's energy ball, the rival's gauge, and the corner beside it.
constexpr Focus kFocuses[] = {{{0, -999}, {0, 0}},
                              {{0, -40}, {380, 405}},
                              {{-318, 80}, {320, 305}},
                              {{320, 480}, {485, 115}},
                              {{981, 476}, {345, 110}}};

// The index of the guests in kFocuses, which is the focus id in the sequence rows.
constexpr int32_t kGuests = 1;

const Focus& focusOf(int32_t id) {
    // An id outside the table falls back to entry 0, whose empty size means no cut-out.
    return kFocuses[id >= 0 && id < std::ssize(kFocuses) ? id : 0];
}

void changeTo(const char* screen) {
    ScreenManager::Instance().ChangeScreen(screen);
}

}  // namespace

// --- home ---

void TutorialCityManager::TutorialReady_FirstAdv() {
    // Stays black until OnEndScenario blanks it once the name has been entered.
    if (isTutorialNewGameStart()) open(OverlayState().colored({0, 0, 0, 1}).skipHidden());
}

void TutorialCityManager::TutorialReady_Home() {
    // At the start of a new game the black overlay is already up and must not be replaced by a
    // clear one.
    if (isTutorialClaftEnd() || isTutorialNewGameStart()) return;
    // Opened clear and ahead of time, because show only updates an overlay that is there and does
    // not open one.
    openIfOn(OverlayState().blank().skipHidden());
}

void TutorialCityManager::TutorialStart_Home() {
    // One step's opening at the most; at other steps home starts nothing.
    if (isTutorialNameInputed()) {
        StartHome1Tutorial();
    } else if (isTutorialClaft()) {
        StartHomeForClaftTutorial();
    } else if (isTutorialMission()) {
        StartHomeForMissionTutorial();
    }
}

void TutorialCityManager::StartHome1Tutorial() {
    after(2, [this] {
        show(OverlayState().dimmed().message(Step::HOME1, 0, &Director::TutorialHome1QuestFocus));
    });
}

void TutorialCityManager::TutorialHome1QuestFocus() {
    // Sets no colour, so the mask stays dimmed from the message before. Without a message the hole
    // lets the tap through to the menu.
    show(OverlayState().cutOut(places::kMenu).cursor());
}

// --- the footer ---

void TutorialCityManager::TutorialCheck_FooterOpen() {
    const TutorialPlace* button = isTutorialNameInputed() ? &places::kFooterQuest
                                  : isTutorialGachaEnd() || isTutorialEquip() ? &places::kFooterCamp
                                  : isTutorialFormationEnd()                  ? &places::kFooterHome
                                                                              : nullptr;
    // At other steps the overlay is left as it is.
    if (button) show(OverlayState().cutOut(*button).cursor());
}

void TutorialCityManager::checkFooter(bool isDue, int32_t label, Next next) {
    // A clear overlay without the skip button covers the screen while the step is being saved;
    // check removes it after the reply.
    if (isDue) show(OverlayState().blank().skipHidden());
    check(isDue, label, std::move(next));
}

void TutorialCityManager::TutorialCheck_HomeOpen() {
    // When the formation is done, CLAFT is saved first and the home screen follows; at other steps
    // the screen changes at once.
    checkFooter(isTutorialFormationEnd(), Step::CLAFT, [] { changeTo(ScreenName::CityHome); });
}

void TutorialCityManager::TutorialCheck_JineiOpen() {
    checkFooter(isTutorialGachaEnd(), Step::FORMATION, [] { changeTo(ScreenName::Jinei); });
}

// Outside its step, the battle chooses its music when it hears that it is shown.
void TutorialCityManager::TutorialCheck_QuestOpen() {
    if (!isTutorialNameInputed()) return changeTo(ScreenName::Quest);
    checkFooter(true, Step::BATTLE1_1,
                [this] { startFirstBattle(static_cast<int>(SOUND_BGM_NUM::BATTLE_1)); });
}

Routine<> TutorialCityManager::ToQuestAsync() {
    co_await frames(1);
    // Sets the step here without saving it, unlike the way through checkFooter. It has to be set
    // before the battle starts.
    tutorialSequence = idOf(Step::BATTLE1_1);
    remove();
    // The track follows the area: area 1 plays number 2.
    startFirstBattle(poolOf<StageQueries>().getCurrentAreaId() + 1);
}

void TutorialCityManager::startFirstBattle(int music) {
    // Held in mRun, so that the way to the title ends the battle's routine with the others.
    start(mRun, BattleManager::Instance().BattleTutorialStart());
    MySoundManagerScript::Instance().PlayBGM(music);
    changeTo(ScreenName::Quest);
}

// --- the battles ---

Vec2 TutorialCityManager::GetPosition(int32_t focusId) {
    return focusOf(focusId).position;
}

Vec2 TutorialCityManager::GetSize(int32_t focusId) {
    return focusOf(focusId).size;
}

// The battle resumes by itself.
Routine<> TutorialCityManager::TutorialStartBattleMessage(int32_t) {
    const auto& pool = poolOf<TutorialQueries>();
    // Paused before the overlay opens, so that the battle stands still behind the text.
    BattleManager::Instance().TweenPauseAll();
    int32_t label = pool.GetBattleSequenceLabel(tutorialSequence);
    const data::SD_Tutorial_sequence* row = pool.getTutorialSequenceDataByLabel(label);
    if (!row) co_return;

    // The loop below reads the row from the front, so filled messages have to come before empty
    // ones: two texts and an empty one give 2.
    auto count = static_cast<size_t>(std::ranges::count_if(
        row->message, [](const std::string& message) { return !message.empty(); }));
    OverlayState state = OverlayState().dimmed();
    state.Position = GetPosition(row->focus_id);
    state.Size = GetSize(row->focus_id);
    // Focus 0 has no width, and so no hole.
    state.isViewUnmask = state.Size.x > 0;
    // At 4:3 the field fills the higher window, and the guests stand further apart.
    if (row->focus_id == kGuests && ResolutionManager::Instance().IsCheckAspect()) {
        // The guests' middle (0, -40) becomes about (0, -53.3), and their size (380, 405) about
        // (506.7, 540).
        state.Position = state.Position * (4 / 3.f);
        state.Size = state.Size * (4 / 3.f);
    }
    // The row's hand needs a hole to point at, so it is left out when there is none.
    if (row->is_forefinger == 1 && state.isViewUnmask) state.cursor(OverlayState::UP);
    state.isMessage = count > 0;
    state.NextAction = [this] { ChangeMessageAction(); };
    // Opened once, before there is any text; the loop then only changes the message and its
    // speaker.
    open(state);
    for (messageCount = 0; messageCount < count;) {
        state.Message = row->message[messageCount];
        state.MessageVessamorID = valueAt(row->message_vessamor_id, messageCount);
        TutorialBattle1(state);
        // Compares with a copy of the count taken at the start of the round, so a tap that moves
        // messageCount ends the wait.
        co_await until([this, shown = messageCount] { return messageCount != shown; });
    }
    // The next label is the next step: after label 7 comes 8. The step moves on before the overlay
    // goes.
    UpdateSequenceIDDirectByLabel(label + 1);
    remove();
}

Routine<> TutorialCityManager::TutorialFocusBossBattleButton() {
    open(OverlayState()
             .cutOutOn(&field<BattleMenu>().GetRectBossBattleButton())
             .cursor(OverlayState::UP));
    co_await frames(1);
}

}  // namespace game
