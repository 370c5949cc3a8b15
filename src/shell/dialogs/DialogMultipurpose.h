#pragma once

#include <memory>
#include <string>
#include <vector>

#include "shell/screens/ScreenBase.h"

namespace game {

// Which row of the table of dialogs is to be shown, and what fills its "{0}", "{1}" and so on.
struct DialogMultipurposeParam {
    enum DIALOGTYPE {
        DIALOGTYPE_OK = 1,
        DIALOGTYPE_DECIDEBACK,
        DIALOGTYPE_DECIDEOKBACK_RED,
        DIALOGTYPE_YESNO,
        DIALOGTYPE_YESNO_RED,
        DIALOGTYPE_CHARGECANCEL,
    };

    explicit DialogMultipurposeParam(std::string id, std::vector<std::string> replaces = {});

    std::string dialogID;
    std::vector<std::string> replaceStrings;
    // Its answer carries this number. Held by nobody once the dialog is gone, answered or not.
    std::shared_ptr<const int> request;
};

// The player's choice in a dialog. Who has asked takes only the answer with the own request's
// number; dialogs of other kinds that answer with this event give 0. See Ask.h.
struct DialogMultipurposeResultEvent {
    static constexpr int SELECTBUTTON_YES = 1, SELECTBUTTON_NO = 0;
    static constexpr int SELECTBUTTON_1_OPEN = 1, SELECTBUTTON_10_OPEN = 2,
                         SELECTBUTTON_ALL_OPEN = 3;
    static constexpr int SELECTBUTTON_COMBINE = 1, SELECTBUTTON_CHANGEMONEY = 2;

    int selectButton = SELECTBUTTON_NO;
    int request = 0;
};

// The message box: a title, a message and one or two buttons, all from a row of a table.
class DialogMultipurpose : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override { selectButton0(); }
    void OnDisableScreen() override { Argument.reset(); }

    void selectButton0() { answer(DialogMultipurposeResultEvent::SELECTBUTTON_NO); }
    void selectButton1() { answer(DialogMultipurposeResultEvent::SELECTBUTTON_YES); }

private:
    struct TypeButton {
        CustomButton* DialogMultipurpose::* button;
        int type, answer;
    };
    static const TypeButton kTypeButtons[11];

    void LoadDialogData();
    Routine<> LoadTextData(std::string filePath, DialogMultipurposeParam param);
    void showButtons(int type);
    void answer(int selectButton);

    Object* transform_Window;
    Label *text_Title, *text_MainMassage;
    CustomButton *button_OutView, *button_Close, *button_Type1_OK, *button_Type2_Decide,
        *button_Type2_Back, *button_Type3_Decide, *button_Type3_Back, *button_Type4_Yes,
        *button_Type4_No, *button_Type5_Yes, *button_Type5_No, *button_Type6_Charge,
        *button_Type6_Cancel;
    WIDGETS(transform_Window, text_Title, text_MainMassage, button_OutView, button_Close,
            button_Type1_OK, button_Type2_Decide, button_Type2_Back, button_Type3_Decide,
            button_Type3_Back, button_Type4_Yes, button_Type4_No, button_Type5_Yes, button_Type5_No,
            button_Type6_Charge, button_Type6_Cancel)

    float mLaidOutHeight = 0;  // for rows that don't say theirs
};

}  // namespace game
