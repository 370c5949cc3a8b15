/*
 * Shows a stage's scenery as layers mixed by one shader, and keeps a flat copy of the result.
 * Loading puts the pictures into the material, and each change of a layer drops the copy. Painting
 * notes where the scenery lies; when two paints in a row agree, the next update paints the layers
 * into a target of the window's size. From then on that copy is drawn, until the place or a layer
 * changes.
 */
#include "battle_view/field/BattleBG.h"

#include <algorithm>

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "engine/app/App.h"
#include "engine/ui/Ui.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/display/ResolutionManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr const char* backgroundNumber[] = {"000", "010", "020", "030", "040"};
// Shares its index with backgroundNumber: layer 1 loads "010" into "_MainBG". The first is empty
// because layer 0 goes to "_MainTex" through ChangeFloorTexture().
constexpr const char* matFieldNames[] = {"", "_MainBG", "_SubTexture2", "_SubTexture1",
                                         "_SubTexture"};
constexpr int32_t kTutorialArea = 8;
constexpr Vec2 kSize{1920, 1080};

// Each picture comes with its place on its texture, which is empty when there is none.
constexpr const char* kScenery = R"(
uniform sampler2D _MainTex, _MainBG, _SubTexture2, _SubTexture1, _SubTexture;
uniform vec4 _MainTex_at, _MainBG_at, _SubTexture2_at, _SubTexture1_at, _SubTexture_at;
vec4 lay(vec4 below, sampler2D layer, vec4 at, vec2 uv) {
    vec4 above = at.z > 0.0 ? texture(layer, at.xy + uv * at.zw) : vec4(0.0);
    return above + below * (1.0 - above.a);
}
vec4 shade(vec2 uv, vec4 color) {
    vec4 all = lay(vec4(0.99, 0.95, 0.85, 1.0), _MainBG, _MainBG_at, uv);
    all = lay(all, _SubTexture2, _SubTexture2_at, uv);
    all = lay(all, _SubTexture1, _SubTexture1_at, uv);
    all = lay(all, _MainTex, _MainTex_at, uv);
    return lay(all, _SubTexture, _SubTexture_at, uv) * color;
})";

}  // namespace

void BattleBG::onCreate() {
    // The shader adds a layer's colour as it is and dims only what lies below, so it counts on
    // colours that are already multiplied by their alpha.
    backGroundMat = std::make_shared<Material>(kScenery);
}

// Covers the interface's area, whatever the window's shape. Beyond that lies the letterbox.
void BattleBG::onPaint(Painter& painter, const Rect& rect) {
    const Vec2 window = Ui::get().stage.screen;
    float used = ResolutionManager::Instance().GetSafeArea().h / window.y;
    // The larger ratio wins, so that no side stays bare. A rect of 2400 x 1080 that is all in use
    // gives 1.25 and a scenery of 2400 x 1350, which sticks out by 135 above and below.
    Vec2 size = kSize * std::max(rect.w / kSize.x, rect.h * used / kSize.y);
    const Rect scenery{rect.center().x - size.x / 2, rect.center().y - size.y / 2, size.x, size.y};
    const Place place{scenery, painter.toPixels(), window};
    mHasStayed = place == std::exchange(mPaintedAt, place);
    // An empty mWholeAt differs from every place, so without a copy the layers are drawn.
    if (place != mWholeAt) return paintLayers(painter, scenery, color);
    Vec2 from = place.toPixels.apply(Vec2{scenery.x, scenery.y}),
         to = place.toPixels.apply(Vec2{scenery.right(), scenery.top()});
    // The copy is as large as the window, so pixels become shares of it: a scenery from -240 to
    // 2160 in a window 1920 wide starts at -0.125 and is 1.25 wide.
    const Rect part{from.x / window.x, from.y / window.y, (to.x - from.x) / window.x,
                    (to.y - from.y) / window.y};
    drawSprite(painter, {mWhole.last()->texture(), part, window, {}}, scenery, color);
}

void BattleBG::paintLayers(Painter& painter, const Rect& place, Color shown) const {
    painter.setMaterial(backGroundMat.get());
    drawSprite(painter, {}, place, shown);
    painter.setMaterial(nullptr);
}

void BattleBG::onUpdate(const Tick&) {
    if (Ui::get().refusedFor() > 0) return forgetWhole();  // it may never have been drawn
    if (!std::exchange(mHasStayed, false) || mWholeAt == mPaintedAt) return;
    // Dropped before the target is touched: if none is to be had, onPaint() goes on with the
    // layers.
    mWholeAt.reset();
    const Vec2 window = mPaintedAt.window;
    RenderTarget* whole = mWhole.of(window, Texture::Filter::Sharp);
    if (!whole) return;
    // One unit is one pixel here, so toPixels puts the scenery where the window shows it.
    Painter& painter = App::get().renderer.begin(
        {window * 0.5f, window, {0, 0, window.x, window.y}}, whole, Color{0, 0, 0, 0});
    painter.setTransform(mPaintedAt.toPixels);
    // Left untinted, since onPaint() applies the colour when it draws the copy. A new colour needs
    // no new copy.
    paintLayers(painter, mPaintedAt.rect, {});
    whole->texture()->setOpaque();
    mWholeAt = mPaintedAt;
}

void BattleBG::forgetWhole() {
    mWhole = {};
    mWholeAt.reset();
}

Routine<> BattleBG::ChangeBattleBackGroundSprite(int32_t graId) {
    forgetWhole();  // some drivers lose what was painted before the machine slept
    int32_t stageId = poolOf<PlayerQueries>().getCurrentStageId();
    if (stageId == preStageId) co_return;
    // A floor that couldn't be had is asked for again.
    auto hit = std::ranges::find_if(cacheBattleBGs, [&](const CacheBattleBG& kept) {
        return kept.stageId == stageId && kept.bgSprite[0];
    });
    bool isCached = hit != cacheBattleBGs.end();
    // Variant 0 is loaded as 1. A kept stage comes back in the variant it was first loaded in,
    // whatever graId says.
    CacheBattleBG pictures =
        isCached ? *hit : CacheBattleBG{.stageId = stageId, .graId = graId == 0 ? 1 : graId};
    for (int layer = 0; layer < kLayers; ++layer) {
        if (!isCached)
            pictures.bgSprite[layer] =
                co_await AssetLoadAsync(backgroundNumber[layer], pictures.graId);
        ChangeBattleBG(layer, pictures.bgSprite[layer]);
    }
    if (!isCached) BattleBGDataCatch(std::move(pictures));
    // Without a floor this stays 0, so the next call for the stage doesn't return early.
    preStageId = sprite ? stageId : 0;
}

Routine<> BattleBG::ChangeTutorialBattleBG(int32_t, int32_t graId) {
    for (int layer = 0; layer < kLayers; ++layer)
        ChangeBattleBG(layer, co_await AssetLoadAsync(backgroundNumber[layer], graId));
}

// The first stage stays for good; the later ones share the last place.
void BattleBG::BattleBGDataCatch(CacheBattleBG pictures) {
    if (cacheBattleBGs.size() == MAX_CATCH_SIZE) cacheBattleBGs.pop_back();
    cacheBattleBGs.push_back(std::move(pictures));
}

Routine<SpritePtr> BattleBG::AssetLoadAsync(std::string diffTextureID, int32_t morningDayAndNight) {
    int32_t area = TutorialCityManager::Instance().isTutorial()
                       ? kTutorialArea
                       : poolOf<StageQueries>().getCurrentAreaId();
    // "D4" fills up with zeros to four digits: area 8 becomes "0008".
    return DataLoader::AssetDataLoadAsync<SpritePtr>(AppDefine::GetResourceURL_BattleBackGround(
        TextValue(area).in("D4"), text(diffTextureID, morningDayAndNight)));
}

void BattleBG::ChangeBattleBG(int count, SpritePtr sp2) {
    count == 0 ? ChangeFloorTexture(std::move(sp2))
               : ChangeBattleInnerBackGroundSprite(matFieldNames[count], std::move(sp2));
}

void BattleBG::ChangeBattleInnerBackGroundSprite(const char* field, SpritePtr sp2) {
    if (sp2) setLayer(field, std::move(sp2));
}

void BattleBG::setLayer(const std::string& field, SpritePtr picture) {
    Rect uv = picture ? picture->uv : Rect{};
    // Turns a place counted from below into one from above: y 0.5 and height 0.25 end at 0.75,
    // which gives 0.25. Without a picture the width is 0, and the shader skips the layer.
    backGroundMat->set((field + "_at").c_str(),
                       Rect{uv.x, 1 - uv.top(), uv.w, uv.h});  // v runs down
    if (picture) backGroundMat->set(field.c_str(), picture->texture);
    mShown[field] = std::move(picture);
    forgetWhole();
}

}  // namespace game
