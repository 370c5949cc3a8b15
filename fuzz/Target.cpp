// `fuzzers` lists the targets; `fuzzers --target=NAME ...` is libFuzzer for one of them, and with
// `--seeds=FOLDER` leaves its seeds there first.
#include "Target.h"

#include <csignal>
#include <cstdio>
#include <cstring>
#include <map>

#include "base/settings/LocalFolders.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"

using namespace engine;

namespace fuzz {
namespace {

std::map<std::string, const Target*>& targets() {
    static std::map<std::string, const Target*> all;
    return all;
}

constexpr const char* kMapping = "mapping an element";  // the earlier client goes on without it

const Target* gChosen = nullptr;
Changer gChanger;

}  // namespace

Target::Target(const char* name, Form form, void (*read)(const std::string&), Seeds (*seeds)())
    : form(form), read(read), seeds(seeds) {
    targets()[name] = this;
}

Seeds operator+(Seeds some, const Seeds& more) {
    some.insert(some.end(), more.begin(), more.end());
    return some;
}

void require(bool isSo, const char* what) {
    if (isSo) return;
    std::fprintf(stderr, "ERROR: it isn't so that %s\n", what);
    std::abort();
}

std::string built(const std::string& path) {
    return files::read(BUILT_DIR "/" + path).value();
}

Seeds filesIn(const std::string& folder) {
    Seeds all;
    for (const std::string& name : files::list(folder)) {
        const std::string path = folder + "/" + name;
        auto file = files::read(path);
        all = std::move(all) + (file ? Seeds{*file} : filesIn(path));
    }
    return all;
}

const std::string& scratch() {
    static TemporaryFolder folder;
    static const std::string path = folder.path();
    return path;
}

App& app() {
    // Never ended: at the exit, what it leans on may have gone.
    static App& made = *new App({.title = "fuzz",
                                 .width = 320,
                                 .height = 180,
                                 .isVisible = false,
                                 .resources = BUILT_DIR "/resources"});
    made.ui.isWatched = false;
    return made;
}

void look() {
    App& game = App::get();
    BlindPainter painter;
    game.ui.stage.gather(game.engine.root());
    game.ui.stage.paint(painter, [](const Camera*) {});
    game.ui.touches.targetAt({160, 90});
    game.renderer.atlas().recycle();
}

}  // namespace fuzz

using namespace fuzz;

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    auto option = [&](std::string_view name) -> std::string {
        for (std::string_view word : std::span(*words, static_cast<size_t>(*count))) {
            if (word.starts_with(name)) return std::string(word.substr(name.size()));
        }
        return "";
    };
    std::string name = option("--target="), folder = option("--seeds=");
    if (!targets().contains(name)) {
        for (const auto& [known, target] : targets()) std::puts(known.c_str());
        std::exit(name.empty() ? 0 : 2);
    }
    gChosen = targets()[name];
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    game::LocalFolders::set(scratch());
    // Complaints are the right answer here, but whatever ended a routine, an event or a frame
    // isn't.
    new LogListener([](LogLevel level, const std::string& line) {
        require(level != LogLevel::Exception || line.find(kMapping) != line.npos,
                ("all goes on: " + line).c_str());
    });
    const Seeds seeds = gChosen->seeds();
    for (size_t i = 0; i < seeds.size() && !folder.empty(); ++i) {
        files::write(text(folder, "/seed", i), seeds[i]);
    }
    if (gChosen->form) gChanger = gChosen->form(seeds);
    gChosen->read(seeds.front());  // what is set up once shall not count as an input's time
    // A library of the whole game catches it, and the fuzzer that comes later lets it: a finding's
    // input would be lost.
    std::signal(SIGABRT, SIG_DFL);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    gChosen->read({reinterpret_cast<const char*>(bytes), size});
    return 0;
}

extern "C" size_t LLVMFuzzerMutate(uint8_t* bytes, size_t size, size_t room);

// Changed bytes are seldom of their form still, so mostly a value is changed instead.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* bytes, size_t size, size_t room, unsigned seed) {
    if (gChanger && seed % 8) {
        Random random(seed);
        std::string changed = gChanger({reinterpret_cast<char*>(bytes), size}, random);
        if (!changed.empty() && changed.size() <= room) {
            std::memcpy(bytes, changed.data(), changed.size());
            return changed.size();
        }
    }
    return LLVMFuzzerMutate(bytes, size, room);
}
