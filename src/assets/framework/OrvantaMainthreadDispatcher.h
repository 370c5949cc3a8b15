#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "base/Game.h"

namespace game {

// Runs the framework's routines on the main thread, whatever scene is there.
class OrvantaMainthreadDispatcher : public Component {
public:
    // From any thread. It starts in the next frame, those before it first.
    void Commit(Routine<> routine);
    void Commit(std::vector<Routine<>> routines);  // each when the one before it has ended
    void Destroy();                                // nothing runs any more

    // What the system's side of the program tells, as "key:value". A key has one handler.
    using Handler = std::function<void(const std::string& value)>;
    static void AddNativeObserver(const std::string& key, Handler handler);
    static void OnNativeEvent(const std::string& param);

    void onUpdate(const Tick&) override;

private:
    std::mutex lockObj;
    std::vector<Routine<>> tasks;
    static inline std::map<std::string, Handler> nativeObserver;
};

}  // namespace game
