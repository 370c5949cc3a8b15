/*
 * Asks the player to confirm an action and reports a yes to the caller's callback. The three
 * Excute methods choose the question and fill in its words from screenInformation;
 * CreateMultiDialog then starts confirm, which waits for the answer and passes it to
 * DialogEventReceive.
 */
#include "shell/dialogs/ConfirmDialogBase.h"

#include "shell/dialogs/Ask.h"

namespace game {

ScreenInformation ConfirmDialogBase::GetInformation(BattleType type, ExcuteType excute,
                                                    std::string thema, std::string title,
                                                    std::string function, int enableCount,
                                                    std::string item, int itemCount, int paying,
                                                    int payingitem, Button* button,
                                                    std::vector<std::any> params) {
    // Filled by position: the order must stay that of ScreenInformation's members. Neighbours of
    // one type, such as itemCount, paying and payingitem, could change places without the compiler
    // noticing.
    return {type,        excute,           std::move(thema), std::move(title), std::move(function),
            enableCount, std::move(item),  itemCount,        paying,           payingitem,
            button,      std::move(params)};
}

void ConfirmDialogBase::ExcuteFreeFunction(Button* button, ExcuteType type, Callback callback) {
    const ScreenInformation& s = screenInformation;
    // The words fill the placeholders in order, which is why the function's name is given twice.
    // They are copied now, so later changes to screenInformation don't reach an open question.
    CreateMultiDialog("DIALOG_FREE_CONFIRM", button, type, std::move(callback),
                      {s.FunctionName, s.FunctionName, std::to_string(s.ExcutEnableCount)});
}

void ConfirmDialogBase::ExcutePayingFunction(Button* button, ExcuteType type, Callback callback) {
    const ScreenInformation& s = screenInformation;
    CreateMultiDialog("DIALOG_CONFIRM_STONE", button, type, std::move(callback),
                      {std::to_string(s.PayingValue), s.FunctionName});
}

void ConfirmDialogBase::ExcuteUseItemFunction(Button* button, ExcuteType type, Callback callback) {
    const ScreenInformation& s = screenInformation;
    CreateMultiDialog("DIALOG_CONFIRM_ITEM", button, type, std::move(callback),
                      {s.ItemName, std::to_string(s.PayingItem), s.FunctionName});
}

void ConfirmDialogBase::CreateMultiDialog(const std::string& DialogName, Button* owner,
                                          ExcuteType type, Callback callback,
                                          std::vector<std::string> replacements) {
    start(DialogMultipurposeEventdisposable,
          confirm(DialogName, owner, type, std::move(callback), std::move(replacements)));
}

// Text, callback and words are taken by value because the routine goes on after CreateMultiDialog
// has returned, when references to its arguments would dangle.
Routine<> ConfirmDialogBase::confirm(std::string dialog, Ref<Button> owner, ExcuteType type,
                                     Callback callback, std::vector<std::string> replacements) {
    int answer = co_await ask(std::move(dialog), std::move(replacements));
    // With any other answer, or a dialog that went away unanswered, the callback isn't called at
    // all.
    if (answer == YES) DialogEventReceive(YES, owner.get(), type, callback);
}

void ConfirmDialogBase::DialogEventReceive(int selectButton, Button*, ExcuteType type,
                                           const Callback& callback) {
    if (selectButton != YES) return;
    // The number follows the type the caller passed, not the question asked: ExcutePayingFunction
    // with CRYSTAL ends in callback(0, 1), with ITEM in callback(0, 2).
    int value = type == ExcuteType::ITEM                                  ? 2
                : type == ExcuteType::FREE || type == ExcuteType::CRYSTAL ? 1
                                                                          : 0;
    callback(0, value);
}

}  // namespace game
