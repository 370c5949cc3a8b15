#pragma once

#include <functional>
#include <string>

#include "assets/loading/AssetManager.h"
#include "base/Game.h"
#include "engine/ui/Image.h"

namespace game {

// A place for pictures that are loaded by their paths: the image on its object shows what was asked
// for last, and nothing until that is there.
class PictureSlot : public Component {
public:
    // Asking for what is there or on its way changes nothing. Without a path it is empty. `onShown`
    // is called when the picture shows, and at once if it does already.
    void show(const std::string& path, std::function<void()> onShown = {});
    const std::string& path() const { return mPath; }  // empty, too, when it couldn't be loaded
    bool isLoading() const { return mRequest != nullptr; }

    Image& image() const { return *mImage; }
    void onCreate() override;

private:
    Routine<> load();

    Ref<Image> mImage;
    std::string mPath;
    std::function<void()> mOnShown;
    ResourceRequest<SpritePtr> mRequest;
    Bag mLoad;
};

}  // namespace game
