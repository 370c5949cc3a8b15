#pragma once

#include <memory>
#include <optional>

#include "engine/gfx/Atlas.h"
#include "engine/gfx/Painter.h"
#include "engine/gfx/RenderTarget.h"
#include "engine/gfx/View.h"

namespace engine {

// Draws with OpenGL ES 3 in the context that is current when it is made. A frame is any number of
// passes, each with a view of its own, and finish():
//     Painter& painter = renderer.begin(view, nullptr, Color{0, 0, 0});
//     drawSprite(painter, *sprite, rect);
//     renderer.finish();
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    // What is painted from now on shows in this view, on the target or else the screen. A clear
    // colour fills the viewport first. The painter is always the same one, with its transform,
    // alpha, material and clips as new.
    Painter& begin(const View& view, RenderTarget* target = nullptr,
                   std::optional<Color> clear = {});
    // Has all of the frame's passes drawn, in order. Throws DriverRefusal when there is no memory
    // for that; they are lost then, and the next frame tries anew.
    void finish();

    Atlas& atlas();
    // What the screen shows after finish() and before the window swaps.
    Bitmap readScreen(int width, int height) const;

    struct Counts {
        int quads = 0, draws = 0;
        double submitted = 0;  // milliseconds that the graphics driver took for them in finish()
    };
    Counts lastFrame() const;

private:
    struct Data;
    std::unique_ptr<Data> mData;
};

}  // namespace engine
