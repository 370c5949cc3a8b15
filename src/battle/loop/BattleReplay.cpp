/*
 * Plays a battle's log back record by record, each once the replay clock has passed its time, and
 * hurries that clock when it falls behind real time. BattleAsync runs the loop; pausing and
 * playing reach into it through the speed and isTimedjustment, which it reads in each round. Apart
 * from the loop, onUpdate watches the device's clock for long gaps, and onReturn then calls
 * sendLeftBattleResult and may skip the battle.
 */
#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/loop/ScreenQuest.h"
#include "battle/OnField.h"
#include "engine/anim/Tweens.h"
#include "net/NetworkManager.h"
#include "pool/battles/StageQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/purchase/PurchaseManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr std::chrono::seconds kLongPause(60);
constexpr float kOverdue = 30;  // seconds after its battle's end, by when any record is due

}  // namespace

Routine<> BattleManager::BattleAsync() {
    co_await until([this] { return !adventureBase || !adventureBase->IsPlaying(); });
    adventureBase.reset();
    co_await uncover(1);

    _battleTimeManager.LoginTimerSetup(log());
    _elpsedTime = 0;
    currentPhase = 0;
    const std::vector<data::result_process>* records = log().GetProcess();
    if (!records) co_return;

    Bag clock;  // however the replay ends
    _battleTimeManager.StartTimer();
    clock.onEnd([this] { _battleTimeManager.OnComplete(); });
    _battleTimeManager.OnTimeChanged.on(clock, [this](float time) {
        if (_battleSpeed.value() != 0) _elpsedTime = time;
    });
    BattleState = State::Battle;
    while (currentPhase < std::ssize(*records)) {
        co_await frames(1);
        _battleSpeed.set(isTimedjustment ? static_cast<float>(GetBattleSpeed()) : 0);
        _battleTimeManager.ChangeSpeed(_battleSpeed.value());
        const data::result_process& record = (*records)[currentPhase];
        float latest = static_cast<float>(log().GetBattleSecond()) + kOverdue;
        // The cap keeps a record with a late pass_time from holding up the replay: in a battle of
        // 60 seconds, one stamped 200 plays once the clock is past 90.
        if (std::min(record.pass_time, latest) < _elpsedTime) {
            currentAction = record.action;
            if (record.phase == 0) co_return;
            co_await _turnAction.BattleTurnTask(log(), record);
            ++currentPhase;
        }
        co_await frames(1);
    }
}

Routine<> BattleManager::uncover(float duration) {
    auto* quest = ScreenManager::Instance().GetScreen<ScreenQuest>(ScreenName::Quest);
    if (quest && quest->isCovered()) co_await quest->ChangeAlphaImage(0, duration);
}

// Real seconds since the set-up minus replayed ones: 20 against 12 leaves 8, so speed 2. Exactly 5
// behind still gives 1, exactly 10 gives 2.
int BattleManager::GetBattleSpeed() {
    float behind = _battleTimeManager.GetElapsedTime() - _elpsedTime;
    return behind > 10 ? 3 : behind > 5 ? 2 : 1;
}

void BattleManager::TweenPauseAll() {
    Tweens::current().pauseAll();
    _battleTimeManager.ChangeSpeed(0);
    _battleSpeed.set(0);
    // Without this the loop in BattleAsync would set a speed of 1 or more again in its next round.
    isTimedjustment = false;
}

void BattleManager::TweenPlayAll() {
    Tweens::current().resumeAll();
    _battleTimeManager.ChangeSpeed(1);
    _battleSpeed.set(1);
    isTimedjustment = true;
}

// --- skipping ---

Routine<bool> BattleManager::BattleskipEvent() {
    co_await until([this] { return currentAction != "attack_result"; });
    co_await until([this] { return IsBattleStart(); });
    // Another skip may have come during the waits; the caller then learns that this one did
    // nothing.
    if (mIsSkipped) co_return false;
    skip();
    co_return true;
}

void BattleManager::skip() {
    mIsSkipped = true;
    _skip.clear();
    if (auto* crowd = onField<TraficPersonManager>()) crowd->StopWalks();
}

// --- after a time without frames ---

// A phone tells of a pause, but not every machine that sleeps.
void BattleManager::onUpdate(const Tick&) {
    auto now = poolOf<PoolCore>().deviceClock();
    auto before = std::exchange(m_SuspendTime, now);
    // The first call has nothing to compare with. A gap of 60 seconds counts, one of 59 doesn't,
    // nor does a clock set back.
    if (before && now - *before >= kLongPause) onReturn();
}

bool BattleManager::IsLoginGame() {
    std::string screen = ScreenManager::Instance().GetCurrentScreenId();
    return !TutorialCityManager::Instance().isTutorial() && !screen.empty() &&
           screen != ScreenName::Initialize;
}

bool BattleManager::IsBattleWinner() {
    return poolOf<StageQueries>().getLeftedResultBattleCount() > 0;
}

void BattleManager::onReturn() {
    // onUpdate has already stored the new time, so a return dropped here isn't tried again for the
    // same gap.
    if (!IsLoginGame() || PurchaseManager::Instance().IsWaitResponse()) return;
    NetworkManager::Instance().sendLeftBattleResult();
    const auto& pool = poolOf<StageQueries>();
    auto battle = pool.getBattleData();
    if (!battle || pool.getTimeUntil(battle->next_battle_time) < TimeSpan::zero()) skip();
}

}  // namespace game
