/*
 * The world map and the list beside it are both filled from the areas in the pool. showStage
 * rebuilds the list first and then the map, which takes its places from the list's cells. While
 * the screen is shown, changes of the stage, the areas or the number of challenges bring it up to
 * date. A click on an area passes from its cell through the list to the screen, which opens the
 * stages of that area.
 */
#include "battle_view/maps/ScreenBattleAreaSelect.h"

#include "battle_view/maps/DialogConsumeBossChallengeTickets.h"
#include "battle_view/maps/DialogPurchaseBossChallengeRights.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void AreaSelectPartsCell::UpdateContent(const AreaSelectPartsCellData& area) {
    const data::SD_Area& row = area.SDArea();
    mTextAreaNumber->setText(row.name);
    mTextAreaTitle->setText(row.countly_name + row.city_name);
    // A cell may be filled again with another area; its old handler would still open the former
    // one.
    mTaps.clear();
    mButtonSelectArea->onClick(
        mTaps, [list = area.mListScript, id = row.ID] { list->OnClickedAreaSelectButton(id); });
    UpdateButtonState(area);
}

void AreaSelectPartsCell::UpdateButtonState(const AreaSelectPartsCellData& area) {
    // A closed area keeps its row in the list, but with the plate over it and the button off.
    bool isOpen = area.mAreaStatus == AreaSelectPartsCellData::OPEN;
    mButtonSelectArea->setEnabled(isOpen);
    mRockPlateObject->setActive(!isOpen);
    mIsSelectedObject->setActive(area.mIsSelected);
}

void AreaSelectList::UpdateList(bool isResetPosition, int32_t selectedAreaId) {
    std::vector<Data> areas;
    for (const auto& area : poolOf<StageQueries>().getAreaDataList()) {
        // Selection goes by ID alone. If none matches, no cell is selected and the list starts
        // from its first row when it is reset.
        areas.push_back({area.sdAreaData->ID == selectedAreaId, area,
                         area.isOpen ? Data::OPEN : Data::NOT_OPEN, this});
    }
    showPlaces(std::move(areas), isResetPosition);
}

void AreaSelectList::OnClickedAreaSelectButton(int32_t areaId) const {
    mScreenScript->OnClickedAreaSelectButton(areaId);
}

void ScreenBattleAreaSelect::OnEnabledScreen() {
    constexpr const char* kWorldMap = "21_0000_0002";
    MapScreen::OnEnabledScreen();
    const auto& stages = poolOf<StageQueries>();
    mButtonAddChallengeRights->onClick(shown(), [this] { OnClickedAddChallengeRightsButton(); });
    mButtonUseChallengeTicket->onClick(shown(),
                                       [this] { OnClickedConsumeChallengeTicketsButton(); });
    mButtonBack->onClick(shown(), [this] { OnBackKey(); });
    mMap->showPicture(kWorldMap);
    // On entering, the list jumps to the player's area.
    showStage(true);
    UpdateTodayChallengeRightsText();
    // The lives beneath go on: they move to another stage, and a boss takes one of the challenges
    // and opens an area. The list stays where she has scrolled it.
    follow(
        shown(),
        [&stages] {
            // Both values are watched together, so a change of either one rebuilds the list and
            // the map.
            return std::pair(poolOf<PlayerQueries>().getCurrentStageId(), stages.getAreaDataList());
        },
        [this](const auto&) { showStage(false); });
    // Followed separately, so that a change of this number alone rewrites one text and leaves the
    // list and the map as they are.
    follow(
        shown(), [&stages] { return stages.getBossChallengeRightsNum(); },
        [this](int32_t) { UpdateTodayChallengeRightsText(); });
}

void ScreenBattleAreaSelect::showStage(bool isResetPosition) {
    mSelectedStageId = poolOf<PlayerQueries>().getCurrentStageId();
    mSelectedAreaId = poolOf<StageQueries>().getCurrentAreaId();
    // Must come before SetMapObjects, which would otherwise put the marker by the old cells.
    mAreaSelectList->UpdateList(isResetPosition, mSelectedAreaId);
    SetMapObjects();
}

void ScreenBattleAreaSelect::SetMapObjects() {
    // Also forgets the old span; with no areas the map then shows the whole picture.
    mMap->clear();
    const auto& areas = mAreaSelectList->GetCellData();
    if (areas.empty()) return;
    // Closed areas count too, so the scale leaves room for them as well.
    for (const auto& area : areas) mMap->keepInSight(placeOf(area.SDArea()));
    const auto* here = mAreaSelectList->selected();
    // When the player is in none of the listed areas, the marker stands on the first one.
    const data::SD_Area& row = (here ? *here : areas.front()).SDArea();
    mMap->addMarker(placeOf(row), ScreenName::BattleAreaSelect).SetAreaName(row.name);
}

void ScreenBattleAreaSelect::OnClickedAreaSelectButton(int32_t areaId) {
    // The ID travels as the argument of the next screen; the selected area here stays unchanged.
    ScreenManager::Instance().ChangeScreen(ScreenName::BattleStageSelect, areaId);
}

void ScreenBattleAreaSelect::OnClickedAddChallengeRightsButton() {
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogPurchaseBossChallengeRights,
        ArgumentDialogPurchaseBossChallengeRightsParam{rightsUpdater()});
}

void ScreenBattleAreaSelect::OnClickedConsumeChallengeTicketsButton() {
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogConsumeBossChallengeTickets,
        ArgumentDialogConsumeBossChallengeTicketsParam{rightsUpdater()});
}

// A dialog's call may outlast this screen.
std::function<void()> ScreenBattleAreaSelect::rightsUpdater() {
    // The wrapper ties the callback to this screen, as the lambda holds a bare pointer to it.
    return whileThere(this, [this] { UpdateTodayChallengeRightsText(); });
}

void ScreenBattleAreaSelect::UpdateTodayChallengeRightsText() {
    // Reads the number from the pool at each call, so it does not matter whether a dialog or the
    // follower asks first.
    mTextTodayChallengeRights->setText(TextManager::instance().GetConbineText(
        "TODAY_BOSS_CHALLENGE_RIGHTS_V", {poolOf<StageQueries>().getBossChallengeRightsNum()}));
}

}  // namespace game
