#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/gfx/Painter.h"

namespace engine {

enum class Blend { Over, Add, Replace };

struct MaterialState;
struct MaterialValue;

// How surfaces are coloured: a piece of shader with its named values. Its text defines
//     vec4 shade(vec2 uv, vec4 color)
// and declares `uniform`s for its values; `picture` is the texture that is drawn, `color` the
// vertex colour, both multiplied with their alpha, as the result must be. A picture of the atlas is
// only a part of `picture`, and v runs down. Without a text, or with a faulty one, which is logged,
// it colours as usual.
class Material {
public:
    explicit Material(std::string_view shade, Blend blend = Blend::Over);
    ~Material();
    Material(const Material&) = delete;
    Material& operator=(const Material&) = delete;

    // Values hold for what is painted after the painter's next setMaterial. A name that the shader
    // doesn't use changes nothing.
    void set(const char* name, float value);
    void set(const char* name, Color value);        // a vec4, not multiplied with alpha
    void set(const char* name, const Rect& value);  // a vec4 of its place and size
    void set(const char* name, std::shared_ptr<const Texture> texture);

    bool isFaulty() const { return mIsFaulty; }
    const std::shared_ptr<MaterialState>& state() const { return mState; }  // for the painter

    // One for all who ask at the same place; it goes with the last who holds it.
    static std::shared_ptr<const Material> shared(std::weak_ptr<const Material>& place,
                                                  std::string_view shade,
                                                  Blend blend = Blend::Over);
    static std::shared_ptr<const Material> gray();
    static std::shared_ptr<const Material> additive();
    // Draws `picture`, and only that one, with the alpha of `mask` stretched over it.
    static std::shared_ptr<const Material> masked(const Sprite& picture, const Sprite& mask);

private:
    void change(const char* name, const MaterialValue& value);
    std::shared_ptr<MaterialState> mState;
    bool mIsFaulty = false;
};

}  // namespace engine
