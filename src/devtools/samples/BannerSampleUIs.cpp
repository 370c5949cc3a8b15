/*
 * Connects the fields, buttons and toggles of the banner samples to the scrolling list they
 * control.
 */
#include "devtools/samples/BannerSampleUIs.h"

#include <boost/lexical_cast/try_lexical_convert.hpp>

namespace game {

using boost::conversion::try_lexical_convert;

void BannerSample2UIs::onStart() {
    SetCountInputField->setText(std::to_string(TestQmrScroll::kFirstCount));
    SetColumnInputField->setText(std::to_string(QmrScroll->CellColumnNum));
    SetCountButton->onClick(life(), [this] { OnClick_SetCountButton(); });
    SetColumnCountButton->onClick(life(), [this] { OnClick_SetColumnCountButton(); });
    AutoScrollOnOffButton->onChange(life(), [this](bool) { OnClick_AutoScrollOnOffButton(); });
    // Called once by hand, so that the list starts out in the toggle's state rather than waiting
    // for a change.
    OnClick_AutoScrollOnOffButton();
}

void BannerSample2UIs::OnClick_SetCountButton() {
    // "12" is passed on; "12a" or an empty field fails to convert and leaves the list alone.
    if (int count; try_lexical_convert(SetCountInputField->text(), count))
        QmrScroll->DataListSetByCount(count);
}

void BannerSample2UIs::OnClick_SetColumnCountButton() {
    // Zero and negative counts are turned away as well.
    if (int count; try_lexical_convert(SetColumnInputField->text(), count) && count > 0)
        QmrScroll->CellColumnNum = count;
}

void BannerSample1UIs::onStart() {
    // This override replaces the base's onStart, so the shared controls must be connected from
    // here.
    BannerSample2UIs::onStart();
    LoopListOnOffButton->onChange(life(), [this](bool) { OnClick_LoopListOnOffButton(); });
}

}  // namespace game
