/*
 * Has the player log in to a network, keeps that account, and asks the server for the town linked
 * to it. UpdateView() repeats only the request, with the account kept. After a good reply it
 * publishes the network, closes, and opens a closing message.
 */
#include "startup/account/DialogSNSRenkeiTakeOver.h"

#include "base/device/MakeUUID.h"
#include "base/settings/LocalFolders.h"
#include "net/singleRPCrequest.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "startup/title/DialogWayToStartChoice.h"

namespace game {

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
    // Forgets the account with its token. Until the next login, UpdateView() then has nothing to
    // send.
    mAccount.reset();
}

void DialogSNSRenkeiTakeOver::UpdateView() {
    mWork.clear();
    start(mWork, sendTakeOver());
}

Routine<> DialogSNSRenkeiTakeOver::takeOver(RENEKITYPE network) {
    // A failed login leaves this empty, also after an earlier good one, and sendTakeOver() ends at
    // once.
    mAccount = co_await logInTo(network);
    renkeitype = network;
    co_await sendTakeOver();
}

Routine<> DialogSNSRenkeiTakeOver::sendTakeOver() {
    if (!mAccount) co_return;
    std::string device = MakeUUID::LoadUniqueID();
    // An ID already saved is preferred. If neither way yields one, the player is told that the
    // storage is full, and the session stays untouched.
    if (device.empty()) device = MakeUUID::GetTakeOverID();
    if (device.empty()) {
        co_await ask("DIALOG_STORAGEFULL", {LocalFolders::freeMegabytes()});
        co_return;
    }
    singleRPCrequest::ClearSession(device);
    Reply reply = co_await callAbout(*mAccount, NetworkManager::callSNSTakeOver);
    if (!reply) co_return;
    publish(DialogWayToStartChoiceEvent{renkeitype});
    close();
    ScreenManager::Instance().AddDialog(ScreenName::DialogMultipurpose,
                                        DialogMultipurposeParam("DIALOG_DATATAKEOVERFINISH"));
}

}  // namespace game
