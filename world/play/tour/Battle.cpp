// A live from its start to the countdown for the next.
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "play/Tour.h"

namespace world {
namespace {

using namespace game;

bool isDancingSolo() {
    const auto units = field<CharacterManager>().object().parent()->findAll<CharacterUnit>();
    return std::ranges::any_of(units, &CharacterUnit::IsSkill);
}

void play(Tour& tour) {
    const BattleManager& battle = BattleManager::Instance();
    auto stop = [&](const char* picture, double after, const std::function<bool()>& hasCome) {
        tour.player.Pilot::waitFor(picture, hasCome, 300);
        tour.player.play(after);
        tour.picture(picture);
    };
    auto plays = [&](const char* action) {
        return [&, action] { return battle.currentAction == action; };
    };

    tour.enterTown("growing");
    tour.player.tap("ScreenFooter/buttonMenuIn");
    tour.player.play(1);
    tour.player.tap("ScreenFooter/buttons1");
    tour.player.Pilot::waitFor("the end of a live", plays("battle_end"), 300);
    stop("start", 0.8, plays("battle_start"));
    stop("performance", 0.7, plays("attack_agent"));
    stop("unique_skill", 1.2, isDancingSolo);
    stop("gathering", 3, plays("attack_result"));
    tour.visit({{"uiTapButton", "", "log", 1}});
    tour.player.tapAt({20, 540});
    stop("win", 1.5, plays("battle_end"));
    stop("countdown", 2, [&] { return battle.BattleState == BattleManager::State::Finish; });
}

const Tour::Entry kEntry("battle", play);

}  // namespace
}  // namespace world
