#pragma once

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "battle/LiveWorld.h"
#include "battle_view/hud/BattleUIManager.h"
#include "shell/sound/MySoundManagerScript.h"

// A new player's lives in long frames, with all that the server is told of them.
struct LoopWorld : LiveWorld {
    using Change = std::function<void(boost::json::object& result)>;
    using enum game::BattleStackData;
    static constexpr int kFirstStage = 60101, kSecondStage = 60102;

    LoopWorld() {
        pilot.frameTime = 0.1;
        for (const char* method : {"battle/start", "battle/end", "battle/tutorial"}) answer(method);
    }

    // Calls that get through are noted in `sent`: "battle/end 60101".
    void answer(const std::string& method, Change change = {}) {
        server->rewrite(method, [=, this](const auto& arguments, const std::string& text) {
            std::string& line = sent.emplace_back(method);
            for (const auto& argument : arguments) line += " " + argument.value_or("null");
            boost::json::object result = boost::json::parse(text).as_object();
            if (change) change(result);
            return boost::json::serialize(result);
        });
    }
    static boost::json::object& recordIn(boost::json::object& result, const char* name) {
        return result.at("battle").at(name).as_object();
    }

    // Whenever she is told of a failure, she closes the message, or tries again where she can't.
    void putUpWith(const std::string& what, const std::function<bool()>& hasCome) {
        auto isAsked = [&] { return isInFront(game::ScreenName::DialogNetworkError); };
        while (waitFor(what, [&] { return hasCome() || isAsked(); }, kLongestLive), !hasCome()) {
            for (const char* button :
                 {"button_Type1_OK", "button_Type2_Retry", "button_Type4_Retry"}) {
                if (shows(button)) pilot.tap(button);
            }
            ++messages;
        }
    }
    void awaitLive() {
        putUpWith("a live", [&] { return battle.IsBattleStart(); });
    }
    int music() {  // which follows a little later
        const int& number = game::MySoundManagerScript::Instance().currentbgm;
        waitFor("the music", [&] { return number != -1; });
        return number;
    }
    void skip() {
        engine::start(bag, battle.BattleskipEvent());
        waitFor("the skip", [&] { return !battle.IsBattleStart(); });
    }
    // The present live's time is over at once, so that there is no countdown after it.
    void hurry() {
        lockstep.skip(std::chrono::minutes(2));
        skip();
    }
    void nextLive() {
        hurry();
        awaitLive();
    }
    void begin() {
        enterTown();
        awaitLive();
    }
    // Her girls have won often enough while she was away.
    void beginAtBoss() {
        lockstep.skip(std::chrono::minutes(30));
        engine::start(bag, dismiss(game::ScreenName::LeftedResult));
        begin();
    }
    void reserveBoss() {
        battle.SetRequestID(game::Stage_Id, kFirstStage);
        battle.SetRequestID(game::Is_Boss, 1);
        battle.SetBattleTypeStack(Boss);
        battle.SetBossChallenge(game::BattleMenu::BossChallenge::Reserved);
    }

    static game::BattleUIManager& hud() { return game::field<game::BattleUIManager>(); }
    static game::BattleMenu& menu() { return game::field<game::BattleMenu>(); }
    static bool isCurtainDrawn() {
        game::AEPlayer& curtain = hud().GetAfterEffectObj(game::AESetting::TransitionIn);
        return curtain.GetRunnningTime() > 0 &&
               curtain.object().child(0).get<engine::CanvasGroup>()->alpha > 0;
    }
    static std::string textOf(const char* label) {
        return hud().object().findByName(label)->get<engine::Label>()->text();
    }

    std::vector<std::string> sent;
    int messages = 0;  // about failures
};
