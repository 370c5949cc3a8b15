#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/gfx/Gl.h"
#include "engine/gfx/Material.h"

namespace engine {

// A linked program, and what the Renderer has told it.
struct Program {
    explicit Program(GLuint name) : name(name), toClip(glGetUniformLocation(name, "toClip")) {}
    ~Program() {
        if (gl::device) gl::device->oldPrograms.push_back(name);
    }
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    GLuint name;
    GLint toClip;
    size_t pass = ~size_t{0};  // whose view toClip has
};

struct MaterialValue {
    GLint location;
    int size;  // 1 or 4 numbers, or 0 for a texture
    float numbers[4];
    std::shared_ptr<const Texture> texture;
};

// What a Material is at one moment. The painter keeps those it has painted with until the frame is
// drawn; a material changes a copy then.
struct MaterialState {
    std::shared_ptr<Program> program;  // null: the ordinary one
    Blend blend = Blend::Over;
    std::vector<MaterialValue> values;
};

// The program of a whole fragment shader, which the common beginning stands before.
std::shared_ptr<Program> makeProgram(std::string_view fragment, std::string& error);

}  // namespace engine
