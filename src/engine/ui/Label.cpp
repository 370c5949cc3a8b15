/*
 * Lays a text out when it is first needed and keeps the result until something that shapes it
 * changes. The setters store a value and drop what is kept; layout() builds it again, for painting
 * and for part of the measuring, and holds one result at a time. A plain text is laid out without
 * its colour, which comes in at painting.
 */
#include "engine/ui/Label.h"

#include "engine/gfx/Painter.h"

namespace engine {

void Label::setText(const std::string& text) {
    if (text == mText) return;
    mText = text;
    forgetLayouts();
}

void Label::setStyle(const TextStyle& style) {
    mStyle = style;
    forgetLayouts();
}

void Label::setWraps(bool wraps) {
    mWraps = wraps;
    forgetLayouts();
}

void Label::setOverflow(Overflow overflow, float smallest) {
    mOverflow = overflow;
    mSmallest = smallest;
    forgetLayouts();
}

void Label::setOutlineColor(Color color) {
    mStyle.outlineColor = color;
    forgetLayouts();
}

void Label::setColor(Color color) {
    // Opacity, and all the colour of a plain text, come in when it is drawn.
    bool isNew = hasOwnColors() && color.withAlpha(1) != mStyle.color.withAlpha(1);
    mStyle.color = color;
    // Turning a plain text from red to blue keeps its layout; with an outline or mark-up, the
    // colour is built in. A change of opacity alone drops nothing.
    if (isNew) forgetLayouts();
}

void Label::forgetLayouts() {
    // Negative, so it differs from real sizes and from the zero that layout() uses for texts that
    // don't depend on one.
    mLaidOutFor = {-1, -1};
    mPreferredWidth = mPreferredHeight = -1;
}

bool Label::hasOwnColors() const {
    return mStyle.hasMarkup || mStyle.outline > 0;
}

const TextLayout& Label::layout(Vec2 size) const {
    bool dependsOnSize = mWraps || mOverflow != Overflow::Show;
    // A text that neither wraps nor gives way is the same in a width of 100 or 300, so one layout
    // serves both.
    Vec2 wanted = dependsOnSize ? size : Vec2{};
    if (wanted == mLaidOutFor) return mLayout;
    mLaidOutFor = wanted;
    TextStyle style = mStyle;
    style.color = hasOwnColors() ? style.color.withAlpha(1) : Color{};
    Vec2 box = mWraps ? size : Vec2{size.x, TextLayout::kUnlimited};
    switch (mOverflow) {
        case Overflow::Shrink:
            mLayout = TextLayout::fitted(mText, style, box, mSmallest);
            // Even at the smallest size the text may stick out; then it is cut at that size.
            if (mLayout.size().x <= box.x && mLayout.size().y <= box.y) break;
            style.size = mSmallest;
            [[fallthrough]];
        case Overflow::Shorten:
            mLayout = TextLayout::shortened(mText, style, box);
            break;
        case Overflow::Show:
            mLayout = TextLayout(mText, style, mWraps ? size.x : TextLayout::kUnlimited);
            break;
    }
    return mLayout;
}

float Label::preferredWidth() const {
    if (!mWraps && mOverflow == Overflow::Show) return layout({}).size().x;
    // Measured apart from layout(), whose text may already be wrapped or cut.
    if (mPreferredWidth < 0) mPreferredWidth = TextLayout(mText, mStyle).size().x;
    return mPreferredWidth;
}

float Label::preferredHeight(float width) const {
    if (!mWraps && mOverflow == Overflow::Show) return layout({}).size().y;
    if (mPreferredHeight < 0 || width != mMeasuredAt) {
        mMeasuredAt = width;
        mPreferredHeight = mWraps ? TextLayout(mText, mStyle, width).size().y : layout({}).size().y;
    }
    return mPreferredHeight;
}

void Label::onPaint(Painter& painter, const Rect& rect) {
    if (mText.empty() || mStyle.color.a <= 0) return;
    const TextLayout& shown = layout(rect.size());
    bool isTinted = !mStyle.hasMarkup && mStyle.outline <= 0;
    if (material) painter.setMaterial(material.get());
    shown.paint(painter, shown.placeIn(rect, down), isTinted ? mStyle.color : Color{}, 0,
                shownCharacters);
    if (material) painter.setMaterial(nullptr);
}

}  // namespace engine
