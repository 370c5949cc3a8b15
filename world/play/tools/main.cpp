// The development build: the same game, with the tools.
#include "devtools/DevelopmentTools.h"
#include "play/Play.h"

int main(int argc, char** argv) {
    return world::play(argc, argv, game::installTools);
}
