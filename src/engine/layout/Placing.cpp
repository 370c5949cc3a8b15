/*
 * Reads the attributes common to all elements and works out a Layout from those about position.
 * take() writes some values straight into the node and collects the others, because the rectangle
 * depends on several of them together. layout() therefore belongs after the last take(). It treats
 * the two axes separately, both through place().
 */
#include "engine/layout/Placing.h"

#include <map>
#include <sstream>

namespace engine {
namespace {

template <class Value>
Value as(const Attribute& attribute) {
    Value value{};
    readAttribute(attribute, value);
    return value;
}

// Where a rectangle stands along one axis.
struct Span {
    float pivot, position, size;
};

Span place(float min, float max, const float* pivot, float position, float size, float before,
           float after) {
    // Anchors that differ stretch the element: `size` is ignored, and the result is the difference
    // from the anchored span. Margins 10 and 30 with pivot 0.5 give position -10 and size -40,
    // which leaves exactly 10 before and 30 after.
    if (min != max) {
        float p = pivot ? *pivot : 0.5f;
        return {p, position + lerp(before, -after, p), -before - after};
    }
    // The position leads from the anchor's point of the parent to the same point of the element,
    // whatever the element turns and grows about.
    float p = pivot ? *pivot : min;
    // The last term makes up for a pivot away from the anchor. With anchor 0, pivot 0.5, position
    // 8, margin 4 and size 100 it gives 8 + 4 + 50 = 62, so the near edge is at 62 - 50 = 12, just
    // as with pivot 0.
    return {p, position + lerp(before, -after, min) + size * (p - min), size};
}

}  // namespace

bool Placing::take(const std::string& name, const Attribute& from, TemplateNode& node) {
    using Take = void (*)(Placing&, const Attribute&, TemplateNode&);
    static const std::map<std::string, Take> takers{
        {"id", [](Placing&, const Attribute& a, TemplateNode& node) { node.name = a.value(); }},
        {"tag", [](Placing&, const Attribute& a, TemplateNode& node) { node.tag = a.value(); }},
        {"active",
         [](Placing&, const Attribute& a, TemplateNode& node) { node.isActive = as<bool>(a); }},
        {"rotate",
         [](Placing&, const Attribute& a, TemplateNode& node) {
             // A single number turns about z alone; anything else has to read as three numbers.
             if (!parse(a.value(), node.rotation.z)) node.rotation = as<Vec3>(a);
         }},
        {"scale",
         [](Placing&, const Attribute& a, TemplateNode& node) {
             Vec2 scale = as<Vec2>(a);
             node.scale = {scale.x, scale.y, 1};
         }},
        {"pos",
         [](Placing& p, const Attribute& a, TemplateNode& node) {
             Vec3 position = as<Vec3>(a);
             // x and y wait for layout(), which needs the anchor and margins too, while z goes to
             // the node as it is.
             p.mPosition = position.xy();
             node.z = position.z;
         }},
        {"size",
         [](Placing& p, const Attribute& a, TemplateNode&) {
             Vec2 size = as<Vec2>(a);
             // "width" and "height" write to these same members, so the attribute taken last wins.
             p.mWidth = size.x;
             p.mHeight = size.y;
         }},
        {"width", [](Placing& p, const Attribute& a, TemplateNode&) { p.mWidth = as<float>(a); }},
        {"height", [](Placing& p, const Attribute& a, TemplateNode&) { p.mHeight = as<float>(a); }},
        {"pivot", [](Placing& p, const Attribute& a, TemplateNode&) { p.mPivot = as<Vec2>(a); }},
        {"margin",
         [](Placing& p, const Attribute& a, TemplateNode&) { p.mMargin = as<Border>(a); }},
        {"anchor", [](Placing& p, const Attribute& a, TemplateNode&) { p.readAnchor(a); }},
    };
    auto found = takers.find(name);
    // False lets the caller look for the name elsewhere; the node is untouched then.
    if (found == takers.end()) return false;
    found->second(*this, from, node);
    return true;
}

void Placing::readAnchor(const Attribute& attribute) {
    struct Words {
        std::optional<Anchor> x, y;
    };
    // kWhole is the only one whose ends differ, which is what place() recognises as stretching.
    // High is the top, as y grows upwards.
    constexpr Anchor kLow{0, 0}, kMiddle{0.5f, 0.5f}, kHigh{1, 1}, kWhole{0, 1};
    static const std::map<std::string, Words> known{
        {"center", {kMiddle, kMiddle}},  {"left", {kLow, {}}},
        {"right", {kHigh, {}}},          {"top", {{}, kHigh}},
        {"bottom", {{}, kLow}},          {"top-left", {kLow, kHigh}},
        {"top-right", {kHigh, kHigh}},   {"bottom-left", {kLow, kLow}},
        {"bottom-right", {kHigh, kLow}}, {"stretch", {kWhole, kWhole}},
        {"stretch-x", {kWhole, {}}},     {"stretch-y", {{}, kWhole}},
    };
    // A new anchor replaces an earlier one entirely: "left" alone puts y back in the middle.
    mAnchorX = mAnchorY = kMiddle;
    if (Vec2 point; parse(attribute.value(), point)) {
        // Two numbers give a point, with both ends equal, so this form never stretches.
        mAnchorX = {point.x, point.x};
        mAnchorY = {point.y, point.y};
        return;
    }
    std::istringstream words(attribute.value());
    for (std::string word; words >> word;) {
        auto found = known.find(word);
        if (found == known.end()) attribute.fail("there is no anchor " + word);
        // A word changes only the axes it speaks of, and later words win. "stretch-x top" first
        // gives x 0 to 1 with y in the middle, then moves y to 1.
        mAnchorX = found->second.x.value_or(mAnchorX);
        mAnchorY = found->second.y.value_or(mAnchorY);
    }
}

Layout Placing::layout(Vec2 pictureSize) const {
    Span x = place(mAnchorX.min, mAnchorX.max, mPivot ? &mPivot->x : nullptr, mPosition.x,
                   mWidth.value_or(pictureSize.x), mMargin.left, mMargin.right);
    Span y = place(mAnchorY.min, mAnchorY.max, mPivot ? &mPivot->y : nullptr, mPosition.y,
                   mHeight.value_or(pictureSize.y), mMargin.bottom, mMargin.top);
    return {{mAnchorX.min, mAnchorY.min},
            {mAnchorX.max, mAnchorY.max},
            {x.pivot, y.pivot},
            {x.position, y.position},
            {x.size, y.size}};
}

}  // namespace engine
