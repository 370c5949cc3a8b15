/*
 * Builds shader programs and holds the pointer to the one Device that graphics code shares. Every
 * program gets the same vertex shader, so a caller brings just the fragment shader, which can read
 * vColor and vUv. Failures come back as 0 with OpenGL's log in `error`.
 */
#include "engine/gfx/Gl.h"

#include <stdexcept>

namespace engine::gl {
namespace {

// Places come in pixels of the viewport.
constexpr const char* kVertexShader = R"(#version 300 es
uniform vec4 toClip;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 placeInPicture;
layout(location = 2) in vec4 tint;
out vec4 vColor;
out vec2 vUv;
void main() {
    gl_Position = vec4(place * toClip.xy + toClip.zw, 0.0, 1.0);
    vUv = placeInPicture;
    vColor = tint;
}
)";

// The length is passed along because a string_view needn't end with a zero. A log longer than the
// buffer is cut off.
GLuint compile(GLenum kind, std::string_view source, std::string& error) {
    GLuint shader = glCreateShader(kind);
    const char* text = source.data();
    GLint length = static_cast<GLint>(source.size()), isFine = 0;
    glShaderSource(shader, 1, &text, &length);
    glCompileShader(shader);
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    if (isFine) return shader;
    char log[2000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    error = log;
    glDeleteShader(shader);
    return 0;
}

}  // namespace

Device* device = nullptr;

Device& needDevice() {
    if (!device) throw std::logic_error("graphics are used before there is a Renderer");
    return *device;
}

// Needs the OpenGL context to be current. The lists are emptied afterwards, so that no name is
// deleted twice, when OpenGL may have given it to something new.
void Device::deleteOld() {
    glDeleteTextures(static_cast<GLsizei>(oldTextures.size()), oldTextures.data());
    glDeleteFramebuffers(static_cast<GLsizei>(oldFramebuffers.size()), oldFramebuffers.data());
    for (GLuint program : oldPrograms) glDeleteProgram(program);
    oldTextures.clear();
    oldFramebuffers.clear();
    oldPrograms.clear();
}

GLuint buildProgram(std::string_view fragment, std::string& error) {
    GLuint first = compile(GL_VERTEX_SHADER, kVertexShader, error);
    // Skipped when the first one failed, so that its message stays in `error`.
    GLuint second = first ? compile(GL_FRAGMENT_SHADER, fragment, error) : 0;
    GLuint program = 0;
    if (second) {
        program = glCreateProgram();
        glAttachShader(program, first);
        glAttachShader(program, second);
        glLinkProgram(program);
        GLint isFine = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &isFine);
        if (!isFine) {
            char log[2000] = "";
            glGetProgramInfoLog(program, sizeof log, nullptr, log);
            error = log;
            glDeleteProgram(program);
            program = 0;
        }
    }
    // OpenGL ignores a 0 here, and keeps shaders that are attached to a program until that is
    // deleted.
    glDeleteShader(first);
    glDeleteShader(second);
    return program;
}

}  // namespace engine::gl
