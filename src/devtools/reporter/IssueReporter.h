#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "devtools/reporter/ObservableCollection.h"
#include "devtools/reporter/QY_OptionalData.h"
#include "devtools/reporter/TicketData.h"
#include "shell/Feature.h"

namespace game::QY {

class QY_ReporterView;

// Keeps every line of the log as a ticket, which a tester can look at and post. Unless its settings
// switch it on, it has no tickets and no windows.
class IssueReporter : public Component {
public:
    static void install(const Feature& feature);  // it begins once the first scene is there
    static IssueReporter& Instance();             // made at its first use
    static void Initialize();
    static QY_ReporterView* View();  // null while it is off

    using Tickets = ObservableCollection<TicketPtr>;
    const Tickets* AllTicketData() const { return mHook ? &_allTicketData : nullptr; }
    void EngineLogCallback(std::string condition, CallTrace stackTrace,
                           LogLevel level);  // any thread
    // Both throw when there is no such ticket.
    void OpenView(int index);
    void OpenView(const std::string& ticketText);
    void ClearData();
    static std::string SystemInfo();

    void AddOptionalData(const std::string& name, const OptionalValue& value) {
        _optData.Add(name, value);
    }
    void RemoveOptionalData(const std::string& key) { _optData.Remove(key); }
    std::string GetOptionalData(const std::string& key) const { return _optData.Get(key); }
    Lines GetOptionalDataAll() const { return _optData.GetAll(); }
    std::string OptionalDataToJson() const { return _optData.ToJson(); }
    std::string ConcateOptionalData() const;

    void AddTimelineData(const std::string& name, const OptionalValue& value) {
        _optTimeline.Add(name, value);
    }
    void RemoveTimelineData(const std::string& key) { _optTimeline.Remove(key); }
    std::string GetTimelineData(const std::string& key) const { return _optTimeline.Get(key); }
    Lines GetTimelineDataAll() const { return _optTimeline.GetAll(); }
    std::string TimelineDataToJson() const { return _optTimeline.ToJson(); }
    std::string ConcateTimelineData() const;

    void onCreate() override;
    void onLateUpdate(const Tick&) override;
    void onDestroy() override { mHook.reset(); }

private:
    struct Line {
        std::string condition;
        CallTrace stackTrace;
        LogLevel level;
    };

    Ref<QY_ReporterView> _view;
    Tickets _allTicketData;
    QY_OptionalData _optData;
    QY_OptionalTimeline _optTimeline{_optData};
    std::mutex mMutex;
    std::vector<Line> mHeard;  // and not recorded yet
    std::optional<LogHook> mHook;
};

}  // namespace game::QY
