/*
 * Declares the chat screen, which switches between three chat panels and a list of partners. What
 * shows follows from two fields together: the selected tab and, within the personal tab, whether a
 * partner's chat is open. The partner list is shown from a stored copy of room names, which is
 * compared with the manager's to tell when a new fetch is needed.
 */
#pragma once

#include <string>
#include <vector>

#include "common/widgets/HomeHeader.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatPersonalSelectList.h"
#include "social/chat/CityChatViewBase.h"

namespace game {

// The world's, the guild's and the personal chats, a tab each. The last begins with the list of
// partners.
class ScreenChat : public ScreenBase {
public:
    using CHATCHANNELTAB = game::CHATCHANNELTAB;

    void Initialize() override { togglegroup->Initialize(1); }
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void onDisable() override;

    void ChangeTabScreen(CHATCHANNELTAB tab, bool topersonalchat);
    Routine<> ChangeTabScreenGuild();
    void ChangeChannelPersonal(bool select);
    // Changes no tab. It empties the bag in which tellOfNoGuild starts its dialog.
    void goToWorldChannel(bool /*select*/) { mDialogMultipurposeEventdisposable.clear(); }

private:
    // What follows the fetch of the partners.
    enum TabChangeMode {
        // The screen is opening: ScreenInitialize follows and picks the tab from the parameters.
        TABCHANGEMODE_SCREEN,
        // The personal tab is open and goes on to its list.
        TABCHANGEMODE_PERSONALLIST,
        // The personal tab goes straight on to the chat with selectchatid.
        TABCHANGEMODE_PERSONALCHAT
    };
    Routine<> sendGetPersonalChatInfo(TabChangeMode mode);
    Routine<bool> fetchStranger(std::function<void()> show);
    void OnGetPersonalChatInfoComplete(TabChangeMode mode);
    // An empty list differs from the manager's as soon as there is any room, so the next visit to
    // the list fetches again.
    void OnGetPersonalChatInfoError() { nameList_GettedUserData.clear(); }
    void ScreenInitialize();
    void choosePartner(const std::string& room);
    static Routine<> lookForGuild();
    void tellOfNoGuild();
    void leaveLostGuild();
    void showPanel(int channel);
    void showMarkers();
    bool isListCurrent() const;
    bool isTalking() const {  // with one partner
        // Both are needed, for the flag keeps its value when the player goes on to another tab.
        return selecttab == CHATCHANNELTAB::PERSONAL && isChannelPersonal_Selected;
    }
    std::array<CityChatViewBase*, 3> panels() const {
        return {citychat_world, citychat_guild, citychat_personal};
    }

    CustomButton *buttonback, *buttonchannelworld, *buttonchannelguild, *buttonchannelpersonal,
        *buttonblock;
    Object *chatbtnmarker_world, *chatbtnmarker_guild, *chatbtnmarker_personal;
    CustomToggleGroup* togglegroup;
    Object *chatview_sendui, *viewPersonalSelect, *partnerBar;
    CityChatViewBase *citychat_world, *citychat_guild, *citychat_personal;
    ChatPersonalSelectListScript* personalSelectList;
    Label* textPartner;
    HomeHeader* header;
    WIDGETS(buttonback, buttonchannelworld, buttonchannelguild, buttonchannelpersonal, buttonblock,
            chatbtnmarker_world, chatbtnmarker_guild, chatbtnmarker_personal, togglegroup,
            chatview_sendui, viewPersonalSelect, partnerBar, citychat_world, citychat_guild,
            citychat_personal, personalSelectList, textPartner, header)

    CHATCHANNELTAB selecttab = CHATCHANNELTAB::WORLD;
    bool isChannelPersonal_Selected = false;  // a partner's chat shows, not the list
    // The partner's room, not a uid; choosePartner sets it along with the title, and
    // ChangeChannelPersonal opens it.
    std::string selectchatid;
    std::vector<std::string> nameList_GettedUserData;  // the rooms that were fetched for
    size_t mFetchedRooms = 0;  // also if that failed; with more, somebody new has written
    Bag mDialogMultipurposeEventdisposable;
};

}  // namespace game
