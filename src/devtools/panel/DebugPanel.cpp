/*
 * Builds the debug panel's rows from the entries that DebugOptions supplies, and keeps rows and
 * options in step. The rows are made at the first opening, and their callbacks hold references
 * into mEntries. A press, a switch or a typed number runs through act, which reports a failure and
 * then raises mShowValues, at which flag and number rows read their options again. Opening the
 * panel raises the same signal, and so does a change announced by DebugOptions.
 */
#include "devtools/panel/DebugPanel.h"

#include <algorithm>

#include "devtools/DevelopmentTools.h"
#include "devtools/panel/DebugOptions.h"
#include "devtools/widgets/BackKeyTarget.h"
#include "engine/app/App.h"
#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/ui/InputField.h"

namespace game {

void DebugPanel::install() {
    Object& sheet = DevelopmentTools::Instance().addSheet("DebugPanel");
    auto& panel = sheet.add<DebugPanel>();
    bind(sheet, panel);
    panel.mPanelMark->onClick(panel.life(), [&panel] { panel.setOpen(!panel.mPanel->isActive()); });
    panel.mPanelClose->onClick(panel.life(), [&panel] { panel.setOpen(false); });
    panel.mPanel->add<BackKeyTarget>([&panel] { panel.setOpen(false); });
    DebugOptions::Current().PropertyChanged.on(
        panel.life(), [&panel](auto&, auto&) { panel.mShowValues.raise(); });
}

void DebugPanel::setOpen(bool isOpen) {
    // Once rows exist, mEntries must not be refilled or resized, as their callbacks point at its
    // elements.
    if (isOpen && mEntries.empty()) build(*App::get().layouts.load("layouts/DebugPanel.xml"));
    mPanel->setActive(isOpen);
    mFailure->setText("");
    mShowValues.raise();
}

// Categories come in the order of their first entries, and fill the columns evenly.
void DebugPanel::build(const Template& layout) {
    mEntries = DebugOptions::Current().entries();
    std::vector<std::string_view> categories;
    auto placeOf = [&](const PanelEntry& entry) {
        return std::ranges::find(categories, entry.category) - categories.begin();
    };
    for (const PanelEntry& entry : mEntries) {
        if (placeOf(entry) == std::ssize(categories)) categories.push_back(entry.category);
    }
    // All reordering has to end before addControl takes references to the elements. Equal sort
    // numbers keep the order in which entries() gave them.
    std::ranges::stable_sort(mEntries, {},
                             [&](auto& entry) { return std::pair(placeOf(entry), entry.sort); });

    Object* group = nullptr;
    size_t lines = 0, allLines = categories.size() + mEntries.size();
    for (const PanelEntry& entry : mEntries) {
        if (!group || group->tag != entry.category) {
            // The running count of headings and rows picks the column. Three categories of one
            // entry each make allLines 6 and put their headings at 1, 3 and 5, so the indexes are
            // 0, 1 and 2. An entry follows each heading, so lines is below allLines here and the
            // index stays within the array.
            Object& column = *mPanelColumn[++lines * mPanelColumn.size() / allLines];
            group = &layout.find("Category")->instantiate(column);
            group->tag = entry.category;
            group->find<Label>()->setText(entry.category);
        }
        addControl(layout, *group, entry);
        ++lines;
    }
}

void DebugPanel::addControl(const Template& layout, Object& group, const PanelEntry& entry) {
    // Indexed by PanelEntry::Kind, so both orders must agree.
    constexpr const char* kTemplates[] = {"Action", "Flag", "Number"};
    const PanelEntry::Control& control = entry.control;
    Object& row = layout.find(kTemplates[control.kind])->instantiate(group);
    row.name = entry.name;
    row.find<Label>()->setText(entry.label);
    if (control.kind == PanelEntry::Number) return addNumber(row, entry);
    if (auto* flag = row.find<Toggle>()) {
        flag->onChange(life(),
                       [this, &entry](bool on) { act(entry, [&] { entry.control.set(on); }); });
        mShowValues.on(life(), [flag, &control] { flag->setOn(control.get(), false); });
    } else {
        row.get<Button>()->onClick(life(), [this, &entry] { act(entry, entry.control.press); });
    }
}

void DebugPanel::addNumber(Object& row, const PanelEntry& entry) {
    const PanelEntry::Control& control = entry.control;
    auto set = [this, &entry, &control](int64_t to) {
        // Clamped in 64 bits: one more than 2147483647 would overflow an int, but here it just
        // becomes most.
        int within = static_cast<int>(std::clamp<int64_t>(to, control.least, control.most));
        act(entry, [&] { control.set(within); });
    };
    for (auto [name, by] : {std::pair("less", -1), {"more", 1}}) {
        row.findByName(name)->get<Button>()->onClick(
            life(), [set, by, &control] { set(int64_t{control.get()} + by); });
    }
    auto* field = row.find<InputField>();
    // Text that is no whole number sets the present value again, and the refresh in act then
    // replaces the text.
    field->onFinish(life(), [set, field, &control] {
        set(parseWhole<int64_t>(field->text()).value_or(control.get()));
    });
    mShowValues.on(life(), [field, &control] { field->setText(std::to_string(control.get())); });
}

void DebugPanel::act(const PanelEntry& entry, const std::function<void()>& action) {
    mFailure->setText("");
    try {
        action();
        // Skipped when the action throws, so the panel stays open to show the message.
        if (entry.control.closesPanel) setOpen(false);
    } catch (const std::exception& error) {
        mFailure->setText(text("「", entry.label, "」に失敗しました：", error.what()));
        logCaught(entry.name);
    }
    mShowValues.raise();
}

}  // namespace game
