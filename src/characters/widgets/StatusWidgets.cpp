/*
 * Writes a character's status values into widgets: as a number with a gauge of eight sliders, as a
 * text cell with an optional addition and total, or as eight rows made from one template. valueOf
 * turns an id into its value for the gauges. The rows get only their sign and name when they are
 * built, and their cells are left for the caller to fill.
 */
#include "characters/widgets/StatusWidgets.h"

#include <algorithm>

#include "engine/layout/LayoutError.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

std::string written(int64_t value, bool isComma = true) {
    return isComma ? TextManager::longToStringComma(value) : std::to_string(value);
}

}  // namespace

int64_t valueOf(const data_VessamorStatus& status, STATUS_ID id) {
    // The position is the id less AGR, so this order must follow the ids' numbers; an id outside
    // these eight would read beyond the array.
    const int64_t values[] = {status.farm, status.indu, status.comm, status.gdp,
                              status.sat,  status.men,  status.off,  status.def};
    return values[id - AGR];
}

// --- a number with a gauge ---

void VessamorStatusPiece::SetStatusValue(int64_t current, int64_t max) {
    mTextStatusValue->setText(current == -1 ? "-" : written(current));
    // One step is a fortieth of max, but at least 1, so that a small max does not divide by zero.
    // With max 4000 and current 1250 there are 12 steps: two sliders are full and the third stands
    // at 2/5. A current of -1 leaves the gauge empty.
    int64_t steps = current / std::max<int64_t>(1, max / GAUGE_SPLIT_COUNT_MAX);
    for (int i = 0; i < GAUGE_SPLIT_COUNT_L; ++i) {
        auto own = std::clamp<int64_t>(steps - i * GAUGE_SPLIT_COUNT_S, 0, GAUGE_SPLIT_COUNT_S);
        SetSliderValue(i, static_cast<float>(own) / GAUGE_SPLIT_COUNT_S);
    }
}

void VessamorStatusPiece::ClearSlidersValue() {
    for (int i = 0; i < GAUGE_SPLIT_COUNT_L; ++i) SetSliderValue(i, 0);
}

void VessamorStatusPiece::SetSliderValue(int index, float value) {
    if (auto slider = mStatusSliders.at(static_cast<size_t>(index))) (*slider)->setValue(value);
}

void showStatusPieces(std::span<VessamorStatusPiece* const, 4> pieces,
                      const data_VessamorStatus& status) {
    for (size_t i = 0; i < pieces.size(); ++i) {
        pieces[i]->SetStatusValue(valueOf(status, kGdpFirst[i]),
                                  CharacterQueries::VESSAMOR_STATUS_MAX);
    }
}

// --- a number ---

void VessamorStatusCell::show(const std::string& value, const std::string& add,
                              const std::string& total) {
    auto fill = [](std::optional<Label*> label, const std::string& text) {
        if (!label) return;
        (*label)->setText(text);
        (*label)->object().setActive(!text.empty());  // so that in a row, one alone stands last
    };
    mTextValue->setText(value);
    fill(mTextAddValue, add);
    fill(mTextTotalValue, total);
}

void VessamorStatusCell::SetValueSimple(int64_t value) {
    show(written(value), "", "");
}

// The addition is worked out here: a value of 100 with a total of 120 writes 100, 20 and 120.
void VessamorStatusCell::SetValueSimple(int64_t value, int64_t totalValue) {
    show(written(value), written(totalValue - value), written(totalValue));
}

void VessamorStatusCell::SetValue(int64_t value, bool isComma) {
    mTextValue->setText(written(value, isComma));
}

// The label of the total is left as it was; only the value and the difference are written.
void VessamorStatusCell::SetValue(int64_t value, int64_t totalValue, bool isComma) {
    SetValue(value, isComma);
    SetAddValue(totalValue - value, isComma);
}

void VessamorStatusCell::SetAddValue(int64_t value, bool isComma) {
    if (!mTextAddValue) return;
    Label& label = **mTextAddValue;
    label.setText(
        TextManager::instance().GetConbineText("ADD_STATUS_VALUE_V", {written(value, isComma)}));
    label.setColor(TextManager::OrangeTextColor);
    label.object().setActive(true);  // show() may have hidden it
}

void VessamorStatusCell::SetColor(Color color) {
    mTextValue->setColor(color);
}

void VessamorStatusCell::SetUpIcon(bool enable) {
    if (mImageUpIcon) (*mImageUpIcon)->setActive(enable);
}

// --- all eight ---

void StatusRows::onBuilt(Object&) {
    if (!row) throw LayoutError("the rows " + object().name + " have no template");
    for (size_t i = 0; i < mRows.size(); ++i) {
        Row& one = mRows[i];
        one.id = order[i];
        one.object = &row->instantiate(object());
        // Binding finds the sign, name and cells in the new instance, so it has to come before
        // they are used below.
        bind(*one.object, one);
        // The signs go by the value's number and not by the row: GDP is first in kGdpFirst but
        // takes signs[3].
        if (one.sign) (*one.sign)->sprite = signs[static_cast<size_t>(one.id - AGR)];
        if (one.name) (*one.name)->setText(TextManager::instance().getStatusNameText(one.id));
    }
}

}  // namespace game
