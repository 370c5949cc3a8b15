#include "startup/title/DialogWorldSelect.h"

#include "base/settings/SettingSaveData.h"
#include "pool/DataPoolManager.h"
#include "records/replies/PlayerRecords.h"

namespace game {

void WorldListCell::UpdateContent(const WorldListCellData& world) {
    mTextName->setText(world.worldName);
    mSelected->setActive(world.isSelected);
    mNew->setActive(world.isNew);
    mTaps.clear();
    mButtonSelect->onClick(
        mTaps, [id = world.worldID] { publish(DialogWorldSelectRefreshViewEvent{id}); });
}

void DialogWorldSelect::Initialize() {
    mTabs->Initialize(WORLDSELECT_TAB_RECENT);
}

void DialogWorldSelect::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    mButtonCancel->onFirstClick(shown(), [this] { close(); });
    mButtonDecide->onFirstClick(shown(), [this] { OnDecide(); });
    mTabRecent->onClick(shown(), [this] { toggleChange(WORLDSELECT_TAB_RECENT); });
    mTabAll->onClick(shown(), [this] { toggleChange(WORLDSELECT_TAB_ALL); });
    receive<DialogWorldSelectRefreshViewEvent>(
        shown(), [this](const auto& event) { RefreshViewAll(event.SelectWorldID); });
    const DataPoolManager& pool = DataPoolManager::Instance();
    mNewWorld->setActive(pool.isNewWorld());
    RefreshViewAll(pool.getWorldID());
}

void DialogWorldSelect::toggleChange(int tab) {
    mTabs->SetToggleOn(tab);
    mWorldList->Controller().ResetCurrentScrollPosition(0);
    RefreshViewAll(DataPoolManager::Instance().getWorldIDTemp());
}

void DialogWorldSelect::RefreshViewAll(int worldID) {
    DataPoolManager& pool = DataPoolManager::Instance();
    pool.setWorldIDTemp(worldID);
    bool isAll = mTabs->GetToggleOn() != WORLDSELECT_TAB_RECENT;
    std::vector<WorldListCellData> cells;
    for (const auto& world : isAll ? pool.getWorldListAll() : pool.getWorldListRecent()) {
        cells.push_back({world->id == worldID, world->newer != 0, world->name, world->id});
    }
    mEmpty->setActive(cells.empty());
    mWorldList->SetUpScroll(std::move(cells));
}

void DialogWorldSelect::OnDecide() {
    SettingSaveData::SaveWorldID(DataPoolManager::Instance().getWorldIDTemp());
    publish(WorldSelectDecideEvent{});
    close();
}

}  // namespace game
