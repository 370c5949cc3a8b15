/*
 * Works out from the window's size and safe area where the interface goes, and hands the result to
 * what depends on it. fit() is the hub: it stores the area, the UI sizes and the centre, then
 * updates the battle camera, canvases, panels, grounded objects and backgrounds. Components that
 * are enabled later fetch the stored values themselves. The frames are separate, shown by a count
 * of requests.
 */
#include "shell/display/ResolutionManager.h"

#include "base/helpers/ExtensionMyMath.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"
#include "shell/display/CameraManager.h"

namespace game {
namespace {

constexpr Vec2 kUiResolution{1920, 1080}, kBase{16, 9}, kWidest{20, 9}, kTallest{4, 3};

Vec2 screen() {
    return Ui::get().stage.screen;
}

}  // namespace

void ResolutionManager::Initialize() {
    fit();
    for (const auto& frame : frames) {
        if (frame) frame->color = colorFrame;
    }
    Reset();
}

void ResolutionManager::onStart() {
    // The stage learns of the new size a little later in the same frame.
    Ui::get().platform.resized.on(life(), [this] { nextFrame(life(), [this] { fit(); }); });
}

void ResolutionManager::fit() {
    Vec2 whole = screen();
    Rect safe = Ui::get().platform.safeArea(whole);
    canvasarea = safe;
    // Measured in units of 16 and 9, the larger side tells whether the area is wider or taller
    // than 16:9. A safe area of 2400×1000 gives 150 against 111, so its width is cut to 2222 and
    // centred; one of 1000×1000 is cut to a height of 750, with 125 left below.
    if (safe.w / kBase.x > safe.h / kBase.y) {
        canvasarea.w = std::min(safe.w, safe.h / kWidest.y * kWidest.x);
        canvasarea.x = safe.x + (safe.w - canvasarea.w) * 0.5f;
    } else if (safe.w / kBase.x < safe.h / kBase.y) {
        canvasarea.h = std::min(safe.h, safe.w / kTallest.x * kTallest.y);
        canvasarea.y = safe.y + (safe.h - canvasarea.h) * 0.5f;
    }
    const Rect& area = canvasarea;
    scalerresolution = {kUiResolution.x * whole.x / area.w, kUiResolution.y * whole.y / area.h};
    // The larger ratio lets the 1920×1080 layout fit whole: an area of 1000×750 gets 1.92 units a
    // pixel, not 1.44, and so measures 1920×1440 units.
    float k = std::max(kUiResolution.x / area.w, kUiResolution.y / area.h);
    screenresolution = whole * k;
    // Half of what the margins on the two sides differ by.
    screencenter = {-k * (area.x - (whole.x - area.right())) * 0.5f,
                    -k * (area.y - (whole.y - area.top())) * 0.5f};
    // Drops the ratio kept by IsCheckAspect(), which heightOfField() asks for next.
    resolution = {};
    if (auto& field = CameraManager::Instance().battleCamera) field->height = heightOfField();

    Object& root = Engine::get().root();
    for (Canvas* sheet : root.findAll<Canvas>()) sheet->reference = scalerresolution;
    for (SetCanvasBounds* panel : root.findAll<SetCanvasBounds>()) panel->ApplySafeArea(area);
    for (OnGround* standing : root.findAll<OnGround>()) standing->Reload();
    for (BackgroundScaler* background : root.findAll<BackgroundScaler>()) background->Reload();
}

// In its units, of which a girl has a little over 2. A narrower window shows as much from side to
// side; at 4:3 the figures are smaller instead.
float ResolutionManager::heightOfField() {
    constexpr float kHeight = 10;
    if (IsCheckAspect()) return kHeight;
    // A square window gives 10 × 16/9, about 17.8; from 16:9 on it stays 10.
    return kHeight * std::max(1.f, kBase.x / kBase.y * screen().y / screen().x);
}

void ResolutionManager::SetFrame(bool on) {
    SetFrameCounter += on ? 1 : -1;
    showFrames();
}

void ResolutionManager::Reset() {
    SetFrameCounter = 0;
    showFrames();
}

void ResolutionManager::showFrames() {
    for (const auto& frame : frames) {
        if (frame) frame->setEnabled(SetFrameCounter > 0);
    }
}

bool ResolutionManager::IsCheckAspect() {
    if (resolution == Vec2{}) {
        int width = static_cast<int>(screen().x), height = static_cast<int>(screen().y);
        // 1024×768 has 256 in common and becomes 4×3; a single pixel more in width is no longer
        // 4:3.
        int common = ExtensionMyMath::GetGCD(height, width);
        resolution = {static_cast<float>(width / common), static_cast<float>(height / common)};
    }
    return resolution == kTallest;
}

Vec2 ResolutionManager::GetScreenWidthRate() const {
    if (resolution != kTallest) return {1, 1};
    return {screenresolution.x / kUiResolution.x, screenresolution.y / kUiResolution.y};
}

void SetCanvasBounds::onEnable() {
    ApplySafeArea(ResolutionManager::Instance().GetSafeArea());
}

void SetCanvasBounds::ApplySafeArea(const Rect& pixels) {
    Vec2 whole = screen();
    Layout& layout = object().layout;
    layout.anchorMin = {pixels.x / whole.x, pixels.y / whole.y};
    layout.anchorMax = {pixels.right() / whole.x, pixels.top() / whole.y};
    if (mIsWide) {
        layout.anchorMin.x = 0;
        layout.anchorMax.x = 1;
    }
    // Comes last, as it overrides both the safe area and mIsWide.
    if (IsStrechAll) {
        layout.anchorMin = {0, 0};
        layout.anchorMax = {1, 1};
    }
}

void OnGround::onEnable() {
    // Kept once: Reload() writes the same position, and starting from its own result it would move
    // further at each call.
    if (!mPlace) mPlace = object().layout.position.y;
    Reload();
}

void OnGround::Reload() {
    if (!mPlace) return;
    const ResolutionManager& resolution = ResolutionManager::Instance();
    float foot = mStaysClear ? Ui::get().platform.safeArea(screen()).y : 0;
    float unitsAPixel = resolution.GetScreenResolution().y / screen().y;
    object().layout.position.y = *mPlace - (resolution.GetSafeArea().y - foot) * unitsAPixel;
}

void BackgroundScaler::Reload() {
    auto* image = object().get<Image>();
    if (!image) return;
    ResolutionManager& resolution = ResolutionManager::Instance();
    Vec2 size = resolution.GetScreenResolution();
    object().layout.position = resolution.GetScreenCenter();
    if (image->sprite) {
        // The larger factor covers both directions: a 1920×1080 picture on 1920×1440 units grows
        // by 1.3433 to about 2579×1451.
        Vec2 picture = image->sprite->size;
        // A hair larger, so that no seam shows at the edges.
        size = picture * std::max(size.x / picture.x + 0.01f, size.y / picture.y + 0.01f);
    }
    object().setSize(size);
}

void fillWindow(Bag& shown, std::vector<Object*> scenes, Vec2 filled) {
    auto fit = [scenes = std::move(scenes), filled] {
        const Vec2 window = ResolutionManager::Instance().GetScreenResolution();
        const float growth = std::max({1.f, window.x / filled.x, window.y / filled.y});
        for (Object* scene : scenes) scene->scale = {growth, growth, 1};
    };
    fit();
    // Waits as onStart() does, since GetScreenResolution() changes once fit() has run, which is
    // put off too. The handler keeps a reference to the bag, which therefore has to stay in place
    // while the subscription lives.
    Ui::get().platform.resized.on(shown, [&shown, fit] { nextFrame(shown, fit); });
}

}  // namespace game
