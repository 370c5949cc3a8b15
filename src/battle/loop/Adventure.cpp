/*
 * Looks up a stage's story and opens it as a screen. The play mode lives in an object shared with
 * the story's callback, which sets it to Finish, and IsPlaying() reads it together with the state
 * of the screen.
 */
#include "battle/loop/Adventure.h"

#include "battle/BattleManager.h"
#include "battle_view/field/BattleSound.h"
#include "pool/story/StoryQueries.h"
#include "records/master/MasterData.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {
namespace {

// The lock type is passed on by its number, so Before = 1 and After = 2 have to agree with
// StoryQueries::LOCK_TYPE. Null if there is no such story.
const data::SD_Scenario* scenarioOf(int32_t stageId, AdventureBase::LockType lockType) {
    return poolOf<StoryQueries>().getScenarioData_Battle(
        stageId, static_cast<StoryQueries::LOCK_TYPE>(lockType));
}

}  // namespace

bool AdventureBase::IsPlaying() const {
    return *playMode == PlayMode::Play && !isClosed(ScreenName::Adventure);
}

bool AdventureBase::HasAdventure(int32_t stageId, LockType lockType) {
    return scenarioOf(stageId, lockType) != nullptr;
}

void AdventureBase::Play(int32_t stageId) {
    // HasAdvData() has to come first, as AdvPlay() reads the scenario without a null check.
    if (!IsPlaying() && HasAdvData(stageId)) AdvPlay(stageId);
}

void AdventureBase::AdvPlay(int32_t stageId) {
    // A new object for each story, so that a late callback from an earlier one can't finish this
    // one.
    playMode = std::make_shared<PlayMode>(PlayMode::Play);
    StoryPlayParams story{scenarioOf(stageId, lockType())->adventure_id,
                          [mode = playMode] { *mode = PlayMode::Finish; }};
    // The boss's music ends with her. That of another screen goes on, or of a raid that has begun.
    bool isHers = MySoundManagerScript::Instance().wantedBGM() ==
                      static_cast<int>(SOUND_BGM_NUM::BATTLE_BOSS) &&
                  BattleManager::Instance().GetCurrentType() != BattleStackData::Raid;
    if (adventureType == AdventureType::After && isHers)
        story.bgmNumber = BattleSound::GetCurrnetNormlaStageBgmNumber();
    ScreenManager::Instance().AddScreen(ScreenName::Adventure, std::move(story));
}

}  // namespace game
