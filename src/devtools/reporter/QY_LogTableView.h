/*
 * A table of tickets whose cells show a message and an icon for its level, with the tap counter
 * that opens it and the buttons that clear it, close it and write trial lines.
 */
#pragma once

#include <array>

#include "devtools/reporter/TicketData.h"
#include "devtools/widgets/TableView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game::QY {

class QY_LogTableCell : public UILibrary::TableViewCell<TicketPtr> {
public:
    void UpdateContent(const TicketPtr& ticket) override;
    void SetIconColor(QY_LogType level);

private:
    Label* Message;
    Image* ConditionIcon;
    WIDGETS(Message, ConditionIcon)
};

// The list of the tickets since its start. Three taps on its trigger open it.
class QY_LogTableView : public UILibrary::TableView<TicketPtr> {
public:
    void onBuilt(Object& layout) override;
    void Start() override;
    float CellHeightAtIndex(int) const override { return 60; }
    void OnClickAtIndex(int index, UILibrary::TableViewCellBase&) override;

    void OpenView();
    void OpenView2();  // at the newest
    void OnClickClearButton();
    void OnClickCloseButton() { setShown(false); }
    static void SendError(int id);

private:
    void countTap();
    void setShown(bool isShown);

    // Filled by bind in onBuilt, and not to be used before that.
    struct Around {
        Button* Trigger;
        CanvasGroup* cGroup;
        Object* mNoTickets;
        CustomButton *mLogClear, *mLogClose;
        // As many as the ids that onBuilt hands out; one id more would index past the end.
        std::array<CustomButton*, 4> mLogSend;
        WIDGETS(Trigger, cGroup, mNoTickets, mLogClear, mLogClose, mLogSend)
    } mAround;
    // Taps since the last pause, kept until mBurst's wait runs out.
    int mTaps = 0;
    Bag mBurst;
};

}  // namespace game::QY
