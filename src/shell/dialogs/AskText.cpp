/*
 * Opens the input dialog, notes the text if its result is OK, and returns once the dialog has
 * closed.
 */
#include "shell/dialogs/AskText.h"

#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

Routine<std::optional<std::string>> askText(ArgumentDialogCommonInputField wanted,
                                            std::string placeholderKey) {
    const TextManager& texts = TextManager::instance();
    // For an unknown key the placeholder that the caller put into wanted stays.
    if (texts.isGet(placeholderKey)) wanted.PlaceholderText = texts.Get(placeholderKey);
    std::optional<std::string> answer;
    Bag waiting;
    // Subscribed before the dialog is added, so that its result can't come too early.
    receive<DialogCommonInputFieldResultEvent>(waiting, [&](const auto& event) {
        if (event.Result == DialogCommonInputFieldResultEvent::OK) answer = event.Body;
    });
    ScreenManager& screens = ScreenManager::Instance();
    screens.AddDialog(ScreenName::DialogInputField, std::move(wanted));
    co_await closed(ScreenName::DialogInputField);
    co_return answer;
}

}  // namespace game
