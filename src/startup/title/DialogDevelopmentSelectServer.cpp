#include "startup/title/DialogDevelopmentSelectServer.h"

#include "base/addresses/AppDefine.h"
#include "net/singleRPCrequest.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogDevelopmentSelectServer::OnEnabledScreen() {
    constexpr const char* kConnectionVersion = "1.1a";
    constexpr double kWait = 0.1;
    after(shown(), kWait, [this] {
        singleRPCrequest::versionurl = AppDefine::getConnectionURL(kConnectionVersion);
        if (auto* then = argument<Then>()) (*then)();
        ScreenManager::Instance().RemoveScreen(ScreenID);
    });
}

}  // namespace game
