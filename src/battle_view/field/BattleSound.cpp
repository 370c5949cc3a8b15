/*
 * Turns the live's events into voices and sounds. The voice functions choose a number, by chance
 * where several fit, and say() drops it during a story or on another screen. Play() with a
 * character checks neither, and Play() with a name checks only for a story.
 */
#include "battle_view/field/BattleSound.h"

#include "base/helpers/Random.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Values.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/ScreenStoryPlayer.h"

namespace game {
namespace {

using enum SOUND_VOICE_NUM;

bool isAudible() {
    return !BattleSound::IsStoryPlay() &&
           ScreenManager::Instance().GetCurrentScreenId() == ScreenName::Quest;
}

void say(int characterId, SOUND_VOICE_NUM voice) {
    if (isAudible()) BattleSound::Play(characterId, voice);
}

SOUND_VOICE_NUM anyOf(SOUND_VOICE_NUM first, SOUND_VOICE_NUM last) {
    // Both ends can come up: from 10 to 12 the count is 3, and 0, 1 or 2 is added. All numbers in
    // between must be voices of the same kind.
    int count = static_cast<int>(last) - static_cast<int>(first) + 1;
    return static_cast<SOUND_VOICE_NUM>(static_cast<int>(first) + randomBelow(count));
}

}  // namespace

bool BattleSound::IsStoryPlay() {
    auto* story = ScreenManager::Instance().GetScreen<ScreenStoryPlayer>(ScreenName::Adventure);
    // Without a story screen there is no story.
    return story && !story->IsEndAdventure();
}

void BattleSound::Play(int characterId, SOUND_VOICE_NUM voice) {
    MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(characterId, voice);
}

void BattleSound::Play(const std::string& voiceName) {
    if (!IsStoryPlay()) MySoundManagerScript::Instance().PlayVoiceByAssetName(voiceName + ".wav");
}

void BattleSound::BattleStartVoice(int centerId) {
    say(centerId, BTL_START);
}

void BattleSound::BattlePerformanceVoice(int skeletonId, int skinid) {
    // The skeleton says whose voice it is, the skin which set: 1005 draws from the brainwashed
    // ones, 1004 from the usual.
    say(skeletonId, IsEnemyVessamor(skinid) ? anyOf(BTL_NORMAL1_BRAINWASH, BTL_NORMAL2_BRAINWASH)
                                            : anyOf(BTL_NORMAL1, BTL_NORMAL3));
}

void BattleSound::BattleSkillVoice(int characterId, bool isUniqueSkill) {
    say(characterId, isUniqueSkill ? BTL_UNIQUE_SKILL : anyOf(BTL_SKILL1, BTL_SKILL6));
}

void BattleSound::BattleSkillVoice(int skeletonId, SOUND_VOICE_NUM soundNum) {
    say(skeletonId, soundNum);
}

void BattleSound::BattleSkillVoice(const std::string& voiceName) {
    // Adds the check of the screen, which Play() with a name leaves out.
    if (isAudible()) Play(voiceName);
}

void BattleSound::BattleDamageVoice(int characterId) {
    say(characterId, anyOf(BTL_DAMAGE1, BTL_DAMAGE3));
}

void BattleSound::BattleFinishVoice(int characterId, bool isWin) {
    say(characterId, isWin ? BTL_WIN : BTL_LOSE);
}

void BattleSound::PlayOneShotSE(SOUND_SE_NUM seName) {
    if (!IsStoryPlay() && ScreenManager::Instance().CheckIsCurrentScreen(ScreenName::Quest)) {
        MySoundManagerScript::Instance().PlaySE(seName);
    }
}

int BattleSound::GetCurrnetNormlaStageBgmNumber() {
    const auto& pool = poolOf<StageQueries>();
    // Added in 64 bits, so that the largest 32-bit id doesn't overflow before it is narrowed.
    return saturated(int64_t{pool.getAreaIdByStageId(pool.getNextStageId())} + 1);
}

}  // namespace game
