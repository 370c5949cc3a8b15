/*
 * Runs the client's calls and downloads against a server in the same process that can be told to
 * fail in named ways, and checks that the player gets on afterwards. Most tests queue troubles
 * with next(), start a call in the bag, answer the error dialog through the pilot and then look at
 * the result, the pool and the number of posts the server has seen. Where the body of a reply
 * matters, a Parrot gives a fixed one instead. A queued trouble stays until a call uses it up or
 * callOffTroubles() is called, so the order of troubles and calls decides which call fails.
 */
#include <random>

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "assets/loading/DataLoader.h"
#include "base/addresses/Arrival.h"
#include "base/settings/LocalFolders.h"
#include "battle_view/actors/CharacterUnit.h"
#include "engine/core/Log.h"
#include "net/Call.h"
#include "net/Parrot.h"
#include "net/SampleWorld.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/widgets/PictureSlot.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Network : SampleWorld {
    Network() {
        logIn();
        // Taken after the login, so that its calls don't count. Later logins within a test do,
        // which is why loops compare with a count of their own.
        mBefore = server->asked().size();
    }
    // The calls since the login.
    std::vector<std::string> asked() const {
        auto all = server->asked();
        return {all.begin() + static_cast<long>(mBefore), all.end()};
    }
    bool isDialogOpen() const {
        return ScreenManager::Instance().GetScreenStatus(ScreenName::DialogNetworkError) ==
               ScreenManager::ENABLE;
    }
    // The name of the button also says which type of dialog is expected. A larger limit is for
    // failures that take their time, such as an answer that doesn't come.
    void answer(const std::string& button, double most = 10) {
        waitFor("the error dialog", [&] { return isDialogOpen(); }, most);
        pilot.tap("DialogNetworkError/" + button);
    }
    void waitForTitle() {
        // The start of the switch has to be seen first. Without this, the second wait would be
        // over at once, before the switch has begun.
        waitFor("the switch", [] { return SceneManager::Instance().CheckLoading(); });
        pilot.waitFor("the title", [] { return !SceneManager::Instance().CheckLoading(); });
    }
    // The run is held by the bag, so the returned handle may be ignored, and bag.clear() is how a
    // test closes the screen that asked. Tests that want a call without its lock start the
    // method's own routine instead of going through call().
    template <class... Values>
    auto begin(const RpcMethod& method, const Values&... values) {
        return start(bag, call(method, values...));
    }
    static bool isShown(const CanvasGroup* mask) { return mask->object().isActiveSelf(); }
    // What may have gone wrong is over: a call goes through, the player can touch everything,
    // and the log tells nobody how to log in as her.
    void expectWayOn() {
        // This renames the player, so a test that cares about her name has to look at it before.
        EXPECT_TRUE(result(call(NetworkManager::callPlayerNameChange, "すみれ")));
        EXPECT_EQ(pool.getPlayerName(), "すみれ");
        EXPECT_FALSE(fades.CheckMaskEnabled());
        // Needs a session: an empty session_id would be found in each line. The ids looked for are
        // the present ones, not those of a session that has ended before.
        for (const std::string& line : lines) {
            EXPECT_THAT(
                line, testing::Not(testing::AnyOf(testing::HasSubstr(singleRPCrequest::session_id),
                                                  testing::HasSubstr(singleRPCrequest::hwuuid))));
        }
    }

    // Becomes a player who has pieces of buildings, and gives a kind of which she has several.
    int takePieces() {
        server->play("growing");
        logIn();
        for (const auto& item : pool.pooled(&data::responsebody::items)) {
            int id = std::stoi(item->item_id);
            // Ids from 30000 to 39999 give 3 here, as 30012 / 10000 does. Three pieces are enough
            // to sell one twice and have the record still in the pool.
            if (id / 10000 == 3 && item->num >= 3) return id;
        }
        throw std::logic_error("she has no pieces");
    }
    int64_t countOf(int id) const {
        // What is used up has no record in the pool, which counts as zero here.
        const auto& item = pool.pooledRecord<&data::responsebody::items>(std::to_string(id));
        return item ? item->num : 0;
    }

    // Has to stand before the listener, which writes into it: members are made in this order and
    // destroyed in the reverse one.
    std::vector<std::string> lines;  // of the log
    LogListener listener{[this](auto, const std::string& line) { lines.push_back(line); }};

private:
    size_t mBefore = 0;
};

}  // namespace

TEST_F(SampleWorld, NewPlayerLogsIn) {
    logIn();
    EXPECT_EQ(pool.getPlayerLevel(), 1);
    EXPECT_EQ(pool.getVessamorCount(), 3);
    EXPECT_GT(pool.getGameMoney(), 0);
    EXPECT_GT(pool.getTotalPower(), 0);
    EXPECT_EQ(pool.pooled(&data::responsebody::teams).size(), 3u);
    ASSERT_TRUE(result(call(NetworkManager::callHomeInfo)));
    // As both are yes or no, this asks for exactly one of the two to be open.
    EXPECT_NE(pool.isRaidOpen(), pool.isFestivalOpen());

    std::vector<std::string> names;
    // The listener is told the present name as soon as it is added, so the old name comes first in
    // the list.
    pool.RP_PlayerName.on(bag, [&](const std::string& name) { names.push_back(name); });
    ASSERT_TRUE(result(call(NetworkManager::callPlayerNameChange, "みどり")));
    EXPECT_THAT(names, ElementsAre("市長", "みどり"));

    // The server goes on where it was. Who was logged in has to do it again.
    std::string player = pool.getPlayerID();
    startServer();
    logIn();
    EXPECT_EQ(pool.getPlayerID(), player);
    EXPECT_EQ(pool.getPlayerName(), "みどり");
    EXPECT_TRUE(pool.checkLoginedWorld());
}

TEST_F(Network, EveryFailureHasAWayOn) {
    // sent counts the posts, the first one included. "unknown" is sent again without a word: two
    // of them make three posts and an answer, but after three of them she is told and there is no
    // fourth post.
    struct Case {
        const char* trouble;
        int times;
        const char* button;  // none: the player isn't told
        bool isAnswered;
        size_t sent;
    } cases[] = {
        {"ok", 1, "button_Type1_OK", false, 1},
        {"retry", 1, "button_Type2_Retry", true, 2},
        {"retry", 2, "button_Type2_Close", false, 1},
        {"retry_title", 1, "button_Type4_Retry", true, 2},
        {"silent_error", 1, "button_Type4_Retry", true, 2},
        {"garbage", 1, "button_Type4_Retry", true, 2},
        {"page", 1, "button_Type4_Retry", true, 2},
        {"dropped", 1, "button_Type4_Retry", true, 2},
        {"lost", 1, "button_Type4_Retry", true, 2},
        {"unknown", 2, nullptr, true, 3},
        {"unknown", 3, "button_Type1_OK", false, 3},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.trouble);
        size_t before = asked().size();
        server->next(one.trouble, "misc/chat_now", one.times);
        auto run = begin(NetworkManager::callChatNow);
        if (one.button) answer(one.button);
        waitFor("the reply", [&] { return run->isDone(); });
        EXPECT_EQ(run->result().value() != nullptr, one.isAnswered);
        EXPECT_EQ(asked().size() - before, one.sent);
        // Here she closed the dialog after one post out of two troubles. Left in the queue, the
        // other would hit the call of the next case.
        if (one.times > 1 && one.sent == 1) {  // the second one is still to come
            begin(NetworkManager::callChatNow);
            answer("button_Type2_Close");
        }
        expectWayOn();
    }
}

TEST_F(Network, QuickTapsGiveNoCallUp) {
    auto fail = [this] {
        server->next("retry", "misc/chat_now");
        auto run = begin(NetworkManager::callChatNow);
        waitFor("the error dialog", [this] { return isDialogOpen(); });
        return run;
    };
    // This first dialog is there to find out where the button lies. It needs a second to be ready,
    // and is then closed by a tap at that place.
    fail();
    pilot.play(1);
    const Vec2 close = pilot.freePlace("DialogNetworkError/button_Type2_Close").value();
    pilot.tapAt(close);
    auto run = fail();
    // The taps fall at 0, 0.3, 0.6 and 0.9 seconds after the second dialog has been seen, on the
    // spot of its Close button. They must not close it, as she may have been tapping at something
    // else when it came up.
    for (int taps = 0; taps < 4; ++taps) {
        pilot.tapAt(close);
        pilot.play(0.3);
    }
    EXPECT_TRUE(isDialogOpen());
    answer("button_Type2_Retry");
    waitFor("the reply", [&] { return run->isDone(); });
    EXPECT_TRUE(run->result().value());
}

TEST_F(Network, WhatWasCarriedOutIsNotPaidTwice) {
    int piece = takePieces();
    int64_t before = countOf(piece);
    // An error isn't remembered, and the resends after it are still the same call.
    for (const char* trouble : {"unknown", "lost", "unknown", "lost"}) server->next(trouble);
    auto run = begin(NetworkManager::callItemSell, piece, 1);
    answer("button_Type4_Retry");
    server->shiftClock(std::chrono::hours(1));
    answer("button_Type4_Retry");
    waitFor("the reply", [&] { return run->isDone(); });
    EXPECT_EQ(countOf(piece), before - 1);
    // The sale was carried out before the server's clock moved on an hour. The reply must
    // therefore bring the time at which it was sent and not that of the sale, and her own clock is
    // then 3600 seconds behind.
    EXPECT_NEAR(pool.DiffSecondTime(), -3600, 60);

    // The same again is another call.
    ASSERT_TRUE(result(call(NetworkManager::callItemSell, piece, 1)));
    EXPECT_EQ(countOf(piece), before - 2);
}

TEST_F(Network, ALostLoginKeepsItsBonuses) {
    // A day later there are bonuses to be had again. The first login has given them out already
    // when its reply is lost, so the second has to tell of them once more.
    server->shiftClock(std::chrono::days(1));
    singleRPCrequest::ClearSession();
    server->next("lost");
    auto run = begin(NetworkManager::callLogin);
    answer("button_Type4_Retry");
    waitFor("the reply", [&] { return run->isDone(); });
    EXPECT_FALSE(run->result().value()->loginbonus_get->empty());
}

TEST_F(Network, WhatIsUsedUpLeavesThePool) {
    int piece = takePieces();
    Reply reply = result(call(NetworkManager::callItemSell, piece, int32_t(countOf(piece))));
    EXPECT_THAT(reply->items_deleted, testing::Optional(ElementsAre(std::to_string(piece))));
    // countOf() would give 0 for a record with nothing left as well, so this asks for the record
    // itself.
    EXPECT_FALSE(pool.pooledRecord<&data::responsebody::items>(std::to_string(piece)));
}

TEST_F(Network, WhatTheServerCannotSaveHasNotHappened) {
    auto failsWithout = [&](const std::string& name, const std::function<Routine<Reply>()>& make) {
        namespace fs = std::filesystem;
        // Neither can a file be written where a folder is, nor the other way round.
        fs::rename(players / name, players / "aside");
        // For the folder "players" a file takes its place. For a file such as accounts.json, the
        // longer path makes a folder of that name with something in it.
        files::write(players / (name == "players" ? name : name + "/in the way"), "");
        auto run = start(bag, make());
        waitFor("the dialog", [&] { return isDialogOpen() || run->isDone(); });
        EXPECT_FALSE(run->isDone()) << name;
        // Everything is put back before the dialog is answered, so that the way to the title and
        // the login after it meet a server that can save again.
        fs::remove_all(players / name);
        fs::rename(players / "aside", players / name);
        answer("button_Type4_ToTitle");
        waitForTitle();
    };
    failsWithout("players", [] { return call(NetworkManager::callPlayerNameChange, "あおい"); });
    logIn();
    EXPECT_EQ(pool.getPlayerName(), "市長");

    for (const char* name : {"players", "accounts.json"}) {
        // To the server, another device is someone without a player, so a new one would have to be
        // made for her.
        singleRPCrequest::ClearSession("another device");
        failsWithout(name, [] { return call(NetworkManager::callUserCreate); });
        singleRPCrequest::ClearSession("another device");
        // Neither half may be left behind by a failed creation: no player listed for the device,
        // and no second file beside that of the first player.
        EXPECT_TRUE(result(call(NetworkManager::callWorldList))->gamedata->empty()) << name;
        EXPECT_EQ(files::list(players / "players").size(), 1u);
    }
}

TEST_F(Network, APlayerWhoseFileIsGoneKeepsHerNumber) {
    std::string file = pool.getPlayerID() + ".json";
    ASSERT_TRUE(files::remove(players / ("players/" + file)));
    singleRPCrequest::ClearSession("another device");
    ASSERT_TRUE(result(call(NetworkManager::callUserCreate)));
    // One file is there again, the new player's, and it must not bear the number of the one that
    // is gone: whoever held that number would otherwise find herself to be somebody else.
    EXPECT_THAT(files::list(players / "players"), testing::ElementsAre(testing::Ne(file)));
}

TEST_F(Network, TroublesCanAimAtOneMethod) {
    // Ten troubles, of which the loop uses two. The name changes in between pass them by, and the
    // other eight have to be called off before the chat can be read.
    server->next("ok", "misc/chat_now", 10);
    for (int time = 0; time < 2; ++time) {
        expectWayOn();
        begin(NetworkManager::callChatNow);
        answer("button_Type1_OK");
    }
    server->callOffTroubles();
    EXPECT_TRUE(result(call(NetworkManager::callChatNow)));
}

TEST_F(Network, GivesUpAfterTenSeconds) {
    server->next("never");
    auto run = begin(NetworkManager::callChatNow);
    // The seconds count from when the server has the call. There is no dialog after 9 of them, and
    // there is one after 11.
    waitFor("the call", [&] { return !asked().empty(); });
    pilot.play(9);
    EXPECT_FALSE(isDialogOpen());
    pilot.play(2);
    answer("button_Type4_Retry");
    waitFor("the reply", [&] { return run->isDone(); });
    EXPECT_TRUE(run->result().value());
    expectWayOn();
}

TEST_F(Network, SomeFailuresLeadToTheTitle) {
    for (auto [trouble, button] : {std::pair("title", "button_Type3_ToTitle"),
                                   {"retry_title", "button_Type4_ToTitle"},
                                   {"maintenance", "button_Type3_ToTitle"},
                                   {"version", "button_Type5_Update"}}) {
        SCOPED_TRACE(trouble);
        std::vector<std::string> opened;
        // Takes the place of what would open a page on the desktop, and keeps the last word of
        // each command instead. True says that the page was opened.
        ShellFixture::game.services.desktop.start = [&](const auto& command) {
            opened.push_back(command.back());
            return true;
        };
        server->next(trouble);
        // Three calls meet the way to the title: one that fails, one that waits behind it, and one
        // that is started when the decision has been made. All of them have to end with null, or
        // whoever waits for them would wait on.
        auto failed = begin(NetworkManager::callChatNow);
        auto waiting = begin(NetworkManager::callPlayerNameChange, "だれか");
        answer(button);
        // The comparison gives one page for the update button and none for the others.
        EXPECT_EQ(opened.size(), button == std::string("button_Type5_Update"));
        auto late = begin(NetworkManager::callHomeInfo, 0);  // by a screen that goes home now
        waitForTitle();
        EXPECT_EQ(failed->result().value(), nullptr);
        EXPECT_EQ(waiting->result().value(), nullptr);  // it was never sent
        EXPECT_EQ(late->result().value(), nullptr);
        EXPECT_EQ(timesAsked("home/info"), 0);
        // Without a session nothing but a new login leads on.
        EXPECT_TRUE(singleRPCrequest::session_id.empty());
        logIn();
        EXPECT_NE(pool.getPlayerName(), "だれか");
        expectWayOn();
    }
}

TEST_F(Network, RepliesFindTheirCallers) {
    // Of two calls of the same name, the one that fails is the one that is tried again.
    server->next("retry");
    auto first = begin(NetworkManager::callPlayerNameChange, "あおい");
    auto second = begin(NetworkManager::callPlayerNameChange, "べに");
    answer("button_Type2_Close");
    waitFor("both", [&] { return second->isDone(); });
    // The trouble hits the first call and Close ends it. The second must neither be ended with it
    // nor take its reply, and two posts show that nothing was sent again.
    EXPECT_EQ(first->result().value(), nullptr);
    ASSERT_TRUE(second->result().value());
    EXPECT_EQ(second->result().value()->pc->name, "べに");
    EXPECT_EQ(asked().size(), 2u);
    expectWayOn();
}

TEST_F(Network, AConditionIsAskedWhenItsCallsTurnHasCome) {
    begin(NetworkManager::callPlayerNameChange, "あおい");
    // When the second call is started her name is still the old one, so the condition would hold.
    // It has to be asked once the first call has changed the name: then it doesn't, the result is
    // null and the server isn't bothered.
    OnlyIf isOther{[&] { return pool.getPlayerName() != "あおい"; }};
    auto second = begin(NetworkManager::callPlayerNameChange, "べに", isOther);
    waitFor("both", [&] { return second->isDone(); });
    EXPECT_EQ(second->result().value(), nullptr);
    EXPECT_EQ(pool.getPlayerName(), "あおい");
    EXPECT_EQ(asked().size(), 1u);
    expectWayOn();
}

TEST_F(Network, ClosedScreensLeaveTheQueueGoing) {
    begin(NetworkManager::callPlayerNameChange, "あおい");
    begin(NetworkManager::callPlayerMessageChange, "こんにちは");
    bag.clear();
    // The lock belongs to those who wait, so it goes with them at once. The calls are in the queue
    // and are still carried out, in their order.
    EXPECT_FALSE(isShown(fades.screenbasemask));
    waitFor("both", [&] { return pool.getPlayerMessage() == "こんにちは"; });
    EXPECT_EQ(pool.getPlayerName(), "あおい");

    server->next("retry");  // nobody is there to be told
    begin(NetworkManager::callChatNow);
    bag.clear();
    expectWayOn();
    EXPECT_FALSE(isDialogOpen());
}

TEST_F(Network, MasksFollowTheCalls) {
    // Aimed at the chat, so that the name change before it goes through and takes its waiting sign
    // away before the dialog opens.
    server->next("retry", "misc/chat_now");
    begin(NetworkManager::callPlayerNameChange, "あおい");  // with the waiting sign
    auto last = begin(NetworkManager::callChatNow);         // without
    EXPECT_TRUE(isShown(fades.networkmask));
    waitFor("the dialog", [&] { return isDialogOpen(); });
    EXPECT_EQ(pool.getPlayerName(), "あおい");
    EXPECT_FALSE(isShown(fades.networkmask));
    // The dialog itself has to be touched, so nothing may lie over the screen while it is open.
    EXPECT_FALSE(isShown(fades.screenbasemask));
    server->next("late", "misc/chat_now");
    bool wasFree = true;  // for another finger in the same frame
    // Looks at the lock while the choice is being announced. Were it put back later in the frame,
    // a second finger could still reach the screen below.
    receive<DialogNetworkErrorResultEvent>(
        bag, [&](const auto&) { wasFree = !isShown(fades.screenbasemask); });
    answer("button_Type2_Retry");
    EXPECT_FALSE(wasFree);
    pilot.play(0.5);
    EXPECT_FALSE(last->isDone());
    EXPECT_FALSE(isShown(fades.networkmask));
    EXPECT_TRUE(isShown(fades.screenbasemask));  // or the same could be bought twice
    EXPECT_TRUE(fades.waitingsign->isActiveSelf());
    // Together with the half second above, this is more than the ten seconds a call may take, so
    // the late answer counts as none and she is asked again.
    pilot.play(10);
    answer("button_Type4_Retry");
    waitFor("the reply", [&] { return last->isDone(); });
    EXPECT_FALSE(fades.CheckMaskEnabled());
}

TEST_F(Network, ALostLineIsTriedForAWhileBeforeSheIsAskedAgain) {
    // Nobody listens at the new address, and exchange() hands back the real one to be restored
    // below.
    const std::string address = std::exchange(singleRPCrequest::url(), "http://127.0.0.1:1/");
    auto call = begin(NetworkManager::callChatNow);
    for (int times = 0; times < 3; ++times) {  // in half a minute
        answer("button_Type4_Retry", 15);
        // After a Retry the call goes on trying by itself for nine seconds and more before the
        // next question, so a short gap in the line doesn't cost her a tap each time.
        pilot.play(9);
        EXPECT_FALSE(isDialogOpen());
    }
    // The line is back in the middle of such a while: the reply comes without another tap. The
    // tries before didn't reach the server, which has seen a single post.
    singleRPCrequest::url() = address;
    waitFor("the reply", [&] { return call->isDone(); });
    EXPECT_TRUE(call->result().value());
    EXPECT_EQ(asked().size(), 1u);
    expectWayOn();
}

TEST_F(Network, WhatSheTapsForPassesWhatHangsForNobody) {
    const auto read = NetworkManager::callGetMissionList;
    // least and most are the seconds until her own reply. About two are enough where hers may pass
    // the hanging call; about ten mean that she had to wait until that one was given up.
    struct Case {
        RpcMethod hanging;
        bool changes;  // what she taps for meanwhile
        double least, most;
    } cases[] = {
        {unasked(read), false, 1, 3},
        {unasked(read), true, 1, 3},
        {NetworkManager::callBattlePass, false, 1, 3},
        {NetworkManager::callBattlePass, true, 9, 11},  // the later answer has to be the newer one
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(text(one.hanging.name, " ", one.changes));
        server->next("never", one.hanging.name, 2);
        auto hanging = start(bag, one.hanging());
        // Hers has to be started once the other one hangs at the server, or there would be nothing
        // to pass.
        waitFor("the call", [&] { return !asked().empty() && asked().back() == one.hanging.name; });
        const double begun = Engine::get().unscaledTime();
        auto hers = one.changes ? begin(NetworkManager::callPlayerNameChange, "あおい")
                                : begin(NetworkManager::callPresentGetList);
        waitFor("her reply", [&] { return hers->isDone(); }, 15);
        EXPECT_TRUE(hers->result().value());
        EXPECT_THAT(Engine::get().unscaledTime() - begun,
                    testing::AllOf(testing::Ge(one.least), testing::Le(one.most)));
        // Her lock has gone with her reply, though the hanging call is still under way.
        pilot.play(0.1);
        EXPECT_FALSE(fades.CheckMaskEnabled());
        waitFor("the end", [&] { return hanging->isDone(); }, 25);
        EXPECT_FALSE(hanging->result().value());
        server->callOffTroubles();
        // The next case may hang a call of the same name, so the rest after a failure has to be
        // over first.
        pilot.play(NetworkManager::kRest + 1);
    }
    expectWayOn();
}

// The list that passes the lives was made before their end, and comes after the news of that. The
// server remembers it, too. Yet what it alone tells arrives.
TEST_F(Network, NoOlderAnswerTakesThePlaceOfANewerOne) {
    // With "before" and kOnce this gives {"pc": {"name": "before"}, "items_modified": [...]}: an
    // old name together with something that no other reply tells.
    auto tells = [](const char* name, const char* more) {
        return text(R"({"pc": {"name": ")", name, R"("})", more, "}");
    };
    for (const char* trouble : {"", "lost"}) {
        SCOPED_TRACE(trouble);
        server->rewrite("battle/pass", [=](auto, auto) { return tells("after", ""); });
        // The first answer made here is the old one; isOld is kept by the lambda between calls,
        // which is why it is mutable.
        server->rewrite("presentbox/list", [=, isOld = true](auto, auto) mutable {
            constexpr const char* kOnce = R"(, "items_modified": [{"item_id": "11001", "num": 7}])";
            return std::exchange(isOld, false) ? tells("before", kOnce) : tells("after", "");
        });
        server->slowDown(std::chrono::seconds(5));
        auto aside = start(bag, NetworkManager::callBattlePass());
        auto hers = begin(NetworkManager::callPresentGetList);
        if (*trouble) {
            server->next(trouble, "presentbox/list");
            waitFor("the question", [&] { return isDialogOpen(); }, 15);
            waitFor("the lives", [&] { return aside->isDone(); });
            pilot.tap("button_Type2_Retry");
        }
        waitFor("both replies", [&] { return hers->isDone() && aside->isDone(); }, 15);
        EXPECT_EQ(pool.getPlayerName(), "after");
        // Replies are judged part by part: the old name is dropped, while the seven items that
        // came with it are taken into the pool.
        if (!*trouble) EXPECT_EQ(pool.getItemHaveNum(11001), 7);
    }
}

// The line has gone silent, and she waits for a live, too.
TEST_F(Network, TwoThatFailAtOnceAreAskedAboutOneByOne) {
    server->next("never", "battle/pass");
    server->next("never", "shop/get_all_list");
    RpcArguments arguments{"0", "0"};
    // Marks an unasked call as one whose end she is waiting for, so its failure is put to her like
    // that of a call of her own.
    arguments.isWatched = [] { return true; };
    auto live = start(bag, NetworkManager::Instance().RequestRPC_Unasked("battle/pass", arguments));
    waitFor("the call", [&] { return !asked().empty(); });
    auto hers = begin(NetworkManager::callGetAllProductList);
    waitFor("the first question", [&] { return isDialogOpen(); }, 15);
    // Long enough for both to have failed. There is one dialog all the same, and the answer to it
    // must reach the call it was opened for: Close ends the live, and her list is asked about
    // next.
    pilot.play(5);
    answer("button_Type2_Close");
    waitFor("its end", [&] { return live->isDone(); });
    bool wasFree = true;  // to buy the same with another finger
    receive<DialogNetworkErrorResultEvent>(
        bag, [&](const auto&) { wasFree = !isShown(fades.screenbasemask); });
    answer("button_Type2_Retry");
    EXPECT_FALSE(wasFree);
    waitFor("her reply", [&] { return hers->isDone(); });
    EXPECT_TRUE(hers->result().value());
    expectWayOn();
}

// To a server that knows no call again, each post is a new order.
TEST_F(Network, WhatMayHaveArrivedIsPostedOnceForEachTap) {
    for (const char* trouble : {"lost", "dropped", "page", "never"}) {
        SCOPED_TRACE(trouble);
        const size_t before = asked().size();
        // Three troubles for three dialogs; the fourth post goes through.
        server->next(trouble, "misc/chat_now", 3);
        auto call = begin(NetworkManager::callChatNow);
        for (size_t posts = 1; posts <= 3; ++posts) {
            // Eleven seconds, since "never" takes ten to be noticed.
            waitFor("the dialog", [&] { return isDialogOpen(); }, 11);
            // No post may be added without a tap: after the first dialog there has been one, after
            // the second two. That sets these troubles apart from "unknown", which is sent again
            // silently.
            EXPECT_EQ(asked().size() - before, posts);
            answer("button_Type4_Retry");
        }
        waitFor("the reply", [&] { return call->isDone(); });
        EXPECT_EQ(asked().size() - before, 4u);
    }
}

// They are in a bundle that hasn't come yet.
TEST_F(Network, ALostLineIsToldOfWithoutWaitingForTheWords) {
    ASSERT_TRUE(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).isGood());
    AssetManager::SaveINResourceVersion();
    // From here on downloads hang. The dialog still has to come within the usual ten seconds,
    // which it wouldn't if it first waited for the bundle with its words.
    server->next("never", world::GameServer::kAnyDownload, 100);
    server->next("dropped", "misc/chat_now");
    auto call = begin(NetworkManager::callChatNow);
    answer("button_Type4_Retry");
    waitFor("the reply", [&] { return call->isDone(); });
    EXPECT_TRUE(call->result().value());
}

TEST_F(Network, ALockThatHasEndedBehindTheErrorDialogStaysOver) {
    server->next("retry", "misc/chat_now");
    std::optional<InputLock> somebodyElses(std::in_place);
    auto unlocked = start(bag, NetworkManager::callChatNow());
    waitFor("the dialog", [&] { return isDialogOpen(); });
    // The lock was there when the dialog opened and ends while it is open. Putting back what was
    // found at the opening would lock the screen with nobody left to open it again.
    somebodyElses.reset();
    answer("button_Type2_Retry");
    waitFor("the reply", [&] { return unlocked->isDone(); });
    EXPECT_FALSE(fades.CheckMaskEnabled());
}

// Whatever comes together: calls that fail in all ways, screens that close, answers of all kinds
// and returns to the title.
TEST_F(Network, NothingLeavesItStuck) {
    // A fixed seed, so that a round that gets stuck does so again at the next run.
    std::mt19937 random(7);
    // Each option is as likely as the others, and naming one several times raises its chance:
    // pick(0, 0, 0, 1) gives 1 once in four times.
    auto pick = [&](auto&&... options) {
        std::common_type_t<decltype(options)...> all[] = {options...};
        return all[std::uniform_int_distribution<size_t>(0, std::size(all) - 1)(random)];
    };
    SceneManager& scenes = SceneManager::Instance();
    auto answerSomething = [&] {
        for (const char* button :
             {"button_Type1_OK", "button_Type2_Retry", "button_Type2_Close", "button_Type3_ToTitle",
              "button_Type4_Retry", "button_Type4_ToTitle"}) {
            std::string name = std::string("DialogNetworkError/") + button;
            bool isFree = isDialogOpen() && !scenes.CheckLoading() && pilot.find(name);
            // Half of the time a free button is passed over, so that dialogs stay open while other
            // things happen. The return leaves after one tap, as the dialog may be gone by then.
            if (isFree && pick(true, false)) return pilot.tap(name);
        }
    };
    std::function<void()> doings[] = {
        [&] {
            server->next(pick("ok", "retry", "title", "retry_title", "unknown", "garbage",
                              "dropped", "lost", "never"));
        },
        [&] {
            begin(pick(NetworkManager::callChatNow, NetworkManager::callBattlePass,
                       NetworkManager::callPresentGetList, unasked(NetworkManager::callItemList)));
        },
        [&] { begin(NetworkManager::callPlayerNameChange, "だれか"); },
        [&] { bag.clear(); },
        [&] { pilot.play(0.1); },
        [&] {
            if (pick(0, 0, 0, 1)) scenes.ReturnToTitle();
        },
        answerSomething,
    };
    for (int round = 0; round < 25; ++round) {
        SCOPED_TRACE(round);
        // Ten tickets for seven doings: calls, time and answers have two each. The way to the
        // title has one, and then goes ahead once in four times, so about one step in forty.
        for (int step = 0; step < 12; ++step) doings[pick(0, 1, 1, 2, 3, 4, 4, 5, 6, 6)]();
        begin(NetworkManager::callChatNow);
        waitFor(
            "the end of all that",
            [&] {
                // The wait has to go on answering, since a dialog without an answer would hold up
                // the queue until the limit.
                answerSomething();
                return bag.isEmpty() && !scenes.CheckLoading() && !isDialogOpen() &&
                       !fades.CheckMaskEnabled();
            },
            100);
    }
    server->callOffTroubles();
    // The last round may have ended at the title, where there is no session.
    logIn();
    expectWayOn();
}

TEST_F(Network, DownloadsCanBeTriedAgain) {
    for (const char* path : {"/city/ver/1.1a/version.json", "/city/master.json"}) {
        // The seventh letter tells the two paths apart: "/city/ver..." has a v there,
        // "/city/master.json" an m.
        auto load = [&] { return path[6] == 'v' ? loadVersionJSONWWW() : loadSDJSONWWW(); };
        for (const char* trouble : {"garbage", "page", "never"}) {
            SCOPED_TRACE(std::string(trouble) + " " + path);
            std::string address = singleRPCrequest::url();
            InputLock lock;  // the start-up holds one
            // A hundred, so that the silent tries between the dialogs fail as well and don't use
            // up the troubles.
            server->next(trouble, path, 100);
            auto run = start(bag, load());
            answer("button_Type2_Retry", 31);
            pilot.play(9);
            EXPECT_FALSE(isDialogOpen());
            answer("button_Type2_Close", 31);
            waitFor("the end", [&] { return run->isDone(); });
            server->callOffTroubles();
            EXPECT_FALSE(run->result().value());
            // A version file that couldn't be read must not have changed where the calls go, and
            // the master data from before is still in use.
            EXPECT_EQ(singleRPCrequest::url(), address);
            EXPECT_FALSE(pool.getSDPoolAll().agent.empty());
        }
        EXPECT_TRUE(result(load()));
    }
}

TEST_F(Network, DownloadsOfSomethingElseLeaveWhatIsThere) {
    struct Case {
        std::string& address;
        Routine<bool> (*load)();
        const char* body;
    };
    std::vector<Case> cases = {
        {singleRPCrequest::sddataurl, loadSDJSONWWW, R"({"agent": [], "dataversion": [7]})"},
        {singleRPCrequest::sddataurl, loadSDJSONWWW, R"({"item": [null, "sold out", {}]})"},
    };
    for (const char* body : kNoAnswers) {
        cases.push_back({singleRPCrequest::versionurl, loadVersionJSONWWW, body});
        cases.push_back({singleRPCrequest::sddataurl, loadSDJSONWWW, body});
    }
    for (const Case& one : cases) {
        SCOPED_TRACE(one.body);
        Parrot parrot(one.address, {.body = one.body});
        auto run = start(bag, one.load());
        answer("button_Type2_Close");
        waitFor("the end", [&] { return run->isDone(); });
        EXPECT_FALSE(run->result().value());
        // The old data may be replaced once the new has proved good, and not piece by piece while
        // it is read.
        EXPECT_FALSE(pool.getSDPoolAll().agent.empty());
    }
    expectWayOn();
}

TEST_F(Network, MasterDataHasAnEnd) {
    std::string body = files::read(world::GameServer::dataFolder() + "/master.json").value();
    // Spaces after the end are allowed in JSON, so the body could be read if it weren't for its
    // length, and the length alone has to make it fail.
    Parrot parrot(singleRPCrequest::sddataurl, {.body = body + std::string(kLongestInMemory, ' ')});
    auto run = start(bag, loadSDJSONWWW());
    answer("button_Type2_Close");
    waitFor("the end", [&] { return run->isDone(); });
    EXPECT_FALSE(run->result().value());
    EXPECT_THAT(lines, testing::Contains(testing::HasSubstr("longer than")));
}

TEST_F(Network, ACallsAnswerHasAnEnd) {
    std::string body = R"({"result": {"pc": {"level": 9}}})" + std::string(kLongestInMemory, ' ');
    Parrot parrot(singleRPCrequest::url(), {.body = body});
    // Asks below NetworkManager, where a failure is returned as an error and no dialog opens. Code
    // 8 is also what the replies that can't be read give in a later test.
    data::jsonerror error = result(gamerpcext::RequestRPC("any", {}, "key")).error;
    EXPECT_EQ(error.code, 8);
    EXPECT_THAT(error.message, testing::HasSubstr("longer than"));
}

TEST_F(Network, WhatFindsNoRoomIsNotBlamedOnTheReception) {
    namespace fs = std::filesystem;
    // The link can't be made while something is at that path.
    fs::remove_all(LocalFolders::cache());
    fs::create_directory_symlink("/proc", LocalFolders::cache());  // where nothing is ever free
    // A full disk is blamed only where the data may have come. Where it can't have, she is told
    // about the reception, though there is no room here either.
    for (auto [mayHaveCome, words] : {std::pair(false, "電波"), {true, "空き容量"}}) {
        auto run = start(bag, NetworkManager::Instance().OpenDataDLErrorDialog("", mayHaveCome));
        waitFor("the dialog", [&] { return isDialogOpen(); });
        pilot.play(0.5);
        EXPECT_THAT(textOf("text_MainMassage"), testing::HasSubstr(words));
        answer("button_Type2_Close");
        waitFor("the end", [&] { return run->isDone(); });
    }
}

TEST_F(Network, ALostPictureIsTriedForAWhileBeforeSheIsAskedAgain) {
    addScreen<ScreenBase>("ScreenLost",
                          "<Screen><PictureSlot id='picture' size='100 100'/></Screen>");
    screens.AddScreen("ScreenLost");
    waitFor("the screen", [&] { return pilot.find("ScreenLost"); });
    PictureSlot& slot = *screens.GetScreen<ScreenBase>("ScreenLost")->object().find<PictureSlot>();
    bool hasCome = false;
    ASSERT_TRUE(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).isGood());
    server->next("dropped", world::GameServer::kAnyDownload, 100);
    server->next("retry", "misc/chat_now");
    auto call = begin(NetworkManager::callChatNow);
    waitFor("the question about the call", [&] { return isDialogOpen(); });
    slot.show(AppDefine::getResourceURL_MAPIMAGE("21_0001_0001"), [&] { hasCome = true; });
    pilot.play(1);
    // Counted when the tries made at first are over. While a question is open there must be no
    // more of them.
    const size_t tries = server->downloaded().size();
    pilot.play(9);
    EXPECT_EQ(server->downloaded().size(), tries);  // the question could stay open over night
    // The first Retry is for the call and the later ones are for the picture, which is tried
    // silently for nine seconds after each.
    for (int times = 0; times < 3; ++times) {
        answer("button_Type2_Retry");
        pilot.play(9);
        EXPECT_FALSE(isDialogOpen());
    }
    server->callOffTroubles();
    // The downloads work again during such a while, so the picture comes without another tap.
    waitFor("the picture", [&] { return hasCome; });

    // What she does without is left alone, though a banner may want it every few seconds, and
    // comes by itself, as the music does. A server that has said no isn't asked at once either.
    server->next("page", world::GameServer::kAnyDownload, 100);
    const std::string banner = AppDefine::GetResourceURL_RotationBanner("banner_raid");
    slot.show(banner);
    // The banner is asked for every four seconds, twice after Retry and twelve times after Close.
    // None of it may reach the server or open a dialog.
    for (auto [button, seconds] :
         {std::pair("button_Type2_Retry", 8), {"button_Type2_Close", 48}}) {
        answer(button, 30);
        const size_t before = server->downloaded().size();
        for (int second = 0; second < seconds; second += 4) {
            slot.show(banner);
            pilot.play(4);
            EXPECT_FALSE(isDialogOpen());
        }
        EXPECT_EQ(server->downloaded().size(), before);
    }
    // She taps for a story: that is a try, and is told of.
    for (int taps = 0; taps < 2; ++taps) {
        const size_t before = server->downloaded().size();
        // Two files are wanted at once, yet the count grows by one and there is a single question
        // to answer.
        for (const char* part : {"cast", "main_14"})
            start(bag, DataLoader::AssetDataLoadAsync<TextAsset>(
                           text(AppDefine::COMMON_URL, "Adventure/Scenario/", part, ".txt")));
        answer("button_Type2_Close");
        pilot.play(4);
        EXPECT_FALSE(isDialogOpen());
        EXPECT_EQ(server->downloaded().size(), before + 1);
    }
    MySoundManagerScript& sound = MySoundManagerScript::Instance();
    sound.PlayBGM(SOUND_BGM_NUM::HOME, 0);
    pilot.play(1);
    server->callOffTroubles();
    // With a minute gone, what was given up is tried again: neither the banner nor the music is
    // asked for a second time here.
    pilot.play(60);
    EXPECT_TRUE(slot.image().sprite);
    EXPECT_TRUE(sound.AttachBGMSource.isPlaying());
}

TEST_F(Network, EffectsThatWereLostAtTheStartSoundOnceTheyCanBeHad) {
    ASSERT_TRUE(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).isGood());
    AssetManager::SaveINResourceVersion();
    // For good, as the reloads may take any number of tries. It is aimed at the effects, so other
    // downloads go on.
    server->next("page", "*/effects", world::GameServer::kForGood);
    MySoundManagerScript& sound = MySoundManagerScript::Instance();
    // The list has come by the second time.
    for (int reloads = 0; reloads < 2; ++reloads) {
        auto reload = start(bag, sound.ReloadAudioClipDic());
        waitFor("the reload", [&] { return reload->isDone(); });
    }
    auto isHeard = [&] {
        // Stops what may still sound from the time before, so that isPlaying() speaks of this
        // effect.
        sound.AttachSESource.stop();
        sound.PlaySE(20);
        pilot.play(0.1);
        return sound.AttachSESource.isPlaying();
    };
    EXPECT_FALSE(isHeard());
    server->callOffTroubles();
    // A little over a minute, after which what was lost is tried again without another reload.
    pilot.play(62);
    EXPECT_TRUE(isHeard());
}

TEST_F(Network, AGirlWhoseFigureWasLostComesOnceItIsTriedAgain) {
    ASSERT_TRUE(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).isGood());
    auto load = [&] {
        return start(bag, DataLoader::Load(AppDefine::getResourcePath_SkeltonData("0002"), "0002"));
    };
    server->next("dropped", world::GameServer::kAnyDownload, 100);
    Bag asking;  // about another download, in the very frame in which this one breaks off
    receive<AssetDownloadFailedEvent>(asking,
                                      [](const auto&) { Orvanta::get().loader().tryAgain(); });
    auto lost = load();
    answer("button_Type2_Retry");
    asking.clear();
    server->callOffTroubles();
    pilot.play(0.5);
    // It had broken off before the server was well again, and that stays its result. A new load
    // has to ask anew and must not be given the old failure.
    EXPECT_FALSE(lost->result().value());
    auto next = load();  // for the next live
    waitFor("the figure", [&] { return next->isDone(); });
    EXPECT_TRUE(next->result().value());

    // In a live she comes by herself.
    server->next("page", world::GameServer::kAnyDownload, 100);
    auto& girl = Engine::get().root().add("girl").add<CharacterUnit>();
    girl.SetDataAsset("0003", "0003");
    pilot.play(5);
    // She is there without a figure, and nothing is asked for again after this: once the minute is
    // over, the unit has to fetch the figure on its own.
    EXPECT_FALSE(girl.skeleton().figure().data());
    // The gacha's girl, too.
    screens.ChangeScreen(ScreenName::Gacha);
    auto dancer = [&] {
        // The stage comes with the screen, so there is none at first, and the waiting below asks
        // until there is.
        Object* stage = pilot.find("objSkeletonGacha");
        return stage ? stage->find<Figure>() : nullptr;
    };
    waitFor("the gacha", [&] { return dancer(); });
    pilot.play(5);
    EXPECT_FALSE(dancer()->data());
    server->callOffTroubles();
    pilot.play(62);
    EXPECT_TRUE(girl.skeleton().figure().data());
    EXPECT_TRUE(dancer()->data());
}

TEST_F(SampleWorld, MasterDataShipsInsideToo) {
    // Nobody has logged in here, so no version can have come from a server, and the one found
    // below is that of the data inside.
    EXPECT_FALSE(pool.getSDDataVersion());
    ASSERT_TRUE(result(loadSDJSONResource()));
    EXPECT_FALSE(pool.getSDPoolAll().agent.empty());
    EXPECT_THAT(pool.getSDDataVersion(), testing::Optional(testing::Not(testing::IsEmpty())));
}

TEST_F(Network, WhatCannotBeReadIsNoSuccess) {
    // A code sent as a word of digits is read as a number, and null, false, an empty text or an
    // empty list mean that there is no error. An error that is there but can't be read as a number
    // gives 8, even beside a good result.
    std::vector<std::pair<const char*, int>> codes = {
        {R"({"error": [{"code": 1}], "result": {}})", 8},
        {R"({"error": {"code": "E_DB"}, "result": {"pc": {"level": 9}}})", 8},
        {R"({"error": {"code": {}}, "result": {}})", 8},
        {R"({"error": {"code": "15001"}})", 15001},
        {R"({"error": {"code": null}, "result": {}})", 0},
        {R"({"error": null, "result": {}})", 0},
        {R"({"error": false, "result": {}})", 0},
        {R"({"error": "", "result": {}})", 0},
        {R"({"result": {}})", 0},
        {R"({"jsonrpc": "2.0", "id": 7, "result": []})", 0},
        {R"({"jsonrpc": "2.0", "id": 7, "error": [], "result": null})", 0},
        {R"({"jsonrpc": "2.0", "id": 7, "error": {"code": 0, "message": ""}})", 0}};
    for (const char* body : kNoAnswers) codes.emplace_back(body, 8);
    for (auto [body, code] : codes) {
        // Made anew for each body, and in its place as long as the call runs.
        Parrot parrot(singleRPCrequest::url(), {.body = body});
        auto outcome = result(gamerpcext::RequestRPC("any", {}, "key"));
        EXPECT_EQ(outcome.error.code, code) << body;
        EXPECT_TRUE(outcome.result || code != 0) << body;  // callers take null for a failure
    }
    // One of the bodies above says level 9 beside an error; nothing of it may have reached the
    // pool.
    EXPECT_EQ(pool.getPlayerLevel(), 1);
}

TEST_F(Network, NullsInListsReachNobody) {
    Parrot parrot(singleRPCrequest::url(), {.body = R"({"result": {
        "presentboxs": {"present_items": [null], "present_lists": [null, {"present_id": "1"}],
                        "present_char_messages": [null], "present_histories": [null]},
        "union": {"suggest": [null], "found": [null], "our": [null], "members": [null]},
        "info_all": {"info": [null]}, "gacha_lot": {"titles": [null]}}})"});
    Reply reply = result(call(NetworkManager::callPresentGetList, 0));
    // Both are looked at, as the caller reads the reply and the screens read the pool. The null
    // before present 1 is dropped, and the present stays.
    for (const data::responsebody* body : {reply.get(), &std::as_const(pool).getPoolResult()}) {
        EXPECT_EQ(body->presentboxs->present_lists.size(), 1u);
        // In the body above each null stands first in its list, so this text finds those that were
        // left in.
        EXPECT_THAT(writeJson(*body), testing::Not(testing::HasSubstr("[null")));
    }
    // These work with the lists that are now in the pool.
    EXPECT_TRUE(result(call(NetworkManager::callPresentListReceiveAll)));
    EXPECT_TRUE(result(call(NetworkManager::callMessageListReceiveAll)));
}

TEST_F(Network, TakesTheServersTimeWhateverTheClockOnTheWallShows) {
    // A copy, because setenv() may put an end to what getenv() points to.
    std::string zone = getenv("TZ") ? getenv("TZ") : "";
    // One hour ahead of GMT and two in summer, which ends on the last Sunday of October at three.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    // Summer time ends: it is half past two twice.
    for (auto [date, time] :
         {std::pair<const char*, double>("Sun, 27 Oct 2024 00:30:00 GMT", 1729989000),
          {"Sun, 27 Oct 2024 01:30:00 GMT", 1729992600},
          {"Fri, 31 Dec 9999 00:00:00 GMT", 253402214400}}) {
        Parrot parrot(singleRPCrequest::url(),
                      {.body = R"({"result": {}})", .headers = {{"Date", date}}});
        ASSERT_TRUE(result(call(NetworkManager::callChatNow)));
        EXPECT_NEAR(static_cast<double>(pool.getNowUnixTime()), time, 60) << date;
    }
    // The zone holds for the whole process, so the tests after this one would otherwise run in it.
    zone.empty() ? unsetenv("TZ") : setenv("TZ", zone.c_str(), 1);
    tzset();
}

TEST_F(Network, LevelUpsWaitForEachWhoHoldsThem) {
    // Empty screens in place of the real ones: what matters is whether the level-up is opened.
    addScreen<ScreenBase>(ScreenName::LevelUp, "<Screen/>");
    addScreen<ScreenBase>(ScreenName::LeftedResult, "<Screen/>");
    addScreen<ScreenBase>("ScreenTown", "<Screen/>");
    screens.ChangeScreen("ScreenTown");
    waitFor("ScreenTown");
    pool.setNeedPlayerLevelUpView(1);
    NetworkManager& network = NetworkManager::Instance();
    Parrot parrot(singleRPCrequest::url(), {.body = R"({"result": {}})"});
    auto isShownAfterTheReport = [&] {
        // The report has to be over, or a level-up that comes a little later would be taken for
        // none.
        waitFor("the report", [&] { return network.GetObservable()->isDone(); });
        return !screens.CheckDisable(ScreenName::LevelUp);
    };

    pool.setPlayerLevelUpViewWait(true);  // as home does
    network.sendLeftBattleResult();
    EXPECT_FALSE(isShownAfterTheReport());

    // Taken while home still holds them, so that there is no moment at which nobody does. When
    // home lets go in the next lines, this hold alone has to keep the level-up back.
    auto hold = pool.holdLevelUps();
    network.sendLeftBattleResult();
    pool.setPlayerLevelUpViewWait(false);
    EXPECT_FALSE(isShownAfterTheReport());
    pilot.play(0.5);
    EXPECT_TRUE(screens.CheckDisable(ScreenName::LevelUp));
    // The last hold is gone, and that alone opens the screen; no further report is sent.
    hold.reset();
    waitFor(ScreenName::LevelUp);
}
