#pragma once

#include <optional>
#include <string>

#include "shell/dialogs/DialogCommonInputField.h"

namespace game {

// Has the player enter a text. Gives nothing when she cancels, or the dialog goes away unanswered.
// The field's placeholder is the text of that id, if there is one.
Routine<std::optional<std::string>> askText(ArgumentDialogCommonInputField wanted,
                                            std::string placeholderKey);

}  // namespace game
