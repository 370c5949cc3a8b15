/*
 * Fills a LayoutLoader's table of kinds: which component an element name stands for, and which
 * setter each of its attributes runs. Each call on a Registration stores a reader that parses the
 * attribute and yields a function, which is later applied to a component. Image has to be
 * registered before the others, because with<Image>() looks its kind up and findKind throws if
 * there is none. Within a registration, with() comes before the attributes, since each setter
 * records the index of the component that is last at that moment. The loader is the only state
 * that the functions share.
 */
#include "engine/layout/Widgets.h"

#include "engine/gfx/Material.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"

namespace engine {
namespace {

// Where something stands in room that is left over, from the upper left.
const std::initializer_list<std::pair<const std::string, Vec2>> kAlign{
    {"top-left", {0, 0}},    {"top", {0.5f, 0}},       {"top-right", {1, 0}},
    {"left", {0, 0.5f}},     {"center", {0.5f, 0.5f}}, {"right", {1, 0.5f}},
    {"bottom-left", {0, 1}}, {"bottom", {0.5f, 1}},    {"bottom-right", {1, 1}},
};

// A label hands out its style and takes it back whole, so the change is made to a copy and given
// to setStyle. What earlier attributes set is still in that copy and survives.
template <class Change>
void changeStyle(Label& label, Change change) {
    TextStyle style = label.style();
    change(style);
    label.setStyle(style);
}
// The field's style is an open member, so it is changed in place and no setter runs.
template <class Change>
void changeStyle(InputField& field, Change change) {
    change(field.style);
}

// Makes a setter for one member of TextStyle; the overload of changeStyle is picked by the
// widget's class. Value follows from the member pointer, but Widget appears in no parameter and
// has to be named by the caller.
template <class Widget, class Value>
auto inStyle(Value TextStyle::* part) {
    // The parameter types matter: ValueOf takes the attribute's type from the second one, so
    // &TextStyle::size is read as whatever type size has.
    return [part](Widget& widget, Value value) {
        changeStyle(widget, [&](TextStyle& style) { style.*part = value; });
    };
}

// The Registration may be passed by value, since it only holds references: the copy writes to the
// same kind as the caller's.
template <class Widget>
void addTextStyle(Registration<Widget> widget) {
    widget.attribute("fontSize", inStyle<Widget>(&TextStyle::size))
        .attribute("color", inStyle<Widget>(&TextStyle::color))
        .attribute("outline", inStyle<Widget>(&TextStyle::outline))
        .attribute("outlineColor", inStyle<Widget>(&TextStyle::outlineColor))
        .attribute("lineSpacing", inStyle<Widget>(&TextStyle::lineSpacing))
        .attribute("bold", inStyle<Widget>(&TextStyle::isBold));
}

// Makes a setter for one member of a widget's Looks. The widget can't be deduced from a type
// nested in it, hence inLooks<Button>(...) at each use.
template <class Widget, class Value>
auto inLooks(Value Widget::Looks::* look) {
    return [look](Widget& widget, Value value) {
        // Looks are replaced as a whole, so this starts from the present ones; otherwise "pressed"
        // would wipe out what "sprite" had set.
        typename Widget::Looks looks = widget.looks();
        looks.*look = std::move(value);
        widget.setLooks(std::move(looks));
    };
}

void registerTexts(LayoutLoader& loader) {
    auto label = loader.registerWidget<Label>("Label");
    addTextStyle(label);
    label.texts("text", &Label::setText)
        .attribute("markup", inStyle<Label>(&TextStyle::hasMarkup))
        .attribute("wraps", &Label::setWraps)
        .choice("overflow", [](Label& l, Label::Overflow overflow) { l.setOverflow(overflow); },
                {{"show", Label::Overflow::Show},
                 {"shrink", Label::Overflow::Shrink},
                 {"shorten", Label::Overflow::Shorten}})
        .choice(
            "align",
            [](Label& l, Vec2 align) {
                // The vertical part is kept by the label itself, the horizontal one by its style.
                // For "bottom-right", {1, 1}, down becomes 1 and the style's align 1 * 2 = 2; left
                // and center give 0 and 1. The enumerators of TextStyle::Align must keep to these
                // numbers.
                l.down = align.y;
                changeStyle(l, [&](TextStyle& style) {
                    style.align = static_cast<TextStyle::Align>(align.x * 2);
                });
            },
            kAlign);

    auto input = loader.registerWidget<InputField>("InputField").with<Image>();
    // This comes after with<Image>(), whose attributes are already in the map by then. A name that
    // is set again replaces the earlier setter, so "color" here means that of the text and not
    // that of the image.
    addTextStyle(input);
    input
        .attribute("sprite",
                   [](InputField& field, SpritePtr sprite) {
                       // The Image is there because with<Image>() adds it before the field. It
                       // gets a copy of the pointer first, as the next line moves from it.
                       field.object().get<Image>()->sprite = sprite;
                       field.normalLook = std::move(sprite);
                   })
        .attribute("focused", &InputField::focusedLook)
        .texts("placeholder", &InputField::placeholder)
        .attribute("placeholderColor", &InputField::placeholderColor)
        .attribute("caretColor", &InputField::caretColor)
        .attribute("padding", &InputField::padding)
        .attribute("multiline", &InputField::isMultiline)
        .attribute("mostUnits", &InputField::mostUnits)
        .choice("content", &InputField::content,
                {{"any", InputField::Content::Any}, {"decimal", InputField::Content::Decimal}});
}

void registerTouched(LayoutLoader& loader) {
    loader.registerWidget<TouchArea>("TouchArea")
        .attribute("isUnseen", [](TouchArea& area, bool isUnseen) { area.isUnseen = isUnseen; })
        .attribute("isPassing",
                   [](TouchArea& area, bool isPassing) { area.isPassing = isPassing; });
    // These looks are optional, but a layout gives a plain Color. The inner lambda takes a Color,
    // so that is what gets read, and wraps it before it goes to inLooks.
    auto disabled = [](std::optional<Color> Button::Looks::* look) {
        return [look](Button& button, Color color) {
            inLooks<Button>(look)(button, std::optional(color));
        };
    };
    // "sprite" replaces the setter taken over from Image and goes through the looks, while an
    // Image attribute not named again here, such as "color", still acts on the image.
    loader.registerWidget<Button>("Button")
        .with<Image>()
        .attribute("sprite", inLooks<Button>(&Button::Looks::normal))
        .attribute("pressed", inLooks<Button>(&Button::Looks::pressed))
        .attribute("disabled", inLooks<Button>(&Button::Looks::disabled))
        .attribute("disabledOutline", disabled(&Button::Looks::disabledOutline))
        .attribute("disabledColor", disabled(&Button::Looks::disabledColor))
        .attribute("pressedScale", inLooks<Button>(&Button::Looks::pressedScale))
        .attribute("interactable", &Button::setInteractable)
        .attribute("isHarmless",
                   [](Button& button, bool isHarmless) { button.isHarmless = isHarmless; })
        .texts("text", &Button::setText);
    loader.registerWidget<Toggle>("Toggle")
        .with<Image>()
        .attribute("sprite", inLooks<Toggle>(&Toggle::Looks::off))
        .attribute("chosen", inLooks<Toggle>(&Toggle::Looks::on))
        .texts("text",
               [](Toggle& toggle, const std::string& text) {
                   // Only labels that exist when the attribute is applied get the text; with none,
                   // nothing happens.
                   for (Label* label : toggle.object().findAll<Label>()) label->setText(text);
               })
        .attribute("interactable", &Toggle::setInteractable)
        .attribute("isOn", [](Toggle& toggle, bool on) { toggle.setOn(on, false); });
    // Both names make a Slider with the same attributes; they differ only in isDisplay, which is
    // set as the component is added. The lambda copies isGauge because it is called after the loop
    // has moved on.
    for (bool isGauge : {false, true}) {
        auto add = [isGauge](Object& object) -> Slider& {
            auto& slider = object.add<Slider>();
            slider.isDisplay = isGauge;
            return slider;
        };
        loader.registerWidget(isGauge ? "Gauge" : "Slider", add)
            .attribute("fill", &Slider::fill)
            .attribute("knob", &Slider::knob)
            .attribute("value", [](Slider& slider, float value) { slider.setValue(value); });
    }
    loader.registerWidget<ScrollView>("ScrollView")
        .attribute("content", &ScrollView::content)
        .attribute("isElastic", &ScrollView::isElastic)
        .choice("axis", &ScrollView::axis,
                {{"vertical", ScrollView::Axis::Vertical},
                 {"horizontal", ScrollView::Axis::Horizontal},
                 {"both", ScrollView::Axis::Both}});
    loader.registerWidget<ScrollBar>("ScrollBar")
        .attribute("view", &ScrollBar::view)
        .attribute("thumb", &ScrollBar::thumb)
        .attribute("isHorizontal", &ScrollBar::isHorizontal);
}

void registerGroups(LayoutLoader& loader) {
    // The first entry spells out std::pair because the element type is deduced from it; the braced
    // ones after it are converted to that.
    for (auto [name, kind] : {std::pair("Row", Group::Kind::Row),
                              {"Column", Group::Kind::Column},
                              {"Grid", Group::Kind::Grid}}) {
        auto add = [kind = kind](Object& object) -> Group& {
            auto& group = object.add<Group>(kind);
            // One without a size takes that of what it holds.
            const Layout& layout = object.layout;
            // Each axis is decided on its own, and only where the anchors coincide: with a size of
            // {0, 40} and equal anchors, the width fits the children and the height stays 40. With
            // anchors at 0 and 1, a zero size doesn't count as missing. The object's layout must
            // be filled in before the component is added, as it is looked at just this once.
            group.fitsWidth = layout.size.x == 0 && layout.anchorMin.x == layout.anchorMax.x;
            group.fitsHeight = layout.size.y == 0 && layout.anchorMin.y == layout.anchorMax.y;
            return group;
        };
        loader.registerWidget(name, add)
            .attribute("gap", &Group::gap)
            .attribute("padding", &Group::padding)
            .choice("align", &Group::align, kAlign)
            .attribute("columns", &Group::columns)
            .attribute("stretches", &Group::stretches)
            .attribute("fitsChildren", &Group::fitsChildren);
    }
}

// What any element may have.
void registerExtras(LayoutLoader& loader) {
    loader.registerExtra<CanvasGroup>()
        .attribute("alpha", &CanvasGroup::alpha)
        .attribute("blocksTouches", &CanvasGroup::blocksTouches);
    // The value switches the component on or off, so "clip" set to false leaves a disabled Clip on
    // the object.
    loader.registerExtra<Clip>().attribute("clip",
                                           [](Clip& clip, bool on) { clip.setEnabled(on); });
    loader.registerExtra<SortGroup>()
        .attribute("layer", &SortGroup::sortingLayer)
        .attribute("order", &SortGroup::order);
}

}  // namespace

void registerWidgets(LayoutLoader& loader) {
    // For "blend", the words stand for a bool, and "normal" clears the material, also one set
    // before. "fill" takes its type from the lambda's parameter, so the words map to plain
    // FillDirection values.
    loader.registerWidget<Image>("Image")
        .attribute("sprite", &Image::sprite)
        .attribute("color", &Image::color)
        .attribute("hidesWithoutSprite", &Image::hidesWithoutSprite)
        .attribute("keepsAspect", &Image::keepsAspect)
        .attribute("amount", &Image::amount)
        .choice(
            "blend",
            [](Image& image, bool adds) { image.material = adds ? Material::additive() : nullptr; },
            {{"normal", false}, {"add", true}})
        .choice("fill", [](Image& image, FillDirection direction) { image.fill = direction; },
                {{"left-right", FillDirection::LeftToRight},
                 {"bottom-top", FillDirection::BottomToTop},
                 {"clockwise", FillDirection::Clockwise}});
    registerTexts(loader);
    registerTouched(loader);
    registerGroups(loader);
    registerExtras(loader);
}

}  // namespace engine
