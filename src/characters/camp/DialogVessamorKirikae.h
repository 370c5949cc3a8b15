#pragma once

#include "characters/camp/JineiCharaSelect.h"
#include "characters/sort/SortBar.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct ArgumentDialogVessamorKirikaeParam {
    std::string selectedCharaId;
    std::function<void(const std::string& agentId)> onCharacterSelect;
    std::function<void()> onChangeSortOrder;
};

// Chooses whom the camp shows, and in which order. The camp follows at once, behind it.
class DialogVessamorKirikae : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    void OnChangeSelectChara(const std::string& characterId);
    void relist();

    ArgumentDialogVessamorKirikaeParam mGiven;  // by the last showing that had any

    CustomButton *mButtonClose, *mButtonOutView;
    SortBar* mSortBar;
    JineiCharaSelect* mCharaSelectScript;
    WIDGETS(mButtonClose, mButtonOutView, mSortBar, mCharaSelectScript)
};

}  // namespace game
