#pragma once

#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"

// Gives the client of a ShellFixture a scenario beside those of the sample world.
inline void writeScenario(const TemporaryFolder& folder, const std::string& label,
                          const std::string& rows) {
    engine::files::write(folder / ("App/Adventure/Scenario/" + label + ".txt"), rows);
}
