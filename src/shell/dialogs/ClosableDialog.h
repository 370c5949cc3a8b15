#pragma once

#include <optional>

#include "shell/screens/ScreenBase.h"

namespace game {

// A dialog that the back key closes, as do its buttons for that, where it has them.
class ClosableDialog : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { close(); }

protected:
    virtual void close();
    // For this showing, and for buttons of other names. A tap on the shade does nothing.
    void closeWith(std::initializer_list<CustomButton*> buttons, CustomButton* shade = nullptr);

private:
    std::optional<CustomButton*> button_Close, button_OK;
    WIDGETS(button_Close, button_OK)
};

}  // namespace game
