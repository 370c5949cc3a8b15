#include "characters/sortie/RaidBossInfoPartsForSyutugekiReady.h"

#include "base/addresses/AppDefine.h"
#include "events/raid/RaidParts.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"

namespace game {

void RaidBossInfoPartsForSyutugekiReady::UpdateContent(const RaidQueries::RaidBossInfoParam& boss) {
    info = boss;
    showFace();
    allowStart(info.BattleCount >= 1);
    showTime();
    showAttention();
    text_BossLevel->setText(std::to_string(info.level));
    text_HP->setText(TextManager::longToStringComma(info.curerntHP));
    text_HPMax->setText(TextManager::longToStringComma(info.maxHP));
    text_FindPlayerName->setText(info.findPlayerName);
    text_ShareArea->setText(TextManager::instance().getRaidBossShareAreaText(info.shareAreaType));
    image_HpCurrent->amount =
        info.maxHP > 0 ? static_cast<float>(info.curerntHP) / static_cast<float>(info.maxHP) : 0;
    UpdateGaugeColor(*image_HpCurrent, image_HpCurrent->amount);
}

void RaidBossInfoPartsForSyutugekiReady::showFace() {
    const data::SD_Agent* girl = DataPoolManager::GetInstance().getSDAgentData(info.CharaId);
    image_Boss->setActive(false);
    image_BossFace->show(
        girl ? AppDefine::GetResourceURL_VessamorStandByAssetID(text("10_", girl->skin_id, "_0101"))
             : "",
        [this, girl] { image_Boss->setActive(girl != nullptr); });
}

void RaidBossInfoPartsForSyutugekiReady::showTime() {
    disposableTimeDecrement.clear();
    if (IsDiscovery) {
        const TextManager& texts = TextManager::instance();
        int64_t term = std::max<int64_t>(info.TimeEnd - info.TimeStart, 0);
        text_RemainTime->setText(
            formatText(texts.isGet("TERM") ? texts.Get("TERM") : "{0}:{1:D2}:{2:D2}",
                       {term / 3600, term / 60 % 60, term % 60}));
    } else if (info.curerntHP <= 0) {
        text_RemainTime->setText(TextManager::getRaidBossRemainTime(0));
        allowStart(false);
    } else {
        start(disposableTimeDecrement, countDown());
    }
}

Routine<> RaidBossInfoPartsForSyutugekiReady::countDown() {
    constexpr int64_t kTicksOfASecond = 10'000'000;
    do {
        if (DataPoolManager::GetInstance().getNowTimeTick() >= info.TimeEnd - kTicksOfASecond)
            allowStart(false);
        text_RemainTime->setText(GetRemainTime(info.TimeEnd));
        co_await seconds(1);
    } while (object().isActive());
}

void RaidBossInfoPartsForSyutugekiReady::showAttention() {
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
