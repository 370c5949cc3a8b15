/*
 * Hands the command line to world::play and exits with its result.
 */
#include "play/Play.h"

int main(int argc, char** argv) {
    return world::play(argc, argv);
}
