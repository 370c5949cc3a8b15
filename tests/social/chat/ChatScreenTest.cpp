/*
 * Plays the chat screen as a user would, against the sample server, and compares the labels,
 * badges and typed text that show. A test first comes as a ready-made player, then opens the
 * screen, and from there mixes taps with lines put straight into the ChatManager and with faults
 * queued at the server. The manager outlives the screen, so some checks go on after leaving it.
 * Pauses of a second or more follow most actions, so that answers and redrawing can catch up
 * before labels are read.
 */
#include <SDL_keycode.h>

#include "records/replies/GuildRecords.h"
#include "records/replies/PlayerRecords.h"
#include "shell/dialogs/Ask.h"
#include "social/chat/ScreenChat.h"
#include "social/chat/Visitor.h"
#include "startup/HomeWorld.h"

namespace {

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

struct Chat : HomeWorld {
    void comeAs(const char* player) {
        server->play(player);
        logIn();
        // With 0 as the time last seen, the world's lines count as unread. It has to be set before
        // the town is entered, as the tests look at the badges from then on.
        ChatManager::SaveLatestTimeAtRoom("world", 0);
        enterTown();
        pilot.play(3);
    }
    void open(std::any argument = {}) {
        screens.ChangeScreen(ScreenName::Chat, std::move(argument));
        // Waits for the row with the input field, not just for the screen, because the tests type
        // right afterwards.
        waitFor("the chat", [&] { return shows("chatview_sendui"); });
        pilot.play(1.1);
    }
    void tap(const std::string& name) {
        pilot.tap(name);
        pilot.play(1.2);
    }
    void write(const std::string& words) {
        pilot.tap("inputfield");
        pilot.type(words);
        tap("buttonsend");
    }
    // The labels of that name which show, from the top.
    Texts read(const char* name = "txt_main") const {
        // Keyed by height with the greatest first, which gives the order from top to bottom. Two
        // labels at exactly the same height would leave one entry.
        std::map<float, std::string, std::greater<>> byHeight;
        for (auto* label : pilot.find(ScreenName::Chat)->findAll<Label>(true)) {
            if (label->object().name == name)
                byHeight[label->object().worldPosition().y] = label->text();
        }
        Texts texts;
        for (const auto& [y, words] : byHeight) texts.push_back(words);
        return texts;
    }
    std::string typed() const { return pilot.find("inputfield")->get<InputField>()->text(); }
    long asked(const char* method) const { return std::ranges::count(server->asked(), method); }
    ChatManager& chat = ChatManager::Instance();
};

TEST_F(Chat, PostsWhatIsTypedAndShowsItWhenItComesBack) {
    comeAs("member");
    EXPECT_THAT(chat.newMessage, ElementsAre(true, true, false));
    open();
    EXPECT_EQ(asked("city/friendship_info"), 0);
    EXPECT_FALSE(shows("chatbtnmarker_world"));
    EXPECT_TRUE(shows("chatbtnmarker_guild"));

    tap("buttonsend");
    pilot.tap("inputfield");
    pilot.type("1,2,🌸<size=9>3");
    // Renaming her between typing and sending shows that the line goes out under the name she has
    // at that moment.
    ASSERT_TRUE(result(call(NetworkManager::callPlayerNameChange, "a,b")));
    tap("buttonsend");
    // Commas also separate the fields of a line sent to the server, yet those in the text survive.
    // The emoji is dropped, the tag stays plain text, and the comma in her name comes back as a
    // full-width one.
    EXPECT_EQ(read().back(), "1,2,<size=9>3");
    EXPECT_EQ(read("txt_name").back(), "a，b");
    EXPECT_TRUE(shows("chatview_my"));
    EXPECT_EQ(typed(), "");

    tap("buttonchannelguild");
    pilot.tap("inputfield");
    for (const char* words : {"みなさん", "みんなへ"}) {
        pilot.type(words);
        // The field isn't tapped again in the second round, so Return must send the line and leave
        // the field ready for typing.
        pilot.press(SDLK_RETURN);
        pilot.play(1.2);
        EXPECT_EQ(read().back(), words);
    }
    // Under a dialog, the field's keys do nothing.
    pilot.type("まだ");
    auto question = start(chat.life(), ask("DIALOG_GUILDEXILE", {"みずたまり"}));
    waitFor("the question", [&] { return isInFront(ScreenName::DialogMultipurpose); });
    pilot.press(SDLK_RETURN);
    EXPECT_EQ(typed(), "まだ");
    pilot.press(SDLK_ESCAPE);
    waitFor("the chat", [&] { return question->isDone(); });
    EXPECT_EQ(typed(), "まだ");
    EXPECT_TRUE(isInFront(ScreenName::Chat));
    EXPECT_THAT(read("txt_name"), Contains("お知らせ"));
    EXPECT_EQ(asked("misc/chat_now"), 1);
    EXPECT_FALSE(chat.hasNewMessage());

    // Away from the screen, nothing counts as seen but her own words.
    tap("buttonback");
    ASSERT_TRUE(chat.SendMessageEx("あとで", 1));
    pilot.play(1.2);
    EXPECT_FALSE(chat.hasNewMessage());
    // Somebody else's line, with a time far ahead so that it is newer than what she has seen in
    // the room. It lights the guild's badge, which her own line before it didn't.
    chat.InsertMessage({pool.getGuildId(), "u200001", "みずたまり", int64_t{1} << 41, 0, "はい"},
                       1);
    pilot.play(1.2);
    EXPECT_TRUE(shows("ScreenFooter/cautionMenu"));
    EXPECT_THAT(chat.newMessage, ElementsAre(false, true, false));
    EXPECT_THAT(complaints, ElementsAre());
}

TEST_F(Chat, TheGuildsTabFollowsWhatOthersDoWithHer) {
    comeAs("member");
    open(ScreenChatOpenParam{CHATCHANNELTAB::GUILD});
    ASSERT_TRUE(shows("citychat_guild"));
    // From here on the server reports no guild of hers. The next answer must move her from the
    // guild's tab to the world's and tell her so in a dialog.
    server->rewrite("misc/chat_now",
                    [](const auto&, const auto&) { return R"({"union": {"our": []}})"; });
    result(call(NetworkManager::callChatNow));
    EXPECT_TRUE(shows("citychat_world"));
    tap("DialogMultipurpose/button_Type1_OK");

    // Back among them, she learns it when she looks.
    tap("buttonchannelguild");
    EXPECT_TRUE(shows("citychat_guild"));
    tap("buttonchannelworld");
    tap("buttonchannelguild");
    EXPECT_TRUE(shows("citychat_guild"));
    EXPECT_EQ(asked("union/home"), 1) << "a member needs no answer for that";
}

TEST_F(Chat, ALostConnectionSaysSoKeepsTheTextAndComesBackWithNoLineTwice) {
    comeAs("before_rank");
    open(ScreenChatOpenParam{CHATCHANNELTAB::GUILD});
    tap("DialogMultipurpose/button_Type1_OK");
    Texts before = read();
    size_t count = chat.currentMessageAllView()[0].size();

    // The faults are queued first and the drop comes last, so the two refusals wait for the
    // attempts to reconnect.
    server->next("chat_refused", "", 2);
    server->next("chat_dropped");
    double lostAt = Engine::get().time();
    pilot.play(5);
    EXPECT_THAT(read("txt_name"), ElementsAre("接続エラー"));
    write("まだ");
    EXPECT_EQ(typed(), "まだ");
    publish(ChatPersonalSelectEvent{"*u200001"});
    pilot.play(0.2);
    EXPECT_THAT(textOf("textNoLines"), testing::HasSubstr("つながりません"));
    tap("buttonchannelpersonal");
    EXPECT_THAT(pilot.find("noPartners")->find<Label>()->text(),
                testing::HasSubstr("つながりません"));
    tap("buttonchannelworld");
    EXPECT_EQ(asked("misc/chat_now"), 0);
    waitFor("the chat", [&] { return chat.isConnected(); }, 30);
    // Two refused attempts make three waits, which add up to 2 + 7 + 12 = 21 seconds, give or take
    // one.
    EXPECT_NEAR(Engine::get().time() - lostAt, 2 + 7 + 12, 1);
    pilot.play(2);
    // The server recounts its lines after a reconnection. Both what shows and the stored count
    // must be as before, or a repeat was taken for a new line.
    EXPECT_EQ(read(), before);
    EXPECT_EQ(chat.currentMessageAllView()[0].size(), count);

    // A bad address is a failure like any other, and a stop ends the waiting.
    std::string address = std::exchange(AppDefine::CHAT_WEBSOCKET_URL(), "nowhere");
    server->next("chat_dropped");
    // Longer than the first wait of 2 seconds, so one attempt has gone to the bad address before
    // the good one is put back.
    pilot.play(4);
    AppDefine::CHAT_WEBSOCKET_URL() = address;
    chat.Stop();
    // The next attempt would come after 7 seconds and find a good address. Still being unconnected
    // after 8 shows that Stop() has cancelled it.
    pilot.play(8);
    EXPECT_FALSE(chat.isConnected());
    chat.Initialize();
    waitFor("the chat", [&] { return chat.isConnected(); }, 1);
}

TEST_F(Chat, ALineThatWasLostOnTheWayReturnsToTheFieldOrIsNamed) {
    comeAs("before_rank");
    open();
    Texts before = read();
    // The drop is queued before the lines are sent, so they go out on a connection that is about
    // to end. Four seconds cover the first wait of 2, and the chat is connected again on return.
    auto lose = [&](std::initializer_list<const char*> lines) {
        server->next("chat_dropped");
        for (const char* line : lines) ASSERT_TRUE(chat.SendMessageEx(line, 0));
        pilot.play(4);
        ASSERT_TRUE(chat.isConnected());
    };
    lose({"どこへ"});
    // Being connected again isn't enough to call the line lost, since the server may still recount
    // it. The field gets it back some seconds later.
    EXPECT_EQ(typed(), "");
    pilot.play(4);
    EXPECT_EQ(typed(), "どこへ");
    EXPECT_EQ(read(), before);

    // The field still holds the line returned before, which must not be overwritten. So these two
    // are named in a notice, and the notice doesn't count as unread.
    lose({"一つ", "二つ"});
    pilot.play(5);
    EXPECT_EQ(typed(), "どこへ");
    EXPECT_THAT(read().back(), testing::EndsWith("送信できませんでした。\n一つ\n二つ"));
    tap("buttonsend");
    EXPECT_EQ(read().back(), "どこへ");
    EXPECT_FALSE(chat.hasNewMessage());
}

TEST_F(Chat, ListsPartnersUnreadFirstAndReadsOnlyTheOneThatIsOpen) {
    // Counts this room as read up to the largest possible time. That is why the badge can go out
    // below after just the other two rooms have been opened.
    ChatManager::SaveLatestTimeAtRoom("*u200002", INT64_MAX);
    comeAs("chatty");
    Visitor ann(*this, "ann");
    ann.connect();
    pool.getPoolResult().chatentrys->front()->blackuids.push_back("u404");  // who has left the game
    open();
    tap("buttonchannelpersonal");
    EXPECT_THAT(read("Text_Name"), ElementsAre("みずたまり", "てつのすけ", "こはる"));
    for (const char* room : {"*u200003", "*u200001"}) {
        EXPECT_TRUE(shows("chatbtnmarker_personal"));
        publish(ChatPersonalSelectEvent{room});
        pilot.play(0.2);
    }
    EXPECT_FALSE(shows("chatbtnmarker_personal"));
    EXPECT_EQ(read().back(), "ぜひ！");

    // Her answer comes while the list shows.
    pilot.press(SDLK_ESCAPE);
    ASSERT_TRUE(chat.SendMessageEx("はい", 2));
    pilot.play(1.2);
    EXPECT_TRUE(shows("chatbtnmarker_personal"));
    EXPECT_TRUE(shows("img_marker"));
    EXPECT_EQ(asked("city/friendship_info"), 2);

    // The list follows, though the badge is on already. It asks for nothing that it has.
    chat.InsertMessage({"*u200003", "u200003", "こはる", int64_t{1} << 41, 0, "またね"}, 2);
    pilot.play(1.2);
    EXPECT_EQ(read("Text_Message").front(), "またね");
    tap("buttonchannelpersonal");
    EXPECT_EQ(asked("city/friendship_info"), 2);

    // A card's call has narrowed the profiles, and somebody new has written.
    result(call(NetworkManager::callChatGetInteractUser, "u200002"));
    publish(ChatPersonalSelectEvent{"*u200001"});
    EXPECT_THAT(read("textPartner"), ElementsAre("みずたまりさんとのチャット"));
    tap("buttonchannelpersonal");
    EXPECT_EQ(read("Text_Name").size(), 3u);
    ann.say("send|*" + pool.getPlayerID() + "|Ann,0,はじめまして");
    pilot.play(2);
    EXPECT_THAT(read("Text_Message"), Contains("はじめまして"));

    tap("buttonchannelworld");
    // Makes the request for the profiles fail. After the error dialog the tab must still show,
    // with a text in place of the list, and Escape must still lead home.
    server->next("ok", "city/friendship_info");
    tap("buttonchannelpersonal");
    tap("DialogNetworkError/button_Type1_OK");
    EXPECT_TRUE(shows("viewPersonalSelect"));
    EXPECT_THAT(pilot.find("noPartners")->find<Label>()->text(),
                testing::HasSubstr("読み込めませんでした"));
    pilot.press(SDLK_ESCAPE);
    waitFor("home", [&] { return hasArrived(); });
}

TEST_F(Chat, CutsAnEndlessLine) {
    comeAs("member");
    Visitor ann(*this, "ann");
    ann.connect();
    ann.say("send|world|Ann,0," + std::string(5000, 'W'));
    pilot.play(1);
    // Of the 5000 letters, more than 200 and at most 1000 may remain; the exact limit is left
    // open.
    EXPECT_THAT(chat.GetLatestMessageAtRoomByWSLOG("world"),
                testing::SizeIs(testing::AllOf(testing::Gt(200u), testing::Le(1000u))));
}

TEST_F(Chat, FollowsTheNewestLineUnlessThePlayerHasScrolledAway) {
    comeAs("member");
    int count = 0;
    // The count runs on across calls and is also the text, so 200 lines end with "199", three more
    // with "202" and one more with "203". hear(0) adds nothing and just lets time pass.
    auto hear = [&](int lines) {
        for (; lines > 0; --lines, ++count)
            chat.InsertMessage({"world", "u7", "Ann", (int64_t{1} << 41) + count, 0, text(count)},
                               0);
        pilot.play(1.1);
    };
    hear(200);
    open();
    EXPECT_EQ(read().back(), "199");
    // Few line objects exist for 200 lines, so those out of view have none of their own.
    EXPECT_LT(pilot.find("citychat_world")->findAll<CityChatOneParts>().size(), 10u);

    pilot.drag("citychat_world", {0, -300}, 1);
    pilot.play(3);
    Texts held = read();
    ASSERT_NE(held.back(), "199");
    // The view must stay on the same lines although the list grows at one end and shrinks at the
    // other. Scrolling back to the end makes it follow again.
    hear(3);  // and as many old ones go
    EXPECT_EQ(read(), held);
    pilot.turnWheel("citychat_world", 30);
    pilot.play(1);
    hear(1);
    EXPECT_EQ(read().back(), "203");

    // In a narrow window, a long line wraps within it and a short one stays short.
    Object& panel = *pilot.find("citychat_world");
    // The largest possible time puts this line after the others, at the end that the view follows.
    chat.InsertMessage({"world", "u7", "Ann", INT64_MAX, 0, std::string(60, 'W')}, 0);
    panel.setWidth(600);
    hear(0);
    std::set<float> widths;
    for (auto* label : panel.findAll<Label>(true)) {
        if (label->object().name == "txt_main") widths.insert(label->object().size().x);
    }
    // The set is sorted, so its first entry is the narrowest label, a short number, and its last
    // the wrapped line, which must fit well inside the panel's 600.
    EXPECT_LT(*widths.begin(), 80);
    EXPECT_THAT(*widths.rbegin(), testing::AllOf(testing::Gt(200), testing::Lt(400)));
}

}  // namespace
