/*
 * Gives out sprites that have their right size at once and get their pixels later. load() reads
 * the size from the file's bytes, decodes small pictures on the spot, and for larger ones hands
 * the bytes to Pictures and returns a clear sprite. onFrameStart() or finish() then overwrites
 * that same sprite, so whoever holds the pointer sees the change.
 */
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
    if (SpritePtr known = mPictures.find(path, border)) return known;
    Vec2 size = sizeOnItsWay(path);
    std::optional<std::string> bytes;
    // When the path is already waited for, perhaps with another border, its size is known and the
    // file isn't read again.
    if (size == Vec2{}) {
        bytes = mSource(path);
        if (!bytes) return mPictures.loadNow(path, border);  // which says so
        std::optional<PictureSize> read = sizeOfPicture(*bytes);
        if (!read || !read->isPossible() || read->width * read->height <= kMostPixelsAtOnce)
            return mPictures.decodeNow(path, *bytes, border);
        size = {static_cast<float>(read->width), static_cast<float>(read->height)};
    }
    auto sprite =
        std::make_shared<Sprite>(Sprite{.texture = mClear, .size = size, .border = border});
    mLate.push_back({path, sprite, mPictures.load(path, border, std::move(bytes))});
    return sprite;
}

Vec2 LatePictures::sizeOnItsWay(const std::string& path) const {
    for (const Late& late : mLate) {
        if (auto sprite = late.path == path ? late.sprite.lock() : nullptr) return sprite->size;
    }
    return {};
}

void LatePictures::finish() {
    // The list is emptied first, so areAllThere() holds afterwards even if a picture failed and
    // stays clear.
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
        // Erasing the entry drops its request too, so a picture whose sprite nobody holds any more
        // is given up.
        return !sprite || late.request->isDone();
    });
}

}  // namespace engine
