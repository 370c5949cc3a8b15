/*
 * Sends one request per push of the button and hands the answer to createCB(), which logs an error
 * or shows the uid. The request waits as a routine, so onUpdate() can go on renumbering the
 * button.
 */
#include "devtools/scripts/class2.h"

#include "base/device/MakeUUID.h"
#include "engine/core/Log.h"
#include "engine/layout/Bind.h"
#include "records/replies/PlayerRecords.h"

namespace game {

void class2::onBuilt(Object&) {
    Binder binder(object());
    binder.bind("TextAnimate", textAnimate);
    binder.bind("ButtonStartRPC", startButton);
    startButton->onClick(life(), [this] { buttonPUSH(); });
}

void class2::onUpdate(const Tick&) {
    startButton->label()->setText("@" + std::to_string(++count));
}

Routine<> class2::request() {
    createCB(co_await gamerpcext::RequestRPC(
        "sample/create", {singleRPCrequest::hwuuid, "0", "1", "A"}, MakeUUID::MakeUniqueID()));
}

void class2::createCB(const data::tinyresponse& response) {
    if (const data::jsonerror& error = response.error; error.code != 0) {
        // The code alone doesn't decide: a timeout that carries a message is logged with that
        // message.
        bool isLate = error.code == singleRPCrequest::kTimedOut && error.message.empty();
        return logWarning("sample/create: error ", error.code, " ",
                          isLate ? "no answer in time" : error.message);
    }
    // An answer without a player leaves the label as it was.
    if (!response.result || !response.result->pc) return;
    textAnimate->setText(response.result->pc->uid);
    logInfo("sample/create: ", textAnimate->text());
}

}  // namespace game
