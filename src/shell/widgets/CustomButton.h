#pragma once

#include <string>

#include "base/Game.h"
#include "engine/ui/Button.h"

namespace game {

// The game's button: sounds before it reports a click.
class CustomButton : public Button {
public:
    std::string seid;  // number of the sound as text; empty: TAP_L
    bool useSE = true;

    void SetUseSE(bool set) { useSE = set; }
    void SetSEID(int id) { seid = std::to_string(id); }
    void PlaySE();
    void PlaySEDirect();  // once, also while its sound is off

protected:
    void beforeClick() override { PlaySE(); }
};

}  // namespace game
