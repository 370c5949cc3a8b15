#include "events/raid/DialogRaidRewardGet.h"

#include "events/raid/ScreenRaidTop.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// Until the server's list is asked for again.
void dropRaid(const std::string& raidId) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    auto raids = pool.CurrentRaidInfo();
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
    Image_Chara->show(DataPoolManager::GetInstance().getCenterVessamorGraphicPass(1));
    dropRaid(receipt->raid_id);
}

void DialogRaidRewardGet::updateContents(const data::reward_receipt& receipt) {
    // A finder who has left the dancing to others has no rank.
    text_Rank->setText(receipt.rank > 0 ? TextManager::instance().GetConbineText(
                                              "RAIDREWARD_RANK_USESCRIPT", {receipt.rank})
                                        : "-");
    text_AttackCount->setText(text(receipt.attack));
    text_Damage->setText(TextManager::longToStringComma(receipt.damage));
    discovery.createCell(receipt.discover_items);
    defeat.createCell(receipt.felled_items);
    ranking.createCell(receipt.ranking_items);
}

void DialogRaidRewardGet::Group::createCell(const std::vector<data::anyreward>& rewards) const {
    std::vector<ItemGetParam> items;
    for (const data::anyreward& reward : rewards) items.push_back({reward.item_id, reward.num});
    icons->object().parent()->setActive(!items.empty());
    icons->show(items);
}

}  // namespace game
