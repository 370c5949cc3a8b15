#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Says where the version file is, a moment after it has been opened, and goes. Nobody sees it. Its
// argument is what follows.
class DialogDevelopmentSelectServer : public ScreenBase {
public:
    using Then = std::function<void()>;
    struct ServerParam {
        std::string name, versionjsonurl;
        FIELDS(name, versionjsonurl)
    };
    struct ServerParams {
        std::vector<ServerParam> Items;
        FIELDS(Items)
    };

    void OnEnabledScreen() override;
    // Of a text that ships inside the program, named without its ".txt". None if it can't be read.
    static ServerParams getServerParams(const std::string& path);
    void OnSelectedServer();
};

}  // namespace game
