/*
 * Passes messages to the engine's log and writes files into a folder for logs. The format and
 * exception variants first make a finished string and hand it to the plain method of the same
 * level, so the context's name is added in the plain methods alone. Both file methods likewise end
 * in the one that writes raw bytes.
 */
#include "base/helpers/QMRDebug.h"

#include "base/formats/TextFormat.h"
#include "base/formats/UtilityTime.h"
#include "base/settings/LocalFolders.h"
#include "engine/core/Log.h"
#include "engine/io/Folder.h"

namespace game {
namespace {

std::string nameOf(QMRDebug::Context context) {
    return context ? context->name + ": " : "";
}

engine::Folder logs() {
    return engine::Folder(LocalFolders::persistent() + "/logs");
}

}  // namespace

std::string QMRDebug::now() {
    using namespace std::chrono;
    // One clock reading feeds both parts, so the milliseconds belong to the second shown:
    // 45,296,007 ms splits into 45,296 s and 7 ms.
    auto sinceEpoch = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    auto [hour, minute, second] = UtilityTime::GetTime(sinceEpoch / 1000);
    return formatText("<color=\"#00ffffff\">{0:D2}:{1:D2}:{2:D2}.{3:D3}: </color>",
                      {hour, minute, second, sinceEpoch % 1000});
}

void QMRDebug::Log(const std::string& message, Context context) {
    engine::logInfo(nameOf(context), message);
}
void QMRDebug::LogWarning(const std::string& message, Context context) {
    engine::logWarning(nameOf(context), message);
}
void QMRDebug::LogError(const std::string& message, Context context) {
    engine::logError(nameOf(context), message);
}
void QMRDebug::LogException(const std::exception& exception, Context context) {
    LogError(exception.what(), context);
}

void QMRDebug::LogFormat(std::string_view format, const Arguments& arguments) {
    Log(formatText(format, arguments));
}
void QMRDebug::LogWarningFormat(std::string_view format, const Arguments& arguments) {
    LogWarning(formatText(format, arguments));
}
void QMRDebug::LogErrorFormat(std::string_view format, const Arguments& arguments) {
    LogError(formatText(format, arguments));
}

void QMRDebug::WriteToFile(const std::string& name, std::string_view text, bool isAppending) {
    // Appending reads the whole file and writes it back longer, so its cost grows with the file.
    // One that can't be read counts as empty.
    std::string content = isAppending ? logs().read(name).value_or("") : "";
    WriteToFile(name, content.append(text) += '\n');
}

void QMRDebug::WriteToFile(const std::string& name, std::string_view bytes) {
    logs().write(name, bytes);
}

}  // namespace game
