#pragma once

#include <functional>
#include <string>

#include "assets/loading/AssetManager.h"
#include "base/Game.h"
#include "engine/ui/Image.h"

namespace game {

// A place for pictures that are loaded by their paths: the image on its object shows what was asked
// for last, and nothing until that is there. What couldn't be downloaded comes when it can be.
class PictureSlot : public Component {
public:
    // Asking for what is there or on its way changes nothing. Without a path it is empty. `onShown`
    // is called when the picture shows, and at once if it does already; `onFailed` when it can't be
    // had, and nothing after that. Only the last request is answered, and either may ask for
    // another picture.
    void show(const std::string& path, std::function<void()> onShown = {},
              std::function<void()> onFailed = {});
    const std::string& path() const { return mPath; }  // empty, too, when it couldn't be loaded
    bool isLoading() const { return mRequest != nullptr; }

    Image& image() const { return *mImage; }
    void onCreate() override;

private:
    Routine<> load();
    void answer();

    Ref<Image> mImage;
    std::string mPath;
    std::function<void()> mOnShown, mOnFailed;
    ResourceRequest<SpritePtr> mRequest;
    Bag mLoad;
};

}  // namespace game
