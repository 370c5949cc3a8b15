/*
 * Keeps ids in one global set and searches texts for them as whole words. The set is sorted, so of
 * several ids in a text the one that sorts first is returned, wherever it stands.
 */
#include "engine/text/MissingTexts.h"

#include <set>

namespace engine {
namespace {

std::set<std::string> gMissing;

// Digits don't count: a number often follows a text at once.
bool isLetterAt(std::string_view text, size_t at) {
    char c = at < text.size() ? text[at] : ' ';
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_';
}

}  // namespace

void noteMissingText(const std::string& id) {
    if (!id.empty()) gMissing.insert(id);
}

void forgetMissingTexts() {
    gMissing.clear();
}

std::string missingTextIn(std::string_view text) {
    for (const std::string& id : gMissing) {
        // A hit inside a word doesn't end the search: "ok" is still found in "book ok".
        for (size_t at = text.find(id); at != text.npos; at = text.find(id, at + 1)) {
            bool hasLetterBefore = at > 0 && isLetterAt(text, at - 1);
            if (!hasLetterBefore && !isLetterAt(text, at + id.size())) return id;
        }
    }
    return "";
}

}  // namespace engine
