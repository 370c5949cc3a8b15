/*
 * Builds a team's column of passive skill rows and plays them by position. CreateObject spreads
 * the work over frames and calls PassiveSetup at its end; until then the list is empty and calls
 * for a row do nothing.
 */
#include "battle_view/hud/PassiveEffect.h"

#include "battle_view/BattleTemplates.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

void PassiveSkillComponent::SetText(const std::string& name) {
    object().find<Label>()->setText(name);
}

void PassiveSkillComponent::PlayAnimation(const std::string&) {
    AEPlayer& animator = *object().find<AEPlayer>();
    animator.InitializeNoAnchorChange();
    animator.OnLoopPlay();
}

Routine<> PassiveEffect::CreateObject() {
    constexpr Vec2 kFirstRow{-202.5f, 130};
    co_await frames(1);
    if (!baseObject) baseObject = co_await stepEach(loadBattleTemplate("PassiveSkill"));
    // If the template can't be loaded, the column simply stays without rows.
    if (!baseObject) co_return;
    co_await frames(1);

    // The opponent's column is mirrored, and what stands in each row is turned back.
    Vec3 turn{0, Type == BattleCommon::Type::Enemy ? 180.f : 0.f, 0};
    for (int i = 0; i < BattleCommon::MAX_PARTY_COUNT; ++i) {
        Object& made = baseObject->instantiate(object());
        // Measured once, from the first row. A height of 60 gives steps of 62, so the rows stand
        // at y 130, 68, 6 and so on.
        if (imageHeight == 0) imageHeight = made.size().y + Y_SPACE;
        if (Image* own = made.get<Image>()) own->setEnabled(false);
        made.child(0).rotation = turn;
        made.layout.position = {kFirstRow.x, kFirstRow.y - imageHeight * static_cast<float>(i)};
        co_await frames(1);
    }
    object().rotation = turn;
    // The list can be collected only now, when every row exists.
    PassiveSetup();
}

void PassiveEffect::PassiveSetup() {
    passiveSkillComponent = object().findAll<PassiveSkillComponent>();
}

PassiveSkillComponent* PassiveEffect::row(int position) const {
    bool isThere = position >= 0 && position < std::ssize(passiveSkillComponent);
    return isThere ? passiveSkillComponent[position] : nullptr;
}

void PassiveEffect::SetPassiveName(int position, const std::string& name) {
    if (auto* popUp = row(position)) popUp->SetText(name);
}

void PassiveEffect::PlayAnimation(int position, BattleCommon::Type) {
    if (auto* popUp = row(position)) popUp->PlayAnimation();
}

}  // namespace game
