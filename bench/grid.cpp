// A scrolling grid of 400 cells at 1920×1080, each with a panel, a picture and four lines of
// Japanese text that are new in every frame.
#include <epoxy/gl.h>

#include <chrono>
#include <cstdio>
#include <random>

#include "engine/app/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

using namespace engine;

namespace {

// Wall time in milliseconds, so that waiting for the driver counts as well.
double now() {
    return std::chrono::duration<double, std::milli>(
               std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

// Six words drawn at random from the list and joined without spaces. The 16 in the remainder is
// the length of the list and has to change with it.
std::string someText(std::mt19937& random) {
    static const char* const words[] = {"市長",   "農業", "工業", "商業", "の", "は",
                                        "ライブ", "広場", "花火", "港",   "娘", "と",
                                        "街",     "祭",   "歌う", "12"};
    std::string text;
    for (int i = 0; i < 6; ++i) text += words[random() % 16];
    return text;
}

}  // namespace

int main() {
    App::Options options;
    options.title = "grid";
    App app(options);
    Object& canvas = app.engine.root().add("canvas");
    auto& sheet = canvas.add<Canvas>();
    sheet.camera = &app.engine.root().add("camera").add<Camera>();
    sheet.fit();
    Object& content = canvas.add("content");
    std::vector<Label*> labels;
    constexpr int kColumns = 25;
    constexpr Vec2 kCell{76.8f, 67.5f};
    for (int i = 0; i < 400; ++i) {
        Object& cell = content.add("cell");
        cell.add<Image>().sprite = app.layouts.sprite("panel_inset");
        cell.layout.size = kCell;
        // 25 columns and 16 rows of these cells make 1920×1080. Cell 0 is at (-921.6, 540), and
        // cell 399, in column 24 of row 15, at (921.6, -472.5).
        cell.layout.position = {(static_cast<float>(i % kColumns) - 12) * kCell.x,
                                (8 - static_cast<float>(i / kColumns)) * kCell.y};
        Object& picture = cell.add("picture");
        picture.add<Image>().sprite = app.layouts.sprite("icon_star_on");
        picture.layout.size = {20, 20};
        picture.layout.position = {-26, 20};
        for (int line = 0; line < 4; ++line) {
            Object& text = cell.add("text");
            text.layout.size = {70, 12};
            // The four lines lie at 22, 8, -6 and -20, 14 apart for letters of size 11.
            text.layout.position = {0, 22 - 14.f * static_cast<float>(line)};
            labels.push_back(&text.add<Label>());
            TextStyle style;
            style.size = 11;
            style.color = {0.3f, 0.2f, 0.2f, 1};
            labels.back()->setStyle(style);
        }
    }
    // Made beforehand: the clock is for the drawing alone.
    std::mt19937 random(1);
    constexpr int kFrames = 200, kWarmUp = 30;
    // One string for each label in each call of draw: 1600 labels times 430 frames are 688,000.
    // The warm-up and the two loops below use up exactly these, so a further draw needs more of
    // them here.
    std::vector<std::string> texts(labels.size() * (kWarmUp + 2 * kFrames));
    for (std::string& text : texts) text = someText(random);
    auto text = texts.begin();
    auto draw = [&](int frame) {
        for (Label* label : labels) label->setText(*text++);
        // The grid moves by one unit a frame and jumps back after 39, so it is never the same
        // picture twice running.
        content.layout.position.y = static_cast<float>(frame % 40);
        app.engine.frame(1 / 30.0);
    };
    for (int frame = 0; frame < kWarmUp; ++frame) draw(frame);

    // As in play, where the next frame is prepared while the last one is being drawn.
    glFinish();
    // The glFinish above has waited for the warm-up, so none of its drawing falls into this time.
    // The one after the loop makes sure that all 200 frames are really drawn before the clock is
    // read.
    double start = now();
    for (int frame = 0; frame < kFrames; ++frame) draw(frame);
    glFinish();
    double total = now() - start, alone = 0, own = 0;
    // One at a time, which tells our own part from the driver's.
    for (int frame = 0; frame < kFrames; ++frame) {
        start = now();
        draw(frame);
        // Read before glFinish and less what the renderer reports as submitted, so the driver's
        // share is left out. The sum below is read after glFinish and holds the whole frame.
        own += now() - start - app.renderer.lastFrame().submitted;
        glFinish();
        alone += now() - start;
    }
    auto counts = app.renderer.lastFrame();
    std::printf(
        "grid of 400 cells: %.2f ms a frame; %.2f ms for one alone, %.2f ms of it our own; "
        "%d quads in %d draws\n",
        total / kFrames, alone / kFrames, own / kFrames, counts.quads, counts.draws);
}
