/*
 * Reads the deployment's settings once and keeps them for the program's life.
 */
#include "base/settings/BuildSettings.h"

#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace game {

using namespace engine;

BuildSettings& BuildSettings::get() {
    static BuildSettings settings = [] {
        BuildSettings read;
        std::string path = App::besideProgram("resources/settings.json"), error = "it isn't there";
        auto file = files::read(path);
        // A missing file skips the parser, so the prepared text is logged; otherwise the parser
        // can put its own reason there.
        if (!file || !parseJson(*file, read, &error)) logError(path, " can't be used: ", error);
        return read;
    }();
    return settings;
}

}  // namespace game
