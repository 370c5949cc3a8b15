#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/scenario/Scenario.h"

namespace engine {

class AdvEngine;

// A command that a game adds. It is built from its row when the scenario is read.
class AdvCommand {
public:
    virtual ~AdvCommand() = default;
    virtual void DoCommand(AdvEngine& engine) = 0;
};
using AdvCommandPtr = std::unique_ptr<AdvCommand>;

// Asked about each command that the engine doesn't know: its id, its row, and where to put it.
using AdvCommandFactory = Signal<const std::string&, const ScenarioRow&, AdvCommandPtr&>;

// Brings a game's commands along. It stands on the engine's object or below it.
class AdvCustomCommandManager : public Component {
public:
    virtual void OnBootInit(AdvCommandFactory& factory) = 0;
    virtual void OnClear() {}  // the engine has put a scenario away
};

}  // namespace engine
