#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/gfx/Pictures.h"

namespace engine {

// For layouts, which need every picture's size at once, and can't wait for a large one to be
// decoded: that is clear at first, and gets its pixels a frame or two later.
class LatePictures : public System {
public:
    LatePictures(Pictures& pictures, Pictures::Source source);

    // Null when it fails, which is logged. Keep the pointer: a copy of the sprite would stay clear.
    SpritePtr load(const std::string& path, const Border& border);
    bool areAllThere() const { return mLate.empty(); }
    void finish();  // all have their pixels now, however long that takes

    void onFrameStart(const Tick&) override;

private:
    struct Late {
        std::string path;
        std::weak_ptr<Sprite> sprite;
        std::shared_ptr<const PictureRequest> request;
    };

    Vec2 sizeOnItsWay(const std::string& path) const;  // 0 unless somebody waits for it

    Pictures& mPictures;
    Pictures::Source mSource;
    std::shared_ptr<Texture> mClear;
    std::vector<Late> mLate;
};

}  // namespace engine
