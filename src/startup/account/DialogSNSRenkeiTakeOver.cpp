#include "startup/account/DialogSNSRenkeiTakeOver.h"

#include "base/device/MakeUUID.h"
#include "net/singleRPCrequest.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "startup/title/DialogWayToStartChoice.h"

namespace game {
namespace {

// The same for every attempt: the answer to one that went well may have been lost. It is kept only
// when a town has come, or the next start would find a player here.
std::string deviceId() {
    std::string kept = MakeUUID::LoadUniqueID();
    if (!kept.empty()) return kept;
    return singleRPCrequest::hwuuid.empty() ? MakeUUID::MakeUniqueID() : singleRPCrequest::hwuuid;
}

}  // namespace

void DialogSNSRenkeiTakeOver::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    button_Twitter->onClick(shown(), [this] {
        mWork.clear();
        start(mWork, takeOver(RENEKITYPE_TWITTER));
    });
    button_Line->onClick(shown(), [this] {
        mWork.clear();
        start(mWork, takeOver(RENEKITYPE_LINE));
    });
}

Routine<> DialogSNSRenkeiTakeOver::takeOver(RENEKITYPE network) {
    auto account = co_await logInTo(network);
    if (!account) co_return;
    singleRPCrequest::ClearSession(deviceId());
    Reply reply = co_await callAbout(*account, NetworkManager::callSNSTakeOver);
    if (!reply) co_return;
    publish(DialogWayToStartChoiceEvent{network});
    close();
    ScreenManager::Instance().AddDialog(ScreenName::DialogMultipurpose,
                                        DialogMultipurposeParam("DIALOG_DATATAKEOVERFINISH"));
}

}  // namespace game
