/*
 * Writes the six forecast lines from the figures of StageQueries and sets which of them can be
 * seen, going by their position in lines() both times.
 */
#include "battle_view/menu/BattleFeaturePanel.h"

#include "pool/battles/StageQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void BattleFeature::UpdateMessage() {
    const auto& pool = poolOf<StageQueries>();
    // Split into hours and minutes below: 7500 seconds give 2 and 5, and odd seconds are dropped.
    int32_t untilRankUp = pool.GetAfterNextLevelUpSecond();
    const struct {
        const char* key;
        std::vector<TextValue> values;
    } forecast[kLines] = {
        {"QUEST_BATTLE_PREDICTION_RANKUP", {untilRankUp / 3600, untilRankUp % 3600 / 60}},
        {"QUEST_BATTLE_PREDICTION_GETEQUIP", {pool.GetEquipPer()}},
        {"QUEST_BATTLE_PREDICTION_GETEXP", {withCommas(pool.GetExpAverage())}},
        {"QUEST_BATTLE_PREDICTION_GETGOLD", {withCommas(pool.GetMedalAverage())}},
        {"QUEST_BATTLE_PREDICTION_QUESTCOUNT", {withCommas(pool.GetBattleAverageMin())}},
        {"QUEST_BATTLE_PREDICTION_AVEQUEST", {withCommas(pool.GetBattleAverageTime())}},
    };
    for (size_t i = 0; Label * line : lines()) {
        std::string& format = mFormats[i];
        // The label's own text is the pattern, and setText() overwrites it, so it is kept at the
        // first filling. The text table is asked only if the label was empty.
        if (format.empty()) format = line->text().empty() ? GetText(forecast[i].key) : line->text();
        line->setText(formatText(format, forecast[i++].values));
    }
}

void BattleFeature::ChangeActiveFeatureLogUI(uint16_t flags) {
    // Bit i belongs to line i: flags of 5 show the first and third lines and hide the others.
    for (int i = 0; Label * line : lines()) line->setAlpha(flags >> i++ & 1);
}

std::string BattleFeature::GetText(const std::string& key) {
    return TextManager::instance().Get(key);
}

}  // namespace game
