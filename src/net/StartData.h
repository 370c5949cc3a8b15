#pragma once

#include "base/Game.h"

namespace game {

// What every start downloads before the first call. A failure is shown, and tried again for as long
// as the player wants; false if she doesn't, and everything is as it was.

// The version file, from singleRPCrequest::versionurl: it names the addresses of all services.
Routine<bool> loadVersionJSONWWW();
// The master data, from the address that the version file names.
Routine<bool> loadSDJSONWWW();
// The master data that ships inside the program. False, and only a line in the log, if there is
// none.
Routine<bool> loadSDJSONResource();

}  // namespace game
