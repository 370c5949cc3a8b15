/*
 * Looks up Japanese names for the numeric codes of skills in fixed tables, where a code is the
 * index of its name. Targets take more steps, because positions, whole teams and other targets
 * share one range of numbers.
 */
#include "battle/skills/SkillInformation.h"

#include <span>

#include "battle/replay/BattleCommon.h"

namespace game {
namespace {

// clang-format off
constexpr const char* kHandles[] = {
    "", "パラメーターを変動", "バフ/デバフ消去", "パフォーマンス成功",
    "パフォーマンス大成功不可付与(アンラッキー)", "行動不能付与(眠り)", "スキル発動無効付与(風邪)",
    "状態異常無効付与(ポーカーフェイス)", "魅了付与", "HP=チームGDP操作付与(ネガ/ポジ)", "住民数変更",
    "住民属性変更", "住民直接集客", "勝利報酬増加：獲得ゴールド", "勝利報酬増加：獲得EXP",
    "勝利報酬増加：獲得ゆらべにEXP", "勝利報酬増加：装備ドロップ率", "勝利報酬増加：VSスキルPt"};
// Entries can't be reordered or left out without shifting the names after them. A code past the
// end, such as SkillInvocation, 31, has none.
constexpr const char* kStates[] = {
    "", "農業", "工業", "商業", "農業＆工業", "農業＆商業", "工業＆商業", "農業＆工業＆商業",
    "ゆらべにGDP", "集客", "耐久", "会心", "精神", "集客＆耐久", "集客＆会心", "集客＆精神",
    "耐久＆会心", "耐久＆精神", "会心＆精神", "集客＆耐久＆会心", "農＆工＆商＆集客", "チームGDP",
    "チームGDP上限"};
constexpr const char* kTargets[] = {
    " 指定なし", " 自ゆらべに", " 住民：農業", " 住民：工業", " 住民：商業", " 住民：農工商",
    " HP=チームGDP上限", " HP=チームGDP"};
constexpr const char* kWholeTeams[] = {
    "", " 自チーム全ゆらべに", " 敵チーム全ゆらべに", " 両チーム全ゆらべに"};
constexpr const char* kBuffs[] = {
    "", "眠り", "風邪", "ポーカーフェイス", "ネガティブ", "ポジティブ", "魅了", "パラメータ下降中",
    "パラメータ上昇中", "スキル発動下降中", "スキル発動上昇中", "ラッキーガール", "アンラッキーガール"};
// clang-format on

std::string labelOf(std::span<const char* const> labels, int key) {
    // Both bounds are tested, so negative and unknown codes give an empty string instead of
    // reading outside the table.
    return key >= 0 && key < std::ssize(labels) ? labels[key] : "";
}

}  // namespace

std::string SkillInformation::GetSkillHandle(int key) {
    return labelOf(kHandles, key);
}

std::string SkillInformation::GetSkillState(int key) {
    return labelOf(kStates, key);
}

std::string SkillInformation::GetSkillTarget(int key) {
    // Positions are tried first and win over the tables. Slots count from 0 but are shown from 1.
    if (BattlePosition::isValid(key)) {
        BattlePosition position = BattlePosition::of(key);
        return (position.team == BattleCommon::PLAYER ? " 自チームゆらべに" : " 敵チームゆらべに") +
               std::to_string(position.slot + 1);
    }
    // Multiples of ten mean whole teams: 20 takes entry 2, and 40 is past the end and gives an
    // empty string. 0 is kept out and goes to kTargets.
    return key > 0 && key % 10 == 0 ? labelOf(kWholeTeams, key / 10) : labelOf(kTargets, key);
}

std::string SkillInformation::GetSkillBuff(int key) {
    return labelOf(kBuffs, key);
}

}  // namespace game
