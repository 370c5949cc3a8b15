/*
 * Supplies the reporter's settings, read from a JSON resource at first use and then kept, and the
 * names of its log types.
 */
#include "devtools/reporter/QY_Settings.h"

#include "base/Game.h"
#include "engine/app/App.h"

namespace game::QY {

const EnumNames<QY_LogType>& enumNames(QY_LogType) {
    using enum QY_LogType;
    static const EnumNames<QY_LogType> names = {{Error, "Error"},
                                                {Assert, "Assert"},
                                                {Warning, "Warning"},
                                                {Log, "Log"},
                                                {Exception, "Exception"}};
    return names;
}

QY_Settings& QY_Settings::Instance() {
    static std::optional<QY_Settings> loaded;
    static QY_Settings missing;
    // While the file is absent, each call tries again and hands out the default settings, in which
    // IsEnable is false.
    if (!loaded) loaded = LoadData();
    return loaded ? *loaded : missing;
}

std::optional<QY_Settings> QY_Settings::LoadData() {
    auto file = App::get().resources.read("QY_Settings.json");
    if (!file) return std::nullopt;
    QY_Settings settings;
    std::string error;
    // Bad JSON is logged, yet a settings object is still returned, so no second attempt follows.
    if (!parseJson(*file, settings, &error)) logError("QY_Settings.json can't be used: ", error);
    return settings;
}

}  // namespace game::QY
