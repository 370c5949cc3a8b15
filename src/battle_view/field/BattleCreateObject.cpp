/*
 * Fills the field's root in a fixed order: the dancers, the crowd, the display. The display comes
 * last and is the sign that a run got through, so one that failed earlier is done again from the
 * start.
 */
#include "battle_view/field/BattleCreateObject.h"

#include "battle/crowd/TraficPersonManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/hud/BattleUIManager.h"

namespace game {

// What an earlier run on the same field has made is used again.
Routine<> BattleCreateObject::InitCreateBattleNeedObject() {
    if (onField<BattleUIManager>()) co_return;
    Object& root = object();
    Object& dancers = *root.findByName("CharacterParent");
    dancers.destroyChildren();
    co_await field<CharacterManager>().InitialSetting(&dancers);

    // Left by a run that failed before the display, it would stand among the new crowd.
    if (auto* old = onField<TraficPersonManager>()) old->object().destroy();
    auto crowd =
        co_await instantiateBattleTemplate<TraficPersonManager>("TraficPersonManager", &root);
    if (!crowd) throw std::runtime_error("faild traficPersonManagerPrefab load");
    co_await crowd->CreateTraficPerson(BattleCommon::MAX_TRAFIC_PERSON);

    if (!co_await instantiateBattleTemplate<BattleUIManager>("BattleUI", &root))
        throw std::runtime_error("faild battleui(type:object) load");
    co_await frames(1);
}

}  // namespace game
