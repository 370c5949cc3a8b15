#include "shell/screens/SceneManager.h"

#include "engine/core/Log.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenEvents.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void SceneManager::InitializeScene(const std::string& name, std::any argument) {
    status = LOADING;
    start(life(), run({name, std::move(argument)}, true));
}

void SceneManager::SetScene(const std::string& name, std::any argument) {
    Request request{name, std::move(argument)};
    if (status == LOADING) {
        mNext = std::move(request);
        return;
    }
    status = LOADING;
    start(life(), run(std::move(request), false));
}

void SceneManager::ReturnToTitle() {
    publish(ReturnToTitleEvent());
    SetScene(SceneName::INITIALIZE);
}

Routine<> SceneManager::run(Request request, bool isFirst) {
    ScreenManager& screens = ScreenManager::Instance();
    FadeManager& fades = FadeManager::Instance();
    bool isDark = isFirst, isRetry = false;
    while (true) {
        std::string failure;
        screens.ResetHistory();
        if (!std::exchange(isDark, true)) {
            co_await fades.FadeOut();
            screens.ResetHistory();  // what opened meanwhile goes with the old scene
        }
        try {
            co_await load(request);
        } catch (const std::exception& e) {
            failure = e.what();
        }
        if (failure.empty()) {
            co_await fades.FadeIn();
            isDark = false;
            if (!mNext) break;
        } else {
            logError("scene ", request.name, " failed: ", failure);
            if (isRetry && !mNext) break;
        }
        isRetry = !mNext;
        request = mNext ? *std::exchange(mNext, {}) : Request{SceneName::INITIALIZE, {}};
    }
    status = isDark ? ERROR : DONE;
    if (!isDark) co_return;

    // There is nothing to see, but the player learns of it and has a way on.
    screens.ResetHistory();
    if (!screenparent) screenparent = &Engine::get().root().add("screenparent");
    co_await fades.FadeIn();
    co_await ask("DIALOG_SCENEFAILED");
    bool wasAsked = screens.GetScreenBase(ScreenName::DialogMultipurpose);
    if (wasAsked && status == ERROR) SetScene(SceneName::INITIALIZE);
}

Routine<> SceneManager::load(Request request) {
    Engine& engine = Engine::get();
    if (!engine.loadScene(request.name)) throw std::runtime_error("there is no such scene");
    co_await frames(1);

    SceneBase* root = nullptr;
    for (SceneBase* found : engine.root().findAll<SceneBase>()) {
        if (found->IsLoaded) continue;
        if (root) throw std::runtime_error("it has more than one root");
        root = found;
    }
    if (!root) throw std::runtime_error("it has no root");
    root->SceneID = request.name;
    root->IsLoaded = true;
    root->Argument = request.argument;
    root->object().setActive(false);
    screenparent = root->screenparent;

    Ref<SceneBase> scene = root;
    co_await root->PrepareAsync();
    if (!scene) throw std::runtime_error("its root is gone");
    scene->object().setActive(true);
    scene->BeforeInitialize();
    scene->Initialize();
}

}  // namespace game
