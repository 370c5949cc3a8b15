#pragma once

namespace game {

struct Feature;

// The managers of screens, display and sound, the common widgets and the plain dialogs.
void installShell(const Feature& feature);

}  // namespace game
