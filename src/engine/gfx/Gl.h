#pragma once

#include <epoxy/gl.h>

#include <string>
#include <string_view>
#include <vector>

// What the parts of this module share about the OpenGL context. Not for others to include.
namespace engine::gl {

// One for each Renderer; textures, targets and materials need one to be there.
struct Device {
    // The software rasteriser has a quick way for upright rectangles, three times as fast over a
    // whole frame. It takes them from a draw of no more than 170 quads, from pictures in BGRA
    // order, into a target without depth, with a shader in high precision that only multiplies.
    // That shader must name its colour before its uv, and mustn't pick single channels: it gets
    // those wrong.
    bool isSoftware = false;
    size_t quadsPerDraw = ~size_t{0};

    // Deletes things once nothing that has been painted can need them any more.
    std::vector<GLuint> oldTextures, oldFramebuffers, oldPrograms;
    void deleteOld();
};
extern Device* device;
Device& needDevice();

// A program of the common vertex shader and the given fragment shader: 0, and why, when it's
// faulty.
GLuint buildProgram(std::string_view fragment, std::string& error);

}  // namespace engine::gl
