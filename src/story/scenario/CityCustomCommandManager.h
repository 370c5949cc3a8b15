#pragma once

#include <string>

#include "base/Game.h"
#include "engine/scenario/AdvCommand.h"

// The commands with which scenarios play the game's own music and effects. A name that is none
// plays nothing.
namespace game {

struct AdvCommandCityBgm : AdvCommand {
    explicit AdvCommandCityBgm(const ScenarioRow& row) : bgmlabel(row.cell(0)) {}
    void DoCommand(AdvEngine&) override;
    std::string bgmlabel;
};

struct AdvCommandCitySe : AdvCommand {
    explicit AdvCommandCitySe(const ScenarioRow& row) : selabel(row.cell(0)) {}
    void DoCommand(AdvEngine&) override;
    std::string selabel;
};

// The story's own music gives way to that of home.
struct AdvCommandCityStopBgm : AdvCommand {
    void DoCommand(AdvEngine&) override;
};

// Makes them known to the engine.
class CityCustomCommandManager : public AdvCustomCommandManager {
public:
    void OnBootInit(AdvCommandFactory& factory) override {
        factory.on(life(), &CreateCustomCommand);
    }
    static void CreateCustomCommand(const std::string& id, const ScenarioRow& row,
                                    AdvCommandPtr& command);
};

}  // namespace game
