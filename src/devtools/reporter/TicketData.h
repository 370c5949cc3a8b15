#pragma once

#include <memory>
#include <string>

#include "base/formats/UtilityTime.h"
#include "base/Game.h"
#include "devtools/reporter/CallTrace.h"
#include "devtools/reporter/QY_Settings.h"
#include "engine/gfx/Bitmap.h"

namespace game::QY {

class ITicketData {
public:
    virtual ~ITicketData() = default;
    virtual QY_LogType LogType() const = 0;
    virtual const std::string& Condition() const = 0;
    virtual const std::string& StackTrace() const = 0;
    virtual bool HasScreenShot() const = 0;
    virtual DateTime Time() const = 0;
};

// One line of the log, with what is known of its moment.
class TicketData : public ITicketData {
public:
    // Where the settings ask for a screenshot, it is there at the end of this frame.
    TicketData(std::string condition, CallTrace stackTrace, LogLevel level, DateTime time = now());

    QY_LogType LogType() const override { return _logType; }
    const std::string& Condition() const override { return _condition; }
    const std::string& StackTrace() const override { return _stackTrace.text(); }
    bool HasScreenShot() const override { return _tex != nullptr; }
    DateTime Time() const override { return _time; }
    const Bitmap* Tex() const { return _tex.get(); }
    bool IsCreated() const { return _isCreated; }  // it has been posted, or cleared

    std::string TimeToString() const;  // as a file's name
    std::string ToString() const;
    std::string Debug() const;
    void Release();

private:
    static DateTime now();
    Routine<> GenerateScreenShot();

    QY_LogType _logType;
    std::string _condition;
    CallTrace _stackTrace;
    std::shared_ptr<const Bitmap> _tex;  // the tickets of one frame share it
    DateTime _time;
    bool _isCreated = false;
    Bag mCapture;
};
using TicketPtr = std::shared_ptr<TicketData>;

}  // namespace game::QY
