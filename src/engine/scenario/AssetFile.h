#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/SoundClip.h"
#include "engine/core/Routine.h"
#include "engine/core/Signal.h"
#include "engine/gfx/Painter.h"

namespace engine {

enum class AssetFileType { Text, Texture, Sound, EngineObject };

// A file as a scenario names it.
struct AssetFileInfo {
    std::string fileName;
    AssetFileType type = AssetFileType::Text;
};

// Such a file, on its way or here. What it holds stays null if it can't be had.
class AssetFile {
public:
    explicit AssetFile(const AssetFileInfo& info) : info(info), loadPath(info.fileName) {}
    virtual ~AssetFile() = default;
    bool isLoaded() const { return mLoad.isEmpty(); }

    const AssetFileInfo info;
    std::string loadPath;

    std::shared_ptr<const std::string> text;
    SpritePtr picture;
    SoundClipPtr sound;

private:
    Bag mLoad;
    friend class AssetFileManager;
};
using AssetFilePtr = std::shared_ptr<AssetFile>;

// Fetches what scenarios name. A file stays, and goes on loading, for as long as somebody holds it.
class AssetFileManager {
public:
    // The game's way to fill a file from its load path.
    std::function<Routine<>(AssetFile&)> read;
    // Asked for each new file; it may supply one that is loaded from elsewhere.
    Signal<const AssetFileInfo&, AssetFilePtr&> onFindAsset;

    AssetFilePtr load(const AssetFileInfo& info);

private:
    std::map<std::string, std::weak_ptr<AssetFile>> mFiles;
};

}  // namespace engine
