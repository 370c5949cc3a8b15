#pragma once

#include <cstdint>

#include "base/Game.h"
#include "engine/core/Signal.h"

namespace game {

class ResponceLog;

// When the present battle begins and ends by the server's clock, in Unix seconds.
class BattleServerTime {
public:
    void SetUp(int64_t start, int64_t end, int64_t battleTime) {
        m_startServerTime = start;
        m_endServerTime = end;
        SetBattleTime(battleTime);
    }
    int64_t GetBattleStartTime() const { return m_startServerTime; }
    int64_t GetBattleEndTime() const { return m_endServerTime; }
    int64_t GetBattleTime() const { return m_battleServerTime; }
    void SetBattleTime(int64_t battleTime) { m_battleServerTime = battleTime; }

private:
    int64_t m_startServerTime = 0, m_endServerTime = 0, m_battleServerTime = 0;
};

// The same by this device's.
struct BattleLocalTime {
    void SetUp(int64_t terminalTime, int64_t elapsed) {
        TerminalTimeAtBattleStart = terminalTime;
        ElpsedTime = elapsed;
    }
    int64_t TerminalTimeAtBattleStart = 0, ElpsedTime = 0;
    int64_t DeltaTime = 0;  // by how much the replay began later than the battle
};

// The clock by which a battle is replayed. It may run faster than real time, to catch up with it.
class BattleTimeManager {
public:
    void LoginTimerSetup(const ResponceLog& log);
    void SetUpServerTime(const ResponceLog& log);
    void SetUpLocalTime(const ResponceLog& log);
    void BattleSetUp(int64_t start, int64_t end);
    BattleServerTime InitServerSetUp(bool recreate) const {
        return recreate ? BattleServerTime() : battleServerTime;
    }
    BattleLocalTime InitLocalSetUp(bool recreate) const {
        return recreate ? BattleLocalTime() : battleLocalTime;
    }

    static int64_t GetUnixCurrentTerminalTime();
    float GetElapsedTime();  // whole seconds of real time since it was set up
    int64_t GetBattleStartServerTime() const { return battleServerTime.GetBattleStartTime(); }
    int64_t GetBattleEndServerTime() const { return battleServerTime.GetBattleEndTime(); }

    void StartTimer();  // from 0, in place of a run that still goes on
    void OnComplete() { mRun.clear(); }
    void ChangeSpeed(float speed) { timeSpeed = speed; }
    float GetBattleSpeed() const { return timeSpeed; }
    static Routine<> OnSuspend();  // a frame for the clock to settle, but not in the tutorial

    Signal<float> OnTimeChanged;  // in every frame of a run
    bool IsDoubleSpeed = false;

private:
    Routine<> TimeTask();

    BattleServerTime battleServerTime;
    BattleLocalTime battleLocalTime;
    float timeSpeed = 1;
    Bag mRun;
};

}  // namespace game
