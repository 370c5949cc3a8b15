#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/loading/AssetManager.h"
#include "base/SingletonComponent.h"
#include "engine/audio/Audio.h"
#include "shell/sound/SoundNumbers.h"

namespace game {

// Plays the music, the effects and the voices, each by its number.
class MySoundManagerScript : public SingletonComponent<MySoundManagerScript> {
public:
    static constexpr float BGM_FADE_SPEED_RATE_HIGH = 0.9f, BGM_FADE_SPEED_RATE_LOW = 0.3f;

    MySoundManagerScript();
    void onStart() override;

    // Volumes as steps from 0 to 10.
    void UpdateSetting(int volBGM, int volSE, int volVC, bool offBGM, bool offSE, bool offVC);

    // For the start-up: whose voice calls the title, and the effects that are kept ready.
    Routine<> ChoiceTitleCallAgent();
    Routine<> ReloadAudioClipDic();

    void PlaySE(SOUND_SE_NUM number, float delay = 0) { PlaySE(static_cast<int>(number), delay); }
    void PlaySE(int number, float delay = 0);

    // Music that plays already goes on as it is. The new one starts after so many seconds.
    void PlayBGM(SOUND_BGM_NUM number, float startDelay = BGM_FADE_SPEED_RATE_HIGH,
                 bool isloop = true) {
        PlayBGM(static_cast<int>(number), startDelay, isloop);
    }
    void PlayBGM(int number, float startDelay = BGM_FADE_SPEED_RATE_HIGH, bool isloop = true);
    void StopBGM();
    // What plays, or has been asked for and is about to.
    int wantedBGM() const { return mMusic.isEmpty() ? currentbgm : mAskedBGM; }
    // Plays music once and then goes back to what played before.
    void PlayJINGLE(int number, float startDelay, float resumeDelay);

    void PlayVoiceByVoiceNumAndCharaID(int vessamorID, SOUND_VOICE_NUM number) {
        PlayVoiceByVoiceNumAndCharaID(vessamorID, static_cast<int>(number));
    }
    void PlayVoiceByVoiceNumAndCharaID(int vessamorID, int number);
    void PlayVoiceByAssetID(const std::string& assetID, float delay = 0);
    void PlayVoiceByAssetName(const std::string& voiceName, float delay = 0);
    void PlayVoiceCompanyCall1() { callTitleAgent(SOUND_VOICE_NUM::COMPANYCALL1); }
    void PlayVoiceCompanyCall2() { callTitleAgent(SOUND_VOICE_NUM::COMPANYCALL2); }
    void PlayVoiceTitleCall() { callTitleAgent(SOUND_VOICE_NUM::TITLECALL); }
    void PlayVoiceGameStart() { callTitleAgent(SOUND_VOICE_NUM::GAMESTART); }
    void VoiceStop() { AttachVoiceSource.stop(); }

    // Ends everything that plays or is about to, and lets go of all sounds.
    void PurgeSoundAll();

    int currentbgm = 0;  // -1: none
    SoundChannel AttachBGMSource, AttachSESource, AttachVoiceSource;

private:
    void callTitleAgent(SOUND_VOICE_NUM number);
    void silenceBGM();
    Routine<> playBGM(int number, float delay, bool isloop);
    Routine<> playJingle(int number, float delay, float resumeDelay);
    Routine<> playSE(int number, float delay);
    Routine<> playVoice(std::string file, float delay);
    Routine<> fillSlot(std::shared_ptr<std::vector<SoundClipPtr>> table, size_t slot,
                       std::string file);
    Routine<> refillSlot(std::shared_ptr<std::vector<SoundClipPtr>> table, size_t slot,
                         std::string file);

    int choiceTitlecallAgentID = 10001;
    std::shared_ptr<std::vector<SoundClipPtr>>
        _seDic;  // the clip of each effect; none before it is loaded
    int JinglePlayBeforeBGM = -1;
    int mAskedBGM = -1;
    int _nextBGMNum = 0;  // the music that started last

    Bag disposable;  // voices, and the effects being loaded
    Bag mMusic;      // the one request for music that counts: the newest
};

}  // namespace game
