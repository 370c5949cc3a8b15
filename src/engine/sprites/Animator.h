#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/sprites/SpriteRenderer.h"

namespace engine {

// Frame animations by the names of their triggers, as a file says them:
//
//     <Controller>
//         <Clip trigger="Walk" sprite="walker" cells="8 4" fps="12"/>
//     </Controller>
//
// A clip goes round and round one row of its sheet; further rows are other looks of the same.
struct AnimatorController {
    struct Clip {
        SpriteSheet sheet;
        float fps = 12;
    };
    std::map<std::string, Clip, std::less<>> clips;
    std::string first;  // plays until a trigger is fired

    // `picture` gives a sprite by its name. Throws std::runtime_error for a faulty file.
    static std::shared_ptr<const AnimatorController> parse(
        const std::string& xml, const std::function<SpritePtr(const std::string&)>& picture);
};
using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

// Plays the clips of a controller on the SpriteRenderer of its object.
class Animator : public Component {
public:
    float speed = 1;
    int look = 0;     // the row of the sheets, counted round
    float phase = 0;  // how far through its clip it is, from 0 to 1; a trigger keeps the step

    void setController(AnimatorControllerPtr controller);
    // One that the controller doesn't know is logged, and changes nothing.
    void trigger(std::string_view name);

    void onUpdate(const Tick& tick) override;

private:
    void showFrame();

    AnimatorControllerPtr mController;
    const AnimatorController::Clip* mClip = nullptr;
    Ref<SpriteRenderer> mRenderer;
};

}  // namespace engine
