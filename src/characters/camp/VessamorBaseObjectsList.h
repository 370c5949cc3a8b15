#pragma once

#include "characters/camp/JineiEquipManager.h"
#include "characters/widgets/CharacterPager.h"
#include "characters/widgets/LivingVessamor.h"
#include "equipment/jewels/JewelSlots.h"

namespace game {

class ScreenJinei;
class VessamorBaseObjectsList;

struct VessamorBaseObjectsCellData {
    std::string mAgentId;
    int32_t mDataId = 0;
    JINEI_MODE mMode = MODE_CHARA;
    VessamorBaseObjectsList* mListscript = nullptr;
};

// One page of the camp: a girl, her town and her jewels, of which the mode shows some.
class VessamorBaseObjectsCell : public QmrListViewCell<VessamorBaseObjectsCellData> {
public:
    void onStart() override;
    void UpdateContent(const VessamorBaseObjectsCellData& itemData) override;
    void UpdatePosition(Vec2 pos) override;
    // After a change of what she wears.
    void UpdateCharaStatus(const std::optional<data_VessamorStatus>& before);

private:
    void arrangeFor(JINEI_MODE mode);

    VessamorBaseObjectsCellData mCellData;

    Object *CharaBase, *EquipBase, *JewelBase;
    JineiEquipManager* EquipScript;
    JewelSlotManager* JewelScript;
    VessamorImageBase* mVessamorImage;
    LivingVessamor* mLiving;
    TouchArea* mBody;
    WIDGETS(CharaBase, EquipBase, JewelBase, EquipScript, JewelScript, mVessamorImage, mLiving,
            mBody)
};

// The camp's pages, one for each girl, in the order that the player has chosen.
class VessamorBaseObjectsList : public CharacterPager<VessamorBaseObjectsCellData> {
public:
    Ref<ScreenJinei> mScreenScript;

    // With a `nextId` other than "-1", only those two get a page.
    void UpdateList(JINEI_MODE mode, std::string selectedId, const std::string& nextId = "-1");
    const std::string& GetSelectedAgentId() const { return selected()->mAgentId; }  // if it has any
    const std::vector<VessamorBaseObjectsCellData>& GetCellData() const { return cellData; }
    void UpdateCharaStatus(const std::optional<data_VessamorStatus>& before);

    void ScrollAgent(int vec) { scrollBy(vec, 0.3f); }
    void ForceChangeSelectAgent(int vec);  // also while a page is turning

    void FadeListObject(float startValue, float endValue, float duration);
    void stopFade();  // all of it shows
    // Of what belongs to the page but doesn't move with it: gone in the middle of a turn.
    float GetFadeAlphaValue() const;

private:
    CanvasGroup& mCanvasGroupListObject() const { return *object().get<CanvasGroup>(); }

    Bag mTweenerFade;
};

}  // namespace game
