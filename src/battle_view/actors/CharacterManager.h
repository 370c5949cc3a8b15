#pragma once

#include <array>
#include <vector>

#include "base/SingletonComponent.h"
#include "battle/exchange/ResponceLog.h"
#include "battle_view/actors/CharacterUnit.h"

namespace game {

// The ten dancers of the live, who are made once and given the parts of each battle. `id` is a
// team.
class CharacterManager : public SingletonComponent<CharacterManager> {
public:
    static constexpr int ORGANIZATION_MAX_COUNT = BattleCommon::MAX_PARTY_COUNT;
    using Team = std::array<Ref<CharacterUnit>, ORGANIZATION_MAX_COUNT>;

    void onStart() override;

    // --- setting up ---
    Routine<> InitialSetting(Ref<Object> parent) { return CreateCharacter(std::move(parent)); }
    Routine<> CreateCharacter(Ref<Object> parent);
    // A slot whose dancer is missing, or stands elsewhere by her own account, is empty. Their looks
    // load afterwards.
    Routine<> ParameterSetting(const ResponceLog& battleLog);
    void TurnInit();
    void CharacterSettingReset();
    void SetAllCharacterScale(int32_t ratio);  // of the opponents, in percent; 0 is 100

    // --- motions ---
    void ChangeAllCharacterAnimation(const std::string& animName, bool isLoop);
    void AllCharacterResetAnimation();
    void ChangeGroupeAnimation(int id, int trackId, const std::vector<std::string>& animNames,
                               const std::vector<bool>& isLoop);
    void ChangeGroupeAnimation(int id, const std::string& animName, bool isLoop);
    static void ChangeOneCharacterAnimation(CharacterUnit& owner, int trackId,
                                            const std::string& animName, bool isLoop) {
        owner.ChangeAnimation(trackId, animName, isLoop);
    }
    static void ChangeCharacterAnimationSpeed(CharacterUnit& owner, float speed) {
        owner.ChangeAnimationTimeScale(speed);
    }
    // The motion of the player's centre is complete, or there is nobody to wait for.
    bool IsPlayAnimation(int trackIndex) const;

    // --- who stands where ---
    CharacterUnit& GetCharacter(int id, int slot) const { return *characterUnits.at(id).at(slot); }
    const Team& GetGroupeCharacters(int id) const { return characterUnits.at(id); }
    const std::array<Team, BattleCommon::MAX_PLAYER>& GetCharacterUnits() const {
        return characterUnits;
    }
    CharacterUnit& GetCurrentBattleCenterCharacter(int teamId) const {
        return GetCharacter(teamId, 2);
    }
    std::vector<CharacterUnit*> GetAbnormalStateUnits(int teamId) const;
    CharacterUnit* dancerAt(
        int32_t positionId) const;  // null for an empty slot, and for no position
    CharacterUnit& actorAt(int32_t positionId) const;  // a BadRecord for those
    static Vec3 GetPosition(int id, int slot);
    static BattlePosition GetTeamIDAndCharacterID(int32_t positionID) {
        return BattlePosition::of(positionID);
    }
    Vec3 GetCharacterPosition(int32_t positionId) const;

private:
    std::vector<CharacterUnit*> dancers() const;  // those that are switched on
    void cast(BattlePosition position, const data::result_team_agents& agent);
    void place(int team, int slot);
    Routine<> followWindow();

    std::array<Team, BattleCommon::MAX_PLAYER> characterUnits;
};

}  // namespace game
