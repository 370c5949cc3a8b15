#pragma once

#include <string>
#include <vector>

#include "engine/gfx/Painter.h"

namespace engine {
class App;
}

namespace fuzz {

using Seeds = std::vector<std::string>;

// One reader of outside data. A static one makes itself known.
struct Target {
    enum Input { Bytes, Json };
    Target(const char* name, Input input, void (*read)(const std::string&), Seeds (*seeds)());

    Input input;
    void (*read)(const std::string& input);  // as the game does, and then uses what it has read
    Seeds (*seeds)();
};

void require(bool isSo, const char* what);  // or it is a finding

std::string built(const std::string& path);  // a file of the ordinary build
Seeds filesIn(const std::string& folder);
const std::string& scratch();  // a folder
engine::App& app();            // made when it is first wanted

// Takes everything and draws nothing: the rasteriser would take all the time.
struct BlindPainter : engine::Painter {
    void setTransform(const engine::Matrix&) override {}
    engine::Matrix toPixels() const override { return {}; }
    void setAlpha(float) override {}
    void setMaterial(const engine::Material*) override {}
    void quads(std::span<const engine::Vertex>, const engine::Texture*) override {}
    void triangles(std::span<const engine::Vertex>, std::span<const uint16_t>,
                   const engine::Texture*) override {}
    void pushClip(const engine::Rect&) override {}
    void popClip() override {}
    bool isVisible(const engine::Rect&) const override { return true; }
};

}  // namespace fuzz
