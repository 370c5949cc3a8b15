/*
 * Runs the chat screen with its world, guild and personal tabs. Opening it first fetches the
 * partners' profiles and, if need be, the guild; only then does ScreenInitialize bind the buttons
 * and choose a tab. Every change of tab goes through ChangeTabScreen, which ends in showPanel or
 * starts another fetch that ends in ChangeChannelPersonal. News from the chat arrives as events,
 * which renew the markers, the partner list and the check for a lost guild.
 */
#include "social/chat/ScreenChat.h"

#include <algorithm>

#include "net/KeepFresh.h"
#include "pool/core/PoolEvents.h"
#include "pool/player/GuildQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "social/chat/ChatAcquaintances.h"
#include "social/guild/ScreenGuild.h"
#include "social/players/ScreenChatBlockList.h"
#include "startup/menu/ScreenFooter.h"

namespace game {

using enum CHATCHANNELTAB;

void ScreenChat::OnEnabledScreen() {
    ScreenFooter::selectMenu(FooterEvent::CHAT);
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    header->SetHidden();
    // Until ScreenInitialize picks the real tab, this keeps the previous showing's tab from
    // counting as open.
    selecttab = WORLD;
    // Now, for the fetch forgets her if nothing has been said yet.
    if (const auto* openparam = argument<ScreenChatOpenParam>()) choosePartner(openparam->chatId);
    start(shown(), sendGetPersonalChatInfo(TABCHANGEMODE_SCREEN));
}

Routine<> ScreenChat::sendGetPersonalChatInfo(TabChangeMode mode) {
    // The room list is taken before the wait, so a room that turns up meanwhile makes it differ
    // from the manager's and isListCurrent false.
    nameList_GettedUserData = ChatManager::Instance().getParsonalRoomNameAll();
    mFetchedRooms = nameList_GettedUserData.size();
    // A failure only empties the list, and the tab opens all the same. mFetchedRooms keeps its
    // count, so the same rooms do not set off another fetch with each piece of news.
    if (!co_await fetchAcquaintances()) OnGetPersonalChatInfoError();
    const auto* openparam = argument<ScreenChatOpenParam>();
    // ScreenInitialize decides by the pooled guild state, so that has to be up to date before it
    // runs.
    if (mode == TABCHANGEMODE_SCREEN && openparam && openparam->openchannneltab == GUILD)
        co_await lookForGuild();
    OnGetPersonalChatInfoComplete(mode);
}

// Somebody new has written while she looks at her partners.
Routine<bool> ScreenChat::fetchStranger(std::function<void()> show) {
    if (!co_await fetchAcquaintances(false)) co_return false;
    co_await whenQuiet(this, std::move(show));
    co_return true;
}

void ScreenChat::OnGetPersonalChatInfoComplete(TabChangeMode mode) {
    if (mode == TABCHANGEMODE_SCREEN) return ScreenInitialize();
    ChangeChannelPersonal(mode == TABCHANGEMODE_PERSONALCHAT);
}

void ScreenChat::ScreenInitialize() {
    const auto* openparam = argument<ScreenChatOpenParam>();
    CHATCHANNELTAB tab = openparam ? openparam->openchannneltab : WORLD;
    if (tab == GUILD && !poolOf<GuildQueries>().getGuildJoined()) {
        tellOfNoGuild();
        tab = WORLD;
    }
    header->Initialize(shown());
    for (CityChatViewBase* panel : panels()) panel->OnEnabledInitialize(shown());
    // With the tab already set, ChangeTabScreen takes this as a stay in the personal tab and can
    // skip a second fetch.
    if (tab == PERSONAL) selecttab = tab;  // its partners have just been fetched
    // The parameters can be read here without a check, because the tab is PERSONAL only if they
    // were given.
    ChangeTabScreen(tab, tab == PERSONAL && !openparam->chatId.empty());

    buttonback->onClick(shown(), [this] { OnBackKey(); });
    buttonchannelworld->onClick(shown(), [this] { ChangeTabScreen(WORLD, false); });
    buttonchannelguild->onClick(shown(), [this] { start(shown(), ChangeTabScreenGuild()); });
    buttonchannelpersonal->onClick(shown(), [this] { ChangeTabScreen(PERSONAL, false); });
    buttonblock->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::ScreenChatBlockList); });
    receive<ChatPersonalSelectEvent>(shown(), [this](const auto& event) {
        choosePartner(event.chatId);
        ChangeTabScreen(PERSONAL, true);
    });
    auto showNews = [this] {
        showMarkers();
        leaveLostGuild();
        if (!viewPersonalSelect->isActiveSelf()) return;
        const auto rooms = ChatManager::Instance().getParsonalRoomNameAll();
        if (areAcquaintancesPooled()) {  // the block list may be about to show them, too
            mFetchedRooms = rooms.size();
            personalSelectList->DataListUpdate(nameList_GettedUserData = rooms);
        } else if (rooms.size() > mFetchedRooms) {
            // The count is stored before the request, so each new room asks once. After a fetch
            // for 3 rooms, a fourth triggers one and sets 4, and further lines from that room
            // trigger none.
            mFetchedRooms = rooms.size();
            wantNews(NetworkManager::callChatGetInteractUser);
        }
    };
    keepFresh(*this, NetworkManager::callChatGetInteractUser,
              [this, showNews] { return fetchStranger(showNews); });
    receive<ChatTabMarkerUpdateEvent>(shown(), [this](auto) { showMarkers(); });
    receive<ScreenChatBlockListUpdateEvent>(shown(), [this, showNews](auto) {
        // Nobody stays in a talk with somebody whom she has just blocked.
        if (isTalking() && poolOf<GuildQueries>().getChatBlackListUser(selectchatid))
            ChangeTabScreen(PERSONAL, false);
        showNews();
    });
    // The footer is also told when the last marker goes off, and of the player's own lines.
    receive<FooterEvent>(shown(), [showNews](const FooterEvent& event) {
        if (event.id == FooterEvent::CHAT) showNews();
    });
    header->SetView();
}

// The name comes from the pooled profile, else from the list's row, and without either the bar
// shows the general title of the personal tab.
void ScreenChat::choosePartner(const std::string& room) {
    selectchatid = room;
    auto partner =
        poolOf<GuildQueries>().getInteractUserData(ChatManager::getParsonalUIDByRoomName(room));
    // The list still knows her when somebody else's card has been opened above it.
    const auto& listed = personalSelectList->cellData;
    auto row = std::ranges::find(listed, room, &ChatPersonalSelectCellData::chatID);
    std::string name = partner ? partner->pc.name : row != listed.end() ? row->name : "";
    const TextManager& texts = TextManager::instance();
    textPartner->setText(name.empty() ? texts.Get("CHAT_TAB_PERSONAL")
                                      : formatText(texts.Get("CHAT_WITH_V"), {name}));
}

void ScreenChat::tellOfNoGuild() {
    if (SceneManager::Instance().CheckLoading()) return;  // on her way to the title
    start(mDialogMultipurposeEventdisposable, ask("DIALOG_CHAT_GUILD_NOJOIN"));
}

void ScreenChat::ChangeTabScreen(CHATCHANNELTAB tab, bool topersonalchat) {
    // The exchange stores the new tab and yields the old, which decides below whether the personal
    // tab was already open.
    bool wasPersonal = std::exchange(selecttab, tab) == PERSONAL;
    int channel = static_cast<int>(tab);
    togglegroup->SetToggleOn(channel);
    if (tab != PERSONAL) {
        viewPersonalSelect->setActive(false);
        // Opening the channel counts as reading it, so the mark goes off at once instead of at the
        // manager's next refresh.
        ChatManager::Instance().newMessage[channel] = false;
        showPanel(channel);
    } else if (wasPersonal && (topersonalchat || isListCurrent())) {
        // Reached only from within the personal tab. Going to a chat needs no fetch; going back to
        // the list does, unless the list is still current.
        ChangeChannelPersonal(topersonalchat);
    } else {
        // All panels are hidden while the fetch runs. OnGetPersonalChatInfoComplete then opens the
        // list or the chat, according to the mode passed here.
        showPanel(CityChatViewBase::kNoTab);
        start(shown(), sendGetPersonalChatInfo(topersonalchat ? TABCHANGEMODE_PERSONALCHAT
                                                              : TABCHANGEMODE_PERSONALLIST));
    }
    showMarkers();
    ChatManager::Instance().CheckFooterMarker();
}

// Not after a player's card, which narrows the pooled profiles, nor when somebody new has written.
bool ScreenChat::isListCurrent() const {
    return nameList_GettedUserData == ChatManager::Instance().getParsonalRoomNameAll() &&
           areAcquaintancesPooled();
}

// Others may have let her in since she last heard of it. An expulsion is told with any call.
Routine<> ScreenChat::lookForGuild() {
    if (!poolOf<GuildQueries>().getGuildJoined()) co_await ScreenGuild::fetchHome();
}

Routine<> ScreenChat::ChangeTabScreenGuild() {
    co_await lookForGuild();
    if (poolOf<GuildQueries>().getGuildJoined()) co_return ChangeTabScreen(GUILD, false);
    tellOfNoGuild();
    // The tab has not changed, so the toggle is put back on the one that still shows.
    togglegroup->SetToggleOn(static_cast<int>(selecttab));
}

void ScreenChat::leaveLostGuild() {
    if (selecttab != GUILD || ChatManager::Instance().hasRoom(ChatManager::CHAT_CHANNEL_GUILD))
        return;
    tellOfNoGuild();
    // This also changes selecttab, so later news finds another tab open and the notice is not
    // repeated.
    ChangeTabScreen(WORLD, false);
}

void ScreenChat::ChangeChannelPersonal(bool select) {
    constexpr int kChannel = ChatManager::CHAT_CHANNEL_PERSONAL;
    isChannelPersonal_Selected = select;
    viewPersonalSelect->setActive(!select);
    if (!select) {
        showPanel(CityChatViewBase::kNoTab);
        return personalSelectList->DataListUpdate(nameList_GettedUserData);
    }
    ChatManager& chat = ChatManager::Instance();
    // The room is changed first because showPanel makes the panel read the channel's lines
    // straight away.
    chat.ChangeRoom(kChannel, selectchatid);
    showPanel(kChannel);
    // Worked out anew rather than cleared, since other partners may still have unread lines. It
    // must follow showPanel, which marks the channel as viewed; before that the chosen room could
    // still count as unread.
    chat.newMessage[kChannel] = chat.CheckPersonalChatNewMark();
    chat.CheckFooterMarker();
}

// Only the channel whose lines show counts as viewed.
void ScreenChat::showPanel(int channel) {
    chatview_sendui->setActive(channel != CityChatViewBase::kNoTab);
    partnerBar->setActive(channel == ChatManager::CHAT_CHANNEL_PERSONAL);
    for (CityChatViewBase* panel : panels()) {
        panel->object().setActive(panel->chatChannel == channel);
        // Told to the hidden panels too, because each passes on to ChatManager whether its own
        // channel is viewed.
        panel->SetChannelTab(channel);
        if (panel->chatChannel == channel) panel->RefreshView();
    }
}

void ScreenChat::showMarkers() {
    // The names bind by position, so they must follow the channel numbers: world, guild, personal.
    auto [isWorld, isGuild, isPersonal] = ChatManager::Instance().newMessage;
    chatbtnmarker_world->setActive(isWorld);
    chatbtnmarker_guild->setActive(isGuild);
    chatbtnmarker_personal->setActive(isPersonal);
}

void ScreenChat::OnBackKey() {
    // From a talk, back leads to the list of partners first, and only from there or another tab to
    // the home screen.
    if (isTalking()) return ChangeTabScreen(PERSONAL, false);
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

void ScreenChat::onDisable() {
    if (!ChatManager::HasInstance()) return;  // the game ends
    // Otherwise the last channel would still count as viewed, and lines arriving on other screens
    // would be saved as read.
    for (int channel = 0; channel < ChatManager::kChannels; ++channel)
        ChatManager::Instance().SetViewingChannel(false, channel);
}

}  // namespace game
