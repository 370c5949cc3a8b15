/*
 * Lists worlds under two tabs and keeps the choice provisional until it is confirmed. A tapped
 * cell publishes its world id, the dialog receives it, stores it in the pool as the temporary
 * choice and fills the list again, which moves the mark. Only OnDecide writes the id to the
 * settings and tells the title.
 */
#include "startup/title/DialogWorldSelect.h"

#include "base/settings/SettingSaveData.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/PlayerRecords.h"

namespace game {

void WorldListCell::UpdateContent(const WorldListCellData& world) {
    mTextName->setText(world.worldName);
    mSelected->setActive(world.isSelected);
    mNew->setActive(world.isNew);
    // A cell can be filled more than once; without this, handlers of earlier fills would pile up
    // and one tap would publish several times.
    mTaps.clear();
    mWorldID = world.worldID;
    mButtonSelect->onClick(mTaps, [this] { OnSelect(); });
}

void WorldList::showWorlds(int tab, const auto& worlds) {
    int chosen = poolOf<PlayerQueries>().getWorldIDTemp();
    std::vector<WorldListCellData> cells;
    for (const auto& world : worlds) {
        cells.push_back({world->id == chosen, world->newer != 0, world->name, world->id});
    }
    if (emptyBackground) emptyBackground->setActive(cells.empty());
    // Another tab starts at the top, while a tap on a world fills the same tab again and keeps the
    // position. As selecttab begins at -1, the first fill resets it too.
    if (std::exchange(selecttab, tab) != tab) Controller().ResetCurrentScrollPosition(0);
    SetUpScroll(std::move(cells));
}

void WorldList::DataListUpdateAll() {
    showWorlds(DialogWorldSelect::WORLDSELECT_TAB_ALL, poolOf<PlayerQueries>().getWorldListAll());
}

void WorldList::DataListUpdateRecent() {
    showWorlds(DialogWorldSelect::WORLDSELECT_TAB_RECENT,
               poolOf<PlayerQueries>().getWorldListRecent());
}

void DialogWorldSelect::Initialize() {
    // Whoever has no recent world would face an empty list, so the tab with all of them opens
    // first.
    bool isNewcomer = poolOf<PlayerQueries>().getWorldListRecent().empty();
    mTabs->Initialize(isNewcomer ? WORLDSELECT_TAB_ALL : WORLDSELECT_TAB_RECENT);
    mWorldList->emptyBackground = mEmpty;
}

void DialogWorldSelect::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    closeWith({mButtonCancel});
    mButtonDecide->onFirstClick(shown(), [this] { OnDecide(); });
    mTabRecent->onClick(shown(), [this] { toggleChange(WORLDSELECT_TAB_RECENT); });
    mTabAll->onClick(shown(), [this] { toggleChange(WORLDSELECT_TAB_ALL); });
    receive<DialogWorldSelectRefreshViewEvent>(
        shown(), [this](const auto& event) { RefreshViewAll(event.SelectWorldID); });
    const auto& pool = poolOf<PlayerQueries>();
    mNewWorld->setActive(pool.isNewWorld());
    // Starting from the world in use drops a temporary choice left by an earlier visit that was
    // closed without OK.
    RefreshViewAll(pool.getWorldID());
}

void DialogWorldSelect::toggleChange(int tab) {
    mTabs->SetToggleOn(tab);
    RefreshViewAll(poolOf<PlayerQueries>().getWorldIDTemp());
}

void DialogWorldSelect::RefreshViewAll(int worldID) {
    poolOf<PlayerQueries>().setWorldIDTemp(worldID);
    bool isAll = mTabs->GetToggleOn() != WORLDSELECT_TAB_RECENT;
    isAll ? mWorldList->DataListUpdateAll() : mWorldList->DataListUpdateRecent();
}

void DialogWorldSelect::OnDecide() {
    SettingSaveData::SaveWorldID(poolOf<PlayerQueries>().getWorldIDTemp());
    publish(WorldSelectDecideEvent{});
    close();
}

}  // namespace game
