#pragma once

#include <functional>

#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"
#include "shell/screens/TutorialGuide.h"

namespace game {

// Leads a new player through the first steps. For now there is no tutorial: every player has
// finished it.
class TutorialCityManager : public SingletonComponent<TutorialCityManager>,
                            public TutorialGuide,
                            public TutorialProgress {
public:
    bool isTutorial() const override { return false; }
    void SetTutorialStart() {}     // the player has just begun
    void SetTutorialContinue() {}  // or has been here before
    // Starts the scenario that a player at the beginning sees before the main scene.
    void StartFirstScenario() {}
    // Sends the home call and goes on from where the player stands; false if home comes next
    // anyway.
    bool ContinueAfterHomeInfo() { return false; }
    void UpdateSequenceID() override {}
    bool isTutorialNewGameStart() const override { return false; }
    bool isTutorialClaft() const override { return false; }
    bool isTutorialMission() const override { return false; }
    bool isTutorialGachaEnd() const { return false; }
    virtual void TutorialEnd_Gacha() {}          // the first draw's girl has been released
    bool isFooterMenuOff = false;                // the footer stays closed
    virtual void TutorialNameInputComplete() {}  // the server has taken her first name
    void TutorialReady_Home() {}
    void TutorialStart_Home() {}
    // What these buttons open, unless the tutorial waits for them.
    void TutorialCheck_FooterOpen() {}
    void TutorialCheck_HomeOpen();
    void TutorialCheck_QuestOpen();
    void TutorialCheck_JineiOpen();
    void TutorialCheck_ClaftOpen();
    void TutorialReady_HenseiConfirm() override {}
    void TutorialStart_HenseiConfirm() override {}

    // --- the camp, the formation and the buildings; a test's own director may listen ---
    using Next = std::function<void()>;
    virtual void TutorialReady_Jinei() {}
    virtual void TutorialStart_Jinei() {}
    virtual void TutorialJineiToHensei() {}
    virtual void TutorialJineiToHome(const Next& next) { next(); }
    virtual void TutorialReady_Hensei() {}
    virtual void TutorialStart_Hensei() {}
    virtual void TutorialHenseiOsusumeConfirm() {}
    virtual void TutorialHenseiOsusumeConfirmOK() {}
    virtual void TutorialHenseiOsusumeFinish(const Next& next) { next(); }
    virtual void TutorialHenseiToJinei() {}
    virtual void TutorialEquipSisetuBtn() {}
    virtual bool CheckEnableEquipButton(int32_t /*slotId*/) const { return true; }
    virtual void TutorialEquipSisetuSelectBtn() {}
    virtual void TutorialEquipSelectStart() {}
    virtual void TutorialEquipSelectBtn(const Next& nextAction) { nextAction(); }

    // --- the gacha ---
    virtual void TutorialReady_Gacha() {}
    virtual void TutorialStart_Gacha() {}
    virtual void TutorialCheck_LotGacha() {}
    virtual void TutorialCheck_LotReceiveGacha(const Next& nextAction) { nextAction(); }

    // --- the molding lottery ---
    virtual void TutorialClaftReady() {}
    virtual void TutorialClaftStart() {}
    virtual void TutorialClaftResultReady() {}
    virtual void TutorialClaftResultStart() {}
    virtual void TutorialCheck_ClaftExcute(Next next) { next(); }
    virtual void TutorialCheckResult_ClaftClose(Next next) { next(); }

    // --- what the live asks; a test's own director may answer otherwise ---
    int32_t tutorialSequence = 0;                        // the present step
    virtual bool isBattleStart() const { return true; }  // the endless battle may run
    virtual bool isTutorialBattle() const { return false; }
    virtual bool isBeforeTutorialNormalBattle() const { return false; }
    virtual bool isTutorialNormalBattleEnd() const { return false; }
    // The boss button ends the first battle's lesson.
    virtual bool isTutorialProgressNormalBattle() const { return false; }
    // Shows what the present step has to say of a phase, and goes on to the next step.
    virtual Routine<> TutorialStartBattleMessage(int32_t /*phase*/) { co_return; }
    virtual Routine<> TutorialFocusBossBattleButton() { co_return; }
    virtual void UpdateSequenceIDDirectByLabel(int32_t /*label*/) {}
    virtual void AdventureStartBySequenceLabel(int32_t /*label*/) {}
};

}  // namespace game
