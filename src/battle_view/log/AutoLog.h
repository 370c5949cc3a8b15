#pragma once

#include <deque>
#include <string>

#include "base/Game.h"
#include "engine/layout/Template.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"

namespace game {

// The newest lines of the live's log. It follows them unless the player has scrolled back.
class AutoLog : public Component {
public:
    static constexpr size_t MAX_COLUMN_VALUE = 100;

    Routine<> UpdateLogContents(std::string text);  // throws without the template of a line
    void UpdateScrollPosition(float value);         // by where the view stood before the change
    const std::deque<Label*>& lines() const { return textObjArray; }
    // It keeps nothing about a single live, so these have nothing to do.
    void LogStart() {}
    void LogEnd() {}
    void LogStop() {}

private:
    Label* CreateInstance(const std::string& text);
    void dropOldest();
    float scrolledBack() const;

    ScrollBar* scrollbar;
    Group* parentObj;
    WIDGETS(scrollbar, parentObj)

    TemplatePtr scrollLogObj;
    std::deque<Label*> textObjArray;  // the oldest first
};

}  // namespace game
