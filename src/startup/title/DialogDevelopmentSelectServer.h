#pragma once

#include <functional>

#include "shell/screens/ScreenBase.h"

namespace game {

// Says where the version file is, a moment after it has been opened, and goes. Nobody sees it. Its
// argument is what follows.
class DialogDevelopmentSelectServer : public ScreenBase {
public:
    using Then = std::function<void()>;
    void OnEnabledScreen() override;
};

}  // namespace game
