#pragma once

#include "base/Game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "net/singleRPCrequest.h"

namespace game {

// One call to the game server, past the queue and its dialogs. The button counts the frames, to
// show that they go on meanwhile.
class class2 : public Component {
public:
    void buttonPUSH() { start(life(), request()); }
    void createCB(const data::tinyresponse& response);

    void onBuilt(Object&) override;
    void onUpdate(const Tick&) override;

private:
    Routine<> request();

    static inline std::int32_t count = 1;
    Label* textAnimate = nullptr;
    Button* startButton = nullptr;
};

}  // namespace game
