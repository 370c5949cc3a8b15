// A panel of 200 lines that scrolls while more come in, and a room of 10,000 that takes another.
#include "engine/core/Log.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/chat/ScreenChat.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    tour.enterTown("member");
    tour.player.play(3);
    ChatManager& chat = ChatManager::Instance();
    int count = 0;
    auto hear = [&](int64_t time) {
        std::string words = text(++count, "番目です。");
        for (int i = 0; i < count % 5; ++i) words += "今日のライブも、とても楽しかったですね。";
        chat.InsertMessage({"world", "u200001", "みずたまり", time, 10001 + count % 30, words}, 0);
    };
    // The count is added to this time, so each line is newer than those before it. Subtracting the
    // count, as the second measurement does, makes each one older than all that were put in here.
    constexpr int64_t kLater = int64_t{1} << 41;
    while (count < 10'000) hear(kLater + count);
    measureCalls("taking in 100 lines", [&](int) {
        for (int i = 0; i < 100; ++i) hear(kLater + count);
    });
    measureCalls("taking in 100 that are older than all", [&](int) {
        for (int i = 0; i < 100; ++i) hear(kLater - count);
    });

    ScreenManager::Instance().ChangeScreen(ScreenName::Chat);
    tour.player.waitFor("citychat_world/txt_main");
    tour.player.play(2);
    auto& view = *tour.player.find("citychat_world/chatscrollrectNew")->get<ChatScrollRect>();
    measure("the chat at rest", app, 5);
    measure("scrolling the chat", app, 20, [&](int frame) {
        if (frame % 60 == 0) hear(kLater + count);
        view.isTouch = true;
        // Moves from 1/1200 in the first frame to 1 in frame 1,199, the last of 20 seconds at 60
        // frames each. Once a second a new line arrives on the way.
        view.setPosition({0, static_cast<float>(frame + 1) / 1200});
    });
}

const world::Tour::Entry kEntry("bench_chat", run);

}  // namespace
