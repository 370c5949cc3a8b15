/*
 * Empties a dancer's score labels and aligns her element texts within their places.
 */
#include "battle_view/hud/ScoreUIText.h"

namespace game {

void ScoreUIText::Reset() {
    overHeadScore->setText("");
    for (Label* points : elementPoints) points->setText("");
}

void ScoreUIText::ChangeUIPosition(Position position) {
    using enum TextStyle::Align;
    constexpr std::pair<TextStyle::Align, float> kPlaces[] = {
        {Center, 0}, {Center, 1}, {Left, 0.5f}, {Right, 0.5f}};
    auto index = static_cast<size_t>(position);
    if (index >= std::size(kPlaces)) return;
    for (Label* points : elementPoints) {
        TextStyle style = points->style();
        // The table follows the order of Position: Left has index 2 and gets left alignment at
        // half height.
        std::tie(style.align, points->down) = kPlaces[index];
        points->setStyle(style);
    }
}

}  // namespace game
