#pragma once

#include <string>
#include <vector>

#include "base/formats/TextFormat.h"
#include "base/Game.h"

namespace game {

// What fills the placeholders of a question, in their order: {name, 500}.
struct Words {
    Words(std::vector<std::string> words) : list(std::move(words)) {}
    template <class... Values>
        requires(std::constructible_from<TextValue, const Values&> && ...)
    Words(const Values&... values) : list{TextValue(values).plain()...} {}

    std::vector<std::string> list;
};

// Asks the player something in the message box: the id is a row of the table of dialogs. Gives the
// answer to this very question: 1 for yes, decide and buy; 0 for no, back and OK, and when the
// dialog went away unanswered.
//
//     bool isSure = co_await ask("DIALOG_GUILDEXILE", {name});
//     if (isSure) ...
Routine<int> ask(std::string dialogId, Words words = {});

}  // namespace game
