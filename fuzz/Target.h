#pragma once

#include <functional>
#include <random>
#include <string>
#include <vector>

#include "engine/gfx/Painter.h"

namespace engine {
class App;
}

namespace fuzz {

using Seeds = std::vector<std::string>;
Seeds operator+(Seeds some, const Seeds& more);

// Changes an input in a few places and keeps its form. Empty if it hasn't that form.
using Random = std::minstd_rand;
using Changer = std::function<std::string(const std::string& input, Random& random)>;

auto& oneOf(auto& all, Random& random) {
    return all[random() % std::size(all)];
}

// One reader of outside data. A static one makes itself known.
struct Target {
    using Form = Changer (*)(const Seeds& seeds);  // null: bytes of any kind
    Target(const char* name, Form form, void (*read)(const std::string&), Seeds (*seeds)());

    Form form;
    void (*read)(const std::string& input);  // as the game does, and then uses what it has read
    Seeds (*seeds)();
};

void require(bool isSo, const char* what);  // or it is a finding

std::string built(const std::string& path);  // a file of the ordinary build
Seeds filesIn(const std::string& folder);
const std::string& scratch();  // a folder
engine::App& app();            // made when it is first wanted

// Paints the present app's picture for nobody, and asks what a finger would meet in it.
void look();

// Takes everything and draws nothing: the rasteriser would take all the time.
struct BlindPainter : engine::Painter {
    void setTransform(const engine::Matrix&) override {}
    engine::Matrix toPixels() const override { return {}; }
    void setAlpha(float) override {}
    void setMaterial(const engine::Material*) override {}
    void quads(std::span<const engine::Vertex>, const engine::Texture*) override {}
    void pushClip(const engine::Rect&) override {}
    void popClip() override {}
    bool isVisible(const engine::Rect&) const override { return true; }
};

}  // namespace fuzz
