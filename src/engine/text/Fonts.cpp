/*
 * Builds the parts that texts share and makes the newest object reachable through one global
 * pointer. Each object remembers the one it replaced, so nested ones must be destroyed in the
 * reverse order of their making.
 */
#include "engine/text/Fonts.h"

#include <stdexcept>
#include <utility>

#include "engine/text/FontSet.h"
#include "engine/text/GlyphPictures.h"
#include "engine/text/LayoutCache.h"
#include "engine/text/Shaper.h"

namespace engine {

namespace {
Fonts* sLast = nullptr;
}

// The font set comes first, since the shaper and the pictures take references to it.
Fonts::Fonts(const std::vector<std::string>& files, Store store)
    : mSet(std::make_unique<FontSet>(files)),
      mShaper(std::make_unique<Shaper>(*mSet)),
      mCache(std::make_unique<LayoutCache>()),
      mPictures(std::make_unique<GlyphPictures>(*mSet, std::move(store))),
      mOuter(std::exchange(sLast, this)) {}

Fonts::~Fonts() {
    sLast = mOuter;
}

Fonts& Fonts::get() {
    if (!sLast) throw std::logic_error("No Fonts have been made yet");
    return *sLast;
}

void Fonts::onFrameStart(const Tick&) {
    mPictures->startFrame();
}

}  // namespace engine
