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

void DialogSNSRenkeiTakeOver::OnDisableScreen() {
    mWork.clear();
    mAccount.reset();
}

void DialogSNSRenkeiTakeOver::UpdateView() {
    mWork.clear();
    start(mWork, sendTakeOver());
}

Routine<> DialogSNSRenkeiTakeOver::takeOver(RENEKITYPE network) {
    mAccount = co_await logInTo(network);
    renkeitype = network;
    co_await sendTakeOver();
}

Routine<> DialogSNSRenkeiTakeOver::sendTakeOver() {
    if (!mAccount) co_return;
    singleRPCrequest::ClearSession(deviceId());
    Reply reply = co_await callAbout(*mAccount, NetworkManager::callSNSTakeOver);
    if (!reply) co_return;
    publish(DialogWayToStartChoiceEvent{renkeitype});
    close();
    ScreenManager::Instance().AddDialog(ScreenName::DialogMultipurpose,
                                        DialogMultipurposeParam("DIALOG_DATATAKEOVERFINISH"));
}

}  // namespace game
