/*
 * Keeps track of the battle being fought and the one reserved to follow it. The setters fill the
 * reservation with a type, a request, a raid and a price; takeReservation copies it over the
 * present battle and resets the next to a normal one. A chosen stage outlasts battles that have no
 * stage, and mStageAfterBoss remembers the one that a boss has pushed back.
 */
#include "battle/BattleManager.h"

#include "battle/OnField.h"
#include "battle_view/hud/BattleUIManager.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// It passes quickly, and a story would hide it.
Routine<> showText(std::string detail) {
    // The text is a parameter by value, so the coroutine owns it while it waits for the story to
    // close.
    co_await closed(ScreenName::Adventure);
    showTextMessage({detail, true});
}

}  // namespace

// Only a normal battle has a title from the pool; types without a case here, such as Boss, get an
// empty one.
std::string BattleManager::GetStageTitle() const {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    switch (currentBattleType) {
        case Normal:
            return pool.getStageName(pool.getCurrentStageId());
        case Raid:
            return "ゲリラライブ";
        case PvP:
            return "VSライブ";
        case Tutorial:
            return "Tutorial";
        default:
            return "";
    }
}

void BattleManager::TextMessageScreen(const std::string& textId, const std::string& battleName) {
    start(Instance()._disposable,
          showText(TextManager::instance().GetConbineText(textId, {battleName})));
}

// --- the next battle ---

void BattleManager::SetBattleTypeStack(BattleStackData type, AgreedPrice price) {
    // A reserved boss gives way to the new type, and the stage that it had pushed back is chosen
    // again. The exchange clears that memory, so the stage isn't brought back twice.
    if (IsReserveBoss()) {
        cancelBossReservation();
        nextBattleStageId = std::exchange(mStageAfterBoss, 0);  // the other was the boss's
    }
    if (type == Raid) mNextRaidId = DataPoolManager::GetInstance().getRaidBossID();
    mNextPrice = std::move(price);
    _stackDataRP.set(type);
    mIsReserved = true;
    showReservation();
}

void BattleManager::SetRequestID(BattleRequest index, int32_t value) {
    if (index == Stage_Id && IsReserveBoss()) {  // another stage, and no boss there
        SetNextBattleData(Normal, {value, 0, 0});
        cancelBossReservation();
    } else if (index == Stage_Id && nextBattleStageId != 0) {
        // The stage chosen before is kept in case the new one belongs to a boss: with 12 chosen
        // and 15 requested, 12 waits here. When a normal battle is taken, it is dropped.
        mStageAfterBoss = nextBattleStageId;
    }
    _nextBattleStartRequest.at(index) = value;
    if (index == Stage_Id) nextBattleStageId = value;
    mIsReserved = true;
    showReservation();
    publish(RequestedStageIdChangeEvent());
}

void BattleManager::SetAllRequestID(const RequestArray& request) {
    _nextBattleStartRequest = request;
    mIsReserved = true;
}

void BattleManager::SetNextBattleData(BattleStackData type, const RequestArray& request) {
    _stackDataRP.set(type);
    SetAllRequestID(request);
    publish(RequestedStageIdChangeEvent());
}

bool BattleManager::IsStageAhead(int32_t stageId) const {
    // A boss counts as first while it is reserved, or while it is fought with no other stage
    // chosen.
    bool isBossFirst = _nextBattleStartRequest[Is_Boss] != 0 ||
                       (currentBattleType == Boss && nextBattleStageId == 0);
    return stageId == RequestedStageId() || (isBossFirst && stageId == mStageAfterBoss);
}

// Adds two yes-or-no answers: 2 when the same raid is starting and reserved once more, 0 when
// neither holds.
int32_t BattleManager::ReservedSorties(const std::string& raidId) {
    bool isNext = _stackDataRP.value() == Raid && mNextRaidId == raidId;
    bool isStarting = IsBeginning(Raid) && mRaidId == raidId;
    return int32_t{isNext} + int32_t{isStarting};
}

bool BattleManager::hasBookedApart() const {
    // The manager's own share counts as 1, so anything above it means that somebody else still has
    // a hold.
    const bool isHeld = mHolds.use_count() > 1;
    return !isHeld && (_stackDataRP.value() == Raid || _stackDataRP.value() == PvP);
}

bool BattleManager::isSpecialAwaited() const {
    auto isSpecial = [](BattleStackData type) {
        return type == Boss || type == Raid || type == PvP;
    };
    return isSpecial(_stackDataRP.value()) ||
           (isSpecial(currentBattleType) && BattleState != State::Finish);
}

bool BattleManager::isWatched() const {
    bool isShown = ScreenManager::Instance().GetCurrentScreenId() == ScreenName::Quest;
    return mIsChosen || (isShown && !mHasFailed);
}

void BattleManager::OnErrorBattleTypeNormalSet() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // Read before the type changes below. For types other than Boss, 0 stands for none and the
    // pool's next stage is used.
    int32_t stage = currentBattleType == Boss ? std::exchange(mStageAfterBoss, 0) : 0;
    currentBattleType = Normal;
    mIsChosen = false;
    _currentStageRequest = {pool.getOpenStageId(stage != 0 ? stage : pool.getNextStageId()), 0, 0};
    // An existing reservation stays; without one, the next battle repeats this stage.
    if (!mIsReserved) _nextBattleStartRequest = _currentStageRequest;
}

// The next battle becomes the present one. What is reserved from here on is for the one after it.
void BattleManager::takeReservation() {
    currentBattleType = _stackDataRP.value();
    _currentStageRequest = _nextBattleStartRequest;
    mRaidId = mNextRaidId;
    mPrice = mNextPrice;
    mVersus = {DataPoolManager::GetInstance().getPvpOpponentUserId()};
    _stackDataRP.set(Normal);
    // Raids and VS lives have no stage: the one that the player has chosen comes after them.
    bool hasStage = currentBattleType != Raid && currentBattleType != PvP;
    // Noted before the next line can clear the stage. With stage 12 chosen, a normal battle uses
    // it up and nothing stays reserved; a raid leaves 12 for the battle after it, which then
    // counts as reserved.
    mIsChosen = nextBattleStageId != 0;
    if (hasStage) nextBattleStageId = 0;
    if (currentBattleType == Normal) mStageAfterBoss = 0;
    _nextBattleStartRequest = {nextBattleStageId != 0 ? nextBattleStageId : RequestedStageId(), 0,
                               0};
    mIsReserved = nextBattleStageId != 0;
}

void BattleManager::showReservation() const {
    if (auto* hud = onField<BattleUIManager>())
        hud->ChangeNextText(_stackDataRP.value(), RequestedStageId());
}

void BattleManager::cancelBossReservation() const {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    // Progress decides what the challenge returns to: 10 of 10 makes it Possible again, 9 of 10
    // sets it to Still.
    bool isReached = pool.getBossChallengeProgress() >= pool.getBossChallengeNeedCount();
    SetBossChallenge(isReached ? BossChallenge::Possible : BossChallenge::Still);
}

}  // namespace game
