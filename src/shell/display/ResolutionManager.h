#pragma once

#include <optional>
#include <vector>

#include "base/SingletonComponent.h"
#include "engine/ui/Image.h"

namespace game {

// Fits the interface, laid out for 1920×1080, into the window's safe area: between 20:9 and 4:3 all
// of it is used, beyond that there are frames.
class ResolutionManager : public SingletonComponent<ResolutionManager> {
public:
    std::vector<Ref<Image>> frames;
    Color colorFrame{0, 0, 0, 1};

    void Initialize();
    void onStart() override;                         // from then on it follows the window's size
    Rect GetSafeArea() const { return canvasarea; }  // in pixels
    Vec2 GetScalerResolution() const { return scalerresolution; }
    Vec2 GetScreenResolution() const { return screenresolution; }  // the whole screen in UI units
    Vec2 GetScreenCenter() const { return screencenter; }

    // Asks for the letterbox frames, or takes one request back.
    void SetFrame(bool on);
    void Reset();

    bool IsCheckAspect();  // the screen is exactly 4:3
    Vec2 GetScreenWidthRate() const;

private:
    void fit();
    float heightOfField();
    void showFrames();

    Rect canvasarea;
    Vec2 scalerresolution{1920, 1080}, screenresolution{1920, 1080}, screencenter, resolution;
    int SetFrameCounter = 0;
};

// Keeps a panel inside the area that the interface may use.
class SetCanvasBounds : public Component {
public:
    bool IsStrechAll = false;

    // A wide one goes from one side of the window to the other.
    explicit SetCanvasBounds(bool isWide = false) : mIsWide(isWide) {}
    void onEnable() override;
    void ApplySafeArea(const Rect& pixels);

private:
    bool mIsWide;
};

// Moves what stands at the foot of the interface's area down to that of the window.
class OnGround : public Component {
public:
    // One may stay clear of what covers the window's edge.
    explicit OnGround(bool staysClear) : mStaysClear(staysClear) {}
    void onEnable() override;
    void Reload();

private:
    bool mStaysClear;
    std::optional<float> mPlace;  // in the layout
};

// Fills the whole screen, frames included, with its object's picture.
class BackgroundScaler : public Component {
public:
    void onEnable() override { Reload(); }
    void Reload();
};

// Has scenes of a fixed size, which fill a window of up to `filled` UI units, grow with a larger
// one.
void fillWindow(Bag& shown, std::vector<Object*> scenes, Vec2 filled);

}  // namespace game
