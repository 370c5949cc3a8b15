#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/pilot/Flaws.h"
#include "engine/ui/Ui.h"

namespace engine {

// The pilot has seen something wrong in a picture; the message has a line for each flaw.
struct FlawedPicture : std::runtime_error {
    using runtime_error::runtime_error;
};

// Plays the program as a person does: its fingers and keys are the system's own events, and it
// finds what to tap by the name that it has in the layout. It moves the frames itself, so that
// minutes of play pass in moments and are the same every time. What can't be done throws a
// std::runtime_error.
class Pilot {
public:
    // Unless somebody watches, only the pictures asked for are drawn.
    explicit Pilot(Window& window, bool isWatched = false);

    double frameTime = 1 / 30.0;
    FindFace findFace;  // for those that no picture may cut
    void play(double seconds);
    // Goes on until the condition holds, for so many seconds of play at most.
    void waitFor(const std::string& what, const std::function<bool()>& condition, double most = 10);

    // Names may lead down the tree: "DialogNotice/mButtonOk". The first one that shows is meant.
    Object* find(const std::string& name) const;
    // Where a finger would press it now; nothing while it doesn't show or something lies over it.
    std::optional<Vec2> freePlace(const std::string& name) const;
    // Waits until it is free and a tap there counts, then taps its middle.
    void tap(const std::string& name);
    // For somebody with less patience: it taps in place of that.
    std::function<void(const std::string& name)> insteadOfTap;
    void tapAt(Vec2 pixel);
    void hold(const std::string& name, double seconds);
    void holdAt(Vec2 pixel, double seconds);
    void drag(const std::string& name, Vec2 by, double seconds = 0.3);  // in pixels
    void dragFrom(Vec2 pixel, Vec2 by, double seconds);
    void turnWheel(const std::string& name, float notches);  // over it; towards the end of a list
    // Two fingers beside its middle, from so many pixels apart to so many.
    void pinch(const std::string& name, float from, float to);
    void type(const std::string& text);
    void press(int sdlKey);

    // Has a picture of what shows now written as PNG, and then throws a FlawedPicture for what a
    // person would see at once (see Flaws.h). A test that shows such a thing on purpose names the
    // object, or one above it.
    void takePicture(const std::string& path, const std::vector<std::string>& onPurpose = {});

private:
    Object& need(const std::string& name) const;
    Vec2 middleOf(const Object& object) const;
    void finger(uint32_t type, Vec2 pixel);

    Window& mWindow;
};

}  // namespace engine
