/*
 * Shows another player's card from data that was fetched before the dialog opened, and lets her be
 * talked to, blocked or unblocked. OnEnabledScreen() looks the player up in the pool by the uid in
 * its argument and keeps her in userdata, which the other methods use unchecked. Blocking and
 * unblocking tell the server first, then amend the pool, fetch the acquaintances again and
 * announce the change, so listeners find the new state when the event arrives.
 */
#include "social/players/DialogToInteract.h"

#include "base/addresses/AppDefine.h"
#include "net/Call.h"
#include "net/InteractSettingParam.h"
#include "pool/player/GuildQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "social/chat/ChatAcquaintances.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatManager.h"
#include "social/players/Introduction.h"
#include "social/players/ScreenChatBlockList.h"

namespace game {

void DialogToInteract::OnEnabledScreen() {
    const auto& pool = poolOf<GuildQueries>();
    const auto* wanted = argument<InteractSettingParam>();
    userdata = wanted ? pool.getInteractUserData(wanted->uid) : nullptr;
    // With no argument, or nobody known by that uid, the card closes itself. The base class isn't
    // enabled and no button gets a handler, so nothing can reach the missing data.
    if (!userdata || userdata->pc.uid.empty()) {
        start(shown(), OnBackKeyWait());
        return;
    }
    ClosableDialog::OnEnabledScreen();
    button_OutView->setInteractable(false);
    button_ToChat->onClick(shown(), [this] { OnToChat(); });
    button_ToBlock->onClick(shown(), [this] { start(shown(), OnToBlock()); });
    showBlock();

    const data::pcrec& player = userdata->pc;
    txt_PlayerName->setText(player.name);
    txt_Level->setText(TextManager::instance().GetConbineText("PLAYER_RANK_V", {player.level}));
    txt_Power->setText(TextManager::longToStringComma(player.allpower));
    txt_GroupName->setText(userdata->union_.name);
    showIntroduction(*txt_Introduce, player.introduce);
    img_icon->UpdateContentByPath(AppDefine::GetResourceURL_VessamorIconByAssetID(
        pool.getInteractUserFavoriteVessamorIconAssetID(userdata.get())));
}

Routine<> DialogToInteract::OnBackKeyWait() {
    // Lets OnEnabledScreen() return before the dialog closes.
    co_await frames(1);
    close();
}

void DialogToInteract::showBlock() {
    // Read from the pool each time, so amendChatBlock() has to come first. The caption offers the
    // opposite of the present state, and OnToBlock() relies on the same flag.
    isBlock = poolOf<GuildQueries>().getChatBlackListUser(userdata->pc.uid);
    button_ToBlock->setText(
        TextManager::instance().Get(isBlock ? "BTNNAMETOBLOCKOFF" : "BTNNAMETOBLOCKON"));
}

void DialogToInteract::OnToChat() {
    // The room's name is taken while userdata is surely there; after close() only locals are used.
    std::string room = ChatManager::getParsonalRoomNameByUID(userdata->pc.uid);
    ScreenManager& screens = ScreenManager::Instance();
    close();
    if (screens.CheckSameLastScreen(ScreenName::Chat)) {
        screens.RemoveScreen(ScreenName::ScreenChatBlockList);  // it would lie over the talk
        publish(ChatPersonalSelectEvent{room});
    } else {
        screens.ChangeScreen(ScreenName::Chat, ScreenChatOpenParam{CHATCHANNELTAB::PERSONAL, room});
    }
}

Routine<> DialogToInteract::OnToBlock() {
    // Lifting a block needs no confirmation and leaves the card open, whereas blocking asks first
    // and closes it.
    if (isBlock) co_return co_await underLock(SendBlockOFF());
    bool isSure = co_await ask("DIALOG_CHAT_BLOCKCONFIRM");
    if (!isSure) co_return;
    co_await underLock(SendBlockON());
    close();
}

Routine<> DialogToInteract::SendBlockON() {
    Reply reply = co_await NetworkManager::callChatBlockON(userdata->pc.uid);
    if (!reply) co_return;
    poolOf<GuildQueries>().amendChatBlock(userdata->pc.uid, true);
    co_await fetchAcquaintances();
    // The chat fills anew, without her lines.
    ChatManager::Instance().ResetMessageAll();
    // Follows the reset, so that the rooms are there again before the block list is told to
    // update.
    ChatManager::Instance().TestEnsureRoomAll();
    publish(ScreenChatBlockListUpdateEvent());
}

Routine<> DialogToInteract::SendBlockOFF() {
    Reply reply = co_await NetworkManager::callChatBlockOFF(userdata->pc.uid);
    if (!reply) co_return;
    poolOf<GuildQueries>().amendChatBlock(userdata->pc.uid, false);
    co_await fetchAcquaintances();
    showTextMessage({TextManager::instance().Get("TEXTMESSAGEBLOCKOFF"), true});
    ChatManager::Instance().TestEnsureRoomAll();
    publish(ScreenChatBlockListUpdateEvent());
    // The card stays open, so its button must change from unblocking to blocking.
    showBlock();
}

}  // namespace game
