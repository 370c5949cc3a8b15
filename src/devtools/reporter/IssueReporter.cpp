/*
 * Turns log lines into tickets and brings up the windows that show them. The hook set in onCreate
 * passes each line to EngineLogCallback, on the thread that wrote it, and the line waits in mHeard
 * until onLateUpdate makes its ticket. Adding the ticket raises the collection's signals, which
 * the log table follows. install has to come first, since it loads the settings that isSwitchedOn
 * reads and registers the widgets for the layouts.
 */
#include "devtools/reporter/IssueReporter.h"

#include <algorithm>
#include <boost/algorithm/string/join.hpp>
#include <stdexcept>

#include "base/device/Services.h"
#include "devtools/DevelopmentTools.h"
#include "devtools/reporter/QY_LogTableView.h"
#include "devtools/reporter/QY_ReporterView.h"

namespace game::QY {
namespace {

bool isSwitchedOn() {
    return QY_Settings::Instance().IsEnable;
}

std::string joined(const Lines& lines, const char* between) {
    return lines ? boost::join(*lines, between) : "";
}

Routine<> initializeAfterFirstScene() {
    co_await frames(1);
    co_await until([] { return Engine::get().scene(); });
    IssueReporter::Initialize();
}

}  // namespace

void IssueReporter::install(const Feature& feature) {
    // An earlier game of this process may have changed them.
    QY_Settings::Instance() = QY_Settings::LoadData().value_or(QY_Settings{});
    LayoutLoader& layouts = feature.layouts;
    layouts.registerWidget<QY_ReporterView>("QY_ReporterView");
    layouts.registerWidget<QY_CompleteDialog>("QY_CompleteDialog");
    layouts.registerWidget<QY_DropDown>("QY_DropDown")
        .extends<DropDown>()
        .choice("type", &QY_DropDown::type,
                {{"Tracker", ParamType::Tracker},
                 {"Status", ParamType::Status},
                 {"Priority", ParamType::Priority},
                 {"AssignedTo", ParamType::AssignedTo},
                 {"Category", ParamType::Category},
                 {"FixedVersion", ParamType::FixedVersion}});
    UILibrary::registerTable<QY_LogTableView, QY_LogTableCell>(layouts, "QY_LogTableView",
                                                               "QY_LogTableCell");
    start(DevelopmentTools::Instance().life(), initializeAfterFirstScene());
}

IssueReporter& IssueReporter::Instance() {
    Object& tools = DevelopmentTools::Instance().object();
    auto* made = tools.get<IssueReporter>();
    return made ? *made : tools.add<IssueReporter>();
}

void IssueReporter::onCreate() {
    // Without the hook, AllTicketData stays null, even if the setting is switched on later.
    if (!isSwitchedOn()) return;
    mHook.emplace([this](LogLevel level, const std::string& line) {
        // The calls have to be taken now, while the writer's stack is still there; text() names
        // them later.
        EngineLogCallback(line, CallTrace::here(), level);
    });
}

void IssueReporter::Initialize() {
    // While _view is set there is nothing to do, so View may make the windows before the start
    // routine gets here. Instance() is reached before a sheet is added, because the log table's
    // Start dereferences AllTicketData.
    if (!isSwitchedOn() || Instance()._view) return;
    DevelopmentTools& tools = DevelopmentTools::Instance();
    Object& sheet = tools.addSheet("IssueReporter");
    sheet.name = "IssueReporter (AutoGenerate)";
    Instance()._view = sheet.find<QY_ReporterView>();
    tools.addSheet("LogList");
}

QY_ReporterView* IssueReporter::View() {
    Initialize();
    return Instance()._view.get();
}

void IssueReporter::EngineLogCallback(std::string condition, CallTrace stackTrace, LogLevel level) {
    std::lock_guard lock(mMutex);
    mHeard.push_back({std::move(condition), std::move(stackTrace), level});
}

// Late, so that a screenshot is one of the frame that has written its line. What is written
// meanwhile waits for the next.
void IssueReporter::onLateUpdate(const Tick&) {
    std::vector<Line> lines;
    {
        // The lock covers just the swap. Were it held while tickets are added, a signal's handler
        // that logs would come back to EngineLogCallback on this thread and lock mMutex a second
        // time.
        std::lock_guard lock(mMutex);
        lines.swap(mHeard);
    }
    for (auto& [condition, stackTrace, level] : lines) {
        _allTicketData.Add(
            std::make_shared<TicketData>(std::move(condition), std::move(stackTrace), level));
    }
}

void IssueReporter::OpenView(int index) {
    if (!isSwitchedOn()) return;
    const auto& tickets = _allTicketData.items();
    // The index counts all tickets kept, not the rows of a table: with 5 tickets, 0 to 4 are
    // valid, while -1 and 5 throw.
    if (index < 0 || index >= std::ssize(tickets))
        throw std::out_of_range("Open TicketData out of range");
    View()->SetData(tickets[index]);
}

void IssueReporter::OpenView(const std::string& ticketText) {
    if (!isSwitchedOn()) return;
    const auto& tickets = _allTicketData.items();
    // Searches from the end, so that of tickets with equal texts the latest is opened.
    auto last = std::find_if(tickets.rbegin(), tickets.rend(), [&](const TicketPtr& ticket) {
        // The message first, for that spares naming the calls of all others.
        return ticketText.find(ticket->Condition()) != ticketText.npos &&
               ticket->ToString() == ticketText;
    });
    if (last == tickets.rend()) throw std::invalid_argument("Open TicketData");
    View()->SetData(*last);
}

void IssueReporter::ClearData() {
    if (!isSwitchedOn()) return;
    // Released while the list still holds them; Clear then raises reset, at which the log table
    // empties its rows. Lines still in mHeard are not dropped and become tickets at the next late
    // update.
    for (const TicketPtr& ticket : _allTicketData.items()) ticket->Release();
    _allTicketData.Clear();
}

std::string IssueReporter::SystemInfo() {
    const DeviceInfo& device = Connected<PlatformServices>::get().device;
    return formatText(
        "[Operating System : {0}]\n[Device Name : {1}]\n[Device Type : {2}]\n[Device Model : {3}]\n"
        "[CPU Type : {4}]\n[CPU Count : {5}]\n[System Memory : {6}]\n",
        {device.operatingSystem, device.name, device.kind, device.model, device.processor,
         device.processorCount, device.memoryMb});
}

std::string IssueReporter::ConcateOptionalData() const {
    return joined(GetOptionalDataAll(), "\n");
}

std::string IssueReporter::ConcateTimelineData() const {
    // No separator, for TimelineData::ToString already ends each entry with a line break. The
    // lines of the optional data have none, so they are joined with one.
    return joined(GetTimelineDataAll(), "");
}

}  // namespace game::QY
