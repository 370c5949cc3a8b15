/*
 * Tells the player of a failed call by its error code and publishes how to go on. Enabling the
 * screen blanks it and binds the buttons, then a routine looks up the row for the code, fills its
 * placeholders and settles which buttons show. showTexts sets title, message and buttons together,
 * for the blank start, the finished row and the fallback alike. The buttons end in answer, which
 * gives back the choice along with the cause from the argument.
 */
#include "shell/dialogs/DialogNetworkError.h"

#include <stdexcept>

#include "base/formats/TextFormat.h"
#include "base/formats/TextTable.h"
#include "engine/core/Log.h"
#include "shell/dialogs/DialogRow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

const DialogNetworkError::TypeButton DialogNetworkError::kTypeButtons[] = {
    {&DialogNetworkError::button_Type1_OK, 1, &DialogNetworkError::selectButtonClose},
    {&DialogNetworkError::button_Type2_Retry, 2, &DialogNetworkError::selectButtonRetry},
    {&DialogNetworkError::button_Type2_Close, 2, &DialogNetworkError::selectButtonClose},
    {&DialogNetworkError::button_Type3_ToTitle, 3, &DialogNetworkError::selectButtonToTitle},
    {&DialogNetworkError::button_Type4_Retry, 4, &DialogNetworkError::selectButtonRetry},
    {&DialogNetworkError::button_Type4_ToTitle, 4, &DialogNetworkError::selectButtonToTitle},
    {&DialogNetworkError::button_Type5_Update, 5, &DialogNetworkError::selectButtonToStore},
};

void DialogNetworkError::Initialize() {
    mLaidOutHeight = transform_Window->size().y;
}

void DialogNetworkError::OnEnabledScreen() {
    // Type 0 has no entry in kTypeButtons, so all of its buttons stay hidden until the row has
    // come.
    showTexts("", "", 0);
    for (const TypeButton& choice : kTypeButtons) {
        (this->*choice.button)->onFirstClick(shown(), [this, select = choice.select] {
            (this->*select)();
        });
    }
    LoadDialogData();
}

void DialogNetworkError::LoadDialogData() {
    auto* param = argument<DialogNetworkErrorParam>();
    // Without an argument the lookup still runs, for code 0, so that the dialog isn't left without
    // a button.
    start(shown(), LoadTextData(dialogTable("Texts/NetworkErrorDialogText"),
                                param ? *param : DialogNetworkErrorParam{}));
}

Routine<> DialogNetworkError::LoadTextData(std::string filePath, DialogNetworkErrorParam param) {
    // The path is copied here, since the second lookup may need it and moves it away.
    auto row = co_await findDialogRow(filePath, std::to_string(param.errorcode));
    // An optional that holds nothing compares unequal, so row 8 steps in only for a message that
    // was given.
    if (param.basemessage == "") {  // a server may refuse without a word
        auto connection = co_await findDialogRow(std::move(filePath), "8");
        // Brings a missing or short row to four fields, so that [2] and [3] can be read and are
        // empty at worst.
        connection.resize(4);
        if (param.title.empty()) param.title = connection[2];
        param.basemessage = connection[3];
    }
    // Made outside the try, because the fallback in the catch shows it too.
    std::string base = withLineFeeds(param.basemessage.value_or(""));
    try {
        if (row.empty()) throw std::runtime_error("there is no such row");
        int type = wholeNumber(row.at(4)), height = wholeNumber(row.at(5));
        // A type without buttons would leave the player with no way on, so it is sent to the
        // fallback and its OK button.
        if (type < 1 || type > 5) throw std::runtime_error("there is no such type");
        bool leadsToTitle = type == DialogNetworkErrorParam::DIALOGTYPE_TOTITLE ||
                            type == DialogNetworkErrorParam::DIALOGTYPE_RETRYTOTITLE;
        // With canBeClosed, types 3 and 4 both become 2, Retry and Close; types 1, 2 and 5 stay as
        // they are.
        if (param.canBeClosed && leadsToTitle)
            type = DialogNetworkErrorParam::DIALOGTYPE_RETRYCLOSE;
        std::string message = withLineFeeds(row[3]);
        if (param.basemessage) message = replaceInOrder(std::move(message), {base});
        // Counting starts at 1, as "{0}" belongs to the base message: replaceStrings[0] fills
        // "{1}".
        message = replaceInOrder(std::move(message), param.replaceStrings, 1);
        transform_Window->setHeight(height > 0 ? static_cast<float>(height) : mLaidOutHeight);
        showTexts(replaceInOrder(row[2], {param.title}), message, type);
    } catch (const std::exception& e) {
        // The player learns what the server has to say, and can go on.
        logError("error dialog ", param.errorcode, ": ", e.what());
        showTexts(param.title, base, DialogNetworkErrorParam::DIALOGTYPE_OK);
    }
}

void DialogNetworkError::showTexts(const std::string& title, const std::string& message, int type) {
    image_TitleBack->setActive(!title.empty());
    text_Title->setText(title);
    text_MainMassage->setText(message);
    for (const TypeButton& choice : kTypeButtons) {
        (this->*choice.button)->object().setActive(choice.type == type);
    }
}

void DialogNetworkError::answer(int selectButton) {
    auto* param = argument<DialogNetworkErrorParam>();
    publish(DialogNetworkErrorResultEvent{selectButton, param ? param->cause : ""});
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogNetworkError);
}

}  // namespace game
