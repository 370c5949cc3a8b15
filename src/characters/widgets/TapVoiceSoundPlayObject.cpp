/*
 * Plays a random voice line of the character when her area is tapped. voices() gathers the lines
 * that fit the pool's present state, the player's level and the month, and onTap picks one of
 * them. The tap is then handed on to TouchArea.
 */
#include "characters/widgets/TapVoiceSoundPlayObject.h"

#include "base/helpers/Random.h"
#include "pool/DataPoolManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

struct HomeVoice {
    int playerlevel;  // from which on she says it
    SOUND_VOICE_NUM voicenum;
};
constexpr HomeVoice kLevelVoices[] = {
    {1, SOUND_VOICE_NUM::HOME04},  {1, SOUND_VOICE_NUM::HOME05},  {1, SOUND_VOICE_NUM::HOME06},
    {1, SOUND_VOICE_NUM::HOME07},  {10, SOUND_VOICE_NUM::HOME08}, {10, SOUND_VOICE_NUM::HOME09},
    {20, SOUND_VOICE_NUM::HOME10},
};

}  // namespace

std::vector<int> TapVoiceSoundPlayObject::voices() const {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    std::vector<int> fitting;
    auto add = [&](bool isFitting, SOUND_VOICE_NUM voice, int later = 0) {
        if (isFitting) fitting.push_back(static_cast<int>(voice) + later);
    };
    add(pool.isPresentMarker(), SOUND_VOICE_NUM::HOME01);
    add(pool.isRaidOpen() && pool.isRaidBattleJoinLevel(), SOUND_VOICE_NUM::HOME02);
    add(pool.isEventOpen(), SOUND_VOICE_NUM::HOME03);
    for (const HomeVoice& voice : kLevelVoices) {
        add(voice.playerlevel <= pool.getPlayerLevel(), voice.voicenum);
    }
    std::chrono::year_month_day today(std::chrono::floor<std::chrono::days>(pool.getNowTime()));
    int month = static_cast<int>(static_cast<unsigned>(today.month()));
    // The months' lines must be numbered in a row from SEASON_01, so March adds 2. This one is
    // added under no condition, so the list is never empty, and onTap relies on that when it
    // picks.
    add(true, SOUND_VOICE_NUM::SEASON_01, month - 1);
    return fitting;
}

void TapVoiceSoundPlayObject::onTap(const Touch& touch) {
    // With nobody set, or in the tutorial, the tap ends here and the base class does not hear of
    // it.
    if (vessamor_id == 0 || TutorialCityManager::Instance().isTutorial()) return;
    std::vector<int> fitting = voices();
    int voice = fitting[static_cast<size_t>(randomBelow(static_cast<int>(fitting.size())))];
    MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(vessamor_id, voice);
    TouchArea::onTap(touch);
}

}  // namespace game
