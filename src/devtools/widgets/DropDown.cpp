/*
 * Opens a list of options over the whole screen and takes the chosen row as the new value. Show
 * builds the list from a layout, under the outermost canvas, and place sets its frame beside the
 * button. A tap on a row, a tap elsewhere or the back key leads to Hide, which destroys the list,
 * so each opening builds it from the current options.
 */
#include "devtools/widgets/DropDown.h"

#include <algorithm>

#include "devtools/widgets/BackKeyTarget.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Scroll.h"

namespace game {
namespace {

constexpr float kMostRows = 6.5f;  // the half shows that there are more

// Doesn't stop at the first canvas, so of nested ones the outermost is given; without one it is
// the object itself.
Object& sheetOf(Object& object) {
    Object* sheet = &object;
    for (Object* above = &object; above; above = above->parent()) {
        if (above->get<Canvas>()) sheet = above;
    }
    return *sheet;
}

}  // namespace

void DropDown::onCreate() {
    CustomButton::onCreate();
    onClick(life(), [this] { Show(); });
}

void DropDown::onDisable() {
    CustomButton::onDisable();
    // The list hangs under the canvas, not under this button, so it wouldn't vanish with it.
    Hide();
}

void DropDown::setOptions(std::vector<std::string> options) {
    // An open list has rows for the old options, so it goes first; the value is reset only when
    // the new ones are in place to bound it.
    Hide();
    mOptions = std::move(options);
    setValue(0, false);
}

void DropDown::setValue(int value, bool tells) {
    // In a list of 3, 5 becomes 2. In an empty one the upper bound is -1, and taking the maximum
    // last still gives 0.
    value = std::max(0, std::min(value, static_cast<int>(mOptions.size()) - 1));
    bool isChanged = std::exchange(mValue, value) != value;
    setText(caption());
    if (isChanged && tells) mChanged.raise(value);
}

void DropDown::Show() {
    if (mList || mOptions.empty()) return;
    mList = &CreateDropdownList(*App::get().layouts.load("layouts/DropDownList.xml"));
}

void DropDown::Hide() {
    // mList is cleared before the list is destroyed, so a further Hide finds nothing to do.
    if (Ref<Object> list = std::exchange(mList, nullptr)) DestroyDropdownList(*list);
}

Object& DropDown::CreateDropdownList(const Template& layout) {
    Object& list = layout.instantiate(sheetOf(object()));
    list.get<TouchArea>()->tapped.on(life(), [this](auto) { Hide(); });
    list.add<BackKeyTarget>([this] { Hide(); });
    auto& view = *list.find<ScrollView>();
    float row = 0;
    for (int i = 0; i < std::ssize(mOptions); ++i) {
        Object& option = layout.find("Option")->instantiate(*view.content);
        option.name = text("option", i);
        row = option.size().y;
        option.layout.position.y = -row * static_cast<float>(i);
        option.findByName("chosen")->setActive(i == mValue);
        auto& button = *option.get<CustomButton>();
        button.setText(mOptions[i]);
        button.onClick(life(), [this, i] {
            // Closed first, so that those told of the change find no list open.
            Hide();
            setValue(i);
        });
    }
    auto count = static_cast<float>(mOptions.size());
    view.content->setHeight(row * count);
    // With rows of 60, 10 options and a view whose layout height is -16, the frame is 6.5 * 60 +
    // 16 = 406 high.
    place(*list.findByName("frame"),
          row * std::min(count, kMostRows) - view.object().layout.size.y);
    // Position 1 is the top and 0 the bottom: value 3 of 10 gives 1 - 3/9, about 0.67. More than
    // 6.5 rows also means that count - 1 isn't 0.
    if (count > kMostRows) view.setPosition({0, 1 - static_cast<float>(mValue) / (count - 1)});
    return list;
}

// Below the button, or above it where there is no room.
void DropDown::place(Object& frame, float height) const {
    Matrix toList;
    frame.parent()->toWorld().invert(toList);
    Matrix toSheet = toList * object().toWorld();
    Rect own = object().rect(), room = frame.parent()->rect();
    Vec2 low = toSheet.apply(Vec2{own.x, own.y}),
         high = toSheet.apply(Vec2{own.right(), own.top()});
    // With the button from -500 to -424, a height of 406 and the room's lower edge at -640, below
    // would end at -906, so the list starts at -424 and goes up. Where it would pass the upper
    // edge it is moved down to meet it.
    float bottom =
        low.y - height >= room.y ? low.y - height : std::min(high.y, room.top() - height);
    frame.setSize({high.x - low.x, height});
    frame.setLocalPosition({Vec2{(low.x + high.x) / 2, bottom + height / 2}, 0});
}

}  // namespace game
