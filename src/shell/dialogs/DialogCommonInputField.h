#pragma once

#include <string>

#include "engine/ui/InputField.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// What is asked for, and how the entry looks.
struct ArgumentDialogCommonInputField {
    enum { STANDARD = 0, DECIMAL_NUMBER = 3 };                                // ContentType
    enum { SINGLE_LINE = 0, MULTI_LINE_SUBMIT = 1, MULTI_LINE_NEWLINE = 2 };  // LineType

    std::string KeyTitle, KeyBody;  // text ids
    std::string InitialString;
    int ContentType = STANDARD;
    int LineType = SINGLE_LINE;
    float InputFieldWidth = 860, InputFieldHeight = 60;
    int CharacterLimit = 0;  // in UTF-16 units; 0: none
    std::string PlaceholderText;
    bool DisableNoInput = false;  // nothing can't be confirmed
};

struct DialogCommonInputFieldResultEvent {
    enum ResultType { CANCEL, OK } Result = CANCEL;
    std::string Body;
};

// Lets the player enter a text.
class DialogCommonInputField : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override { answer({}); }
    bool AllowsInstantAdv() const override { return false; }  // it would take what she types

    void checkInput();
    // 0 for what lies beyond the Basic Multilingual Plane, emoji among it: the servers can't keep
    // it.
    static char32_t ValidateInput(const std::string& text, size_t charIndex, char32_t addedChar);

private:
    void answer(const DialogCommonInputFieldResultEvent& event);

    CustomButton *buttonClose, *buttonCancel, *buttonOk;
    Label *textTitle, *textBody;
    InputField* inputField;
    WIDGETS(buttonClose, buttonCancel, buttonOk, textTitle, textBody, inputField)
    bool disableNoInput = false;
};

}  // namespace game
