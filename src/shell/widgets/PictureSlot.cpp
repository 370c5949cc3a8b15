/*
 * Loads a picture by its path into an image and tells the caller how it went. show() drops the
 * former request and starts load(), which waits for the asset, sets the sprite and answers. After
 * a failure that may pass, load() keeps waiting and then calls show() again with the same path.
 */
#include "shell/widgets/PictureSlot.h"

#include <utility>

#include "engine/core/Object.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenBase.h"

namespace game {
namespace {

bool isOnHiddenScreen(const Object& object) {
    // Looks for the nearest screen, from the object itself upwards; without one it doesn't count
    // as hidden.
    const Object* at = &object;
    while (at && !at->get<ScreenBase>()) at = at->parent();
    return at && !at->isActive();
}

}  // namespace

void PictureSlot::onCreate() {
    mImage = object().get<Image>();
    if (!mImage) mImage = &object().add<Image>();
    mImage->hidesWithoutSprite = true;
}

void PictureSlot::show(const std::string& path, std::function<void()> onShown,
                       std::function<void()> onFailed) {
    mOnShown = std::move(onShown);
    mOnFailed = std::move(onFailed);
    // After a failure `mPath` is empty, so asking for an empty path would look like no change; the
    // second test lets it through to clear the failure.
    if (path == mPath && mImage->failedPicture.empty()) {
        if (mImage->sprite) answer();
        return;
    }
    // Ends the earlier load first, so that it can't put its picture over the new one.
    mLoad.clear();
    mRequest = nullptr;
    mImage->sprite = nullptr;
    mImage->failedPicture.clear();
    mPath = path;
    if (path.empty()) return;
    mRequest = AssetManager::Asset_LoadAssetAsync<SpritePtr>(path);
    start(mLoad, load());
}

Routine<> PictureSlot::load() {
    co_await until([this] { return mRequest->isDone; });
    mImage->sprite = mRequest->asset;
    // It may be there when it is asked for again.
    if (!mRequest->asset) mImage->failedPicture = std::exchange(mPath, "");
    // A copy, as a callback in answer() may call show(), which clears the member.
    const std::string lost = mImage->failedPicture;
    const bool mayCome = AssetManager::isLeftAlone(lost);
    mRequest = nullptr;
    // A background covers the window by its picture's shape.
    if (auto* background = object().get<BackgroundScaler>()) background->Reload();
    answer();
    if (!mayCome) co_return;
    do {
        co_await unscaledSeconds(1);
    } while (AssetManager::isLeftAlone(lost) || isOnHiddenScreen(object()));
    // Only `onShown` goes along, as a failure is reported once.
    show(lost, std::exchange(mOnShown, {}));
}

void PictureSlot::answer() {
    auto onFailed = std::exchange(mOnFailed, {});
    // `mOnShown` stays in place here for the later attempt.
    if (!mImage->sprite && !onFailed) return;  // it may still come
    // Both are taken out before the call, so that a callback can ask for another picture with
    // callbacks of its own.
    auto onShown = std::exchange(mOnShown, {});
    if (const auto& tell = mImage->sprite ? onShown : onFailed) tell();
}

}  // namespace game
