/*
 * Makes the dancers of both teams, casts them from the log of a battle and passes motions and
 * resets on to them. CreateCharacter has to finish first, because it fills characterUnits, the
 * table of teams and slots that the other methods read. ParameterSetting then casts slot after
 * slot and switches each dancer on or off, and several later calls pass over those who are off.
 * Places come from Formation and are read again when the window changes.
 */
#include "battle_view/actors/CharacterManager.h"

#include "battle/OnField.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/actors/Formation.h"
#include "battle_view/BattleTemplates.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

namespace game {

void CharacterManager::onStart() {
    Ui::get().platform.resized.on(life(), [this] { start(life(), followWindow()); });
}

// --- setting up ---

Routine<> CharacterManager::CreateCharacter(Ref<Object> parent) {
    TemplatePtr characterObject = co_await loadBattleTemplate("CharacterUnit");
    if (!characterObject) throw std::runtime_error("there is no template for the dancers");
    for (auto team : {CharacterBase::Player, CharacterBase::Enemy}) {
        for (int slot = 0; slot < ORGANIZATION_MAX_COUNT; ++slot) {
            Object& dancer = characterObject->instantiate(*parent);
            characterUnits[team][slot] = dancer.get<CharacterUnit>();
            // The slot is filled before this wait of some frames, so a window change in the
            // meantime finds her while later slots are still null.
            co_await characterUnits[team][slot]->Initialize(team);
            place(team, slot);
            dancer.rotation.y = team == CharacterBase::Player ? 180 : 0;  // they face each other
        }
        co_await frames(1);
    }
}

Routine<> CharacterManager::ParameterSetting(const ResponceLog& battleLog) {
    if (battleLog.GetAllTeams().empty()) co_return;
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        for (int slot = 0; slot < ORGANIZATION_MAX_COUNT; ++slot) {
            cast({team, slot}, battleLog.GetCharacter(team, slot));
            // With one slot a frame, dancers of the new battle and of the former one stand side by
            // side until the loop is through.
            co_await frames(1);
        }
    }
}

void CharacterManager::cast(BattlePosition position, const data::result_team_agents& agent) {
    CharacterUnit& unit = GetCharacter(position.team, position.slot);
    bool isThere = agent.chara_id != 0 && agent.position_id == position.id();
    unit.SetActive(isThere);
    // The former status is overwritten with an empty record; PositionID and the figure that was
    // loaded stay as they were.
    if (!isThere) return unit.InitializeParameter({});

    const CommonStatus& before = unit.GetCharacterStatus().GetCommonStatus();
    // This has to be worked out before InitializeParameter, since `before` refers to the status
    // which that call overwrites. When the recorded skeleton and skin are the same and the figure
    // has its data, the load is spared, and a dancer of the crowd keeps the look that was drawn
    // for her.
    bool hasLook = before.characterId != 0 && before.skeleton_id == agent.spine_id &&
                   before.skin_id == agent.skin_id && unit.skeleton().figure().data();
    unit.PositionID = agent.position_id;
    unit.InitializeParameter(agent);
    if (hasLook) return unit.ChangeAnimation(0, ANIMATIONNAME_LIST::kIdle, true);
    unit.SetDataAsset(agent.spine_id, agent.skin_id);
    unit.SetOrderInLayer(position.slot);
}

void CharacterManager::place(int team, int slot) {
    GetCharacter(team, slot).object().setWorldPosition(GetPosition(team, slot));
}

// The formation has its new places only after the interface has been fitted.
Routine<> CharacterManager::followWindow() {
    co_await frames(2);
    // Behind another screen, the field's sheets don't follow by themselves.
    for (Canvas* sheet : object().parent()->findAll<Canvas>()) sheet->fit();
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        for (int slot = 0; slot < ORGANIZATION_MAX_COUNT; ++slot) {
            if (!characterUnits[team][slot]) continue;  // still to be made
            place(team, slot);
            characterUnits[team][slot]->fitToWindow();
        }
    }
}

void CharacterManager::TurnInit() {
    for (CharacterUnit* unit : dancers()) unit->TurnInit();
}

void CharacterManager::CharacterSettingReset() {
    for (CharacterUnit* unit : dancers()) unit->CharacterDataReset();
}

void CharacterManager::SetAllCharacterScale(int32_t ratio) {
    // Both loops take in the dancers who are switched off, so their size is right when they come
    // on. A ratio of 80 gives the opponents 80 and the player's team 100.
    for (const auto& unit : characterUnits[BattleCommon::PLAYER]) unit->SetCharacterScale(100);
    for (const auto& unit : characterUnits[BattleCommon::OTHER])
        unit->SetCharacterScale(ratio == 0 ? 100 : ratio);
}

// --- motions ---

void CharacterManager::ChangeAllCharacterAnimation(const std::string& animName, bool isLoop) {
    for (CharacterUnit* unit : dancers()) unit->ChangeAnimation(0, animName, isLoop);
}

void CharacterManager::AllCharacterResetAnimation() {
    ChangeAllCharacterAnimation(ANIMATIONNAME_LIST::kIdle, true);
}

void CharacterManager::ChangeGroupeAnimation(int id, int trackId,
                                             const std::vector<std::string>& animNames,
                                             const std::vector<bool>& isLoop) {
    for (const auto& unit : GetGroupeCharacters(id)) {
        if (unit->IsCurrentActive()) unit->ChangeAnimation(trackId, animNames, isLoop);
    }
}

void CharacterManager::ChangeGroupeAnimation(int id, const std::string& animName, bool isLoop) {
    // Those who are switched off get the motion too, unlike in the form that takes lists.
    for (const auto& unit : GetGroupeCharacters(id)) unit->ChangeAnimation(0, animName, isLoop);
}

bool CharacterManager::IsPlayAnimation(int trackIndex) const {
    const CharacterUnit& center = GetCurrentBattleCenterCharacter(BattleCommon::PLAYER);
    // The track makes no difference, as the unit asks about track 0 whatever it is given. A centre
    // who is switched off counts as complete, or a caller would wait for a motion that nobody
    // performs.
    return !center.IsCurrentActive() || center.IsPlayingAnimation(trackIndex);
}

// --- who stands where ---

std::vector<CharacterUnit*> CharacterManager::dancers() const {
    std::vector<CharacterUnit*> all;
    for (const Team& team : characterUnits) {
        for (const auto& unit : team) {
            // Slots that are still null are skipped, so this also works while the dancers are
            // being made.
            if (unit && unit->IsCurrentActive()) all.push_back(unit.get());
        }
    }
    return all;
}

std::vector<CharacterUnit*> CharacterManager::GetAbnormalStateUnits(int teamId) const {
    std::vector<CharacterUnit*> units;
    for (const auto& unit : GetGroupeCharacters(teamId)) {
        if (!unit->IsSpentState()) units.push_back(unit.get());
    }
    return units;
}

CharacterUnit* CharacterManager::dancerAt(int32_t positionId) const {
    if (!BattlePosition::isValid(positionId)) return nullptr;
    auto [team, slot] = BattlePosition::of(positionId);
    CharacterUnit& unit = GetCharacter(team, slot);
    return unit.IsCurrentActive() ? &unit : nullptr;
}

CharacterUnit& CharacterManager::actorAt(int32_t positionId) const {
    if (CharacterUnit* unit = dancerAt(positionId)) return *unit;
    throw BadRecord("nobody stands at position " + std::to_string(positionId));
}

Vec3 CharacterManager::GetPosition(int id, int slot) {
    // Formation counts through both teams: with five slots each, team 1 and slot 2 give child 7,
    // and 7 is also the z coordinate.
    return field<Formation>().GetPosition(id, slot);
}

Vec3 CharacterManager::GetCharacterPosition(int32_t positionId) const {
    // Unlike dancerAt, this doesn't check the position, so the caller must pass a valid one.
    // Dancers who are switched off are answered for as well.
    auto [team, slot] = BattlePosition::of(positionId);
    return GetCharacter(team, slot).object().worldPosition();
}

}  // namespace game
