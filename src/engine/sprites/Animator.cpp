/*
 * Reads frame animations from XML and plays them by choosing the cell of a sheet that a
 * SpriteRenderer shows. A parsed controller is constant and can be shared. Each Animator points at
 * one of its clips; onUpdate moves the phase on, and showFrame turns phase and look into a cell.
 * Until setController has found a renderer, triggers and updates do nothing.
 */
#include "engine/sprites/Animator.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/layout/Attribute.h"

namespace engine {

AnimatorControllerPtr AnimatorController::parse(
    const std::string& xml, const std::function<SpritePtr(const std::string&)>& picture) {
    pugi::xml_document document;
    auto read = document.load_buffer(xml.data(), xml.size());
    if (!read) throw std::runtime_error(read.description());
    auto made = std::make_shared<AnimatorController>();
    for (pugi::xml_node node : document.document_element().children("Clip")) {
        std::string trigger = node.attribute("trigger").value();
        Vec2 cells;
        // At least one column and row must be sure here, because showFrame takes remainders by
        // both.
        if (!engine::parse(node.attribute("cells").value(), cells) ||
            !SpriteSheet::canHave(cells)) {
            throw std::runtime_error(text("the clip ", trigger, " has no cells"));
        }
        float fps = Clip().fps;
        if (auto given = node.attribute("fps"); given && !engine::parse(given.value(), fps)) {
            throw std::runtime_error(text("the clip ", trigger, " has no speed"));
        }
        made->clips[trigger] = {{picture(node.attribute("sprite").value()),
                                 static_cast<int>(cells.x), static_cast<int>(cells.y)},
                                fps};
        if (made->first.empty()) made->first = trigger;
    }
    return made;
}

void Animator::setController(AnimatorControllerPtr controller) {
    // It points into the old controller's map, which may go with the next assignment.
    mClip = nullptr;
    mController = std::move(controller);
    mRenderer = object().get<SpriteRenderer>();
    if (mController) trigger(mController->first);
}

void Animator::trigger(std::string_view name) {
    if (!mController || !mRenderer) return;
    auto found = mController->clips.find(name);
    if (found == mController->clips.end()) {
        return logWarning(object().name, " has no animation for the trigger ", name);
    }
    mClip = &found->second;
    mRenderer->sheet = mClip->sheet;
    showFrame();
}

void Animator::onUpdate(const Tick& tick) {
    if (!mClip || !mRenderer) return;
    float frames = static_cast<float>(tick.dt) * speed * mClip->fps;
    phase += frames / static_cast<float>(mClip->sheet.columns);
    // Dropping the whole part also serves a negative speed: -0.25 becomes 0.75.
    phase -= std::floor(phase);
    showFrame();
}

void Animator::showFrame() {
    int length = mClip->sheet.columns;
    // Rounding can bring a phase just below 0 up to exactly 1, hence the remainder.
    int frame = static_cast<int>(phase * static_cast<float>(length)) % length;
    // With 8 columns and 3 rows, look 5 and frame 3 give 2 * 8 + 3 = 19.
    mRenderer->cell = look % mClip->sheet.rows * length + frame;
}

}  // namespace engine
