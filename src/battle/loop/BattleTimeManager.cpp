/*
 * Keeps two measures of a battle: real seconds, taken from the device's clock since the set-up,
 * and a replay time that TimeTask adds up frame by frame at timeSpeed and raises through
 * OnTimeChanged. One of the set-ups must come before GetElapsedTime, which counts from the start
 * they store.
 */
#include "battle/loop/BattleTimeManager.h"

#include "battle/exchange/ResponceLog.h"
#include "pool/core/PoolCore.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void BattleTimeManager::LoginTimerSetup(const ResponceLog& log) {
    SetUpServerTime(log);
    SetUpLocalTime(log);
}

void BattleTimeManager::SetUpServerTime(const ResponceLog& log) {
    int64_t start = log.GetBattleStartTime();
    battleServerTime.SetUp(start, start + log.GetBattleSecond(), log.GetBattleSecond());
}

void BattleTimeManager::SetUpLocalTime(const ResponceLog& log) {
    int64_t now = GetUnixCurrentTerminalTime();
    // A battle begun at 1000 and set up at 1012 gives 12. BattleSetUp leaves this value as it was.
    battleLocalTime.DeltaTime = now - log.GetBattleStartTime();
    battleLocalTime.SetUp(now, 0);
}

void BattleTimeManager::BattleSetUp(int64_t start, int64_t end) {
    battleServerTime.SetUp(start, end, end - start);
    battleLocalTime.SetUp(GetUnixCurrentTerminalTime(), 0);
}

int64_t BattleTimeManager::GetUnixCurrentTerminalTime() {
    return std::chrono::system_clock::to_time_t(poolOf<PoolCore>().deviceClock());
}

float BattleTimeManager::GetElapsedTime() {
    battleLocalTime.ElpsedTime =
        GetUnixCurrentTerminalTime() - battleLocalTime.TerminalTimeAtBattleStart;
    return static_cast<float>(battleLocalTime.ElpsedTime);
}

void BattleTimeManager::StartTimer() {
    // Ends the former run, or two would raise their times in the same frame.
    mRun.clear();
    start(mRun, TimeTask());
}

Routine<> BattleTimeManager::TimeTask() {
    // A speed chosen before the run begins is lost here.
    timeSpeed = 1;
    IsDoubleSpeed = false;
    for (float elpsedTime = 0;; co_await frames(1)) {
        elpsedTime += static_cast<float>(Engine::get().tick().dt) * timeSpeed;
        OnTimeChanged.raise(elpsedTime);
    }
}

Routine<> BattleTimeManager::OnSuspend() {
    if (!TutorialCityManager::Instance().isTutorial()) co_await frames(1);
}

}  // namespace game
