#pragma once

namespace game {

struct Feature;

// The shop hub with its views and dialogs, and the shop for VS points.
void installShops(const Feature& feature);

}  // namespace game
