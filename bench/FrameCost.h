#pragma once

#include <algorithm>
#include <cstdio>
#include <numeric>

#include "engine/app/App.h"
#include "engine/gfx/BatchPainter.h"
#include "ThreadTime.h"

// What shows is painted, up to where the driver would take over.
inline void paintWithoutDriver(engine::App& app, engine::BatchPainter& painter) {
    engine::Stage& stage = app.ui.stage;
    stage.paint(painter, [&](const engine::Camera* camera) {
        if (camera) painter.begin(camera->view(stage.screen));
    });
    painter.clear();
}

// All that the program does in the frames of that time, up to where the driver takes over.
inline double measure(const char* what, engine::App& app, double seconds = 60,
                      const std::function<void(int frame)>& inEach = {}) {
    engine::BatchPainter painter;
    paintWithoutDriver(app,
                       painter);  // nothing has been drawn so far, so no letter is in the atlas
    std::vector<double> costs(static_cast<size_t>(seconds * 60));
    for (double& cost : costs) {
        double start = threadTime();
        if (inEach) inEach(static_cast<int>(&cost - costs.data()));
        app.engine.frame(1 / 60.0);
        paintWithoutDriver(app, painter);
        cost = threadTime() - start;
    }
    std::ranges::sort(costs);
    double mean = std::reduce(costs.begin(), costs.end()) / static_cast<double>(costs.size());
    std::printf("%s: %.3f ms a frame, 99 of 100 under %.3f ms, the longest %.1f ms\n", what, mean,
                costs[costs.size() * 99 / 100], costs.back());
    return mean;
}

inline void measureCalls(const char* what, const std::function<void(int time)>& work) {
    std::vector<double> costs;
    for (int time = 0; time < 50; ++time) {
        double start = threadTime();
        work(time);
        costs.push_back(threadTime() - start);
    }
    std::ranges::sort(costs);
    std::printf("%s: %.2f ms, the longest %.2f ms\n", what, costs[costs.size() / 2], costs.back());
}
