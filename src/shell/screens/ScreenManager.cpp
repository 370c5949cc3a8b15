#include "shell/screens/ScreenManager.h"

#include <algorithm>
#include <optional>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "base/Connected.h"
#include "engine/core/Log.h"
#include "engine/gfx/LatePictures.h"
#include "engine/ui/Ui.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/CameraManager.h"
#include "shell/display/FadeManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/FailureNotice.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenEvents.h"
#include "shell/screens/ScreenMask.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"
#include "shell/screens/TutorialGuide.h"

namespace game {
namespace {

bool isAlwaysPresent(const std::string& id) {
    return id == ScreenName::Quest || id == ScreenName::BattleMessage;
}

// The network error's answer is waited for, whatever happens around it.
bool isKept(const std::string& id) {
    const auto& kept = ScreenName::IGNORE_DESTROY_SCREENS;
    return std::ranges::find(kept, id) != kept.end() || id == ScreenName::DialogNetworkError;
}

// The quest host goes on beneath the next main screen, and so does a record that isn't a screen's.
bool staysBeneath(const std::string& id) {
    return id == ScreenName::Quest || id.empty();
}

// The widgets start and the screen is initialised as if it showed, but no frame passes meanwhile in
// which it could be seen, heard or touched.
void initialize(ScreenBase& screen) {
    Object& root = screen.object();
    root.setActive(true);
    Engine::get().startNow(root);
    screen.BeforeInitialize();
    screen.Initialize();
    Engine::get().startNow(root);
    root.setActive(false);
    screen.IsLoaded = true;
}

void tellOfFailure(const std::string& id) {
    // Its own failure can't be shown in it.
    if (id != ScreenName::DialogMultipurpose) FailureNotice::show();
}

// Or a screen would show without its backdrop at first. Where nobody watches, nothing is drawn.
bool arePicturesThere() {
    const auto* late = Engine::get().find<LatePictures>();
    return !late || late->areAllThere() || !Ui::get().isWatched;
}

}  // namespace

ScreenManager::ScreenStatusPtr ScreenManager::find(const std::string& id) const {
    auto found = std::find_if(screens.begin(), screens.end(),
                              [&](const auto& record) { return record->screenid == id; });
    return found == screens.end() ? nullptr : *found;
}

// --- loading ---

Routine<> ScreenManager::LoadScreen(std::string id, std::any argument) {
    if (find(id)) co_return;
    auto record = std::make_shared<ScreenStatus>();
    record->screenid = id;
    record->status = LOADING;
    screens.push_back(record);
    // The load goes on when the caller doesn't.
    auto loading = start(mScene, load(record, std::move(argument)));
    co_await until([&] { return loading->isDone(); });
}

Routine<> ScreenManager::load(ScreenStatusPtr record, std::any argument) {
    const std::string& id = record->screenid;
    Ref<ScreenBase> screen;
    std::string failure;
    try {
        auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TemplatePtr>(
            AppDefine::GetResourceURL_ScreenAsset(id));
        do {
            co_await frames(1);
        } while (!request->isDone);
        if (record->status == NONE) co_return;
        Object* parent = SceneManager::Instance().GetScreenParent();
        if (!request->asset) throw std::runtime_error("there is no layout");
        if (!parent) throw std::runtime_error("there is no scene");
        request->asset->instantiate(
            *parent, [&](Object& root) { screen = &ScreenTable::make(id, root); }, true);
        record->status = AWAKE;
        co_await screen->PrepareAsync();
        co_await until(arePicturesThere);
        if (!screen) throw std::runtime_error("its object is gone");
        if (record->status != NONE) initialize(*screen);
        if (record->status == NONE) {  // destroyed meanwhile
            if (screen) screen->object().destroy();
            co_return;
        }
        screen->Argument = std::move(argument);
        record->screenbase = screen;
        record->status = isAlwaysPresent(id) ? ALWAYS : DISABLE;
        co_return;
    } catch (const std::exception& e) {
        failure = e.what();
    }
    if (screen) screen->object().destroy();
    forget(record);
    DropStockDialogs(id);
    ScreenMask::set(false);
    logError("screen ", id, " can't be loaded: ", failure);
    tellOfFailure(id);
}

void ScreenManager::forget(const ScreenStatusPtr& record) {
    record->status = NONE;
    std::erase(screens, record);
    std::erase(addscreens, record);
    if (lastscreen == record) lastscreen = nullptr;
}

Routine<ScreenManager::ScreenStatusPtr> ScreenManager::ready(std::string id, std::any argument) {
    mAwaited.insert(id);
    Bag waiting;
    waiting.onEnd([&] { mAwaited.erase(mAwaited.find(id)); });
    if (!find(id)) co_await LoadScreen(id, argument);
    ScreenStatusPtr record = find(id);
    if (!record) co_return nullptr;
    co_await until([&] { return record->status != LOADING && record->status != AWAKE; });
    co_return record->status == NONE ? nullptr : record;
}

// --- showing and hiding ---

ScreenManager::Before ScreenManager::mainScreen() const {
    bool hasScreen = lastscreen && lastscreen->screenbase;
    return {lastscreen, hasScreen ? lastscreen->screenbase->Argument : std::any()};
}

std::shared_ptr<RunningBase> ScreenManager::showAsMain(const ScreenStatusPtr& record,
                                                       std::any argument) {
    Before before = mainScreen();
    ScreenMask::set(true);  // until it has opened
    orderinlayer = 0;
    lastscreen = record;
    return show(record, std::move(argument), "", std::move(before));
}

std::shared_ptr<RunningBase> ScreenManager::show(const ScreenStatusPtr& record, std::any argument,
                                                 const std::string& layer, Before before) {
    ScreenBase& screen = *record->screenbase;
    record->status = isAlwaysPresent(record->screenid) ? ALWAYS : ENABLE;
    screen.Argument = std::move(argument);
    screen.mTransition.clear();
    screen.CreateDisposable();
    screen.IsFadeInEnded = false;

    int order = orderinlayer;
    auto sort = [&](SortGroup& group) {
        group.order = order++;
        if (!layer.empty()) group.sortingLayer = layer;
    };
    if (screen.canvas) sort(*screen.canvas);
    for (const Ref<SortGroup>& group : screen.renderers) {
        if (group) sort(*group);
    }
    return start(screen.mTransition, open(record, std::move(before)));
}

// What fingers had begun beneath a dialog is over, and a quick tap didn't mean this: the same
// message box may have shown another question a moment ago.
void ScreenManager::noteForTouches(const ScreenStatusPtr& record) const {
    bool isDialog = std::ranges::find(addscreens, record) != addscreens.end();
    Ui::get().touches.open(record->screenbase->object(), isDialog);
}

Routine<> ScreenManager::open(ScreenStatusPtr record, Before before) {
    ScreenBase& screen = *record->screenbase;
    const std::string& id = record->screenid;
    try {
        ScreenMask mask;
        co_await screen.OnEnabledScreenAsync();
        screen.object().setActive(true);
        noteForTouches(record);
        screen.OnEnabledScreen();
        co_await screen.OpenScreen();
        screen.IsFadeInEnded = true;
        screen.CheckTutorial();
        screen.PreloadScreens();
        co_return;
    } catch (const std::exception& e) {
        logError("screen ", id, " can't be shown: ", e.what());
    }
    // What is there by half may have no way out.
    if (std::ranges::find(addscreens, record) != addscreens.end()) {
        RemoveScreen(id);
    } else if (record->status == ENABLE || record->status == ALWAYS) {
        hide(record);
    }
    if (lastscreen == record) {
        start(mScene, goBack(std::move(before)));
    } else {
        tellOfFailure(id);
    }
}

// The main screen has failed. The one that comes back has none before it, so that two that fail
// can't take turns.
Routine<> ScreenManager::goBack(Before before) {
    lastscreen = nullptr;
    const ScreenStatusPtr& old = before.record;
    if (old && (old->status == ENABLE || staysBeneath(old->screenid))) {
        lastscreen = old;
    } else if (old) {
        ScreenStatusPtr record;
        {
            ScreenMask mask;
            ScreenMask::set(true);
            record = co_await ready(old->screenid, before.argument);
        }
        if (record && !lastscreen) {
            auto opening = showAsMain(record, std::move(before.argument));
            co_await until([&] { return opening->isDone(); });
            if (!lastscreen) co_return;  // it has failed as well, and that has been answered
        }
    }
    if (lastscreen) co_return FailureNotice::show();

    co_await ask("DIALOG_SCENEFAILED");
    ScreenBase* dialog = GetScreenBase(ScreenName::DialogMultipurpose);
    bool wasAsked = dialog && dialog->IsFadeInEnded;
    if (wasAsked && !lastscreen && mAwaited.empty()) SceneManager::Instance().ReturnToTitle();
}

void ScreenManager::hide(const ScreenStatusPtr& record, bool isTold) {
    Ref<ScreenBase> screen = record->screenbase;
    if (record->status != NONE) record->status = DISABLE;
    if (!screen) return;
    screen->object().setActive(false);
    screen->mTransition.clear();
    screen->DisposeDisposable();
    try {
        if (isTold) screen->OnDisableScreen();
    } catch (const std::exception& e) {
        logError("screen ", record->screenid, " failed as it was hidden: ", e.what());
    }
}

// --- main screen and parts ---

void ScreenManager::SetScreen(const std::string& id, std::any argument) {
    start(mScene, setScreen(id, std::move(argument)));
}

Routine<> ScreenManager::setScreen(std::string id, std::any argument) {
    ScreenStatusPtr record;
    {
        ScreenMask mask;
        ScreenMask::set(true);
        orderinlayer = 0;
        record = co_await ready(id, argument);
    }
    if (record && record->status == DISABLE) showAsMain(record, std::move(argument));
}

void ScreenManager::ChangeScreen(const std::string& id, std::any argument) {
    if (!CheckSameLastScreen(id)) start(mScene, changeScreen(id, std::move(argument)));
}

Routine<> ScreenManager::changeScreen(std::string id, std::any argument) {
    // Always-present screens come at once, and leave the dialogs where they are.
    bool isPart = isAlwaysPresent(id);
    auto clear = [&] {
        if (isPart) return;
        RemoveScreenAll();
        orderinlayer = 0;
        ScreenMask::set(true);
    };
    ScreenStatusPtr record;
    {
        std::optional<ScreenMask> mask;
        if (!isPart) mask.emplace();
        clear();
        record = co_await ready(id, argument);
    }
    if (!record || CheckSameLastScreen(id)) co_return;

    if (record->status == ALWAYS) {
        openAlwaysPresent(record);
    } else if (record->status == DISABLE) {
        clear();  // something may have opened while it was loading
        ScreenStatusPtr old = lastscreen;
        auto opening = showAsMain(record, std::move(argument));
        if (lastscreen == old) co_return;  // it has failed at once
        if (!old) {
            CameraManager::Instance().ScreenCamera();
        } else if (!staysBeneath(old->screenid)) {
            hide(old);
            DestroyScreenAll(GetCurrentScreenId());  // either may have led on to a third
            // The old one may have been opening still, and have lowered the mask as it went.
            if (!opening->isDone()) ScreenMask::set(true);
        }
    }
}

void ScreenManager::openAlwaysPresent(const ScreenStatusPtr& record) {
    Before before = mainScreen();
    if (lastscreen && lastscreen->screenbase) hide(lastscreen);
    lastscreen = record;
    if (record->screenid != ScreenName::Quest) return;
    ResolutionManager::Instance().SetFrame(true);
    try {
        record->screenbase->OpenAlwaysScreen();
    } catch (const std::exception& e) {
        logError("screen ", record->screenid, " can't be shown: ", e.what());
        ResolutionManager::Instance().SetFrame(false);
        start(mScene, goBack(std::move(before)));
        return;
    }
    publish(QuestShownEvent());
}

void ScreenManager::AddParts(const std::string& id, std::any argument) {
    if (auto earlier = mPartRequests[id]) earlier->end();
    auto request = start(mScene, addParts(id, std::move(argument)));
    if (!request->isDone()) mPartRequests[id] = request;
}

Routine<> ScreenManager::addParts(std::string id, std::any argument) {
    ScreenStatusPtr record = co_await ready(id, argument);
    if (record) show(record, std::move(argument), "", {});
}

void ScreenManager::RemoveParts(const std::string& id) {
    if (auto earlier = mPartRequests[id]) earlier->end();
    ScreenStatusPtr record = find(id);
    if (record && record->screenbase) hide(record);  // one that loads will be hidden anyway
}

void ScreenManager::FetchAnew() {
    bool isShown = lastscreen && lastscreen->status == ENABLE && lastscreen->screenbase;
    if (isShown && !SceneManager::Instance().CheckLoading()) lastscreen->screenbase->FetchAnew();
}

// --- destroying ---

void ScreenManager::DestroyScreen(const std::string& id) {
    if (ScreenStatusPtr record = find(id)) start(mScene, destroy(record));
}

Routine<> ScreenManager::destroy(ScreenStatusPtr record) {
    // Unknown at once: who asks for it meanwhile gets a new one.
    bool wasShown = record->status == ENABLE;
    Ref<ScreenBase> screen = record->screenbase;
    forget(record);
    hide(record, wasShown);
    if (screen) screen->object().destroy();
    co_await frames(1);
    if (!find(record->screenid)) AssetManager::UnloadOnmemoryAsset(record->screenid);
}

void ScreenManager::DestroyScreenAll(const std::string& kept) {
    auto all = screens;
    for (const ScreenStatusPtr& record : all) {
        bool isBusy = record->status == LOADING || record->status == AWAKE ||
                      mAwaited.contains(record->screenid) ||
                      std::find(addscreens.begin(), addscreens.end(), record) != addscreens.end();
        if (record->screenid != kept && !isKept(record->screenid) && !isBusy) {
            start(mScene, destroy(record));
        }
    }
}

void ScreenManager::ResetHistory() {
    // What was under way can't end any more without its scene, and would leave the mask up.
    mScene.clear();
    ScreenMask::set(false);
    // The others darken with their scene. This one would lie over the black, and answer nothing.
    if (ScreenStatusPtr error = find(ScreenName::DialogNetworkError)) hide(error);
    LockVipLevelUp = false;
    mOpening.clear();
    mPartRequests.clear();
    lastscreen = nullptr;
    screens.clear();
    addscreens.clear();
}

// --- questions ---

ScreenManager::STATUS ScreenManager::GetScreenStatus(const std::string& id) const {
    ScreenStatusPtr record = find(id);
    return record ? record->status : NONE;
}

ScreenBase* ScreenManager::GetScreenBase(const std::string& id) const {
    ScreenStatusPtr record = find(id);
    return record ? record->screenbase.get() : nullptr;
}

bool ScreenManager::CheckSameLastScreen(const std::string& id) const {
    return lastscreen && lastscreen->screenid == id;
}

bool ScreenManager::CheckIsCurrentScreen(const std::string& id) const {
    return Connected<TutorialGuide>::get().isTutorial() || GetCurrentScreenId() == id;
}

bool ScreenManager::CheckDisable(const std::string& id) const {
    if (mOpening.contains(id)) return false;
    STATUS status = GetScreenStatus(id);
    return status == NONE || status == DISABLE;
}

bool ScreenManager::GetOpenDialog(const std::string& id) const {
    ScreenBase* screen = GetScreenBase(id);
    return screen && screen->object().isActive();
}

void ScreenManager::OnBackKey() {
    if (SceneManager::Instance().CheckLoading() || Connected<TutorialGuide>::get().isTutorial() ||
        FadeManager::Instance().CheckMaskEnabled()) {
        return;
    }
    ScreenStatusPtr front = GetCurrentScreen();
    // A story lies above every dialog but the network error, whichever has opened first.
    for (const char* id : {ScreenName::Adventure, ScreenName::DialogNetworkError}) {
        if (GetScreenStatus(id) == ENABLE) front = find(id);
    }
    if (front && front->screenbase) front->screenbase->OnBackKey();
}

}  // namespace game
