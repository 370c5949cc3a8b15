#pragma once

#include "devtools/DevelopmentTools.h"
#include "startup/HomeWorld.h"

// The development build beside a server for development, with a player who has logged in.
struct ToolsWorld : HomeWorld {
    ToolsWorld() {
        server->serveDevelopment();
        game::installTools(ShellFixture::game);
        game::DevelopmentTools::Instance().object().isPersistent = true;  // the boot is over
        pilot.play(0.1);
    }
};
