/*
 * Runs the warehouse screen: four tabs with a list each, the buttons to craft, combine and sell,
 * and the hints and markers around them. On opening it calls the server for two lists, one after
 * the other, and only then binds its buttons and fills the tabs. From there on
 * SoukoChangeEventReceive redraws everything from the pool. It runs on a SoukoChangeEvent, when
 * the jewel permission or the VIP level changes, and when a select dialog opened from here is
 * hidden.
 */
#include "equipment/warehouse/ScreenCitySouko.h"

#include "equipment/warehouse/StockDialog.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/core/PoolEvents.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "startup/menu/ScreenFooter.h"

namespace game {

void ScreenCitySouko::Initialize() {
    // The toggle and the view under it are set separately, so both have to start on the same tab.
    togglegroup->Initialize(0);
    ChangeTabScreen(SOUKO_TAB_EQUIP);
}

void ScreenCitySouko::OnEnabledScreen() {
    header->Initialize(shown());
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    // The header stays hidden until fetchLists has both replies and calls SetView.
    header->SetHidden();
    start(shown(), fetchLists());
}

void ScreenCitySouko::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

Routine<> ScreenCitySouko::fetchLists() {
    Reply reply = co_await call(NetworkManager::callEquipList);
    // Asked for only if the first call succeeded, so the one check below covers both.
    if (reply) reply = co_await call(NetworkManager::callPieceList);
    if (!reply) {
        // Else she is on her way to the title.
        if (!SceneManager::Instance().CheckLoading()) OnBackKey();
        co_return;
    }
    ScreenFooter::selectMenu(ScreenFooter::SOUKO);
    header->SetView();
    bindButtons();
    // Filled anew, they also ask again for pictures that couldn't be had.
    for (StockList* list : std::initializer_list<StockList*>{ScrollViewEquip, ScrollViewSetParts,
                                                             ScrollViewJuwel, ScrollViewItem})
        list->showFromTop({});
    // The first fill is done by hand, since the event tells only of later changes.
    SoukoChangeEventReceive();
    receive<SoukoChangeEvent>(shown(), [this](auto) { SoukoChangeEventReceive(); });

    DataPoolManager& pool = DataPoolManager::GetInstance();
    // Paired, so that a change of either refreshes the screen: the first decides about combining
    // jewels, the second about the charge button and its hint.
    auto levels = [&pool] { return std::pair(pool.isJewelEquipLevel(), pool.getPlayerVipLevel()); };
    follow(shown(), levels, [this](auto) { SoukoChangeEventReceive(); });
    // Room for one more ends it here: 99 of 100 asks nothing, 100 of 100 offers to go crafting.
    if (pool.getSoukoEquipCount() < pool.getSoukoEquipItemMaxCount()) co_return;
    if (co_await ask("DIALOG_EQUIPCOUNTMAXWARNING")) ToCraft();
}

void ScreenCitySouko::bindButtons() {
    for (auto [button, tab] : {std::pair(Btn_Equip, SOUKO_TAB_EQUIP),
                               {Btn_SetParts, SOUKO_TAB_SETPARTS},
                               {Btn_Jewel, SOUKO_TAB_JUWEL},
                               {Btn_Item, SOUKO_TAB_ITEM}}) {
        button->onClick(shown(), [this, tab] { ChangeTabScreen(tab); });
    }
    // Its toggle has answered taps while the lists were awaited.
    ChangeTabScreen(static_cast<SOUKOTAB>(togglegroup->GetToggleOn()));
    Btn_Home->onClick(shown(), [this] { OnBackKey(); });
    Btn_EquipCharge->onClick(shown(), [this] { ToCharge(); });
    Btn_EquipCraft->onClick(shown(), [this] { ToCraft(); });
    Btn_EquipPartsGousei->onClick(shown(), [this] { ToEquipPartsGousei(); });
    Btn_EquipPartsSell->onClick(shown(), [this] { ToEquipPartsSell(); });
    Btn_JewelGousei->onClick(shown(), [this] { ToJewelGousei(); });
}

void ScreenCitySouko::ChangeTabScreen(SOUKOTAB tab) {
    // In the order of SOUKOTAB, because the tab serves as the index.
    const std::array views{ViewBaseEquip, ViewBaseSetParts, ViewBaseJuwel, ViewBaseItem};
    auto chosen = static_cast<size_t>(tab);
    // A number that belongs to no tab leaves the views as they are.
    if (chosen >= views.size()) return;
    for (size_t i = 0; i < views.size(); ++i) views[i]->setActive(i == chosen);
}

void ScreenCitySouko::SoukoChangeEventReceive() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    settingKakutyouCountString();
    // The lists are filled before the buttons are set, because the buttons ask them whether they
    // are empty.
    ScrollViewEquip->DataListUpdate();
    ScrollViewItem->DataListUpdate();
    ScrollViewSetParts->DataListUpdate();
    ScrollViewJuwel->DataListUpdate();

    Btn_EquipPartsGousei->setInteractable(!ScrollViewSetParts->getListCountZero());
    Btn_EquipPartsSell->setInteractable(!ScrollViewSetParts->getListCountZero());
    bool canUseJewels = pool.isJewelEquipLevel();
    Btn_JewelGousei->setInteractable(canUseJewels && !ScrollViewJuwel->getListCountZero());
    const TextManager& texts = TextManager::instance();
    textJewelHint->setText(
        canUseJewels ? texts.Get("SOUKO_HINT_JUWEL")
                     : texts.GetConbineText("LEVEL_RELEASE_V2", {pool.getJewelEquipableLevel()}));

    bool hasParts = pool.isHaveAvailableCombineBuildingParts();
    bool hasJewels = pool.isHaveAvailableCombineJewel();
    img_EquipPartsGousei_Marker->setActive(hasParts);
    img_SetParts_TabMarker->setActive(hasParts);
    img_JewelGousei_Marker->setActive(hasJewels);
    // The marker on the tab waits for the jewel level too, while the one on the button goes by the
    // jewels alone.
    img_Jewel_TabMarker->setActive(hasJewels && canUseJewels);
}

void ScreenCitySouko::settingKakutyouCountString() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // Both the charge button and the hint go once the highest VIP level is reached.
    bool canGrow = pool.getPlayerVipLevel() < pool.getMaxVipLevel();
    Btn_EquipCharge->object().setActive(canGrow);
    textExtendHint->object().setActive(canGrow);
    int count = pool.getSoukoEquipCount(), capacity = pool.getSoukoEquipItemMaxCount();
    // Keeps the division below from a capacity of 0; the text then stays as it was.
    if (capacity < 1) return;
    // Rounded down: 79 of 99 gives 79 and stays white, 80 of 99 gives 80 and turns yellow, 99 of
    // 99 gives 100 and turns red.
    int percent = count * 100 / capacity;
    Text_Equip_Kakutyou->setColor(percent >= 100  ? Color{1, 0, 0}
                                  : percent >= 80 ? Color{1, 1, 0}
                                                  : Color{1, 1, 1});
    Text_Equip_Kakutyou->setText(TextManager::getItemCountWithMaxText(count, capacity));
}

void ScreenCitySouko::ToCharge() {
    openOnce(ScreenName::Charge);
}

void ScreenCitySouko::ToCraft() {
    openOnce(ScreenName::EquipOmikuji);
}

void ScreenCitySouko::ToEquipPartsGousei() {
    openSelect(ScreenName::DialogEquipPartsCombineSelect);
}

void ScreenCitySouko::ToEquipPartsSell() {
    openSelect(ScreenName::DialogEquipPartsSellSelect);
}

void ScreenCitySouko::ToJewelGousei() {
    openSelect(ScreenName::DialogJewelCombineSelect);
}

void ScreenCitySouko::openSelect(const char* id) {
    // The std::function is spelled out because StockSelectDialog looks for exactly that type in
    // its argument, and a bare lambda in a std::any would be another type. whileThere ties the
    // call to this screen, as the dialog makes it later, when it is hidden.
    openOnce(id, std::function<void()>(whileThere(this, [this] { SoukoChangeEventReceive(); })));
}

}  // namespace game
