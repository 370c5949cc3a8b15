/*
 * Puts the text of LocalizeTextKey on the label at start, leaving the label as it is when the
 * table lacks that id.
 */
#include "shell/text/TextLocalizer.h"

#include "shell/text/TextManager.h"

namespace game {

void TextLocalizer::onStart() {
    const TextManager& texts = TextManager::instance();
    if (texts.isGet(LocalizeTextKey)) GetTextComponent()->setText(texts.Get(LocalizeTextKey));
}

void TextLocalizer::ChangeText(const std::vector<TextValue>& strings) {
    GetTextComponent()->setText(TextManager::instance().GetConbineText(LocalizeTextKey, strings));
}

}  // namespace game
