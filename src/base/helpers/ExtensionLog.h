#pragma once

namespace game {

// The topics of the log, as flags.
class ExtensionLog {
public:
    enum TYPE { Common = 1, Battle = 2, C = 4 };
    static constexpr const char* KEY = "SAVE";

    static TYPE GetLogType() { return TYPE{}; }  // those switched on: none in this client
    static int GetLogTypeCount() { return 3; }
    static bool HasFlag(int owner, int target) { return (owner & target) == target; }
};

}  // namespace game
