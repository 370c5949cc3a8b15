// Ten girls who dance without a pause: what moving and painting them takes of the main thread,
// short of the graphics driver, and what reading one of their skeletons does.
#include <cstdio>

#include "Allocations.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/figure/Figure.h"
#include "ThreadTime.h"

using namespace engine;

int main() {
    // The warm-up frames are numbered -90 to -1. They are drawn like the others but left out of
    // the sums.
    constexpr int kGirls = 10, kFrames = 300, kWarmUp = 90;
    App app({.title = "figures", .isVisible = false, .texts = {}});
    app.resources.addFolder(App::besideProgram("world/assets"));
    Bag bag;
    std::vector<Figure*> girls;
    double reading = 0;
    for (int i = 0; i < kGirls; ++i) {
        // The ten girls use the folders Spine/0010/ to Spine/0019/, so each has a skeleton and a
        // picture of her own.
        std::string folder = text("Spine/00", 10 + i, "/");
        std::string file = app.resources.read(folder + "skeleton_SkeletonData.asset").value();
        // Taking the start off and adding the end leaves the time between. Reading the file before
        // and loading the picture after stay outside it.
        reading -= threadTime();
        auto data = std::make_shared<FigureData>(FigureData::read(file));
        reading += threadTime();
        data->picture = app.pictures.loadNow(folder + data->pictureFile);
        Figure* girl = girls.emplace_back(&app.engine.root().add("girl").add<Figure>());
        girl->setData(data);
        girl->play(0, "12_0000_0050", false);
        // Starts the same movement again when it ends, so that she never stands still. The bag
        // holds the connection and has to outlive the frames below.
        girl->completed.on(bag, [girl](auto&) { girl->play(0, "12_0000_0050", false); });
    }
    double own = 0;
    size_t allocations = 0;
    for (int frame = -kWarmUp; frame < kFrames; ++frame) {
        double start = threadTime();
        size_t before = gAllocations;
        Painter& painter = app.renderer.begin({{}, {17.8f, 10}, {0, 0, 1920, 1080}});
        float x = -7;
        for (Figure* girl : girls) {
            girl->onUpdate({.dt = 1 / 30.0});
            // x grows before it is used: the first girl stands at -5.7 and the tenth at 6, within
            // a view 17.8 wide.
            painter.setTransform({.x = {0.6f, 0}, .y = {0, 0.6f}, .origin = {x += 1.3f, 0}});
            girl->onPaint(painter, {});
        }
        if (frame >= 0) {
            // Read before finish, which hands the frame to the driver and so isn't counted.
            own += threadTime() - start;
            allocations += gAllocations - before;
        }
        app.renderer.finish();
    }
    auto counts = app.renderer.lastFrame();
    std::printf(
        "ten dancers: %.3f ms a frame, %zu allocations in %d frames; %d quads in %d draws; "
        "%.1f ms to read a skeleton\n",
        own / kFrames, allocations, kFrames, counts.quads, counts.draws, reading / kGirls);
}
