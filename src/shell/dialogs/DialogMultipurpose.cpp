/*
 * Fills a message box from a row of a text table and publishes which button was tapped. Enabling
 * the screen hides the typed buttons, binds each to its answer and starts the search for the row
 * that the argument names; the type in that row then decides which buttons show. Those buttons,
 * the close button, the area outside and the back key all end in answer, which sends the choice
 * with the request's number, so that an asker can tell its own answer from others.
 */
#include "shell/dialogs/DialogMultipurpose.h"

#include <stdexcept>

#include "base/Connected.h"
#include "base/formats/TextFormat.h"
#include "base/formats/TextTable.h"
#include "shell/dialogs/DialogRow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/TutorialGuide.h"

namespace game {
namespace {

constexpr const char* kFormationQuestion = "DIALOG_OSUSUMEHENSEICONFIRM";

}  // namespace

DialogMultipurposeParam::DialogMultipurposeParam(std::string id, std::vector<std::string> replaces)
    : dialogID(std::move(id)), replaceStrings(std::move(replaces)) {
    // The first param made from an id gets 1, so 0 stays free for answers that belong to no
    // request. Copies of a param share the pointer and thus the number.
    static int count = 0;
    request = std::make_shared<const int>(++count);
}

// Ties a button to the type that shows it and the answer it gives: type 4 shows Yes with 1 and No
// with 0. The header fixes the length at 11, so another entry needs a change there too.
const DialogMultipurpose::TypeButton DialogMultipurpose::kTypeButtons[] = {
    {&DialogMultipurpose::button_Type1_OK, DialogMultipurposeParam::DIALOGTYPE_OK, 0},
    {&DialogMultipurpose::button_Type2_Decide, DialogMultipurposeParam::DIALOGTYPE_DECIDEBACK, 1},
    {&DialogMultipurpose::button_Type2_Back, DialogMultipurposeParam::DIALOGTYPE_DECIDEBACK, 0},
    {&DialogMultipurpose::button_Type3_Decide, DialogMultipurposeParam::DIALOGTYPE_DECIDEOKBACK_RED,
     1},
    {&DialogMultipurpose::button_Type3_Back, DialogMultipurposeParam::DIALOGTYPE_DECIDEOKBACK_RED,
     0},
    {&DialogMultipurpose::button_Type4_Yes, DialogMultipurposeParam::DIALOGTYPE_YESNO, 1},
    {&DialogMultipurpose::button_Type4_No, DialogMultipurposeParam::DIALOGTYPE_YESNO, 0},
    {&DialogMultipurpose::button_Type5_Yes, DialogMultipurposeParam::DIALOGTYPE_YESNO_RED, 1},
    {&DialogMultipurpose::button_Type5_No, DialogMultipurposeParam::DIALOGTYPE_YESNO_RED, 0},
    {&DialogMultipurpose::button_Type6_Charge, DialogMultipurposeParam::DIALOGTYPE_CHARGECANCEL, 1},
    {&DialogMultipurpose::button_Type6_Cancel, DialogMultipurposeParam::DIALOGTYPE_CHARGECANCEL, 0},
};

void DialogMultipurpose::Initialize() {
    // Taken before a row can change the height, as LoadTextData falls back on it.
    mLaidOutHeight = transform_Window->size().y;
}

void DialogMultipurpose::OnEnabledScreen() {
    text_Title->setText("");
    text_MainMassage->setText("");
    button_OutView->onFirstClick(shown(), [this] { selectButton0(); });
    button_Close->onFirstClick(shown(), [this] { selectButton0(); });
    for (const TypeButton& choice : kTypeButtons) {
        CustomButton& button = *(this->*choice.button);
        button.object().setActive(false);
        button.onFirstClick(shown(), [this, value = choice.answer] { answer(value); });
    }
    auto* param = argument<DialogMultipurposeParam>();
    bool isFormation = param && param->dialogID == kFormationQuestion;
    // LoadDialogData doesn't wait for the row, so the text may still be missing when the guide is
    // started after it.
    if (isFormation) Connected<TutorialGuide>::get().TutorialReady_HenseiConfirm();
    LoadDialogData();
    if (isFormation) Connected<TutorialGuide>::get().TutorialStart_HenseiConfirm();
}

void DialogMultipurpose::LoadDialogData() {
    auto* param = argument<DialogMultipurposeParam>();
    // The routine gets its own copy of the param, which outlasts its waits even when
    // OnDisableScreen resets the argument meanwhile.
    if (param) start(shown(), LoadTextData(dialogTable("Texts/DialogText"), *param));
}

Routine<> DialogMultipurpose::LoadTextData(std::string filePath, DialogMultipurposeParam param) {
    auto row = co_await findDialogRow(std::move(filePath), param.dialogID);
    // Without a sound row, the player sees the id and has a way on.
    text_MainMassage->setText(param.dialogID);
    showButtons(DialogMultipurposeParam::DIALOGTYPE_OK);
    if (row.empty()) {
        throw std::runtime_error("DialogMultipurpose LoadDialogData failed. dialogID not found" +
                                 param.dialogID);
    }
    // Both throw on a row that is too short or a field that is no number. They come before the
    // window is touched, so that the id and the OK button set above stay. Once at(4) has passed,
    // [1] and [2] exist as well.
    int type = wholeNumber(row.at(3)), height = wholeNumber(row.at(4));
    // A height of 240 is taken as it is; 0 brings back the laid-out one, which an earlier row may
    // have changed.
    transform_Window->setHeight(height > 0 ? static_cast<float>(height) : mLaidOutHeight);
    text_Title->setText(row[1]);
    text_MainMassage->setText(replaceInOrder(withLineFeeds(row[2]), param.replaceStrings));
    showButtons(type);
}

void DialogMultipurpose::showButtons(int type) {
    bool hasButtons = false;
    for (const TypeButton& choice : kTypeButtons) {
        (this->*choice.button)->object().setActive(choice.type == type);
        // A type that no entry has, such as 9, hides all the typed buttons and leaves this false.
        hasButtons |= choice.type == type;
    }
    // Without a button of its own, a tap beside the window closes it, too.
    button_OutView->setInteractable(!hasButtons);
}

void DialogMultipurpose::answer(int selectButton) {
    // OnDisableScreen resets the argument, so the number has to be read before the screen is
    // removed.
    auto* param = argument<DialogMultipurposeParam>();
    // First the answer, so that a question that follows from it comes right after this one.
    publish(DialogMultipurposeResultEvent{selectButton, param ? *param->request : 0});
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogMultipurpose);
}

}  // namespace game
