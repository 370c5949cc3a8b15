// Draws everybody's pictures, or everything else that is seen, and a sheet of them all.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <functional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "art/Girls.h"
#include "art/Pictures.h"
#include "art/Skeletons.h"

namespace {

// Tells what went wrong with it.
bool succeeds(const std::string& what, const std::function<void()>& work) try {
    // An exception must end here, because one that left a thread's function would terminate the
    // whole program. The failure is printed with the name of the entry, and the others go on.
    work();
    return true;
} catch (const std::exception& error) {
    std::fprintf(stderr, "draw_world: %s: %s\n", what.c_str(), error.what());
    return false;
}

// Draws each on one of several threads, by its place in the list; whether all are done.
template <class Entry>
bool drawAll(const std::vector<Entry>& entries, auto&& nameOf, auto&& draw) {
    // The shared counter hands out each index once, so the threads need no lock and a slow entry
    // holds up one thread alone.
    std::atomic<size_t> next = 0;
    std::atomic<bool> good = true;
    // The count of processors may be reported as 0, hence the least of one thread.
    std::vector<std::jthread> threads(std::max(1u, std::thread::hardware_concurrency()));
    for (auto& thread : threads)
        thread = std::jthread([&] {
            // With 3 entries and 8 threads, three of the calls get 0, 1 and 2, and the other
            // threads get 3 or more and quit.
            for (size_t i; (i = next++) < entries.size();)
                if (!succeeds(nameOf(entries[i]), [&] { draw(i); })) good = false;
        });
    // Destroying a jthread joins it. This has to come before good is read, and before the locals
    // that the threads hold by reference are gone.
    threads.clear();
    return good;
}

bool drawGirls(const std::string& sources, const std::string& build) {
    art::Library library({sources + "/parts"});
    art::Girls girls(library, sources + "/figure.xml", sources + "/girls.xml");
    std::string assets = build + "/world/assets";
    // The sheet is made after every girl has been drawn, and not at all if one of them failed.
    return drawAll(
               girls.all(), [](auto& girl) { return "girl " + std::to_string(girl.id); },
               [&](size_t i) { girls.drawPictures(girls.all()[i], assets); }) &&
           succeeds("sheet", [&] { girls.sheet(8, 280).save(build + "/world/girls.png"); });
}

bool writeSkeletons(const std::string& sources, const std::string& build) {
    art::Library library({sources + "/parts"});
    art::Girls girls(library, sources + "/figure.xml", sources + "/girls.xml");
    art::Skeletons skeletons(girls, sources);
    return drawAll(
        girls.all(), [](auto& girl) { return "figure " + girl.number(); },
        [&](size_t i) { skeletons.write(girls.all()[i], build + "/world/assets"); });
}

bool drawPictures(const std::string& sources, const std::string& build) {
    art::Library library(
        {sources + "/parts", sources + "/things", sources + "/../../resources/icons"});
    art::Pictures pictures(library, sources + "/pictures.xml");
    // The list has its full size from the start, so that each thread assigns its own element and
    // nothing is moved meanwhile. The pictures of 1 by 1 just hold the places until then.
    std::vector<art::Picture> small(pictures.all().size(), art::Picture(1, 1));
    return drawAll(
               pictures.all(), [](auto& entry) { return entry.name(); },
               [&](size_t i) { small[i] = pictures.draw(pictures.all()[i], build); }) &&
           succeeds("sheet", [&] { pictures.sheet(small).save(build + "/world/pictures.png"); });
}

}  // namespace

int main(int argc, char** argv) try {
    std::string_view what = argc == 4 ? argv[1] : "";
    // The functions return true for success, and the exit code needs 0 for it, hence the negation.
    if (what == "girls") return !drawGirls(argv[2], argv[3]);
    if (what == "skeletons") return !writeSkeletons(argv[2], argv[3]);
    if (what == "pictures") return !drawPictures(argv[2], argv[3]);
    std::fprintf(stderr, "usage: draw_world girls|skeletons|pictures SOURCES BUILD\n");
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "draw_world: %s\n", error.what());
    return 1;
}
