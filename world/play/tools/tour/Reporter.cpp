#include "devtools/DevelopmentTools.h"
#include "play/Tour.h"

namespace world {
namespace {

void play(Tour& tour) {
    tour.enterTown();
    tour.visit({{"", "", "town"}});
}

const Tour::Entry kEntry("reporter", play, game::installTools);

}  // namespace
}  // namespace world
