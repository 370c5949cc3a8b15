/*
 * Runs the battles in an endless loop: after loading once, it prepares a battle, replays it,
 * settles it, counts down and changes to the next behind a curtain. What is booked as the next
 * battle becomes the current one during preparation. Its records in log() serve the phases until
 * NextProcessBattle() resets them and prepares again. Stop() ends the loop from outside, so
 * BattleInit(), which calls it, has to come before BattlePlay().
 */
#include <algorithm>
#include <cmath>

#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/loop/ScreenQuest.h"
#include "battle/OnField.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/BattleCreateObject.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/hud/BattleUIManager.h"
#include "battle_view/menu/BattleMenu.h"
#include "engine/core/Log.h"
#include "pool/battles/VersusResult.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

using Line = BattleMessage::MESSAGETYPE;

constexpr int32_t kTutorialStage = 60080;
constexpr float kCountdownAt = 0.6f;  // of the animation that announces the next battle

BattleUIManager& hud() {
    return field<BattleUIManager>();
}

CharacterManager& roster() {
    return field<CharacterManager>();
}

bool hasStoryBeforeBoss(int32_t stageId) {
    return AdventureBase::HasAdventure(stageId, AdventureBase::LockType::Before);
}

// A battle that is shown by half is better than none ever again.
Routine<> evenIfItFails(Routine<> setUp) {
    // What follows the throw in the set-up is left undone, but the caller goes on, and with it the
    // loop.
    try {
        co_await std::move(setUp);
    } catch (const std::exception& error) {
        logError("a battle isn't set up whole: ", error.what());
    }
}

}  // namespace

void BattleManager::BattleInit() {
    // Comes first: it drops the run before with its speed listener, and sets isPlaying to false,
    // which is set again below.
    Stop();
    isPlaying = true;
    _battleSpeed.on(_disposable,
                    [this](float speed) { _battleTimeManager.IsDoubleSpeed = speed != 1; });
    _battleSpeed.set(1);
    isTimedjustment = true;
}

void BattleManager::BattlePlay() {
    start(_disposable, PlayAsync());
}

// Nothing is left for the next player.
void BattleManager::Stop() {
    // The routines go before the records, since they may still be reading them.
    _skip.clear();
    _disposable.clear();
    if (auto* effects = onField<EffectManager>()) effects->ResetParticles();
    log().Reset();
    adventureBase.reset();
    currentAction.clear();
    currentBattleType = None;
    _stackDataRP.set(None);
    nextBattleStageId = mStageAfterBoss = 0;
    BattleState = State::Prepare;
    isPlaying = isInit = isBossBattleInit = false;
}

Routine<> BattleManager::PlayAsync() {
    co_await InitProcessBattle();
    co_await PreparationBeforeBattleStart();
    while (true) {
        co_await PreProcessingBattle();
        if (!mIsSkipped) {
            // Kept in _skip rather than _disposable: clearing _skip ends the replay alone, while
            // this loop goes on.
            auto replay = start(_skip, BattleAsync());
            co_await until([&] { return replay->isDone(); });
        }
        co_await uncover(0);  // a long pause may have skipped it during its story
        co_await AfterProcessBattle();
        if (currentBattleType == Normal && !IsReserveBoss())
            co_await ChangeDrawBossProgressAction();
        co_await NextProcessBattle();
    }
}

Routine<> BattleManager::InitProcessBattle() {
    // Before anything is loaded, so that what a screen reserves meanwhile stands.
    SetNextBattleData(TutorialCityManager::Instance().isTutorial() ? Tutorial : Normal,
                      {DataPoolManager::GetInstance().getLoginProgressBattleStage(), 0, 0});
    co_await field<BattleCreateObject>().InitCreateBattleNeedObject();
    hud().DiplayOpen();
    _turnAction.Initialize();
    hud().RunInitAwaken();
    hud().Stop();  // the run before may have ended in its countdown, or behind the curtain
    hud().ResetText();
    field<EffectManager>().StopChildParticles();
}

// --- before a battle ---

Routine<> BattleManager::PreparationBeforeBattleStart() {
    // One use is the manager's own. Whoever holds a copy delays the battle, and the reservation is
    // taken only afterwards, so what is booked during the wait still counts.
    co_await until([this] { return mHolds.use_count() == 1; });
    BattleState = State::Prepare;
    takeReservation();
    DataPoolManager& pool = DataPoolManager::GetInstance();
    co_await BattleTurnAction::CanBattleLogConnection(_battleLogManager, currentBattleType);
    mIsChosen = false;
    auto raid = pool.getRaidInfo(mRaidId);  // only lists that come from here on count the sortie
    if (currentBattleType == Raid && raid) {
        // Brought up to date here without waiting for a new list: 3 sorties left become 2.
        --raid->battle_count;
        raid->my_state = 1;
        pool.poolChanged();
    }
    // Kept for the end of a VS live, whose call sends it to the server.
    if (auto record = pool.getBattleData()) mVersus.isWin = record->is_win;
    co_await evenIfItFails(SetCharacterParameter());
    co_await frames(1);
    co_await SetBattleScreenInfo();
    co_await SetCharacterParameter();
    showCaptions();
}

Routine<> BattleManager::SetCharacterParameter() {
    return stepEach(roster().ParameterSetting(log()));
}

Routine<> BattleManager::SetBattleScreenInfo() {
    ChangeUserInformation();
    co_await frames(1);
    bool isTutorial = TutorialCityManager::Instance().isTutorial();
    // The tutorial has a fixed background. The others take theirs from the record, which gives 1
    // if it has none.
    co_await stepEach(isTutorial ? hud().ChangeTutorialBattleBackGround(kTutorialStage, 1)
                                 : hud().ChangeBattleBackGround(log().GetBackGroundId()));
    hud().ApplyEquip(BattleCommon::PLAYER, currentBattleType, {});
    hud().ApplyEquip(BattleCommon::OTHER, currentBattleType, log().GetEnemyEquipData());
    hud().ChangeModeButtonInteractive(currentBattleType);
    const data::end_estimate* estimate = DataPoolManager::GetInstance().GetBattleEstimate();
    auto* menu = onField<BattleMenu>();
    // The win rate is left as it is without an estimate, or while the menu isn't on the field.
    if (!isTutorial && estimate && menu) menu->UpdateStageName(estimate->win_rate);
}

void BattleManager::ChangeUserInformation() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    hud().SetUserInformation({pool.getPlayerName(), pool.getEnemyName()},
                             {pool.getPlayerLevel(), pool.getEnemyRank()});
}

void BattleManager::showCaptions() {
    hud().ChangeCommonText(currentBattleType);
    mIsReserved ? showReservation() : hud().ResetNextText();
}

Routine<> BattleManager::PreProcessingBattle() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    ScreenManager& screens = ScreenManager::Instance();
    int32_t stage = pool.getCurrentStageId();
    if (currentBattleType == Boss && hasStoryBeforeBoss(_currentStageRequest[Stage_Id]) &&
        screens.IsPlayableInstantAdv()) {
        // The music changes only if the quest screen is in front; another screen keeps its own.
        if (screens.GetCurrentScreenId() == ScreenName::Quest)
            MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::BATTLE_BOSS);
        adventureBase.emplace().Play(stage);
    }
    co_await frames(1);
    currentAction.clear();
    _skip.clear();
    // Cleared just before the replay, so a skip made during the preparation doesn't count against
    // this battle.
    mIsSkipped = false;
    if (_stackDataRP.value() != Tutorial) start(_disposable, ChangeDrawBossProgressAction());
    BattleMessage::BattleLogMessage(Line::QuestStart,
                                    {pool.getStageName(stage), nameOf(currentBattleType)});
    BattleMessage::BattleLogMessage(
        Line::EnemyDiscovery,
        {text(currentBattleType == PvP ? "RANK" : "Lv", pool.getEnemyRank()), pool.getEnemyName()});
}

// --- after it ---

Routine<> BattleManager::AfterProcessBattle() {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    BattleState = State::Judgment;
    BattleStackData type = currentBattleType, next = _stackDataRP.value();
    // An everyday battle skipped for a VS or raid live goes without BattleFinish(). Skipped for a
    // boss, it is still finished as usual.
    bool isGivenUp = type == Normal && mIsSkipped && (next == PvP || next == Raid);
    if (type == None || type == Tutorial || isGivenUp) co_return RewardLog();
    // Read before BattleFinish(), whose reply may open a stage. If this was 12 and the pool then
    // says 13, the boss has opened one.
    int32_t stageBefore = pool.getNextStageId();
    bool isAnswered = co_await BattleTurnAction::BattleFinish(_battleLogManager, type);
    if (type == Raid) ++endedSorties;

    if (type == Normal && log().IsDiscoverRaidBoss()) {
        // A share of the raid data, which outlives the log().Reset() before the next battle.
        // IsDiscoverRaidBoss() has already made sure that it and its raid are there.
        discoveredRaid = log().GetRaidData();
        pool.addFoundRaid(*discoveredRaid);
        pool.checkRaidDiscovery(*discoveredRaid->raid);
    } else if (type == PvP && isAnswered) {
        // Without an answer there is no new result to show.
        pool.getPVPResult().show();
    } else if (type == Boss) {
        if (log().hasEnded()) start(_disposable, OpenResultBossDialog(pool.getCurrentStageId()));
        bool hasOpenedStage = pool.getNextStageId() != stageBefore;
        // A newly opened stage takes precedence over the one to go back to.
        if (hasOpenedStage) mStageAfterBoss = 0;
        if (!IsReserveBoss()) {
            if (log().CurrentBattleIsWin() && pool.isBossFirstChallenge())
                currentBattleType = Normal;
            // The first that isn't 0 wins: nextBattleStageId, then mStageAfterBoss, then the
            // pool's next stage. With 0 and 7 it is 7; with 0 and 0 the pool decides.
            int32_t chosen = nextBattleStageId != 0 ? nextBattleStageId : mStageAfterBoss;
            SetRequestID(Stage_Id, chosen != 0 ? chosen : pool.getNextStageId());
        }
    }
    RewardLog();
}

void BattleManager::RewardLog() {
    if (const data::end_reward* reward = log().GetRewards()) {
        BattleMessage::BattleLogMessage(Line::ResultExp, {"市長", reward->exp});
        BattleMessage::BattleLogMessage(Line::ResultExp, {"ゆらべに", reward->agent_exp});
        BattleMessage::BattleLogMessage(Line::ResultGold, {reward->medal});
    }
    // Called without a reward too; only the lines above need one.
    BattleMessage::BattleRewardItem(log());
}

Routine<> BattleManager::WaitNextBattle(double wait) {
    co_await stepEach(hud().IsPlaying());
    // A second or less isn't worth a countdown, so neither its animation nor its sound starts.
    if (wait <= 1) co_return;
    co_await hud().Play({AESetting::Next});
    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLECOUNT);
    co_await until([] { return hud().FeatchEffectPlayTime() >= kCountdownAt; });
    // The animation is held here while the seconds run, and goes on after the loop.
    hud().Pause();
    for (int64_t shown = 0; wait > 0; co_await frames(1)) {
        wait -= Engine::get().tick().dt;
        auto left = static_cast<int64_t>(std::ceil(std::max(wait, 0.0)));
        // The text changes only with the whole second, rounded up: from 2.4 it shows 3, then 2
        // once 2.0 is reached, then 1 and 0. The continue still waits a frame, as that stands in
        // the loop's head.
        if (std::exchange(shown, left) == left) continue;
        BattleMessage::BattleLogMessage(Line::NextBattle, {left});
        hud().UpdateNextBattleTimeText(saturated(left));
    }
    hud().Play();
    hud().Stop();
    hud().ResetText();
}

Routine<> BattleManager::NextProcessBattle() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    ScreenManager& screens = ScreenManager::Instance();
    BattleState = State::Finish;
    // Each answer sets our clock, and one of several servers may be wrong by hours. But the next
    // battle is never further away than this one is long.
    const double wait = log().GetWaitTime(), longest = wait + log().GetBattleSecond();
    co_await WaitNextBattle(std::min(pool.getWaitTimeUntilNextBattle(wait), longest));

    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_FADEOUT);
    // The curtain has to be closed before the resets below, or the players would see the field
    // being cleared.
    co_await hud().playToEnd({AESetting::TransitionIn});
    _skip.clear();  // what the phases have left going on reads the records
    field<EffectManager>().StopChildParticles();
    roster().AllCharacterResetAnimation();
    log().Reset();
    hud().Reset();
    roster().TurnInit();

    // A boss, with her story, waits for a moment when nothing else is being shown.
    std::optional<RequestArray> waitingBoss;
    const AgreedPrice bossPrice = mNextPrice;  // she may book, and fight, another live before it
    if (IsReserveBoss() && !screens.IsPlayableInstantAdv()) {
        // The boss is set aside and an everyday battle takes her place in the preparation below.
        // Afterwards she is booked again, if nothing else has been reserved.
        waitingBoss = _nextBattleStartRequest;
        SetNextBattleData(Normal,
                          {mStageAfterBoss != 0 ? mStageAfterBoss : pool.getNextStageId(), 0, 0});
    }
    // If the preparation fails, the curtain still opens at the end.
    co_await evenIfItFails(PreparationBeforeBattleStart());
    auto* quest = screens.GetScreen<ScreenQuest>(ScreenName::Quest);
    // Fades the quest screen for the story that PreProcessingBattle() is about to open.
    if (currentBattleType == Boss && quest && hasStoryBeforeBoss(pool.getCurrentStageId()))
        co_await quest->ChangeAlphaImage(1, 0.5f);
    hud().AllStop();
    // What has been reserved during the preparation stands. Otherwise the boss set aside comes
    // next, or else an everyday battle on the pool's next stage.
    if (!mIsReserved) {
        SetNextBattleData(waitingBoss ? Boss : Normal,
                          waitingBoss.value_or(RequestArray{pool.getNextStageId()}));
        // Only the boss counts as reserved. The everyday battle is a default, and showCaptions()
        // leaves the text for the next battle empty.
        mIsReserved = waitingBoss.has_value();
        // Put back together with her booking, so that her start is charged against the price
        // agreed for her and not for a live in between.
        if (waitingBoss) mNextPrice = bossPrice;
    }
    co_await ChangeDrawBossProgressAction();

    // Shown again, because the booking may have changed since the preparation showed them.
    showCaptions();
    roster().CharacterSettingReset();
    roster().SetAllCharacterScale(log().GetStage() ? log().GetStage()->enemy_gra_scale : 0);
    UpdateBGMPlay(currentBattleType);
    // Ends the townspeople's walks and puts them back while the curtain still hides it.
    field<TraficPersonManager>().SetStartPosition();
    hud().Stop();
    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_FADEIN);
    co_await hud().playToEnd({AESetting::TransitionOut});
}

}  // namespace game
