// A live from its start to the curtain before the next.
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/hud/BattleUIManager.h"
#include "play/Tour.h"

namespace world {
namespace {

using namespace game;

// One of the player's girls is in that motion; without a name, in her solo.
bool dances(const std::string& motion = {}) {
    // Looks at the player's side only, and one active girl in the motion is enough. The name of a
    // solo is made from each girl's own ID, so it has to be worked out anew for every girl, while
    // a given motion is the same for all.
    const auto& team = field<CharacterManager>().GetGroupeCharacters(BattleCommon::PLAYER);
    return std::ranges::any_of(team, [&](const auto& girl) {
        auto solo = ANIMATIONNAME_LIST::CreateUniqueSkillAnimationName(girl->GetCharacterID());
        return girl->IsCurrentActive() &&
               girl->IsCompareAnimationName(0, motion.empty() ? solo : motion);
    });
}

// Returns a question to be asked again and again: the effect is looked up at each call, not when
// the question is made.
auto shows(AESetting::AfterEffectName effect) {
    return [effect] { return field<BattleUIManager>().GetAfterEffectObj(effect).CheckPlay(); };
}

void play(Tour& tour) {
    const BattleManager& battle = BattleManager::Instance();
    // Waits for the moment, plays on a little so that the motion or effect has unfolded, then
    // takes the picture. The picture's name also tells what is being waited for.
    auto stop = [&](const char* picture, double after, const std::function<bool()>& hasCome) {
        tour.player.Pilot::waitFor(picture, hasCome, 300);
        tour.player.play(after);
        tour.picture(picture);
    };
    // The action is copied, because the parameter is gone by the time the returned question is
    // asked.
    auto plays = [&](const char* action) {
        return [&, action] { return battle.currentAction == action; };
    };

    tour.enterTown("growing");
    tour.player.tap("ScreenFooter/buttonMenuIn");
    tour.player.play(1);
    tour.player.tap("ScreenFooter/buttons1");
    // A live may already be under way when the tour arrives. Waiting for its end makes the stops
    // below begin with the start of the next one. They have to stay in the order of the live, for
    // a moment that has passed isn't seen again in it.
    tour.player.Pilot::waitFor("the end of a live", plays("battle_end"), 300);
    stop("start", 1.2, shows(AESetting::BattleStart));
    stop("passive_skill", 0.6, plays("passive_param"));
    stop("unique_skill", 0.8, [] { return dances(); });
    stop("performance", 0.9, [] { return dances("12_0000_0030"); });
    stop("gathering", 0.9, plays("attack_result"));
    stop("cheers", 0.55, shows(AESetting::EnergyBall_Player));
    // With the 0.55 of the stop above, the log is opened 1.75 seconds of play after the cheers
    // were first seen.
    tour.player.play(1.2);
    tour.visit({{"uiTapButton", "", "log", 1}});
    tour.player.tapAt({20, 540});
    stop("win", 1.5, shows(AESetting::Win));
    stop("countdown", 1.5, shows(AESetting::Next));
    stop("curtain", 1.8, shows(AESetting::TransitionIn));
}

const Tour::Entry kEntry("battle", play);

}  // namespace
}  // namespace world
