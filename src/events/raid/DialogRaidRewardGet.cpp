/*
 * Shows the receipt of a finished raid: the player's rank, lives and damage, then three groups of
 * items. Once the widgets are filled, the raid is taken out of the pool's current list and the
 * raid screen, if shown, redraws its tab. A missing receipt closes the dialog before any of this
 * happens.
 */
#include "events/raid/DialogRaidRewardGet.h"

#include "engine/core/Log.h"
#include "events/raid/ScreenRaidTop.h"
#include "pool/battles/RaidQueries.h"
#include "pool/characters/FormationQueries.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// Until the server's list is asked for again.
void dropRaid(const std::string& raidId) {
    auto& pool = poolOf<RaidQueries>();
    auto raids = pool.CurrentRaidInfo();
    // Works on a copy and writes it back only if an entry was removed, so an unknown id leaves the
    // pool as it was.
    if (std::erase_if(raids, [&](const auto& entry) { return entry->raid.raid_id == raidId; }))
        pool.setCurrentRaidInfo(std::move(raids));
    if (ScreenRaidTop* top = ScreenRaidTop::ifShown()) top->UpdateTabScreen();
}

}  // namespace

void DialogRaidRewardGet::OnEnabledScreen() {
    const auto* receipt = argument<data::reward_receipt>();
    if (!receipt) return close();
    ClosableDialog::OnEnabledScreen();
    closeWith({button_OutView, button_Done});
    updateContents(*receipt);
    Image_Chara->show(poolOf<FormationQueries>().getCenterVessamorGraphicPass(1));
    // Done on opening, not on closing, so the list beneath stops offering this raid however the
    // dialog is left.
    dropRaid(receipt->raid_id);
}

void DialogRaidRewardGet::updateContents(const data::reward_receipt& receipt) {
    // A finder who has left the dancing to others has no rank.
    const TextManager& texts = TextManager::instance();
    text_Rank->setText(
        receipt.rank > 0 ? texts.getOr("RAIDREWARD_RANK_USESCRIPT", "{0}", {receipt.rank}) : "-");
    text_AttackCount->setText(text(receipt.attack));
    text_Damage->setText(TextManager::longToStringComma(receipt.damage));
    // These keys are the tab titles of the reward list dialog, so both name the rewards alike. The
    // English words serve only when a text is missing.
    discovery.createCell(texts.getOr("RAIDREWARDCONFIRMBTN3", "Discovery Reward"),
                         receipt.discover_items);
    defeat.createCell(texts.getOr("RAIDREWARDCONFIRMBTN2", "Defeated Reward"),
                      receipt.felled_items);
    ranking.createCell(texts.getOr("RAIDREWARDCONFIRMBTN4", "Ranking Reward"),
                       receipt.ranking_items);
}

void DialogRaidRewardGet::Group::createCell(const std::string& title,
                                            const std::vector<data::anyreward>& rewards) const {
    heading->setText(title);
    std::vector<ItemGetParam> items;
    for (const data::anyreward& reward : rewards) items.push_back({reward.item_id, reward.num});
    // Hides the parent, not just the grid, so that all it holds goes too when this group brought
    // nothing.
    icons->object().parent()->setActive(!items.empty());
    icons->show(items);
}

}  // namespace game
