#pragma once

#include <memory>
#include <string>

#include "engine/audio/SoundClip.h"
#include "engine/gfx/Painter.h"
#include "engine/layout/Template.h"
#include "shell/Game.h"

namespace game {

// A text file among the assets.
using TextAsset = std::shared_ptr<const std::string>;

// An asset on its way: ask once a frame. The asset is null when it couldn't be had.
template <class T>
struct ResourceRequestLight {
    bool isDone = false;
    T asset{};
};
template <class T>
using ResourceRequest = std::shared_ptr<ResourceRequestLight<T>>;

// The one door to everything that is loaded by its path: layouts (TemplatePtr), pictures (SpritePtr),
// sounds (SoundClipPtr) and texts (TextAsset). For now all of it ships inside the program.
class AssetManager {
public:
    template <class T>
    static ResourceRequest<T> Asset_LoadAssetAsync(const std::string& path);
    template <class T>
    static ResourceRequest<T> Asset_LoadAssetAsyncCheckInResource(const std::string& path) {
        return Asset_LoadAssetAsync<T>(path);
    }
    static void UnloadOnmemoryAsset(const std::string&) {}
};

}  // namespace game
