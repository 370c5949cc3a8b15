/*
 * Drives the shop screen: it fetches the product lists, then wires the tabs, amounts, markers and
 * charge screens, and keeps them current while it is shown. OnEnabledScreen lights the wanted tab
 * at once and setUp does the rest only after the lists have arrived. mCurrentCategory is the
 * shared state that tab colours, the main view and refresh go by. Changes in the pool, late
 * purchases and new lists all lead to refresh, which renews amounts, the current view and markers.
 */
#include "shop/hub/ScreenShop.h"

#include "base/helpers/CommonEnum.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/TabLabels.h"
#include "shop/goods/CostTypes.h"
#include "shop/purchase/Buying.h"
#include "shop/purchase/PurchaseManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

using enum SHOP_CATEGORY;

void ScreenShop::Initialize() {
    mShopMainView->belongTo(*this);
}

void ScreenShop::OnEnabledScreen() {
    const auto* category = argument<SHOP_CATEGORY>();
    // An opener may name the tab as its argument; without one the charge tab is used.
    mCurrentCategory = category ? *category : CHARGE;
    // Hidden until setUp, as the pool may not have this visit's lists yet.
    for (Object* hidden : {mPlayerResourcesObject, mOneItemMarkerObject, m30DaysPackMarkerObject,
                           mChargeButtonMarkerObject}) {
        hidden->setActive(false);
    }
    // The tab is lit at once, for the lists may take a while.
    mToggleGroup->Initialize(std::max(static_cast<int>(mCurrentCategory), 1) - 1);
    // Needs mCurrentCategory, which is set above.
    colorTabs();
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::SHOP);
    PurchaseManager::Instance().Initialize({this, [this] { OnCompletedBuyItem(); }});
    start(shown(), fetchLists());
}

Routine<> ScreenShop::fetchLists() {
    if (co_await call(NetworkManager::callGetAllProductList)) {
        setUp();
    } else if (!TutorialCityManager::Instance().isTutorial()) {
        // Without lists there is nothing to sell, so she is sent home; during the tutorial she
        // stays here instead.
        OnBackKey();
    }
}

Routine<> ScreenShop::fetchOffers() {
    // A failure leaves what is already on the screen as it was.
    if (co_await call(NetworkManager::callGetAllProductList)) refresh();
}

void ScreenShop::setUp() {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    mButtonBack->onClick(shown(), [this] { OnBackKey(); });
    const std::pair<SHOP_CATEGORY, CustomButton*> tabs[] = {
        {CHARGE, mButtonItemPack}, {ONE_ITEM, mButtonOneItem}, {THIRTYDAYS, mButton30DaysPack},
        {TOUSHI, mButtonToushi},   {JEWEL, mButtonJewel},      {MATERIAL, mButtonMaterial}};
    // Each handler copies its category, as the loop variable is gone by the time of a click.
    for (auto [category, button] : tabs)
        button->onClick(shown(), [this, category] { OnClickedCategoryTabButton(category); });
    mButtonCharge->onClick(shown(), [this] { openCharge(); });
    mButtonSale->onClick(shown(), [this] { openChargeSale({this, [this] { refresh(); }}); });
    receive<ChargeTabWantedEvent>(shown(), [this](const auto&) { chooseChargeTab(); });
    receive<LatePurchaseEvent>(shown(), [this](const auto&) { refresh(); });
    // The investment plan pays by her rank.
    auto shownNow = [&pool] {
        // These values stand for what the screen depends on, from amounts and levels to sale
        // offers and the charge marker. An amount added to the screen belongs here as well. The
        // lambda outlives setUp and refers to the one pool instance, not to a local copy.
        return std::tuple(pool.getRealMoneyCoin(), pool.getGameMoney(), pool.getMaterial(),
                          pool.getJewelTicket(), pool.getPlayerLevel(), pool.getPlayerVipLevel(),
                          pool.CheckChargeProductsCount(ShopQueries::SaleMode::Sale),
                          pool.isMarkerChargeButton());
    };
    follow(shown(), shownNow, [this](const auto&) { refresh(); });
    keepFresh(*this, NetworkManager::callGetAllProductList, [this](const auto&) { refresh(); });

    mPlayerResourcesObject->setActive(true);
    UpdateResourcesData();
    // Comes last of the display steps, since it shows the main view and sets the markers from the
    // fetched lists.
    ChangeShopCategory(mCurrentCategory);
    pool.checkAndOpenSpotTutorial_Shop_MonthlyNext();
}

void ScreenShop::colorTabs() {
    // The buttons must stand in the order of the category values: the index is the value minus 1,
    // so category 1 lights the first label.
    colorTabLabels({mButtonItemPack, mButtonOneItem, mButton30DaysPack, mButtonToushi, mButtonJewel,
                    mButtonMaterial},
                   static_cast<int>(mCurrentCategory) - 1);
}

void ScreenShop::ChangeShopCategory(SHOP_CATEGORY category) {
    // Set before colorTabs, which reads it.
    mCurrentCategory = category;
    colorTabs();
    mShopMainView->ChangeMainView(category);
    UpdateMarker();
}

void ScreenShop::chooseChargeTab() {
    // Toggle 0 is the charge tab. The toggle has to be moved by hand, because this change doesn't
    // come from a click on it.
    mToggleGroup->SetToggleOn(0);
    UpdateResourcesData();  // a charge screen has gone without telling its opener
    ChangeShopCategory(CHARGE);
}

void ScreenShop::UpdateMarker() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mOneItemMarkerObject->setActive(pool.isMarkerShopTabButton(ONE_ITEM));
    m30DaysPackMarkerObject->setActive(pool.isMarkerShopTabButton(THIRTYDAYS));
    // The sale button shows only while at least one sale product is counted.
    mButtonSale->object().setActive(pool.CheckChargeProductsCount(ShopQueries::SaleMode::Sale) > 0);
}

// Writes the amounts, the VIP level and the charge marker from the pool, but leaves the product
// lists alone. Paid and free crystals have labels of their own.
void ScreenShop::UpdateResourcesData() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mTextCurrentVIPNum->setText(std::to_string(pool.getPlayerVipLevel()));
    const std::pair<Label*, int64_t> amounts[] = {
        {mTextPaidCrystalNum, pool.getRealMoneyCoin_Yusyou()},
        {mTextFreeCrystalNum, pool.getRealMoneyCoin_Musyou()},
        {mTextGoldNum, pool.getGameMoney()},
        {mTextMaterialNum, pool.getMaterial()},
        {mTextJewelTicketNum, pool.getJewelTicket()}};
    for (auto [label, amount] : amounts) label->setText(TextManager::longToStringComma(amount));
    mChargeButtonMarkerObject->setActive(pool.isMarkerChargeButton());
}

// Only the amounts are renewed here; a product view that calls this updates its own list
// afterwards.
void ScreenShop::OnCompletedBuyItem() {
    UpdateResourcesData();
    start(life(), announcePurchase());
}

void ScreenShop::refresh() {
    UpdateResourcesData();
    // Stays on the current tab and passes false, so this isn't a change of category.
    mShopMainView->refresh(mCurrentCategory, false);
    UpdateMarker();
}

void ScreenShop::openCharge() {
    // The callback reads mCurrentCategory when it runs, so it shows the tab that is current then
    // and not the one from the time of opening.
    openChargeScreen({this, [this] {
                          UpdateResourcesData();
                          ChangeShopCategory(mCurrentCategory);
                      }});
}

// Material leads to the sale of parts, whose end refreshes the shop. Other types show their
// shortage dialog, and only for prisms does a yes open the charge screen; for gold or jewel
// tickets the answer changes nothing.
Routine<> ScreenShop::askForMore(int32_t costType) {
    if (costType == shop_cost_type_DEF::SILVER)
        co_return co_await offerToSellParts(whileThere(this, [this] { refresh(); }));
    bool wantsMore = co_await ask(shortageDialogOf(costType));
    if (wantsMore && costType == shop_cost_type_DEF::PRISM) openCharge();
}

// Goes to the city's home whichever screen opened the shop. A failed first fetch outside the
// tutorial ends here too.
void ScreenShop::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

}  // namespace game
