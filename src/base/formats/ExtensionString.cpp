/*
 * Cuts texts into pieces, either at a separator or by length in UTF-16 units, by taking each piece
 * off the front of a view.
 */
#include "base/formats/ExtensionString.h"

#include "engine/core/Utf.h"

namespace game {

std::vector<std::string> ExtensionString::ToListWithSeparator(std::string_view text,
                                                              std::string_view separator) {
    constexpr size_t kMostPieces = 9999;
    std::vector<std::string> pieces;
    while (!text.empty() && pieces.size() < kMostPieces) {
        size_t end = text.find(separator);
        // Stops at the first empty piece: "a,,b" gives only "a". An empty separator is also found
        // at 0, so it gives no pieces.
        if (end == 0) break;
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end == text.npos ? text.size() : end + separator.size());
    }
    return pieces;
}

std::vector<std::string> ExtensionString::GetSplitString(std::string_view text, int length) {
    std::vector<std::string> pieces;
    auto units = static_cast<size_t>(length);
    while (length > 0 && engine::utf16Length(text) >= units) {
        std::string_view piece = engine::utf16Prefix(text, units);
        // With a length of 1, a character of two units gives an empty prefix, and the loop would
        // never move on.
        if (piece.empty()) break;
        pieces.emplace_back(piece);
        text.remove_prefix(piece.size());
    }
    return pieces;
}

}  // namespace game
