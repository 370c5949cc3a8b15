/*
 * Fills in the boss panel and decides whether the start button can be used. UpdateContent keeps a
 * copy of the boss, which showTime and showAttention read. The button belongs to the owner, who
 * sets buttonLiveStart beforehand if it is to be governed from here.
 */
#include "characters/sortie/RaidBossInfoPartsForSyutugekiReady.h"

#include "common/widgets/Countdown.h"
#include "events/raid/RaidParts.h"
#include "shell/text/TextManager.h"

namespace game {

void RaidBossInfoPartsForSyutugekiReady::UpdateContent(const RaidQueries::RaidBossInfoParam& boss) {
    info = boss;
    showBoss(*image_BossFace, *image_Boss, info.CharaId);
    // Before showTime, which may take the permission away again when the boss has no HP left.
    allowStart(info.BattleCount >= 1);
    showTime();
    showAttention();
    text_BossLevel->setText(std::to_string(info.level));
    text_HP->setText(TextManager::longToStringComma(info.curerntHP));
    text_HPMax->setText(TextManager::longToStringComma(info.maxHP));
    text_FindPlayerName->setText(info.findPlayerName);
    text_ShareArea->setText(TextManager::instance().getRaidBossShareAreaText(info.shareAreaType));
    // A maximum of 0 gives an empty gauge instead of a division by zero.
    image_HpCurrent->amount =
        info.maxHP > 0 ? static_cast<float>(info.curerntHP) / static_cast<float>(info.maxHP) : 0;
    UpdateGaugeColor(*image_HpCurrent, image_HpCurrent->amount);
}

void RaidBossInfoPartsForSyutugekiReady::showTime() {
    // Drops the countdown of an earlier update, so that two don't write to the same label.
    disposableTimeDecrement.clear();
    if (IsDiscovery) {
        int64_t term = std::max<int64_t>(info.TimeEnd - info.TimeStart, 0);
        // A term of 3725 seconds gives 1, 2 and 5, which the pattern here writes as 1:02:05.
        text_RemainTime->setText(TextManager::instance().getOr(
            "TERM", "{0}:{1:D2}:{2:D2}", {term / 3600, term / 60 % 60, term % 60}));
    } else if (info.curerntHP <= 0) {
        text_RemainTime->setText(TextManager::getRaidBossRemainTime(0));
        allowStart(false);
    } else {
        // When the time runs out, the button goes dead even if sorties are left.
        start(disposableTimeDecrement,
              countDown(
                  *text_RemainTime, info.TimeEnd, [this] { allowStart(false); }, kTicksOfASecond));
    }
}

void RaidBossInfoPartsForSyutugekiReady::showAttention() {
    // The label is optional; without it the two backgrounds stay as they are.
    if (!text_Attention) return;
    bool isRequest = info.AssistWith != 0;
    (*text_Attention)->setText(TextManager::instance().getRaidBossAssistWithText(info.AssistWith));
    (*text_Attention)
        ->setColor(isRequest ? Color{1, 148 / 255.f, 64 / 255.f} : Color{0, 203 / 255.f, 1});
    image_AttentionBaseSelf->setActive(!isRequest);
    image_AttentionBaseGroup->setActive(isRequest);
}

void RaidBossInfoPartsForSyutugekiReady::allowStart(bool isAllowed) {
    if (buttonLiveStart) buttonLiveStart->setInteractable(isAllowed);
}

}  // namespace game
