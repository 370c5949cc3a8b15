#pragma once

#include "engine/core/Engine.h"
#include "engine/gfx/RenderTarget.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touches.h"

namespace engine {

class CameraEffect;
class Platform;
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
    // For so many of the player's seconds the graphics driver has refused every frame; 0 while it
    // draws. What she sees is older then, so that her taps don't count.
    double refusedFor() const { return mRefusedFor; }

    void onFrameStart(const Tick& tick) override;
    void onDraw(const Tick&) override;

private:
    SpareTarget mPicture;  // what the effect works on
    double mRefusedFor = 0;
    Window& mWindow;
    Renderer& mRenderer;
    Ui* mOuter;
};

}  // namespace engine
