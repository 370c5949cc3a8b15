/*
 * Runs the tester's list of tickets: a burst of taps opens it, and a tap on a row hands that
 * ticket to IssueReporter. Start follows the reporter's collection and copies each added ticket
 * into tableData, so the rows match the tail of that collection. Clearing goes through the
 * reporter, and the rows vanish when its reset signal arrives.
 */
#include "devtools/reporter/QY_LogTableView.h"

#include <algorithm>

#include "base/helpers/Random.h"
#include "devtools/reporter/IssueReporter.h"
#include "devtools/reporter/TrialLines.h"
#include "devtools/widgets/BackKeyTarget.h"
#include "engine/core/Utf.h"

namespace game::QY {

void QY_LogTableCell::UpdateContent(const TicketPtr& ticket) {
    constexpr size_t kMoreThanFits = 160;
    std::string line(utf16Prefix(ticket->Condition(), kMoreThanFits));
    // Compared as unsigned, for the bytes of Japanese text are negative in a signed char and would
    // be blanked.
    std::ranges::replace_if(line, [](unsigned char c) { return c < ' '; }, ' ');  // one line
    Message->setText(line);
    SetIconColor(ticket->LogType());
}

void QY_LogTableCell::SetIconColor(QY_LogType level) {
    using enum QY_LogType;
    bool isGrave = level == Error || level == Assert || level == Exception;
    ConditionIcon->color = isGrave            ? Color{1, 0, 0, 1}
                           : level == Warning ? Color{1, 0.9215686f, 0.0156863f, 1}
                                              : Color{1, 1, 1, 1};
}

void QY_LogTableView::onBuilt(Object& layout) {
    bind(layout, mAround);
    mAround.Trigger->onClick(life(), [this] { countTap(); });
    mAround.mLogClear->onClick(life(), [this] { OnClickClearButton(); });
    mAround.mLogClose->onClick(life(), [this] { OnClickCloseButton(); });
    mAround.cGroup->object().add<BackKeyTarget>([this] { OnClickCloseButton(); });
    // The ids go to the buttons in order: the last of the four sends 4, and 3 has no button.
    for (size_t i = 0; int id : {0, 1, 2, 4})
        mAround.mLogSend[i++]->onClick(life(), [id] { SendError(id); });
}

void QY_LogTableView::Start() {
    TableView::Start();
    // The reporter must have its hook by now, as AllTicketData is null otherwise.
    const auto& tickets = *IssueReporter::Instance().AllTicketData();
    auto update = [this] {
        UpdateContents();
        mAround.mNoTickets->setActive(tableData.empty());
    };
    tickets.added.on(life(), [this, update](size_t, const TicketPtr& ticket) {
        tableData.push_back(ticket);
        update();
    });
    tickets.reset.on(life(), [this, update] {
        tableData.clear();
        update();
    });
}

void QY_LogTableView::countTap() {
    ++mTaps;
    mBurst.clear();
    // Each tap restarts the wait, so the count is judged after a pause: three quick taps open the
    // list, two only set the count back to 0.
    afterUnscaled(mBurst, 1, [this] {
        if (std::exchange(mTaps, 0) > 2) OpenView();
    });
}

// The error's screenshot shows what the tester saw before the list covered it.
void QY_LogTableView::OpenView() {
    logError("IssueReportログ開いた瞬間");
    afterUnscaled(life(), 0.3, [this] { OpenView2(); });
}

void QY_LogTableView::OpenView2() {
    object().get<ScrollView>()->setPosition({0, 0});
    UpdateContents();
    setShown(true);
}

void QY_LogTableView::setShown(bool isShown) {
    mAround.cGroup->alpha = isShown;
    // Changed along with alpha, or the unseen list would still catch touches.
    mAround.cGroup->isInteractable = mAround.cGroup->blocksTouches = isShown;
}

void QY_LogTableView::OnClickClearButton() {
    IssueReporter::Instance().ClearData();
}

void QY_LogTableView::OnClickAtIndex(int index, UILibrary::TableViewCellBase&) {
    IssueReporter& reporter = IssueReporter::Instance();
    // Tickets older than the table's start have no row: with 10 tickets and 7 rows, row 0 is
    // ticket 3.
    size_t unlisted = reporter.AllTicketData()->items().size() - tableData.size();
    reporter.OpenView(static_cast<int>(unlisted) + index);
}

void QY_LogTableView::SendError(int id) {
    writeTrialLine(id, TextValue(randomFraction()).plain());
}

}  // namespace game::QY
