#pragma once

#include <functional>
#include <set>
#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

// Which class stands behind each screen id. Every feature names its own in one place; see
// shell/Feature.h.
class ScreenTable {
public:
    template <class T>
    static void add(const std::string& id) {
        addMaker(id, [](Object& root) -> ScreenBase& {
            T& screen = root.add<T>();
            bind(root, screen);
            return screen;
        });
    }
    static bool has(const std::string& id);
    static std::set<std::string> ids();
    static void clear();  // for a client that begins anew in the same process
    // Puts the screen's class on the root of its layout and finds its widgets; throws when the
    // layout lacks one of them. What the layout tags gets its doings here: "window" and "dim" open
    // and close with the screen, "safe" keeps within the part of the window that nothing covers,
    // "wide" does so from above and below alone, "ground" and "foot" stand at the window's lower
    // edge (the latter clear of what covers it), and "background" fills all of it.
    static ScreenBase& make(const std::string& id, Object& root);

private:
    using Maker = std::function<ScreenBase&(Object&)>;
    static void addMaker(const std::string& id, Maker maker);
};

}  // namespace game
