/*
 * Lets gained pieces fall into a heart, entry by entry, and opens the release screen when they
 * complete a girl whom the player doesn't own yet. screenSetting() is the hub: it passes over
 * unusable entries, prepares the scene and starts performancePiece(), which leads through
 * showNext() or agentRelease() back to it with index moved on. Counting and drawing run apart:
 * updatePieceCount() queues pictures of the heart, and refreshHeart() takes the next one when
 * loading_pieces is false. Clearing disposablePerformance stops a run midway, which is how a tap
 * skips it.
 */
#include "story/release/ScreenPerformancePiece.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/ExtensionString.h"
#include "base/formats/TextFormat.h"
#include "engine/ui/Ui.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/display/SortGroups.h"
#include "shell/screens/ScreenDroppedEvent.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/release/ArgumentScreenPerformanceReleaseParam.h"
#include "story/release/ShowMaterials.h"

namespace game {
namespace {

// Up to kSinglePieces, the heart has a picture for each count; above that, one for each fifth of
// kFull. kUnknownNeed stands in when the pool names no further need for a girl who is owned.
constexpr int kUnknownNeed = 999, kSinglePieces = 5, kFifth = 20, kFull = 100;
constexpr int kLongestWaitForPicture = 600;  // frames
constexpr float kUnit = 100;                 // of the floor's heights, on the canvas
// Indexed by the full fifths, 0 to 5, and multiplied by kUnit: three fifths put the floor at 8, an
// empty heart at -600.
constexpr float kNoFloor = -6, kFloorByFifth[] = {-3.28f, -2.39f, -1.19f, 0.08f, 1.38f, 2.27f};
constexpr Color kWhite{}, kClear{1, 1, 1, 0}, kPulse{1, 0, 213 / 255.f, 1};

constexpr Color gray(float level) {
    return {level / 255, level / 255, level / 255, 1};
}

void playSound(SOUND_SE_NUM sound) {
    MySoundManagerScript::Instance().PlaySE(sound);
}

void showAndPlay(ParticleSystem& particles) {
    particles.object().setActive(true);
    particles.play();
}

std::string standPictureOf(const data::SD_Agent& girl) {
    auto parts = ExtensionString::ToListWithSeparator(girl.stand_gra_asset_id, "_");
    // An id with 12 as its second part gives "10_0012_0101"; one without a second part counts as 1
    // and gives "10_0001_0101".
    int32_t number = parts.size() >= 2 ? toNumber(parts[1]) : 1;
    return AppDefine::GetResourceURL_VessamorStandByAssetID(
        text("10_", TextValue(number).in("D4"), "_0101"));
}

}  // namespace

void ScreenPerformancePiece::Initialize() {
    // Heart and frame share one material, so setEmission() lights both at once.
    materialPiecesEmission = makeEmissionMaterial();
    spriteRendererHeartEmission->material = materialPiecesEmission;
    spriteRendererHeartFrameEmit->material = materialPiecesEmission;
    particleSystemPiece->floor = objFloor;
}

void ScreenPerformancePiece::OnEnabledScreen() {
    fitEmitter();
    fillWindow(shown(), {&spriteRendererBg->object()}, kShowFills);
    sortSprites();
    emptyHeart();
    imageBlinkCtrlTap->BlinkStop();
    buttonOutView->object().setActive(false);
    particleSystemAir->play();
    // Also when it goes with its scene.
    shown().onEnd([] {
        if (CameraManager::HasInstance()) CameraManager::Instance().SetBloom2(false);
    });
    const auto* given = argument<ArgumentScreenPerformancePieceParam>();
    // Without an argument the list stays empty, and screenSetting() goes straight to OnQuit().
    param = given ? *given : ArgumentScreenPerformancePieceParam();
    index = 0;
    everyFrame(disposableUpdate, [this] { refreshHeart(); });
    screenSetting();
}

void ScreenPerformancePiece::OnDisableScreen() {
    // This can cut off a picture while loading_pieces is true; emptyHeart() resets the flag at the
    // next opening.
    for (Bag* bag : {&disposableUpdate, &disposableOutView, &disposablePerformance, &mRefresh}) {
        bag->clear();
    }
    imageBlinkCtrlTap->BlinkStop();
    imageStand->show("");
}

// The effects grow with the window's height, so as to fill it; the pieces keep to the bottle.
void ScreenPerformancePiece::fitEmitter() {
    const Vec2 screen = Ui::get().stage.screen, reference = canvas->reference;
    // For a 4:3 window ratio is 0.75. On a 16:9 reference, grown is then 0.75 * 16 / 9, about
    // 1.33, while kept falls to 0.75. At 16:9 both are 1.
    const float ratio = screen.y / screen.x;
    const float grown = std::max(1.f, ratio * reference.x / reference.y);
    const float kept = ratio >= 0.563f ? 1 + (ratio - 0.5625f) * -0.25f / 0.1875f : 1;
    objEffectPieceEmit->scale = {grown, grown, 1};
    transformEffectPieceEmitBase->scale = {kept, kept, kept};
}

// They lie beneath the canvas, which has the texts, the buttons and the white.
void ScreenPerformancePiece::sortSprites() {
    // Read before the canvas is raised below, since the sprites are placed relative to the old
    // value. From 10, the background gets 10, the falling pieces 11, the heart 12 to 14 and the
    // canvas 19.
    const int order = canvas->order;
    auto sort = [order](int above, std::span<SpriteRenderer* const> sprites) {
        for (SpriteRenderer* sprite : sprites) sortGroupOf(sprite->object()).order = order + above;
    };
    sort(0, std::array{spriteRendererBg, spriteRendererShadow, spriteRendererHeartBgCoreEmit});
    for (Object* bottle : objExtraBottles) sortGroupOf(*bottle).order = order;
    sortGroupOf(*objEffectPieceEmit).order = order + 1;
    sort(2, heartStages());
    sort(3, std::array{spriteRendererHeartFade, spriteRendererHeartEmission});
    sort(4, std::array{spriteRendererHeartFrame, spriteRendererHeartFrameEmit,
                       spriteRendererHeartEffect});
    canvas->order += 9;
}

bool ScreenPerformancePiece::IsLastIndex(int value) const {
    // The signed size matters: an empty list compares with -1, so that any index is the last. Of
    // three entries, 2 is the last and 1 isn't.
    return value < 0 || value >= std::ssize(param.keyValuePairs) - 1;
}

// Calls a copy, because a new opening replaces param while the function may still be running.
void ScreenPerformancePiece::OnQuit() {
    // The opener may show it again, with another argument.
    if (auto onQuit = param.onQuit) onQuit();
}

void ScreenPerformancePiece::screenSetting() {
    setEmission(kClear);
    // readEntry() fills the piece counts that the rest of this method relies on, so nothing about
    // the heart may be worked out before it has succeeded.
    const auto& entries = param.keyValuePairs;
    while (index < std::ssize(entries) && !readEntry()) ++index;
    if (index >= std::ssize(entries)) return OnQuit();
    if (!object().isActive()) return;  // it was taken away during a release

    imageBlinkCtrlTap->BlinkPlay();
    buttonOutView->object().setActive(true);
    disposableOutView.clear();
    buttonOutView->onClick(disposableOutView, [this] { skip(); });
    // Has to end before the heart is emptied, or pieces still falling from the last run would
    // count into the new entry.
    disposablePerformance.clear();
    emptyHeart();
    updatePieceCount();
    // Holds refreshHeart() back until the first picture stands.
    loading_pieces = true;
    // The number handed over is a count up to five pieces and a percentage above that. This first
    // picture comes without a fade and also places the floor.
    const int64_t pieces = piecesInHeart();
    start(mRefresh, loadTextureByResourcesAtPieces(
                        isCountedSingly() ? saturated(pieces) : percentOf(pieces), true));
    imageStand->show(mStandPicture);
    resetScene();
    CameraManager::Instance().SetBloom2(true);
    start(disposablePerformance,
          performancePiece(toNumber(entries[index].first), entries[index].second));
}

// False for one that is no girl's piece, or that the player doesn't have.
bool ScreenPerformancePiece::readEntry() {
    // Works out where the count starts, what it is counted against and which bottles are already
    // full.
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const auto& [key, gained] = param.keyValuePairs[index];
    const auto& held = pool.pooledRecord<&data::responsebody::items>(key);
    const data::SD_Item* item = pool.getSDItemData(toNumber(key));
    const data::SD_Agent* girl = item ? pool.getSDAgentData(item->agent_for) : nullptr;
    if (!held || !girl) return false;

    const auto& owned = pool.getAgentrecData(item->agent_for);
    const auto& needs = girl->awaken_piece_num;
    mStandPicture = standPictureOf(*girl);
    // The pool already includes the gain: 12 held with 4 gained starts the count at 8.
    piece_current = int64_t{held->num} - gained;
    // For a girl who isn't owned, the first need is the one that brings her.
    piece_max = owned ? pool.GetAgentNextPieceNum(item->agent_for) : valueAt(needs, 0);
    if (owned && piece_max <= 0) piece_max = kUnknownNeed;
    piece_extra_bottle = 0;
    for (int stage = 0; stage < std::ssize(objExtraBottles); ++stage) {
        // With awaken at 1, bottles 0 and 1 are shown, and their needs, say 10 and 20, take 30 off
        // the heart's capacity.
        const bool isPassed = owned && stage <= owned->awaken;
        objExtraBottles[stage]->setActive(isPassed);
        if (isPassed) piece_extra_bottle += valueAt(needs, stage);
    }
    awake_full = owned && owned->awaken >= std::ssize(objExtraBottles);
    // True only if this very gain crosses the need. With a need of 10 and 12 held, a gain of 4
    // starts at 8 and releases her; a gain of 2 starts at 10 and doesn't.
    max_over = !owned && piece_current < piece_max && held->num >= piece_max;
    return true;
}

void ScreenPerformancePiece::resetScene() {
    // A run that was stopped midway leaves colours, scales and particles wherever they were, so
    // all are set anew.
    tintScene(gray(240), gray(240));
    stopLights();
    particleSystemPulse->object().setActive(false);
    particleSystemPiece->clear();
    particleSystemCounted->clear();
    spriteRendererHeartBgCoreEmit->object().scale = mCountSign->scale = {1, 1, 1};
    imageWhiteOut->color = kClear;
}

void ScreenPerformancePiece::skip() {
    disposablePerformance.clear();
    // Skipping shortens the show but not the release: a completed girl still goes to
    // agentRelease().
    max_over ? agentRelease(toNumber(param.keyValuePairs[index].first)) : showNext();
}

void ScreenPerformancePiece::showNext() {
    // After the last one there is nothing to skip, however long the opener takes to close it.
    buttonOutView->object().setActive(false);
    imageBlinkCtrlTap->BlinkStop();
    // If a usable entry follows, screenSetting() turns the button and the blinking on again.
    ++index;
    screenSetting();
}

// --- the heart ---

// A heart that holds nothing is always full.
int ScreenPerformancePiece::percentOf(int64_t pieces) const {
    // A need of 50 with 30 in the other bottles leaves 20, so 5 pieces give 25. The result may
    // exceed 100, and callers that need a limit set it themselves.
    const int64_t capacity = piece_max - piece_extra_bottle;
    return capacity > 0 ? saturated(kFull * pieces / capacity) : kFull;
}

bool ScreenPerformancePiece::isCountedSingly() const {
    // The second condition leaves out a heart without capacity, which percentOf() calls full.
    return piecesInHeart() <= kSinglePieces && piece_max > piece_extra_bottle;
}

void ScreenPerformancePiece::updatePieceCount() {
    textPieceCount->setText(awake_full ? text(piece_current) : text(piece_current, "/", piece_max));
    const int64_t pieces = piecesInHeart();
    // Queues a picture only when the count reaches a new one. With a capacity of 20, the 8th piece
    // goes from 35 to 40 percent and queues 40; the 9th, at 45, queues nothing.
    auto fifths = [this](int64_t count) { return std::clamp(percentOf(count), 0, kFull) / kFifth; };
    if (pieces >= 1 && isCountedSingly()) {
        listReservePercentage.push_back(saturated(pieces));
    } else if (fifths(pieces) > fifths(pieces - 1)) {
        listReservePercentage.push_back(percentOf(pieces));
    }
}

void ScreenPerformancePiece::refreshHeart() {
    if (loading_pieces || listReservePercentage.empty()) return;
    // Set before the routine starts, so that the next frame can't start a second one. Pictures
    // thus follow one another in the order in which they were queued.
    loading_pieces = true;
    start(mRefresh, loadTextureByResourcesAtPieces(listReservePercentage.front(), false));
    listReservePercentage.pop_front();
}

void ScreenPerformancePiece::emptyHeart() {
    // A routine stopped here never reaches the line that clears loading_pieces, so it is cleared
    // below; otherwise refreshHeart() would wait for ever.
    mRefresh.clear();
    listReservePercentage.clear();
    loading_pieces = false;
    for (SpriteRenderer* stage : heartStages()) stage->object().setActive(false);
    spriteRendererHeartFade->object().setActive(false);
    spriteRendererHeartEmission->object().setActive(false);
    spriteRendererHeartEmission->setSprite(nullptr);
}

Routine<> ScreenPerformancePiece::loadTextureByResourcesAtPieces(int percentage, bool non_fade) {
    constexpr double kFadeTime = 0.3;
    // An empty heart has no picture, but its floor still has to be placed.
    if (percentage <= 0) {
        placeFloor(kNoFloor, 0);
        loading_pieces = false;
        co_return;
    }
    // Turns the number into an index of heartStages(): 3 gives 2, the third piece; 20 gives 4 + 1,
    // the first fifth; 100 gives 4 + 5, the last.
    const int fifths = std::min(percentage, kFull) / kFifth;
    const SpriteRenderer* next = heartStages()[std::min(percentage, kSinglePieces) - 1 + fifths];
    SpriteRenderer& fade = *spriteRendererHeartFade;
    // The new picture fades in above the old one, and the two are swapped once it covers it.
    if (!non_fade) {
        fade.setSprite(next->sprite());
        fade.object().setActive(true);
        play(mRefresh, tween(fade, kWhite, kFadeTime, &SpriteRenderer::color).from(kClear));
        co_await seconds(kFadeTime);
    }
    for (SpriteRenderer* stage : heartStages()) stage->object().setActive(stage == next);
    fade.object().setActive(false);
    spriteRendererHeartEmission->setSprite(next->sprite());
    // The floor moves only with an entry's first picture, so it keeps its height while the pieces
    // of that entry fall.
    if (non_fade) placeFloor(kFloorByFifth[fifths], fifths * kFifth);
    loading_pieces = false;
}

void ScreenPerformancePiece::placeFloor(float height, int level) {
    objFloor->layout.position = {0, height * kUnit};
    // countupWithWait() reads this to time the fall.
    percentage_floor = level;
}

// The order is what loadTextureByResourcesAtPieces() counts on: five pictures for single pieces,
// then five for the fifths.
std::array<SpriteRenderer*, 10> ScreenPerformancePiece::heartStages() const {
    return {spriteRendererHeart_1,  spriteRendererHeart_2,  spriteRendererHeart_3,
            spriteRendererHeart_4,  spriteRendererHeart_5,  spriteRendererHeart_20,
            spriteRendererHeart_40, spriteRendererHeart_60, spriteRendererHeart_80,
            spriteRendererHeart_100};
}

// --- the performance ---

Routine<> ScreenPerformancePiece::performancePiece(int32_t itemId, int gained) {
    // Gives up after that many frames and goes on without the picture, so a failed load can't hold
    // the show.
    for (int waited = 0; !imageStand->image().sprite && waited < kLongestWaitForPicture; ++waited) {
        co_await frames(1);
    }
    // All fall within a second, but no more than one in a frame.
    for (int piece = 0; piece < gained; ++piece) {
        const int rate = Engine::get().targetFrameRate;
        // Ten pieces come 0.1 seconds apart. From 60 on, at 60 frames a second, the wait is 0.
        co_await seconds(gained >= (rate > 0 ? rate : 60) ? 0 : 1.0 / gained);
        particleSystemPiece->emit(1);
        // Runs beside this loop, so several pieces can be on their way at once.
        start(disposablePerformance, countupWithWait());
    }
    // Longer than the longest fall of 1.2 seconds and the 0.2 of the count's bounce, so the last
    // piece has been counted before the scene darkens.
    co_await seconds(1.6);
    play(disposablePerformance, tween<Color>(spriteRendererBg->color, gray(127.5f), 1,
                                             [this](Color color) { tintScene(color, color); }));
    co_await seconds(1);
    for (int beat = 0; beat < 2; ++beat) {
        // The glow rises and falls in 2 * 0.4 seconds and is over before the next beat.
        pulse(0.25f, 0.6, 2, 0.4, Ease::InOutSine);
        co_await seconds(1);
    }
    // The same choice as in skip(), but with the full build-up before the release.
    if (max_over) {
        co_await performanceBind(itemId);
    } else {
        showNext();
    }
}

// A piece counts when it has fallen, which takes less time in a fuller heart.
Routine<> ScreenPerformancePiece::countupWithWait() {
    // 1.2 seconds in an empty heart, 1.02 at 60 and 0.9 in a full one.
    co_await seconds(1.2 - 0.3 * percentage_floor / kFull);
    playSound(SOUND_SE_NUM::VESSAMORPIECEGET);
    ++piece_current;
    updatePieceCount();
    particleSystemCounted->emit(4);
    play(disposablePerformance,
         tween(*mCountSign, {1, 1, 1}, 0.2, &Object::scale).from({1.4f, 1.4f, 1}));
}

void ScreenPerformancePiece::pulse(float power, double time, int loop, double time_col, Ease ease) {
    showAndPlay(*particleSystemPulse);
    // emptyHeart() turned this off, and without it the glow on the heart wouldn't be seen.
    spriteRendererHeartEmission->object().setActive(true);
    play(disposablePerformance, punch(spriteRendererHeartBgCoreEmit->object(),
                                      {power, power, power}, time, 10, 1, &Object::scale)
                                    .ease(ease));
    play(disposablePerformance, glow(kPulse, time_col).ease(ease).loops(loop, Loop::Yoyo));
    playSound(SOUND_SE_NUM::GACHA_PULSE);
}

Routine<> ScreenPerformancePiece::performanceBind(int32_t itemId) {
    // The waits add up to 5.2 seconds: light at 0, glow from 1 to 4, lines at 2, burst at 2.6,
    // white from 4.2 to 5.
    showAndPlay(*particleSystemLit);
    co_await seconds(1);
    playSound(SOUND_SE_NUM::GACHA_RADIATION);
    play(disposablePerformance, glow(kWhite, 3).ease(Ease::InOutSine));
    co_await seconds(1);
    showAndPlay(*particleSystemLine);
    showAndPlay(*particleSystemLineRadiation);
    co_await seconds(0.6);
    showAndPlay(*particleSystemLineBurst);
    co_await seconds(1);
    particleSystemLit->stop();
    co_await seconds(0.6);
    play(disposablePerformance, tween(*imageWhiteOut, kWhite, 0.8, &Image::color));
    playSound(SOUND_SE_NUM::WHITEOUT);
    // Outlasts the 0.8 seconds of the fade, so the release opens over full white.
    co_await seconds(1);
    agentRelease(itemId);
}

void ScreenPerformancePiece::agentRelease(int32_t itemId) {
    buttonOutView->object().setActive(false);
    imageBlinkCtrlTap->BlinkStop();
    // After a skip the white hasn't faded in yet, so it is set at once.
    imageWhiteOut->color = kWhite;
    // The white hides this change. It hangs on the screen rather than on disposablePerformance,
    // which a quick return to screenSetting() would clear.
    after(shown(), 1, [this] {
        stopLights();
        tintScene(gray(220), gray(235));
        setEmission(kClear);
    });
    // Success and failure go on alike. By then index is past this entry, so the next one is taken
    // up.
    auto goOn = whileThere(this, [this] { screenSetting(); });
    // One that can't be loaded calls nobody, and the white would stay for ever.
    receive<ScreenDroppedEvent>(disposableOutView, [this](const ScreenDroppedEvent& dropped) {
        if (dropped.id == ScreenName::PerformanceRelease) screenSetting();
    });
    // Comes after the handler above, so that a drop during this call is heard. With index at 2,
    // the dialog is given 2 and index becomes 3.
    ScreenManager::Instance().AddDialog(
        ScreenName::PerformanceRelease,
        ArgumentScreenPerformanceReleaseParam{itemId, goOn, goOn, index++});
}

void ScreenPerformancePiece::stopLights() {
    for (ParticleSystem* light : {particleSystemLit, particleSystemLine,
                                  particleSystemLineRadiation, particleSystemLineBurst}) {
        // Turning the objects off also hides particles that are still in flight, which stop() need
        // not do.
        light->object().setActive(false);
    }
}

void ScreenPerformancePiece::tintScene(Color background, Color shadows) {
    spriteRendererBg->color = background;
    spriteRendererShadow->color = shadows;
    // The bottles' shadows follow the main one, so the whole scene darkens evenly.
    for (SpriteRenderer* shadow : spriteRendererExtraBottleShadows) shadow->color = shadows;
}

void ScreenPerformancePiece::setEmission(Color color) {
    materialPiecesEmission->set("_Color", color);
}

// From nothing to the whole of that colour.
Tween ScreenPerformancePiece::glow(Color color, double time) {
    // Both ends have the same hue, so only the opacity changes. The caller adds ease and loops and
    // has to play the tween.
    return tween<Color>(color.withAlpha(0), color, time, [this](Color now) { setEmission(now); });
}

}  // namespace game
