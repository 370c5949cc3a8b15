#pragma once

#include <functional>
#include <optional>

#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"
#include "shell/screens/TutorialGuide.h"
#include "story/tutorial/OverlayState.h"

namespace game {

// Leads a new player once through the game, from the first story to the finish. Her place on that
// road is one step id, which the server keeps; steps are known here by their labels. The screens on
// the road call its hooks whether it runs or not. What is virtual, a test's own director answers.
class TutorialCityManager : public SingletonComponent<TutorialCityManager>,
                            public TutorialGuide,
                            public TutorialProgress {
public:
    using Step = tutorial_sequence_label_DEF;
    using Next = std::function<void()>;
    static constexpr int32_t kBeforeLogin = 1000;

    int32_t tutorialSequence = kBeforeLogin;  // the present step's id
    bool isFooterMenuOff = false;             // from the first draw until the menu is pointed at

    void onCreate() override;

    // --- where she stands (TutorialCityManager.cpp) ---
    void SetTutorialStart();     // the player has just begun
    void SetTutorialContinue();  // or has been here before
    void ForgetPlayer();         // at the title
    void UpdateSequenceID() override;
    virtual void UpdateSequenceIDDirectByLabel(int32_t label) { tutorialSequence = idOf(label); }

    bool isTutorial() const override { return mIsOn; }
    bool isTutorialFinish() const { return !isBefore(Step::END); }
    virtual bool isBattleStart() const { return isTutorialFinish(); }  // the endless battle may run
    bool isTutorialNewGameStart() const override { return isBefore(Step::HOME1); }
    bool isTutorialNameInputed() const { return isBefore(Step::BATTLE1_1); }
    virtual bool isTutorialBattle() const;
    virtual bool isBeforeTutorialNormalBattle() const { return isBefore(Step::BATTLE1END); }
    // The boss button ends the first battle's lesson.
    virtual bool isTutorialProgressNormalBattle() const {
        return isBetween(Step::BATTLE1_8, Step::BATTLE1END);
    }
    virtual bool isTutorialNormalBattleEnd() const { return isAt(Step::BATTLE1END); }
    bool isTutorialBossBattleEnd() const { return isAt(Step::BATTLE2END); }
    bool isTutorialGacha() const { return isAt(Step::GACHA); }
    bool isTutorialGachaEnd() const { return isBetween(Step::GACHAEND, Step::FORMATION); }
    bool isTutorialFormation() const { return isAt(Step::FORMATION); }
    bool isTutorialFormationEnd() const { return isAt(Step::FORMATIONEND); }
    bool isTutorialClaft() const override { return isAt(Step::CLAFT); }
    bool isTutorialClaftEnd() const { return isAt(Step::CLAFTEND); }
    bool isTutorialEquip() const { return isAt(Step::EQUIP); }
    bool isTutorialEquipEnd() const { return isAt(Step::EQUIPEND); }
    bool isTutorialMission() const override { return isAt(Step::MISSION); }

    // --- saving, skipping and finishing ---
    // When it fails, the game goes to its title, and the next login resumes.
    void TutorialStepSave(int32_t step, Next NetComplete);
    bool isSavingStep() const { return mSaving && !mSaving->isDone(); }
    void TutorialSkipAll();
    void resumeAfterSkipQuestion() const;
    void OnTutorialFinish(int select);
    void Finish();

    // --- stories, and beginning anew at a saved step ---
    virtual void AdventureStartBySequenceLabel(int32_t label);
    void OnEndScenario();
    virtual void TutorialNameInputComplete();  // the server has taken her first name
    void StartFirstScenario();                 // before the main scene's screens load
    bool ContinueAfterHomeInfo();              // false if home comes next anyway
    void SendTutorialForHomeInfo(Next OnComplete);
    void TutorialForHomeInfoCompleteGacha();
    void TutorialForHomeInfoCompleteJinei();
    void TutorialForHomeInfoCompleteOmikuji();
    void TutorialForHomeInfoCompleteSisetu();
    void TutorialForHomeInfoCompleteBattle();

    // --- home, the footer and the battles (TutorialBattleSteps.cpp) ---
    void TutorialReady_FirstAdv();
    void TutorialReady_Home();
    void TutorialStart_Home();
    void TutorialCheck_FooterOpen();
    // These open their screens.
    void TutorialCheck_HomeOpen();
    void TutorialCheck_QuestOpen();
    void TutorialCheck_JineiOpen();
    Routine<> ToQuestAsync();
    // Shows what the present step has to say, and goes on to the next step.
    virtual Routine<> TutorialStartBattleMessage(int32_t phase);
    virtual Routine<> TutorialFocusBossBattleButton();
    static Vec2 GetPosition(int32_t focusId);
    static Vec2 GetSize(int32_t focusId);

    // --- the gacha and the formation (TutorialGachaSteps.cpp) ---
    virtual void TutorialReady_Gacha() { openIfOn(OverlayState().blank()); }
    virtual void TutorialStart_Gacha();
    virtual void TutorialCheck_LotGacha();
    virtual void TutorialCheck_LotReceiveGacha(const Next& nextAction);
    void TutorialEnd_Gacha() { StartGachaEnd1Tutorial(); }
    void TutorialReady_Jinei() { openIfOn(OverlayState().blank().skipHidden()); }
    void TutorialStart_Jinei();
    void TutorialJineiToHensei();
    void TutorialReady_Hensei() { openIfOn(OverlayState().blank()); }
    void TutorialStart_Hensei();
    void TutorialHenseiOsusumeConfirm();
    void TutorialReady_HenseiConfirm() override {}
    void TutorialStart_HenseiConfirm() override;
    void TutorialHenseiOsusumeConfirmOK();
    void TutorialHenseiOsusumeFinish(Next nextAction);
    void TutorialHenseiToJinei();

    // --- the lottery, the building and the missions (TutorialCraftSteps.cpp) ---
    void TutorialCheck_ClaftOpen();  // opens the lottery
    void TutorialClaftReady() { openIfOn(OverlayState().blank()); }
    void TutorialClaftStart();
    void TutorialCheck_ClaftExcute(Next NextAction);
    void TutorialClaftResultReady() { openIfOn(OverlayState().blank()); }
    void TutorialClaftResultStart();
    void TutorialCheckResult_ClaftClose(Next NextAction);
    void TutorialEquipSisetuBtn();
    bool CheckEnableEquipButton(int32_t slotId) const;
    void TutorialEquipSisetuSelectBtn();
    void TutorialEquipSelectStart();
    void TutorialEquipSelectBtn(Next nextAction);
    void TutorialJineiToHome(Next nextAction);

private:
    using Director = TutorialCityManager;

    static int32_t idOf(int32_t label);
    bool isAt(int32_t label) const { return mIsOn && tutorialSequence == idOf(label); }
    bool isBefore(int32_t label) const { return mIsOn && tutorialSequence < idOf(label); }
    bool isBetween(int32_t first, int32_t end) const { return isBefore(end) && !isBefore(first); }

    // The overlay. While it loads, the last wish waits for it.
    void open(const ArgumentScreenTutorial& state);  // in front of all dialogs that are open
    void openIfOn(const ArgumentScreenTutorial& state);
    void show(const ArgumentScreenTutorial& state);
    void remove();
    bool keepForLater(std::optional<ArgumentScreenTutorial> wish);
    Routine<> grantWish();

    // One at a time: it takes the place of the one that waits.
    void after(double wait, Next step);
    void after(double wait, OverlayState::Step step);
    void save(int32_t label, Next next);  // and then she is there
    // If it is due, saves that step and removes the overlay before `next`.
    void check(bool isDue, int32_t label, Next next);
    Routine<> saveStep(int32_t step, Next next);
    Routine<> skipAll();
    Routine<> fetchHome(Next next);
    Routine<> playBossAfterFade();
    Routine<> resumeBattle();
    void leaveFinished();
    void giveUp();
    void endRoutines();

    void StartHome1Tutorial();
    void TutorialHome1QuestFocus();
    void checkFooter(bool isDue, int32_t label, Next next);
    void startFirstBattle(int music);
    void TutorialBattle1(const ArgumentScreenTutorial& param) { show(param); }
    void ChangeMessageAction() { ++messageCount; }

    void StartGacha1Tutorial();
    void TutorialGacha1Message2();
    void TutorialGacha1Message3();
    void TutorialGacha1Focus();
    Routine<> checkAgentRelease();
    void checkAgentEnd(int32_t piece);
    void onCheckAgentReleaseComplete() { disposableCheckAgentRelease.clear(); }
    void onCheckAgentReleaseError() { disposableCheckAgentRelease.clear(); }
    void StartGachaEnd1Tutorial();
    Routine<> endGacha();
    void TutorialGachaEnd1Message2();
    void TutorialGachaEnd1Message3();
    void TutorialGachaEnd1MenuFocus();
    void TutorialHenseiFocus();
    void pointAtMenuFromCamp();

    void StartHomeForClaftTutorial();
    void TutorialHomeForClaftMessage2();
    void TutorialHomeForClaftFocus();
    void TutorialInClaftMessageX(int messagenum);
    void TutorialInClaftMessage2() { TutorialInClaftMessageX(3); }
    void TutorialInClaftMessage3() { TutorialInClaftMessageX(4); }
    void TutorialInClaftMessage4() { TutorialInClaftMessageX(5); }
    void TutorialInClaftMessage5() { TutorialInClaftMessageX(6); }
    void TutorialInClaftMessage6() { TutorialInClaftMessageX(7); }
    void TutorialInClaftFocus();
    void TutorialInClaftEndMessage2();
    void TutorialInClaftEndMessage3();
    void TutorialInClaftEndMessage4();
    void TutorialInClaftEndFocus();
    void TutorialEquipMessage1();
    void TutorialEquipMessage2();
    void TutorialEquipSisetuFocus();
    void TutorialEquipSelectReady();
    void TutorialEquipEndMessage1();
    void TutorialEquipEndMessage2();
    void TutorialEquipEndMessage3();
    void TutorialEquipEndFocus();
    void StartHomeForMissionTutorial();
    void TutorialMissionMessageX(int messagenum);
    void TutorialMissionMessage1() { TutorialMissionMessageX(0); }
    void TutorialMissionMessage2() { TutorialMissionMessageX(1); }
    void TutorialMissionMessage3() { TutorialMissionMessageX(2); }
    void TutorialMissionMessage4() { TutorialMissionMessageX(3); }
    void TutorialMissionMessage5() { TutorialMissionMessageX(4); }
    void TutorialMissionFinish();
    Routine<> sendOff();

    bool mIsOn = false;
    bool mHasEndedGacha = false;                  // since the login
    size_t messageCount = 0;                      // of the battle message that shows
    std::optional<ArgumentScreenTutorial> mWish;  // of the loading overlay; none: to be removed
    std::shared_ptr<RunningBase> mSaving, mFade;
    Bag mRun, mTimer, mWishing, disposableCheckAgentRelease;  // all end on the way to the title
};

}  // namespace game
