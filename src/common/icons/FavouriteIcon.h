#pragma once

#include <string>

namespace game {

// The icon of another player's favourite, who is named by her agent id; the first girl's for
// whatever is none.
std::string GetIconAssetPath(std::string like_musume);
// Her number in two digits; "01" for whatever doesn't fit.
std::string GetGraId(std::string agent_id);

}  // namespace game
