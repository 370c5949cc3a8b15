/*
 * Fits introductions into a given number of lines and shows a dimmed default text for an empty
 * one.
 */
#include "social/players/Introduction.h"

#include <algorithm>

#include "shell/text/TextManager.h"

namespace game {

std::string inLines(std::string words, int most) {
    // With most at 3, two line breaks stay and later ones become spaces.
    std::ranges::replace_if(words, [&](char letter) { return letter == '\n' && --most <= 0; }, ' ');
    return words;
}

void showIntroduction(Label& label, const std::string& introduction) {
    std::string shown = inLines(introduction, 3);
    label.setText(shown.empty() ? TextManager::instance().Get("INTRODUCTION_NONE") : shown);
    label.setAlpha(shown.empty() ? 0.5f : 1);
}

}  // namespace game
