#pragma once

#include <string>

#include "shell/sound/SoundNumbers.h"

namespace game {

// The live's gate to the sound: it goes on behind other screens and stories, unheard.
class BattleSound {
public:
    static bool IsStoryPlay();
    static bool IsEnemyVessamor(int characterId) {
        return characterId >= 1005 && characterId <= 1013;
    }

    static void Play(int characterId, SOUND_VOICE_NUM voice);  // wherever the player is
    static void Play(const std::string& voiceName);            // likewise, but not into a story

    static void BattleStartVoice(int centerId);
    static void BattlePerformanceVoice(int skeletonId, int skinid);
    static void BattleSkillVoice(int characterId, bool isUniqueSkill);
    static void BattleSkillVoice(int skeletonId, SOUND_VOICE_NUM soundNum);
    static void BattleSkillVoice(const std::string& voiceName);
    static void BattleDamageVoice(int characterId);
    static void BattleFinishVoice(int characterId, bool isWin);
    static void PlayOneShotSE(SOUND_SE_NUM seName);

    static int GetCurrnetNormlaStageBgmNumber();  // of the stage that comes next
};

}  // namespace game
