#pragma once

#include "devtools/DevelopmentTools.h"
#include "startup/HomeWorld.h"

// The development build beside a server for development, with a player who has logged in.
struct ToolsWorld : HomeWorld {
    ToolsWorld() {
        server->serveDevelopment();
        game::installTools(ShellFixture::game);
        pilot.play(0.1);
    }
};
