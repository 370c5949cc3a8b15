#include "engine/gfx/LatePictures.h"

#include "engine/gfx/PictureSize.h"
#include "engine/gfx/Texture.h"

namespace engine {
namespace {

constexpr int64_t kMostPixelsAtOnce = 200 * 200;  // they take a third of a millisecond

}  // namespace

LatePictures::LatePictures(Pictures& pictures, Pictures::Source source)
    : mPictures(pictures),
      mSource(std::move(source)),
      mClear(std::make_shared<Texture>(Bitmap(1, 1))) {}

SpritePtr LatePictures::load(const std::string& path, const Border& border) {
    std::optional<PictureSize> size = sizeOfPicture(mSource(path).value_or(""));
    if (!size || !size->isPossible() || size->width * size->height <= kMostPixelsAtOnce)
        return mPictures.loadNow(path, border);
    auto request = mPictures.load(path, border);
    if (request->isDone()) return request->sprite();
    auto sprite = std::make_shared<Sprite>(
        Sprite{.texture = mClear,
               .size = {static_cast<float>(size->width), static_cast<float>(size->height)},
               .border = border});
    mLate.push_back({path, sprite, std::move(request)});
    return sprite;
}

void LatePictures::finish() {
    for (const Late& late : std::exchange(mLate, {})) {
        auto sprite = late.sprite.lock();
        SpritePtr whole = sprite ? mPictures.loadNow(late.path, sprite->border) : nullptr;
        if (whole) *sprite = *whole;
    }
}

void LatePictures::onFrameStart(const Tick&) {
    std::erase_if(mLate, [](const Late& late) {
        auto sprite = late.sprite.lock();
        if (sprite && late.request->sprite()) *sprite = *late.request->sprite();
        return !sprite || late.request->isDone();
    });
}

}  // namespace engine
