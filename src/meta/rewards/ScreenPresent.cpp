/*
 * Runs the present box, whose three tabs are filled together from the pool by RefreshViewAll().
 * Enabling the screen connects the buttons and fetches the list. A receipt from a row, a receipt
 * of a whole list and a fresh reply lead back to RefreshViewAll() too. A change of tab calls no
 * server and just switches the three views.
 */
#include "meta/rewards/ScreenPresent.h"

#include "common/dialogs/HomeViewUpdateEvent.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/player/MarkerQueries.h"
#include "shell/lists/RefillInPlace.h"

namespace game {

using enum PresentQueries::PRESENTTAB;

void ScreenPresent::Initialize() {
    togglegroup->Initialize(0);
    ChangeTabScreen(PRESENT_TAB_UKETORI);
}

void ScreenPresent::OnEnabledScreen() {
    closeWith({buttonOKButton, buttonCloseButton}, buttonOutViewClose);
    for (auto [button, tab] : {std::pair(buttonIkkatuUketori, PRESENT_TAB_UKETORI),
                               {buttonIkkatuMessage, PRESENT_TAB_MESSAGE}}) {
        // Tied to shown(), where the rows use life() for their own receipts.
        button->onClick(shown(), [this, tab] { start(shown(), sendIkkatuUketori(tab)); });
    }
    for (auto [button, tab] : {std::pair(button_Tab_Uketori, PRESENT_TAB_UKETORI),
                               {button_Tab_Message, PRESENT_TAB_MESSAGE},
                               {button_Tab_Rireki, PRESENT_TAB_RIREKI}}) {
        button->onClick(shown(), [this, tab] { ChangeTabScreen(tab); });
    }
    receive<ScreenPresentRefreshViewEvent>(shown(), [this](const auto&) { RefreshViewAll(); });
    start(shown(), fetchLists());
    // Of what comes while the box is empty, only the server's marker tells.
    const auto& pool = poolOf<PresentQueries>();
    // True when the marker is set but neither list has anything to receive. One message that can
    // be received is enough to make it false, and then no news is asked for.
    auto isPresentMissing = [&pool] {
        return poolOf<MarkerQueries>().isPresentMarker() && !pool.isCanReceivePresentList() &&
               !pool.isCanReceiveMessageList();
    };
    follow(shown(), isPresentMissing, [](bool isMissing) {
        if (isMissing) wantNews(NetworkManager::callPresentGetList);
    });
    keepFresh(*this, NetworkManager::callPresentGetList, [this](const auto&) {
        // UpdateList() goes to the top of its list, so a plain RefreshViewAll() would lose the
        // player's place in the history.
        refillInPlace(*listscriptRireki, [this] { RefreshViewAll(); });
    });
}

Routine<> ScreenPresent::fetchLists() {
    co_await call(NetworkManager::callPresentGetList);
    // Runs after a failed call as well, so the tabs then show what the pool already has.
    RefreshViewAll();
}

void ScreenPresent::ChangeTabScreen(PRESENTTAB tab) {
    // Depends on the order of the enum: a value above PRESENT_TAB_MESSAGE is ignored and the
    // current view stays.
    if (tab > PRESENT_TAB_MESSAGE) return;
    ViewBaseUketori->setActive(tab == PRESENT_TAB_UKETORI);
    ViewBaseMessage->setActive(tab == PRESENT_TAB_MESSAGE);
    ViewBaseRireki->setActive(tab == PRESENT_TAB_RIREKI);
}

void ScreenPresent::RefreshViewAll() {
    const auto& pool = poolOf<PresentQueries>();
    listscriptUketori->UpdateList(pool.getPresentBox_PresentListALL());
    listscriptRireki->UpdateList(pool.getPresentBox_RirekiListALL());
    listscriptMessage->UpdateList(pool.getPresentBox_MessageListALL());
    // The button and its marker change together, so neither shows while the tab has nothing to
    // receive.
    for (Object* offer : {&buttonIkkatuUketori->object(), mMarker_Uketori})
        offer->setActive(pool.isCanReceivePresentList());
    for (Object* offer : {&buttonIkkatuMessage->object(), mMarker_Message})
        offer->setActive(pool.isCanReceiveMessageList());
    publish(HomeViewUpdateEvent{});
}

Routine<> ScreenPresent::sendIkkatuUketori(PRESENTTAB ikkatumode) {
    // Any tab but PRESENT_TAB_UKETORI asks for all messages; the two buttons pass just these two
    // tabs.
    Reply reply = co_await call(ikkatumode == PRESENT_TAB_UKETORI
                                    ? NetworkManager::callPresentListReceiveAll
                                    : NetworkManager::callMessageListReceiveAll);
    if (reply) showReceipt(*reply, true);
    RefreshViewAll();
}

}  // namespace game
