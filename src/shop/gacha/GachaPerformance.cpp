/*
 * Plays the show that follows a draw: a stage, then the reveal of the prizes, then a wait for a
 * tap. prepare() builds the effects of both scenes and has to run before perform(), which picks
 * the scene for one or ten, fills its slots and schedules the rest. Pending steps live in
 * disposablePerformanceSkip and looping piece effects in disposablePieceEffect, so clearing the
 * two bags stops the show. The timed end and skip() both lead to LotPerformanceFinished(), which
 * calls onFinished once for each performance.
 */
#include "shop/gacha/GachaPerformance.h"

#include "common/icons/CityIconCellBase.h"
#include "engine/core/Log.h"
#include "records/master/MasterData.h"
#include "shell/display/ResolutionManager.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {
namespace {

constexpr double kStageTime = 5;
constexpr float kLastMoment = 0.2f;  // of the reveal, where a skip lands

void playSound(SOUND_SE_NUM sound) {
    MySoundManagerScript::Instance().PlaySE(sound);
}

// Leaves the player active but halted at its start, so that it can wait for its turn.
void rewind(AEPlayer& player) {
    player.object().setActive(true);
    player.Initialize();
    player.Stop();
}

void restart(AEPlayer& player) {
    rewind(player);
    player.Play();
}

// Pieces of equipment count too, so their rarity is taken from the icon data as for whole ones.
bool isEquipment(const ITEMICONDATA& result) {
    return result.type == PlayerQueries::ITEMTYPE_EQUIP ||
           result.type == PlayerQueries::ITEMTYPE_EQUIP_PIECE;
}

}  // namespace

// To be called once: the effects are appended, and a second call would add another set and bind
// the buttons again.
void GachaPerformance::prepare() {
    const AESettingsPtr lit = AESettings::load("GachaLit"),
                        zoom = AESettings::load("GachaPieceZoom"),
                        close = AESettings::load("GachaPieceClose"),
                        open = AESettings::load("GachaPieceOpen");
    auto make = [](const TemplatePtr& effect, Object* target, const AESettingsPtr& animation) {
        auto* player = effect->instantiate(*target).get<AEPlayer>();
        player->AESetting(animation);
        return player;
    };
    for (Scene* scene : {&x1, &x10}) {
        for (size_t k = 0; k < scene->imageLotContent.size(); ++k) {
            // The order must match the fields of Effects. Entry k belongs to slot k, which
            // loopOnPieces() relies on, and at() throws if a scene has fewer targets than slots.
            scene->effects.push_back(
                {make(litTemplate, scene->objLitTarget.at(k), lit),
                 make(pieceEffectTemplate, scene->objPieceEffectZoomTarget.at(k), zoom),
                 make(pieceEffectTemplate, scene->objPieceEffectCloseTarget.at(k), close),
                 make(pieceEffectTemplate, scene->objPieceEffectOpenTarget.at(k), open)});
        }
    }
    // The sky and the images named "wide" are handed over together, to fill the window beyond the
    // layout.
    std::vector<Object*> skies{&mSky->object()};
    for (Image* image : object().findAll<Image>()) {
        if (image->object().name == "wide") skies.push_back(&image->object());
    }
    fillWindow(life(), std::move(skies), {3200, 1920});
    mButtonPerformanceSkip->onClick(life(), [this] { skip(); });
    mButtonPerformanceTap->onClick(life(), [this] {
        // Hidden before onTapped() runs, so that a second tap can't come through the button.
        mButtonPerformanceTap->object().setActive(false);
        imageBlinkCtrlPerformanceTap->BlinkStop();
        onTapped();
    });
}

// The scene must be chosen before the covers and slots, which work on mScene, and the slots filled
// before playStage(), which reads listIconData to find the pieces.
void GachaPerformance::perform(bool isSingle, const std::vector<data::anyreward>& gets) {
    object().setActive(false);  // which ends the last one
    mScene = isSingle ? &x1 : &x10;
    dressCovers();
    // Opens the guard in LotPerformanceFinished() again; without it this performance would end
    // without calling onFinished.
    lot_performance_finished = false;
    mButtonPerformanceTap->object().setActive(false);
    imageBlinkCtrlPerformanceTap->BlinkStop();
    mButtonPerformanceSkip->object().setActive(true);
    mImageMaskOverIcon->setActive(true);
    for (Scene* scene : {&x1, &x10}) {
        scene->aePlayerGachaFix->object().parent()->setActive(scene == mScene);
    }
    object().setActive(true);
    fillSlots(gets);

    playSound(SOUND_SE_NUM::GACHA_LIT_0);
    after(disposablePerformanceSkip, DELAY_LIT1, [] { playSound(SOUND_SE_NUM::GACHA_LIT_1); });
    after(disposablePerformanceSkip, DELAY_LIT2, [] { playSound(SOUND_SE_NUM::GACHA_LIT_2); });
    playStage();
    after(disposablePerformanceSkip, kStageTime, [this] { reveal(); });
}

// The page is made transparent while the sky covers it entirely, and comes back as soon as the sky
// lets something through.
void GachaPerformance::onLateUpdate(const Tick&) {
    if (page) page->alpha = mSky->hidesAll() ? 0 : 1;
}

// The page gets its alpha back here, or it could stay invisible when the show is ended behind a
// full sky. Clearing the bags keeps old timers from firing into the next performance.
void GachaPerformance::onDisable() {
    if (page) page->alpha = 1;
    disposablePerformanceSkip.clear();
    disposablePieceEffect.clear();
}

// Gives the covers of the chosen scene's zoom and close effects the sprite of imageCover_2. The
// cover is looked up beside the anchor, by the name "Image", and one that isn't there is passed
// over.
void GachaPerformance::dressCovers() {
    if (!imageCover_2) return;
    for (const auto* anchors :
         {&mScene->objPieceEffectZoomTarget, &mScene->objPieceEffectCloseTarget}) {
        for (Object* anchor : *anchors) {
            Object* cover = anchor->parent()->findByName("Image");
            if (cover && cover->get<Image>()) cover->get<Image>()->sprite = imageCover_2->sprite;
        }
    }
}

GachaLotContent& GachaPerformance::makeContent(Object& slot) {
    // The slot still holds the content of the last draw, which would otherwise lie beneath the new
    // one.
    slot.destroyChildren();
    auto& content = lotContentTemplate->instantiate<GachaLotContent>(slot);
    Object& icon = iconCellTemplate->instantiate(content.object());
    icon.scale = {0.71f, 0.71f, 0.71f};
    icon.setSiblingIndex(1);  // above the heart's frame, beneath the gloss
    if (Object* frame = icon.findByName("Image_waku")) frame->setActive(false);
    return content;
}

// Keeps entry k of listIconData in step with slot k, as the effects and sounds are found by that
// index. Rewards beyond the number of slots are not shown.
void GachaPerformance::fillSlots(const std::vector<data::anyreward>& gets) {
    using Cell = CityIconCellBase;
    const auto& pool = poolOf<PlayerQueries>();
    listIconData.clear();
    for (size_t k = 0; k < mScene->imageLotContent.size(); ++k) {
        GachaLotContent& content = makeContent(*mScene->imageLotContent[k]);
        if (k == gets.size()) content.object().setActive(false);
        if (k >= gets.size()) continue;
        const data::SD_Item* item = pool.getSDItemData(gets[k].item_id);
        ITEMICONDATA& result = listIconData.emplace_back();
        // Stands as the type when the item has no row; otherwise the whole entry is replaced by
        // the looked-up data.
        result.type = pool.ITEMTYPE_ITEM;
        if (item) result = pool.getItemIconDataByItemID(item->ID);
        content.ObjPieceFrame->setActive(item && item->agent_for > 0);
        content.mTextName->setText(item ? item->name : "");
        content.object().find<Cell>()->UpdateContent(text(gets[k].item_id), gets[k].num,
                                                     result.type == pool.ITEMTYPE_EQUIP_PIECE
                                                         ? Cell::ICONDISPLAYPATTERN_PARTSCONFIRM
                                                         : Cell::ICONDISPLAYPATTERN_COUNT);
        // The single scene alone has a prize display. Rarity comes from the icon data for
        // equipment or an unknown item, and from the item's row for the rest.
        if (mScene == &x1)
            presentPrize(result, isEquipment(result) || !item ? result.rarity : item->rarity);
    }
}

// The rarer it is, the more stars it has, and the richer its light is.
void GachaPerformance::presentPrize(const ITEMICONDATA& result, int rarity) {
    constexpr Color kLights[] = {{1, 1, 1, 0.2f},
                                 {1, 0.95f, 0.75f, 0.32f},
                                 {1, 0.88f, 0.5f, 0.5f},
                                 {1, 0.8f, 0.35f, 0.75f},
                                 {1, 0.86f, 0.45f, 1}};
    // Rarity 3 takes the third light, 0 the first, and 7 the fifth. Sparks and stars below use the
    // rarity unclamped: 3 gives a rate of 15.
    const Color light = kLights[std::clamp<size_t>(rarity, 1, std::size(kLights)) - 1];
    for (Image* image : {mAura, mAuraGlow}) image->color = light;
    mAuraSparks->settings.rate = 5 * static_cast<float>(rarity);
    mAuraSparks->play();
    mAuraStars->show(rarity, rarity);
    mPrizeExplain->setText(result.explain);
}

// The opening animation is only rewound, as reveal() starts it later. Piece effects are switched
// off for all slots first, since the loop at the end switches on those of pieces alone.
void GachaPerformance::playStage() {
    mTimeline->play();
    rewind(*mScene->aePlayerGacha2);
    restart(*mScene->aePlayerGachaFix);
    for (const Effects& slot : mScene->effects) {
        restart(*slot.lit);
        for (AEPlayer* effect : {slot.zoom, slot.close, slot.open}) {
            effect->object().setActive(false);
        }
    }
    loopOnPieces(&Effects::zoom);
}

// The member pointer selects which of a slot's effects to loop. Loops add up in the bag: reveal()
// puts close and open beside the zoom that is already running, whereas skip() clears them first.
void GachaPerformance::loopOnPieces(AEPlayer* Effects::* kind) {
    for (size_t k = 0; k < listIconData.size(); ++k) {
        if (listIconData[k].type != PlayerQueries::ITEMTYPE_AGENT_PIECE) continue;
        AEPlayer* effect = mScene->effects[k].*kind;
        // An effect without a length would be repeated at an interval of 0.
        if (effect->GetPlayTime() <= 0) continue;
        every(disposablePieceEffect, 0, effect->GetPlayTime(), [effect] { restart(*effect); });
    }
}

void GachaPerformance::reveal() {
    AEPlayer& opening = *mScene->aePlayerGacha2;
    mScene->aePlayerGachaFix->object().setActive(false);
    opening.SetTime(1 / AE_FPS);  // its first frame is empty, for it has waited behind the stage
    opening.Play();
    for (size_t k = 0; k < listIconData.size(); ++k) {
        // The sounds are staggered by slot: the third one comes at OPEN_DELAY + 2 * OPEN_INTERVAL.
        // k is captured by value, and listIconData must stay unchanged until they have played.
        after(disposablePerformanceSkip, OPEN_DELAY + OPEN_INTERVAL * static_cast<double>(k),
              [this, k] { playSeItemOpen(listIconData[k]); });
    }
    // The end is declared PERFORMANCE_REDUCED_TIME before the animation is over, so the tap button
    // appears while it still plays.
    after(disposablePerformanceSkip, opening.GetPlayTime() - PERFORMANCE_REDUCED_TIME,
          [this] { LotPerformanceFinished(); });
    loopOnPieces(&Effects::close);
    loopOnPieces(&Effects::open);
}

// A girl's piece has a sound of its own. Equipment of rarity 5 or 6 plays GACHARESULT1, and from 7
// on GACHARESULT2 together with GACHAEFFECT; the rest, with items counted as rarity 0, play
// GACHAEFFECT alone.
void GachaPerformance::playSeItemOpen(const ITEMICONDATA& result) {
    using Pool = PlayerQueries;
    if (result.type == Pool::ITEMTYPE_AGENT_PIECE) return playSound(SOUND_SE_NUM::GACHARESULT3);
    const int32_t rarity = isEquipment(result) ? result.rarity : 0;
    if (rarity >= 7) playSound(SOUND_SE_NUM::GACHARESULT2);
    playSound(rarity == 5 || rarity == 6 ? SOUND_SE_NUM::GACHARESULT1 : SOUND_SE_NUM::GACHAEFFECT);
}

// Works from the stage as well as from the reveal, since it sets the end state itself and doesn't
// depend on how far the show has come.
void GachaPerformance::skip() {
    // Must come first: a pending reveal() would otherwise start the opening over again after the
    // skip.
    disposablePerformanceSkip.clear();
    disposablePieceEffect.clear();
    // What the timeline hasn't brought yet is there at once.
    mTimeline->stop();
    mSky->ForceFine();
    rtPanelGridLotContent_x10->finish();

    AEPlayer& opening = *mScene->aePlayerGacha2;
    mScene->aePlayerGachaFix->object().setActive(false);
    // An animation of length 6 resumes at 5.8, so its last moment is still seen.
    opening.SetTime(opening.GetPlayTime() - kLastMoment);
    opening.Play();
    loopOnPieces(&Effects::open);
    // Called directly, because the timer that would have done so was cleared above.
    LotPerformanceFinished();
}

void GachaPerformance::LotPerformanceFinished() {
    // The exchange lets the first caller through and turns away later ones until perform() resets
    // the flag.
    if (std::exchange(lot_performance_finished, true)) return;
    mButtonPerformanceSkip->object().setActive(false);
    mButtonPerformanceTap->object().setActive(true);
    imageBlinkCtrlPerformanceTap->BlinkPlay();
    mImageMaskOverIcon->setActive(false);
    onFinished();
}

}  // namespace game
