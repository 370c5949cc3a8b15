// The map's day: its phases by the clock, and the course of a live.
#include <algorithm>
#include <chrono>

#include "common/widgets/Countdown.h"
#include "events/gvg/live/GvgPerformance.h"
#include "events/gvg/map/ScreenGvgMap.h"
#include "pool/core/PoolCore.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using enum ScreenGvgMap::GvgPhaseType;

struct Phase {
    ScreenGvgMap::GvgPhaseType type;
    int index;
    TimeSpan begin;  // it lasts until the next one's
};
// Must stay sorted by begin and start at 0h: FixPhase searches it by time and steps one back, and
// nextPhase takes the following row. Result is last, so nothing may ask for the row after it.
constexpr Phase kDay[] = {
    {Disable, 0, 0h},           {Prepare, 0, 8h},           {Interval, 0, 19h + 30min},
    {Progress, 1, 20h},         {Progress, 2, 20h + 10min}, {Progress, 3, 20h + 20min},
    {Progress, 4, 20h + 30min}, {Result, 0, 20h + 40min},
};
constexpr double kStagger = 0.4;

// One that the day hasn't counts from midnight.
const Phase* phaseOf(const ScreenGvgMap& map) {
    for (const Phase& phase : kDay) {
        if (phase.type == map.phaseType && phase.index == map.phaseIndex) return &phase;
    }
    return kDay;
}

TimeSpan timeOfDay() {
    DateTime now = poolOf<PoolCore>().getNowTimeInJapan();
    return now - std::chrono::floor<std::chrono::days>(now);
}

}  // namespace

void ScreenGvgMap::FixPhase(bool combat_end) {
    // upper_bound finds the first phase that begins later than now, and the one before it is
    // running. At 20:15 it finds live 3 and steps back to live 2; at 20:10 sharp the answer is
    // live 2 already.
    const Phase& phase = *(std::ranges::upper_bound(kDay, timeOfDay(), {}, &Phase::begin) - 1);
    if (combat_end && phase.type == Progress) return updatePhase(Result, 0);
    updatePhase(phase.type, phase.index);
}

float ScreenGvgMap::getTimeElapsed() const {
    // A phase entered slightly ahead of the clock would give a negative time, hence the floor of
    // 0.
    return std::max(0.f, std::chrono::duration<float>(timeOfDay() - phaseOf(*this)->begin).count());
}

void ScreenGvgMap::updatePhase(GvgPhaseType phaseType_, int phaseIndex_) {
    // Stops the old phase's countdown, waits and combats before the new state is set, so that none
    // of them acts on the new phase.
    endPhase();
    phaseType = phaseType_;
    phaseIndex = phaseIndex_;
    imagePutBase->setActive(phaseType == Prepare);
    objPrepare->setActive(phaseType == Prepare);
    const char* title = phaseType == Progress   ? "GVG_MAP_LEFT_TITLE_IN_PHASE"
                        : phaseType == Interval ? "GVG_MAP_LEFT_TITLE_PREPARE"
                                                : "";
    textLeftTitle->setText(phaseType == Prepare
                               ? "配置締切まであと"
                               : TextManager::instance().getOr(title, "", {phaseIndex}));
    if (phaseType == Progress) beginLive();

    int64_t remain = 0;
    if (phaseType != None && phaseType != Result)
        remain = (phaseOf(*this)[1].begin - timeOfDay()) / 1s;
    // Only the count leads on to the next phase, so it runs however little is left.
    bool leadsOn = phaseType == Prepare || phaseType == Interval || phaseType == Progress;
    // With 0.4 seconds left the division gives 0, and the next line would return without starting
    // a countdown.
    if (leadsOn) remain = std::max<int64_t>(remain, 1);
    if (remain <= 0) return textRemainTime->setText("--:--:--");
    int64_t timeEnd = poolOf<PoolCore>().getNowUnixTick() + remain * kTicksOfASecond;
    start(disposableTimeUpdate, countDown(*textRemainTime, timeEnd, [this, leadsOn] {
              if (leadsOn) nextPhase();
          }));
}

void ScreenGvgMap::nextPhase() {
    // Takes the following row instead of asking the clock. The remaining time was cut to whole
    // seconds, so the count may end a fraction early, when FixPhase would find the old phase
    // again.
    const Phase& next = phaseOf(*this)[1];
    updatePhase(next.type, next.index);
}

void ScreenGvgMap::endPhase() {
    for (Bag* bag : {&disposableTimeUpdate, &disposableWait, &mStagger}) bag->clear();
    terminateProgresses();
    ScreenManager::Instance().RemoveScreen(ScreenName::GvgPerformancePhaseBegin);
}

void ScreenGvgMap::removeOverlays() {
    for (const char* id :
         {ScreenName::GvgPerformanceResult, ScreenName::GvgPerformancePhaseFinished})
        ScreenManager::Instance().RemoveScreen(id);
}

// --- a live ---

void ScreenGvgMap::beginLive() {
    removeOverlays();
    auto startCombats = [this] { start(mStagger, initializeProgresses()); };
    // From 4.8 seconds on, the opening is skipped and the combats start at once. At 20:10:03 the
    // opening is still shown and gets startCombats as its callback.
    if (getTimeElapsed() >= GvgMap::ONE_COMBAT_TIME) return startCombats();
    TelopControl(
        TelopControlType::ClearAndAdd,
        phaseIndex <= 1
            ? TextManager::instance().getOr("GVG_MAP_TELOP_LIVE_START", "World Live Start !")
            : TextManager::instance().getOr("GVG_MAP_TELOP_NEXT_PHASE", "Next Phase Start !"));
    start(disposableWait,
          GvgPerformance::open(ScreenName::GvgPerformancePhaseBegin, {phaseIndex, startCombats}));
}

Routine<> ScreenGvgMap::initializeProgresses() {
    removeUnits();
    auto held =
        std::ranges::count(ListGvgMapPointCtrl, GvgMap::Direction::Left, &GvgMapPointCtrl::Owner);
    for (GvgProgressCtrl* progress : listProgress) {
        progress->Initialize();
        // As many combats are fought as the left side holds points, from the front of the list;
        // the rest count as finished beforehand. With two points, held goes 2, 1, 0, -1 and the
        // last two are marked finished.
        progress->CombatFinished = held-- <= 0;
    }
    // Read once before the waits, so the combats get the same elapsed time and keep their 0.4
    // seconds of stagger.
    const float elapsed = getTimeElapsed();
    for (GvgProgressCtrl* progress : listProgress) {
        if (progress->CombatFinished) continue;
        progress->Play([this] { onCombatsOver(); }, elapsed);
        co_await seconds(kStagger);
    }
}

void ScreenGvgMap::onCombatsOver() {
    // This is the callback of each combat played, and it goes on only once the whole list is
    // finished. That is why initializeProgresses settles CombatFinished for the whole list before
    // the first Play.
    if (!std::ranges::all_of(listProgress, &GvgProgressCtrl::CombatFinished)) return;
    disposableWait.clear();
    after(disposableWait, GvgMap::ONE_COMBAT_TIME, [this] {
        start(disposableWait,
              GvgPerformance::open(ScreenName::GvgPerformancePhaseFinished,
                                   {phaseIndex, [this] { terminateProgresses(); }}));
    });
}

void ScreenGvgMap::removeUnits() {
    for (GvgProgressCtrl* progress : listProgress) progress->removeUnits();
}

void ScreenGvgMap::terminateProgresses() {
    for (GvgProgressCtrl* progress : listProgress) progress->Terminate();
}

}  // namespace game
