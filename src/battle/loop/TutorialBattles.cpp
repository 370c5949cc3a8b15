/*
 * Runs the tutorial's two battles, the first and the boss's. prepareTutorialBattle sets the field
 * and isInit tells the waiting routines that it is ready; the director's sequence then decides
 * which messages stop the records. For the boss, PlayTutorialFade rebuilds the field and raises
 * isBossBattleInit, which TutorialBossBattlePlay waits for, so the boss can't begin on the old
 * field.
 */
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/hud/BattleUIManager.h"
#include "battle_view/menu/BattleMenu.h"
#include "pool/story/TutorialQueries.h"
#include "records/master/MasterConstants.h"
#include "shell/display/CameraManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

using Step = tutorial_sequence_label_DEF;

TutorialCityManager& director() {
    return TutorialCityManager::Instance();
}

int32_t battleLabel() {
    return poolOf<TutorialQueries>().GetBattleSequenceLabel(director().tutorialSequence);
}

bool isAsking() {
    static const std::string id = ScreenName::DialogMultipurpose;  // it is asked in every frame
    return ScreenManager::Instance().GetOpenDialog(id);
}

void lightArrows(int wins) {
    BattleManager::ChangeArrowActive(BattleMenu::kArrows);
    BattleManager::ProgressBattleCount(wins, BattleMenu::kArrows, 1);
}

// Plays a battle's records back to back, without a clock, and stops for what the director says.
class Battle_Tutorial {
public:
    static Routine<> TutorialStart() { co_await frames(1); }

    // The frame's wait sits in the loop's header, so a continue waits too and comes back to the
    // same record; count moves on only at the end of a round.
    Routine<> TutorialUpdate(const ResponceLog& log, BattleTurnAction& turns) {
        const std::vector<data::result_process>* records = log.GetProcess();
        for (; records && count < records->size(); co_await frames(1)) {
            if (isAsking()) continue;
            const data::result_process& record = (*records)[count];
            if (hasMessage(record.phase)) {
                co_await director().TutorialStartBattleMessage(record.phase);
                // The message may have moved the director's sequence to a step with another
                // message for this phase. That one is played in the next round, and the record
                // waits until none is left.
                if (hasMessage(record.phase)) continue;
            }
            BattleManager::Instance().TweenPlayAll();
            // Phase 0 is passed over here, whereas BattleAsync ends on it.
            if (record.phase != 0) co_await turns.BattleTutolialTask(log, record);
            ++count;
        }
    }

    static Routine<> TutorialEnd() {
        co_await until([] { return !isAsking(); });
        if (director().isBeforeTutorialNormalBattle())
            co_await director().TutorialFocusBossBattleButton();
    }

private:
    // These three phases speak for themselves, at the right moment.
    static bool hasMessage(int32_t phase) {
        return phase != 2 && phase != 7 && phase != 9 &&
               poolOf<TutorialQueries>().GetTutorialBattleSequence(director().tutorialSequence,
                                                                   phase);
    }

    size_t count = 0;
};

}  // namespace

// --- setting up ---

void BattleManager::SetTutorialBattleScreen() {
    // Lowered before the routine starts, or those who wait for isInit would go on with the former
    // field.
    isInit = false;
    start(_disposable, SetTutorialBattleNeed());
}

Routine<> BattleManager::SetTutorialBattleNeed() {
    co_await InitProcessBattle();
    co_await prepareTutorialBattle();
    isInit = true;
}

Routine<> BattleManager::prepareTutorialBattle() {
    _skip.clear();
    co_await BattleTurnAction::TutorialBattleLogConnection(_battleLogManager);
    co_await SetCharacterParameter();
    field<BattleUIManager>().Reset();
    field<CharacterManager>().TurnInit();
    // One bar short of full; the end of the first battle fills the last one in PlayTutorialBattle.
    lightArrows(BattleMenu::kArrows - 1);
    co_await SetBattleScreenInfo();
}

Routine<> BattleManager::IntermediateBattleTutorial() {
    co_await until([this] { return isInit; });
    currentBattleType = Tutorial;
    field<BattleUIManager>().ChangeCommonText(Tutorial);
    field<BattleUIManager>().ChangeModeButtonInteractive(Tutorial);
}

// The director's routines outlive the field; what works on the field ends with either.
Routine<> BattleManager::inRun(Routine<> routine) {
    auto run = start(_disposable, std::move(routine));
    Bag caller;
    // The bag ends the run if the caller's routine is dropped during the wait; _disposable ends it
    // with the field.
    caller.add(run);
    co_await until([&] { return run->isDone(); });
    // Done without a result means that it was cut off. Throwing keeps the caller from taking the
    // next step of a battle that is gone.
    if (!run->result()) throw std::runtime_error("the tutorial's battle has been stopped");
}

// --- the first battle ---

Routine<> BattleManager::BattleTutorialStart() {
    co_await IntermediateBattleTutorial();
    // While the label is -1 there is nothing to introduce, and introduceTutorialBattle would move
    // the sequence on to label 0.
    co_await until([] { return battleLabel() != -1; });
    co_await inRun(introduceTutorialBattle(1));
    co_await inRun(PlayTutorialBattle());
}

Routine<> BattleManager::StartTutorialBattle() {
    co_await until([this] { return isInit; });
    co_await inRun(introduceTutorialBattle(0));
    // Not awaited: the caller gets control back after the introduction, whereas
    // BattleTutorialStart holds it until the battle is over.
    start(_disposable, PlayTutorialBattle());
}

Routine<> BattleManager::introduceTutorialBattle(double pause) {
    ChangeUserInformation();
    // Kept from before the pause and the message, so the step is counted from the label that was
    // introduced: 4 leads to 5.
    int32_t label = battleLabel();
    if (pause > 0) co_await seconds(pause);
    co_await director().TutorialStartBattleMessage(label);
    director().UpdateSequenceIDDirectByLabel(label + 1);
}

Routine<> BattleManager::PlayTutorialBattle() {
    Battle_Tutorial battle;
    co_await battle.TutorialStart();
    co_await battle.TutorialUpdate(log(), _turnAction);
    co_await battle.TutorialEnd();
    // Past the tutorial's normal battle the arrows and the button stay as they are.
    if (!director().isBeforeTutorialNormalBattle()) co_return;
    lightArrows(BattleMenu::kArrows);
    SetBossChallenge(BossChallenge::Possible);
}

// --- the boss ---

Routine<> BattleManager::PlayTutorialFade() {
    co_await until([this] { return isInit; });
    co_await inRun(TutorialBattleScreenReset());
    isBossBattleInit = true;
}

Routine<> BattleManager::TutorialBattleScreenReset() {
    constexpr float kCovered = 2.5f;  // seconds into the transition
    co_await field<BattleUIManager>().Play(
        {.EffectNum = AESetting::TransitionIn, .StartTime = kCovered});
    field<EffectManager>().StopChildParticles();
    co_await prepareTutorialBattle();
}

Routine<> BattleManager::TutorialBossBattlePlay() {
    // Must come before the battle, as its messages are looked up by the director's sequence.
    director().UpdateSequenceIDDirectByLabel(Step::BATTLE2);
    co_await until([this] { return isBossBattleInit; });
    co_await inRun(playTutorialBoss());
    director().UpdateSequenceIDDirectByLabel(Step::BATTLE2END);
    director().AdventureStartBySequenceLabel(Step::BATTLE2END);
    CameraManager::Instance().ScreenCamera();
}

Routine<> BattleManager::playTutorialBoss() {
    lightArrows(BattleMenu::kArrows);
    SetBossChallenge(BossChallenge::Reserved);
    ChangeUserInformation();
    field<BattleUIManager>().Reset();
    co_await field<BattleUIManager>().playToEnd({AESetting::TransitionOut});
    co_await PlayTutorialBattle();
    co_await seconds(2);
}

}  // namespace game
