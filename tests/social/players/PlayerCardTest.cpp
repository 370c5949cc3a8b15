#include "social/chat/ChatEvents.h"
#include "social/guild/GuildWorld.h"
#include "social/players/ScreenChatBlockList.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char *kCard = ScreenName::DialogToInteract,
                     *kList = ScreenName::ScreenChatBlockList;

struct PlayerCard : GuildWorld {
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
    acceptError(ScreenName::Initialize);
    EXPECT_FALSE(pool.getChatBlackListUser("u200012"));

    openCard("u200010");
    EXPECT_EQ(textOf("txt_GroupName"), "");
    pilot.tap("button_ToBlock");
    answer("button_Type5_Yes");
    settle(ScreenName::Initialize);
    EXPECT_THAT(pool.getChatBlockUserUIDList(), ElementsAre("u200010"));
}

TEST_F(PlayerCard, UnblocksFromTheListWhichACardDoesntNarrow) {
    become("chatty");
    openCard("u200001");
    pilot.tap("DialogToInteract/button_OK");
    server->next("ok", "city/friendship_info");
    screens.AddDialog(kList);
    acceptError(kList);
    EXPECT_THAT(textOf("mTextNothing"), testing::HasSubstr("読み込めません"));
    pilot.tap("buttonOK");
    pilot.play(0.5);
    openList();
    EXPECT_EQ(textOf("text_ListCount"), "ブロック中：3人");

    pilot.tap("btn_Kakunin");
    server->next("ok", "chat/blacklist_remove");
    pilot.tap("button_ToBlock");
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

// It keeps what it was opened with.
struct ChatStandIn : ScreenBase {
    std::string room() const { return argument<ScreenChatOpenParam>()->chatId; }
};

TEST_F(PlayerCard, LeadsToTheChatFromUnderTheGuildsDialogs) {
    addScreen<ChatStandIn>(ScreenName::Chat, "<Screen use='Page'/>");
    become("guild");
    open();
    pilot.tap("Button_SubmitList");
    for (const char* button :
         {"DialogGuildSubmitList/DetailButton", "mButtonLeft", "button_Type4_Yes",
          "DialogGuildSubmitList/DetailButton", "mButtonContact", "button_ToChat"}) {
        pilot.tap(button);
    }
    settle(ScreenName::Chat);
    EXPECT_EQ(screens.GetScreen<ChatStandIn>(ScreenName::Chat)->room(), "*u200007");
    EXPECT_TRUE(pool.getGuildJoined());

    Texts chosen;
    receive<ChatPersonalSelectEvent>(bag,
                                     [&](const auto& event) { chosen.push_back(event.chatId); });
    openCard("u200002");
    pilot.tap("button_ToChat");
    settle(ScreenName::Chat);
    EXPECT_THAT(chosen, ElementsAre("*u200002"));
}

}  // namespace
