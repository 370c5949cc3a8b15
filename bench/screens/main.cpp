// What the game's screens cost: `bench_screens [NAME...]` plays the benches of this folder.
#include <cstdio>

#include "engine/io/TemporaryFolder.h"
#include "play/Tour.h"

int main(int argc, char** argv) {
    constexpr std::string_view kPrefix = "bench_";
    for (const auto& [entry, walk] : world::Tour::all()) {
        if (!entry.starts_with(kPrefix)) continue;
        std::string name = entry.substr(kPrefix.size());
        if (argc > 1 && std::find(argv + 1, argv + argc, name) == argv + argc) continue;
        std::printf("--- %s\n", name.c_str());
        TemporaryFolder folder;
        world::Tour::play(entry, world::kShapes[0], folder.path(), folder / "pictures");
    }
}
