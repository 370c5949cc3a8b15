#pragma once

#include <string>
#include <vector>

#include "base/Game.h"

namespace game {

// A table of dialogs in the player's language: "Texts/DialogText" gives "Texts/DialogText_JPN".
std::string dialogTable(const std::string& name);

// The fields of a table's first row that begins with the key; none when there is no such row.
Routine<std::vector<std::string>> findDialogRow(std::string table, std::string key);

// A field that holds a whole number; throws for any other.
int wholeNumber(const std::string& field);

}  // namespace game
