#pragma once

#include <string>

#include "shell/dialogs/Ask.h"

namespace game {

// Asks a question of the table of dialogs whose yes leads to where prisms are sold.
Routine<> offerCharge(std::string dialogId, Words words = {});

// Tells the player that her prisms are too few, and offers more.
inline Routine<> askPrismShortage() {
    return offerCharge("DIALOG_CRISTAL_SHORTAGE");
}

}  // namespace game
