#pragma once

namespace game {

struct Feature;

// The warehouse with its dialogs, and the molding lottery.
void installWarehouse(const Feature& feature);

}  // namespace game
