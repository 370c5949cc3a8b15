/*
 * Waits by polling: playShow opens a screen and ends at the first answer or once its id is
 * disabled, while closed waits for the latter alone.
 */
#include "shell/screens/PlayShow.h"

#include <memory>
#include <optional>

#include "shell/screens/ScreenManager.h"

namespace game {

Routine<bool> playShow(std::string id, std::function<std::any(const ShowEnds&)> argument,
                       ShowAs as) {
    // Shared with both callbacks, which may outlive this routine. The first answer stands: failed
    // after succeeded still gives true.
    auto answer = std::make_shared<std::optional<bool>>();
    auto say = [&answer](bool hasSucceeded) {
        return [answer, hasSucceeded] { *answer = answer->value_or(hasSucceeded); };
    };
    ScreenManager& screens = ScreenManager::Instance();
    std::any given = argument({say(true), say(false)});
    if (as == ShowAs::Dialog) {
        screens.AddDialog(id, std::move(given));
    } else {
        screens.AddScreen(id, std::move(given));
    }
    co_await until([&] { return answer->has_value() || screens.CheckDisable(id); });
    co_return answer->value_or(false);
}

bool isClosed(const char* id) {
    static std::string name;  // it keeps its room
    return ScreenManager::Instance().CheckDisable(name = id);
}

Routine<> closed(const char* id) {
    // Only the pointer is kept, so the text must outlast the wait.
    co_await until([id] { return isClosed(id); });
}

}  // namespace game
