#include "shell/screens/ScreenManager.h"

#include <algorithm>
#include <optional>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "base/Connected.h"
#include "engine/core/Log.h"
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

// Runs a piece of a screen's own doing, which ends with the bag. Its errors reach the caller.
Routine<> within(Bag& bag, Routine<> routine) {
    auto run = start(bag, std::move(routine));
    co_await until([&] { return run->isDone(); });
    if (run->error()) std::rethrow_exception(run->error());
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
        Object* parent = SceneManager::Instance().GetScreenParent();
        if (!request->asset) throw std::runtime_error("there is no layout");
        if (!parent) throw std::runtime_error("there is no scene");
        request->asset->instantiate(
            *parent, [&](Object& root) { screen = &ScreenTable::make(id, root); }, true);
        record->status = AWAKE;
        co_await within(screen->life(), screen->AwakeAsync());
        if (!screen) throw std::runtime_error("its object is gone");
        screen->BeforeInitialize();
        screen->Initialize();
        screen->IsLoaded = true;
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
    report(id, "loaded", failure);
}

void ScreenManager::report(const std::string& id, const char* failure, const std::string& why) {
    logError("screen ", id, " can't be ", failure, ": ", why);
    // Its own failure can't be shown in it.
    if (id != ScreenName::DialogMultipurpose) FailureNotice::show();
}

void ScreenManager::forget(const ScreenStatusPtr& record) {
    record->status = NONE;
    std::erase(screens, record);
    std::erase(addscreens, record);
    if (lastscreen == record) lastscreen = nullptr;
}

Routine<ScreenManager::ScreenStatusPtr> ScreenManager::ready(std::string id, std::any argument) {
    if (!find(id)) co_await LoadScreen(id, argument);
    ScreenStatusPtr record = find(id);
    if (!record) co_return nullptr;
    co_await until([&] { return record->status != LOADING && record->status != AWAKE; });
    co_return record->status == NONE ? nullptr : record;
}

// --- showing and hiding ---

std::shared_ptr<RunningBase> ScreenManager::show(const ScreenStatusPtr& record, std::any argument,
                                                 const std::string& layer) {
    ScreenBase& screen = *record->screenbase;
    record->status = isAlwaysPresent(record->screenid) ? ALWAYS : ENABLE;
    screen.Argument = std::move(argument);
    screen.DisposeDisposable();
    screen.IsFadeInEnded = false;

    int order = orderinlayer;
    auto sort = [&](SortGroup& group) {
        group.order = order++;
        if (!layer.empty()) group.sortingLayer = layer;
    };
    if (screen.canvas) sort(*screen.canvas);
    for (SortGroup* group : screen.renderers) sort(*group);
    // It ends when the screen is hidden meanwhile.
    return start(screen.shown(), open(screen));
}

Routine<> ScreenManager::open(ScreenBase& screen) {
    std::string failure;
    try {
        ScreenMask mask;
        co_await screen.OnEnabledScreenAsync();
        screen.object().setActive(true);
        screen.OnEnabledScreen();
        co_await screen.OpenScreen();
        screen.IsFadeInEnded = true;
        screen.CheckTutorial();
        co_return;
    } catch (const std::exception& e) {
        failure = e.what();
    }
    // A dialog that is there by half may have no way out.
    RemoveScreen(screen.ScreenID);
    report(screen.ScreenID, "shown", failure);
}

void ScreenManager::hide(const ScreenStatusPtr& record) {
    record->status = DISABLE;
    Ref<ScreenBase> screen = record->screenbase;
    if (!screen) return;
    screen->object().setActive(false);
    screen->DisposeDisposable();
    screen->OnDisableScreen();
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
    if (!record || record->status != DISABLE) co_return;
    ScreenMask::set(true);  // until it has opened
    orderinlayer = 0;
    lastscreen = record;
    show(record, std::move(argument));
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
        if (lastscreen && lastscreen->screenbase) hide(lastscreen);
        lastscreen = record;
        if (id == ScreenName::Quest) {
            ResolutionManager::Instance().SetFrame(true);
            record->screenbase->OpenAlwaysScreen();
            publish(QuestShownEvent());
        }
    } else if (record->status == DISABLE) {
        clear();  // something may have opened while it was loading
        ScreenStatusPtr old = std::exchange(lastscreen, record);
        auto opening = show(record, std::move(argument));
        if (!old) {
            CameraManager::Instance().ScreenCamera();
        } else if (old->screenid != ScreenName::Quest && !old->screenid.empty()) {
            hide(old);
            DestroyScreenAll(id);
            // The old one may have been opening still, and have lowered the mask as it went.
            if (!opening->isDone()) ScreenMask::set(true);
        }
    }
}

void ScreenManager::AddParts(const std::string& id, std::any argument) {
    start(mScene, addParts(id, std::move(argument)));
}

Routine<> ScreenManager::addParts(std::string id, std::any argument) {
    ScreenStatusPtr record = co_await ready(id, argument);
    if (record) show(record, std::move(argument));
}

void ScreenManager::RemoveParts(const std::string& id) {
    if (ScreenStatusPtr record = find(id)) hide(record);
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
    if (screen) {
        screen->object().setActive(false);
        screen->DisposeDisposable();
        if (wasShown) screen->OnDisableScreen();
        if (screen) screen->object().destroy();
    }
    co_await frames(1);
    if (!find(record->screenid)) AssetManager::UnloadOnmemoryAsset(record->screenid);
}

void ScreenManager::DestroyScreenAll(const std::string& kept) {
    auto all = screens;
    for (const ScreenStatusPtr& record : all) {
        bool isBusy = record->status == LOADING || record->status == AWAKE ||
                      mOpening.contains(record->screenid) ||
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
    mOpening.clear();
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
    if (front && front->screenbase) front->screenbase->OnBackKey();
}

}  // namespace game
