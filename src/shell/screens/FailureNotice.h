#pragma once

namespace game::FailureNotice {

// Tells the player that something of the program itself couldn't be shown, and that it goes on.
void show();

}  // namespace game::FailureNotice
