// From nothing to the game's first picture.
#include <epoxy/gl.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>

#include "app/Boot.h"

int main() {
    std::string folder =
        std::filesystem::temp_directory_path() / ("start" + std::to_string(getpid()));
    auto begin = std::chrono::steady_clock::now();
    {
        game::Boot game({.folder = folder, .isVisible = false});
        game.app.engine.frame(1 / 30.0);
        // GL may only queue its commands; waiting here makes the time cover the drawing itself.
        glFinish();
        std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
        std::printf("start to first picture: %.0f ms\n", took.count());
    }
    // The block above has ended by now, so the game is gone before its folder is removed.
    std::filesystem::remove_all(folder);
}
