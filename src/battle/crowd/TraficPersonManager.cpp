/*
 * Keeps the crowd between the two teams and passes orders to its members. People are created once
 * and then reused: the active flag decides who takes part, and isWon marks those a skill has
 * called away, whom drifts, recolouring and the final gathering then leave alone. In a round,
 * elements are dealt out before InitMove sends the crowd in, drifts follow, and
 * SetGoalTraficPerson picks the sides before MoveAllTraficPerson starts the last walk. The
 * routines that start walks don't wait for them to end.
 */
#include "battle/crowd/TraficPersonManager.h"

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/helpers/ExtensionMyMath.h"
#include "battle_view/BattleTemplates.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr std::array<Vec3, 2> goalPoints{{{-2.9f, 0}, {2.75f, 0}}};

// A wedge before the player's team, and its mirror image.
constexpr std::array<Vec3, 15> kPlayerLane{{
    {-2.585f, 0.212f},
    {-2.33f, 0.08f},
    {-2.073f, -0.05f},
    {-1.814f, -0.186f},
    {-1.574f, -0.292f},
    {-1.352f, -0.427f},
    {-1.125f, -0.57f},
    {-0.881f, -0.787f},
    {-1.053f, -0.95f},
    {-1.287f, -1.064f},
    {-1.544f, -1.216f},
    {-1.814f, -1.353f},
    {-2.073f, -1.504f},
    {-2.331f, -1.641f},
    {-2.585f, -1.81f},
}};
// Mirrored in x alone, so both lanes offer the same heights and a person finds an equally near
// point on either side.
constexpr auto kEnemyLane = [] {
    auto lane = kPlayerLane;
    for (Vec3& point : lane) point.x = -point.x;
    return lane;
}();
// The order has to follow INGOALPOINT, because MoveToDestination uses that value as the index.
constexpr TraficPerson::Lanes FixedPosition{kPlayerLane, kEnemyLane};

// Still on the field for the battle to move: active, and not called away by a skill.
bool isGuest(const TraficPerson& person) {
    return person.GetCurrentActive() && !person.isWon;
}

void gather(TraficPerson& person, std::function<void()> callback = {}) {
    person.MoveToDestination(person.object().localPosition(), FixedPosition, randomBetween(1, 1.5f),
                             std::move(callback));
}

// Gives null when the file is missing or can't be parsed. The crowd is then still created, without
// a new controller to animate it.
Routine<AnimatorControllerPtr> loadController() {
    std::string path = AppDefine::getResourcePathBattleAnimationAsset("traficController");
    TextAsset file = co_await DataLoader::AssetDataLoadAsync<TextAsset>(path);
    auto picture = [](const std::string& name) { return App::get().layouts.sprite(name); };
    try {
        if (file) co_return AnimatorController::parse(*file, picture);
    } catch (const std::exception& error) {
        logError(path, ": ", error.what());
    }
    co_return nullptr;
}

}  // namespace

// Adds up to createCount people and stops quietly at MAX_TRAFIC_PERSON. The number given here
// serves as the rank until InitMove deals out new ones.
Routine<> TraficPersonManager::CreateTraficPerson(int createCount) {
    Ref<TraficPersonManager> self = this;
    for (int i = 0; i < createCount; ++i) {
        int number = GetCurrentTraficPeoplesCount();
        if (number >= BattleCommon::MAX_TRAFIC_PERSON) co_return;
        // Loading belongs to the first step, after the limit check, so a full crowd loads nothing.
        if (i == 0) co_await LoadObject();
        // The manager may be gone after the wait, and the template is null if it couldn't be
        // loaded.
        if (!self || !traficPersonObject) co_return;
        auto& person = traficPersonObject->instantiate<TraficPerson>(object());
        person.object().name = text("traficunit_", number);
        person.object().setLocalPosition({randomBetween(-0.5f, 0.5f), -10, 0});
        person.SetController(traficUnitAnimController);
        person.UnitNum = number;
        traficPeoples.push_back(&person);
    }
    co_await frames(1);
}

Routine<> TraficPersonManager::LoadObject() {
    Ref<TraficPersonManager> self = this;
    // Works on local copies, since members can't be touched after a wait until self has been
    // checked. What is already there isn't loaded again, and what failed is tried anew on the next
    // call.
    TemplatePtr figure = traficPersonObject;
    AnimatorControllerPtr walks = traficUnitAnimController;
    if (!figure) figure = co_await loadBattleTemplate("TraficPerson");
    if (!walks) walks = co_await loadController();
    if (!self) co_return;
    traficPersonObject = figure;
    traficUnitAnimController = walks;
}

int TraficPersonManager::FeatchCurrentActiveUnitCount() const {
    return static_cast<int>(std::ranges::count_if(traficPeoples, &TraficPerson::GetCurrentActive));
}

// Includes those whom a skill has called away, even once they are parked out of sight; guestsOf
// leaves them out.
std::vector<TraficPerson*> TraficPersonManager::activeOf(UnitElementType type) const {
    std::vector<TraficPerson*> found = traficPeoples;
    std::erase_if(found, [&](const TraficPerson* person) {
        return !person->GetCurrentActive() || person->GetUnitElementType() != type;
    });
    return found;
}

std::vector<TraficPerson*> TraficPersonManager::guestsOf(UnitElementType type) const {
    std::vector<TraficPerson*> found = activeOf(type);
    std::erase_if(found, &TraficPerson::isWon);
    return found;
}

Routine<> TraficPersonManager::ChangeActivate(int maxActive) {
    int index = 0;
    for (TraficPerson* person : traficPeoples) {
        person->ChangeActive(index++ <= maxActive);
        // They wait below the field until InitMove brings them in, and any walk left over is cut
        // off.
        if (person->GetCurrentActive()) person->SetInitializePosition(maxActive);
    }
    co_await frames(1);
}

// Deals the elements out in blocks along the list. With points of 3, 2 and 4 and a total of 7, the
// first three become Farming, the next two Industry and the last two Commercial, and two
// Commercial points are dropped. People past the end keep the element they had.
Routine<> TraficPersonManager::ChangeElementTypeTraficPerson(Elements elemetPoints, int total) {
    int next = 0, end = std::min(total, GetCurrentTraficPeoplesCount());
    for (auto type : {CommonEnum::Farming, CommonEnum::Industry, CommonEnum::Commercial}) {
        for (int i = 0; i < elemetPoints[type] && next < end; ++i) {
            traficPeoples[next++]->SetElementType(type);
        }
    }
    co_await frames(1);
}

void TraficPersonManager::InitMove() {
    int count = FeatchCurrentActiveUnitCount(), rank = 0;
    // Elements lie in blocks in the list, so ranks are dealt in shuffled order to mix the colours
    // over the field. Skipping inactive people keeps the ranks running from 0 to count - 1, which
    // the spacing of the entry relies on.
    for (TraficPerson* person : ExtensionMyMath::ShuffleFisherYates(traficPeoples)) {
        if (!person->GetCurrentActive()) continue;
        person->UnitNum = rank++;
        person->InitMove(count);
    }
}

Routine<> TraficPersonManager::UpdateTraficPersonMovement(std::array<float, 3> percents,
                                                          int positionId) {
    for (auto type : {CommonEnum::Farming, CommonEnum::Industry, CommonEnum::Commercial}) {
        // Those called away are left out, because a new walk would end their way to the lane and
        // drop its callback.
        for (TraficPerson* person : guestsOf(type)) {
            person->UpdateTraficpersonMove(percents[type], positionId);
        }
    }
    co_await frames(1);
}

Routine<> TraficPersonManager::ChangeAttributeUnit(UnitElementType oldType, UnitElementType newType,
                                                   const data::result_process& process) {
    const Elements counts = elementsOf(process.display_visitor);
    // Recolours as many as the old element has too many of: with 10 active and 7 in
    // display_visitor, 3 change. People called away count among the active but can't be
    // recoloured, so fewer may change than the surplus.
    auto surplus = std::ssize(activeOf(oldType)) - std::max(0, counts.at(oldType));
    if (surplus <= 0) co_return;
    std::vector<TraficPerson*> oldUnits = guestsOf(oldType);
    // Shortens the list and never lengthens it, as resize would fill up with null pointers.
    if (surplus < std::ssize(oldUnits)) oldUnits.resize(surplus);
    for (TraficPerson* person : oldUnits) {
        person->SetElementType(newType);
        person->ChangeAttributeTraficUnit(newType);
    }
    co_await endOfFrame();
}

Routine<> TraficPersonManager::MoveDirectGetCitizen(UnitElementType type, int count,
                                                    TraficPerson::INGOALPOINT side) {
    // Chosen up front and held as Refs, because frames pass between departures and a person may be
    // gone by its turn. If there are fewer guests than count, all of them go.
    std::vector<Ref<TraficPerson>> called;
    for (TraficPerson* person : guestsOf(type)) {
        if (std::ssize(called) < count) called.push_back(person);
    }
    for (const auto& person : called) {
        if (person) {
            person->isWon = true;
            person->InGoalPoint = side;
            gather(*person);
        }
        // They set out one frame apart rather than as a block.
        co_await frames(1);
    }
    co_await frames(1);
}

void TraficPersonManager::SetGoalTraficPerson(UnitElementType elementType, int playerGoalCount) {
    // People already called to the player's side count towards the goal. With a goal of 5 and 2 of
    // them called, 3 of the shuffled guests go to the player and the rest to the enemy. This sets
    // sides only; nobody walks yet.
    auto index = std::ranges::count_if(activeOf(elementType), [](const TraficPerson* person) {
        return person->isWon && person->InGoalPoint == TraficPerson::Player;
    });
    std::vector<TraficPerson*> guests = guestsOf(elementType);
    for (TraficPerson* person : ExtensionMyMath::ShuffleFisherYates(guests)) {
        person->InGoalPoint =
            index++ < playerGoalCount ? TraficPerson::Player : TraficPerson::Enemy;
    }
}

Routine<> TraficPersonManager::MoveAllTraficPerson(std::function<void()> callback) {
    for (TraficPerson* person : traficPeoples) {
        // The first guest takes the callback and the exchange leaves it empty for the others, so
        // it runs at most once. It marks that one guest's arrival: walks last from 1 to 1.5
        // seconds, so others may still be on their way.
        if (isGuest(*person)) gather(*person, std::exchange(callback, nullptr));
    }
    if (callback) callback();  // nobody will arrive
    co_await frames(1);
}

// 0 is the left side and 1 the right; another number throws.
Vec3 TraficPersonManager::Goalpoint(int num) {
    return goalPoints.at(num);
}

void TraficPersonManager::AllTraficUnitReset() {
    for (TraficPerson* person : traficPeoples) {
        if (!person->GetCurrentActive()) continue;
        // Changes the walk that is shown, not the stored element, so activeOf still finds the
        // person under its old type.
        person->SetAnimation(CommonEnum::Farming);
        person->SetInitializePosition();
        person->SetCharacterSclae();
    }
}

void TraficPersonManager::SetStartPosition() {
    for (TraficPerson* person : traficPeoples) person->SetInitializePosition();
}

// Halts people where they stand. A callback handed to MoveAllTraficPerson that is still waiting
// for an arrival won't be called.
void TraficPersonManager::StopWalks() {
    for (TraficPerson* person : traficPeoples) person->StopWalk();
}

}  // namespace game
