#pragma once

#include <deque>
#include <string>

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// News that run through a strip, one after another.
class HomeTelopNewsScript : public Component {
public:
    float TelopSpeed = 120;  // units a second
    bool isTelopLoop = true;

    void AddTelopText(const std::string& text) { TelopList.push_back(text); }
    void CrearTelopText() { TelopList.clear(); }
    void Run(bool isposreset);
    void Stop() { isRun = false; }

    void onUpdate(const Tick& tick) override;

private:
    void takeNext();

    Label* TelopText;
    Object *TelopBase, *TelopBaseStart, *TelopBaseEnd;
    WIDGETS(TelopText, TelopBase, TelopBaseStart, TelopBaseEnd)

    std::deque<std::string> TelopList;
    float mWidth = 0;  // of the text that runs; measured once, as that takes time
    bool isRun = false;
};

}  // namespace game
