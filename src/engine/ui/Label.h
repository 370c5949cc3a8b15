#pragma once

#include <memory>
#include <string>

#include "engine/text/TextLayout.h"
#include "engine/ui/Groups.h"

namespace engine {

class Material;

// Shows a text inside its object's rectangle.
class Label : public Measured {
public:
    // What happens to a text that is larger than the rectangle. One that is as small as it may get
    // is shortened.
    enum class Overflow { Show, Shrink, Shorten };

    void setText(const std::string& text);
    const std::string& text() const { return mText; }
    void setStyle(const TextStyle& style);
    const TextStyle& style() const { return mStyle; }
    void setWraps(bool wraps);
    void setOverflow(Overflow overflow, float smallest = 18);

    void setOutlineColor(Color color);
    Color color() const { return mStyle.color; }
    void setColor(Color color);
    float alpha() const { return mStyle.color.a; }
    void setAlpha(float alpha) { setColor(mStyle.color.withAlpha(alpha)); }

    float down = 0.5f;  // from the top (0) to the bottom (1) of the rectangle
    size_t shownCharacters = TextLayout::kAll;  // for a text that appears letter by letter
    std::shared_ptr<const Material> material;
    bool isRunning = false;  // somebody moves it through a place that is too small for it

    // The size it would like, at once.
    float preferredWidth() const override;
    float preferredHeight(float width) const override;
    const TextLayout& layout(Vec2 size) const;  // as it is shown in a rectangle of that size

    void onPaint(Painter& painter, const Rect& rect) override;

private:
    void forgetLayouts();
    bool hasOwnColors() const;  // those of an outline or of mark-up

    std::string mText;
    TextStyle mStyle;
    float mSmallest = 18;
    Overflow mOverflow = Overflow::Show;
    bool mWraps = false;

    // The last layout, with the rectangle that it was made for.
    mutable TextLayout mLayout;
    mutable Vec2 mLaidOutFor{-1, -1};
    // Rows and columns ask for these in every frame. Negative while unknown.
    mutable float mPreferredWidth = -1, mPreferredHeight = -1, mMeasuredAt = 0;
};

}  // namespace engine
