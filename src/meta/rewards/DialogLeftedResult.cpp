/*
 * Fills the dialog from the pool in two parts: showResult() writes the figures and the three
 * rarity groups, and showCentre() sets the picture and plays a voice. A LeftedResultEvent repeats
 * the first part alone, so the voice isn't played again while the dialog is open. close() resets
 * the result in the pool before the base class goes on with the closing.
 */
#include "meta/rewards/DialogLeftedResult.h"

#include "base/helpers/Random.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "engine/ui/Ui.h"
#include "meta/rewards/LeftedResultGetItemList.h"
#include "pool/battles/StageQueries.h"
#include "pool/characters/FormationQueries.h"
#include "pool/core/PoolEvents.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr int kWelcomeVoices[] = {80, 81};

// Empty while there is no live, or nobody has a part in it yet.
std::string centreOfTheLive() {
    auto* dancers = onField<CharacterManager>();
    if (!dancers) return "";
    const auto& team = dancers->GetGroupeCharacters(0);
    // One empty place in the team is enough to give up, so the centre isn't asked for while the
    // team is incomplete.
    bool stands = std::ranges::all_of(team, [](const auto& unit) { return bool(unit); });
    return stands ? dancers->GetCurrentBattleCenterCharacter(0).GetAgentID() : "";
}

}  // namespace

void LeftedResultRarityGroup::show(int32_t group, int32_t rarity) {
    auto items = poolOf<StageQueries>().getLeftedResultGetItemRarity(rarity);
    Group& grid = *mGridLayout_GetItem_Rare;
    // The cells of an earlier call have to go first, since showResult() can run again while the
    // dialog is open.
    grid.object().destroyChildren();
    grid.padding.top = items.empty() ? NOGETITEMLIST_MARGIN_TOP : GETITEMLIST_MARGIN_TOP;
    grid.padding.bottom = items.empty() ? NOGETITEMLIST_MARGIN_BOTTOM : GETITEMLIST_MARGIN_BOTTOM;
    int64_t kept = 0;
    for (const data::info_pass_item& item : items) {
        mItemPartsObject->instantiate<LeftedResultGetItemCell>(grid.object())
            .UpdateContent(LeftedResultGetItemCellData::of(item, group));
        // An item changed into coins gets its cell but isn't counted. With one item of num 3 that
        // was kept and one of num 2 that was changed, the label says 3.
        if (item.is_change_coin == 0) kept += item.num;
    }
    mText_GetItem_Rare->setText(
        TextManager::instance().GetConbineText("PVP_CHANGESHOPCELL_ITEMNUMUNIT", {kept}));
}

void DialogLeftedResult::OnEnabledScreen() {
    closeWith({Button_OutView, Button_Close, Button_OK});
    showResult();
    showCentre();
    receive<LeftedResultEvent>(shown(), [this](auto) {
        showResult();
        Ui::get().touches.renew(object());  // a quick tap didn't mean what has come just now
    });
}

void DialogLeftedResult::close() {
    poolOf<StageQueries>().resetLeftedResult();
    ClosableDialog::close();
}

void DialogLeftedResult::showResult() {
    showFigures();
    // Group 1 shows rarity 3, group 2 rarity 2 and group 3 rarity 1. Groups count from 1 and the
    // array from 0, hence group - 1.
    for (int32_t group = 1; group <= 3; ++group) mGroup[group - 1]->show(group, 4 - group);
    // The new cells are arranged before the scroll is moved, so that it works with their new
    // height. It is stopped before it goes to the top, so that a movement under way doesn't carry
    // it off again.
    mScroll->content->get<Group>()->arrange();
    mScroll->stop();
    mScroll->toTop();
}

void DialogLeftedResult::showFigures() {
    const auto& pool = poolOf<StageQueries>();
    Text_Serif->setText(TextManager::instance().GetConbineText("LEFTEDRESULTSERIFNORMAL",
                                                               {pool.getLeftedResultLeftTime()}));
    Text_Quest->setText(pool.getLeftedResultUseQuestName());
    Text_WinLose->setText(pool.getLeftedResultWinLoseCount());
    Text_BattleTime->setText(pool.getLeftedResultAverageTime());
    Text_GetEXP->setText(TextManager::longToStringComma(pool.getLeftedResultGetEXP()));
    Text_GetMoney->setText(TextManager::longToStringComma(pool.getLeftedResultGetMoney()));
}

void DialogLeftedResult::showCentre() {
    const auto& pool = poolOf<FormationQueries>();
    std::string path = pool.getCurrentBattleCnterVessamorGraphicPass(centreOfTheLive());
    // Without a path for the centre of the live, the picture falls back to
    // getCenterVessamorGraphicPass(0). The voice goes by getCenterVessamorDataID(0) in both cases.
    mVessamorImage->UpdateContentByPath(path.empty() ? pool.getCenterVessamorGraphicPass(0) : path);
    MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(
        pool.getCenterVessamorDataID(0), kWelcomeVoices[randomBelow(std::size(kWelcomeVoices))]);
}

}  // namespace game
