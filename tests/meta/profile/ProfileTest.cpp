// The mayor's card, her name and her message.
#include "engine/ui/InputField.h"
#include "meta/DialogWorld.h"
#include "records/replies/RewardRecords.h"
#include "shell/dialogs/DialogMultipurpose.h"

using namespace game;
using namespace testing;

namespace {

struct Profile : DialogWorld {
    // Looked up at every call, since the dialogs for the name, the first name and the message each
    // bring an inputField of their own.
    InputField& field() const { return widget<InputField>("inputField"); }
    void enter(const std::string& words) {
        // The tap gives the field the focus, and clearing it keeps the new words from being added
        // to the old. The short play lets the change reach the dialog before a button is tapped.
        pilot.tap("inputField");
        field().setText("");
        pilot.type(words);
        pilot.play(0.1);
    }
    // Decides and then answers the question that follows. The answer is the end of the button's
    // name, "Yes" or "No".
    void confirm(const std::string& answer) {
        pilot.tap("buttonDecide");
        pilot.tap("DialogMultipurpose/button_Type4_" + answer);
    }
};

TEST_F(Profile, TakesANameThatWasCheckedAndConfirmed) {
    become("before_boss");
    open(ScreenName::PlayerInfo);
    pilot.tap("buttonNameChange");
    waitFor(ScreenName::PlayerNameChange);
    EXPECT_FALSE(canTap("buttonDecide")) << "it is her name already";
    // Fourteen signs go in. The first emoji is dropped and the heart stays, which leaves thirteen,
    // and a limit of twelve then cuts off the last one.
    enter("あいうえお😀かきくけこ❤さし");
    EXPECT_EQ(field().text(), "あいうえおかきくけこ❤さ");

    // Taken before the refused name is tried. It is still empty further down, so neither that
    // name, nor the No, nor the stray yes has sent a name change.
    const Sent& sent = sentTo("misc/name_change");
    enter("運営の市長");
    pilot.tap("buttonDecide");
    acceptError();
    waitFor(ScreenName::PlayerNameChange);
    EXPECT_EQ(field().text(), "運営の市長");

    // A name that looks like markup. It has to appear letter by letter, so the label that shows it
    // must have markup switched off.
    const std::string name = "<size=9>はな";
    enter(name);
    confirm("No");
    pilot.play(0.3);
    pilot.tapAt(pilot.freePlace("buttonBack").value());  // once too often: what she has typed stays
    publish(DialogMultipurposeResultEvent{1});           // somebody else's yes
    pilot.play(0.5);
    EXPECT_THAT(sent, IsEmpty());
    server->next("ok", "misc/name_change");
    confirm("Yes");
    acceptError();
    // The failed call has closed the question but kept the name in the field, so confirming again
    // is enough.
    confirm("Yes");
    waitFor(ScreenName::PlayerInfo);
    EXPECT_EQ(textOf("textPlayerName"), name);
    EXPECT_FALSE(widget<Label>("textPlayerName").style().hasMarkup);

    restart();
    EXPECT_EQ(pool.getPlayerName(), name);
}

TEST_F(Profile, ShowsANewMessageOnceTheServerHasIt) {
    become("before_boss");
    // Twenty-eight digits, more than the field takes: it opens with the first twenty-four.
    PoolFixture::reply(pool, R"({"pc": {"introduce": "0123456789012345678901234567"}})");
    open(ScreenName::PlayerInfo);
    pilot.tap("buttonMessageChange");
    waitFor(ScreenName::PlayerMessageChange);
    EXPECT_EQ(field().text(), "012345678901234567890123");

    enter("よろしくね");
    server->next("ok", "misc/introduce_change");
    pilot.tap("buttonDecide");
    acceptError();
    waitFor(ScreenName::PlayerMessageChange);
    // After the failure the card underneath must still show the old message. The new one waits in
    // the field and is sent by the second tap without being typed again.
    EXPECT_THAT(textOf("textMessage"), StartsWith("0123"));
    pilot.tap("buttonDecide");
    waitFor(ScreenName::PlayerInfo);
    EXPECT_EQ(textOf("textMessage"), "よろしくね");

    restart();
    EXPECT_EQ(pool.getPlayerMessage(), "よろしくね");
    // The change also counts as a mission: 2031 has to stand at state 1 in the server's own list.
    Reply missions = result(call(NetworkManager::callGetMissionList));
    EXPECT_THAT(missions->mission_progress.value(),
                Contains(Pointee(AllOf(Field(&data::mission_progress::data_id, 2031),
                                       Field(&data::mission_progress::state, 1)))));
}

TEST_F(Profile, ShowsWhatTheServerTakesWithoutAWord) {
    become("before_boss");
    // The replies are empty objects, so no new name or message comes back. What the dialogs show
    // afterwards can only be what the client itself has sent.
    for (const char* method : {"misc/name_change", "misc/introduce_change"})
        server->rewrite(method, [](const auto&, const auto&) { return "{}"; });
    open(ScreenName::PlayerInfo);
    pilot.tap("buttonNameChange");
    waitFor(ScreenName::PlayerNameChange);
    enter("はな");
    confirm("Yes");
    waitFor(ScreenName::PlayerInfo);
    EXPECT_EQ(textOf("textPlayerName"), "はな");
    EXPECT_EQ(pool.RP_PlayerName.value(), "はな");
    pilot.tap("buttonMessageChange");
    waitFor(ScreenName::PlayerMessageChange);
    enter("よろしくね");
    pilot.tap("buttonDecide");
    waitFor(ScreenName::PlayerInfo);
    EXPECT_EQ(textOf("textMessage"), "よろしくね");
}

TEST_F(Profile, TellsTheTutorialOfAFirstNameAfterAGoodReply) {
    // Counts how often the tutorial is told, so that a call too many is noticed as well as a
    // missing one.
    struct Director : TutorialCityManager {
        void TutorialNameInputComplete() override { ++told; }
        int told = 0;
    };
    logIn();
    // The object is fetched while the old manager still exists. That one is then destroyed before
    // the Director takes its place, and the guide and the progress are connected to the new one.
    Object& managers = TutorialCityManager::Instance().object();
    TutorialCityManager::Instance().destroy();
    auto& director = managers.add<Director>();
    Connected<TutorialGuide>::connect(bag, director);
    Connected<TutorialProgress>::connect(bag, director);

    open(ScreenName::NewPlayerNameChange);
    EXPECT_FALSE(canTap("buttonDecide"));
    picture("first_name");
    enter("運営");
    pilot.tap("buttonDecide");
    acceptError();
    waitFor(ScreenName::NewPlayerNameChange);
    // The refused name has brought the dialog back, and the tutorial must not have moved on yet.
    EXPECT_EQ(director.told, 0);
    enter("はな");
    pilot.tap("buttonDecide");
    waitForNoDialog();
    EXPECT_EQ(director.told, 1);
    EXPECT_EQ(pool.getPlayerName(), "はな");
}

}  // namespace
