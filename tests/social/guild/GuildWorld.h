#pragma once

#include "startup/HomeWorld.h"

// A ready-made player at the guild screen, or at another player's card.
struct GuildWorld : HomeWorld {
    using Texts = std::vector<std::string>;

    void open() {
        screens.ChangeScreen(game::ScreenName::Guild);
        waitFor("the guild screen", [&] { return shows(game::ScreenName::Guild); });
        settle();
    }
    // Until nothing is on its way any more.
    void settle(const char* front = game::ScreenName::Guild) {
        pilot.play(0.1);
        waitFor(front);
        pilot.play(0.1);
    }
    void acceptError(const char* front = game::ScreenName::Guild) {
        pilot.tap("DialogNetworkError/button_Type1_OK");
        settle(front);
    }
    // What the message box says, which is then answered.
    std::string answer(const std::string& button) {
        pilot.play(0.1);
        waitFor("a question", [&] { return shows("DialogMultipurpose/" + button); });
        std::string message = textOf("text_MainMassage");
        pilot.tap("DialogMultipurpose/" + button);
        return message;
    }
    void enter(const char* button, const std::string& words) {
        pilot.tap(button);
        pilot.tap("DialogCommonInputField/inputField");
        pilot.type(words);
        pilot.tap("DialogCommonInputField/buttonOk");
    }
    // The calls of guilds and cards since this was last asked.
    Texts calls() {
        Texts all = server->asked(), recent;
        for (; seen < all.size(); ++seen) {
            for (const char* topic : {"union", "chat/", "city/friendship"}) {
                if (all[seen].starts_with(topic)) recent.push_back(all[seen]);
            }
        }
        return recent;
    }
    size_t seen = 0;
};
