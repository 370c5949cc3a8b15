/*
 * Runs the choice of buildings to melt, from the pool's list to the request and its result.
 * Opening the screen fetches the list; readStock then takes the rows from the pool, showList makes
 * the choice anew and relist draws both. Taps come back as events that edit chooseidlist, which
 * execute copies and sends. A finished melting opens the result screen, whose closing event leads
 * back to ReloadList. equip_TotalPowerMin has to be set before the rows are read or chosen, as
 * both steps hand its address to the pool.
 */
#include "equipment/molding/ScreenEquipOmikuji.h"

#include "base/addresses/AppDefine.h"
#include "common/dialogs/HomeViewUpdateEvent.h"
#include "equipment/molding/ScreenEquipOmikujiResult.h"
#include "equipment/warehouse/StockDialog.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void ScreenEquipOmikuji::OnEnabledScreen() {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    TutorialCityManager::Instance().TutorialClaftReady();
    // The list gets the same minimum as the pool queries, so its marks for better buildings and
    // the choice made beforehand rest on one measure.
    equip_TotalPowerMin = pool.getEquipTotalPowerMin();
    listScript->SetCheckUpperParam(equip_TotalPowerMin);
    // Nothing of the last showing, while the list is awaited.
    choosablelist.clear();
    showList();
    listScript->SetNothingBG(false);

    btn_Close->onClick(shown(), [this] { OnBackKey(); });
    btn_ChooseOne->onClick(shown(), [] { openOnce(ScreenName::DialogEquipIkkatuTyuuzou); });
    Button_Execute->onClick(shown(), [this] { start(shown(), execute()); });
    btn_ToEquip->onClick(shown(), [] {
        TutorialCityManager::Instance().TutorialCheckResult_ClaftClose(toCampBuildings);
    });
    receive<IkkatuTyuuzouResutEvent>(shown(), [this](const auto&) { ReloadListInit(); });
    receive<OmikujiChooseOnOffEvent>(shown(), [this](const auto& event) { toggle(event); });
    receive<ScreenEquipOmikujiResultCloseEvent>(shown(), [this](auto) { OnResultCloseReceive(); });
    // These are the values whose change makes the rows stale: the count in stock, its limit and
    // the player's level.
    auto stock = [&pool] {
        return std::tuple(pool.getSoukoEquipCount(), pool.getSoukoEquipItemMaxCount(),
                          pool.getPlayerLevel());
    };
    // What has come isn't chosen, for she may be about to melt the others.
    follow(shown(), stock, [this](auto) {
        // Calls relist and not showList, so the player's choice and the scroll position outlast a
        // change of the stock.
        readStock();
        relist();
    });
    start(shown(), fetchList());

    vessamor_dataID = pool.getFavoriteVessamorDataID();
    mBackdrop->show(AppDefine::GetResourceURL_Background("workshop"));
    charaimage->UpdateContentByPath(pool.getFavoriteVessamorGraphicPass());
    MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(vessamor_dataID,
                                                                   SOUND_VOICE_NUM::CLAFT_CLEAK);
}

void ScreenEquipOmikuji::OnBackKey() {
    TutorialCityManager::Instance().TutorialCheckResult_ClaftClose([] {
        ScreenManager& screens = ScreenManager::Instance();
        // The result is closed before this screen, and a screen that is already disabled is passed
        // over.
        for (const char* id : {ScreenName::EquipOmikujiResult, ScreenName::EquipOmikuji}) {
            if (!screens.CheckDisable(id)) screens.CloseScreen(id);
        }
    });
}

Routine<> ScreenEquipOmikuji::fetchList() {
    if (co_await call(NetworkManager::callGetEquipOmikujiList)) {
        ReloadList();
        TutorialCityManager::Instance().TutorialClaftStart();
    } else {
        // A failed call still draws what choosablelist holds, but the tutorial step isn't started.
        showList();
    }
}

void ScreenEquipOmikuji::ReloadList() {
    readStock();
    showList();
}

void ScreenEquipOmikuji::readStock() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // This is a copy, so filling it for the tutorial leaves the stored filter as it was.
    auto rarities = pool.getIkkatuTyuuzouSettingFlags();
    // The filter is the device's: another player's could hide all that a new one is to melt.
    if (TutorialCityManager::Instance().isTutorial()) rarities.fill(true);
    choosablelist = pool.getEquipOmikujiList(rarities, &equip_TotalPowerMin);
}

void ScreenEquipOmikuji::showList() {
    // Replaces whatever the player had chosen, so this is for a fresh start; relist is the way to
    // redraw without losing the choice.
    chooseidlist = DataPoolManager::GetInstance().ChooseOmikujiEquipIDListUpperCheck(
        choosablelist, &equip_TotalPowerMin);
    listScript->Controller().ResetCurrentScrollPosition(0);
    relist();
}

void ScreenEquipOmikuji::relist() {
    listScript->DataListUpdate(choosablelist, chooseidlist);
    showChoice();
}

void ScreenEquipOmikuji::showChoice() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    textSelectCount->setText(TextManager::getItemCountWithMaxText(
        pool.getSoukoEquipCount(), pool.getSoukoEquipItemMaxCount()));
    // With nothing chosen the button is dead, so execute isn't started from it with an empty list.
    Button_Execute->setInteractable(!chooseidlist.empty());
}

void ScreenEquipOmikuji::toggle(const OmikujiChooseOnOffEvent& event) {
    MySoundManagerScript::Instance().PlaySE(event.flag ? SOUND_SE_NUM::TAP_S
                                                       : SOUND_SE_NUM::CANCEL);
    // Erasing first keeps an id from standing twice in the list, even if the same event comes
    // again. Choosing a, b and then a once more leaves b, a.
    std::erase(chooseidlist, event.equipid);
    if (event.flag) chooseidlist.push_back(event.equipid);
    updateList();
}

void ScreenEquipOmikuji::updateList() {
    // The rows are the same as before, so just the choice is handed over and the list isn't built
    // again.
    listScript->ListDataOnlyUpdate(chooseidlist);
    showChoice();
}

Routine<> ScreenEquipOmikuji::execute() {
    if (InputLock::isHeld()) co_return;
    // What the warning is about is what is sent.
    std::vector<std::string> chosen = chooseidlist;
    // Looks at the rows' own choosed marks, while the ids sent come from chooseidlist. The two
    // agree because toggle and relist pass chooseidlist on to the list after a change.
    bool meltsBetter = std::ranges::any_of(listScript->cellData, [](const auto& row) {
        return row.choosed && OmikujiItemCell::isUpperItem(row);
    });
    // The question is put just when a better building is among the chosen. A refusal ends here
    // with the choice untouched.
    if (meltsBetter && !co_await ask("DIALOG_EQUIPOMIKUJIUPPERWARNING")) co_return;
    if (!co_await call(NetworkManager::callEquipOmikujiExcute, chosen)) co_return;
    // The tutorial manager gets the opening of the result as a callback, so it decides when that
    // happens.
    TutorialCityManager::Instance().TutorialCheck_ClaftExcute(
        whileThere(this, [this] { openResult(); }));
}

void ScreenEquipOmikuji::openResult() const {
    openOnce(ScreenName::EquipOmikujiResult);
    int32_t kind = DataPoolManager::GetInstance().getEquipOmikujiResultType();
    if (ScreenEquipOmikujiResult::isKind(kind)) {
        // The voices run against the kinds: kind 1 gives CLAFT_RESULT5 itself and kind 5 the
        // number four below it. The five voice numbers must therefore stay in one unbroken run.
        MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(
            vessamor_dataID, static_cast<int>(SOUND_VOICE_NUM::CLAFT_RESULT5) + 1 - kind);
    }
    // Sent for a kind outside the range too, which merely goes without a voice.
    publish(HomeViewUpdateEvent());
}

std::string ScreenEquipOmikuji::getSerifResult() const {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // vessamor_dataID is -1 until OnEnabledScreen has set it, so this is of use after the screen
    // has been opened.
    return pool.getClaftSerifResult(vessamor_dataID, pool.getEquipOmikujiResultType());
}

}  // namespace game
