/*
 * Shows a sortable list of characters to pick from, and passes a pick or a change of order on to
 * the callbacks the dialog was opened with.
 */
#include "characters/camp/DialogVessamorKirikae.h"

namespace game {

void DialogVessamorKirikae::OnEnabledScreen() {
    if (const auto* given = argument<ArgumentDialogVessamorKirikaeParam>()) mGiven = *given;
    mSortBar->Initialize(shown(), [this] {
        relist();
        if (mGiven.onChangeSortOrder) mGiven.onChangeSortOrder();
    });
    // Has to come before relist(), because UpdateList marks the icon whose id equals
    // SelectedCharacterId.
    mCharaSelectScript->SelectedCharacterId = mGiven.selectedCharaId;
    mCharaSelectScript->onSelected = [this](const std::string& id) { OnChangeSelectChara(id); };
    relist();
    closeWith({mButtonClose, mButtonOutView});
}

void DialogVessamorKirikae::OnChangeSelectChara(const std::string& characterId) {
    relist();
    if (mGiven.onCharacterSelect) mGiven.onCharacterSelect(characterId);
}

void DialogVessamorKirikae::relist() {
    mCharaSelectScript->UpdateList(TemporarilySaved::VessamorSortType, TemporarilySaved::SortOrder);
}

}  // namespace game
