#pragma once

#include <array>
#include <vector>

#include "devtools/panel/PanelEntry.h"
#include "engine/layout/Template.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Shows the debug options, by their categories, behind a mark at the window's upper edge. An action
// that throws is told below them, and in the log.
class DebugPanel : public Component {
public:
    static void install();

    void setOpen(bool isOpen);

private:
    void build(const Template& layout);
    void addControl(const Template& layout, Object& group, const PanelEntry& entry);
    void addNumber(Object& row, const PanelEntry& entry);
    void act(const PanelEntry& entry, const std::function<void()>& action);

    Object* mPanel;
    Button* mPanelMark;
    CustomButton* mPanelClose;
    Label* mFailure;
    std::array<Object*, 3> mPanelColumn;
    WIDGETS(mPanel, mPanelMark, mPanelClose, mFailure, mPanelColumn)

    std::vector<PanelEntry> mEntries;
    Signal<> mShowValues;
};

}  // namespace game
