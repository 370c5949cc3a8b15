// The sample world by itself: `sample_world FOLDER` serves until it is interrupted, and keeps the
// players in that folder.
#include <unistd.h>

#include <cstdio>

#include "server/GameServer.h"

int main(int argc, char** argv) try {
    if (argc != 2) {
        std::fprintf(stderr, "usage: sample_world FOLDER\n");
        return 2;
    }
    world::GameServer server(argv[1]);
    std::printf("The sample world is at %s\n", server.address().c_str());
    std::fflush(stdout);
    pause();
} catch (const std::exception& error) {
    std::fprintf(stderr, "sample_world: %s\n", error.what());
    return 1;
}
