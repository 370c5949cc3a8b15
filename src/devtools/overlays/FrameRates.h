#pragma once

#include <array>
#include <optional>
#include <string>

#include "base/Game.h"
#include "engine/ui/Label.h"

namespace game {

// Counts drawn frames by the player's time, half a second at a go.
class FrameCounter {
public:
    std::optional<float> count();  // this frame; frames a second when the time is up

private:
    int frameCount = 0;
    double prevTime = 0;
};

// Shows "59.8fps", and has the game run at 60 without vertical sync for as long as it is there.
class FPSView : public Component {
public:
    Ref<Label> textasset;

    void onStart() override;
    void onUpdate(const Tick&) override;

private:
    FrameCounter mCounter;
};

// Shows the frames a second as a bare number, and makes no text while it runs.
class FPSViewer : public Component {
public:
    Ref<Label> text;

    void onStart() override;
    void onUpdate(const Tick&) override;

private:
    FrameCounter mCounter;
    std::array<std::string, 300> textlist;
};

}  // namespace game
