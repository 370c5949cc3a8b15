#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "base/SingletonComponent.h"
#include "battle/BattleType.h"
#include "battle/exchange/AgreedPrice.h"
#include "battle/exchange/BattleLogManager.h"
#include "battle/loop/Adventure.h"
#include "battle/loop/BattleTimeManager.h"
#include "battle/replay/BattleTurnAction.h"
#include "engine/core/Property.h"
#include "pool/core/Neighbours.h"

namespace game {

// The live that never stops: asks the server for a battle, replays it, has it ended, and begins
// again, wherever the player is. Screens only choose which battle comes next. What it shows is
// found with onField<T>().
class BattleManager : public SingletonComponent<BattleManager>, public RunningBattle {
public:
    enum class State { Prepare, Battle, Judgment, Finish };
    using BattleStackData = game::BattleStackData;
    using BattleRequest = game::BattleRequest;
    using enum game::BattleStackData;

    // The present VS live. The pool may already hold the next opponent, and another battle's
    // outcome.
    struct VersusLive {
        std::string opponent;
        int32_t isWin = 0;
    };

    // --- the loop (loop/BattleLoop.cpp) ---
    void BattleInit();  // ends the run before it
    void BattlePlay();
    void Stop();
    void onUpdate(const Tick&) override;

    // --- the present battle ---
    BattleStackData GetCurrentType() const { return currentBattleType; }
    // The turn of such a battle has come, and the server hasn't begun it.
    bool IsBeginning(BattleStackData type) {
        return currentBattleType == type && !log().GetProcess();
    }
    bool isAgainstBoss() const override { return currentBattleType == Boss; }
    bool isSpecialAwaited() const override;
    const RequestArray& GetRequest() const { return _currentStageRequest; }
    const std::string& GetRaidId() const { return mRaidId; }
    const VersusLive& GetVersusLive() const { return mVersus; }
    const AgreedPrice& GetPrice() const { return mPrice; }
    std::string GetStageTitle() const;
    bool IsBattleStart() const { return BattleState == State::Battle; }
    // She waits for the present live: she has chosen it, or looks on, and doesn't know yet that it
    // can't go on.
    bool isWatched() const;
    void noteFailure() { mHasFailed = true; }
    void noteWatcher() { mHasFailed = false; }  // she comes to look on
    void SetBattleState(State state) { BattleState = state; }
    BattleLogManager& GetBattleLogManager() { return _battleLogManager; }
    BattleTimeManager& GetTimeManager() { return _battleTimeManager; }
    Bag& replay() { return _skip; }  // for what a phase starts and doesn't wait for: a skip ends it

    State BattleState = State::Prepare;
    std::string currentAction;  // of the record that was played last
    int currentPhase = 0;       // so many have been
    bool isPlaying = false;
    std::shared_ptr<const data::marshaling> discoveredRaid;  // the last that a battle has found
    int endedSorties = 0;  // each has changed what the server knows of its raid

    // --- the next one: a reservation holds for one battle ---
    void SetBattleTypeStack(BattleStackData type, AgreedPrice price = {});
    void SetRequestID(BattleRequest index, int32_t value);
    void SetAllRequestID(const RequestArray& request);
    void SetNextBattleData(BattleStackData type, const RequestArray& request);
    int32_t RequestedStageId() const { return _nextBattleStartRequest[Stage_Id]; }
    bool hasBookedApart() const;  // a live that has a call of its own to begin with
    void takeReservation();
    // The next battle will be there, or the one after a boss who goes first.
    bool IsStageAhead(int32_t stageId) const;
    bool IsReserveBoss() const { return _stackDataRP.value() == Boss; }
    // To that raid, booked or about to begin: the server hasn't counted them.
    int32_t ReservedSorties(const std::string& raidId);
    // The battle that was asked for can't be had: a normal one takes its place.
    void OnErrorBattleTypeNormalSet();
    int32_t BuyType = 0;  // how the next VS live is paid
    // The next battle waits for as long as a copy of this is kept.
    [[nodiscard]] std::shared_ptr<const void> holdNext() const { return mHolds; }

    static bool IsGetRewards(BattleStackData type) { return type == Normal; }
    static bool CheckCanBattleSkipFunction(double progress, double limitMinutes) {
        return progress >= limitMinutes * 60;
    }
    static void TextMessageScreen(const std::string& textId, const std::string& battleName);

    // --- the replay and its clock (loop/BattleReplay.cpp) ---
    Routine<bool> BattleskipEvent();  // false: this battle has been skipped already
    void TweenPauseAll();
    void TweenPlayAll();
    int GetBattleSpeed();  // 1 to 3: the further the replay is behind real time, the faster
    static bool IsLoginGame();
    static bool IsBattleWinner();  // lives were fought while she was away

    // --- bosses and music (loop/BossChallenge.cpp) ---
    static void SetBossChallenge(BossChallenge state);
    void CheckBossChallengeData(BattleStackData type) const;
    static void ChangeArrowActive(int count);
    static void ProgressBattleCount(int wins, int count, float duration);
    // Beats an old boss at a stroke.
    void StratBossSoutou(int32_t stageId, int32_t itemCount, AgreedPrice price = {});
    static void UpdateBGMPlay(BattleStackData type);

    // --- the tutorial's two battles, which its director leads (loop/TutorialBattles.cpp) ---
    void SetTutorialBattleScreen();
    Routine<> IntermediateBattleTutorial();
    Routine<> BattleTutorialStart();
    Routine<> StartTutorialBattle();
    Routine<> PlayTutorialFade();
    Routine<> TutorialBossBattlePlay();

private:
    Routine<> PlayAsync();
    Routine<> InitProcessBattle();
    Routine<> PreparationBeforeBattleStart();
    Routine<> SetBattleScreenInfo();
    Routine<> SetCharacterParameter();
    Routine<> PreProcessingBattle();
    Routine<> AfterProcessBattle();
    Routine<> NextProcessBattle();
    Routine<> WaitNextBattle(double wait);
    void RewardLog();
    void ChangeUserInformation();
    void showCaptions();

    void showReservation() const;
    void cancelBossReservation() const;

    Routine<> BattleAsync();
    static Routine<> uncover(float duration);
    void skip();
    void onReturn();

    Routine<> ChangeDrawBossProgressAction();
    static Routine<> ChangeDrawBossProgress();
    static Routine<> SendGetStageListAsync();
    Routine<> OpenResultBossDialog(int32_t stageId);
    Routine<> BossSoutouEvent(int32_t stageId, int32_t itemCount, AgreedPrice price);

    Routine<> SetTutorialBattleNeed();
    Routine<> prepareTutorialBattle();
    Routine<> introduceTutorialBattle(double pause);
    Routine<> PlayTutorialBattle();
    Routine<> TutorialBattleScreenReset();
    Routine<> playTutorialBoss();
    Routine<> inRun(Routine<> routine);

    ResponceLog& log() { return _battleLogManager.Currentbattlelog(); }

    BattleStackData currentBattleType = None;
    RequestArray _currentStageRequest{};
    Property<BattleStackData> _stackDataRP{None};
    RequestArray _nextBattleStartRequest{1, 0, 0};
    int32_t nextBattleStageId = 0;     // the stage that the player has chosen; 0: none
    int32_t mStageAfterBoss = 0;       // the one that she had chosen before she booked a boss
    std::string mRaidId, mNextRaidId;  // the one that she had chosen when she booked the sortie
    AgreedPrice mPrice, mNextPrice;    // that of a boss or a VS live
    VersusLive mVersus;
    bool mIsChosen = false;    // the stage of the present battle, which hasn't begun
    bool mHasFailed = false;   // the server, since she came to watch
    bool mIsReserved = false;  // something waits for the battle after the present one
    std::shared_ptr<const void> mHolds = std::make_shared<bool>();

    Property<float> _battleSpeed{1};
    bool isTimedjustment = true;  // false while everything stands still behind a message
    float _elpsedTime = 0;
    std::optional<std::chrono::system_clock::time_point> m_SuspendTime;  // the last frame's
    bool mIsSkipped = false;

    bool isInit = false, isBossBattleInit = false;  // the tutorial's battles are set up

    BattleLogManager _battleLogManager;
    BattleTurnAction _turnAction;
    BattleTimeManager _battleTimeManager;
    std::optional<AdventureBattleBefore> adventureBase;
    Bag _skip;        // the replay
    Bag _disposable;  // the run
};

}  // namespace game
