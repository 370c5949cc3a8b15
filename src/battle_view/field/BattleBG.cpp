#include "battle_view/field/BattleBG.h"

#include <algorithm>

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "engine/ui/Ui.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/display/ResolutionManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr const char* backgroundNumber[] = {"000", "010", "020", "030", "040"};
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
    backGroundMat = std::make_shared<Material>(kScenery);
}

// Covers the interface's area, whatever the window's shape. Beyond that lies the letterbox.
void BattleBG::onPaint(Painter& painter, const Rect& rect) {
    float used = ResolutionManager::Instance().GetSafeArea().h / Ui::get().stage.screen.y;
    Vec2 size = kSize * std::max(rect.w / kSize.x, rect.h * used / kSize.y);
    float left = rect.center().x - size.x / 2, right = left + size.x;
    float bottom = rect.center().y - size.y / 2, top = bottom + size.y;
    uint32_t packed = color.packed();
    const Vertex corners[] = {{left, bottom, 0, 0, packed},
                              {right, bottom, 1, 0, packed},
                              {right, top, 1, 1, packed},
                              {left, top, 0, 1, packed}};
    painter.setMaterial(backGroundMat.get());
    painter.quads(corners, nullptr);
    painter.setMaterial(nullptr);
}

Routine<> BattleBG::ChangeBattleBackGroundSprite(int32_t graId) {
    int32_t stageId = poolOf<PlayerQueries>().getCurrentStageId();
    if (stageId == preStageId) co_return;
    // A floor that couldn't be had is asked for again.
    auto hit = std::ranges::find_if(cacheBattleBGs, [&](const CacheBattleBG& kept) {
        return kept.stageId == stageId && kept.bgSprite[0];
    });
    bool isCached = hit != cacheBattleBGs.end();
    CacheBattleBG pictures =
        isCached ? *hit : CacheBattleBG{.stageId = stageId, .graId = graId == 0 ? 1 : graId};
    for (int layer = 0; layer < kLayers; ++layer) {
        if (!isCached)
            pictures.bgSprite[layer] =
                co_await AssetLoadAsync(backgroundNumber[layer], pictures.graId);
        ChangeBattleBG(layer, pictures.bgSprite[layer]);
    }
    if (!isCached) BattleBGDataCatch(std::move(pictures));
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
    backGroundMat->set((field + "_at").c_str(),
                       Rect{uv.x, 1 - uv.top(), uv.w, uv.h});  // v runs down
    if (picture) backGroundMat->set(field.c_str(), picture->texture);
    mShown[field] = std::move(picture);
}

}  // namespace game
