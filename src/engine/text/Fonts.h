#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/gfx/Painter.h"

namespace engine {

class FontSet;
class GlyphPictures;
class LayoutCache;
class Shaper;

// The client's own font files, and the pictures of the letters that show. The first file leads, the
// others stand in for what it lacks; the machine's fonts are never used. The program makes one
// before its first text. Texts belong to the main thread.
class Fonts : public System {
public:
    // Keeps a picture where a painter can draw it, as Atlas::add does.
    using Store = std::function<SpritePtr(std::span<const uint32_t> pixels, int width, int height)>;

    // Throws when no file at all can be opened; a single missing one is logged.
    Fonts(const std::vector<std::string>& files, Store store);
    ~Fonts() override;
    static Fonts& get();  // the one made last

    void onFrameStart(const Tick&) override;  // makes room when many sizes have come and gone

private:
    friend class TextLayout;
    std::unique_ptr<FontSet> mSet;
    std::unique_ptr<Shaper> mShaper;
    std::unique_ptr<LayoutCache> mCache;
    std::unique_ptr<GlyphPictures> mPictures;
    Fonts* mOuter;
};

}  // namespace engine
