#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/layout/Bind.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchTarget.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct ITEMICONDATA;

// The icon of anything that has an item id: its picture on the background of its rarity, with a
// count and a rank. A tap shows what it is; where icons are chosen from, a short tap chooses it
// instead. Layouts place it with use="ItemIcon".
class CityIconCellBase : public TouchTarget {
public:
    enum : int {
        ICONDISPLAYPATTERN_COUNT = 1,
        ICONDISPLAYPATTERN_WITHMAX,  // so many of those needed
        // To choose from:
        ICONDISPLAYPATTERN_EQUIPSELECT,
        ICONDISPLAYPATTERN_PARTSSELECT,
        ICONDISPLAYPATTERN_ITEMSELECT,

        ICONDISPLAYPATTERN_ICONONLY,
        ICONDISPLAYPATTERN_PARTSCONFIRM,
    };
    static constexpr double LONGTAPCOUNT =
        1000;  // milliseconds; a longer press always shows details

    int setting_rarity_color = -1;  // kept for whoever has set it; nothing is drawn by it

    void UpdateContent(const std::string& itemID, int count, int displaypattern);
    void UpdateCount(int count);
    void SetCountVisible(bool visible) { setting_count_visible = visible; }  // of equipment
    void SetRarityColor(int color) { setting_rarity_color = color; }
    void SetExplainText(std::string explain) { mItemExplain = std::move(explain); }

    // Both for icons to choose from. A hold acts at once, and again and again after a second; taps
    // do nothing else then.
    void SetLongTapAction(std::function<void()> func) { OnLongTapAction = std::move(func); }
    void SetHoldAction(std::function<void()> func) { OnHoldAction = std::move(func); }
    void ForceHoldOff() {
        mHold.clear();
        mActsAtTap = false;
    }

    void onPress(const Touch&) override;
    void onCross(bool) override { ForceHoldOff(); }
    void onRelease(const Touch&) override { mHold.clear(); }
    void onTap(const Touch& touch) override;

private:
    bool isToChoose() const;
    void showTexts(const ITEMICONDATA& icon, int count);
    Routine<> showWhenLoaded();
    Routine<> repeatHold();
    void openDetail() const;

    Object* imagebase;
    PictureSlot *imagebg, *imageicon, *image_rarity;
    Label *text_count, *text_rank;
    std::optional<Label*> text_count2;
    WIDGETS(imagebase, imagebg, imageicon, image_rarity, text_count, text_rank, text_count2)

    std::string mItemID, mItemName, mItemExplain;
    int mItemType = 0, mdisplaypattern = 0;
    bool setting_count_visible = true;
    std::function<void()> OnLongTapAction, OnHoldAction;
    Bag mLoad, mHold;
    bool mActsAtTap = false;  // pressed, but too short a time ago for the hold to have acted
};

// Makes it known to the layouts, with the template "ItemIcon".
void registerIconWidgets(LayoutLoader& layouts);

}  // namespace game
