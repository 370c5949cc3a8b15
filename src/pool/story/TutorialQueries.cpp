/*
 * Looks up the steps of the tutorial and decides when explanations open. Screens pass labels to
 * openSpotTutorials, which asks checkSpotTutorialOpenNeed about each: it must be unread, the
 * tutorial must be over, and isMoment must agree. Labels with pages then become dialogs, the first
 * one at once and the others in stock behind it. The read marks live in SettingSaveData; this code
 * reads them and clears one of them, but doesn't set them when a dialog opens.
 */
#include "pool/story/TutorialQueries.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/settings/SettingSaveData.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/PlayerRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

// One without pages would be an empty window, and open again and again.
bool hasPages(int32_t label) {
    // A label without a row gives a null spot, which getPageCount takes as 0 pages, so it is
    // refused as well.
    const auto& tutorials = poolOf<TutorialQueries>();
    return tutorials.getPageCount(tutorials.GetTutorialSpotDataByLabel(label)) > 0;
}

}  // namespace

// --- steps ---

int TutorialQueries::getTutorialSequenceID() const {
    return player().tutorial_step;
}

const data::SD_Tutorial_sequence* TutorialQueries::getTutorialSequenceDataByLabel(
    int32_t label) const {
    return masterRow<&data::SD_root::tutorial_sequence, &data::SD_Tutorial_sequence::label>(label);
}

int32_t TutorialQueries::getTutorialSequenceByLabel(int32_t label) const {
    const data::SD_Tutorial_sequence* row = getTutorialSequenceDataByLabel(label);
    return row ? row->ID : 0;
}

std::string TutorialQueries::getTutorialAdvIDByLabel(int32_t label) const {
    const data::SD_Tutorial_sequence* row = getTutorialSequenceDataByLabel(label);
    return row ? row->adventure_id : "";
}

std::string TutorialQueries::getTutorialMessageIconPath(int32_t characterId) const {
    const data::SD_Agent* row = all().getSDAgentData(characterId);
    return AppDefine::GetResourceURL_VessamorIconByAssetID(row ? row->icon_asset_id
                                                               : "10_1001_0401");
}

int32_t TutorialQueries::GetBattleSequenceLabel(int32_t sequence) const {
    using Step = tutorial_sequence_label_DEF;
    // The label in a battle row is a position in this array, counted from 1, so the order here
    // must follow the master data. Label 1 gives BATTLE1_1 and 9 gives BATTLE2.
    constexpr int32_t kLabels[] = {Step::BATTLE1_1, Step::BATTLE1_2, Step::BATTLE1_3,
                                   Step::BATTLE1_4, Step::BATTLE1_5, Step::BATTLE1_6,
                                   Step::BATTLE1_7, Step::BATTLE1_8, Step::BATTLE2};
    const auto* row = masterRow<&data::SD_root::tutorial_sequence_battle,
                                &data::SD_Tutorial_sequence_battle::sequence>(sequence);
    // Checked before indexing: a label of 0 or 10 would read outside the array, and gives -1
    // instead.
    bool isKnown = row && row->label >= 1 && row->label <= std::ssize(kLabels);
    return isKnown ? kLabels[row->label - 1] : -1;
}

const std::vector<data::SD_Tutorial_sequence_battle>&
TutorialQueries::GetTutorialBattleSequenceDatas() const {
    return getSDPoolAll().tutorial_sequence_battle;
}

const data::SD_Tutorial_sequence_battle* TutorialQueries::GetTutorialBattleSequence(
    int32_t sequence, int32_t phase) const {
    const auto& rows = GetTutorialBattleSequenceDatas();
    auto found = std::ranges::find_if(rows, [&](const data::SD_Tutorial_sequence_battle& row) {
        // Both numbers must match. GetBattleSequenceLabel, by contrast, searches by sequence
        // alone.
        return row.sequence == sequence && row.phase_id == phase;
    });
    return found == rows.end() ? nullptr : &*found;
}

// --- explanations ---

const data::SD_Tutorial_spot* TutorialQueries::GetTutorialSpotDataByLabel(int32_t label) const {
    return masterRow<&data::SD_root::tutorial_spot, &data::SD_Tutorial_spot::label>(label);
}

int TutorialQueries::getPageCount(const data::SD_Tutorial_spot* spot) {
    if (!spot) return 0;
    const std::vector<std::string>& pages = spot->page_gra_id;
    // Blank ids are not pages: "a", "b", "" counts as 2. getPageImagePath indexes the list with
    // its blanks, so pages 0 and 1 reach both images as long as the blanks come last.
    return static_cast<int>(std::ssize(pages) - std::ranges::count(pages, ""));
}

std::string TutorialQueries::getPageImagePath(const data::SD_Tutorial_spot* spot, int page) {
    std::string id = spot ? valueAt(spot->page_gra_id, page) : "";
    return id.empty() ? "" : AppDefine::getResourceURL_SpotTutorialImage(id);
}

bool TutorialQueries::checkSpotTutorialOpenNeed(int32_t label) const {
    // Although the method is const, asking can change the saved settings: it may clear the read
    // mark of MONTHLY_NEXT.
    if (SettingSaveData::LoadSpotTutorialReaded(label) != 0) {
        // The pack for thirty days has been bought again: remind the player next time, too.
        if (label == Spot::MONTHLY_NEXT &&
            all().getThirtyPackBuyableNextDate() - getNowUnixTime() >= kSecondsOfADay) {
            // Clearing the mark a day or more ahead can't open the dialog too early, because
            // isMoment wants less than a day. With 20 days left the mark goes; with 23 hours left
            // the reminder is due again. A date of 0 gives a negative difference and clears
            // nothing.
            SettingSaveData::SaveSpotTutorialReaded(label, 0);
        }
        // This call still answers no, even if it has just cleared the mark.
        return false;
    }
    // While the tutorial itself is running no explanation is due, whatever its label.
    return !Connected<TutorialProgress>::get().isTutorial() && isMoment(label);
}

bool TutorialQueries::CheckSpotTutorialCheckParam_BossChallenge(int32_t label) const {
    const data::SD_Tutorial_spot* spot = GetTutorialSpotDataByLabel(label);
    auto battle = all().getBattleData();
    // The stage must be the very one in the row, and without a current battle the answer is false.
    return spot && battle && battle->stage_id == spot->check_param;
}

bool TutorialQueries::CheckSpotTutorialCheckParam_Vip(int32_t label) const {
    const data::SD_Tutorial_spot* spot = GetTutorialSpotDataByLabel(label);
    // Reached or passed: a row with 3 holds at VIP level 3 and above.
    return spot && player().vip_level >= spot->check_param;
}

bool TutorialQueries::CheckSpotTutorialCheckParam_PlayerLevel(int32_t label) const {
    const data::SD_Tutorial_spot* spot = GetTutorialSpotDataByLabel(label);
    return spot && player().level >= spot->check_param;
}

bool TutorialQueries::CheckSpotTutorialCheckParam_BossCleared(int32_t label) const {
    const data::SD_Tutorial_spot* spot = GetTutorialSpotDataByLabel(label);
    const data::info_stage_list* stage = spot ? all().getStageData(spot->check_param) : nullptr;
    return stage && stage->boss_cleared > 0;
}

bool TutorialQueries::isMoment(int32_t label) const {
    // Answers for the moment alone; checkSpotTutorialOpenNeed has dealt with the read mark before.
    switch (label) {
        case Spot::VIP:
        case Spot::MISSION01:
        case Spot::MISSION02:
        case Spot::STATUS:
        case Spot::SHOP_MONTHLY:
        case Spot::SHOP_EXPANSION:
        case Spot::FASTER_LIVE:
        case Spot::AWAKE:
        case Spot::MATERIAL_SHOP_RELEASE:
        case Spot::VESSAMOR_EQUIP:
        case Spot::FIRST_PURCHASE:
            // These have no condition of their own: that the screen asks is moment enough.
            return true;
        case Spot::SKILL:
        case Spot::PASSIVESKILL:
        case Spot::BATTLE_STATUS:
            return CheckSpotTutorialCheckParam_BossChallenge(label);
        case Spot::FORMATION4:
            return player().level >= all().getSlotReleaseLevel(4);
        case Spot::HENSEI:
            return all().isAvailableHensei(TYPE_HOUCHI);
        case Spot::JUWELEQUIP:
            return all().isJewelEquipLevel();
        case Spot::MATERIAL_EXCHANGE:
            return !all().getSoukoSetPartsAll().empty();
        case Spot::VSLIVE:
            return all().isPvpJoinLevel();
        case Spot::GROUP_RELEASE:
            return all().isGuildJoinLevel();
        case Spot::WORLDLIVE:
            // Waits until the explanation of GROUP_RELEASE has been read, so the two come in that
            // order.
            return SettingSaveData::LoadSpotTutorialReaded(Spot::GROUP_RELEASE) != 0;
        case Spot::RAID:
            return all().isRaidBattleJoinLevel() && all().isRaidOpen();
        case Spot::FESTIVAL:
            return all().isFestivalJoinLevel() && all().isFestivalOpen();
        case Spot::MONTHLY_NEXT: {  // the pack can be bought again within a day
            int64_t next = all().getThirtyPackBuyableNextDate();
            // A date of 0 is ruled out first, since its difference would be far below a day. A
            // date already past does count, as the difference is then negative.
            return next != 0 && next - getNowUnixTime() < kSecondsOfADay;
        }
        default:
            // A new label needs a case above, or it never opens through openSpotTutorials.
            // ABOUT_THIS_GAME ends here as well and has its own way in.
            return false;
    }
}

bool TutorialQueries::openSpotTutorials(std::initializer_list<int32_t> labels) const {
    ScreenManager& screens = ScreenManager::Instance();
    // Cleared when a dialog has been added, not after the first label. If SKILL is already read,
    // PASSIVESKILL opens at once and BATTLE_STATUS goes into stock behind it.
    bool isFirst = true;
    for (int32_t label : labels) {
        if (!checkSpotTutorialOpenNeed(label) || !hasPages(label)) continue;
        // The others come when the one before them closes.
        isFirst ? screens.AddDialog(ScreenName::SpotTutorial, label)
                : screens.AddDialogForceStock(ScreenName::SpotTutorial, label);
        isFirst = false;
    }
    return !isFirst;
}

void TutorialQueries::OpenSpotTutorial_Direct_AboutThisGame() {
    // Passes over the read mark, the running tutorial and isMoment; having pages is the sole
    // condition.
    if (!hasPages(Spot::ABOUT_THIS_GAME)) return;
    ScreenManager::Instance().AddDialog(ScreenName::SpotTutorial, Spot::ABOUT_THIS_GAME);
}

}  // namespace game
