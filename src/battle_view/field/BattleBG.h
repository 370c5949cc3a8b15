#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Game.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/RenderTarget.h"
#include "engine/ui/Image.h"

namespace game {

// A stage's scenery as its makers describe it.
struct OptionInformation {
    enum class MoveDirection { None, Up, Down, Left, Right };
    SpritePtr optionImage;
    MoveDirection moveDirection = MoveDirection::None;
    bool isLoop = false;
};
struct BackGroundInformation {
    std::string StageName;
    SpritePtr BackGroundImage, BackGroundInnermost;
    std::vector<OptionInformation> Option;
};
struct BattleBackGround {
    std::vector<game::BackGroundInformation> BackGroundInformation;
    const game::BackGroundInformation& GetBackGroundInformation(size_t id) const {
        return BackGroundInformation.at(id);
    }
};

// The scenery behind the live: five pictures, of which the first is the floor. One material draws
// them all in one pass, three behind the floor and one before it. Without a graphics card that is
// most of a frame's work, so it is done once, into a picture of its own.
class BattleBG : public Image {
public:
    static constexpr int MAX_CATCH_SIZE = 2, kLayers = 5;

    // Of the present stage, in a variant; nothing while that stage is shown, in whichever.
    Routine<> ChangeBattleBackGroundSprite(int32_t graId);
    Routine<> ChangeTutorialBattleBG(int32_t stageId, int32_t graId);  // never cached
    // Without a picture the floor is cleared, and the others stay as they are.
    void ChangeBattleBG(int count, SpritePtr sp2);
    void ChangeFloorTexture(SpritePtr sp2) { setLayer("_MainTex", sprite = std::move(sp2)); }
    void ChangeBattleInnerBackGroundSprite(const char* field, SpritePtr sp2);
    static Routine<SpritePtr> AssetLoadAsync(std::string diffTextureID, int32_t morningDayAndNight);
    Image& BackGroundImage() { return *this; }

    void onCreate() override;
    void onUpdate(const Tick&) override;
    void onPaint(Painter& painter, const Rect& rect) override;

private:
    struct CacheBattleBG {
        std::array<SpritePtr, kLayers> bgSprite;
        int32_t stageId = 0, graId = -1;
    };
    void BattleBGDataCatch(CacheBattleBG pictures);
    void setLayer(const std::string& field, SpritePtr picture);
    void paintLayers(Painter& painter, const Rect& place, Color shown) const;
    void forgetWhole();

    int32_t preStageId = 0;
    std::shared_ptr<Material> backGroundMat;
    std::map<std::string, SpritePtr> mShown;  // they keep their places on the textures
    std::vector<CacheBattleBG> cacheBattleBGs;

    // All layers together, pixel by pixel as they show in one place of the window.
    struct Place {
        Rect rect;
        Matrix toPixels;
        Vec2 window;
        bool operator==(const Place&) const = default;
    };
    SpareTarget mWhole;
    std::optional<Place> mWholeAt;
    Place mPaintedAt;
    bool mHasStayed = false;  // it has been painted since the last update, where it was before
};

}  // namespace game
