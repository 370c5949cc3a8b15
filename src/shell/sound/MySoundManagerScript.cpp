/*
 * Plays music, effects and voices on three channels, each request as a routine that may wait for
 * its delay and its clip before it sounds. Music requests share one bag that is emptied before
 * each new one, so the newest wins, and a jingle remembers the music to return to. Effects come
 * from a table that ReloadAudioClipDic fills in advance, or from a single file when the table has
 * no such slot. Voices and the loading of that table share another bag, so a reload ends waiting
 * voices as well.
 */
#include "shell/sound/MySoundManagerScript.h"

#include <charconv>
#include <cstdio>

#include "base/addresses/AppDefine.h"
#include "base/helpers/Random.h"
#include "base/settings/SettingSaveData.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

constexpr float volumeBaseBGM = 0.1f, volumeBaseSE = 1, volumeBaseVoice = 1;

Audio& audio() {
    return *Engine::get().find<Audio>();
}

// A format may use one number and leave the other unread. The result is cut at 39 characters.
std::string file(const char* format, int a, int b) {
    char name[40];
    std::snprintf(name, sizeof name, format, a, b);
    return name;
}

// The entries of a list file: one a line, empty ones left out.
std::vector<std::string> entries(const TextAsset& list) {
    std::vector<std::string> found;
    if (!list) return found;
    for (size_t at = 0; at < list->size();) {
        // Without a further line break find gives npos, the largest size_t, and min turns it into
        // the end of the text. So "a\r\n\nb" yields "a" and "b".
        size_t end = std::min(list->find('\n', at), list->size());
        std::string line = list->substr(at, end - at);
        std::erase(line, '\r');
        if (!line.empty()) found.push_back(line);
        at = end + 1;
    }
    return found;
}

template <class T>
ResourceRequest<T> load(const std::string& path) {
    return AssetManager::Asset_LoadAssetAsyncCheckInResource<T>(path);
}

}  // namespace

MySoundManagerScript::MySoundManagerScript()
    : AttachBGMSource(audio()), AttachSESource(audio()), AttachVoiceSource(audio()) {}

void MySoundManagerScript::onStart() {
    UpdateSetting(SettingSaveData::LoadSoundBGMVolume(), SettingSaveData::LoadSoundSEVolume(),
                  SettingSaveData::LoadSoundVCVolume(), SettingSaveData::LoadSoundBGMOff(),
                  SettingSaveData::LoadSoundSEOff(), SettingSaveData::LoadSoundVCOff());
    receive<SettingSaveDataChangeEvent>(life(), [this](const SettingSaveDataChangeEvent& e) {
        UpdateSetting(e.volumeBGM, e.volumeSE, e.volumeVC, e.isOffBGM, e.isOffSE, e.isOffVC);
    });
}

void MySoundManagerScript::UpdateSetting(int volBGM, int volSE, int volVC, bool offBGM, bool offSE,
                                         bool offVC) {
    // Turns a step into a channel volume: step 5 gives 5 / 10 * 0.1 = 0.05 for music and 0.5 for
    // effects and voices. A channel that is off gets 0 whatever its step.
    auto set = [](SoundChannel& channel, int step, bool isOff, float base) {
        channel.setVolume(isOff ? 0 : static_cast<float>(step) / 10 * base);
    };
    set(AttachBGMSource, volBGM, offBGM, volumeBaseBGM);
    set(AttachSESource, volSE, offSE, volumeBaseSE);
    set(AttachVoiceSource, volVC, offVC, volumeBaseVoice);
}

Routine<> MySoundManagerScript::ChoiceTitleCallAgent() {
    // Until the tutorial is finished the voice is fixed at 10001 and no list is loaded.
    if (!SettingSaveData::LoadTutorialFinished()) {
        co_await engine::frames(1);
        choiceTitlecallAgentID = 10001;
        co_return;
    }
    auto request = load<TextAsset>(AppDefine::COMMON_URL + "SoundList/titlecall_agent_list.txt");
    co_await until([&] { return request->isDone; });
    auto agents = entries(request->asset);
    if (agents.empty()) co_return;
    const std::string& chosen =
        agents[static_cast<size_t>(randomBelow(static_cast<int>(agents.size())))];
    // An entry that doesn't begin with a number, or gives 0, leaves the earlier id in place, and
    // so does an empty list.
    int id = 0;
    auto [end, error] = std::from_chars(chosen.data(), chosen.data() + chosen.size(), id);
    if (error == std::errc() && id != 0) choiceTitlecallAgentID = id;
}

Routine<> MySoundManagerScript::ReloadAudioClipDic() {
    disposable.clear();
    auto request = load<TextAsset>(AppDefine::COMMON_URL + "SoundList/selist.txt");
    co_await until([&] { return request->isDone; });
    auto names = entries(request->asset);
    if (names.empty()) co_return;
    // An effect's number is its place among the lines that aren't empty, so a line put in or taken
    // out shifts all later ones. Slots stay null until their clip arrives.
    _seDic = std::make_shared<std::vector<SoundClipPtr>>(names.size());
    // They are over, too, when a purge or another reload has ended them.
    std::vector<std::shared_ptr<RunningBase>> loads;
    // All loads are started before the first is waited for, so they run side by side.
    for (size_t i = 0; i < names.size(); ++i) {
        loads.push_back(start(disposable, fillSlot(_seDic, i, names[i])));
    }
    for (const auto& slot : loads) co_await until([&] { return slot->isDone(); });
}

// Table and name are taken by value, because a refill can outlive the reload that started it. It
// then writes to the table it was given, even if _seDic is another by now.
Routine<> MySoundManagerScript::fillSlot(std::shared_ptr<std::vector<SoundClipPtr>> table,
                                         size_t slot, std::string name) {
    const std::string path = AppDefine::GetResourceSoundFilePath(name);
    auto request = load<SoundClipPtr>(path);
    co_await until([&] { return request->isDone; });
    (*table)[slot] = request->asset;
    // Nobody waits for one that couldn't be downloaded, but it comes.
    if (!request->asset && AssetManager::isLeftAlone(path))
        start(disposable, refillSlot(table, slot, name));
}

Routine<> MySoundManagerScript::refillSlot(std::shared_ptr<std::vector<SoundClipPtr>> table,
                                           size_t slot, std::string name) {
    const std::string path = AppDefine::GetResourceSoundFilePath(name);
    // Waits until the path is no longer left alone, then tries again. Should that fail too,
    // fillSlot starts the next wait, so the reload itself isn't held up.
    co_await until([&] { return !AssetManager::isLeftAlone(path); });
    co_await fillSlot(table, slot, name);
}

// --- effects ---

void MySoundManagerScript::PlaySE(int number, float delay) {
    // A negative number means no effect. It must not get through, for playSE casts the number to
    // size_t.
    if (number >= 0) start(life(), playSE(number, delay));
}

Routine<> MySoundManagerScript::playSE(int number, float delay) {
    if (delay > 0) co_await seconds(delay);
    if (_seDic && static_cast<size_t>(number) < _seDic->size()) {
        AttachSESource.play((*_seDic)[static_cast<size_t>(number)]);
        co_return;
    }
    // Table slots count from 0 and files from 1: number 4 asks for "18_0000_0005.wav".
    auto request = load<SoundClipPtr>(
        AppDefine::GetResourceSoundFilePath(file("18_0000_%04d.wav", number + 1, 0)));
    co_await until([&] { return request->isDone; });
    AttachSESource.play(request->asset);
}

// --- music ---

void MySoundManagerScript::PlayBGM(int number, float startDelay, bool isloop) {
    // A plain request for music also forgets what an interrupted jingle would have gone back to.
    JinglePlayBeforeBGM = -1;
    mMusic.clear();
    start(mMusic, playBGM(number, startDelay, isloop));
}

void MySoundManagerScript::StopBGM() {
    // Goes the way of any other request: the new routine silences the channel and, as -1 is below
    // 1, ends there.
    PlayBGM(-1, 0, false);
}

void MySoundManagerScript::silenceBGM() {
    AttachBGMSource.stop();
    currentbgm = -1;
}

Routine<> MySoundManagerScript::playBGM(int number, float delay, bool isloop) {
    // Noted before the first wait, so that wantedBGM can name the music while it is still delayed
    // or loading.
    mAskedBGM = number;
    if (number == currentbgm) co_return;
    if (AttachBGMSource.isPlaying()) {
        silenceBGM();
        co_await engine::frames(1);
    }
    if (number < 1) co_return;
    if (delay > 0) co_await seconds(delay);
    const std::string path =
        AppDefine::GetResourceSoundFilePath(file("17_0000_%04d.wav", number, 0));
    auto request = load<SoundClipPtr>(path);
    co_await until([&] { return request->isDone; });
    // Looping music whose file is left alone waits and asks again. A piece that plays once gives
    // up, which lets playJingle move on to the earlier music.
    while (!request->asset) {
        if (!isloop || !AssetManager::isLeftAlone(path)) co_return;
        co_await until([&] { return !AssetManager::isLeftAlone(path); });
        request = load<SoundClipPtr>(path);
        co_await until([&] { return request->isDone; });
    }
    // Set once the clip is there, so _nextBGMNum names music that really started and not a request
    // that failed.
    _nextBGMNum = currentbgm = number;
    AttachBGMSource.play(request->asset, {.loops = isloop});
}

// With music 3 playing, jingle 40 stores 3. If jingle 41 follows during it, _nextBGMNum is already
// 40, but the stored 3 is kept and comes back at the end.
void MySoundManagerScript::PlayJINGLE(int number, float startDelay, float resumeDelay) {
    // During another jingle, the music to come back to is still the one before it.
    if (JinglePlayBeforeBGM == -1) JinglePlayBeforeBGM = _nextBGMNum;
    mMusic.clear();
    start(mMusic, playJingle(number, startDelay, resumeDelay));
}

Routine<> MySoundManagerScript::playJingle(int number, float delay, float resumeDelay) {
    co_await playBGM(number, delay, false);
    // Ends because the jingle doesn't loop, and at once if its clip couldn't be loaded.
    co_await until([this] { return !AttachBGMSource.isPlaying(); });
    // Cleared so that the next jingle takes note afresh. The value is 0 if no music had started
    // before, and playBGM then stays silent.
    int before = std::exchange(JinglePlayBeforeBGM, -1);
    co_await playBGM(before, resumeDelay, true);
}

// --- voices ---

void MySoundManagerScript::PlayVoiceByVoiceNumAndCharaID(int vessamorID, int number) {
    // Each number keeps its last four digits: 10001 and 7 give "16_0001_0007".
    PlayVoiceByAssetID(file("16_%04d_%04d", vessamorID % 10000, number % 10000));
}

void MySoundManagerScript::callTitleAgent(SOUND_VOICE_NUM number) {
    PlayVoiceByVoiceNumAndCharaID(choiceTitlecallAgentID, number);
}

void MySoundManagerScript::PlayVoiceByAssetID(const std::string& assetID, float delay) {
    PlayVoiceByAssetName(assetID + ".wav", delay);
}

void MySoundManagerScript::PlayVoiceByAssetName(const std::string& voiceName, float delay) {
    start(disposable, playVoice(voiceName, delay));
}

Routine<> MySoundManagerScript::playVoice(std::string name, float delay) {
    if (delay > 0) co_await seconds(delay);
    auto request = load<SoundClipPtr>(AppDefine::GetResourceSoundFilePath(name));
    co_await until([&] { return request->isDone; });
    if (!request->asset) co_return;
    // Only the report of a battle lets voices speak together.
    ScreenManager& screens = ScreenManager::Instance();
    bool mayOverlap = screens.GetCurrentScreenId() == ScreenName::Quest &&
                      screens.GetOpenDialog(ScreenName::LeftedResult);
    // Comes after the load, so the earlier voice speaks on until the new clip is ready, and isn't
    // cut off when the load fails.
    if (!mayOverlap) AttachVoiceSource.stop();
    AttachVoiceSource.play(request->asset);
}

void MySoundManagerScript::PurgeSoundAll() {
    // The bags go first, so that no waiting voice or music can start on a channel that has just
    // been stopped.
    disposable.clear();
    mMusic.clear();
    JinglePlayBeforeBGM = -1;
    silenceBGM();
    AttachSESource.stop();
    AttachVoiceSource.stop();
    // Until the next reload playSE finds no table and loads each effect by its own file.
    _seDic = nullptr;
}

}  // namespace game
