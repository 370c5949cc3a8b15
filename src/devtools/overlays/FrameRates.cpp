/*
 * Measures the frame rate over spans of at least half a second; the components write to their
 * labels only when count() returns a value.
 */
#include "devtools/overlays/FrameRates.h"

#include <algorithm>

#include "base/formats/TextFormat.h"
#include "engine/app/App.h"
#include "engine/ui/Ui.h"

namespace game {

std::optional<float> FrameCounter::count() {
    // Frames spent catching up are left out, but their time still counts.
    if (!Ui::get().isCatchingUp) ++frameCount;
    double now = Engine::get().unscaledTime(), elapsed = now - prevTime;
    if (elapsed < 0.5) return std::nullopt;
    prevTime = now;
    // 30 frames in 0.5 s give 60, and the count restarts at zero.
    return static_cast<float>(std::exchange(frameCount, 0) / elapsed);
}

void FPSView::onStart() {
    App& app = App::get();
    // Captures the settings before they are changed below.
    life().onEnd([&app, rate = app.engine.targetFrameRate, syncs = app.window.hasVerticalSync()] {
        app.engine.targetFrameRate = rate;
        app.window.setVerticalSync(syncs);
    });
    app.window.setVerticalSync(false);
    app.engine.targetFrameRate = 60;
}

void FPSView::onUpdate(const Tick&) {
    if (!textasset) return;
    if (auto rate = mCounter.count()) textasset->setText(formatText("{0:F1}fps", {*rate}));
}

void FPSViewer::onStart() {
    for (size_t i = 0; i < textlist.size(); ++i) textlist[i] = std::to_string(i);
}

void FPSViewer::onUpdate(const Tick&) {
    auto rate = mCounter.count();
    // Drops the fraction, so 59.8 shows 59; 299 is the highest text.
    if (rate && text) text->setText(textlist[std::min<size_t>(*rate, textlist.size() - 1)]);
}

}  // namespace game
