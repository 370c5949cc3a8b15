/*
 * Fills an icon with an item's texts and pictures, and decides what a touch on it does.
 * UpdateContent has to come first, for it keeps the item and the display pattern that the touches
 * and the detail dialog go by. In a pattern for choosing, a hold action runs at a tap or repeats
 * during a hold, and without one a short tap runs OnLongTapAction. Other taps open the item's
 * details, unless a hold action is set.
 */
#include "common/icons/CityIconCellBase.h"

#include <utility>

#include "common/icons/ArgumentDialogBuildingDetailParam.h"
#include "common/icons/ItemIconGrid.h"
#include "common/icons/ScreenItemDetailCommonParam.h"
#include "common/icons/VessamorImageBase.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr double kRepeatAfter = 1, kRepeatEvery = 0.1;  // seconds

// An action may well fill the icon anew and give it another action.
void act(std::function<void()> action) {
    if (action) action();
}

void show(Label& label, const std::string& text) {
    label.object().setActive(!text.empty());
    label.setText(text);
}

}  // namespace

void CityIconCellBase::UpdateContent(const std::string& itemID, int count, int displaypattern) {
    ITEMICONDATA icon = poolOf<PlayerQueries>().getItemIconDataByItemID(itemID);
    mItemID = itemID;
    mItemName = icon.name;
    mItemExplain = icon.explain;
    mItemType = icon.type;
    mdisplaypattern = displaypattern;
    showTexts(icon, count);

    // Only a jewel loses its background and frame in this pattern; other items keep them.
    bool isBare =
        icon.type == PlayerQueries::ITEMTYPE_JEWEL && displaypattern == ICONDISPLAYPATTERN_ICONONLY;
    imagebg->show(isBare ? "" : icon.rarity_path);
    imageicon->show(icon.icon_path);
    image_rarity->show(isBare ? "" : icon.raritywaku_path);
    // The wait for an earlier item is dropped first, so that it cannot show the base too soon. The
    // new one starts after the three show calls, because it asks those pictures whether they are
    // loading.
    mLoad.clear();
    start(mLoad, showWhenLoaded());
}

// What an item has no text for is hidden: the icon may have shown another one before.
void CityIconCellBase::showTexts(const ITEMICONDATA& icon, int count) {
    const TextManager& texts = TextManager::instance();
    // Each case starts with a count and without a maximum or rank, and changes only what differs.
    std::string counted = texts.getItemCountText(count), ofMax, rank;
    switch (icon.type) {
        case PlayerQueries::ITEMTYPE_AGENT_PIECE:
        case PlayerQueries::ITEMTYPE_ITEM:
            break;
        case PlayerQueries::ITEMTYPE_EQUIP:
            rank = texts.getItemRankText(icon.rank);
            if (!setting_count_visible) counted.clear();
            break;
        case PlayerQueries::ITEMTYPE_EQUIP_PIECE:
            if (mdisplaypattern == ICONDISPLAYPATTERN_WITHMAX ||
                mdisplaypattern == ICONDISPLAYPATTERN_PARTSSELECT) {
                // The count with its maximum takes the place of the plain one, which is cleared so
                // that the number does not stand there twice.
                ofMax = TextManager::getItemCountWithMaxText(count, icon.piece_num);
                counted.clear();
                rank = texts.getItemRankText(icon.rank);
            } else if (mdisplaypattern == ICONDISPLAYPATTERN_PARTSCONFIRM) {
                rank = texts.getItemRankText(icon.rank);
            }
            break;
        case PlayerQueries::ITEMTYPE_JEWEL:
            if (mdisplaypattern == ICONDISPLAYPATTERN_ICONONLY) {
                counted.clear();
            } else {
                rank = TextManager::getItemJuwelLevelText(icon.rank);
            }
            break;
        default:
            counted.clear();
    }
    show(*text_count, counted);
    show(*text_rank, rank);
    if (text_count2) show(**text_count2, ofMax);
}

// Changes the number alone: a count that showTexts has hidden stays hidden, and one with a maximum
// is not renewed.
void CityIconCellBase::UpdateCount(int count) {
    text_count->setText(TextManager::instance().getItemCountText(count));
}

// All its pictures come at once.
Routine<> CityIconCellBase::showWhenLoaded() {
    imagebase->setActive(false);
    co_await until([this] {
        return !imagebg->isLoading() && !imageicon->isLoading() && !image_rarity->isLoading();
    });
    imagebase->setActive(true);
}

bool CityIconCellBase::isToChoose() const {
    // A test of a range, so the patterns for choosing must keep their numbers between these two.
    return mdisplaypattern >= ICONDISPLAYPATTERN_EQUIPSELECT &&
           mdisplaypattern <= ICONDISPLAYPATTERN_ITEMSELECT;
}

void CityIconCellBase::onPress(const Touch&) {
    // True as long as this press has not acted yet. The tap or the first repeat, whichever comes
    // first, resets it, so a quick tap acts just once.
    mActsAtTap = OnHoldAction && isToChoose();
    if (mActsAtTap) start(mHold, repeatHold());
}

Routine<> CityIconCellBase::repeatHold() {
    double pressed = Engine::get().unscaledTime();
    co_await frames(1);
    mActsAtTap = false;
    act(OnHoldAction);
    // Counted from the press, not from the first action. A hold of 1.35 seconds acts about five
    // times: after one frame, then near 1.0, 1.1, 1.2 and 1.3.
    co_await until([=] { return Engine::get().unscaledTime() - pressed >= kRepeatAfter - 1e-6; });
    while (true) {
        act(OnHoldAction);
        co_await unscaledSeconds(kRepeatEvery);
    }
}

void CityIconCellBase::onTap(const Touch& touch) {
    if (std::exchange(mActsAtTap, false)) return act(OnHoldAction);
    // The hold has acted already, so letting go must not open the details too.
    if (OnHoldAction) return;
    // LONGTAPCOUNT is in milliseconds and is the longest that a tap may last to run this action; a
    // longer one goes on to the details. The small addition allows for rounding.
    if (isToChoose() && touch.heldFor * 1000 <= LONGTAPCOUNT + 1e-3) return act(OnLongTapAction);
    if (MySoundManagerScript::HasInstance()) {
        MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_L);
    }
    openDetail();
}

void CityIconCellBase::openDetail() const {
    if (mItemType == PlayerQueries::ITEMTYPE_EQUIP) {
        ArgumentDialogBuildingDetailParam detail;
        // The cell knows an item and no owned piece, so the dialog is told to show the master data
        // by its number.
        detail.isNoHaveDetail = true;
        detail.noHaveItemId = poolOf<PlayerQueries>().getItemIconDataByItemID(mItemID).ID;
        ScreenManager::Instance().AddDialog(ScreenName::DialogBuildingDetail, detail);
    } else {
        ScreenManager::Instance().AddDialog(
            ScreenName::ItemDetailCommon,
            ScreenItemDetailCommonParam{mItemID, mItemName, mItemExplain});
    }
}

void registerIconWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<CityIconCellBase>("CityIconCellBase");
    layouts.registerWidget<VessamorImageBase>("VessamorImageBase")
        .extends<PictureSlot>()
        .attribute("frame", &VessamorImageBase::mBaseObject);
    layouts.registerExtra<ItemIconGrid>()
        .attribute("itemIcons", &ItemIconGrid::templateCityIconCellBase)
        .attribute("plainCounts", &ItemIconGrid::hasPlainCounts);
    layouts.loadStyle("layouts/IconWidgets.xml");
}

}  // namespace game
