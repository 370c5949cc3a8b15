/*
 * Shows the message box and suspends until its request object is gone, which marks the end of the
 * dialog however it came about.
 */
#include "shell/dialogs/Ask.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

Routine<int> ask(std::string dialogId, Words words) {
    std::weak_ptr<const int> open;
    int number = 0, answer = 0;
    Bag waiting;
    {
        DialogMultipurposeParam param(std::move(dialogId), std::move(words.list));
        open = param.request;
        number = *param.request;
        receive<DialogMultipurposeResultEvent>(waiting, [&](const auto& event) {
            // Results of other questions arrive here as well and are told apart by their number.
            if (event.request == number) answer = event.selectButton;
        });
        ScreenManager::Instance().AddDialog(ScreenName::DialogMultipurpose, std::move(param));
    }
    co_await until([&] { return open.expired(); });
    co_return answer;
}

}  // namespace game
