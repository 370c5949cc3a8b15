#pragma once

#include <optional>
#include <string>

#include "engine/ui/InputField.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// What the dialogs for the player's name and message share: one line of limited length without
// emoji, and a button that sends it.
class TextEntryDialog : public ClosableDialog {
public:
    static constexpr size_t kLongestName = 12, kLongestMessage = 24;  // UTF-16 units

    void Initialize() override;
    void OnEnabledScreen() override;
    bool AllowsInstantAdv() const override { return false; }  // it would take what she types

protected:
    explicit TextEntryDialog(size_t longest) : mLongest(longest) {}

    virtual std::string initialText() const { return ""; }
    virtual bool accepts(const std::string& text) const { return !text.empty(); }
    // It goes on when the dialog is hidden. After a failure the text stays as it was typed.
    virtual Routine<> decide(std::string text) = 0;

private:
    void OnInputFieldValueChanged();
    void ButtonDecideStatusUpdate();

    InputField* inputField;
    CustomButton* buttonDecide;
    std::optional<CustomButton*> buttonOutView, buttonClose, buttonBack;  // all or none
    WIDGETS(inputField, buttonDecide, buttonOutView, buttonClose, buttonBack)
    size_t mLongest;
};

}  // namespace game
