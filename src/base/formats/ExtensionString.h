#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

class ExtensionString {
public:
    // The pieces between the separators, up to the first empty one.
    static std::vector<std::string> ToListWithSeparator(std::string_view text,
                                                        std::string_view separator);
    // Pieces of `length` UTF-16 units, without the shorter rest. No character is cut in two, so a
    // piece may be one shorter.
    static std::vector<std::string> GetSplitString(std::string_view text, int length);
};

}  // namespace game
