/*
 * Plays four combats between two guilds, drawn at random. Play draws the whole course first and
 * then starts a routine, which skips the combats that the elapsed time has passed, fights the
 * others, replaces the loser's figure after each and ends with a result picture and the callback.
 * Figures load in routines of their own, so a motion asked for too early is kept in the unit and
 * begun when loading ends. The routines live in bags, and clearing a bag is what ends them.
 */
#include "events/gvg/live/GvgProgressCtrl.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/helpers/Random.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterUnit.h"
#include "battle_view/field/EffectManager.h"
#include "engine/anim/Tween.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using namespace GvgMap;

constexpr size_t kCombats = 4, kSides[] = {INDEX_LEFT, INDEX_RIGHT};
constexpr int kOrder = -1100;       // of the figures
constexpr int kSpecialFighter = 3;  // she has an aura
constexpr float kScale = 0.25f;

// The length is deduced from the argument, so a braced list can be passed as well as an array, and
// the index stays within it.
template <class T, size_t count>
T anyOf(const T (&choices)[count]) {
    return choices[randomBelow(count)];
}

// A shadow and effects come sorted for a dancer of the live, which would be over all overlays.
void sortWithFigure(Object& figure) {
    for (SortGroup* group : figure.findAll<SortGroup>()) {
        // Only orders above 0 are moved, so a second pass over the same figure changes just what
        // has been added since: 5 becomes -1095 and is then left alone.
        if (group->order > 0) group->order += kOrder;
    }
}

}  // namespace

// --- what happens ---

int GvgProgressCtrl::getAgentIdAtRandom() {
    // Of these, 10003 becomes skeleton 3, the fighter with the aura.
    return anyOf({10001, 10003, 10015, 10019, 10021});
}

// The loser of each combat is replaced and the winner stays. If the coins fall left, left, right,
// left, the left brings 2 fighters and the right 3. Both counts together are 5: two to begin with
// and one after each of the first three combats.
GvgProgressParam GvgProgressCtrl::createProgressData() {
    GvgProgressParam param;
    param.DirectionOwner = randomBelow(2) ? Direction::Right : Direction::Left;
    // It is kept from one combat to the next, so the side that stays on retains its fighter and
    // name and only gets a new message.
    GvgProgressCombatResultPair pair;
    size_t winner = 0;
    int streak = 0;
    for (size_t combat = 0; combat < kCombats; ++combat) {
        for (size_t side : kSides) {
            // A streak of 0 means that nobody has fought yet, so both sides get a fighter whatever
            // winner starts as.
            if (streak > 0 && side == winner) {
                pair.of(side).Message = std::to_string(streak) + "連勝";
                continue;
            }
            ++(side == INDEX_LEFT ? param.PutAgentCountL : param.PutAgentCountR);
            int agent = getAgentIdAtRandom();
            pair.of(side) = {agent, "Player" + std::to_string(agent + 10000), "挑戦者"};
        }
        size_t toss = anyOf(kSides);
        // This compares with the previous winner and so has to come before winner is overwritten.
        streak = toss == winner ? streak + 1 : 1;
        winner = toss;
        for (size_t side : kSides)
            pair.of(side).Result = side == winner ? GvgResultType::Win : GvgResultType::Lose;
        param.ListGvgProgressCombatResultPair.push_back(pair);
    }
    return param;
}

// --- the performance ---

void GvgProgressCtrl::Initialize() {
    for (auto* side : sides()) {
        for (Label* label :
             {side->TextAgentCount, side->TextPlayerName, side->TextMessageBase, side->TextDamage})
            label->setText("");
        side->ImageBuff->setActive(false);
    }
    for (Object* result : results()) result->setActive(false);
}

void GvgProgressCtrl::Play(std::function<void()> onProgressCompleted_, float time_elapsed) {
    object().setActive(true);  // not earlier, or its empty stage would stand on the board
    gvgProgressParam = createProgressData();
    onProgressCompleted = std::move(onProgressCompleted_);
    // Ends an earlier run before a new one starts, or both would move the same figures and labels.
    disposable.clear();
    start(disposable, perform(time_elapsed));
}

void GvgProgressCtrl::Terminate() {
    // The routine goes before the figures, for it would go on using them. The callback isn't
    // called on this way out.
    disposable.clear();
    removeUnits();
    object().setActive(false);
}

Routine<> GvgProgressCtrl::perform(float time_elapsed) {
    auto& combats = gvgProgressParam.ListGvgProgressCombatResultPair;
    std::array left{gvgProgressParam.PutAgentCountL, gvgProgressParam.PutAgentCountR};
    auto index = static_cast<size_t>(time_elapsed / ONE_COMBAT_TIME);
    // Fighters who fell before the view begins are taken off. After two and a half combats index
    // is 2, so the losers of combats 0 and 1 are gone and combat 2 is shown from its start. The
    // minimum keeps a long time from reading past the fourth.
    for (size_t past = 0; past < std::min(index, kCombats); ++past) --left[combats[past].loser()];
    const bool catchesUp = index >= kCombats;
    // All are over, so the last one is shown with its outcome and without a fight.
    if (catchesUp) index = kCombats - 1;
    for (size_t side : kSides) skeletonSetup(side, combats[index].of(side).AgentId, catchesUp);

    for (;; ++index) {
        const size_t loser = combats[index].loser(), winner = 1 - loser;
        for (size_t side : kSides) {
            sides()[side]->TextAgentCount->setText(std::to_string(std::max(left[side], 0)));
            sides()[side]->TextPlayerName->setText(combats[index].of(side).PlayerName);
            sides()[side]->TextMessageBase->setText(combats[index].of(side).Message);
        }
        showBadges(false);
        if (catchesUp) {
            // The figures have only begun to load here, so these poses are noted and taken up
            // later.
            skeletonCtrl(skeletonUnits[winner], SkeletonCtrlType::Animation_Win);
            skeletonCtrl(skeletonUnits[loser], SkeletonCtrlType::Animation_Lose);
        } else {
            co_await fight(loser);
        }
        // Leaving at the last combat also keeps index + 1 below within the list.
        if (index == kCombats - 1) co_return showResult(loser);

        co_await seconds(1);
        skeletonCtrl(skeletonUnits[winner], SkeletonCtrlType::Animation_Wait);
        // Only the loser's side gets a new figure. The lowered count is shown at the top of the
        // next turn.
        skeletonSetup(loser, combats[index + 1].of(loser).AgentId, false);
        --left[loser];
    }
}

Routine<> GvgProgressCtrl::fight(size_t loser) {
    co_await seconds(1);
    skeletonUnitsCtrl(SkeletonCtrlType::Performance);
    co_await seconds(0.8);
    for (auto* side : sides()) {
        // Mere show: the winner was drawn beforehand, and the numbers don't bear on it. The 1
        // keeps a damage from being 0.
        side->TextDamage->setText(TextManager::longToStringComma(1 + randomBelow(999'999'999)));
        // Returns a reference, so that the tween can write the height through it.
        auto height = [](Object& label) -> float& { return label.layout.position.y; };
        play(disposable, tween(side->TextDamage->object(), 120, 1, height).from(100));
    }
    co_await seconds(1);
    for (auto* side : sides()) side->TextDamage->setText("");
    // The two badges lie on opposite sides of the middle. If the right loses, the win badge is at
    // -76 and the lose badge at 51.5; otherwise both signs turn.
    float losersSide = loser == INDEX_RIGHT ? 1 : -1;
    imageResultWin->layout.position = {-76 * losersSide, 0};
    imageResultLose->layout.position = {51.5f * losersSide, 0};
    showBadges(true);
    co_await seconds(1);
}

void GvgProgressCtrl::showBadges(bool on) {
    imageResultWin->setActive(on);
    imageResultLose->setActive(on);
}

void GvgProgressCtrl::showResult(size_t loser) {
    using enum GvgProgressResult;
    // Won or lost is told from the left side, which defends if it owns the point and attacks if
    // not. With the owner on the right and the right losing, the result is OffenceSucceeded, the
    // first picture.
    bool isWon = loser == INDEX_RIGHT;
    GvgProgressResult result = gvgProgressParam.DirectionOwner == Direction::Left
                                   ? (isWon ? DefenseSucceeded : DefenseFailed)
                                   : (isWon ? OffenceSucceeded : OffenceFailed);
    // None has no picture, hence the 1 taken off.
    results()[static_cast<size_t>(result) - 1]->setActive(true);
    showBadges(false);
    sides()[loser]->TextAgentCount->setText("0");
    // Set before the callback, which can thus already read it.
    CombatFinished = true;
    if (onProgressCompleted) onProgressCompleted();
}

// --- the figures ---

void GvgProgressCtrl::removeUnits() {
    for (SkeletonUnit& unit : skeletonUnits) remove(unit);
}

void GvgProgressCtrl::remove(SkeletonUnit& unit) {
    // Loading is ended first, for it works on the figure that is destroyed next.
    unit.load.clear();
    if (unit.ObjUnit) unit.ObjUnit->object().destroy();
    unit.isLoaded = false;
}

void GvgProgressCtrl::skeletonSetup(size_t side, int agent_id, bool active_delay) {
    SkeletonUnit& unit = skeletonUnits[side];
    remove(unit);
    unit.Dir = side == INDEX_LEFT ? Direction::Right : Direction::Left;
    // The figure before may have been told to win or lose, and the new one must not begin with
    // that.
    unit.wanted = SkeletonCtrlType::Animation_Wait;
    sides()[side]->ImageBuff->setActive(false);

    Object& figure = characterUnitTemplate->kept->instantiate(*mSkeletonBase);
    Matrix here = object().toWorld();
    // The offsets follow this object's own axes in the world, because the figure hangs under
    // mSkeletonBase and not under this object.
    figure.setWorldPosition(here.origin + here.x * (-60 * static_cast<float>(unit.Dir)) +
                            here.y * -50.f);
    sortWithFigure(figure);
    unit.ObjUnit = figure.get<CharacterUnit>();
    int skeleton = translateAgentIdToSkeletonId(agent_id < 1 ? getAgentIdAtRandom() : agent_id);
    // Each side loads in its own bag, so replacing one fighter doesn't end the other's loading.
    start(unit.load, loadSkeleton(side, skeleton, active_delay));
}

Routine<> GvgProgressCtrl::loadSkeleton(size_t side, int skeleton, bool active_delay) {
    SkeletonUnit& unit = skeletonUnits[side];
    const Vec3 scale{-kScale * static_cast<float>(unit.Dir), kScale, kScale};
    // With the delay she has no size until she is initialized, and so isn't seen before that.
    unit.ObjUnit->object().scale = active_delay ? Vec3{} : scale;
    Ref<CharacterUnit> figure = unit.ObjUnit;
    co_await figure->Initialize(CharacterBase::Player);  // takes the delay's two frames
    figure->object().scale = scale;
    co_await OnCompleteSkeletonLoad(side, skeleton);
}

Routine<> GvgProgressCtrl::OnCompleteSkeletonLoad(size_t side, int skeleton) {
    SkeletonUnit& unit = skeletonUnits[side];
    const std::string id = TextValue(skeleton).in("D4");
    unit.ObjUnit->SetActive(true);
    co_await unit.ObjUnit->SetDataAssetTask(id, id);
    unit.ObjUnit->SetOrderInLayer(kOrder);
    // Must come before skeletonCtrl, which otherwise only notes the motion and returns.
    unit.isLoaded = true;
    skeletonCtrl(unit, unit.wanted);
    if (skeleton != kSpecialFighter) co_return;

    sides()[side]->ImageBuff->setActive(true);
    auto* effects = onField<EffectManager>();
    // Without an effect manager the aura is left out, while the buff picture stays on.
    if (!effects) co_return;
    co_await effects->playParticle(
        {"",
         EffectName::GvgSpecificEffect,
         {},
         {},
         EffectManager::Foot,
         AppDefine::COMMON_URL + EffectManager::EFFECT_PATH + "/GvgSpecificEffect.prefab",
         &unit.ObjUnit->object(),
         -1});
    // The effect came after the first sorting, so the figure is sorted once more.
    sortWithFigure(unit.ObjUnit->object());
}

// A figure that is still loading begins with what was wanted last.
void GvgProgressCtrl::skeletonCtrl(SkeletonUnit& unit, SkeletonCtrlType type) {
    using enum SkeletonCtrlType;
    if (type == None) return;
    unit.wanted = type;
    if (!unit.isLoaded || !unit.ObjUnit) return;
    // Each call draws its own performance, so the two figures may move differently. Animation_Wait
    // falls to the last choice.
    const char* motion = type == Performance
                             ? anyOf({"12_0000_0040", "12_0000_0050", "12_0000_0070"})
                         : type == Animation_Win  ? "12_0000_0132"
                         : type == Animation_Lose ? "12_0000_0142"
                                                  : "12_0000_0010";
    unit.ObjUnit->ChangeAnimation(0, motion, type != Performance);
}

void GvgProgressCtrl::skeletonUnitsCtrl(SkeletonCtrlType type) {
    for (SkeletonUnit& unit : skeletonUnits) skeletonCtrl(unit, type);
}

}  // namespace game
