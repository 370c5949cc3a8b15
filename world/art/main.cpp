// Draws everybody's pictures below the folder of the assets, and a sheet of them all.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <string>
#include <thread>
#include <vector>

#include "art/Girls.h"

int main(int argc, char** argv) try {
    if (argc != 4) {
        std::fprintf(stderr, "usage: draw_girls SOURCES ASSETS SHEET.png\n");
        return 2;
    }
    std::string sources = argv[1], assets = argv[2];
    art::Library library(sources + "/parts");
    art::Girls girls(library, sources + "/figure.xml", sources + "/girls.xml");

    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    auto draw = [&](const std::string& what, auto&& work) {
        try {
            work();
        } catch (const std::exception& error) {
            std::fprintf(stderr, "draw_girls: %s: %s\n", what.c_str(), error.what());
            failed = true;
        }
    };
    {
        std::vector<std::jthread> threads(std::max(1u, std::thread::hardware_concurrency()));
        for (auto& thread : threads)
            thread = std::jthread([&] {
                for (size_t i; (i = next++) < girls.all().size();) {
                    auto& girl = girls.all()[i];
                    draw("girl " + std::to_string(girl.id), [&] {
                        girls.drawPictures(girl, assets);
                        girls.drawPieces(girl, assets);
                    });
                }
            });
    }
    if (!failed) draw("sheet", [&] { girls.sheet(8, 280).save(argv[3]); });
    return failed;
} catch (const std::exception& error) {
    std::fprintf(stderr, "draw_girls: %s\n", error.what());
    return 1;
}
