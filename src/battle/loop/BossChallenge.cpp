/*
 * Brings the boss battle's menu, results and music in line with the pool and the battle log. The
 * progress display first asks the server for the stage list, then lights arrows, fills bars and
 * settles the button, so that all three read the pool after the reply. What touches the menu does
 * nothing while there is none on the field.
 */
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/menu/BattleMenu.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/battles/BossResult.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Values.h"
#include "pool/player/MarkerQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

// --- the menu's button and arrows ---

void BattleManager::SetBossChallenge(BossChallenge state) {
    if (auto* menu = onField<BattleMenu>()) menu->SetBossChallengeData(state);
}

// IsReserveBoss, or a boss battle while isBeaten is false, outranks the rest. With isBeaten true
// and nothing reserved the button is Possible, even during a boss battle.
void BattleManager::CheckBossChallengeData(BattleStackData type) const {
    bool isBeaten = poolOf<StageQueries>().isBossFirstChallenge();
    if (IsReserveBoss() || (type == Boss && !isBeaten))
        return SetBossChallenge(BossChallenge::Reserved);
    SetBossChallenge(isBeaten || poolOf<MarkerQueries>().isBossChallenge() ? BossChallenge::Possible
                                                                           : BossChallenge::Still);
}

void BattleManager::ChangeArrowActive(int count) {
    if (auto* menu = onField<BattleMenu>()) menu->ChangeArrowActive(count);
}

void BattleManager::ProgressBattleCount(int wins, int count, float duration) {
    auto* menu = onField<BattleMenu>();
    // With 2 wins of 3, bars 0 and 1 go to 1 and bar 2 to 0. A count above kArrows is cut to it,
    // so no bar beyond the last is asked for.
    for (int i = 0; menu && i < std::min(count, BattleMenu::kArrows); ++i)
        menu->ChangeBossProgressBar(i, i < wins ? 1 : 0, duration);
}

Routine<> BattleManager::ChangeDrawBossProgressAction() {
    co_await ChangeDrawBossProgress();
    co_await frames(1);
    // Read after the waits, so the type is that of the battle now on, not of the one when the
    // request went out.
    CheckBossChallengeData(currentBattleType);
}

Routine<> BattleManager::ChangeDrawBossProgress() {
    auto& pool = poolOf<StageQueries>();
    co_await SendGetStageListAsync();
    int needed = pool.getBossChallengeNeedCount();
    ChangeArrowActive(needed);
    co_await frames(1);
    ProgressBattleCount(pool.getBossChallengeProgress(), needed, 1);
}

// She hasn't asked for it: without a reply, the arrows show what the pool still holds. With one, it
// also knows what bosses and bullet lives cost today.
Routine<> BattleManager::SendGetStageListAsync() {
    const RpcMethod request = unasked(NetworkManager::callGetStageListNoMask);
    // Taken before the request, so noteAnswer gets the time of asking however long the reply
    // takes.
    const int64_t asked = poolOf<StageQueries>().getNowUnixTime();
    if (co_await request()) NetworkManager::Instance().noteAnswer(request.name, asked);
}

// --- results ---

// By its own log, for a sweep during the battle has left another outcome in the pool.
Routine<> BattleManager::OpenResultBossDialog(int32_t stageId) {
    // Built before the wait below, since log() may belong to another battle by the time both
    // dialogs are closed.
    BossResult result{
        stageId, log().CurrentBattleIsWin(), {}, !poolOf<MarkerQueries>().isSoukoEquipFull()};
    if (const data::end_reward* reward = log().GetRewards()) result.items = reward->item;
    co_await until(
        [] { return isClosed(ScreenName::DialogWebView) && isClosed(ScreenName::DialogHelp); });
    result.show();
}

void BattleManager::StratBossSoutou(int32_t stageId, int32_t itemCount, AgreedPrice price) {
    start(_disposable, BossSoutouEvent(stageId, itemCount, std::move(price)));
}

Routine<> BattleManager::BossSoutouEvent(int32_t stageId, int32_t itemCount, AgreedPrice price) {
    Reply reply =
        co_await call(NetworkManager::callBossSoutou, stageId, itemCount, 1, atPrice(price));
    if (reply) poolOf<StageQueries>().ResultBossChallengeDialog(stageId);
}

// --- music ---

void BattleManager::UpdateBGMPlay(BattleStackData type) {
    if (ScreenManager::Instance().GetCurrentScreenId() != ScreenName::Quest ||
        BattleSound::IsStoryPlay())
        return;
    MySoundManagerScript& sound = MySoundManagerScript::Instance();
    // A boss's story brings its own. Once it is over, she may have been away from the live.
    bool isStoryNext = Instance().BattleState == State::Prepare && Instance()._skip.isEmpty() &&
                       AdventureBase::HasAdventure(poolOf<PlayerQueries>().getCurrentStageId(),
                                                   AdventureBase::LockType::Before);
    // With a story still to come before the boss no branch below matches, and the music stays as
    // it is.
    bool isBoss = type == Boss && !isStoryNext;
    // Area 4 plays number 5. The sum is made in 64 bits, so the largest area id doesn't overflow
    // before it is cut back.
    if (type == Normal)
        sound.PlayBGM(saturated(int64_t{poolOf<StageQueries>().getCurrentAreaId()} + 1));
    if (type == PvP) sound.PlayBGM(SOUND_BGM_NUM::BATTLE_PVP);
    if (type == Raid || isBoss) sound.PlayBGM(SOUND_BGM_NUM::BATTLE_BOSS);
}

}  // namespace game
