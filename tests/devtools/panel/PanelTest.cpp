/*
 * Works the debug panel by taps and typed numbers and checks what follows in the engine, the
 * settings, the scene and the log. One fixture opens the panel at once and can read its failure
 * line; the other leaves the panel aside and puts the debug methods to the server directly.
 */
#include <SDL_keycode.h>

#include "battle/BattleManager.h"
#include "devtools/panel/DebugOptions.h"
#include "devtools/reporter/QY_Settings.h"
#include "devtools/ToolsWorld.h"
#include "engine/ui/InputField.h"
#include "social/chat/ChatManager.h"

using namespace game;
using namespace testing;

namespace {

struct Panel : ToolsWorld {
    Panel() { pilot.tap("mPanelMark"); }
    std::string failure() { return pilot.find("mFailure")->get<Label>()->text(); }
    void type(const std::string& entry, const char* number) {
        pilot.tap(entry + "/number");
        pilot.find(entry + "/number")->get<InputField>()->setText(number);
        pilot.press(SDLK_RETURN);
    }
};

struct DebugMethods : HomeWorld {
    // Waits for an answer or for the error dialog, whichever comes first. After a dialog it also
    // waits until the request has ended and the dialog is gone, so that the next call does not
    // take the old dialog for its own. A null reply stands for a refusal.
    Reply ask(const char* method, RpcArguments arguments) {
        auto run = start(bag, NetworkManager::Instance().RequestRPC_NoMask(method, arguments));
        waitFor(method, [&] { return run->isDone() || shows("DialogNetworkError"); });
        if (run->isDone()) return *run->result();
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor("it to go", [&] { return run->isDone() && !shows("DialogNetworkError"); });
        return nullptr;
    }
};

}  // namespace

TEST_F(Panel, SetsValuesWithinTheirRangesAndTellsOfFailedActions) {
    // 99 is cut to 10. A lone "-" is no number and leaves that 10 standing, which is why one step
    // down gives 9.
    type("GameSpeed", "99");
    EXPECT_EQ(Engine::get().timeScale, 10);
    type("GameSpeed", "-");
    pilot.tap("GameSpeed/less");
    EXPECT_EQ(Engine::get().timeScale, 9);
    pilot.tap("SS撮影有効化/flag");
    EXPECT_FALSE(QY::QY_Settings::Instance().IsCreateScreenShot);

    // The line is read before each press, so kinds 0 to 3 are shown to leave it empty, and what it
    // says afterwards comes from the 7.
    for (const char* kind : {"0", "1", "2", "3", "7"}) {
        EXPECT_EQ(failure(), "");
        type("errorType", kind);
        pilot.tap("SendError");
    }
    EXPECT_THAT(failure(), HasSubstr("Exception"));
    EXPECT_THAT(complaints, ElementsAre("Warning", "Error", "SendError failed: Exception"));
    // This test has not entered the town; the next one taps the same entry there and it works.
    pilot.tap("ログの背景を透過する");
    EXPECT_THAT(failure(), HasSubstr("ログ背景透過する"));

    pilot.tap("ErrorDialogTitle");
    waitFor("the error", [&] { return shows("DialogNetworkError") && !shows("mPanel"); });
    pilot.play(1);
    picture("panel_error");
}

TEST_F(Panel, SwitchesTheLivesLogAndStopsAllBeforeItLeavesTheTown) {
    enterTown();
    waitFor("a live", [] { return BattleManager::Instance().IsBattleStart(); }, 60);
    auto& log = *Engine::get().root().findByName("logScreenCanvas")->get<CanvasGroup>();
    for (float alpha : {1, 0, 1}) {
        pilot.tap("ログの背景を透過する");
        EXPECT_EQ(log.alpha, alpha);
    }
    // Has to hold first, or the closed connection at the end would prove nothing.
    ASSERT_TRUE(ChatManager::Instance().isConnected());
    // The purchase gets no answer, so it is still open when the scene changes.
    server->next("never", "shop/buy_item");
    pilot.tap("VipLevelUp");
    pilot.tap("RaidInsert");
    pilot.tap("DebugAnimationCheckScene");
    size_t asked = server->asked().size();
    // Long enough for an abandoned request to show itself by a repeat or a complaint.
    pilot.play(35);
    EXPECT_EQ(Engine::get().scene()->name, "AnimationConfirmScene");
    EXPECT_EQ(server->asked().size(), asked);
    EXPECT_FALSE(ChatManager::Instance().isConnected());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(DebugMethods, AreAnsweredForDevelopmentOnly) {
    // The braces run the three calls in the order written, one at a time.
    auto allAnswers = [&] {
        return std::vector{!!ask("__raid/insert", {"201"}),
                           !!ask("shop/buy_item", {"19", "4", "10"}),
                           !!ask("sample/create", {singleRPCrequest::hwuuid, "0", "1", "A"})};
    };
    EXPECT_THAT(allAnswers(), Each(false));
    EXPECT_FALSE(ask("shop/buy_item", {"19", "4", "10", "1"}));
    server->serveDevelopment();
    EXPECT_THAT(allAnswers(), Each(true));
    EXPECT_EQ(pool.getPlayerVipLevel(), 1);

    // Development mode still looks at the arguments: the same methods are refused with other
    // values.
    EXPECT_FALSE(ask("__raid/insert", {"5"}));
    EXPECT_FALSE(ask("shop/buy_item", {"19", "4", "0"}));
    EXPECT_FALSE(ask("sample/create", {"another device"}));
}
