#pragma once

#include "devtools/samples/TestQmrScroll.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace game {

// Changes the list of banners while it shows: how many, in how many columns, and if it moves on.
class BannerSample2UIs : public Component {
public:
    // What is no whole number changes nothing.
    void OnClick_SetCountButton();
    void OnClick_SetColumnCountButton();
    void OnClick_AutoScrollOnOffButton() {
        QmrScroll->AutoScrollSetting(AutoScrollOnOffButton->isOn());
    }
    void onStart() override;

protected:
    TestQmrScroll* QmrScroll;

private:
    Button *SetCountButton, *SetColumnCountButton;
    InputField *SetCountInputField, *SetColumnInputField;
    Toggle* AutoScrollOnOffButton;
    WIDGETS(SetCountButton, SetCountInputField, SetColumnCountButton, SetColumnInputField,
            AutoScrollOnOffButton, QmrScroll)
};

// The same, with a switch for its ends.
class BannerSample1UIs : public BannerSample2UIs {
public:
    void OnClick_LoopListOnOffButton() { QmrScroll->LoopLisSetting(LoopListOnOffButton->isOn()); }
    void onStart() override;

private:
    Toggle* LoopListOnOffButton;
    WIDGETS(LoopListOnOffButton)
};

}  // namespace game
