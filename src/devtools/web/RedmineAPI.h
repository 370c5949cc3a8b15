#pragma once

#include <string>

#include "base/Game.h"

namespace game {

// A trial of the issue tracker's interface: at its start it uploads a file and files an issue with
// it. How that goes is told in the log.
class RedmineAPI : public Component {
public:
    void onStart() override { RedminePostChicket(); }
    void RedminePostChicket() { start(life(), postIssue()); }

private:
    static Routine<> postIssue();
};

}  // namespace game
