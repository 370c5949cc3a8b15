// The game in its sample world: `play FOLDER` keeps everything in that folder and goes on from
// there; `play FOLDER PICTURES` plays a tour by itself and leaves pictures of it.
#include <cstdio>
#include <exception>

#include "play/Tour.h"

int main(int argc, char** argv) try {
    if (argc != 2 && argc != 3) {
        std::fprintf(stderr, "usage: play FOLDER [PICTURES]\n");
        return 2;
    }
    bool isTour = argc == 3;
    uint16_t port = isTour ? uint16_t{0} : world::GameServer::kPort;
    world::SampleGame game({.folder = argv[1], .port = port, .isVisible = !isTour});
    if (isTour) {
        world::playTour(game, argv[2]);
    } else {
        game.client.app.run();
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "play: %s\n", error.what());
    return 1;
}
