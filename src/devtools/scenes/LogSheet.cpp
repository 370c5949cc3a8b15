/*
 * Gathers lines under a mutex, as they may come from other threads, and turns them into the
 * label's text only in onLateUpdate(). Many lines in one frame thus cost one layout.
 */
#include "devtools/scenes/LogSheet.h"

#include "engine/ui/Groups.h"

namespace game {

void LogSheet::add(const std::string& line) {
    constexpr size_t kMostLines = 50;
    std::lock_guard lock(mMutex);
    currentMessageAll.push_back(line);
    if (currentMessageAll.size() > kMostLines) currentMessageAll.pop_front();
    mHasChanged = true;
}

void LogSheet::clear() {
    std::lock_guard lock(mMutex);
    currentMessageAll.clear();
    mHasChanged = true;
}

void LogSheet::followLog() {
    mHook.emplace([this](LogLevel, const std::string& line) { add(line); });
}

void LogSheet::onLateUpdate(const Tick&) {
    std::string all;
    {
        std::lock_guard lock(mMutex);
        // Flag and lines are read under one lock, so a line added afterwards sets the flag again.
        if (!std::exchange(mHasChanged, false)) return;
        for (const std::string& line : currentMessageAll) (all += line) += '\n';
    }
    TxtLog->setText(all);
    m_ScrollRect->content->get<Group>()->arrange();
    m_ScrollRect->setPosition({0, 0});
}

}  // namespace game
