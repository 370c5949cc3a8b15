/*
 * Opens other players' cards and follows what blocking, unblocking and the way to the chat change
 * elsewhere: in the pool's block list, the list screen, the chat's lines and its list of partners.
 * The card's button blocks or unblocks depending on the present state, and only blocking asks
 * first. Dialogs lie above one another here, so settle() is told which one should be in front.
 */
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatManager.h"
#include "social/guild/GuildWorld.h"
#include "social/players/ScreenChatBlockList.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char *kCard = ScreenName::DialogToInteract,
                     *kList = ScreenName::ScreenChatBlockList;

struct PlayerCard : GuildWorld {
    // Sends the request that a tap on a player would, and waits until her card is in front.
    void openCard(const std::string& uid) {
        NetworkManager::Instance().SendGetInteractUserData(uid);
        settle(kCard);
    }
    void openList() {
        screens.AddDialog(kList);
        settle(kList);
    }
    std::string blockButton() const { return textOf("button_ToBlock/label"); }
};

TEST_F(PlayerCard, ShowsHerAndBlocksOnlyWhenConfirmed) {
    // For a player who can't be found no card may open, even after a second.
    NetworkManager::Instance().SendGetInteractUserData("u9");
    pilot.play(1);
    EXPECT_FALSE(shows(kCard));

    openCard("u200012");
    EXPECT_EQ(textOf("txt_Power"), "1,234,567");
    EXPECT_EQ(textOf("txt_GroupName"), "全国市長連合協議会");
    calls();
    pilot.tap("button_ToBlock");
    answer("button_Type5_No");
    settle(kCard);
    EXPECT_THAT(calls(), IsEmpty());

    server->next("ok", "chat/blacklist_add");
    pilot.tap("button_ToBlock");
    answer("button_Type5_Yes");
    // A failed block closes the card as well, but must not enter her in the block list.
    acceptError(ScreenName::Initialize);
    EXPECT_FALSE(pool.getChatBlackListUser("u200012"));

    openCard("u200010");
    EXPECT_EQ(textOf("txt_GroupName"), "");
    // The answer names nobody, so the client itself has to add her to its list.
    server->rewrite("chat/blacklist_add", [](const auto&, const auto&) { return "{}"; });
    pilot.tap("button_ToBlock");
    answer("button_Type5_Yes");
    settle(ScreenName::Initialize);
    EXPECT_THAT(pool.getChatBlockUserUIDList(), ElementsAre("u200010"));
}

TEST_F(PlayerCard, UnblocksFromTheListWhichACardDoesntNarrow) {
    become("chatty");
    // The card's reply tells of one player only. The list opened afterwards must still count all
    // three.
    openCard("u200001");
    pilot.tap("DialogToInteract/button_OK");
    server->next("ok", "city/friendship_info");
    screens.AddDialog(kList);
    acceptError(kList);
    EXPECT_THAT(textOf("mTextNothing"), HasSubstr("読み込めません"));
    pilot.tap("buttonOK");
    pilot.play(0.5);
    openList();
    EXPECT_EQ(textOf("text_ListCount"), "ブロック中：3人");

    pilot.tap("btn_Kakunin");
    server->next("ok", "chat/blacklist_remove");
    pilot.tap("button_ToBlock");
    // Tapped without settling, as the next check looks for a message that must not appear in the
    // 0.6 s after the error.
    pilot.tap("DialogNetworkError/button_Type1_OK");
    pilot.play(0.6);
    EXPECT_FALSE(shows(ScreenName::TextMessageCommon));
    EXPECT_EQ(blockButton(), "ブロックを解除");

    pilot.tap("button_ToBlock");
    waitFor("the message", [&] { return shows(ScreenName::TextMessageCommon); });
    settle(kCard);
    EXPECT_EQ(blockButton(), "ブロックする");
    EXPECT_EQ(textOf("text_ListCount"), "ブロック中：2人");
}

TEST_F(PlayerCard, LeadsToTheChatFromUnderTheGuildsDialogs) {
    become("guild");
    enterTown();
    open();
    pilot.tap("Button_SubmitList");
    // The first three taps accept the first request; the other three open the next one and go from
    // her card to the chat, out from under the guild's dialogs.
    for (const char* button :
         {"DialogGuildSubmitList/DetailButton", "mButtonLeft", "button_Type4_Yes",
          "DialogGuildSubmitList/DetailButton", "mButtonContact", "button_ToChat"}) {
        pilot.tap(button);
    }
    settle(ScreenName::Chat);
    EXPECT_THAT(textOf("textPartner"), HasSubstr("ソラマメ"));
    EXPECT_TRUE(pool.getGuildJoined());

    openCard("u200002");
    pilot.tap("button_ToChat");
    settle(ScreenName::Chat);
    EXPECT_THAT(textOf("textPartner"), HasSubstr("こはる"));
}

TEST_F(PlayerCard, TakesHerLinesAndHerRowOutOfTheChatAndBringsThemBack) {
    become("chatty");
    enterTown();
    pilot.play(3);
    screens.ChangeScreen(ScreenName::Chat,
                         ScreenChatOpenParam{CHATCHANNELTAB::PERSONAL, "*u200003"});
    settle(ScreenName::Chat);
    ChatManager& chat = ChatManager::Instance();
    // A read time later than any line could have leaves nothing unread in these rooms.
    for (const char* room : {"*u200001", "*u200002", "*u200003"})
        ChatManager::SaveLatestTimeAtRoom(room, INT64_MAX);
    // A reference, so it follows the view as lines are taken out and brought back.
    const auto& lines = chat.currentMessageAllView()[ChatManager::CHAT_CHANNEL_PERSONAL];
    openCard("u200003");
    pilot.tap("button_ToBlock");
    answer("button_Type5_Yes");
    pilot.play(4);
    ASSERT_EQ(lines.size(), 1);
    // Of the conversation only the player's own line remains.
    EXPECT_EQ(lines[0]->uid, pool.getPlayerID());

    ASSERT_TRUE(shows("viewPersonalSelect"));
    auto& partners = *pilot.find("personalSelectList")->get<QmrListViewBase>();
    EXPECT_EQ(partners.getCellDataCount(), 2);
    // The list follows without anything unread, too.
    for (const char* room : {"world", "3001"}) ChatManager::SaveLatestTimeAtRoom(room, INT64_MAX);
    chat.newMessage = {};
    openCard("u200003");
    // She is blocked now, so the same button unblocks, without a question. Her line and her row
    // come back.
    pilot.tap("button_ToBlock");
    pilot.play(4);
    EXPECT_EQ(partners.getCellDataCount(), 3);
    EXPECT_EQ(lines.size(), 2);

    // The block list above it keeps its rows, though one of them has just written.
    chat.handle(text('*', pool.getChatBlockUserUIDList().back(), '\0', 1, '\0', '+'));
    pilot.tap("DialogToInteract/button_OK");
    openList();
    pilot.tap("btn_Kakunin");
    pilot.tap("button_ToBlock");
    pilot.play(2);
    EXPECT_EQ(textOf("text_ListCount"), "ブロック中：2人");
}

}  // namespace
