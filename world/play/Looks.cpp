/*
 * Counts, frame by frame, what the widgets of a screen say in words, and then compares two such
 * counts. note() gathers the stage, drops what can't be seen or isn't the screen's, and files the
 * rest under paths relative to the screen, so that two runs can be compared. differences() reports
 * what one side had in all its frames and the other in none.
 */
#include "play/Looks.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/pilot/Flaws.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "shell/widgets/PictureSlot.h"

namespace world {
namespace {

using namespace engine;

constexpr float kFaintest = 0.02f;

// In words; nothing for what only holds others.
std::vector<std::string> saidBy(const Object& object) {
    std::vector<std::string> said;
    // A component says one thing at most, by the first type that fits, so a type derived from
    // another in this chain has to be asked before it.
    for (const auto& component : object.components()) {
        if (!component->isActive()) continue;
        if (auto* label = dynamic_cast<const Label*>(component.get())) {
            if (!label->text().empty() && label->alpha() > kFaintest && !label->isRunning)
                said.push_back("\"" + label->text() + "\"");
        } else if (auto* button = dynamic_cast<const Button*>(component.get())) {
            said.emplace_back(button->isInteractable() ? "a button" : "a grey button");
        } else if (auto* toggle = dynamic_cast<const Toggle*>(component.get())) {
            said.emplace_back(toggle->isOn() ? "on" : "off");
        } else if (auto* slot = dynamic_cast<const game::PictureSlot*>(component.get())) {
            if (!slot->path().empty()) said.push_back(slot->path());
        } else if (auto* image = dynamic_cast<const Image*>(component.get())) {
            // An image without a sprite still counts, unless it is set to hide then.
            bool isSeen =
                image->alpha() > kFaintest && (image->sprite || !image->hidesWithoutSprite);
            if (isSeen && image->fill) {
                // Rounded to whole percents: an amount of 0.456 gives "46 % of a picture".
                said.push_back(text(std::lround(100 * image->amount), " % of a picture"));
            } else if (isSeen) {
                said.emplace_back("a picture");
            }
        }
    }
    return said;
}

// Among other players she is listed as the server has last told, and may have grown since.
std::vector<const Object*> ownRows(const Stage& stage) {
    std::vector<const Object*> rows;
    for (const Shown& shown : stage.shown()) {
        // The parent is taken, so that the whole row is left out and not just the marker in it.
        if (shown.object->name == "mOwnRow") rows.push_back(shown.object->parent());
    }
    return rows;
}

}  // namespace

void Looks::note(const Object& screen) {
    ++mFrames;
    // One more for the separator: a screen whose path has 10 characters makes this 11. The screen
    // itself must be skipped below, for substr() throws when it starts beyond the end of its path.
    const size_t above = pathOf(screen).size() + 1;
    Stage& stage = Ui::get().stage;
    // This has to come before ownRows() and the loop, which both read what it gathers.
    stage.gather(Engine::get().root());
    const Rect window{0, 0, stage.screen.x, stage.screen.y};
    const std::vector<const Object*> own = ownRows(stage);
    std::map<std::string, int> met;  // cells of a list have the same name
    for (const Shown& shown : stage.shown()) {
        const Object& object = *shown.object;
        if (shown.alpha < kFaintest || &object == &screen || !object.isWithin(screen)) continue;
        if (!stage.cameraOf(shown)) continue;
        if (std::ranges::any_of(own, [&](auto* row) { return object.isWithin(*row); })) continue;
        Rect seen = intersection(stage.unclipped(shown, stage.toPixels(shown, shown.rect)), window);
        if (seen.w <= 0 || seen.h <= 0) continue;
        std::string path = pathOf(object).substr(above);
        // The first of a name stays plain, the second gets " (2)". The count is of those that
        // passed the tests above, so a cell scrolled out of sight takes no number.
        if (int before = met[path]++) path += text(" (", before + 1, ")");
        for (const std::string& what : saidBy(object)) ++mSeen[path][what];
    }
}

std::vector<std::string> differences(const Looks& is, const Looks& shouldBe) {
    std::vector<std::string> lines;
    auto compare = [&](const Looks& one, const Looks& other, const char* how) {
        for (const auto& [path, things] : one.mSeen) {
            auto there = other.mSeen.find(path);
            for (const auto& [what, frames] : things) {
                bool isMissing = there == other.mSeen.end() || !there->second.contains(what);
                // With 30 frames noted, a thing seen in 30 and unknown to the other side makes a
                // line. Seen in 29 it makes none, nor if the other side had it even once.
                if (frames == one.mFrames && isMissing) lines.push_back(path + how + what);
            }
        }
    };
    compare(is, shouldBe, " shows ");
    compare(shouldBe, is, " should show ");
    // A label's text may hold line breaks, and a difference must stay one line.
    for (std::string& line : lines) std::ranges::replace(line, '\n', ' ');
    std::ranges::sort(lines);
    return lines;
}

}  // namespace world
