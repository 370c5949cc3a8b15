/*
 * Runs the story engine behind one screen. Initialize hooks up file reading, sound and engine
 * events; each showing then reads its StoryPlayParams, resets the engine and starts a routine that
 * jumps to the scenario and reveals the buttons. Skipping, hiding and the scenario's own end go
 * through the engine to OnEndScenario, which tells the opener, brings back the music and removes
 * the screen.
 */
#include "story/scenario/ScreenStoryPlayer.h"

#include "assets/framework/Orvanta.h"
#include "base/device/Services.h"
#include "engine/core/Log.h"
#include "pool/player/PlayerQueries.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "story/scenario/StoryFiles.h"

namespace game {

void ScreenStoryPlayer::Initialize() {
    engine->files.read = readStoryFile;
    engine->useSound(*Engine::get().find<Audio>(),
                     MySoundManagerScript::Instance().AttachVoiceSource);
    engine->onEndScenario.on(life(), [this] { OnEndScenario(); });
    engine->page->onPageSend.on(life(), &OnPageSend);
}

void ScreenStoryPlayer::OnEnabledScreen() {
    const auto& sound = MySoundManagerScript::Instance();
    StoryPlayParams story =
        argument<StoryPlayParams>() ? *argument<StoryPlayParams>() : StoryPlayParams{};
    scenarioid = story.scenarioid;
    listener = story.OnEndScenario;
    // Settled before the scenario starts, while the wanted music is still that of the opener. With
    // bgmNumber 5 it is 5; with -1 it is whatever wantedBGM gives.
    currentbgm = story.bgmNumber != -1 ? story.bgmNumber : sound.wantedBGM();
    engine->reset();

    skip->onClick(shown(), [this] { Skip(); });
    buttonAuto->onClick(shown(), [this] { Auto(); });
    // Hidden until StoryLoadForParamASync has reached the first page that waits.
    showButtons(false);
    toggleauto->Initialize();
    toggleauto->setOn(false);
    UpdateAlphaName("");
    // The engine changes the name label as the story goes on, so its plate is checked each frame.
    everyFrame(shown(), [this] { UpdateAlphaName(textname->text()); });

    config->bgmVolume = sound.AttachBGMSource.volume();
    config->seVolume = sound.AttachSESource.volume();
    // Must agree with the toggle switched off above, for Auto flips the toggle and copies its
    // state here.
    config->isAutoBrPage = false;
    engineRoot->setActive(true);
    ResolutionManager::Instance().SetFrame(true);
    // The showing may end after the manager is gone, hence the question before Instance.
    shown().onEnd([] {
        if (ResolutionManager::HasInstance()) ResolutionManager::Instance().SetFrame(false);
    });
    engine->files.onFindAsset.on(shown(), &FindAsset);

    tweener = play(shown(), tween(*iconbr, {0, 180, 0}, 1, &Object::rotation)
                                .from({})
                                .ease(Ease::Linear)
                                .loops(kEndless, Loop::Yoyo));
    start(shown(), StoryLoadForParamASync());
}

Routine<> ScreenStoryPlayer::StoryLoadForParamASync() {
    constexpr double kPatience = 10;  // seconds; then the story goes without her name
    Bag patience;
    after(patience, kPatience, [] {});
    // Ends when the engine takes the name or the timer leaves the bag empty. The wait is in the
    // loop's step, so even a name taken at the first try costs one frame.
    for (bool isTaken = false; !isTaken && !patience.isEmpty(); co_await frames(1)) {
        isTaken = engine->trySetParameter("player_name", poolOf<PlayerQueries>().getPlayerName());
    }
    // Once for each story: its files are asked for page by page.
    Orvanta::get().loader().tryOnceMore();
    engine->jumpScenario(scenarioid);
    co_await until([this] { return !engine->isLoading() && engine->page->isWaitBrPage(); });
    showButtons(true);
}

void ScreenStoryPlayer::showButtons(bool isShown) {
    for (CustomButton* button : {skip, buttonAuto}) {
        button->setInteractable(isShown);
        button->object().get<CanvasGroup>()->alpha = isShown ? 1 : 0;
    }
}

void ScreenStoryPlayer::Auto() {
    toggleauto->setOn(!toggleauto->isOn());
    config->isAutoBrPage = toggleauto->isOn();
}

// Back doesn't leave a story: it passes input to the page, or shows a toast while a choice is
// open.
void ScreenStoryPlayer::OnBackKey() {
    if (engine->selection->isShowing()) {
        ShowToast(TextManager::instance().Get("STORY_NOT_NOW"));
    } else {
        engine->page->inputSendMessage();
    }
}

void ScreenStoryPlayer::ShowToast(const std::string& text) {
    if (PlatformServices* phone = platformServices()) phone->toast.show(text);
}

void ScreenStoryPlayer::UpdateAlphaName(const std::string& label) {
    if (alphaname) (*alphaname)->alpha = label.empty() ? 0 : 1;
}

void ScreenStoryPlayer::OnPageSend() {
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_S);
}

// The first row whose type and word both fit wins. A Texture named "Adventure/Texture/BG/a.png"
// loses "Adventure/Texture/BG/" and gets PATH_BACKGROUND in front of "a.png". If no row fits,
// asset stays as it came.
void ScreenStoryPlayer::FindAsset(const AssetFileInfo& fileInfo, AssetFilePtr& asset) {
    using enum AssetFileType;
    static const std::tuple<AssetFileType, const char*, const char*> kFolders[] = {
        {EngineObject, "Sprite", PATH_EMOTION},
        {Texture, "Character", PATH_CHARACTER},
        {Texture, "BG", PATH_BACKGROUND},
        {Texture, "Event", PATH_CG},
    };
    logForTools(text("FileType:", static_cast<int>(fileInfo.type)));
    for (auto [type, word, folder] : kFolders) {
        if (fileInfo.type != type || fileInfo.fileName.find(word) == std::string::npos) continue;
        asset = std::make_shared<CityLoaclCharacterFile>(text("Adventure/Texture/", word, "/"),
                                                         folder, fileInfo);
        return;
    }
}

void ScreenStoryPlayer::OnEndScenario() {
    ScreenManager& screens = ScreenManager::Instance();
    auto& sound = MySoundManagerScript::Instance();
    // While its scene fades away, the screens know it no more. One that is destroyed is hidden.
    if (object().isActive() && screens.GetScreenBase(ScreenID) != this) return;
    try {
        // The listener is emptied before it is called, so a second end can't tell the opener
        // twice, and a listener set by a new story during the call isn't lost. What it throws is
        // logged, and the cleaning up below still runs.
        if (auto tell = std::exchange(listener, {})) tell();
    } catch (...) {
        logCaught("the opener of a story");
    }
    if (!IsEndAdventure()) return;  // its opener has taken it away and begun the next one
    tweener.kill();
    sound.VoiceStop();
    if (currentbgm != -1) sound.PlayBGM(currentbgm);
    // A screen that is already hidden is on its way out and isn't removed again.
    if (object().isActive()) screens.RemoveScreen(ScreenID);
}

}  // namespace game
