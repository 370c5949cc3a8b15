#pragma once

#include "engine/core/Engine.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touches.h"

namespace engine {

class CameraEffect;
class Platform;
class RenderTarget;
class Renderer;
class Window;

// Draws the tree of objects into the window and gives it the touches of its fingers.
class Ui : public System {
public:
    Ui(Platform& platform, Window& window, Renderer& renderer);
    ~Ui() override;
    static Ui& get();  // the one made last

    Stage stage;
    Touches touches;
    Color background{0, 0, 0, 1};  // where nothing is drawn
    bool isWatched = true;         // false: frames are worked out but only drawn on demand
    bool isCatchingUp = false;     // another frame follows at once: this one isn't painted
    Platform& platform;
    Ref<CameraEffect> effect;  // the one that is on

    // Draws everything anew into a picture: for screenshots and for pictures of the game itself.
    void paint(RenderTarget* target);

    void onFrameStart(const Tick& tick) override;
    void onDraw(const Tick&) override;

private:
    RenderTarget& picture();

    std::unique_ptr<RenderTarget> mPicture;  // what the effect works on
    Window& mWindow;
    Renderer& mRenderer;
    Ui* mOuter;
};

}  // namespace engine
