/*
 * Draws what every live has in common: turn numbers, the two teams' panels, a caption and the
 * after-effects. The caption alternates between two stored strings through an endless sequence,
 * which is built paused; setNextCaption sets it going and RestNextStageText halts it. Calls about
 * a team go by its id to that team's panel, and each late update compares the panels' shares to
 * place the crown. PlayAfterEffect looks a player up by name and remembers it in
 * currentPlayEffect, on which the nameless Play, Pause, Stop and progress queries then act.
 */
#include "battle_view/hud/CommonBattleUI.h"

#include "engine/core/Log.h"
#include "engine/ui/Fading.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterBattles.h"
#include "shell/display/ResolutionManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

using enum BattleStackData;

constexpr size_t kThisLive = 0, kNextLive = 1;
constexpr Color kWhite{1, 1, 1, 1};

// Without a name for its area, the stage's stands alone.
template <class Area>
std::string placeName(const Area* area, const std::string& stage) {
    return area ? area->name + " " + stage : stage;
}

}  // namespace

void CommonBattleUI::onEnable() {
    // The exchange hands back the old flag, so the rest runs at the first enabling only. A second
    // run would start CreateObject again and add another set of rows to both passive columns.
    if (std::exchange(mWasEnabled, true)) return;
    // Their layers are placed from the middle, also when one plays before the first live.
    BattleStartInitialize(nullptr);
    commonText->setColor(kWhite);
    PassiveEffectInit();
    if (!TutorialCityManager::Instance().isTutorial()) DoTextAnimation();
}

void CommonBattleUI::onLateUpdate(const Tick&) {
    constexpr float kTall = 1200;  // less leaves room for tassels only
    mPelmet->setActive(ResolutionManager::Instance().GetScreenResolution().y > kTall);
    // Shares are compared, not GDP, because the two maxima may differ: 300 of 400 (0.75) leads
    // over 500 of 1000 (0.5). Both tests are strict, so at equal shares neither panel wears the
    // crown.
    double own = panel(BattleCommon::PLAYER).share(), other = panel(BattleCommon::OTHER).share();
    panel(BattleCommon::PLAYER).showLead(own > other);
    panel(BattleCommon::OTHER).showLead(other > own);
}

void CommonBattleUI::BattleStartInitialize(const data::result_stage* stage) {
    for (AEPlayer* player : battleAfterEffects) player->InitializeNoAnchorChange();
    // Without a stage only the effect players are prepared, and the turn texts stay as they were.
    if (!stage) return;
    Reset();
    stageMaxTurnText->setText(std::to_string(stage->turn));
}

void CommonBattleUI::SetCurrentTurnText(int32_t turn) {
    currentTurnText->setText(std::to_string(turn));
    bounce(*currentTurnText);
}

void CommonBattleUI::SetNextBattleTimeText(int32_t left) {
    nextBattleUntilTimeText->setAlpha(1);
    nextBattleUntilTimeText->setText(std::to_string(left));
    bounce(*nextBattleUntilTimeText);
}

void CommonBattleUI::bounce(Label& number) {
    // The start is a fixed 1.45, not the present scale, so a number that bounces again in
    // mid-bounce doesn't grow further. OutBack overshoots, which takes the number slightly below
    // full size before it settles at 1.
    play(life(), tween(number.object(), {1, 1, 1}, 0.35, &Object::scale)
                     .from({1.45f, 1.45f, 1})
                     .ease(Ease::OutBack));
}

// --- the caption ---

void CommonBattleUI::ChangeText(BattleStackData type) {
    const auto& stages = poolOf<StageQueries>();
    int32_t stageId = poolOf<PlayerQueries>().getCurrentStageId();
    int32_t areaId = stages.getAreaIdByStageId(stageId);
    std::string stage = stages.getStageName(stageId);
    std::string& caption = battleScreenTexts[kThisLive];
    // A type that matches none of these tests leaves the earlier caption standing. The area comes
    // from a different query for a normal live than for a boss, and may be null in both cases; the
    // stage name is then used alone.
    if (type == Normal) caption = placeName(stages.getSDAreaData(areaId), stage);
    if (type == Raid) caption = "ゲリラライブ";
    if (type == PvP) caption = "VSライブ";
    if (type == Boss) caption = placeName(stages.getAreaData(areaId), stage) + " ボス戦";
    if (type == Tutorial) caption = "チュートリアル";
    commonText->setText(caption);
}

void CommonBattleUI::ChangeNextStage(BattleStackData type, int32_t nextStageId) {
    logInfo(nameOf(type), " ", nextStageId);
    std::string stage = poolOf<StageQueries>().getStageName(nextStageId);
    // A type without a branch here, such as Tutorial, changes neither the stored caption nor the
    // sequence.
    if (type == Normal) setNextCaption("NEXT : " + stage);
    if (type == Raid) setNextCaption("NEXT : ゲリラライブ");
    if (type == PvP) setNextCaption("NEXT : VSライブ");
    if (type == Boss) setNextCaption("NEXT : " + stage + " ボス戦");
}

void CommonBattleUI::RestNextStageText() {
    battleScreenTexts[kNextLive].clear();
    // The pause can fall in any phase, even while the next live's name is showing, so this live's
    // text and colour are put back explicitly.
    txtAnimSeq.pause();
    showCaption(kThisLive, kWhite);
}

void CommonBattleUI::setNextCaption(std::string caption) {
    battleScreenTexts[kNextLive] = std::move(caption);
    // A sequence that is already running needs no restart: showCaption reads the array at each
    // swap and so picks up the new string. Otherwise it starts from the beginning, where this
    // live's name still stands for a while.
    if (txtAnimSeq.isPlaying()) return;
    txtAnimSeq.restart();
    txtAnimSeq.resume();
}

void CommonBattleUI::showCaption(size_t which, Color color) {
    commonText->setText(battleScreenTexts[which]);
    commonText->setColor(color);
}

void CommonBattleUI::DoTextAnimation() {
    constexpr double kStep = 2;  // seconds
    Sequence turns;
    // Each half waits 2 s, fades out for 2 s, swaps the text while it can't be seen and fades in
    // for 2 s. A round therefore lasts 12 s, with the next live's name put in at 4 s and this
    // live's at 10 s.
    for (auto [which, color] : {std::pair(kNextLive, orange), {kThisLive, kWhite}}) {
        turns.wait(kStep)
            .append(fadeTo(*commonText, 0, kStep))
            .call([this, which, color] { showCaption(which, color); })
            .append(fadeTo(*commonText, 1, kStep));
    }
    // The old sequence has to go first, or two of them would drive the same label.
    txtAnimSeq.kill();
    txtAnimSeq = play(life(), turns.loops(kEndless));
    txtAnimSeq.pause();
}

// --- the teams ---

BattleUserUI* CommonBattleUI::GetBattleUserUI(int id) const {
    // An id out of range gives null here, whereas panel() goes through at() and throws.
    return id >= 0 && id < std::ssize(battleUserUIs) ? battleUserUIs[id] : nullptr;
}

void CommonBattleUI::ApplyEquip(int id, BattleStackData type, std::span<const int32_t> itemIds) {
    if (id != BattleCommon::PLAYER) return panel(id).SetEnemyEquip(itemIds, type);
    bool isFirstTeam = type == Boss || TutorialCityManager::Instance().isTutorial();
    // Apart from the first team, the formation is the type's value less one, so a type of value 2
    // shows formation 1. The item ids play no part for the player.
    panel(id).SetEquipScreen(isFirstTeam ? 0 : static_cast<int>(type) - 1);
}

// --- passive skills and changes of element ---

void CommonBattleUI::PassiveEffectInit() {
    // The rows are built over several frames. A name set before CreateObject has finished finds no
    // row and is dropped.
    for (PassiveEffect* column : passiveEffects) start(life(), column->CreateObject());
}

void CommonBattleUI::SetPassiveName(int team, int position, const std::string& name) {
    passiveEffects.at(team)->SetPassiveName(position, name);
}

void CommonBattleUI::SetPlayPassiveAnimation(int team, int position) {
    passiveEffects.at(team)->PlayAnimation(position, BattleCommon::Type::Player);
}

void CommonBattleUI::SetAttributeData(UnitElementType oldType, UnitElementType newType) {
    attributeEffect->SetAttributeImage(oldType, newType);
    attributeEffect->SetAttributeName(oldType, newType);
}

// --- after-effects ---

Routine<> CommonBattleUI::PlayAfterEffect(AESetting setting, std::function<void()> callback) {
    AfterEffectName name = setting.EffectNum;
    if (name == AESetting::TransitionOut) {  // it takes the closed curtain over
        AEPlayer& cover = GetAfterEffectObj(AESetting::TransitionIn);
        if (cover.CheckPlay()) cover.Finish();
        cover.SetCanvasGroup(0);
    }
    if (name == AESetting::EnergyBall_Player || name == AESetting::EnergyBall_Enemy) {
        // The distance from EnergyBall_Player is the index, 0 for the player herself, so the
        // enemy's name must directly follow hers in the enum. The position that the caller gave is
        // overwritten.
        setting.Position = spawnRectTransform[name - AESetting::EnergyBall_Player]->worldPosition();
    }
    AEPlayer& player = GetAfterEffectObj(name);
    player.object().setWorldPosition(setting.Position);
    player.SetTime(setting.StartTime);
    player.SetRunSpeed(setting.Speed);
    player.SetDelayTime(setting.Delay);
    player.Play(std::move(callback));
    // The routine ends once the effect has been started; to wait for its end, await IsPlaying
    // afterwards.
    currentPlayEffect = &player;
    co_return;
}

bool CommonBattleUI::isCurtainClosed() const {
    constexpr float kClosed = 0.8f;  // seconds into its animation
    const AEPlayer& curtain = GetAfterEffectObj(AESetting::TransitionIn);
    const AEParts* drape = curtain.GetLayer("left");
    // The layer is tested before it is used, as a curtain without a "left" layer counts as open.
    // So does one that has run for only 0.5 s, or whose drape has an alpha of 0.
    return curtain.GetRunnningTime() >= kClosed && drape &&
           drape->object().get<CanvasGroup>()->alpha > 0;
}

void CommonBattleUI::Play() {
    if (currentPlayEffect) currentPlayEffect->Play();
}

void CommonBattleUI::Pause() {
    if (currentPlayEffect) currentPlayEffect->Pause();
}

void CommonBattleUI::Stop() {
    if (currentPlayEffect) currentPlayEffect->Stop();
}

void CommonBattleUI::AllStop() {
    // Goes through all players, since currentPlayEffect knows only the latest and earlier ones may
    // still be running.
    for (AEPlayer* player : battleAfterEffects) {
        if (player->CheckPlay()) player->Finish();
    }
}

Routine<> CommonBattleUI::IsPlaying() {
    while (CheckPlay()) co_await frames(1);
}

float CommonBattleUI::FeatchEffectPlayTime() const {
    float length = currentPlayEffect ? currentPlayEffect->GetPlayTime() : 0;
    // With no effect the length is 0, so the null reference isn't touched and there is no division
    // by zero. 1.5 s into an effect of 2 s gives 0.75.
    return length > 0 ? currentPlayEffect->GetRunnningTime() / length : 1;
}

}  // namespace game
