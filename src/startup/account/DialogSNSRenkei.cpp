/*
 * Links the town to a Twitter or LINE account, or removes the link. A tap ends the routine before
 * it and starts rendou(), which looks up the present link, asks the player, and goes on to
 * sendJoin() or disjoin(). Both call the server, and only after a good reply write the change into
 * the pool and redraw from there. The pool is thus what the pictures and the next question go by.
 */
#include "startup/account/DialogSNSRenkei.h"

#include "net/Call.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/PlayerRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

std::string linkedId(RENEKITYPE network) {
    const auto& pool = poolOf<PlayerQueries>();
    // An empty ID means that there is no link. Every network but LINE is looked up as Twitter.
    return network == RENEKITYPE_LINE ? pool.getJoinedLineID() : pool.getJoinedTwitterID();
}

std::string nameOf(RENEKITYPE network) {
    return TextManager::instance().Get(network == RENEKITYPE_LINE ? "LINE" : "TWITTER");
}

// What a good answer means. Not every server names the links in it.
void noteLink(const std::string& account, bool isLinked) {
    auto& slots = poolOf<PoolCore>().getPoolResult().gamedata;
    if (!slots) slots.emplace();
    // The link needs a slot to stand in, so one is made if the pool has none.
    if (slots->empty()) slots->push_back(std::make_shared<data::gamedata_slotspec>());
    // Erased from every slot before it is added, so linking again leaves no duplicate:
    // "twitter:1001" in two slots ends up in the first alone.
    for (const auto& slot : *slots) std::erase(slot->hwsns, account);
    if (isLinked) slots->front()->hwsns.push_back(account);
    poolOf<PoolCore>().poolChanged();
}

}  // namespace

void DialogSNSRenkei::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    button_Twitter->onClick(shown(), [this] { OnTwitterRendou(); });
    button_Line->onClick(shown(), [this] { OnLineRendou(); });
    UpdateView();
}

void DialogSNSRenkei::begin(RENEKITYPE network) {
    mWork.clear();
    start(mWork, rendou(network));
}

void DialogSNSRenkei::UpdateView() {
    bool isTwitter = !linkedId(RENEKITYPE_TWITTER).empty();
    bool isLine = !linkedId(RENEKITYPE_LINE).empty();
    image_Joined_Twitter->setActive(isTwitter);
    image_NoJoin_Twitter->setActive(!isTwitter);
    image_Joined_Line->setActive(isLine);
    image_NoJoin_Line->setActive(!isLine);
}

Routine<> DialogSNSRenkei::rendou(RENEKITYPE network) {
    // Read once, before the question, so that what is done fits what was asked even if the pool
    // changes while the player decides.
    bool isLinked = !linkedId(network).empty();
    const char* question = isLinked                     ? "DIALOG_ACCOUNTRENKEI_JOINDELETECONFIRM"
                           : network == RENEKITYPE_LINE ? "DIALOG_LINERENKEI"
                                                        : "DIALOG_TWITTERRENKEI";
    bool isSure = co_await ask(question);
    if (!isSure) co_return;
    Routine<> change = isLinked ? disjoin(network) : sendJoin(network);
    co_await std::move(change);
}

Routine<> DialogSNSRenkei::sendJoin(RENEKITYPE network) {
    auto account = co_await logInTo(network);
    if (!account) co_return;
    Reply reply = co_await callAbout(*account, NetworkManager::callSNSJoin);
    if (!reply) co_return;
    noteLink(account->id, true);
    UpdateView();
    co_await ask("DIALOG_ACCOUNTRENKEI_SUCCESS", {nameOf(network)});
}

Routine<> DialogSNSRenkei::disjoin(RENEKITYPE network) {
    // No login is needed to take a link back; the ID from the pool is enough. It is kept over the
    // call, because noteLink() must know what to erase.
    const std::string account = linkedId(network);
    Reply reply = co_await call(NetworkManager::callSNSJoinDelete, account);
    if (!reply) co_return;
    noteLink(account, false);
    UpdateView();
    co_await ask("DIALOG_ACCOUNTRENKEI_JOINDELETECOMPLETE", {nameOf(network)});
}

}  // namespace game
