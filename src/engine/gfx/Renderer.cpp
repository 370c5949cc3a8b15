/*
 * Collects what is painted during a frame and draws it all in finish(). begin() only notes a Pass,
 * with its target, view and first batch, and hands out the one painter, so a pass lasts until the
 * next begin(). finish() has upload() put all quads into one buffer in the order of the batches,
 * then goes through the passes: use() sets up the target, prepare() the program, textures and
 * blending, and draw() issues the quads. Things dropped in the meantime are deleted only after
 * that.
 */
#include "engine/gfx/Renderer.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/core/Log.h"
#include "engine/gfx/BatchPainter.h"
#include "engine/gfx/MaterialState.h"

namespace engine {
namespace {

void GLAPIENTRY report(GLenum, GLenum kind, GLuint, GLenum, GLsizei, const GLchar* message,
                       const void*) {
    if (kind == GL_DEBUG_TYPE_ERROR) logError("OpenGL: ", message);
}

// What is painted between one begin() and the next.
struct Pass {
    GLuint framebuffer;
    int targetHeight;  // 0 for the screen, whose rows run up
    View view;
    std::optional<Color> clear;
    size_t firstBatch;
};

std::shared_ptr<Program> builtIn(const std::string& step) {
    std::string error;
    auto program = makeProgram("void main() { " + step + " }", error);
    // Nothing can be drawn without the built-in programs, so this ends the construction, whereas a
    // faulty material is only logged.
    if (!program) throw std::runtime_error("the graphics driver takes no shader: " + error);
    return program;
}

}  // namespace

struct Renderer::Data {
    gl::Device device;
    GLuint screen = 0, vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    size_t room = 0;  // for so many quads
    bool hasMemory = true;
    BatchPainter painter;
    std::vector<Pass> passes;
    size_t passNumber = 0;  // over all frames
    std::unique_ptr<Atlas> atlas;
    // The ordinary material, by what it has to reckon with.
    std::shared_ptr<Program> tinted, copied, plain;
    std::unique_ptr<Texture> white;  // one pixel, for materials that get no texture
    Counts counts;

    [[nodiscard]] bool upload();
    void use(const Pass& pass);
    Program& prepare(const Batch& batch);
    void setValues(const MaterialState& material);
    void draw(size_t firstQuad, size_t quads);
};

Renderer::Renderer() : mData(std::make_unique<Data>()) {
    Data& d = *mData;
    // Has to come before the programs, the atlas and the white texture are made, as those need a
    // device.
    gl::device = &d.device;
    auto* driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (!driver) throw std::runtime_error("a Renderer needs a current OpenGL context");
    d.device.isSoftware =
        std::strstr(driver, "llvmpipe") && epoxy_has_gl_extension("GL_EXT_texture_format_BGRA8888");
    if (d.device.isSoftware) d.device.quadsPerDraw = 170;
    d.painter.keepsTintedApart = d.device.isSoftware;
    if (epoxy_has_gl_extension("GL_KHR_debug")) {
        glEnable(GL_DEBUG_OUTPUT_KHR);
        glDebugMessageCallbackKHR(report, nullptr);
    }

    GLint screen = 0;
    // The screen is whatever is bound at this moment, which needn't be framebuffer 0.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen);
    d.screen = static_cast<GLuint>(screen);
    glGenVertexArrays(1, &d.vertexArray);
    glGenBuffers(1, &d.vertexBuffer);
    glGenBuffers(1, &d.indexBuffer);
    glBindVertexArray(d.vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, d.vertexBuffer);
    // The vertex array remembers this layout together with the buffer, so upload() only has to
    // bind it again. GL_TRUE turns the bytes of a colour, 0 to 255, into 0 to 1; for floats it has
    // no effect.
    auto attribute = [](GLuint index, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, GL_TRUE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, offsetof(Vertex, x));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, u));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    glDisable(GL_DITHER);

    // The colour stands before the texture for the sake of the software rasteriser; see Device in
    // Gl.h.
    d.tinted = builtIn("oColor = vColor * texture(picture, vUv);");
    d.copied = builtIn("oColor = texture(picture, vUv);");
    d.plain = builtIn("oColor = vColor;");
    d.atlas = std::make_unique<Atlas>();
    d.white = std::make_unique<Texture>(Bitmap(1, 1, ~0u));
}

Renderer::~Renderer() {
    Data& d = *mData;
    // Clearing the painter lets go of the materials it has painted with. Programs leave their
    // names with the device when they go, so all this has to happen before deleteOld(), and while
    // gl::device is still set.
    d.painter.clear();
    d.atlas.reset();
    d.white.reset();
    d.tinted = d.copied = d.plain = nullptr;
    d.device.deleteOld();
    glDeleteBuffers(1, &d.vertexBuffer);
    glDeleteBuffers(1, &d.indexBuffer);
    glDeleteVertexArrays(1, &d.vertexArray);
    if (gl::device == &d.device) gl::device = nullptr;
}

Atlas& Renderer::atlas() {
    return *mData->atlas;
}
Renderer::Counts Renderer::lastFrame() const {
    return mData->counts;
}

Painter& Renderer::begin(const View& view, RenderTarget* target, std::optional<Color> clear) {
    Data& d = *mData;
    // Only the framebuffer's name is kept. If the target is destroyed before finish(), the name is
    // still good, as deleteOld() gets to it after the drawing.
    d.passes.push_back({target ? target->name() : d.screen,
                        target ? target->texture()->height() : 0, view, clear,
                        d.painter.batches.size()});
    d.painter.begin(view);
    return d.painter;
}

void Renderer::finish() {
    using Clock = std::chrono::steady_clock;
    Clock::time_point start = Clock::now();
    Data& d = *mData;
    d.counts = {};
    // A frame without quads tells nothing about the memory, so upload() then repeats the last
    // answer.
    const bool hadMemory = std::exchange(d.hasMemory, d.upload());
    if (!d.hasMemory) {
        d.passes.clear();
        // Makes the next upload() ask for both buffers anew, so drawing resumes once there is
        // memory again.
        d.room = 0;
    }
    // The driver would tell of every call that fails then.
    if (d.hasMemory != hadMemory) (d.hasMemory ? glEnable : glDisable)(GL_DEBUG_OUTPUT_KHR);
    // Runs on through all passes: upload() wrote the quads in the order of the batches, so the sum
    // of those drawn is where the next batch starts.
    size_t quad = 0;
    for (size_t i = 0; i < d.passes.size(); ++i) {
        d.use(d.passes[i]);
        size_t end =
            i + 1 < d.passes.size() ? d.passes[i + 1].firstBatch : d.painter.batches.size();
        for (size_t b = d.passes[i].firstBatch; b < end; ++b) {
            const Batch& batch = d.painter.batches[b];
            Program& program = d.prepare(batch);
            // A program keeps its uniforms, so the view is set once in each pass that uses it. As
            // passes are numbered across frames, a number from an earlier frame can't match by
            // chance.
            if (program.pass != d.passNumber) {
                program.pass = d.passNumber;
                const Rect& area = d.passes[i].view.viewport;
                float down = d.passes[i].targetHeight ? -1.f : 1.f;
                // Scale and offset from the viewport to OpenGL's -1 to 1. With 800 x 600 on the
                // screen, y = 0 gives -1 and y = 600 gives 2 / 600 * 600 - 1 = 1. For a target
                // both signs change, so y = 600 gives -1 and the top row is stored first, as in a
                // bitmap.
                glUniform4f(program.toClip, 2 / area.w, 2 / area.h * down, -1, -down);
            }
            d.draw(quad, batch.quads);
            quad += batch.quads;
        }
    }
    glBindFramebuffer(GL_FRAMEBUFFER, d.screen);
    d.passes.clear();
    // Lets go of this frame's materials before deleteOld(), so that programs nobody else holds go
    // in the same frame.
    d.painter.clear();
    d.atlas->recycle();
    d.device.deleteOld();
    d.counts.submitted = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    // Thrown last, when everything is tidied up, so the caller can catch it and go on with another
    // frame.
    if (!d.hasMemory) throw DriverRefusal("the graphics card has no memory left");
}

// Puts the quads of all batches behind each other into the buffer. False: it is refused.
bool Renderer::Data::upload() {
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    size_t quads = painter.vertices.size() / 4;
    if (!quads) return hasMemory;  // as far as is known
    constexpr size_t kQuad = 4 * sizeof(Vertex);
    if (quads > room) {
        // Half as much again, so that a slowly growing scene doesn't need new buffers every frame:
        // 1000 quads make room for 1500.
        room = quads + quads / 2;
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(room * kQuad), nullptr,
                     GL_STREAM_DRAW);
        std::vector<uint32_t> indices;
        indices.reserve(room * 6);
        for (uint32_t i = 0; i < room * 4; i += 4) {
            // Two triangles share the diagonal from the first corner to the third: quad 1 has the
            // vertices 4 to 7 and the indices 4, 5, 6, 4, 6, 7. The pattern depends on nothing
            // that is painted, so it is written again only when the room grows.
            indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
        }
        // The vertex array bound above remembers this binding too, so draw() needn't repeat it.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4),
                     indices.data(), GL_STATIC_DRAW);
        // Without them, drawing would read whatever lies there.
        GLint held = 0;
        glGetBufferParameteriv(GL_ELEMENT_ARRAY_BUFFER, GL_BUFFER_SIZE, &held);
        if (static_cast<size_t>(held) < indices.size() * 4) return false;
    }
    // The old contents are given up, so the driver can hand out other memory and needn't wait for
    // draws that still read the last frame's.
    auto* to = static_cast<char*>(
        glMapBufferRange(GL_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(quads * kQuad),
                         GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT));
    // This also catches a vertex buffer that got no memory above, for it is then too small to be
    // mapped.
    if (!to) return false;
    for (const Batch& batch : painter.batches) {
        // The quads of a batch may lie scattered among the painter's vertices, as runs linked by
        // `next`. Copied one after another they become contiguous, which draw() relies on. `first`
        // and `count` are in quads, hence the 4 vertices.
        for (uint32_t run = batch.firstRun; run != BatchPainter::kNone;
             run = painter.runs[run].next) {
            const auto& [first, count, next] = painter.runs[run];
            std::memcpy(to, &painter.vertices[size_t{first} * 4], count * kQuad);
            to += count * kQuad;
        }
    }
    return glUnmapBuffer(GL_ARRAY_BUFFER);  // it may lose what it has got
}

void Renderer::Data::use(const Pass& pass) {
    ++passNumber;
    const Rect& area = pass.view.viewport;
    int x = static_cast<int>(std::lround(area.x)), y = static_cast<int>(std::lround(area.y));
    int width = static_cast<int>(std::lround(area.w)),
        height = static_cast<int>(std::lround(area.h));
    // Targets are stored top row first, so y is counted from the other end: in a target 600 high,
    // an area at y = 100 with a height of 200 starts at 600 - 100 - 200 = 300.
    if (pass.targetHeight) y = pass.targetHeight - y - height;
    glBindFramebuffer(GL_FRAMEBUFFER, pass.framebuffer);
    glViewport(x, y, width, height);
    if (!pass.clear) return;
    const Color& color = *pass.clear;
    // glClear takes no notice of the viewport; without the scissor it would wipe the whole target.
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, width, height);
    // Multiplied with alpha, like all the colours that are blended here.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

Program& Renderer::Data::prepare(const Batch& batch) {
    const MaterialState* material = painter.materials[batch.material].get();
    bool isOwn = material && material->program;
    // The cheapest program that will do: without a texture the colour is enough, and when all
    // vertices are opaque white (~0) the texture is copied without multiplying.
    Program& program = isOwn                      ? *material->program
                       : !batch.texture           ? *plain
                       : batch.commonColor == ~0u ? *copied
                                                  : *tinted;
    glUseProgram(program.name);
    // setValues() may have left another unit active, and `picture` is on unit 0.
    glActiveTexture(GL_TEXTURE0);
    if (batch.texture || isOwn) {
        glBindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture : white->name());
    }
    if (isOwn) setValues(*material);

    // Where every pixel is opaque, blending would give the same result but read the target for it.
    // With a material this can't be told, as its shader may return any alpha.
    bool coversAll =
        !material && batch.commonColor >> 24 == 255 && (!batch.texture || batch.isTextureOpaque);
    Blend blend = coversAll ? Blend::Replace : material ? material->blend : Blend::Over;
    if (blend == Blend::Replace) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        if (blend == Blend::Add) {
            // Light is added to the colours, while the target keeps its own alpha.
            glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        } else {
            // Colours are already multiplied with their alpha, hence GL_ONE: half-transparent red
            // (0.5, 0, 0, 0.5) over white gives (1, 0.5, 0.5).
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        }
    }
    return program;
}

void Renderer::Data::setValues(const MaterialState& material) {
    GLint unit = 0;
    for (const MaterialValue& value : material.values) {
        if (value.size == 1) glUniform1f(value.location, value.numbers[0]);
        if (value.size == 4) glUniform4fv(value.location, 1, value.numbers);
        if (value.size == 0) {
            // Counts from 1, because unit 0 belongs to the picture that is drawn.
            glUniform1i(value.location, ++unit);
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
            glBindTexture(GL_TEXTURE_2D, value.texture ? value.texture->name() : white->name());
        }
    }
}

void Renderer::Data::draw(size_t firstQuad, size_t quads) {
    // Counts batches, even where the loop below splits one into several calls.
    ++counts.draws;
    counts.quads += static_cast<int>(quads);
    for (size_t end = firstQuad + quads; firstQuad < end;) {
        // With a limit of 170, a batch of 400 quads goes out as 170, 170 and 60. The second part,
        // if the batch starts at quad 0, uses the vertices 680 to 1359 and starts at index 1020,
        // which is byte 4080.
        size_t count = std::min(end - firstQuad, device.quadsPerDraw);
        glDrawRangeElements(GL_TRIANGLES, static_cast<GLuint>(firstQuad * 4),
                            static_cast<GLuint>((firstQuad + count) * 4 - 1),
                            static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(firstQuad * 6 * sizeof(uint32_t)));
        firstQuad += count;
    }
}

Bitmap Renderer::readScreen(int width, int height) const {
    Bitmap up(width, height), bitmap(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, mData->screen);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, up.pixels.data());
    for (int y = 0; y < height; ++y) {
        // OpenGL gives the bottom row first, so row 0 goes to height - 1. Alpha is set to 255
        // throughout, which makes isOpaque true below.
        std::transform(
            &up.at(0, y), &up.at(0, y) + width, &bitmap.at(0, height - 1 - y),
            [](uint32_t pixel) { return pixel | 0xff000000; });  // nothing lies behind it
    }
    bitmap.isOpaque = true;
    return bitmap;
}

}  // namespace engine
