/*
 * Fills the page of one gacha and its two draw buttons from a title. show() resets the page, sets
 * the pictures, the figure and the bonuses, and ends in UpdateConsume(), which can be called again
 * by itself to refresh costs, counters and the note. The buttons' consume points into the title's
 * cost vectors, so the page keeps hold of the title as long as it is shown. The figure is loaded
 * by a routine kept in disposableSkeleton, and is reused while the featured heart stays the same.
 */
#include "shop/gacha/GachaPage.h"

#include "base/addresses/AppDefine.h"
#include "battle_view/actors/CharacterUnit.h"
#include "battle_view/BattleTemplates.h"
#include "pool/core/ServerClock.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr int kTen = 10;

bool isTutorial() {
    return TutorialCityManager::Instance().isTutorial();
}

const data::SD_Item* itemRow(int32_t id) {
    return poolOf<PlayerQueries>().getSDItemData(id);
}

// For agent_for 10023 and kind "0101" this is "10_0023_0101".
std::string assetOf(const data::SD_Item& heart, const char* kind) {
    return text("10_", TextValue(heart.agent_for % 10000).in("D4"), "_", kind);
}

std::string standOf(int32_t heart) {
    const data::SD_Item* item = itemRow(heart);
    return item && item->agent_for >= 0
               ? AppDefine::GetResourceURL_VessamorStandByAssetID(assetOf(*item, "0101"))
               : "";
}

// The last second of December 31, by the pool's clock: the start of the next January 1, less one.
int32_t endOfThisYear() {
    using namespace std::chrono;
    const year_month_day today(floor<days>(poolOf<PoolCore>().getNowTime()));
    const local_days newYear((today.year() + years(1)) / January / 1);
    return saturated(UtilityTime::GetUnixTime(newYear) - 1);
}

}  // namespace

// Gem is a marker of -1 and not an item's id, so PRISM_ITEM_ID is looked up in its place.
std::string gachaCostIcon(int32_t item_id) {
    const int32_t item = item_id == GachaSource::Gem ? PlayerQueries::PRISM_ITEM_ID : item_id;
    return poolOf<PlayerQueries>().getItemIconDataByItemID(item).icon_path;
}

// --- a button ---

void GachaDrawButton::reset() {
    // The pointer leads into a title that the page is letting go of, so it mustn't outlast the
    // reset.
    consume = nullptr;
    object().setActive(false);
    imageBonus->setActive(false);
}

// Being active is an input here: the page first switches on the buttons that the gacha's type has,
// and the others are left alone. A button hidden for want of a cost therefore stays hidden until
// show() switches it on again.
void GachaDrawButton::offer(std::vector<data::gacha_consume_t>& costs, int32_t listPrice) {
    if (!object().isActiveSelf()) return;
    consume = chooseCost(costs);
    object().setActive(consume != nullptr);
    if (consume) showCost(*consume, listPrice);
}

// Changes the looks alone and leaves consume as it is, which lets the tutorial show a price
// without a title behind it.
void GachaDrawButton::showCost(const data::gacha_consume_t& cost, int32_t listPrice) {
    const bool isForNothing = cost.item_id == GachaSource::Free;
    objTextFree->setActive(isForNothing);
    mImageMarker->setActive(isForNothing && !isTutorial());
    updateGachaBaseIcon(cost.item_id);
    mTextGemCount->setText(text(cost.num));
    mTextGemCount->object().setActive(!isForNothing);
    const int discount = discountOf(cost, listPrice);
    mImageOff->setActive(discount > 0);
    mTextOff->setText(TextManager::instance().GetConbineText("GACHA_SCREEN_026", {discount}));
}

void GachaDrawButton::updateGachaBaseIcon(int32_t item_id) {
    mImageAStoneIcon->show(item_id == GachaSource::Free ? "" : gachaCostIcon(item_id));
}

// Does nothing for a count below 1, and so relies on reset() having hidden the last bonus. The
// plate waits for the picture's callback, so that it doesn't stand there empty.
void GachaDrawButton::showBonus(const std::string& picture, int32_t count) {
    if (count < 1) return;
    imageBonus->setActive(true);
    mBonusPlate->setActive(false);
    mTextBonusCount->setText(text(count));
    imageBonusPiece->show(picture, [this] { mBonusPlate->setActive(true); });
}

// --- the page ---

void GachaPage::clear() {
    for (PictureSlot* picture :
         {mImageBg, mImageStand, mImageEquip, mImageLogo, mImageExplain, mImageTalk, mImageStep}) {
        picture->show("");
    }
    reset();
}

// The pictures are left out on purpose: show() sets them all anew, and blanking them here would
// make unchanged ones flicker.
void GachaPage::reset() {
    mTitle = nullptr;
    for (Object* part : {objImageHeart, objRawImageSkeleton, mRectTransformWarranty}) {
        part->setActive(false);
    }
    for (Label* label : {mTextStep, mTextBonusRemain_x1, mTextGachaLimit}) label->setText("");
    mButtonGacha_x1->reset();
    mButtonGacha_x10->reset();
}

void GachaPage::showTutorialPrice() {
    constexpr int32_t kPrice = 2000;
    mButtonGacha_x10->object().setActive(true);
    // The list price of 0 makes discountOf return 0, so no discount is shown.
    mButtonGacha_x10->showCost({GachaSource::Gem, kPrice, 1}, 0);
}

// A picture that the last title had, too, stays: after a draw the page is as it was.
void GachaPage::show(Title title) {
    // This sets mTitle to null. The parameter is a hold of its own, so the page's own title() can
    // be passed in to show it again.
    reset();
    mTitle = std::move(title);
    object().setActive(true);
    showLimit();
    const int32_t pictures = mTitle->gra.image_title;
    mImageLogo->show(gachaPicture(pictures, 3000));
    mImageExplain->show(gachaPicture(pictures, 4000));
    const GACHA_CATEGORY type = categoryOf(*mTitle);
    const bool isUnit = type == GACHA_CATEGORY::UNIT, isEquip = type == GACHA_CATEGORY::EQUIP;
    const bool hasGirl = isUnit || type == GACHA_CATEGORY::STEPUP;
    mImageStand->show(hasGirl ? standOf(featuredHeart()) : "");
    mImageTalk->show(hasGirl ? gachaPicture(pictures, 5000) : "");
    mImageEquip->show(isEquip ? gachaPicture(pictures, 7000) : "");
    mImageBg->show(isEquip ? AppDefine::GetResourceURL_Background("22_0006_0003") : "");
    if (hasGirl) showFigure();
    // The buttons must be switched on before UpdateConsume(), as offer() skips inactive ones.
    // STEPUP has just the button for ten, and an unknown type has neither.
    mButtonGacha_x1->object().setActive(isUnit || isEquip);
    mButtonGacha_x10->object().setActive(hasGirl || isEquip);
    // Comes before UpdateConsume() too, which asks hasBonus() to decide whether the note is shown.
    if (isUnit && !isTutorial()) showBonus();
    UpdateConsume();
}

void GachaPage::showLimit() {
    constexpr int64_t kSoon = 3 * kSecondsOfADay;
    constexpr Color kHurry{1, 0.99215686f, 0.28235295f, 1};
    // The end is written into the shared title, so other holders of it see the same date.
    if (mTitle->end <= 0) mTitle->end = endOfThisYear();
    mTextGachaLimit->setText(TextManager::instance().getOr(
        "GACHA_LIMIT", "limit {0}", {TextManager::getTimeStampText(mTitle->end)}));
    // An end two days away is coloured, one four days away isn't. An end already past gives a
    // negative difference and is coloured as well.
    const bool endsSoon = mTitle->end - poolOf<PoolCore>().getNowUnixTime() <= kSoon;
    mTextGachaLimit->setColor(endsSoon && !isTutorial() ? kHurry : Color{});
}

int32_t GachaPage::featuredHeart() const {
    // A small id is the girl's number, and stands for her heart.
    constexpr int32_t kLargestNumber = 9999, kHearts = 11000;
    // An id of 23 becomes heart 11023, and an id of 0 or less is treated as 1, giving 11001; 10000
    // and above are taken as they are.
    const int32_t heart = std::max(1, mTitle->gra.main_drop_id);
    return heart <= kLargestNumber ? heart + kHearts : heart;
}

void GachaPage::showFigure() {
    const int32_t heart = featuredHeart();
    objImageHeart->setActive(true);
    objRawImageSkeleton->setActive(true);
    // The id is set at the very end of skeletonSetup(), so a load that was broken off or failed
    // doesn't match and starts again.
    if (loaded_skeleton_main_drop_id == heart) return;
    dropFigure();
    start(disposableSkeleton, skeletonSetup(heart));
}

// The routine is stopped before the children are destroyed, or it could go on working on a unit
// that is gone. -1 matches no heart, as featuredHeart() doesn't go below 10000.
void GachaPage::dropFigure() {
    disposableSkeleton.clear();
    loaded_skeleton_main_drop_id = -1;
    objSkeletonGacha->destroyChildren();
}

Routine<> GachaPage::skeletonSetup(int32_t main_drop_id) {
    constexpr int32_t kGirls = 10000;
    const data::SD_Item* item = itemRow(main_drop_id);
    const std::string id =
        TextValue(item && item->agent_for > 0 ? item->agent_for - kGirls : 1).in("D4");
    Ref<CharacterUnit> unit =
        co_await instantiateBattleTemplate<CharacterUnit>("CharacterUnit", objSkeletonGacha);
    if (!unit) co_return;
    unit->object().scale = {0.6f, 0.6f, 0.6f};
    co_await unit->Initialize(CharacterBase::Player);
    unit->SetActive(true);
    co_await unit->bringLook(id, id);
    unit->setOutline({0, 0, 0, 1}, SKELETON_OUTLINE_WIDTH);
    unit->SetSkeletonLod(CharacterUnit::SkeletonLod::Outline);
    unit->ChangeAnimation(1, "12_0000_0010", true);
    loaded_skeleton_main_drop_id = main_drop_id;
}

void GachaPage::showBonus() {
    // Just the first bonus of the title is used, and both buttons share its picture.
    if (mTitle->omk.empty()) return;
    const data::SD_Gacha_root_omk& bonus = mTitle->omk.front();
    const data::SD_Item* heart = itemRow(bonus.item_id);
    if (!heart || heart->agent_for < 1) return;
    const std::string picture = AppDefine::getResourceURL_ITEMICON(assetOf(*heart, "0501"));
    mButtonGacha_x1->showBonus(picture, bonus.for1_num);
    mButtonGacha_x10->showBonus(picture, bonus.for10_num);
}

// Costs are offered first, because the note below depends on which cost each button has chosen.
void GachaPage::UpdateConsume() {
    if (!mTitle) return;
    const GACHA_CATEGORY type = categoryOf(*mTitle);
    const bool isUnit = type == GACHA_CATEGORY::UNIT, hasSteps = type == GACHA_CATEGORY::STEPUP;
    if (isUnit || hasSteps) showPieceCounter();
    mButtonGacha_x1->offer(mTitle->consume1, mTitle->gra.cost_money1);
    mButtonGacha_x10->offer(mTitle->consume10, mTitle->gra.cost_money10);

    const auto& record = poolOf<PoolCore>().pooledRecord<&data::responsebody::gachas>(mTitle->id);
    showStep(record.get());
    const int32_t singles = record ? record->try1num : 0;
    // After 23 single draws 10 - 3 = 7 remain; after 20, or without a record, it is 10 and not 0.
    if (isUnit) mTextBonusRemain_x1->setText(text(kTen - singles % kTen));

    // Steps and bonuses stand where the note would.
    const bool hasBonus = mButtonGacha_x1->hasBonus() || mButtonGacha_x10->hasBonus();
    // A note is sought for EQUIP, and for UNIT without a bonus outside the tutorial. A missing
    // note and an empty one both hide the box.
    std::string note;
    if (!hasSteps && !(isUnit && (hasBonus || isTutorial()))) {
        const bool isFree = mButtonGacha_x1->isFree() || mButtonGacha_x10->isFree();
        note = guaranteeNote(*mTitle, record.get(), isFree).value_or("");
    }
    mTextWarranty->setText(note);
    mRectTransformWarranty->setActive(!note.empty());
}

void GachaPage::showPieceCounter() {
    const std::optional<PieceCounter> counter = pieceCounterOf(mTitle->gra.main_drop_id);
    // showFigure() has switched the heart on before, so it must be hidden again when there is
    // nothing to count.
    if (!counter) return objImageHeart->setActive(false);
    mTextPieceTitle->setText(TextManager::instance().GetConbineText(counter->textId, {}));
    mTextPieceCount->setText(text(counter->value));
}

void GachaPage::showStep(const data::gacharec* record) {
    const data::SD_Gacha_root_gra& gra = mTitle->gra;
    const bool hasSteps = categoryOf(*mTitle) == GACHA_CATEGORY::STEPUP;
    const int32_t drawn = record ? record->num : 0;
    // With 30 draws and a stepup_max of 5 this is 3 % 5 + 1 = 4; at 50 draws it is back at 1. The
    // check keeps a stepup_max of 0 from being a divisor.
    const int32_t step = gra.stepup_max > 0 ? drawn / kTen % gra.stepup_max + 1 : 0;
    mTextStep->setText(hasSteps ? text("STEP", step) : "");
    // Step 4 of picture 12 is "Gacha/stepup/24_0012_4004". Before the first draw there is no
    // record, so the text says STEP1 while the picture stays empty.
    mImageStep->show(
        hasSteps && record && gra.image_title > 0
            ? AppDefine::getResourceImageByImage(
                  text("Gacha/stepup/24_", TextValue(gra.image_title).in("D4"), "_", step + 4000))
            : "");
}

}  // namespace game
