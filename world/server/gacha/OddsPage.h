#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace world {

class Master;

// The web page that tells a gacha's rules and odds; nothing if the address is no such page's.
std::optional<std::string> oddsPage(const Master& master, std::string_view target);

}  // namespace world
