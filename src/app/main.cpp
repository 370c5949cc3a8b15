#include "app/Boot.h"

int main() {
    game::Boot game({});
    game.app.run();
}
