/*
 * Asks the player for a text and publishes what was entered or that it was cancelled. Each time
 * the screen is enabled, the argument sets the field up afresh; from then on a change of the text
 * leads to checkInput, which decides whether OK can be tapped. OK, cancel, close and the back key
 * meet in answer, which publishes the event and then removes the screen.
 */
#include "shell/dialogs/DialogCommonInputField.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogCommonInputField::Initialize() {
    inputField->filter = ValidateInput;
    inputField->onChange(life(), [this](const std::string&) { checkInput(); });
}

void DialogCommonInputField::OnEnabledScreen() {
    // With no argument the struct's own defaults hold: a single line, 860 by 60, without a limit.
    ArgumentDialogCommonInputField wanted;
    if (auto* given = argument<ArgumentDialogCommonInputField>()) wanted = *given;
    const TextManager& texts = TextManager::instance();
    textTitle->setText(texts.getOr(wanted.KeyTitle, ""));
    textBody->setText(texts.getOr(wanted.KeyBody, ""));
    inputField->content = wanted.ContentType == wanted.DECIMAL_NUMBER ? InputField::Content::Decimal
                                                                      : InputField::Content::Any;
    inputField->isMultiline = wanted.LineType == wanted.MULTI_LINE_NEWLINE;
    // Several lines begin at the top, where they would touch the frame.
    inputField->padding.top = inputField->isMultiline ? 20 : inputField->padding.bottom;
    inputField->mostUnits = std::max(0, wanted.CharacterLimit);
    inputField->placeholder =
        wanted.PlaceholderText.empty() ? "Enter text..." : wanted.PlaceholderText;
    inputField->object().setSize({wanted.InputFieldWidth, wanted.InputFieldHeight});
    inputField->setText(wanted.InitialString);
    disableNoInput = wanted.DisableNoInput;
    // The setText above may have judged the button by the previous disableNoInput, so it is judged
    // again now that the new one is set.
    checkInput();

    buttonClose->onFirstClick(shown(), [this] { OnBackKey(); });
    buttonCancel->onFirstClick(shown(), [this] { OnBackKey(); });
    buttonOk->onFirstClick(
        shown(), [this] { answer({DialogCommonInputFieldResultEvent::OK, inputField->text()}); });
    inputField->focus();
}

void DialogCommonInputField::checkInput() {
    buttonOk->setInteractable(!disableNoInput || !inputField->text().empty());
}

char32_t DialogCommonInputField::ValidateInput(const std::string&, size_t, char32_t addedChar) {
    // U+3042 comes back unchanged, while U+1F600 lies above 0xFFFF and comes back as 0.
    return addedChar > 0xFFFF ? 0 : addedChar;
}

void DialogCommonInputField::answer(const DialogCommonInputFieldResultEvent& event) {
    publish(event);
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogInputField);
}

}  // namespace game
