#pragma once

#include <memory>
#include <string>

#include "base/Game.h"
#include "engine/audio/SoundClip.h"
#include "engine/figure/FigureData.h"
#include "engine/gfx/Painter.h"
#include "engine/layout/Template.h"

namespace game {

// A text file among the assets.
using TextAsset = std::shared_ptr<const std::string>;

// Reads what the program's files have under a path. T is TemplatePtr, SpritePtr, SoundClipPtr,
// TextAsset or FigureDataPtr. Null, and a line in the log, if it isn't there or is something else.
// Pictures and sounds are decoded beside the main thread, unless somebody has them still.
template <class T>
Routine<T> readAsset(std::string resource);

bool shipsInside(const std::string& resource);  // whether the program's files have it

}  // namespace game
