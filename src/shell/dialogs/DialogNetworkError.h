#pragma once

#include <optional>
#include <string>
#include <vector>

#include "shell/screens/ScreenBase.h"

namespace game {

// What went wrong with a call or a download.
struct DialogNetworkErrorParam {
    enum NETWORKERRORDIALOGTYPE {
        DIALOGTYPE_OK = 1,
        DIALOGTYPE_RETRYCLOSE,
        DIALOGTYPE_TOTITLE,
        DIALOGTYPE_RETRYTOTITLE,
        DIALOGTYPE_TOUPDATE,
    };

    int errorcode = 0;                          // the row of the table of error dialogs
    std::string title;                          // for the "{0}" of its title
    std::optional<std::string> basemessage;     // for the "{0}" of its message
    std::string cause;                          // the call, which the answer gives back
    std::vector<std::string> replaceStrings{};  // for "{1}" and on
    bool canBeClosed = false;  // she can go on without it, so that nothing leads to the title
};

struct DialogNetworkErrorResultEvent {
    static constexpr int SELECTBUTTON_OK = 0, SELECTBUTTON_NORETRY = 0, SELECTBUTTON_RETRY = 1,
                         SELECTBUTTON_TOTITLE = 2, SELECTBUTTON_TOSTORE = 3;

    int selectButton = SELECTBUTTON_OK;
    std::string cause;
};

// Tells of a failed exchange with the server and asks how to go on. Only its buttons answer.
class DialogNetworkError : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;

    void selectButtonClose() { answer(DialogNetworkErrorResultEvent::SELECTBUTTON_OK); }
    void selectButtonRetry() { answer(DialogNetworkErrorResultEvent::SELECTBUTTON_RETRY); }
    void selectButtonToTitle() { answer(DialogNetworkErrorResultEvent::SELECTBUTTON_TOTITLE); }
    void selectButtonToStore() { answer(DialogNetworkErrorResultEvent::SELECTBUTTON_TOSTORE); }

private:
    struct TypeButton {
        CustomButton* DialogNetworkError::* button;
        int type;
        void (DialogNetworkError::*select)();
    };
    static const TypeButton kTypeButtons[7];

    void LoadDialogData();
    Routine<> LoadTextData(std::string filePath, DialogNetworkErrorParam param);
    void showTexts(const std::string& title, const std::string& message, int type);
    void answer(int selectButton);

    Object *transform_Window, *image_TitleBack;
    Label *text_Title, *text_MainMassage;
    CustomButton *button_Type1_OK, *button_Type2_Retry, *button_Type2_Close, *button_Type3_ToTitle,
        *button_Type4_Retry, *button_Type4_ToTitle, *button_Type5_Update;
    WIDGETS(transform_Window, image_TitleBack, text_Title, text_MainMassage, button_Type1_OK,
            button_Type2_Retry, button_Type2_Close, button_Type3_ToTitle, button_Type4_Retry,
            button_Type4_ToTitle, button_Type5_Update)

    float mLaidOutHeight = 0;  // for rows that don't say theirs
};

}  // namespace game
