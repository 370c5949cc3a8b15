/*
 * Shows one team's GDP with two bars, a number and a text for the change, and also its name, crown
 * and buildings. On a change the front bar moves at once, the back bar glides after it, the number
 * counts and the text is cleared last. Whatever writes these values plays in mMoves, so that one
 * clear ends it all, while jump, shake and crown play on life() with handles of their own. The
 * next total is compared with resultGDP, so Init or Reset comes before the first move.
 */
#include "battle_view/hud/BattleUserUI.h"

#include <charconv>

#include "base/formats/TextFormat.h"
#include "engine/ui/Fading.h"
#include "pool/characters/FormationQueries.h"
#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {
namespace {

constexpr Color kGain{0, 1, 0, 1}, kLoss{1, 0, 0, 1}, kUnseen{1, 1, 1, 0};
constexpr Color kLightEdge{1, 1, 1, 1}, kDarkEdge{0.05f, 0.3f, 0.2f, 1};
constexpr size_t kLandmark = WarehouseQueries::LANDMARK_EQUIP_SLOT_ID;

Vec2& placeOf(Object& object) {
    return object.layout.position;
}

void fill(EquipBuildingCell& cell, const std::optional<data_EquipBuildingData>& building,
          const std::string& agentId, int32_t slotId) {
    // An empty slot is passed on too, so that the cell does not keep its last building.
    cell.SetBuildingData(building, agentId, slotId);
    cell.SetImageAlpha(building ? 1 : 0);
}

}  // namespace

Tween countTo(Label& number, int32_t target, double time) {
    const std::string& shown = number.text();
    int32_t from = 0;
    // The count starts from the number shown when the tween is made, not when it begins to play. A
    // text that starts with no number, such as an empty one, leaves the start at 0.
    std::from_chars(shown.data(), shown.data() + shown.size(), from);
    return tween<int64_t>(from, target, time,
                          [&number](int64_t now) { number.setText(std::to_string(now)); });
}

void GdpBar::setValue(double value) {
    // The clamp needs a maximum that is not below 0, which set ensures.
    mValue = std::clamp(value, 0.0, mMaximum);
    object().get<Image>()->amount = static_cast<float>(share());
}

void GdpBar::set(double value, double maximum) {
    // The maximum goes first because setValue clamps to it: with an old maximum of 100, set(150,
    // 200) in the other order would store 100.
    mMaximum = std::max(maximum, 0.0);
    setValue(value);
}

// --- GDP ---

void BattleUserUI::Init(int32_t currentGDP, int32_t maxGDP) {
    endMoves();
    for (GdpBar* bar : {m_gdpSlider, m_gdpSlider_back}) bar->set(currentGDP, maxGDP);
    resultGDP = currentGDP;
    m_gdpText->setText(std::to_string(currentGDP));
}

void BattleUserUI::Reset() {
    // One of one fills both bars; the two lines below then take back the 1 as value and as text.
    Init(1, 1);
    resultGDP = 0;
    m_gdpText->setText("");
}

// After a skip they would write the last live's numbers into the next.
void BattleUserUI::endMoves() {
    mMoves.clear();
    // The pending ResetDamageText went with the list, so the text is cleared here.
    m_damageText->setText("");
}

void BattleUserUI::ChangeMAXGDP(int32_t limitOverGDP) {
    for (GdpBar* bar : {m_gdpSlider, m_gdpSlider_back}) bar->set(limitOverGDP, limitOverGDP);
    m_gdpText->setText(std::to_string(limitOverGDP));
    play(mMoves, countTo(*m_gdpText, limitOverGDP, 1));  // holds it against an earlier count
}

void BattleUserUI::ChangeSliderMove(int32_t resultValue) {
    if (resultValue == resultGDP) return;
    // Worked out before resultGDP is overwritten: from 500 to 420 the change is -80.
    m_damagePoint = saturated(int64_t{resultValue} - resultGDP);
    resultGDP = resultValue;
    if (m_damagePoint > 0 && IsMaxHP()) return flash(kGain);
    m_damageText->setText(std::to_string(m_damagePoint));
    showMove(resultValue, m_damagePoint, m_damagePoint < 0);
}

void BattleUserUI::ChangeSliderMoveForValue(int32_t damagePoint) {
    // Counts from the front bar, which already stands at the end of the last move while the back
    // bar may still glide. At 900 of 1000 a gain of 250 ends at 1000, though the text shows 250.
    double target = std::min(m_gdpSlider->value() + damagePoint, m_gdpSlider->maximum());
    resultGDP = saturated(static_cast<int64_t>(target));
    m_damageText->setText(std::to_string(damagePoint));
    if (damagePoint > 0 && IsMaxHP()) return flash(kGain);
    showMove(resultGDP, damagePoint, damagePoint <= 0);
}

void BattleUserUI::showMove(int32_t result, int32_t change, bool jumps) {
    mMoves.clear();  // the one before would still count and clear what belongs to this one
    flash(change > 0 ? kGain : change < 0 ? kLoss : kUnseen);
    if (jumps) {
        mJump.complete();  // or it would come down where the last one had got to
        Object& number = m_damageText->object();
        // The jump ends at the number's own place. It plays on life() because clearing mMoves
        // would stop it in mid-air.
        mJump = play(life(), jump(number, placeOf(number), 5, 0.5, placeOf));
    }
    DamageSliderAnimation(*m_gdpSlider, *m_gdpSlider_back, result, change, 1);
}

void BattleUserUI::flash(Color color) {
    // An earlier fade would go on changing the alpha of the new color.
    mFlash.kill();
    m_damageText->setColor(color);
    m_damageText->setOutlineColor(color == kLoss ? kLightEdge : kDarkEdge);
    // Gain and loss start at alpha 1, so the first fade just holds them for a second; a change of
    // 0 starts at alpha 0 and fades in. The second fade then hides the text.
    mFlash = play(
        mMoves, Sequence().append(fadeTo(*m_damageText, 1, 1)).append(fadeTo(*m_damageText, 0, 1)));
}

void BattleUserUI::DamageSliderAnimation(GdpBar& self, GdpBar& selfBack, int32_t resultScore,
                                         int32_t damage, float duration) {
    if (damage < 0) NoiseGaugeAnimation();
    // A loss of 80 at 50 gives a result of -30, which the number shows as 0; the bars clamp it
    // themselves.
    int32_t shown = std::max(resultScore, 0);
    self.setValue(shown);
    auto glide = tween(selfBack, resultScore, duration, &GdpBar::value, &GdpBar::setValue);
    // With a duration of 1 the back bar glides for a second, then the number counts for a second,
    // and two seconds later the text is cleared.
    play(mMoves, Sequence()
                     .append(glide.from(selfBack.value()))
                     .append(countTo(*m_gdpText, shown, duration))
                     .onComplete([this] { start(mMoves, ResetDamageText()); }));
}

void BattleUserUI::NoiseGaugeAnimation() {
    // The back bar is never shaken, so its place serves as the true one for the front bar.
    // Settling at the start also undoes the offset of a shake that was killed halfway.
    auto settle = [this] { placeOf(m_gdpSlider->object()) = placeOf(m_gdpSlider_back->object()); };
    mNoise.kill();
    mNoise = play(life(), punch(m_gdpSlider->object(), {0, 75, 0}, 0.75, 50, 0, placeOf)
                              .onStart(settle)
                              .onComplete(settle));
}

Routine<> BattleUserUI::ResetDamageText() {
    co_await seconds(2);
    m_damageText->setText("");
}

void BattleUserUI::showLead(bool leads) {
    // Only a change of the lead animates, so repeated calls don't restart the crown.
    if (std::exchange(mLeads, leads) == leads) return;
    float size = leads ? 1 : 0;
    mCrowning.kill();
    mCrowning = play(life(), tween(*mCrown, {size, size, 1}, leads ? 0.7 : 0.2, &Object::scale)
                                 .ease(leads ? Ease::OutElastic : Ease::InQuad));
}

// --- name and buildings ---

void BattleUserUI::SetUserInformation(const std::string& name, int32_t rank) {
    userInformation->setText(formatText("Rank{0} {1}", {rank, name}));
}

void BattleUserUI::SetEquipFormationData(int formation) {
    const auto& warehouse = poolOf<WarehouseQueries>();
    std::string agent = poolOf<FormationQueries>().GetVessamorAgentId(formation);
    if (agent.empty()) return;
    auto slots = warehouse.getSlotEquipedBuildingDataList(agent);
    // Cells are filled in the order of the list, not by slot number, and those beyond its end keep
    // what they had.
    for (size_t i = 0; i < std::min(slots.size(), m_equipeBuildingList.size()); ++i) {
        const auto& [slotId, buildingId] = slots[i];
        fill(*m_equipeBuildingList[i], warehouse.getEquipBuildingData(buildingId), agent, slotId);
    }
}

void BattleUserUI::SetEnemyEquip(std::span<const int32_t> itemData, BattleStackData type) {
    const auto& pool = poolOf<WarehouseQueries>();
    for (size_t cell = 0; cell < m_equipeBuildingList.size(); ++cell) {
        size_t at = cell;
        // Outside PvP the landmark's item comes first: cell kLandmark takes item 0, the cells
        // before it take the item one further on, and those after it keep their index. A cell
        // without an item is emptied.
        if (type != BattleStackData::PvP && cell <= kLandmark) at = (cell + 1) % (kLandmark + 1);
        auto building =
            at < itemData.size() ? pool.getEquipBuildingDataByItemID(itemData[at]) : std::nullopt;
        fill(*m_equipeBuildingList[cell], building, "", 0);
    }
}

void BattleUserUI::EquipAction() {
    // A second punch during the first would start from a shaken place, so it is ignored.
    if (citySeq.isPlaying()) return;
    Object& landmark = m_equipeBuildingList.at(kLandmark)->object();
    citySeq = play(life(), punch(landmark, {10, 10, 10}, 1, 20, 1, placeOf));
}

}  // namespace game
