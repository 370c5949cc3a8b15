#pragma once

#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// Another world has been chosen and kept.
struct WorldSelectDecideEvent {};
// One has been tapped in the list.
struct DialogWorldSelectRefreshViewEvent {
    int SelectWorldID = 0;
};

struct WorldListCellData {
    bool isSelected = false, isNew = false;
    std::string worldName;
    int worldID = 0;
};

class WorldListCell : public QmrListViewCell<WorldListCellData> {
public:
    void UpdateContent(const WorldListCellData& world) override;
    void OnSelect() const { publish(DialogWorldSelectRefreshViewEvent{mWorldID}); }

private:
    CustomButton* mButtonSelect;
    Object *mSelected, *mNew;
    Label* mTextName;
    WIDGETS(mButtonSelect, mSelected, mNew, mTextName)
    int mWorldID = -1;
    Bag mTaps;
};

// The worlds of one tab, with the one marked that the pool holds as chosen for now.
class WorldList : public QmrListView<WorldListCellData> {
public:
    Ref<Object> emptyBackground;  // shows when there are none

    void DataListUpdateAll();
    void DataListUpdateRecent();

private:
    void showWorlds(int tab, const auto& worlds);

    int selecttab = -1;
};

// Lets the player choose the world to play in. Nothing counts before OK.
class DialogWorldSelect : public ClosableDialog {
public:
    static constexpr int WORLDSELECT_TAB_RECENT = 0, WORLDSELECT_TAB_ALL = 1;

    void Initialize() override;
    void OnEnabledScreen() override;

    void RefreshViewAll(int worldID);
    void toggleChange(int tab);
    void OnDecide();

private:
    CustomButton *mButtonDecide, *mButtonCancel;
    CustomToggleGroup* mTabs;
    CustomButton *mTabRecent, *mTabAll;
    WorldList* mWorldList;
    Object *mEmpty, *mNewWorld;
    WIDGETS(mButtonDecide, mButtonCancel, mTabs, mTabRecent, mTabAll, mWorldList, mEmpty, mNewWorld)
};

}  // namespace game
