#pragma once

#include <deque>
#include <mutex>
#include <optional>
#include <string>

#include "base/Game.h"
#include "engine/core/Log.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"

namespace game {

// The last 50 lines that it was given, scrolled to the newest. They are never mark-up.
class LogSheet : public Component {
public:
    void add(const std::string& line);  // from any thread
    void clear();
    void followLog();  // for scripts that have nothing else to show

    void onLateUpdate(const Tick&) override;
    void onDestroy() override { mHook.reset(); }

private:
    Label* TxtLog;
    ScrollView* m_ScrollRect;
    WIDGETS(TxtLog, m_ScrollRect)

    std::mutex mMutex;  // of the next two
    std::deque<std::string> currentMessageAll;
    bool mHasChanged = false;
    std::optional<LogHook> mHook;
};

}  // namespace game
