#pragma once

#include <array>
#include <functional>
#include <vector>

#include "battle/crowd/TraficPerson.h"
#include "battle/replay/BattleCommon.h"
#include "engine/layout/Template.h"

namespace game {

// The townspeople whom the two teams dance for. They are made once, and every turn shows, colours
// and moves as many as the battle's records say. The routines start walks, and don't wait for them.
class TraficPersonManager : public Component {
public:
    using UnitElementType = CommonEnum::UnitElementType;

    // Without their template there are none; the battle goes on all the same.
    Routine<> CreateTraficPerson(int createCount);
    Routine<> LoadObject();
    int GetCurrentTraficPeoplesCount() const { return static_cast<int>(traficPeoples.size()); }
    int FeatchCurrentActiveUnitCount() const;
    const std::vector<TraficPerson*>& people() const { return traficPeoples; }

    // A turn begins.
    Routine<> ChangeActivate(int maxActive);  // the last index that is shown
    Routine<> ChangeElementTypeTraficPerson(Elements elemetPoints, int total);
    void InitMove();

    // Performances and skills. An element whose share is no number stays where it is. Who has been
    // won still counts, but has gone.
    Routine<> UpdateTraficPersonMovement(std::array<float, 3> percents, int positionId);
    Routine<> ChangeAttributeUnit(UnitElementType oldType, UnitElementType newType,
                                  const data::result_process& process);
    Routine<> MoveDirectGetCitizen(UnitElementType type, int count, TraficPerson::INGOALPOINT side);

    // The gathering. The callback runs once: when the first of the list arrives, or at once if
    // there is nobody.
    void SetGoalTraficPerson(UnitElementType elementType, int playerGoalCount);
    Routine<> MoveAllTraficPerson(std::function<void()> callback);
    static Vec3 Goalpoint(int num);

    // These end the walks, and nobody is called back.
    void AllTraficUnitReset();
    void SetStartPosition();
    void StopWalks();  // everybody stays where they are

private:
    std::vector<TraficPerson*> activeOf(UnitElementType type) const;
    std::vector<TraficPerson*> guestsOf(UnitElementType type) const;  // whom nobody has won yet

    std::vector<TraficPerson*> traficPeoples;  // its children, which nobody else takes away
    TemplatePtr traficPersonObject;
    AnimatorControllerPtr traficUnitAnimController;
};

}  // namespace game
