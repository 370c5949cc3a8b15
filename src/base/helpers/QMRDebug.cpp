#include "base/helpers/QMRDebug.h"

#include "base/formats/TextFormat.h"
#include "base/formats/UtilityTime.h"
#include "base/settings/LocalFolders.h"
#include "engine/io/Folder.h"

namespace game {

std::string QMRDebug::now() {
    using namespace std::chrono;
    auto sinceEpoch = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    auto [hour, minute, second] = UtilityTime::GetTime(sinceEpoch / 1000);
    return formatText("<color=\"#00ffffff\">{0:D2}:{1:D2}:{2:D2}.{3:D3}: </color>",
                      {hour, minute, second, sinceEpoch % 1000});
}

void QMRDebug::WriteToFile(const std::string& name, std::string_view text, bool isAppending) {
    engine::Folder logs(LocalFolders::persistent() + "/logs");
    std::string content = isAppending ? logs.read(name).value_or("") : "";
    logs.write(name, content.append(text) += '\n');
}

}  // namespace game
