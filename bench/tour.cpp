// Speed as one table: `bench_tour [FEATURE...]` plays the tours twice on the large account, and has
// a line for each of their stations. README.md says what the columns mean.
#include <epoxy/gl.h>

#include <array>
#include <cstdio>
#include <cstdlib>

#include "Allocations.h"
#include "engine/core/Log.h"
#include "engine/gfx/Sprites.h"
#include "engine/io/TemporaryFolder.h"
#include "FrameCost.h"
#include "Memory.h"
#include "play/Tour.h"

using namespace engine;
using world::Tour;

namespace {

// The budget: milliseconds, and megabytes.
constexpr double kFrame = 2, kLongestFrame = 33, kMemory = 250;

double gInDriver = 0;  // milliseconds so far, for taking pictures in and letting them go
// Megabytes of heap with just an empty window. Each station's client figure has this taken off, so
// measureDriver() must run before the first round.
double gHeapOfDriver = 0;

// Puts a timing wrapper in place of a GL function pointer. The static keeps the pointer found at
// the first call, so when a later Meter calls this again the wrapper isn't wrapped in itself.
// Being static, it also needs no capture, without which the lambda couldn't become a plain
// function pointer.
template <auto& Function, class... Arguments>
void countAsDriver(void (*)(Arguments...)) {
    static auto* original = Function;
    Function = [](Arguments... arguments) {
        double start = threadTime();
        original(arguments...);
        gInDriver += threadTime() - start;
    };
}

// What is taken before there is any game.
void measureDriver() {
    const world::Shape& shape = world::kShapes[0];
    // Read before the window exists, so that the difference at the end is what the window and the
    // driver add.
    double before = resident();
    Window window("", shape.width, shape.height, false);
    Renderer renderer;
    Rect all{0, 0, window.size().x, window.size().y};
    drawRect(renderer.begin({{}, all.size(), all}, nullptr, Color{}), all, {});
    renderer.finish();
    glFinish();
    // Taken while the window still lives and after the drawing is done, so it holds what the
    // driver needs to draw.
    gHeapOfDriver = heapInUse();
    std::printf("The driver with an empty window: %.0f MB in use, %.0f MB of the process.\n\n",
                gHeapOfDriver, resident() - before);
}

// One frame's cost, in milliseconds of the main thread; `time` includes `inDriver` and
// `unpainted`. The Meter also uses it for the running counters from which a frame's cost is
// subtracted.
struct Frame {
    double time = 0, inDriver = 0;
    size_t allocations = 0;
    double unpainted = 0;  // the time before painting
};

struct Line {
    std::string station;
    Frame atRest, longest;
    double drawn, longestOwn, client, process;

    // A single allocation in a frame at rest is enough. The columns for drawing, for the longest
    // frame without the driver and for the whole process have no limit.
    bool isOver() const {
        return atRest.time > kFrame || longest.time > kLongestFrame || atRest.allocations > 0 ||
               client > kMemory;
    }
    // Both rounds do the same work, so what one takes longer is the machine's doing.
    void takeQuicker(const Line& again) {
        atRest.time = std::min(atRest.time, again.atRest.time);
        drawn = std::min(drawn, again.drawn);
        longestOwn = std::min(longestOwn, again.longestOwn);
        // Exchanged as a whole, so that the time and the driver's share stay those of one frame.
        // Allocations at rest and memory remain the first round's.
        if (again.longest.time < longest.time) longest = again.longest;
    }
};

// `measure` may be a member pointer or a function. The range must not be empty; of an even number
// of values the upper middle one is taken.
template <class Range, class Measure>
auto median(const Range& range, Measure measure) {
    std::vector<std::decay_t<decltype(std::invoke(measure, *range.begin()))>> values;
    for (const auto& one : range) values.push_back(std::invoke(measure, one));
    std::ranges::sort(values);
    return values[values.size() / 2];
}

// Paints every frame as far as the driver, and notes all that the main thread did since the last.
class Meter : public System {
public:
    // A frame is measured from onDraw() to the moment before the lockstep waits, where endFrame()
    // is hooked in.
    explicit Meter(world::SampleGame& game) : mApp(game.client.app) {
        game.lockstep->beforeWaiting = [this] { endFrame(); };
        // By now the driver's own functions stand there.
        countAsDriver<epoxy_glTexImage2D>(epoxy_glTexImage2D);
        // epoxy's pointers first lead to a resolver that writes the real address over them when
        // called; a wrapper set before that would be lost.
        countAsDriver<epoxy_glTexSubImage2D>(epoxy_glTexSubImage2D);
        restart();
    }

    void onDraw(const Tick&) override { restart(); }  // the servers and workers have had their turn

    void endFrame() {
        double unpainted = threadTime() - mLast.time;
        paintWithoutDriver(mApp, mPainter);
        // The counters are read before the vector grows, and onDraw() restarts them, so the
        // meter's own allocation isn't charged to the next frame.
        mFrames.push_back({threadTime() - mLast.time, gInDriver - mLast.inDriver,
                           gAllocations - mLast.allocations, unpainted});
    }

    // Of the frames since the station before.
    Line stop(std::string station) {
        // A station is taken to be at rest in its last nine frames, or in as many as it has.
        constexpr size_t kAtRest = 9;
        // The medians and maxima below need at least one frame.
        if (mFrames.empty()) endFrame();
        auto own = [](const Frame& frame) { return frame.time - frame.inDriver; };
        std::span last = std::span(mFrames).last(std::min(kAtRest, mFrames.size()));
        // It also takes the memory that drawing needs.
        std::array<double, 3> paintings;
        // The quickest of three counts, as anything else the machine does can only add time. With
        // 0.5 ms unpainted and paintings of 6, 4 and 5 ms, `drawn` is 4.5.
        for (double& time : paintings) time = paint();
        // Allocations at rest are the fewest of those frames, so one counts only if every one of
        // them allocates. The longest frames are sought among all since the last station, and the
        // longest without the driver may be a different one.
        Line line{std::move(station),
                  {median(last, &Frame::time), 0,
                   std::ranges::min(last, {}, &Frame::allocations).allocations},
                  std::ranges::max(mFrames, {}, &Frame::time),
                  median(last, &Frame::unpainted) + std::ranges::min(paintings),
                  own(std::ranges::max(mFrames, {}, own)),
                  heapInUse() - heapOfServers() - gHeapOfDriver,
                  resident()};
        // `last` looks into this vector, so it can be emptied only once the line is made.
        mFrames.clear();
        return line;
    }
    void restart() { mLast = {threadTime(), gInDriver, gAllocations}; }

private:
    double paint() {
        // The whole process's time, unlike the thread's elsewhere, because the software rasteriser
        // works on a thread of its own; glFinish() waits for it.
        double start = processTime();
        mApp.ui.paint(nullptr);
        glFinish();
        return processTime() - start;
    }

    App& mApp;
    BatchPainter mPainter;
    std::vector<Frame> mFrames;
    Frame mLast;  // the counters at the end of the frame before
};

struct Round {
    std::vector<Line> lines;
    double heapAfter = 0, residentAfter = 0;
    bool hasFailed = false;
};

// Plays each feature in a folder of its own. An exception ends only that feature: the stations it
// had reached stay in the round, and the others are still played.
Round playRound(const std::vector<std::string>& features) {
    Round round;
    for (const std::string& feature : features) {
        FreshHeap heap;
        TemporaryFolder folder;
        try {
            Tour::play(feature, world::kShapes[0], folder.path(), folder / "none", [&](Tour& tour) {
                App& app = tour.game.client.app;
                tour.game.server.makeAccountsLarge();
                // The meter is added once, when this function is made, and then serves all of the
                // feature's stations.
                tour.insteadOfPictures = [&, &meter =
                                                 app.engine.add<Meter>(tour.game)](auto& station) {
                    round.lines.push_back(meter.stop(feature + "/" + station));
                    round.lines.back().client -= heap.plugged();
                    // stop() has itself painted several times, which must not count towards the
                    // next frame.
                    meter.restart();
                };
            });
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", feature.c_str(), error.what());
            round.hasFailed = true;
        }
    }
    // Hands freed memory back to the system, so that the process's size shows what is still held.
    malloc_trim(0);
    round.heapAfter = heapInUse();
    round.residentAfter = resident();
    return round;
}

void printTable(const std::vector<Line>& lines) {
    std::printf("%-40s %7s %7s %8s %8s %7s %7s %8s\n", "", "a frame", "drawn", "longest", "without",
                "allocs", "client", "process");
    std::printf("%-40s %7s %7s %8s %8s %7s %7s %8s\n", "station", "ms", "ms", "ms", "driver",
                "at rest", "MB", "MB");
    auto print = [](const Line& line, const char* remark) {
        std::printf("%-40s %7.2f %7.1f %8.1f %8.1f %7zu %7.0f %8.0f%s\n", line.station.c_str(),
                    line.atRest.time, line.drawn, line.longest.time, line.longestOwn,
                    line.atRest.allocations, line.client, line.process, remark);
    };
    for (const Line& line : lines) print(line, line.isOver() ? "  over" : "");

    // Builds a line from one figure for each column. Each is picked by itself, so the values of a
    // summary line may come from different stations.
    auto sumUp = [&](const char* name, auto pick) {
        print({name,
               {pick([](const Line& line) { return line.atRest.time; }), 0,
                pick([](const Line& line) { return line.atRest.allocations; })},
               {pick([](const Line& line) { return line.longest.time; })},
               pick(&Line::drawn),
               pick(&Line::longestOwn),
               pick(&Line::client),
               pick(&Line::process)},
              "");
    };
    std::printf("\n");
    sumUp("median", [&](auto column) { return median(lines, column); });
    sumUp("most",
          [&](auto column) { return std::invoke(column, std::ranges::max(lines, {}, column)); });
    std::printf("%td of %zu stations are over the budget.\n",
                std::ranges::count_if(lines, &Line::isOver), lines.size());
}

void printMemory(const char* name, const Round& round) {
    std::printf(
        "%s tour: at most %.0f MB the client's, %.0f MB the process; after it %.1f MB in use, "
        "%.0f MB the process.\n",
        name, std::ranges::max(round.lines, {}, &Line::client).client,
        std::ranges::max(round.lines, {}, &Line::process).process, round.heapAfter,
        round.residentAfter);
}

}  // namespace

int main(int argc, char** argv) {
    // The software rasteriser costs what it does on one core, and none of it the main thread.
    setenv("LP_NUM_THREADS", "1", 1);
    // Warnings and errors go to stderr, apart from the table on stdout.
    LogListener troubles([](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info) std::fprintf(stderr, "%s\n", line.c_str());
    });
    std::vector<std::string> features(argv + 1, argv + argc);
    if (features.empty()) {
        for (const auto& [feature, walk] : Tour::all()) features.push_back(feature);
    }
    measureDriver();
    // Both rounds run in one process, so what the first leaves behind shows in the memory after
    // the second.
    Round first = playRound(features), second = playRound(features);
    // The table's medians and maxima need at least one station.
    if (first.lines.empty() || second.lines.empty()) return 1;
    // Lines are paired by position, which holds only if both rounds reached the same stations in
    // the same order. Otherwise the first round's times stand alone.
    if (std::ranges::equal(first.lines, second.lines, {}, &Line::station, &Line::station)) {
        for (size_t i = 0; i < first.lines.size(); ++i) first.lines[i].takeQuicker(second.lines[i]);
    }
    printTable(first.lines);
    printMemory("The first", first);
    printMemory("The second", second);
    return first.hasFailed || second.hasFailed;
}
