#include "engine/gfx/Atlas.h"

#include <algorithm>

#include "engine/gfx/Shelves.h"
#include "engine/gfx/Texture.h"

namespace engine {

// The first page comes with the program's start. The others come in play, so each is small enough
// to be made within a frame.
constexpr int kLaterPageSize = Atlas::kPageSize / 2;

struct Atlas::Page {
    explicit Page(int size) : texture(size, size), shelves(size) {}

    Texture texture;
    Shelves shelves;
    std::vector<Shelves::Place> givenUp;
};

// What a sprite's texture pointer keeps alive.
struct Atlas::Place {
    Place(std::shared_ptr<Page> page, const Shelves::Place& place)
        : page(std::move(page)), place(place) {}
    ~Place() { page->givenUp.push_back(place); }
    Place(const Place&) = delete;
    Place& operator=(const Place&) = delete;

    std::shared_ptr<Page> page;
    Shelves::Place place;
};

Atlas::Atlas() = default;
Atlas::~Atlas() = default;

SpritePtr Atlas::add(std::span<const uint32_t> pixels, int width, int height) {
    if (width < 1 || height < 1 || width > kLargest || height > kLargest) return nullptr;
    // The edge stands again around the picture: smoothed or enlarged, it never shows its
    // neighbours.
    int fullWidth = width + 2, fullHeight = height + 2;
    std::shared_ptr<Page> page;
    std::optional<Shelves::Place> place;
    for (auto& candidate : mPages) {
        if ((place = candidate->shelves.take(fullWidth, fullHeight))) {
            page = candidate;
            break;
        }
    }
    if (!page) {
        page = mPages.emplace_back(
            std::make_shared<Page>(mPages.empty() ? kPageSize : kLaterPageSize));
        place = page->shelves.take(fullWidth, fullHeight);
    }

    mPixels.resize(static_cast<size_t>(fullWidth) * static_cast<size_t>(fullHeight));
    for (int y = 0; y < fullHeight; ++y) {
        const uint32_t* from =
            &pixels[static_cast<size_t>(std::clamp(y - 1, 0, height - 1) * width)];
        uint32_t* to = &mPixels[static_cast<size_t>(y * fullWidth)];
        to[0] = from[0];
        std::copy_n(from, width, to + 1);
        to[width + 1] = from[width - 1];
    }
    page->texture.update(place->x, place->y, fullWidth, fullHeight, mPixels);

    auto holder = std::make_shared<Place>(page, *place);
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::shared_ptr<Texture>(std::move(holder), &page->texture);
    const float k = 1 / page->texture.size().x;
    sprite->size = {static_cast<float>(width), static_cast<float>(height)};
    sprite->uv = {static_cast<float>(place->x + 1) * k,
                  1 - static_cast<float>(place->y + 1 + height) * k, sprite->size.x * k,
                  sprite->size.y * k};
    return sprite;
}

void Atlas::recycle() {
    for (auto& page : mPages) {
        for (const Shelves::Place& place : page->givenUp) page->shelves.giveBack(place);
        page->givenUp.clear();
    }
    // One page stays, however little is on it.
    for (size_t i = mPages.size(); i-- > 1;) {
        if (mPages[i]->shelves.isEmpty())
            mPages.erase(mPages.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

}  // namespace engine
