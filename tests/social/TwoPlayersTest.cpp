// Two whole clients, each in a process of its own, in one sample world. Both run this one test,
// and take turns: while one plays, the other stands still, all but its servers and sockets.
#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Button.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/chat/ChatManager.h"

namespace {

using namespace game;
using testing::ElementsAre;

// Mere presence of the variable makes a process the guest, and its value is the address by which
// startGuest() finds the host's world.
constexpr const char* kWorldOfTheHost = "WORLD_OF_THE_HOST";  // set in the guest's process
constexpr int kWidth = 480, kHeight = 270;
// The values index both currentMessageAllView() and unread(), so their order has to match:
// ElementsAre(true, false, true) means unread lines in World and Personal, none in Guild.
enum Channel { World, Guild, Personal };

// The host starts the world and spawns this same program as the guest. Both then walk through the
// same list of byHost() and byGuest() calls, and a socket pair carries one byte per turn, so both
// sides must reach the same calls in the same order.
struct TwoPlayers : testing::Test {
    // --- the processes ---
    void SetUp() override {
        // The guest finds its socket already in place as standard input. Going on here would make
        // it spawn a guest of its own.
        if (!isHost) return;
        startWorld();
        int ends[2];
        // SOCK_CLOEXEC keeps both ends from leaking into the guest. The copy that dup2 makes on
        // descriptor 0 doesn't carry the flag, so that one survives the exec.
        ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends), 0);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDIN_FILENO);
        // Spawn actions run in the order they were added, so the copy to standard input must be
        // made before the original is closed.
        posix_spawn_file_actions_addclosefrom_np(&actions, 3);  // or it would hold the ports
        // The guest inherits the environment as it is at the spawn. Unsetting the variable right
        // afterwards keeps a later fixture in the host's process from taking itself for a guest.
        setenv(kWorldOfTheHost, host->server.address().c_str(), 1);
        char program[] = "/proc/self/exe", filter[] = "--gtest_filter=TwoPlayers.*";
        char* arguments[] = {program, filter, nullptr};
        // An EXPECT, so that the cleanup below still runs when the spawn fails.
        EXPECT_EQ(posix_spawn(&guestProcess, program, &actions, nullptr, arguments, environ), 0);
        unsetenv(kWorldOfTheHost);
        posix_spawn_file_actions_destroy(&actions);
        // While the host held a copy of the guest's end, its read() would get no end of file after
        // the guest's death, and would block.
        close(ends[1]);
        other = ends[0];
    }
    // The close must come before the wait: a guest blocked in read() then gets 0, throws and
    // exits, where waiting first could leave both processes waiting for each other. In the guest,
    // guestProcess is 0 and there is nobody to wait for.
    void TearDown() override {
        close(other);  // whoever still waits for a turn gives up
        if (guestProcess == 0) return;
        // Stays -1 if waitpid() fails, so that this too counts as a failure. A status of 0 means a
        // normal exit with code 0.
        int status = -1;
        waitpid(guestProcess, &status, 0);
        EXPECT_EQ(status, 0) << "the guest has failed";
    }
    // For turn(true, deed), the host runs the deed and then sends a byte, while the guest blocks
    // in read() until it comes. If a deed throws, no byte is sent; TearDown() closes the socket
    // and the other side throws in its turn.
    void turn(bool isHosts, const std::function<void()>& deed) {
        char done = 0;
        if (isHosts == isHost) deed();
        // MSG_NOSIGNAL turns a send to a closed socket into a result of -1, and so into the
        // exception below, where SIGPIPE would kill the process.
        auto passed =
            isHosts == isHost ? send(other, &done, 1, MSG_NOSIGNAL) : read(other, &done, 1);
        if (passed != 1) throw std::runtime_error("the other player has gone");
    }
    void byHost(const std::function<void()>& deed) { turn(true, deed); }
    void byGuest(const std::function<void()>& deed) { turn(false, deed); }

    // The player is made from the host, so it goes first. The folder outlives the reset, which is
    // how the last turn can check what a restarted world still knows.
    void startWorld() {
        player.reset();
        host.reset();
        world::SampleGame::forgetEarlierGames();
        host.emplace(world::SampleGame::Options{
            .folder = folder.path(), .width = kWidth, .height = kHeight});
        player.emplace(*host);
    }
    // Also serves to restart the guest's client: the old one is taken down, player first, and the
    // new one looks up the same address again. value() throws if no world is found there.
    void startGuest() {
        player.reset();
        guest.reset();
        world::SampleGame::forgetEarlierGames();
        guest.emplace(world::SampleDevice::findWorld(getenv(kWorldOfTheHost)).value(),
                      Boot::Options{folder.path(), kWidth, kHeight, false});
        guest->client.app.engine.add<world::Lockstep>(guest->client, world::Lockstep::Options());
        player.emplace(*guest);
    }

    // --- what both do ---
    void comeHome() {
        world::readAllSpotPages();
        player->logIn();
        player->comeHome();
        await("the chat", [] { return ChatManager::Instance().isConnected(); });
    }
    // The guest's frames don't wait for the chat's server.
    void await(const std::string& what, const std::function<bool()>& condition) {
        player->waitFor(what, [&] {
            // Without this millisecond of real time per check, the guest could run through its
            // frames faster than the server's answer can arrive.
            if (!isHost) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return condition();
        });
    }
    void tap(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) player->tap(button);
        player->play(0.5);
    }
    void open(const char* screen) {
        ScreenManager::Instance().ChangeScreen(screen);
        player->waitFor(screen);
        player->play(1);
    }
    void enter(const char* button, const char* words) {
        tap({button, "DialogCommonInputField/inputField"});
        player->type(words);
        tap({"DialogCommonInputField/buttonOk"});
    }
    // The last of those that show.
    void tapLowest(const char* name) {
        // World y grows upwards, so the lowest button has the smallest y. Of two at the same
        // height, the one found first stays.
        Button* lowest = nullptr;
        auto height = [](Button* one) { return one->object().worldPosition().y; };
        for (Button* button : Engine::get().root().findAll<Button>(true)) {
            if (button->object().name == name && (!lowest || height(button) < height(lowest)))
                lowest = button;
        }
        ASSERT_TRUE(lowest) << name;
        lowest->click();
        player->play(0.1);
    }
    static bool holds(Channel channel, const std::string& words) {
        return std::ranges::any_of(ChatManager::Instance().currentMessageAllView()[channel],
                                   [&](const auto& line) { return line->message == words; });
    }
    void see(Channel channel, const std::string& words) {
        await(words, [&] { return holds(channel, words); });
        player->play(0.1);
    }
    // Returns once the line is in the writer's own list, so a turn isn't passed on with a line
    // still under way.
    void write(Channel channel, const std::string& words) {
        player->tap("inputfield");
        player->type(words);
        player->tap("buttonsend");
        see(channel, words);
    }
    static DataPoolManager& pool() { return DataPoolManager::GetInstance(); }
    static const auto& unread() { return ChatManager::Instance().newMessage; }

    const bool isHost = !getenv(kWorldOfTheHost);
    // The guest's end of the socket pair is its standard input; the host replaces this in SetUp().
    int other = STDIN_FILENO;
    pid_t guestProcess = 0;
    // Members are destroyed in reverse order: the player before the device or game it was made
    // from, and the folder last, when nothing runs in it any more.
    TemporaryFolder folder;
    std::optional<world::SampleGame> host;
    std::optional<world::SampleDevice> guest;
    std::optional<world::SamplePlayer> player;
};

// One story, in which each turn builds on the ones before: the host founds a guild, the guest
// applies and is let in, they talk in three channels, the host blocks and unblocks her, then
// expels her, and at last restarts the world.
TEST_F(TwoPlayers, ShareAGuildAndTalk) {
    byHost([&] { host->server.play("before_rank"); });
    byGuest([&] {
        startGuest();
        comeHome();
    });
    byHost([&] {
        host->server.play("applicant");
        comeHome();
        tap({"ScreenCityHome/Btn_GuildOn"});
        enter("button_GuildCreate", "ふたりの会");
        tap({"button_Type4_Yes"});
        player->waitFor("ViewBaseJoinAfter");
    });
    byGuest([&] {
        startGuest();
        comeHome();
        tap({"ScreenCityHome/Btn_GuildOn"});
        enter("button_GuildSearch", "20001");
        tap({"DialogGuildSearched/mButtonJoin", "DialogGuildSearched/mButtonOk"});
    });
    byHost([&] {
        open(ScreenName::Chat);
        write(World, "みなさんへ");
        open(ScreenName::Guild);
        tap({"Button_SubmitList", "DialogGuildSubmitList/DetailButton", "mButtonLeft",
             "button_Type4_Yes", "DialogGuildSubmitList/mButtonOk"});
        player->play(1);
        tapLowest("DetailButton");
        tap({"mButtonLeft", "mButtonContact", "button_ToChat"});
        write(Personal, "あなたへ");
        tap({"buttonchannelguild"});
        write(Guild, "仲間へ");
    });
    byGuest([&] {
        open(ScreenName::CityHome);
        open(ScreenName::Guild);
        EXPECT_EQ(pool().getMyGuildData_MyPosition(), GuildQueries::GuildRole::SubLeader);
        // The badges must be awaited before the chat opens, since visiting a channel clears its
        // badge. She visits the three in turn, and so ends with none.
        await("three badges", [] { return std::ranges::count(unread(), true) == 3; });
        open(ScreenName::Chat);
        see(World, "みなさんへ");
        write(World, "みなさんへの返事");
        tap({"buttonchannelguild"});
        see(Guild, "仲間へ");
        write(Guild, "仲間への返事");
        tap({"buttonchannelpersonal", "buttonPartner"});
        see(Personal, "あなたへ");
        write(Personal, "あなたへの返事");
        EXPECT_THAT(unread(), ElementsAre(false, false, false));
    });
    byHost([&] {
        see(Guild, "仲間への返事");
        player->play(1.1);
        // The guild's tab is open here, so its reply counts as read, while the replies in World
        // and Personal wait unseen.
        EXPECT_THAT(unread(), ElementsAre(true, false, true));
        tapLowest("btn_icon");
        tap({"button_ToBlock", "button_Type5_Yes"});
        player->play(3);
        // Blocking takes away the guest's lines and keeps the host's own. They are hidden, not
        // deleted: after the unblocking below, the reply and the personal badge are back.
        EXPECT_TRUE(holds(Guild, "仲間へ"));
        EXPECT_FALSE(holds(Guild, "仲間への返事") || holds(World, "みなさんへの返事"));
        EXPECT_FALSE(player->find("chatbtnmarker_personal"));

        tap({"buttonblock", "btn_Kakunin", "button_ToBlock", "DialogToInteract/button_OK",
             "ScreenChatBlockList/buttonOK"});
        see(Guild, "仲間への返事");
        EXPECT_TRUE(player->find("chatbtnmarker_personal"));

        open(ScreenName::Guild);
        tapLowest("DetailButton");
        tap({"mButtonRight", "button_Type5_Yes"});
        open(ScreenName::Chat);
        tap({"buttonchannelguild"});
        write(Guild, "ひとりごと");
        tap({"buttonchannelworld"});
        // Written after the guild's line on purpose. Once the guest sees this one, the earlier one
        // would have reached her too, so its absence there means something.
        write(World, "そのあと");
    });
    byGuest([&] {
        see(World, "そのあと");
        player->play(1.1);
        EXPECT_FALSE(holds(Guild, "ひとりごと"));
        tap({"buttonchannelworld"});
        write(World, "おつかれさま");  // whatever she does, she learns it
        await("the news", [] { return !pool().getGuildJoined(); });
        EXPECT_FALSE(holds(Guild, "仲間へ"));
    });
    byHost([&] {
        startWorld();
        comeHome();
        EXPECT_EQ(pool().getMyGuildData_Name(), "ふたりの会");
        see(Guild, "仲間への返事");
        see(World, "そのあと");
    });
}

}  // namespace
