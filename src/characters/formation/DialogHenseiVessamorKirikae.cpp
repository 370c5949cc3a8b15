/*
 * Picks the girl for one slot of a team. The member there on opening is kept in
 * mFirstSelectedCharacterId, and the list holds the current choice; decide compares the two and
 * sends a removal, a placement or nothing. A new choice and a new sort order both go through
 * relist, which rebuilds the list for the same team and slot.
 */
#include "characters/formation/DialogHenseiVessamorKirikae.h"

#include "net/Call.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/characters/FormationQueries.h"
#include "records/replies/CharacterRecords.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {
namespace {

constexpr std::string_view kNobody = HenseiCharaSelect::REMOVE_SLOT_VESSAMOR_ID;

}  // namespace

void DialogHenseiVessamorKirikae::OnEnabledScreen() {
    if (const auto* param = argument<ArgumentDialogHenseiVessamorKirikaeParam>()) mParam = *param;
    std::string member =
        poolOf<FormationQueries>().getAgentIdByHenseiSlotId(mParam.henseiType, mParam.slotId);
    // A member without a record in the pool is treated like an empty slot, so decide then compares
    // against kNobody.
    mFirstSelectedCharacterId =
        poolOf<CharacterQueries>().getAgentrecData(member) ? member : kNobody;
    mSortBar->Initialize(shown(), [this] { relist(); });
    mCharaSelectScript->Controller().ResetCurrentScrollPosition(0);
    // Does the first listing too, with the present member as the choice.
    OnChangeSelectChara(mFirstSelectedCharacterId);

    mCharaSelectScript->OnChangeSelectChara.on(shown(),
                                               [this](std::string id) { OnChangeSelectChara(id); });
    closeWith({mButtonClose, mButtonCancel});
    mButtonDecide->onClick(shown(), [this] { start(shown(), decide()); });
}

void DialogHenseiVessamorKirikae::OnChangeSelectChara(const std::string& characterId) {
    mCharaSelectScript->SelectedCharacterId = characterId;
    relist();
}

void DialogHenseiVessamorKirikae::relist() {
    mCharaSelectScript->UpdateList(mParam.henseiType, mParam.slotId,
                                   TemporarilySaved::VessamorSortType, TemporarilySaved::SortOrder);
}

Routine<> DialogHenseiVessamorKirikae::decide() {
    // Copied, so that a tap during the wait can't change whose voice plays after the reply.
    std::string chosen = mCharaSelectScript->SelectedCharacterId;
    // Also true when the slot was empty and stays so: no request is sent.
    if (chosen == mFirstSelectedCharacterId) co_return close();
    int team = mParam.henseiType + 1;
    // A removal names the old member, who exists here because kNobody against kNobody has already
    // returned above.
    Reply reply = co_await (chosen == kNobody ? call(NetworkManager::callUnsetHenseiMember, team,
                                                     mFirstSelectedCharacterId)
                                              : call(NetworkManager::callSetHenseiMember, team,
                                                     GetPosIdBySlotId(mParam.slotId), chosen));
    // On failure the dialog stays open and the callback isn't run.
    if (!reply) co_return;

    if (mParam.onCompletedChangeMember) mParam.onCompletedChangeMember();
    if (const auto& girl = poolOf<CharacterQueries>().getAgentrecData(chosen)) {
        MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(
            girl->data_id, mParam.slotId == CENTER_SLOT_ID ? SOUND_VOICE_NUM::FORMATION_CENTER
                                                           : SOUND_VOICE_NUM::FORMATION_MEMBER);
    }
    close();
}

}  // namespace game
