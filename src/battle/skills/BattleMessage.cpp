/*
 * Turns what happens in a battle into lines of text and publishes them as events. A line comes
 * from a numbered template, whose words are escaped, or from a free text, which is broken into
 * short lines; both end in UpdateBattleMessage. During the tutorial both stay silent, so callers
 * needn't ask. The routines for rewards and skills choose the wording and go through the same two
 * ways.
 */
#include "battle/skills/BattleMessage.h"

#include "battle/exchange/ResponceLog.h"
#include "battle/skills/BattleSkillTool.h"
#include "battle/skills/SkillInformation.h"
#include "battle_view/actors/CharacterUnit.h"
#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "engine/text/Markup.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

// The message type's number is the index, so the order here has to match the enum; an entry added
// to one needs its partner in the other. The numbers in braces are places in the caller's list of
// words.
constexpr const char* OriginalBattleMessage[] = {
    "{0}：{1}開始\n",
    "相手： {0} {1}\n",
    "[{0}]{1}が{2}を使用！\n",
    "[{0}]{1}パフォーマンス{2}%の<color=#ff0000>クリティカル！\n</color>",
    "[{0}] {1}のパフォーマンス\n<color=#47DE4F> 　 {2}</color>/<color=#4FB2FD>{3}</color>/"
    "<color=#FED557>{4}</color>\n",
    "[{0}] <color=#47DE4F>[農業]{1}vs{2} {3}</color>\n"
    " 　  <color=#4FB2FD>[工業]{4}vs{5} {6}</color>\n"
    " 　  <color=#FED557>[商業]{7}vs{8} {9}</color>\n",
    "[{0}] {1}のGDP{2}[残り{3}]\n",
    "[{0}] {1}を発動！\n",
    "{0} 市長チームの{1}\n",
    "「{0}」 Lv.{1}を入手しました\n",
    "[{0}] {1}の人数が{2}人{3}\n",
    "次のダンスバトルまで...{0}\n",
    "{0}のパッシブスキル\n{1}を発動！\n",
    "[{0}] {1}の獲得した市民{2}\n",
    "{0} {1}クリア!\n",
    "{0}EXPを{1}獲得\n",
    "ゴールドを{0}獲得\n",
    "{0}x{1}を{2}\n",
    "獲得装備品なし\n",
    "{0}\n",
    "{0}を{1}\n",
};

// Its last character is taken to be a line feed, which every line gets anew.
std::string inLines(std::string_view text) {
    // Counted in UTF-16 units, with the closing line feed included in the first test. A text of 60
    // units loses its feed, and the other 59 become lines of 25, 25 and 9. One of 26 units still
    // ends up as a single line.
    constexpr size_t kLine = 25;
    if (utf16Length(text) <= kLine) return std::string(text);
    text = text.substr(0, previousCodePoint(text, text.size()));
    std::string lines;
    while (!text.empty()) {
        std::string_view line = utf16Prefix(text, kLine);
        lines.append(line) += '\n';
        text.remove_prefix(line.size());
    }
    return lines;
}

// Words a change by its sign and kind: -15 as a multiplication gives "15%下降した！", 200 as an
// addition gives "200上昇した！". No change, or another kind of calculation, gives an empty text, and
// the sentence around it goes without an amount.
std::string amountOf(const SkillConfigration& change) {
    bool isPercent = change.CalcType == BattleSkillTool::Multiplication;
    int64_t by = BattleSkillTool::changeOf(change);
    if (by == 0 || (!isPercent && change.CalcType != BattleSkillTool::Additive)) return "";
    return text(std::abs(by), isPercent ? "%" : "", by < 0 ? "下降した！" : "上昇した！");
}

}  // namespace

void BattleMessage::BattleLogMessage(MESSAGETYPE messageType,
                                     const std::vector<TextValue>& messages) {
    if (TutorialCityManager::Instance().isTutorial()) return;
    std::vector<TextValue> words;
    // Just the words are escaped. A name with a "<" in it then shows as written, while the color
    // tags of the template still work.
    for (const TextValue& word : messages) words.push_back(escapeMarkup(word.plain()));
    UpdateBattleMessage(
        GetCombineText(OriginalBattleMessage[static_cast<int>(messageType)], words));
}

void BattleMessage::BattleLogMessage(std::string_view originalMessage,
                                     const std::vector<TextValue>& messages) {
    if (TutorialCityManager::Instance().isTutorial()) return;
    // The words are filled in before the text is broken, so their length counts towards the line.
    // Tags would count as well and could be cut in two, so colored lines belong among the
    // templates.
    UpdateBattleMessage(inLines(GetCombineText(originalMessage, messages)));
}

void BattleMessage::UpdateBattleMessage(std::string msg) {
    publish(BattleMessageEvent{std::move(msg)});
}

void BattleMessage::BattleRewardItem(const ResponceLog& battleLog) {
    // A battle without rewards gets a line of its own, so the log doesn't simply end.
    if (battleLog.GetRewardItems().empty()) return BattleLogMessage(MESSAGETYPE::NonDrop);
    for (const data::info_pass_item& won : battleLog.GetRewardItems()) {
        RewardItemData item(won);
        std::string name = poolOf<PlayerQueries>().getSDItemDataName(toNumber(item.ItemId));
        // An item that is kept is told with its count, one sold automatically by name alone. An
        // item with any other pattern gets no line.
        if (item.sellPattern == RewardItemData::None) {
            BattleLogMessage(MESSAGETYPE::RewardItem, {name, item.ItemCount, "獲得"});
        } else if (item.sellPattern == RewardItemData::Coin ||
                   item.sellPattern == RewardItemData::Material) {
            BattleLogMessage(MESSAGETYPE::AutoSell, {name, "自動売却"});
        }
    }
}

void BattleMessage::BattleSkillLogMessage(const SkillConfigration& configration,
                                          const data::result_process_skill& skillData,
                                          const CharacterUnit* characterUnit, int32_t gaugeChange) {
    using enum SkillConfigration::SkillHandle;
    // Some effects concern a team and not a dancer, so the unit may be null; the sentence then
    // begins without a name.
    std::string name = characterUnit ? characterUnit->GetCharacterName() : "";
    auto tell = [&](const char* what) { BattleLogMessage("{0}{1}\n", {name, what}); };
    // Widened first, because the lowest 32-bit number has no positive counterpart in 32 bits. The
    // sign is left to the wording.
    int64_t amount = std::abs(int64_t{gaugeChange});
    bool isDebuff =
        skillData.buff_type == static_cast<int>(SkillConfigration::StateType::RemoveBuff);
    switch (configration.skillHandle) {
        case ParameterHandle:
            return BattleLogMessage(
                "{0}の{1}が{2}\n",
                {name, GetChangeStateParameter(configration.skillState), amountOf(configration)});
        case RemoveBuffDeBuff:
            return BattleLogMessage("{0}の{1}を{2}{3}\n",
                                    {name, isDebuff ? "デバフ" : "バフ", "1", "取り除いた！"});
        case AbsolutePerformanceSuccess:
            return tell("は幸運に恵まれた");
        case AbsolutePerformanceFailed:
            return tell("は不幸になった！");
        case InvalidAction:
            return tell("は眠ってしまった！");
        case InvalidCold:
            return tell("は風邪をひいてしまった！");
        case InvalidPokerface:
            return tell("はポーカーフェイスになった！");
        case Charm:
            return tell("は魅了された！");
        // The sign of the change picks the verb: -300 reads as 300 lost, 300 as 300 regained. Zero
        // falls on the side of the loss.
        case GDPHandle:
            return BattleLogMessage("{0}たちのGDPが{1}{2}した！\n",
                                    {name, amount, gaugeChange < 1 ? "減少" : "回復"});
        case RatioDamage:
            return BattleLogMessage("{0}たちのGDPが{1}減少した！\n", {name, amount});
        // Effects on the citizens are left without a line here.
        case ChangeCitizenCount:
        case ChangeCitizenElement:
        case DirectGetCitizen:
            return;
        default:
            return BattleLogMessage("");
    }
}

// Names the state that a skill changes, for the middle of the sentence in BattleSkillLogMessage.
// The cases here have a wording of their own, and three of them share "設定なし", which says that
// nothing is set; the rest are looked up by number in SkillInformation.
std::string BattleMessage::GetChangeStateParameter(SkillConfigration::SkillState state) {
    using enum SkillConfigration::SkillState;
    switch (state) {
        case GDP:
            return "GDP";
        case CollectCustomerAndEnduranceAndCriticalAndSpirit:
            return "集客＆耐久＆会心＆精神";
        case FarmingAndIndustryAndCommercialAndCollectCustomerAndEnduranceAndCriticalAndSpirit:
        case TeamGDP:
        case LimitBreakTeamGDP:
            return "設定なし";
        case SkillInvocation:
            return "スキル発動確率";
        default:
            return SkillInformation::GetSkillState(static_cast<int>(state));
    }
}

}  // namespace game
