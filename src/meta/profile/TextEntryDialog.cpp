/*
 * Cuts the typed text to mLongest UTF-16 units, enables the button while accepts() agrees, and
 * hands the text to decide() on a click.
 */
#include "meta/profile/TextEntryDialog.h"

#include "engine/core/Utf.h"
#include "shell/dialogs/DialogCommonInputField.h"

namespace game {

void TextEntryDialog::Initialize() {
    inputField->filter = DialogCommonInputField::ValidateInput;
    inputField->onChange(life(), [this](const std::string&) { OnInputFieldValueChanged(); });
}

void TextEntryDialog::OnEnabledScreen() {
    if (buttonClose) closeWith({*buttonClose, buttonBack.value()}, buttonOutView.value());
    // The handler is tied to shown(), but the routine to life(), so hiding the dialog doesn't end
    // it.
    buttonDecide->onClick(shown(), [this] { start(life(), decide(inputField->text())); });
    inputField->setText(initialText());
    OnInputFieldValueChanged();
    inputField->focus();
}

void TextEntryDialog::OnInputFieldValueChanged() {
    std::string allowed(utf16Prefix(inputField->text(), mLongest));
    // Set only when it was cut, so a text that fits isn't written again.
    if (allowed != inputField->text()) inputField->setText(allowed);
    ButtonDecideStatusUpdate();
}

void TextEntryDialog::ButtonDecideStatusUpdate() {
    buttonDecide->setInteractable(accepts(inputField->text()));
}

}  // namespace game
