#pragma once

namespace game {

// The dialog "DialogHensei", which is opened with the HENSEI_TYPE to show first, is closing.
struct HenseiDialogCloseEvent {};

}  // namespace game
