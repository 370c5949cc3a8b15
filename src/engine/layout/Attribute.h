#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/gfx/Painter.h"
#include "engine/layout/LayoutError.h"

namespace engine {

class Template;
using TemplatePtr = std::shared_ptr<const Template>;

// One attribute as a layout gives it, with what its words may stand for.
class Attribute {
public:
    virtual ~Attribute() = default;
    const std::string& value() const { return mValue; }

    virtual Color color(const std::string& name) const = 0;       // of the palette
    virtual SpritePtr sprite(const std::string& name) const = 0;  // of the skin
    virtual TemplatePtr cell(const std::string& name) const = 0;  // a template to clone
    virtual std::string texts(const std::string& id) const = 0;   // of the text table
    // Throws a LayoutError that says where this attribute stands and what is wrong with it.
    [[noreturn]] void fail(const std::string& why) const { throw LayoutError(explain(why)); }

protected:
    explicit Attribute(std::string value) : mValue(std::move(value)) {}

private:
    virtual std::string explain(const std::string& why) const = 0;
    std::string mValue;
};

// What an attribute says, as a value of the type that the widget wants. For a type of its own a
// module adds another `readAttribute` beside that type.
void readAttribute(const Attribute& from, float& to);
void readAttribute(const Attribute& from, int& to);
void readAttribute(const Attribute& from, bool& to);  // "true", "false"
void readAttribute(const Attribute& from, Vec2& to);  // "x y", or one number for both
void readAttribute(const Attribute& from, Vec3& to);  // "x y z", z being 0 when it is left out
void readAttribute(const Attribute& from,
                   Border& to);  // "left top right bottom", "sides ends", "all"
void readAttribute(const Attribute& from,
                   Color& to);  // "#RRGGBB", "#RRGGBBAA", a name of the palette
void readAttribute(const Attribute& from, std::string& to);  // as it stands
void readAttribute(const Attribute& from, SpritePtr& to);    // a name of the skin; "" for none
void readAttribute(const Attribute& from, TemplatePtr& to);

// The same for plain text: false when it says no such value.
bool parse(std::string_view text, float& to);
bool parse(std::string_view text, Vec2& to);
bool parse(std::string_view text, Vec3& to);
bool parse(std::string_view text, Border& to);
bool parse(std::string_view text, Color& to);  // no names

}  // namespace engine
