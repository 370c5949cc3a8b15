#pragma once

#include <algorithm>

#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/menu/BattleMenu.h"
#include "startup/HomeWorld.h"

// A player at home, while her girls dance.
struct LiveWorld : HomeWorld {
    using HomeWorld::HomeWorld;
    using State = game::BattleManager::State;
    static constexpr double kLongestLive = 200;  // seconds

    void watch() {
        screens.ChangeScreen(game::ScreenName::Quest);
        waitFor("the live",
                [&] { return screens.GetCurrentScreenId() == game::ScreenName::Quest; });
    }
    void waitForState(State state) {
        waitFor("a state of the live", [&] { return battle.BattleState == state; }, kLongestLive);
    }
    void waitForAction(const std::string& action) {
        waitFor(action, [&] { return battle.currentAction == action; }, kLongestLive);
    }
    // When they have faded in or out.
    std::vector<int> litArrows() {
        pilot.play(1.1);
        std::vector<int> lit;
        for (int i = 0; i < game::BattleMenu::kArrows; ++i) {
            auto* arrow = game::field<game::BattleMenu>().object().findByName(
                game::text("bossProgressArrow", i));
            lit.push_back(arrow->isActive() && arrow->get<engine::Image>()->alpha() == 1);
        }
        return lit;
    }
    // For as long as it runs, this dialog is closed whenever it comes.
    engine::Routine<> dismiss(const char* id) {
        for (;; co_await engine::frames(1)) {
            if (!isInFront(id)) continue;
            pool.resetNeedPlayerLevelUpView();
            pool.resetLeftedResult();
            screens.RemoveScreen(id);
        }
    }

    std::shared_ptr<const void> noRankUps = pool.holdLevelUps();  // they would lie over everything
    std::shared_ptr<engine::Tie> skipsMainStory = engine::start(bag, world::skipMainStory());
    game::BattleManager& battle = game::BattleManager::Instance();
};
